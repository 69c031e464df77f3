#pragma once
#include "features/forge/forge_page.h"

class PictureRow;
class Toggle;

// A gem hole beside the piece.
class GemHole : public Component {
public:
    void Show(const Stone_Item_Info* hole);  // null: closed

    int32_t m_number = 0;  // from 1
    Ref<Sprite> m_frame, m_icon;
    Ref<Label> m_level, m_text;
    Ref<Toggle> m_select;
};

// Opens gem holes, fills and empties them. Beside the chosen hole stands what fits: tools for a closed one, gems for an
// open one; a touch uses it.
class GemInlayPage : public ForgePage {
public:
    void OnHole(SceneObject* hole);
    void OnThing(SceneObject* row);
    void TakeOut();

    std::vector<Ref<GemHole>> m_holes;
    std::vector<Ref<PictureRow>> m_things;
    Ref<Label> m_title, m_hint;
    Ref<SceneObject> m_takeOut;

private:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;
    void ShowHole(const Item& piece);

    int64_t m_shown = 0;  // piece
    int32_t m_hole = 1;   // the chosen one
    ItemList m_fitting;
};
