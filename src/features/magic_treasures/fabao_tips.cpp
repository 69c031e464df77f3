/*
 * Shows a treasure as a card, next to the one worn in the same place if that is another one, with
 * buttons to change what is worn and to put the treasure into the chat. The window stores the
 * treasure and the page it came from, and hands both to the control once its layout is loaded. The
 * control fills and places the cards, then labels its button and remembers what the label offers.
 * A click finds the treasure again by its id before it requests anything, because the window shows
 * the state of the moment it was filled.
 */
#include "features/magic_treasures/fabao_tips.h"

#include "config/skill_tables.h"
#include "features/magic_treasures/fabao_panel.h"
#include "framework/core/broadcast_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/unit_records.h"

SCRIPT(FaBaoCard,
       (m_level, m_fight, m_more, m_growth, m_skillName, m_skillLevel, m_skillDes, m_skillIcon, m_stars,
        m_baseAttribute, m_isEquip, m_skill),
       ())
SCRIPT(FaBaoTipsControl, (m_card, m_worn, m_cards, m_verbs, m_btnWearPutOrChange, m_btnShare),
       (OnClickWear, ShowBtnCallBack))
SCRIPT(UIFaBaoTips, (), ())

namespace {
constexpr int32_t kTakeOff = 606800021, kReplace = 606800022, kWear = 606800023, kGone = 606800011;
// In UI units.
constexpr float kBeside = 228;                   // of two cards, from the middle
constexpr float kVerbs = 28, kVerbsWidth = 232;  // beside the card; with their gap
}  // namespace

// ---- The card

void FaBaoCard::Show(const FaBaoItem& fabao, float x, const FaBaoItem* than) {
    // SetShowData receives a plain Item, so it finds the treasure through this pointer. It is set
    // for the time of ShowTips and cleared after it; SetShowData needs it and can't run on its
    // own.
    m_fabao = &fabao;
    const int32_t more = than ? fabao.Fight() - than->Fight() : 0;
    // A loss brings its minus sign with the number, so the plus is added for a gain alone: 1200
    // against 1000 gives +200, 900 against 1000 gives -100, and equal worth leaves the label
    // empty.
    m_more->SetText(more == 0 ? "" : (more > 0 ? "[#better]+" : "[#worse]") + ToText(more) + "[-]");
    ShowTips(*fabao.item(), x);
    m_fabao = nullptr;
}

void FaBaoCard::SetShowData(const Item& item) {
    TipsControl::SetShowData(item);
    const FaBaoItem& fabao = Need(m_fabao);
    m_name->SetText(fabao.Name());
    m_type->SetText(FaBaoManager::GetFaBaoTypeName(fabao.Type()));
    m_level->SetText(fabao.LevelText());
    m_isEquip->SetActive(fabao.Wear());
    m_fight->SetText(ToText(fabao.Fight()));
    m_stars->Set(fabao.Step());
    m_growth->SetText(fabao.GrowthText());
    m_baseAttribute->Show(FaBaoItem::LinesOf(fabao.GetFaBaoAttributeDic()));
    // A treasure may have no skill. Its whole section is hidden then, and the labels in it are
    // left as they were.
    const SkillDef* skill = fabao.GetSkillDef();
    m_skill->SetActive(skill != nullptr);
    if (!skill) return;
    m_skillIcon->SetSprite(skill->m_icon);
    m_skillName->SetText(skill->m_name);
    m_skillLevel->SetText(Helpers::Language(skill->m_language_id));
    m_skillDes->SetText(skill->m_explain);
}

// ---- The panel

void UIFaBaoTips::Open(const FaBaoManager::Treasure& fabao, FaBaoPanelType type) {
    UIManager::instance().OpenUI<UIFaBaoTips>()->ShowFaBaoTips(fabao, type);
}
void UIFaBaoTips::ShowFaBaoTips(const FaBaoManager::Treasure& item, FaBaoPanelType type) {
    // Stored before the check, because Loaded reads both: at once if the layout is there,
    // otherwise when it arrives.
    mFaBaoItem = item;
    mFaBaoPanelType = type;
    if (IsLoaded()) Loaded(true, nullptr);
}
void UIFaBaoTips::Loaded(bool success, SceneObject*) {
    if (success && mFaBaoItem) MeshController()->ShowFaBao(mFaBaoItem, mFaBaoPanelType);
}

void FaBaoTipsControl::ShowFaBao(const FaBaoManager::Treasure& fabao, FaBaoPanelType type) {
    mFaBaoItem = fabao;
    const FaBaoManager::Treasure worn = FaBaoManager::instance().GetWearFaBaoByType(fabao->Type());
    // The worn treasure isn't compared with itself, so opening it shows a single card in the
    // middle.
    const bool isCompared = worn && worn->ID() != fabao->ID(), canWear = type == FaBaoPanelType::Wear;
    // A card left from an earlier comparison has to go, as the second one is shown again just when
    // there is something to compare.
    m_worn->OnHide();
    m_card->Show(*fabao, isCompared ? kBeside : 0, isCompared ? worn.get() : nullptr);
    if (isCompared) {
        m_worn->Show(*worn, -kBeside);
        // The same lines lie at the same height.
        const auto top = static_cast<float>(std::max(m_card->Height(), m_worn->Height())) / 2;
        // Half of the taller height for both: with heights of 400 and 300 each top is set to 200.
        m_card->SetTop(top);
        m_worn->SetTop(top);
    }
    // OnClickWear compares this with the state at the click, so that the button doesn't do the
    // opposite of its label.
    m_takesOff = fabao->Wear();
    m_btnWearPutOrChange->Object().SetActive(canWear);
    m_btnWearPutOrChange->m_label->SetText(Helpers::Language(fabao->Wear() ? kTakeOff : isCompared ? kReplace : kWear));
    const Vector3 corner = m_card->Object().LocalPosition();
    const float width = static_cast<float>(Need(m_card->Object().Get<Widget>()).Width());
    // Half the card's width and the gap to the right of its position: 228 + 400 / 2 + 28 = 456 for
    // a width of 400.
    m_verbs->SetLocalPosition({corner.x + width / 2 + kVerbs, corner.y, 0});
    // The cards move left by half the buttons' width, 116, which leaves the room for them on the
    // right.
    m_cards->SetLocalPosition({-kVerbsWidth / 2, 0, 0});
}

// It may have moved in the bag since the card was opened, or gone; or it is already where the button would bring it.
void FaBaoTipsControl::OnClickWear() {
    if (!mFaBaoItem) return;
    const auto fabao = FaBaoManager::instance().Find(mFaBaoItem->ID());
    // Closed before the checks, so the window goes away whatever they find.
    UIManager::instance().CloseUI<UIFaBaoTips>();
    if (!fabao) return Helpers::Say(kGone);
    // It was put on or taken off since the label was set, so there is nothing left to request.
    if (fabao->Wear() != m_takesOff) return;
    if (m_takesOff)
        FaBaoManager::RequestFaBaoDown(fabao->Type());
    else
        FaBaoManager::RequestFaBaoWear(*fabao);
}

void FaBaoTipsControl::ShowBtnCallBack() {
    if (!mFaBaoItem) return;
    UIManager::instance().CloseUI<UIFaBaoTips>();
    // The item is handed over just when the chat did open, since the chat is what receives it.
    if (UIManager::instance().OpenInstead("UIChat")) Raise(ChatBroadcast::Chat_InsertItem, mFaBaoItem->item());
}
