/*
 * Shows the latest chat lines on the main screen, in as many rows as m_array holds. Started and
 * the Chat_MinChat broadcast both lead to ShowNewest, which reads SMSManager's list afresh; the
 * message in the broadcast is ignored. Hiding has two levels: the HideChat and ShowChat broadcasts
 * switch the whole object, while Frame switches only the strip.
 */
#include "features/main_screen/min_chat.h"

#include "features/chat/chat_line.h"
#include "features/chat/sms_manager.h"
#include "features/main_screen/main_panel.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"

SCRIPT(MinChatItem, (m_channel, m_content), ())
SCRIPT(MinChat, (m_array, m_strip, m_none), (ChatOnClick))
static const MainScreenPart s_part{"MinChat", UIAnchorEnum::Bottom};

void MinChatItem::Init(const SMSData& data) {
    constexpr int32_t kVip = 760017;
    const bool isPrivate = data.channel == ChatChannel_Type::Private;
    // One's own private message shows whom it went to, any other own message shows "我", and the
    // rest show the sender.
    const std::string speaker = !data.self ? data.name : isPrivate ? data.recver : "我";
    const std::string vip = data.vip > 0 ? "[#gold]" + Helpers::Language(kVip, data.vip) + "[-] " : "";
    const std::string voice =
        data.smsType == SMS_Type::voice ? Format("[#jade]♪{0}秒[-] ", data.duration) : std::string();
    m_channel->SetSprite(ChannelSprite(data.channel));
    m_content->SetText(vip + (speaker.empty() ? "" : "[#gold]" + Literal(speaker) + "：[-]") + voice + data.text);
}

void MinChat::Created() {
    Listen(ChatBroadcast::Chat_MinChat, this, &MinChat::MinChatRefresh);
    Listen(ChatBroadcast::HideChat, this, &MinChat::HideChat);
    Listen(ChatBroadcast::ShowChat, this, &MinChat::ShowChat);
}

void MinChat::MinChatRefresh(std::shared_ptr<const SMSData>) { ShowNewest(); }
void MinChat::ShowNewest() {
    const SMSManager::Lines& lines = SMSManager::instance().Newest();
    const std::size_t shown = std::min(lines.size(), m_array.size());
    m_none->SetActive(shown == 0);
    for (std::size_t i = 0; i < m_array.size(); ++i) {
        m_array[i]->Object().SetActive(i < shown);
        // The rows take the end of the list in its order: with 10 lines and 4 rows, row 0 gets
        // lines[6] and row 3 gets lines[9].
        if (i < shown) m_array[i]->Init(*lines[lines.size() - shown + i]);
    }
}

// The open chat would cover half of it, and says the same.
void MinChat::Frame() {
    const Ref<IUIPanel> chat = UIManager::instance().GetUI("UIChat");
    m_strip->SetActive(!chat || !chat->Object().IsActive());
}
void MinChat::ChatOnClick() { UIManager::instance().OpenUI("UIChat"); }
void MinChat::HideChat() { Object().SetActive(false); }
void MinChat::ShowChat() { Object().SetActive(true); }
