/*
 * Lays out one chat line and answers touches on it. Init keeps the data, lets Side choose one of
 * three bubbles, adds links to the text and has that bubble measure itself, then sizes the whole
 * line from the height it gets back. The touch handlers read the same data and ask Side again, so
 * Init must have run before any of them. Touched links are settled here when they name a team or
 * the enemies; the rest go to ChatText::Follow.
 */
#include "features/chat/chat_line.h"

#include "features/chat/chat_links.h"
#include "features/quenching_bone/quenching_bone_mgr.h"
#include "features/voice/voice_chat_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/touch.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(ChatBubble, (m_channel, m_head, m_bubble, m_name, m_level, m_text, m_seconds, m_portrait, m_voice), ())
SCRIPT(SMS, (m_that, m_this, m_system), (OnClick, PortraitOnClick, VoiceBtnOnClick))

std::string ChannelSprite(ChatChannel_Type channel) {
    switch (channel) {
        case ChatChannel_Type::System: return "Mv_Main_TalkType_xitong";
        case ChatChannel_Type::World: return "Mv_Main_TalkType_shijie";
        case ChatChannel_Type::Faction: return "Mv_Main_TalkType_bangpai";
        case ChatChannel_Type::Private: return "Mv_Main_TalkType_siliao";
        case ChatChannel_Type::Team: return "Mv_Main_TalkType_duiwu";
        case ChatChannel_Type::Current: return "Mv_Main_TalkType_dangqian";
        case ChatChannel_Type::Camp: return "Mv_Main_TalkType_camp";
        case ChatChannel_Type::Recruit: return "Mv_Main_TalkType_zhaomu";
    }
    // Reached by a number outside the enum, which can happen because the channel of a received
    // line is cast from a plain integer.
    return {};
}

// Show moves the text down from this place, not from where it last stood; otherwise a bubble used
// again for spoken lines would sink further each time.
void ChatBubble::Created() { m_textPlace = m_text->Object().LocalPosition(); }

int32_t ChatBubble::Show(const SMSData& line, const std::string& text) {
    constexpr int32_t kVip = 760017, kInside = 18, kHead = 42, kNarrowest = 70, kVoice = 44, kVoiceWidth = 170;
    m_channel->SetSprite(ChannelSprite(line.channel));
    // A bubble may lack the name, the portrait or the voice part, so each is tested before the
    // widgets that belong to it are touched.
    if (m_name) {
        const std::string vip = line.vip > 0 ? "[#gold]" + Helpers::Language(kVip, line.vip) + "[-] " : "";
        const std::string name = QuenchingBoneMgr::GetSublimationName(line.sublimation, Literal(line.name), "[FFFFFF]");
        m_name->SetText(vip + name);
    }
    if (m_portrait) {
        m_portrait->SetActive(line.career != 0);
        if (line.career != 0) m_head->SetSprite(Helpers::GetCareer(line.career, line.sex));
        m_level->SetText(line.level != 0 ? Helpers::GetTransmigrationLevel(line.level, true) : "");
    }
    const bool isSpoken = m_voice && line.smsType == SMS_Type::voice;
    if (m_voice) m_voice->SetActive(isSpoken);
    if (isSpoken) m_seconds->SetText(Format("{0} 秒", line.duration));
    const int32_t above = isSpoken ? kVoice : 0;
    m_text->Object().SetLocalPosition(m_textPlace - Vector3{0, static_cast<float>(above), 0});
    m_text->SetText(text);
    // Can be asked only after SetText, as it measures the laid out text: less than two font sizes
    // high means a single line. The player's own single lines lean to the right, longer ones read
    // from the left.
    const bool isShort = m_text->Height() < 2 * m_text->FontSize();
    if (line.self) m_text->SetAlign(isShort ? TextAlign::Right : TextAlign::Left);
    const int32_t narrowest = isSpoken ? kVoiceWidth : kNarrowest;
    // A printed width of 100.2 becomes 101 + 36 = 137; a spoken line is widened to at least 170.
    const int32_t width = std::max(narrowest, ToInt(std::ceil(m_text->PrintedSize().x)) + 2 * kInside);
    // A spoken line without text takes 44 + 0 + 18 = 62, and the name above it brings the returned
    // height to 104.
    const int32_t height = above + (isSpoken && text.empty() ? 0 : m_text->Height()) + kInside;
    m_bubble->SetSize(width, height);
    return height + (m_name ? kHead : 0);
}

ChatBubble* SMS::Side() const {
    if (m_data->self) return m_this;
    return m_data->channel == ChatChannel_Type::System ? m_system : m_that;
}

void SMS::Init(std::shared_ptr<const SMSData> data) {
    constexpr int32_t kPortrait = 80;
    constexpr const char* kJoin = " [url=team][#jade]申请入队[-][/url]";
    m_data = std::move(data);
    ChatBubble* side = Side();
    for (ChatBubble* each : {m_that.Get(), m_this.Get(), m_system.Get()}) each->Object().SetActive(each == side);
    std::string text = m_data->text;
    // Only a whisper of one's own is reworded to say whom it went to. The name passes through
    // Literal, the text does not, so its links still work.
    if (m_data->self && !m_data->recver.empty()) {
        text = Format("我对[#better]{0}[-]说：{1}", Literal(m_data->recver), text);
    }
    if (!m_data->self && m_data->teamId > 0) text += kJoin;
    if (m_data->systemType == SMS_SystemType::KILL) text = "[url=enemies]" + text + "[/url]";
    const int32_t height = side->Show(*m_data, text);
    Widget* own = Object().Get<Widget>();
    // Leaves room for the portrait: a bubble 62 high still makes a line of 80. System lines keep
    // their own height.
    own->SetSize(own->Width(), side == m_system ? height : std::max(height, kPortrait));
}

void SMS::OnClick() {
    const std::string target = Side()->m_text->LinkAt(Pointer::LastHit());
    if (target == "team") return Raise(ChatBroadcast::RecruitOnclick, this);
    if (target == "enemies") {
        if (const Ref<IUIPanel> social = UIManager::instance().OpenInstead("UISocial")) social->SetCommand("Enemy");
        return;
    }
    // Follow ignores a target that isn't made of numbers.
    if (!target.empty()) ChatText::Follow(target);
}

void SMS::VoiceBtnOnClick() { VoiceChatManager::instance().Play(m_data->voicePath); }

void SMS::PortraitOnClick() {
    constexpr int32_t kNotWithYourself = 301402007;
    if (m_data->id == Helpers::playerInfo().m_ID) return Helpers::Say(kNotWithYourself);
    Raise(ChatBroadcast::PortraitOnClick, this);
}
