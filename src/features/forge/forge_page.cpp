/*
 * Shows one chosen piece in large and runs the page around it. Refresh fills the list with the
 * pieces that Lists lets through, hands the chosen one to the ForgePiece, and last calls
 * ShowPiece, where a derived page adds its own part. With nothing chosen, a piece that the player
 * could still get is proposed instead, if there is one. A derived page gets the piece for its
 * buttons from PieceToWorkOn or PieceToGiveUp and must be ready for null.
 */
#include "features/forge/forge_page.h"

#include "config/item_tables.h"
#include "features/item_card/equip_source_panel.h"
#include "features/item_card/goods_tips_manager.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "items/attribute_lines.h"
#include "items/gain.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/player_data.h"
#include "scene/effect_manager.h"
#include "ui/coming_back.h"
#include "ui/ui_helper.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(ForgePiece, (m_cell, m_name, m_detail, m_upper, m_lower, m_source, m_sample, m_gain), ())
SCRIPT(ForgePage, (m_list, m_piece, m_result), ())

// ---- The chosen piece

void ForgePiece::Show(const std::shared_ptr<Item>& piece) {
    m_cell->SetData(piece, false);
    const int32_t level = piece ? piece->iStrongLevel() : 0;
    m_name->SetText(piece ? piece->ColoredName() + (level > 0 ? " +" + ToText(level) : "") : "");
    m_detail->SetText(piece ? Helpers::GetOccupationString(piece->UseCareer()) + " · " +
                                  Helpers::GetTransmigrationEquipLevel(piece->UseLevel(), piece->ZsLevel())
                            : "");
    Need(m_cell->Object().Get<Widget>()).SetAlpha(1);
    m_source->Object().SetActive(false);
    m_sample->SetActive(false);
    ShowStars(0, 0);
}

void ForgePiece::Propose(const Item& piece) {
    constexpr int32_t kBosses = 2;  // drop what nobody else has
    constexpr float kDimmed = 0.4f;
    // Show comes first because it resets the alpha and hides the source and the sample, which are
    // then set the other way here.
    Show(std::make_shared<Item>(piece));
    Need(m_cell->Object().Get<Widget>()).SetAlpha(kDimmed);
    m_source->Object().SetActive(true);
    m_sample->SetActive(true);
    m_gain->Show(piece, nullptr);
    const std::vector<int32_t> sources = Helpers::NormalDecodeToInt(piece.Preview());
    m_source->Show(sources.empty() ? kBosses : sources.front());
}

// Stars count from 1. If the upper line can hold them all they stand there, otherwise it takes the
// larger half. With m_most 9 and an upper line of 5, above is 5, so star 6 is index 0 of the lower
// line. A number without a sprite, 0 included, gives null.
SceneObject* ForgePiece::StarAt(int32_t number) const {
    const int32_t above = std::ssize(m_upper) >= m_most ? m_most : (m_most + 1) / 2;
    const auto& line = number <= above ? m_upper : m_lower;
    const auto index = static_cast<std::size_t>(number <= above ? number - 1 : number - above - 1);
    return index < line.size() ? &line[index]->Object() : nullptr;
}

void ForgePiece::ShowStars(int32_t lit, int32_t most) {
    // StarAt splits the lines by m_most, so this must be set before the loop below asks for a
    // star.
    m_most = most;
    for (const auto* line : {&m_upper, &m_lower}) {
        for (const Ref<Sprite>& star : *line) star->Object().SetActive(false);
    }
    for (int32_t number = 1; number <= most; ++number) {
        SceneObject* star = StarAt(number);
        if (!star) break;
        star->SetActive(true);
        star->Get<Sprite>()->SetSprite(number <= lit ? "beibao_shenyiUpStar" : "beibao_shenyiUpStar_Spr");
    }
}

void ForgePiece::Celebrate(int32_t star) {
    constexpr int32_t kSuccess = 4011;
    // Stars are hidden and shown at each look, and what is shown begins anew.
    const auto play = [this](const char* name, const SceneObject& place) {
        const Ref<ParticleSystemBase> effect = EffectManager::instance().Play(name);
        if (!effect) return;
        effect->Object().SetParent(&m_cell->Object());
        effect->Object().SetPosition(place.Position());
        effect->AutoRemoveActive();
    };
    AudioPlayHelper::PlaySFX(kSuccess);
    play("ui-qianghuachenggong", m_cell->Object());
    if (SceneObject* place = star > 0 ? StarAt(star) : nullptr) play("ui_shengxing", *place);
}

// ---- The page

void ForgePage::Created() {
    m_list->onChosen = Callback(this, &ForgePage::Now);
    m_list->m_canRise = [this](const EquipMent& worn) { return CanRise(worn); };
}

void ForgePage::Enabled() {
    if (!KeepsChoice() && !IsComingBack()) m_list->Forget();
    // What the player asked for on a piece's card; it waits for a page that has the piece.
    std::shared_ptr<Item>& wished = GoodsTipsManager::instance().m_selectedItem;
    FreshPage::Enabled();
    if (!wished) return;
    const ItemList pieces = ForgeList::Pieces(
        [&](const Item& piece, bool isWorn) { return piece.ID() == wished->ID() && Lists(piece, isWorn); });
    if (pieces.empty()) return;
    // The name refers to the manager's own pointer, so this ends the wish for other pages too. The
    // filter above still reads it, so the search has to be over by now.
    wished = nullptr;
    m_list->Prefer(pieces.front()->ID());  // it may stand far below
    m_list->Choose(pieces.front()->ID());
}

void ForgePage::Refresh() {
    m_list->Show(ForgeList::Pieces([this](const Item& piece, bool isWorn) { return Lists(piece, isWorn); }));
    const std::shared_ptr<Item> piece = m_list->Chosen();
    m_piece->Show(piece);
    if (const auto wanted = piece ? nullptr : ToBeHad()) m_piece->Propose(*wanted);
    m_result->SetActive(piece != nullptr);
    // Last, because m_piece->Show has put out all stars; a derived page that lit them earlier
    // would lose them.
    ShowPiece(piece);
}

std::shared_ptr<Item> ForgePage::ToBeHad() const {
    const GamePlayerInfo& player = Helpers::playerInfo();
    std::shared_ptr<Item> first;
    for (const ItemDef& def : ItemDefManager::instance().data()) {
        // Keeps the lowest use level, and the earlier entry on a tie: once a level 10 piece is
        // found, levels 10 and 30 are skipped and level 1 is still tried. Knowing this first
        // spares building an Item for the skipped ones.
        const bool isLater = first && def.m_uselevel >= first->UseLevel();
        const bool isDropped = def.m_type == static_cast<int32_t>(ITEM_TYPE::EQUIP_ITEM) &&
                               def.m_quality <= static_cast<int32_t>(Item_Quality::Red);
        if (!isDropped || isLater) continue;
        const auto piece = std::make_shared<Item>(def.m_id);
        if (piece->FitsCareer(player.m_career) && piece->FitsSex(player.m_sex) && Lists(*piece, false)) first = piece;
    }
    return first;
}

static std::shared_ptr<Item> Told(const std::shared_ptr<Item>& piece) {
    constexpr int32_t kChooseFirst = 800006;
    if (!piece) Helpers::Say(kChooseFirst);
    return piece;
}
std::shared_ptr<Item> ForgePage::PieceToWorkOn() const {
    // Gives null, with the message, also when a piece is chosen but HasMovedOn holds;
    // PieceToGiveUp leaves that test out.
    return Told(m_list->HasMovedOn() ? nullptr : m_list->Chosen());
}
std::shared_ptr<Item> ForgePage::PieceToGiveUp() const { return Told(m_list->Chosen()); }

void ForgePage::TakeBack(const Item& piece, const std::string& work, void (*request)(const Item&)) const {
    if (!m_list->WaitsForTouch()) return request(piece);
    // The answer comes later, when the piece may be gone, so the question keeps only its ID and
    // looks it up again; if nothing is found, nothing is requested.
    UIHelper::Ask(Format("确定还原{0}的{1}吗？", piece.ColoredName(), work), [id = piece.ID(), request] {
        if (const std::shared_ptr<Item> found = ForgeList::Find(id)) request(*found);
    });
}
