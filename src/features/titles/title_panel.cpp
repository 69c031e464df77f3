/*
 * Runs the title window, which shows one of two pages: CurrentTitle with the list and the details
 * of the chosen title, or TipsTitle with one new title. ShowType switches between them and fills
 * the page that it shows. The list is one column of rows in which a head and its titles share the
 * same kind of row, told apart by m_id. Both pages leave through UITitle::Leave, which first shows
 * the new titles still waiting in UTitleData::newTitles and closes the window when there are none.
 */
#include "features/titles/title_panel.h"

#include "config/appearance_tables.h"
#include "features/titles/title_data.h"
#include "framework/core/report_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "items/stats.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(TitleItemInfos,
       (m_head, m_title, m_equipped, m_groupName, m_count, m_titleName, m_gain, m_arrow, m_titleTypeSpr, m_select), ())
SCRIPT(CurrentTitle,
       (m_items, m_setAttribute, m_hero, m_detail, m_curIcon, m_steps, m_upBtn, m_downBtn, m_curLabel, m_curName,
        m_curGain, m_fightNum, m_fightDiffer, m_pName),
       (OnRow, UpBtnCallBack, DownBtnCallBack, Leave))
SCRIPT(TipsTitle, (m_titleIcon, m_gain), (UseBtnCallBack, Close))
SCRIPT(TitleControl, (m_currentTitle, m_tipTitle), ())
SCRIPT(UITitle, (), ())

namespace {
const TitleDef* Title(int32_t id) { return TitleDefManager::instance().GetDataByID(id); }
int32_t Worn() { return Helpers::playerInfo().m_titleID; }

// A null def clears and hides the icon, so callers may pass on what Title found.
void ShowTitle(const TitleDef* def, Sprite& icon) {
    icon.SetSprite("");
    icon.Object().SetActive(def != nullptr);
    if (def) Helpers::SetTitleSprite(*def, icon, icon.Object().Get<SpriteAnimation>(), true);
}
}  // namespace

// ---- The list

void TitleItemInfos::ShowHead(bool isOwned, std::size_t count, bool isOpen) {
    // An id of 0 marks a head. OnRow and the searches for a title row rely on it.
    m_id = 0;
    m_isOwned = isOwned;
    m_head->SetActive(true);
    m_title->SetActive(false);
    m_groupName->SetText(isOwned ? "已拥有" : "未拥有");
    m_count->SetText(ToText(count));
    m_arrow->Object().SetLocalEuler({0, 0, isOpen ? 0.0f : 90.0f});
}

// Undoes what ShowHead did, since the same row may have been a head before the last refresh.
void TitleItemInfos::SetTitleInfos(const TitleDef& def, bool isOwned) {
    m_id = def.m_id;
    m_isOwned = isOwned;
    m_head->SetActive(false);
    m_title->SetActive(true);
    m_titleName->SetText(Helpers::Language(def.m_name));
    m_titleName->SetAlpha(isOwned ? 1 : 0.6f);
    m_gain->SetText(UTitleData::GainText(def));
    m_equipped->SetActive(def.m_id == Worn());
    // The worn title shows its mark in place of the sprite of its type.
    m_titleTypeSpr->SetSprite(def.m_id == Worn() ? "" : Helpers::GetTitleTypeString(def.m_type));
}

// ---- All titles

void CurrentTitle::Created() {
    // InitHaveTitle raises this one, and so the answer to the request in OnShow reaches the page.
    Listen(UIEventEnum::RefreshGetNewTitle, this, &CurrentTitle::Later);
    Listen(UIEventEnum::UpdateMineTitle, this, &CurrentTitle::Later);
    Listen(UIEventEnum::MainPlayerPanelModelChange, this, &CurrentTitle::ShowModel);
}
void CurrentTitle::Enabled() {
    Fresh::Enabled();
    // ShowModel does nothing while the page is inactive, so a change of model in that time is made
    // up for here.
    ShowModel();
}

void CurrentTitle::OnShow() {
    m_SelectID = Worn();
    // Both groups are opened, or the row of the worn title might not be there to scroll to.
    std::ranges::fill(m_isFolded, false);
    UTitleData::RequestTitles();
    // Shows what is known already. The list just asked for brings another refresh when it comes.
    Refresh();
    const auto worn = std::ranges::find_if(m_items, [this](const auto& row) { return row->m_id == m_SelectID; });
    // With nothing worn the id is 0, which would match a head, so the view then stays where it is.
    auto* view = m_SelectID != 0 && worn != m_items.end() ? (*worn)->Object().GetAbove<ScrollView>() : nullptr;
    if (view) view->Reveal((*worn)->Object());
}

void CurrentTitle::ShowModel() {
    if (Object().IsActive()) m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
}

void CurrentTitle::Refresh() {
    struct Line {
        const TitleDef* def;  // null for a head
        bool isOwned;
        std::size_t count;
    };
    const UTitleData& titles = UTitleData::instance();
    std::vector<int32_t> owned;
    for (const auto& [id, title] : titles.HaveTitleList()) owned.push_back(id);
    std::vector<Line> lines;
    // The owned titles come first. The bool is also the index into m_isFolded: 1 for the owned, 0
    // for the others.
    for (const bool isOwned : {true, false}) {
        const std::vector<int32_t> group = isOwned ? owned : titles.NoTitleList();
        if (group.empty()) continue;
        // A folded group keeps its head and its full count. With 2 owned titles folded and 5
        // others open there are 7 lines: two heads and five titles.
        lines.push_back({nullptr, isOwned, group.size()});
        for (const int32_t id : group) {
            // An id that the title table lacks gets no row, though the count in the head includes
            // it.
            if (const TitleDef* def = Title(id); def && !m_isFolded[isOwned]) lines.push_back({def, isOwned, 0});
        }
    }
    Helpers::ShowRows(m_items, lines, [this](TitleItemInfos& row, const Line& line) {
        if (line.def)
            row.SetTitleInfos(*line.def, line.isOwned);
        else
            row.ShowHead(line.isOwned, line.count, !m_isFolded[line.isOwned]);
    });
    m_fightNum->SetText(ToText(titles.TotalFight()));
    m_pName->SetText(Format("{0}级  {1}", Helpers::level(), Literal(Helpers::playerInfo().m_name)));
    // The rows have been filled anew and may stand for other titles, so the mark and the details
    // are set again.
    SeleceTitleItem(m_SelectID);
}

void CurrentTitle::OnRow(SceneObject* object) {
    const TitleItemInfos& row = *object->Get<TitleItemInfos>();
    if (row.m_id != 0) return SeleceTitleItem(row.m_id);
    // Copied, because Refresh below fills the rows anew and this one may then stand for another
    // line.
    const bool isOwned = row.m_isOwned;
    m_isFolded[isOwned] = !m_isFolded[isOwned];
    Refresh();
    // Folding leaves the chosen title as it is. Opening a group chooses its first title.
    if (m_isFolded[isOwned]) return;
    const auto first =
        std::ranges::find_if(m_items, [&](const auto& each) { return each->m_id != 0 && each->m_isOwned == isOwned; });
    if (first != m_items.end()) SeleceTitleItem((*first)->m_id);
}

void CurrentTitle::SeleceTitleItem(int32_t id) {
    constexpr int32_t kNoneWorn = 900283;
    m_SelectID = id;
    // The heads have the id 0 too, and must not light up when nothing is chosen.
    for (const auto& row : ShownRows(m_items)) row->m_select->SetQuietly(id != 0 && row->m_id == id);
    const TitleDef* def = Title(id);
    ShowTitle(def, *m_curIcon);
    m_detail->SetActive(def != nullptr);
    m_curLabel->SetText(def ? "" : Helpers::Language(kNoneWorn));
    const UTitleData::Titles& owned = UTitleData::instance().HaveTitleList();
    const auto title = owned.find(id);
    // Owning a title is not enough: it must also be complete, with a value of -1 or a state of 1.
    const bool canBeWorn = title != owned.end() && title->second.CanBeWorn();
    Meaning::Set(*m_steps, id != 0 && id == Worn());  // one takes the other's place
    // At most one of the two buttons shows: this one for a title that can be worn and isn't, the
    // other for the worn one. A title not yet earned has neither.
    m_upBtn->Object().SetActive(canBeWorn && id != Worn());
    m_downBtn->Object().SetActive(id != 0 && id == Worn());
    // Without a title the details are hidden already, and there is nothing to fill in.
    if (!def) return;
    m_curName->SetText(Helpers::Language(def->m_name));
    m_curGain->SetText(UTitleData::GainText(*def));
    m_fightDiffer->SetText(def->m_fight == 0 ? "" : Format("+{0}", def->m_fight));
    AttributeLines::List lines;
    for (const auto& [type, value] : UTitleData::AttributesOf(*def, Helpers::playerInfo().m_career))
        lines.push_back({static_cast<Attribute_Type>(type), Helpers::GetAttributeStringByType(type), value});
    m_setAttribute->Show(lines, "+");
}

// Only sends the request. The buttons follow Worn() and change with the next refresh.
void CurrentTitle::UpBtnCallBack() { UTitleData::Wear(m_SelectID); }
void CurrentTitle::DownBtnCallBack() { UTitleData::Wear(0); }

void CurrentTitle::Leave() { UIManager::instance().GetUI<UITitle>()->Leave(); }

// ---- The new one

void TipsTitle::OnShow() {
    // The oldest one waiting: TellOf adds at the end, and Close takes from the front.
    const TitleDef* def = Title(At(UTitleData::instance().newTitles, 0));
    ShowTitle(def, *m_titleIcon);
    m_gain->SetText(def ? UTitleData::GainText(*def) : "");
}

void TipsTitle::UseBtnCallBack() {
    // Copied before Close removes it from the queue, since the report still needs it.
    const int32_t id = At(UTitleData::instance().newTitles, 0);
    UTitleData::Wear(id);
    Close();
    Raise(ReportEventEnum::EquipTitle, Helpers::playerInfo().m_ID, "EquipTitle", "TitleID:1", id);
}

void TipsTitle::Close() {
    std::vector<int32_t>& titles = UTitleData::instance().newTitles;
    titles.erase(titles.begin());
    // With two new titles the first Close leads to the second title, and the next one closes the
    // window.
    UIManager::instance().GetUI<UITitle>()->Leave();
}

// ---- The window

void TitleControl::Show() {
    UIPanelControl::Show();
    // An opened window begins with the list. TellOf asks for type 2 after opening it.
    ShowType(1);
}
void TitleControl::Hide() {
    UIPanelControl::Hide();
    // Once the window is hidden, whatever was still queued is dropped and not shown at the next
    // opening.
    UTitleData::instance().newTitles.clear();
}
void UITitle::Leave() {
    if (UTitleData::instance().newTitles.empty()) return UIManager::instance().CloseUI(*this);
    ShowType(2);
}
// A command that is no number opens the list.
void TitleControl::SetCommand(const std::string& command) { ShowType(ReadInt(command).value_or(1)); }

void TitleControl::ShowType(int32_t type) {
    // Type 2 is the page of the new title, and any other number gives the list.
    m_currentTitle->Object().SetActive(type != 2);
    m_tipTitle->Object().SetActive(type == 2);
    if (type == 2)
        m_tipTitle->OnShow();
    else
        m_currentTitle->OnShow();
}
