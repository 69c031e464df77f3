#pragma once
#include "features/bosses/boss_collection.h"
#include "player/player_changes.h"

class ChoiceList;
class Figure;
class Label;
class Sprite;
class TextureWidget;

// What a page shows of a boss.
struct BossFacts {
    int64_t id = 0;
    std::string name, level, state, icon;  // in the list
    std::string model, picture, about;     // in the view
    int32_t from = 0;                      // the level for which he is meant
    bool isClosed = false;                 // for another reason than the player's level
};

class BossLine : public Component {
public:
    void Set(const BossFacts& boss);

    Ref<Label> m_name, m_level, m_state;
    Ref<Sprite> m_icon;
};

// A page whose bosses stand in a list. It opens with the strongest one for the player's level, and looks again each
// second. The layout is a BossPage; a page says who they are, and shows what it knows of the chosen one.
class BossPage : public BossCollection {
public:
    void Created() override;
    void Show() override;
    void Frame() override;

    Ref<ChoiceList> m_list;
    Ref<SceneObject> m_detail;  // hidden while there is none
    Ref<TextureWidget> m_bossBgTex;
    Ref<Figure> m_bossTex;
    Ref<Label> m_bossName, m_info;

protected:
    virtual std::vector<BossFacts> Bosses() const { return {}; }
    virtual std::vector<BossFacts> Preferred() const { return Bosses(); }  // among whom the first choice is made
    virtual void ShowChosen(int32_t /*id*/) {}
    void Refresh();  // not while the page is hidden
    int32_t Chosen() const;

    static std::string PictureOf(int32_t map);  // of its scene
    static std::string InGreen(const std::string& text) { return "[#better]" + text + "[-]"; }

private:
    int64_t m_second = 0;
    SeenChanges m_seen;
};
