/*
 * Lets the player send a report with a title, a text, a kind and a number of stars. Sending checks
 * the form, remembers the text and hands everything to TrubleMakerMgr. When success is announced,
 * the form is emptied, but only if it still holds the text that was sent. The rewards for a report
 * are read from the settings once, on creation.
 */
#include "features/settings/truble_maker.h"

#include "config/settings.h"
#include "features/settings/truble_maker_mgr.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "ui/prop.h"

SCRIPT(UITrubleMaker, (), ())
SCRIPT(TrubleMaker, (m_titleInput, m_contentInput, m_kinds, m_stars, m_rewards, m_thanks),
       (OnClickSatisfaction, OnClickSend))

namespace {
constexpr int32_t kTooSoon = 305600001, kNoTitle = 305600002, kNoContent = 305600003, kTooShort = 305600004;
}

void TrubleMaker::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::SendTrubleSuccess, this, &TrubleMaker::ResetUI);
    PropList rewards;
    for (const auto& reward : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::TrubleMakerReward)) {
        // Each row has to hold an id and an amount; a shorter one is skipped, as reading its
        // second value would go past the end.
        if (reward.size() > 1) rewards.push_back(std::make_shared<PropData>(reward[0], reward[1]));
    }
    m_thanks->SetActive(!rewards.empty());
    Prop::ShowAll(m_rewards, rewards);
    ShowStars(m_satisfaction);
}

void TrubleMaker::ResetUI() {
    if (m_contentInput->Value() != m_sent) return;  // he is writing on
    m_titleInput->SetValue("");
    m_contentInput->SetValue("");
    // An emptied form starts again with all stars lit.
    ShowStars(static_cast<int32_t>(m_stars.size()));
}

void TrubleMaker::ShowStars(int32_t satisfaction) {
    m_satisfaction = satisfaction;
    // Compares first and counts on afterwards: 3 lights the stars 0, 1 and 2.
    for (int32_t i = 0; const Ref<SceneObject>& star : m_stars) star->FindBelow("Lit")->SetActive(i++ < satisfaction);
}
void TrubleMaker::OnClickSatisfaction(SceneObject* star) {
    const auto found = std::find(m_stars.begin(), m_stars.end(), star);
    // The third star means 3. An object that isn't one of the stars changes nothing.
    if (found != m_stars.end()) ShowStars(static_cast<int32_t>(found - m_stars.begin()) + 1);
}

void TrubleMaker::OnClickSend() {
    TrubleMakerMgr& makers = TrubleMakerMgr::instance();
    const std::string& content = m_contentInput->Value();
    // The checks run in this order and the first that fails ends the attempt, so the player reads
    // one message at a time.
    if (makers.HasToWait()) return Helpers::Say(kTooSoon);
    if (m_titleInput->Value().empty()) return Helpers::Say(kNoTitle);
    if (content.empty()) return Helpers::Say(kNoContent);
    // Counts UTF-16 units: a common Chinese character is one, an emoji mostly two or more.
    if (Utf16Length(content) < TrubleMakerMgr::mLessTextLength) return Helpers::Say(kTooShort);
    const auto kind = std::find_if(m_kinds.begin(), m_kinds.end(), [](const auto& each) { return each->Value(); });
    // With no kind chosen the first one is taken. The types count from 1, hence index + 1 below.
    const auto index = kind == m_kinds.end() ? 0 : static_cast<int32_t>(kind - m_kinds.begin());
    // Set before sending, because ResetUI compares the field with it once success is announced.
    m_sent = content;
    makers.Send(m_titleInput->Value(), content, static_cast<TrubleMakerMgr::TrubleType>(index + 1), m_satisfaction);
}
