#pragma once
#include "features/forge/forge_list.h"
#include "items/gain.h"
#include "ui/fresh_page.h"

class Button;
class Gain;
class ItemSource;

// The chosen piece, large: its name, its level, its stars.
class ForgePiece : public Component {
public:
    void Show(const std::shared_ptr<Item>& piece);  // null: nothing
    void Propose(const Item& piece);                // one that can still be had, and the way there
    void ShowStars(int32_t lit, int32_t most);      // those beyond `most` are hidden
    void Celebrate(int32_t star = 0);               // sound and light over the piece; with a number also over that star

    Ref<GridItem> m_cell;
    Ref<Label> m_name, m_detail;
    std::vector<Ref<Sprite>> m_upper, m_lower;  // two lines of stars
    Ref<ItemSource> m_source;
    Ref<SceneObject> m_sample;  // what the proposed piece is worth, in the place of the work
    Ref<Gain> m_gain;

private:
    SceneObject* StarAt(int32_t number) const;

    int32_t m_most = 0;
};

// A page of the forge: the pieces at the left, the chosen one in the middle, what its work takes and gives at the
// right. It begins anew at every opening, and shows by itself whatever changes: pieces, money, materials.
//     class StarPage : public ForgePage { … };      SCRIPT(StarPage, (…), (Work))
class ForgePage : public FreshPage {
public:
    void Created() override;
    void Enabled() override;

    Ref<ForgeList> m_list;
    Ref<ForgePiece> m_piece;
    Ref<SceneObject> m_result;  // hidden while there is no piece

protected:
    virtual bool Lists(const Item& /*piece*/, bool /*isWorn*/) const { return true; }
    virtual bool CanRise(const EquipMent& /*worn*/) const { return false; }  // shows a dot
    virtual bool KeepsChoice() const { return false; }                       // while another page is looked at
    virtual void ShowPiece(const std::shared_ptr<Item>& /*piece*/) {}        // the chosen one; null when there is none
    // The piece that a button shall work on; without one the player is told.
    std::shared_ptr<Item> PieceToWorkOn() const;
    std::shared_ptr<Item> PieceToGiveUp() const;  // after a question that names it
    // Takes back what was done to it. Where no finger has chosen the piece, a question names it first.
    void TakeBack(const Item& piece, const std::string& work, void (*request)(const Item&)) const;

private:
    void Refresh() override;
    std::shared_ptr<Item> ToBeHad() const;  // the first that the player could bring here; null for none
};
