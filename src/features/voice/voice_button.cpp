/*
 * Turns touches into voice messages. VoiceButton waits out the hold time before it asks
 * VoiceChatManager to record, sends when the finger lifts and cancels when it is drawn away.
 * MinVoiceChat puts a channel menu around such a button and tells a tap from a hold by WasHeld,
 * which keeps its value until the next press.
 */
#include "features/voice/voice_button.h"

#include "config/settings.h"
#include "features/chat/sms_manager.h"
#include "features/voice/voice_chat_manager.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

SCRIPT(VoiceButton, (m_hint, m_state, m_hold), ())
SCRIPT(MinVoiceChat, (m_button, m_menu, m_sprites), (ButtonOnClick, MemuOnClick))

void VoiceButton::OnPress(bool pressed) {
    // Dropping the pending call is what makes a short tap record nothing.
    StopAllCalls();
    if (pressed) {
        m_wasHeld = false;
        CallLater(m_hold, {this, &VoiceButton::Record});
    } else {
        // After a drag has cancelled the recording this does nothing, since StopRecording first
        // checks that one is running.
        if (m_wasHeld) VoiceChatManager::instance().StopRecording();
        if (m_hint) m_hint->SetActive(false);
    }
}

void VoiceButton::Record() {
    // Set even if recording is refused below, so that lifting the finger does not count as a tap
    // and open the menu.
    m_wasHeld = true;
    const std::optional<int32_t> code = VoiceChatManager::instance().StartRecording(m_channel);
    // Without a code the player has already been told the reason, and the hint stays hidden.
    if (!code) return;
    m_hint->SetActive(true);
    m_state->SetText(*code == 0 ? "松手发送，划开取消" : "这里没有语音服务");
}

void VoiceButton::OnDrag(Vector2 delta) {
    constexpr float kTrembles = 5;
    // A move of (3, 5) is still a tremble, one of (0, 6) cancels. Before the hold time is over it
    // only keeps Record from running.
    if (std::max(std::abs(delta.x), std::abs(delta.y)) <= kTrembles) return;
    StopAllCalls();
    if (!VoiceChatManager::instance().IsSendVoiceAudio()) return;
    VoiceChatManager::instance().CancelRecording();
    m_state->SetText("已取消");
}

// ---- On the main screen

namespace {
// Both tables and m_sprites share one order, and m_chosen is an index into them all.
constexpr ChatChannel_Type kChannels[] = {ChatChannel_Type::World, ChatChannel_Type::Faction, ChatChannel_Type::Team};
constexpr const char* kSprites[] = {"Chat_Btn_Shijie", "Chat_Btn_Bangpai", "Chat_Btn_Zudui"};

// What the player lacks to be heard there; 0 when he is.
int32_t WhatIsMissing(ChatChannel_Type channel) {
    constexpr int32_t kNoHorn = 760012;
    const GlobalVariableDef* settings = Helpers::globalVariable();
    const bool needsHorn = channel == ChatChannel_Type::World && settings;
    if (needsHorn && Helpers::GetPileNumber(settings->m_hornId) == 0) return kNoHorn;
    return SMSManager::WhatIsMissing(channel);
}
}  // namespace

void MinVoiceChat::Created() {
    m_button->SetChannel(kChannels[m_chosen]);
    ActiveMenu(false);
}

void MinVoiceChat::ActiveMenu(bool isOpen) {
    m_menu->SetActive(isOpen);
    if (!isOpen) return;
    for (std::size_t i = 0; i < m_sprites.size(); ++i) {
        // The channel in use is left out of the menu; those the player cannot speak on now get the
        // "_1" picture.
        m_sprites[i]->Object().SetActive(i != m_chosen);
        m_sprites[i]->SetSprite(std::string(kSprites[i]) + (WhatIsMissing(kChannels[i]) != 0 ? "_1" : ""));
    }
}
void MinVoiceChat::ButtonOnClick() {
    if (!m_button->WasHeld()) ActiveMenu(!m_menu->IsActiveSelf());
}

void MinVoiceChat::MemuOnClick(SceneObject* entry) {
    const auto found =
        std::find_if(m_sprites.begin(), m_sprites.end(), [&](const auto& each) { return &each->Object() == entry; });
    // The place of the touched entry is the channel: the second one gives 1, which is Faction.
    const auto chosen = static_cast<std::size_t>(found - m_sprites.begin());
    // A refusal leaves both the old channel and the open menu as they were.
    if (const int32_t missing = WhatIsMissing(kChannels[chosen])) return Helpers::Say(missing);
    m_chosen = chosen;
    m_button->SetChannel(kChannels[chosen]);
    m_button->Object().Get<Button>()->SetNormalSprite(kSprites[chosen]);
    ActiveMenu(false);
}

// A touch anywhere else closes the menu, and so does speaking.
void MinVoiceChat::Frame() {
    if (!m_menu->IsActiveSelf()) return;
    const SceneObject* touched = Pointer::HasJustTouched() ? Pointer::Under() : nullptr;
    // Touches on this component itself must not count. Otherwise pressing the button would close
    // the menu and the click after it would open it again.
    const bool isElsewhere = Pointer::HasJustTouched() && !(touched && touched->GetAbove<MinVoiceChat>() == this);
    if (isElsewhere || m_button->WasHeld()) ActiveMenu(false);
}
