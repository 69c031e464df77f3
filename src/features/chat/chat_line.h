#pragma once
#include "features/chat/sms_data.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Sprite;

// Who said it and what, at the left or at the right side of the chat.
class ChatBubble : public Component {
public:
    void Created() override;
    int32_t Show(const SMSData& line, const std::string& text);  // how high it is

    Ref<Sprite> m_channel, m_head, m_bubble;
    Ref<Label> m_name, m_level, m_text, m_seconds;
    Ref<SceneObject> m_portrait, m_voice;

private:
    Vector3 m_textPlace;
};

// One line of the chat. Its links, its speaker's portrait, his voice and a call for members can be touched.
class SMS : public Component {
public:
    void Init(std::shared_ptr<const SMSData> data);
    const std::shared_ptr<const SMSData>& data() const { return m_data; }

    void OnClick();
    void PortraitOnClick();
    void VoiceBtnOnClick();

    Ref<ChatBubble> m_that, m_this, m_system;

private:
    ChatBubble* Side() const;

    std::shared_ptr<const SMSData> m_data;
};

std::string ChannelSprite(ChatChannel_Type channel);
