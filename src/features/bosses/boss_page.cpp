/*
 * Fills the list and the detail view that pages of bosses share. A choice in the list, the opening
 * of the page, a new server second and outdated seen data all lead to Refresh. It takes the bosses
 * from the derived page, hands them to the list, reads back the chosen one, shows him and lets the
 * page add its own part through ShowChosen.
 */
#include "features/bosses/boss_page.h"

#include "config/map_config.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "ui/choice_list.h"
#include "ui/figure.h"

SCRIPT(BossLine, (m_name, m_level, m_state, m_icon), ())
SCRIPT(BossPage, (m_list, m_detail, m_bossBgTex, m_bossTex, m_bossName, m_info), ())

void BossLine::Set(const BossFacts& boss) {
    m_name->SetText(boss.name);
    m_level->SetText(boss.level);
    m_state->SetText(boss.state);
    m_icon->SetSprite(boss.icon);
    m_icon->SetGray(boss.isClosed || Helpers::level() < boss.from);
}

namespace {
// The last one whose level the player has, else the first that awaits him.
int64_t Fitting(const std::vector<BossFacts>& bosses) {
    const BossFacts* best = nullptr;
    for (const BossFacts& boss : bosses) {
        const bool isReached = boss.from <= Helpers::level(), isBestReached = best && best->from <= Helpers::level();
        // At level 80, levels 70, 90, 80 and 100 give 80; with just 90 and 85 it is 85. Of equals
        // the earlier one stays.
        const bool isBetter =
            !best || (isReached ? !isBestReached || boss.from > best->from : !isBestReached && boss.from < best->from);
        if (isBetter) best = &boss;
    }
    return best ? best->id : 0;
}
}  // namespace

void BossPage::Created() { m_list->onChosen = Callback(this, &BossPage::Refresh); }

void BossPage::Show() {
    BossCollection::Show();
    m_list->Forget();
    Refresh();
}
void BossPage::Frame() {
    const int64_t now = Helpers::serverTime();
    if (std::exchange(m_second, now) != now || m_seen.IsOld()) Refresh();
}

int32_t BossPage::Chosen() const { return static_cast<int32_t>(m_list->Chosen()); }

void BossPage::Refresh() {
    // Returning before Renew keeps unseen changes marked as old.
    if (!IsActive()) return;
    m_seen.Renew();
    const std::vector<BossFacts> bosses = Bosses();
    const int64_t fitting = m_list->Chosen() == 0 ? Fitting(Preferred()) : 0;
    m_list->Show<BossLine>(
        bosses, &BossFacts::id, [](BossLine& row, const BossFacts& boss) { row.Set(boss); }, fitting);
    m_detail->SetActive(!bosses.empty());
    // Read after the list was shown, since that may have settled the choice.
    const auto chosen = std::ranges::find(bosses, m_list->Chosen(), &BossFacts::id);
    if (chosen == bosses.end()) return;
    m_bossBgTex->SetPicture("Texture/" + chosen->picture);
    m_bossTex->Show(chosen->model);
    m_bossName->SetText(chosen->name);
    m_info->SetText(chosen->about);
    ShowChosen(Chosen());
}

std::string BossPage::PictureOf(int32_t map) {
    const std::string scene = SceneGroup::instance().Get(map);
    static const std::map<std::string, std::string, std::less<>> kPlaces{
        {"town", "town"}, {"autumn", "autumn"}, {"bamboo", "bamboo"}, {"floor", "tower"}, {"cave", "crystals"}};
    // Without an underscore rfind gives npos, and adding 1 wraps to 0, so the whole name is looked
    // up.
    const auto place = kPlaces.find(scene.substr(scene.rfind('_') + 1));
    return "boss_" + (place == kPlaces.end() ? "hall" : place->second);
}
