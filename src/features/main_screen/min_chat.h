#pragma once
#include "features/chat/sms_data.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Sprite;

class MinChatItem : public Component {
public:
    void Init(const SMSData& data);

    Ref<Sprite> m_channel;
    Ref<Label> m_content;
};

// The newest lines of the channels that the player wants here; a touch opens the chat.
class MinChat : public Component {
public:
    void Created() override;
    void Started() override { ShowNewest(); }
    void Frame() override;
    void ChatOnClick();

    std::vector<Ref<MinChatItem>> m_array;
    Ref<SceneObject> m_strip, m_none;

private:
    void MinChatRefresh(std::shared_ptr<const SMSData> data);
    void ShowNewest();
    void HideChat();
    void ShowChat();
};
