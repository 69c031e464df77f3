/*
 * Shows the dungeons of one page as a list, the chosen one in detail, and lets the player enter it
 * or buy an entry. Nearly everything leads to Refresh: it redraws the list, finds the chosen
 * dungeon in its plain or hard form, keeps it in m_map and hands over to SetInfo. Enter and Buy
 * then act on m_map and do nothing while it is empty. The choice and the mode are shared through
 * infoId and difficulty in CopyMapManager.
 */
#include "features/dungeons/copy_window.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "features/bosses/boss_page.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/dungeon_tip.h"
#include "features/function_bar/flight.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "player/player_data.h"
#include "ui/choice_list.h"
#include "ui/figure.h"
#include "ui/ui_helper.h"

SCRIPT(UICopyControl,
       (m_pages, m_list, m_tip, m_bossName, m_level, m_info, m_bossBgTex, m_bossTex, m_modes, m_normal, m_hard, m_enter,
        m_buy),
       (OnPage, NormalButtonOnClick, HardButtonOnClick, Enter, Buy))
SCRIPT(UICopy, (), ())

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }
bool IsHard(const CopyMap& dungeon) { return dungeon.m_info->m_difficulty == 1; }
bool IsTooHigh(const CopyMap& dungeon) { return Helpers::level() < dungeon.m_info->m_enterLevel; }

// The first reason that holds is the one shown: the level, then the day, then the entries. Someone
// too low on a closed day reads about the level.
std::string StateOf(const CopyMap& dungeon) {
    const auto shut = [](const char* why) { return Format("[#mute]{0}[-]", why); };
    return IsTooHigh(dungeon)           ? shut("未开启")
           : !dungeon.IsOpenToday()     ? shut("今日未开放")
           : dungeon.m_remainCount <= 0 ? shut("已用完")
                                        : Format("[#better]剩余 {0} 次[-]", dungeon.m_remainCount);
}
}  // namespace

// ---- The list

void UICopyControl::Created() {
    UIPanelControl::Created();
    m_list->onChosen = Callback(this, &UICopyControl::NormalButtonOnClick);
    // Raised when entries change and when the VIP level does, as both alter what the lines and
    // buttons say.
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &UICopyControl::Later);
}
void UICopyControl::Show() {
    UIPanelControl::Show();
    OpenPage(1);
}
// A command that isn't a number opens page 1.
void UICopyControl::SetCommand(const std::string& command) { OpenPage(ReadInt(command).value_or(1)); }

void UICopyControl::OnPage(SceneObject* tab) {
    for (std::size_t i = 0; i < m_pages.size(); ++i) {
        if (&m_pages[i]->Object() == tab) OpenPage(static_cast<int32_t>(i) + 1);
    }
}
// m_page has to be set before the last call, because Refresh reads it to pick the list. Going
// through NormalButtonOnClick means that a new page starts in the plain mode.
void UICopyControl::OpenPage(int32_t page) {
    m_page = page;
    for (std::size_t i = 0; i < m_pages.size(); ++i) m_pages[i]->SetQuietly(static_cast<int32_t>(i) + 1 == page);
    m_list->Forget();
    NormalButtonOnClick();
}

void UICopyControl::Refresh() {
    CopyMapManager::List list = Dungeons().GetList(static_cast<int16_t>(m_page));
    // Hard dungeons get no line of their own. They are reached through the plain one, by the mode
    // buttons.
    std::erase_if(list, [](const auto& dungeon) { return IsHard(*dungeon); });
    // A line's key is m_mapID, the dungeon's own id, so that Chosen can be handed straight to Get
    // below.
    m_list->Show<BossLine>(
        list, [](const CopyMap& dungeon) { return dungeon.m_mapID; },
        [](BossLine& row, const std::shared_ptr<CopyMap>& dungeon) {
            const Copy_infoDef& def = *dungeon->m_info;
            row.Set({.name = Helpers::Language(def.m_name),
                     .level = Format("{0}级", def.m_enterLevel),
                     .state = StateOf(*dungeon),
                     .icon = def.m_showmonster,
                     .from = def.m_enterLevel});
        });
    m_bossBgTex->Object().Parent()->SetActive(!list.empty());
    const auto chosen = static_cast<int32_t>(m_list->Chosen());
    m_map = Dungeons().Get(chosen);
    // Without a chosen dungeon the details keep what they showed, but m_map is empty, so Enter and
    // Buy do nothing.
    if (!m_map) return;
    // The hard one stands next in the table.
    const auto next = Dungeons().Get(chosen + 1), hard = next && IsHard(*next) ? next : nullptr;
    // The hard mode counts only where there is a hard dungeon. With 12 chosen and 13 its hard one,
    // difficulty 1 makes m_map 13 while infoId stays 12.
    const bool isHard = hard && Dungeons().difficulty == 1;
    Dungeons().infoId = chosen;
    m_modes->SetActive(hard != nullptr);
    m_normal->SetQuietly(!isHard);
    m_hard->SetQuietly(isHard);
    if (isHard) m_map = hard;
    SetInfo();
}

// ---- The chosen one

void UICopyControl::NormalButtonOnClick() {
    Dungeons().difficulty = 0;
    Refresh();
}
void UICopyControl::HardButtonOnClick() {
    Dungeons().difficulty = 1;
    Refresh();
}

// Needs m_map to be set. A row without a boss name or monster level, both 0, falls back on the
// dungeon's name and the level for entering.
void UICopyControl::SetInfo() {
    const Copy_infoDef& def = *m_map->m_info;
    m_bossName->SetText(Helpers::Language(def.m_bossName != 0 ? def.m_bossName : def.m_name));
    m_level->SetText(Format("{0}级", def.m_monster_level != 0 ? def.m_monster_level : def.m_enterLevel));
    m_info->SetText(Helpers::Language(def.m_info));
    m_bossBgTex->SetPicture("Texture/" + def.m_showpicture);
    m_bossTex->Show(def.m_showmonster);
    m_tip->Show(*m_map);

    // A touch on it says why.
    const bool canGo = !IsTooHigh(*m_map) && m_map->IsOpenToday();
    // Having no entries left doesn't dim the button, since Enter then offers one for sale.
    m_enter->SetNormalSprite(canGo ? "btn_main" : "btn_off");
    m_enter->m_label->SetColor(Look::Named(canGo ? "jadeInk" : "mute"));
    m_buy->Object().SetActive(!def.m_buy_price.empty());
}

// ---- Entering, and entries for sale

void UICopyControl::Enter() {
    // The day and the level are checked before the entries, so nobody is offered an entry to a
    // dungeon that is closed or too high. With none left the touch ends in that offer. The checks
    // on leaving the present place come after it, and the request goes out once all of them have
    // passed.
    constexpr int32_t kLevelTooLow = 70062, kClosedToday = 901119, kNotFromHere = 70814, kDream = 5, kPlain = 1;
    if (!m_map) return;
    const Copy_infoDef& def = *m_map->m_info;
    if (!m_map->IsOpenToday()) return UIHelper::ShowHintOnlyOK(Helpers::Language(kClosedToday));
    if (IsTooHigh(*m_map)) return Helpers::Say(kLevelTooLow);
    if (m_map->m_remainCount <= 0) return DungeonTip::OfferEntry(*m_map);
    if (!Flight::MayLeave(kNotFromHere)) return;
    if (!Helpers::CanTransferToCopyMap(def.m_id, Helpers::level(), Helpers::playerData().m_zsLevel, true)) return;
    // The kind of entry follows the row's m_mapType: 5 for the dreamland, 1 for the others.
    const bool isDream = static_cast<Map_Type>(def.m_mapType) == Map_Type::Dreamland_Map;
    DungeonRequests::Enter(def.m_id, isDream ? kDream : kPlain);
}

void UICopyControl::Buy() {
    constexpr int32_t kNoneLeft = 100017;
    if (!m_map) return;
    // This also catches a VIP level beyond the end of its row, where the allowance is -1.
    if (m_map->BuysLeft() < 1) return UIHelper::ShowHintOnlyOK(Helpers::Language(kNoneLeft));
    DungeonTip::OfferEntry(*m_map);
}
