/*
 * Draws the camp window, the choice of a camp and the tip with a call for help. The controls keep
 * no camp data of their own but read CampManager and CampKillData when they draw. The camp window
 * draws again on Camp_Ref and when m_seen is old, the choice only when it is shown. The tip steps
 * through the calls by popping one and redrawing, and closes when none is left.
 */
#include "features/camps/camp_windows.h"

#include "config/guild_tables.h"
#include "features/camps/camp_manager.h"
#include "features/function_bar/flight.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

SCRIPT(UICampMeshControl,
       (m_campName, m_levelName, m_per, m_view, m_badge, m_mark, m_slider, m_join, m_leaders, m_states, m_kills,
        m_honours),
       (Join))
SCRIPT(UICamp, (), ())
SCRIPT(SeleteCamp, (m_choices, m_random, m_note), (SeleteF, SeleteB, SeleteRand))
SCRIPT(UISeleteCamp, (), ())
SCRIPT(CampKillTips, (m_text), (Next, Go))
SCRIPT(UICampKillTips, (), ())

namespace {
CampManager& Camp() { return CampManager::instance(); }
constexpr int32_t kNames = 500000;  // and the camp's number

// Stops at the shorter of the two lists: three labels for five values show the first three. With
// the pattern "+{0}" a 120 reads +120.
template <class Values>
void ShowNumbers(const std::vector<Ref<Label>>& labels, const Values& values, const char* pattern = "{0}") {
    for (std::size_t i = 0; i < std::min(labels.size(), std::size(values)); ++i)
        labels[i]->SetText(Format(pattern, std::data(values)[i]));
}
}  // namespace

// ---- The camp

void UICampMeshControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::Camp_Ref, this, &UICampMeshControl::Redraw);
}
void UICampMeshControl::Show() {
    UIPanelControl::Show();
    Redraw();
}
void UICampMeshControl::Frame() {
    if (m_seen.IsOld()) Redraw();
}

void UICampMeshControl::Redraw() {
    constexpr int32_t kVacant = 902381;
    // Without this m_seen would stay old, and Frame would redraw the window each time.
    m_seen.Renew();
    const CampManager& camp = Camp();
    // Any number but 1 and 2 counts as no camp, which brings up the join button and the neutral
    // picture.
    const bool hasCamp = camp.m_campID == 1 || camp.m_campID == 2;
    m_campName->SetText(hasCamp ? Helpers::Language(kNames + camp.m_campID) : "尚未加入阵营");
    m_view->SetPicture(!hasCamp             ? "Texture/boss_town"
                       : camp.m_campID == 2 ? "Texture/boss_bamboo"
                                            : "Texture/boss_autumn");
    m_join->SetActive(!hasCamp);
    m_mark->Object().SetActive(hasCamp);
    m_mark->SetSprite(Helpers::GetCamp(camp.m_campID));
    for (std::size_t i = 0; i < m_leaders.size() && i < camp.m_leaderNames.size(); ++i) {
        const std::string& name = camp.m_leaderNames[i];
        m_leaders[i]->SetText(name.empty() ? Helpers::Language(kVacant) : Literal(name));
    }
    // The sprites' numbers have two digits: level 5 takes JunXian_05, level 12 JunXian_12.
    m_badge->SetSprite(Format("JunXian_{0}{1}", camp.m_level < 10 ? "0" : "", camp.m_level));
    // A row alone doesn't prove a rank: at level 0 in camp 2, m_def is the last rank of camp 1, so
    // the level is asked as well.
    m_levelName->SetText(camp.m_level != 0 && camp.m_def ? Helpers::Language(camp.m_def->m_name) : "暂无军阶");
    m_slider->SetValue(camp.GetExpPer());
    m_per->SetText(camp.GetExpString());
    ShowNumbers(m_states, camp.m_attribute, "+{0}");
    ShowNumbers(m_kills, std::array{camp.m_todayKill, camp.m_yesterdayKill, camp.m_thisWeekKill, camp.m_lastWeekKill,
                                    camp.m_totalKill});
    ShowNumbers(m_honours, std::array{camp.m_thisWeekHonor, camp.m_lastWeekHonor, Helpers::playerData().m_honor,
                                      camp.m_honorRank});
}

void UICampMeshControl::Join() { UIManager::instance().OpenInstead<UISeleteCamp>(); }

// ---- The choice

void SeleteCamp::Show() {
    UIPanelControl::Show();
    // Read once per showing. That is enough, since the watch on the camp closes this window when
    // the answer comes.
    const bool isFree = Camp().m_campID == 0;
    for (const Ref<Button>& choice : m_choices) choice->SetEnabled(isFree);
    m_random->SetEnabled(isFree);
    m_note->SetText(isFree ? "选定之后便不能更改。" : "你已加入" + Helpers::Language(kNames + Camp().m_campID) + "。");
}

// ---- A call for help

// A new call waits behind the one on show.
void CampKillTips::Show() {
    UIPanelControl::Show();
    // The first Show finds m_isOn false and pops a call; one that comes while the tip is open
    // finds it true and draws the current call again.
    if (!std::exchange(m_isOn, true)) CampKillData::instance().PopData();
    Redraw();
}
void CampKillTips::Hide() {
    UIPanelControl::Hide();
    // Lets the next Show pop a call instead of repeating the one that was hidden.
    m_isOn = false;
}
void CampKillTips::Redraw() {
    const auto call = CampKillData::instance().GetCurData();
    // Next ends here too after the last call, as PopData then leaves no current one.
    if (!call) return Close();
    Meaning::Set(Object(), reinterpret_cast<std::intptr_t>(call.get()));
    m_text->SetText(call->m_str);
}
void CampKillTips::Next() {
    CampKillData::instance().PopData();
    Redraw();
}

// The jump itself asks for the call's line, and forgets all calls.
void CampKillTips::Go() {
    // The shared pointer keeps the call alive while the jump empties the store. If the jump is
    // refused, the tip stays open and Go can be pressed again.
    const auto call = CampKillData::instance().GetCurData();
    if (call && Flight::To({{call->m_mapID, call->m_place}, {}, ShoesUse_Type::None, call->m_useId, call->m_line}))
        Close();
}
