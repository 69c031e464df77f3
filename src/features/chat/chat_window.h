#pragma once
#include "features/chat/chat_links.h"
#include "ui/ui_panel.h"

class Item;
class InputField;
class Label;
class SMS;
class Toggle;
class VoiceButton;
class Widget;

// What is said on a channel, and the line that the player writes for it.
class Chat : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Enabled() override;
    void Frame() override;

    void ChooseChannel(ChatChannel_Type type);
    void InsertItem(const std::shared_ptr<Item>& item);  // as a link in the player's line

    void ChannelOnClick(SceneObject* tab);
    void SendOnClick();
    void InputOnChange();
    void InsertOnClick();
    void AddPostion();
    void SetMiniChat();
    void Close();

    std::vector<Ref<Toggle>> m_channels;
    Ref<InputField> m_input, m_name;  // m_name: whom to whisper to
    Ref<Widget> m_line;               // the field of m_input: narrower beside a name
    Ref<VoiceButton> m_voice;
    Ref<SceneObject> m_inputInfos, m_none;
    Ref<Label> m_tipslabel;
    std::vector<Ref<SMS>> m_items;

private:
    void Init(ChatChannel_Type type);
    void ReadWhispers();
    void ShowDraft();
    void ShowWhatIsMissing(int32_t missing);  // a text of it, 0 for nothing
    void Insert(ChatLink link);
    static std::optional<ChatLink>& Link();  // of the draft that is shown
    void PrivateChannelOnClick();
    void PortraitOnClick(Ref<SMS> line);
    void RecruitOnClick(Ref<SMS> line);

    bool MaySend(ChatChannel_Type channel) const;
    void Whisper(const std::string& text, int64_t itemId);
    void Say(ChatChannel_Type channel, const std::string& text, int64_t itemId);

    std::shared_ptr<const SMSData> m_last;  // that is shown
    int32_t m_missing = 0;                  // as shown
};

class UIChat : public UIPanelBase<Chat> {
public:
    bool misJoinDepthManage() const override { return true; }
    bool IsIgnoreClose() const override { return true; }
    bool StepsAside() const override { return true; }
    UIAnchorEnum SetAnchor() const override { return UIAnchorEnum::Left; }
    void Created() override;

private:
    void InsertItem(std::shared_ptr<Item> item) { Tell(&Chat::InsertItem, std::move(item)); }
};

// Which channels the strip on the main screen shows, and whose spoken messages play by themselves.
class UIChatMin : public UIPanelControl {
public:
    void Show() override;
    void ChannelOnClick(SceneObject* box);

    std::vector<Ref<Toggle>> m_channels, m_voices;
};
class ChatMinWnd : public UIPanelBase<UIChatMin> {
public:
    bool misJoinDepthManage() const override { return true; }
    UIAnchorEnum SetAnchor() const override { return UIAnchorEnum::Left; }

protected:
    std::string ResourceName() const override { return "UIChatMin"; }
};
