#include "features/dungeons/copy_window.h"

#include "config/boss_tables.h"
#include "config/codes.h"
#include "features/dungeons/copy_map_manager.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/dungeon_tip.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/figure.h"
#include "ui/ui_helper.h"

SCRIPT(UISeleteButton, (m_name, m_level, m_state, m_icon, m_select), ())
SCRIPT(UICopyControl,
       (m_pages, m_buttons, m_tip, m_bossName, m_level, m_info, m_bossBgTex, m_bossTex, m_modes, m_normal, m_hard,
        m_enter, m_buy),
       (OnPage, OnSelete, NormalButtonOnClick, HardButtonOnClick, Enter, Buy))
SCRIPT(UICopy, (), ())

namespace {
CopyMapManager& Dungeons() { return CopyMapManager::instance(); }
bool IsHard(const CopyMap& dungeon) { return dungeon.m_info->m_difficulty == 1; }
bool IsTooHigh(const CopyMap& dungeon) { return Helpers::level() < dungeon.m_info->m_enterLevel; }
std::string InColor(const char* color, const std::string& text) { return Format("[{0}]{1}[-]", color, text); }
}  // namespace

// ---- The list

void UISeleteButton::SetInfo(const std::shared_ptr<CopyMap>& dungeon) {
    m_info = dungeon;
    const Copy_infoDef& def = *dungeon->m_info;
    m_name->SetText(Helpers::Language(def.m_name));
    m_level->SetText(Format("{0}级", def.m_enterLevel));
    m_icon->SetSprite(def.m_showmonster);
    m_icon->SetGray(IsTooHigh(*dungeon));
    ShowState();
}
void UISeleteButton::ShowState() {
    constexpr const char *kOpen = "7BE08A", *kShut = "8A7B72";
    m_state->SetText(IsTooHigh(*m_info)           ? InColor(kShut, "未开启")
                     : !m_info->IsOpenToday()     ? InColor(kShut, "今日未开放")
                     : m_info->m_remainCount <= 0 ? InColor(kShut, "已用完")
                                                  : InColor(kOpen, Format("剩余 {0} 次", m_info->m_remainCount)));
}

void UICopyControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::CopyMap_RefreshSelete, this, &UICopyControl::RefreshSelete);
}
void UICopyControl::Show() {
    UIPanelControl::Show();
    OpenPage(1);
}
void UICopyControl::SetCommand(const std::string& command) { OpenPage(ReadInt(command).value_or(1)); }

void UICopyControl::OnPage(SceneObject* tab) {
    for (std::size_t i = 0; i < m_pages.size(); ++i) {
        if (&m_pages[i]->Object() == tab) OpenPage(static_cast<int32_t>(i) + 1);
    }
}
void UICopyControl::OpenPage(int32_t page) {
    for (std::size_t i = 0; i < m_pages.size(); ++i) m_pages[i]->SetQuietly(static_cast<int32_t>(i) + 1 == page);
    CopyMapManager::List list = Dungeons().GetList(static_cast<int16_t>(page));
    std::erase_if(list, [](const auto& dungeon) { return IsHard(*dungeon); });
    Helpers::ShowRows(m_buttons, list, [](UISeleteButton& row, const auto& dungeon) { row.SetInfo(dungeon); });
    m_bossBgTex->Object().Parent()->SetActive(!list.empty());
    if (!list.empty()) Select(list.front());
}

// What was chosen stays chosen when the server tells all entries anew.
void UICopyControl::RefreshSelete() {
    if (!IsActive() || !m_chosen) return;
    for (const auto& row : ShownRows(m_buttons)) {
        const auto dungeon = row->Dungeon() ? Dungeons().Get(row->Dungeon()->m_mapID) : nullptr;
        if (dungeon) row->SetInfo(dungeon);
    }
    m_chosen = Dungeons().Get(m_chosen->m_mapID);
    m_map = m_map ? Dungeons().Get(m_map->m_mapID) : nullptr;
    if (m_map) SetInfo();
}

void UICopyControl::Frame() {
    if (m_seen.IsOld()) RefreshSelete();
}

// ---- The chosen one

void UICopyControl::OnSelete(SceneObject* row) { Select(row->Get<UISeleteButton>()->Dungeon()); }

void UICopyControl::Select(const std::shared_ptr<CopyMap>& dungeon) {
    m_chosen = dungeon;
    for (const auto& row : ShownRows(m_buttons)) row->m_select->SetQuietly(row->Dungeon() == dungeon);
    Dungeons().infoId = dungeon->m_mapID;
    m_modes->SetActive(HardOne() != nullptr);
    NormalButtonOnClick();
}

std::shared_ptr<CopyMap> UICopyControl::HardOne() const {
    const auto next = Dungeons().Get(m_chosen->m_mapID + 1);
    return next && IsHard(*next) ? next : nullptr;
}
void UICopyControl::NormalButtonOnClick() {
    Dungeons().difficulty = 0;
    m_normal->SetQuietly(true);
    m_hard->SetQuietly(false);
    m_map = m_chosen;
    SetInfo();
}
void UICopyControl::HardButtonOnClick() {
    if (!HardOne()) return;
    Dungeons().difficulty = 1;
    m_normal->SetQuietly(false);
    m_hard->SetQuietly(true);
    m_map = HardOne();
    SetInfo();
}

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
    m_enter->SetNormalSprite(canGo ? "btn_main" : "btn_off");
    m_enter->m_label->SetColor(Look::Named(canGo ? "jadeInk" : "mute"));
    m_buy->Object().SetActive(!def.m_buy_price.empty());
}

// ---- Entering, and entries for sale

void UICopyControl::Enter() {
    constexpr int32_t kLevelTooLow = 70062, kClosedToday = 901119, kDream = 5, kPlain = 1;
    if (!m_map) return;
    const Copy_infoDef& def = *m_map->m_info;
    if (!m_map->IsOpenToday()) return UIHelper::ShowHintOnlyOK(Helpers::Language(kClosedToday));
    if (IsTooHigh(*m_map)) return Helpers::Say(kLevelTooLow);
    if (m_map->m_remainCount <= 0) return DungeonTip::OfferEntry(*m_map);
    if (!DungeonRequests::MayGo()) return;
    if (!Helpers::CanTransferToCopyMap(def.m_id, Helpers::level(), Helpers::playerData().m_zsLevel, true)) return;
    const bool isDream = static_cast<Map_Type>(def.m_mapType) == Map_Type::Dreamland_Map;
    DungeonRequests::Enter(def.m_id, isDream ? kDream : kPlain);
}

void UICopyControl::Buy() {
    constexpr int32_t kNoneLeft = 100017;
    if (!m_map) return;
    if (m_map->BuysLeft() < 1) return UIHelper::ShowHintOnlyOK(Helpers::Language(kNoneLeft));
    DungeonTip::OfferEntry(*m_map);
}
