/*
 * Works out whether a reminder is due and switches its dots on or off. Rules register themselves
 * from static objects; an update asks one rule, sets the dots of that kind, then climbs to the
 * reminders that contain it. What the server told is kept apart and goes before a rule until that
 * rule is next updated. A frame hook asks again for all dots, so a feature that reports nothing is
 * still noticed.
 */
#include "game/red_dots.h"

#include "game/session_order.h"
#include "game/system_control.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"
#include "player/player_changes.h"

SCRIPT(Reminder, (m_kind), ())
// Much opens and ends with the hour alone.
static const FrameHook s_look{FrameMoment::Animation, [] {
                                  constexpr float kEvery = 5;
                                  static SeenChanges s_seen;
                                  static float s_since = 0;
                                  // Counted on every frame and reset by each look, so the five run
                                  // from the last look, whatever caused it.
                                  s_since += Clock::Delta();
                                  if (!s_seen.IsOld() && s_since < kEvery) return;
                                  s_since = 0;
                                  XRedDotMgr::instance().LookAtAll();
                              }};
// A told value goes before the rule, so one left over would show the old role's state to the next.
static const Step s_leave{LeaveRole::Reminders, [] { XRedDotMgr::instance().Forget(); }};

namespace {
struct Rule {
    Function_Type feature{};
    RedDotRule::Test test = nullptr;
    std::vector<XRedDotEnum> inside;
};
// Made at first use, because static rules in other sources may register before this one's statics
// exist, and never deleted, so it also outlasts them at exit.
std::unordered_map<XRedDotEnum, Rule>& Rules() {
    static auto* rules = new std::unordered_map<XRedDotEnum, Rule>;
    return *rules;
}
// These have no button while the server has switched them off, whatever waits there.
bool IsSwitchedOff(XRedDotEnum edot) {
    using enum XRedDotEnum;
    const auto isOff = [](SystemSwitch entry) { return !SystemControlManager::IsOpen(entry); };
    return (edot == Pray && isOff(SystemSwitch::QiFu)) ||
           (edot == RechargeDailyPay && isOff(SystemSwitch::MeiRiChongZhi)) ||
           (edot == OpenServerActivityReminder && isOff(SystemSwitch::KaiFuTeHui));
}
std::unordered_multimap<XRedDotEnum, XRedDotEnum>& Around() {  // what leads to a reminder
    static auto* around = new std::unordered_multimap<XRedDotEnum, XRedDotEnum>;
    return *around;
}
}  // namespace

RedDotRule::RedDotRule(XRedDotEnum dot, Function_Type feature, Test test) { Rules()[dot] = {feature, test, {}}; }
// The link is kept both ways: inside to ask downwards in IsShown, Around to pass a change upwards
// in Tell. A reminder must not contain itself, even through others, or both would recurse without
// end.
RedDotRule::RedDotRule(XRedDotEnum dot, Function_Type feature, std::initializer_list<XRedDotEnum> inside) {
    Rules()[dot] = {feature, nullptr, inside};
    for (const XRedDotEnum each : inside) Around().emplace(each, dot);
}

void Reminder::SetKind(XRedDotEnum kind) {
    m_kind = static_cast<int32_t>(kind);
    if (kind == XRedDotEnum::NONE) return;
    XRedDotMgr& dots = XRedDotMgr::instance();
    auto& marks = dots.m_marks[kind];
    // Setting the same kind twice must not list the dot twice. A former kind's list still holds it
    // until the next Tell there; the comparison with m_kind keeps it from being served meanwhile.
    if (std::ranges::find(marks, this, &Ref<Reminder>::Get) == marks.end()) marks.emplace_back(this);
    Show(dots.IsShown(kind));
}
void Reminder::Show(bool isShown) { Object().SetActive(isShown); }

bool XRedDotMgr::IsShown(XRedDotEnum edot) const {
    static const Rule kNone;
    const auto found = Rules().find(edot);
    const Rule& rule = found == Rules().end() ? kNone : found->second;
    // Asked before the told value, so a locked feature answers false even when the server said
    // true.
    if (IsSwitchedOff(edot) || !UnlockFunctionManager::IsUnlockByFunctionType(rule.feature, false)) return false;
    if (const auto told = m_told.find(edot); told != m_told.end()) return told->second;
    return (rule.test && rule.test()) ||
           std::any_of(rule.inside.begin(), rule.inside.end(), [this](XRedDotEnum each) { return IsShown(each); });
}

void XRedDotMgr::UpdateRedDot(XRedDotEnum edot) {
    // Without a rule the told value is the only source, so it stays.
    if (Rules().contains(edot)) m_told.erase(edot);
    Tell(edot, IsShown(edot));
}
void XRedDotMgr::UpdateRedDot(XRedDotEnum edot, bool IsShow) {
    m_told[edot] = IsShow;
    Tell(edot, IsShow);
}

void XRedDotMgr::LookAtAll() {
    std::vector<std::pair<Ref<Reminder>, XRedDotEnum>> all;  // a mark may make further ones
    for (const auto& [kind, marks] : m_marks) {
        for (const Ref<Reminder>& mark : marks) all.emplace_back(mark, kind);
    }
    for (const auto& [mark, kind] : all) {
        // Showing an earlier dot may have destroyed this one or changed its kind. Containers need
        // no climbing here, as each is asked itself.
        if (mark && mark->m_kind == static_cast<int32_t>(kind)) mark->Show(IsShown(kind));
    }
}

void XRedDotMgr::Tell(XRedDotEnum edot, bool isShown) {
    auto& marks = m_marks[edot];
    std::erase_if(marks,
                  [&](const Ref<Reminder>& mark) { return !mark || mark->m_kind != static_cast<int32_t>(edot); });
    for (const Ref<Reminder>& mark : std::vector(marks)) {  // a handler may make further ones
        if (mark) mark->Show(isShown);
    }
    const auto [from, to] = Around().equal_range(edot);
    // Each container is worked out anew instead of taking isShown: when one reminder inside goes
    // out, another may still keep it lit.
    for (auto each = from; each != to; ++each) UpdateRedDot(each->second);
}
