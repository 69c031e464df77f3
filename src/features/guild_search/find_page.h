#pragma once
#include "ui/fresh_page.h"

class Button;
class InputField;
class Label;
class ScrollView;
class Sprite;
class Toggle;
enum class GuildButtonType : int32_t;
struct GuildFindInfo;

// A guild in the list.
class UIFindInfoNode : public Component {
public:
    void Init(const GuildFindInfo& info);

    Ref<Label> m_name, m_level, m_leaderName, m_number, m_limit;
    Ref<Sprite> m_camp, m_emblem;
    Ref<Toggle> m_selete;
    int64_t m_id = 0;
};

// For a player without a guild: looks for one, or founds his own.
class UIFindorCreateFace : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;

    void ShowAll();
    void ShowRecommended();
    void Find();  // by the name in the field
    void HaveCampGuild();
    void Choose(SceneObject* row);
    void Join();
    void OpenCreateFace();

    Ref<Toggle> m_all, m_recommend, m_ownCamp;
    Ref<InputField> m_nameInput;
    Ref<ScrollView> m_view;
    Ref<SceneObject> m_createInterFace;
    Ref<Label> m_none;
    Ref<Button> m_join;
    std::vector<Ref<UIFindInfoNode>> m_guilds;

private:
    void Start(GuildButtonType type);
    void RefList();
    void DragFinish();  // at the end of the list the next page comes

    SeenChanges m_seen;
};

// Names and pays for a new guild.
class CreateInterFace : public FreshPage {
public:
    void Create();
    void Cancal();

    Ref<Label> m_gold;
    Ref<InputField> m_name;

private:
    void Refresh() override;
};
