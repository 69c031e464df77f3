#pragma once
#include "features/achievements/achievement_manager.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Label;
class Prop;
class Sprite;
class SpriteAnimation;
class TextureWidget;
class Toggle;

// A chapter as a card with its picture.
class AchievementChapter : public Component {
public:
    void SetData(const mAchievementChapterInfo& chapter, bool isChosen);

    Ref<TextureWidget> m_picture;
    Ref<Label> m_name, m_count;
    Ref<SceneObject> m_finish, m_pick, m_dot;
    int32_t m_id = 0;
};

// A title that the chapter asks for.
class AchievementTarget : public Component {
public:
    void SetData(const mAchievementChapterInfo::Target& target);

    Ref<Label> m_text;
    Ref<Sprite> m_title;
    Ref<SceneObject> m_finish;
};

// The chapters of one big chapter, and what the chosen one asks for and gives.
class Achievement : public UIPanelControl {
public:
    void Show() override;
    void Frame() override;
    void ChapterBtnOnClick(SceneObject* tab);
    void ClickChapter(SceneObject* card);
    void Claim();

    std::vector<Ref<Toggle>> m_books;  // big chapters, from 1
    std::vector<Ref<AchievementChapter>> m_chapters;
    std::vector<Ref<AchievementTarget>> m_targets;
    Ref<Prop> m_award;
    Ref<Label> m_awardName;
    Ref<Button> m_claim;
    Ref<SceneObject> m_detail, m_none;

private:
    void Refresh();
    void Open(int32_t bigChapter);
    const mAchievementChapterInfo* Chosen() const;

    int32_t m_big = 1, m_chosen = 0;  // 0: the first that waits for something
    bool m_hasChosen = false;         // the player himself, since it opened
    SeenChanges m_seen;
};
class UIAchievement : public UIWindowBase<Achievement> {};
