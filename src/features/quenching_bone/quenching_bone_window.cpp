/*
 * Draws the window in which bones are quenched point by point and ranks are raised. Buttons only
 * send requests through QuenchingBoneMgr; the pages then redraw from its current and next rows.
 * Refresh fills the texts, while the points change either at once in ShowPoints or step by step in
 * the movie that ShowQuenchingMovie starts. m_shownHole remembers what the points display, and
 * m_isMoving keeps Refresh and new presses away from a running movie.
 */
#include "features/quenching_bone/quenching_bone_window.h"

#include "config/fabao_tables.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/gain.h"
#include "items/next_step.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/effect_manager.h"
#include "ui/ui_common_introduce.h"
#include "ui/ui_manager.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(BonePoint, (m_lit, m_line, m_lineGrey), ())
SCRIPT(QuenchingBone, (m_points, m_picture, m_name, m_nextName, m_nextDes, m_nextUnLock, m_names, m_step, m_levelUp),
       (LevelUp, ShowRules))
SCRIPT(Sublimation,
       (m_hero, m_name, m_nowLv, m_nowSkill, m_nextLv, m_nextSkill, m_skills, m_needed, m_next, m_step, m_rankUp),
       (RankUp))
SCRIPT(QuenchingBonePanel, (m_boneTab, m_sublimationTab), (OnSublimation))
SCRIPT(UIQuenchingBone, (), ())

namespace {
QuenchingBoneMgr& Bones() { return QuenchingBoneMgr::instance(); }

// By the quality of the picture that is being worked on.
std::string ColorOf(int32_t quality) {
    // Qualities outside 2 to 5 take the nearest colour: 1 gives index 0, \"lv\", and 4 gives index
    // 2, \"zi\".
    constexpr const char* kColors[] = {"lv", "lan", "zi", "cheng"};
    return kColors[std::clamp(quality, 2, 5) - 2];
}
}  // namespace

// ---- A point

void BonePoint::Place(const QuenchingboneDef& def, const QuenchingboneDef* next) {
    Object().SetLocalPosition({static_cast<float>(def.m_posx), static_cast<float>(def.m_posy), 0});
    m_lit->SetSprite(ColorOf(def.m_qua));
    m_line->SetSprite("line_" + ColorOf(def.m_qua));
    // The last point has no next one, so its length becomes 0 and ShowLine keeps its line hidden.
    const float dx = next ? static_cast<float>(next->m_posx - def.m_posx) : 0;
    const float dy = next ? static_cast<float>(next->m_posy - def.m_posy) : 0;
    constexpr float kDegrees = 57.29578f;
    // An offset of 30 and 40 gives a length of 50 and a turn of about 53 degrees. Both lines share
    // the turn, but the coloured one gets its width in ShowLine.
    m_length = ToInt(std::hypot(dx, dy));
    m_lineGrey->Object().SetActive(next != nullptr);
    for (const Ref<Sprite>& line : {m_line, m_lineGrey})
        line->Object().SetLocalEuler({0, 0, std::atan2(dy, dx) * kDegrees});
    m_lineGrey->SetSize(m_length, m_lineGrey->Height());
}
void BonePoint::ShowLit(bool isLit, bool isLineLit) {
    m_lit->Object().SetActive(isLit);
    ShowLine(isLineLit ? 1 : 0);
}
// Needs the length from Place. With a length of 50, a share of 0.4 draws 20.
void BonePoint::ShowLine(float share) {
    m_line->Object().SetActive(share > 0 && m_length > 0);
    m_line->SetSize(ToInt(static_cast<float>(m_length) * share), m_line->Height());
}

// ---- The bones

void QuenchingBone::Created() { Listen(UIEventEnum::ShowQuenchingMovie, this, &QuenchingBone::ShowMovie); }
// Disabled may have stopped a movie halfway, so the flag and the dimmed picture are reset here.
// The points are drawn last, from the current data.
void QuenchingBone::Enabled() {
    m_isMoving = false;
    m_picture->SetAlpha(1);
    FreshPage::Enabled();
    ShowPoints();
}
void QuenchingBone::Disabled() {
    StopAllRoutines();
    RemoveGlow();
}

void QuenchingBone::Refresh() {
    constexpr int32_t kNextPicture = 606807402, kNextPoint = 606807403, kBreak = 606807409, kQuench = 606807410;
    const int32_t career = Helpers::playerInfo().m_career;
    const QuenchingboneDef *now = Bones().Now(), *next = Bones().Next();
    m_picture->SetPicture(Helpers::playerInfo().m_sex == Sex_Type::Female ? "Texture/CuiGu_02" : "Texture/CuiGu_01");
    m_levelUp->Object().SetActive(next != nullptr);
    m_name->SetText(now ? QuenchingBoneMgr::NameOf(*now) : "");
    // A next row with hole 0 opens a new picture rather than lighting a point, which changes the
    // captions and the button's text.
    const bool breaks = next && next->m_hole == 0;
    m_nextName->SetText(next ? Helpers::Language(breaks ? kNextPicture : kNextPoint) : "");
    m_nextDes->SetText(next ? QuenchingBoneMgr::NameOf(*next) : "");
    m_nextUnLock->SetText(breaks && next->m_hole_name != 0 ? Helpers::Language(next->m_hole_name) : "");
    m_levelUp->m_label->SetText(Helpers::Language(breaks ? kBreak : kQuench));
    Meaning::Set(m_levelUp->Object(), breaks);
    std::string names;
    for (const QuenchingboneDef* point : Bones().Points()) {
        // At hole 0 no point of the picture is lit yet; at hole 3 the first three names are.
        const bool isLit = now && now->m_hole != 0 && point->m_hole <= now->m_hole;
        names += Format("[{0}]{1}[-]\n", isLit ? "#better" : "#mute", Helpers::Language(point->m_hole_name));
    }
    m_names->SetText(names);
    m_step->Object().SetActive(now != nullptr);
    if (!now) return;
    const AttributeValues then = next ? AttributesOf(*next, career) : AttributeValues();
    // The cost is read from the current row, not from the one it leads to. A null second set marks
    // the end of the table.
    m_step->Show(AttributesOf(*now, career), next ? &then : nullptr, QuenchingBoneMgr::CostOf(*now));
    m_step->m_gain->ShowFight(now->m_fight, next ? next->m_fight - now->m_fight : 0);
    // During a movie the points belong to its routine. A refresh that brings a new hole before
    // ShowMovie has run draws it at once, and ShowMovie then finds nothing left to play.
    if (m_points.empty() || m_isMoving || now->m_hole == m_shownHole) return;
    ShowPoints();
}

// Numbers the points from 1 by their place in the list, so Points() has to be in the order of
// m_hole. Widgets beyond the list are hidden.
void QuenchingBone::ShowPoints() {
    const std::vector<const QuenchingboneDef*> points = Bones().Points();
    const QuenchingboneDef* now = Bones().Now();
    RemoveGlow();
    m_shownHole = now ? now->m_hole : 0;
    for (std::size_t i = 0; i < m_points.size(); ++i) {
        BonePoint& point = *m_points[i];
        const auto number = static_cast<int32_t>(i) + 1;
        point.Object().SetActive(i < points.size());
        if (i >= points.size()) continue;
        point.Place(*points[i], i + 1 < points.size() ? points[i + 1] : nullptr);
        point.ShowLit(number <= m_shownHole, number < m_shownHole);
        if (number <= m_shownHole) Glow(point);
    }
}

void QuenchingBone::LevelUp() {
    if (!m_isMoving) Bones().RequestQuenchingBoneLevelUp();
}
void QuenchingBone::ShowRules() {
    // The text carries its line breaks as the two characters \"/n\".
    UIManager::instance().OpenUI<UICommonIntroduce>()->SetLabelIntro(Replace(Helpers::Language(606807415), "/n", "\n"));
}

// ---- What lights up

void QuenchingBone::ShowMovie() {
    const QuenchingboneDef* now = Bones().Now();
    // A hidden page plays nothing, since Enabled draws the points anew. An unchanged hole has
    // nothing to show either.
    if (!IsActive() || !now || now->m_hole == m_shownHole) return;
    m_isMoving = true;
    StartRoutine(now->m_hole == 0 ? BreakThrough() : Light(now->m_hole));
}

// The line grows to the point first.
Routine QuenchingBone::Light(int32_t hole) {
    constexpr int32_t kSteps = 5, kLit = 4005;
    // Holes count from 1 and widgets from 0. For hole 3 the line of widget 1 grows in fifths over
    // a quarter of a second, then widget 2 lights up. Hole 1 has no line before it.
    const auto index = static_cast<std::size_t>(hole - 1);
    if (index > 0 && index <= m_points.size()) {
        for (int32_t step = 1; step <= kSteps; ++step) {
            m_points[index - 1]->ShowLine(static_cast<float>(step) / kSteps);
            co_await Seconds(0.05f);
        }
    }
    if (index < m_points.size()) {
        // The line that leads on stays dark until the next hole is reached.
        m_points[index]->ShowLit(true, false);
        Flash(*m_points[index]);
        AudioPlayHelper::PlaySFX(kLit);
        co_await Seconds(0.1f);
        Glow(*m_points[index]);
    }
    // Noted before the flag falls, so that the next Refresh doesn't draw the same hole again.
    m_shownHole = hole;
    m_isMoving = false;
}

Routine QuenchingBone::BreakThrough() {
    constexpr int32_t kEach = 4011, kAll = 4006;
    constexpr float kDim = 0.1f, kFade = 0.04f;
    for (std::size_t i = 0; i < m_points.size(); ++i) {
        Flash(*m_points[i]);
        AudioPlayHelper::PlaySFX(kEach);
        // Each point takes 0.08 off the picture: the sixth leaves 0.6, and from the thirteenth on
        // it stays at 0.1.
        m_picture->SetAlpha(std::max(1 - static_cast<float>(i) * 2 * kFade, kDim));
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.2f);
    // By now the data stands at the new picture, so this swaps the points, drops the old glow and
    // updates m_shownHole while the picture is dim.
    ShowPoints();
    co_await Seconds(0.1f);
    for (std::size_t i = 0; i < m_points.size(); ++i) Flash(*m_points[i]);
    AudioPlayHelper::PlaySFX(kAll);
    // Presses count again from here; the picture may brighten while the next point lights up.
    m_isMoving = false;
    while (m_picture->Alpha() < 1) {
        m_picture->SetAlpha(std::min(m_picture->Alpha() + kFade, 1.0f));
        co_await Seconds(0.05f);
    }
}

namespace {
// Gives null when no effect was started. The parent is set first, because position and scale are
// meant relative to the point.
Ref<ParticleSystemBase> PlayOn(const char* name, const BonePoint& point) {
    constexpr float kScale = 0.35f;  // a point's
    const Ref<ParticleSystemBase> effect = EffectManager::instance().Play(name);
    if (!effect) return effect;
    effect->Object().SetParent(&point.Object());
    effect->Object().SetLocalPosition({});
    effect->Object().SetLocalScale({kScale, kScale, kScale});
    return effect;
}
}  // namespace
void QuenchingBone::Flash(const BonePoint& point) const {
    if (const Ref<ParticleSystemBase> effect = PlayOn("ui_cuigu_v2", point)) effect->AutoRemoveActive();
}
void QuenchingBone::Glow(const BonePoint& point) { m_glow.push_back(PlayOn("ui_cuigu_v1", point)); }
void QuenchingBone::RemoveGlow() {
    // The list is emptied before its effects are removed, and entries that never started are
    // skipped.
    for (const Ref<ParticleSystemBase>& effect : std::exchange(m_glow, {})) {
        if (effect) EffectManager::instance().Remove(*effect);
    }
}

// ---- The ranks

void Sublimation::Enabled() {
    m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
    FreshPage::Enabled();
}

void Sublimation::Refresh() {
    constexpr int32_t kNone = 606807411, kNoRank = 606807412, kTitle = 606807413, kRank = 606807414, kUpTo = 606807404;
    const Quenchingbone_qualityDef *rank = Bones().Rank(), *next = Bones().NextRank();
    if (!rank) return;
    m_name->SetText(
        QuenchingBoneMgr::GetSublimationName(rank->m_id, Literal(Helpers::playerInfo().m_name), "[#paper]"));
    // Rank 0 is the state before the first sublimation and has texts of its own instead of a title
    // and number.
    m_nowLv->SetText(rank->m_id == 0 ? Helpers::Language(kNone)
                                     : Helpers::Language(kTitle, QuenchingBoneMgr::TitleOf(rank->m_id)));
    m_nowSkill->SetText(rank->m_id == 0 ? Helpers::Language(kNoRank) : Helpers::Language(kRank, rank->m_id));
    m_next->SetActive(next != nullptr);
    m_rankUp->Object().SetActive(next != nullptr);
    Meaning::Set(m_rankUp->Object(), rank->m_id);
    const QuenchingboneDef* needed = next ? Bones().NeededForNext() : nullptr;
    m_needed->SetText(needed ? Helpers::Language(kUpTo, Helpers::Language(needed->m_picture_name)) : "");
    // Here too the cost stands in the row that is left behind; the flag tells that no rank
    // follows.
    m_step->ShowCost(QuenchingBoneMgr::CostOf(*rank), !next);
    if (!next) return;
    m_nextLv->SetText(Helpers::Language(kTitle, QuenchingBoneMgr::TitleOf(next->m_id)));
    m_nextSkill->SetText(Helpers::Language(kRank, next->m_id));
    // Shown only if the limit really rises; otherwise the line stays empty.
    m_skills->SetText(next->m_skill_max > rank->m_skill_max
                          ? Format("技能上限 {0} → [#better]{1}[-]", rank->m_skill_max, next->m_skill_max)
                          : "");
}
void Sublimation::RankUp() { Bones().RequestSublimationUp(); }

// ---- The window

void QuenchingBonePanel::Show() {
    UIPanelControl::Show();
    // Sent on each opening, so the page first draws what is known and is corrected by the answer.
    QuenchingBoneMgr::RequestGetQuenchingBoneInfo();  // an answer may have been lost
    m_boneTab->SetValue(true);
}
void QuenchingBonePanel::OnSublimation() {
    // A tab that is still closed hands the selection straight back to the bones.
    if (!Bones().GetSIsUnlock(true)) m_boneTab->SetValue(true);
}
