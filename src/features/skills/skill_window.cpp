/*
 * Shows the skill window: lists of skills to learn and raise, and a page where skills are dragged
 * onto the buttons. The skills, the chosen one and the current page live in MainCharacterSkills,
 * reached through Book(), and the window redraws on the events it listens to in Created. Selete
 * fills the detail side and starts the figure's performance; Learn and the drag items send
 * requests to the server.
 */
#include "features/skills/skill_window.h"

#include "config/skill_tables.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/shown_rows.h"
#include "framework/helpers/table_helper.h"
#include "framework/helpers/widget_lists.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/animator.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/button_parts.h"
#include "ui/ui_manager.h"
#include "ui/value_parts.h"
#include "units/player_model.h"
#include "units/unit_records.h"

SCRIPT(UISkillNode, (m_icon, m_name, m_lv, m_message, m_up, m_select), ())
SCRIPT(UISkillButtonDragItem, (m_icon, m_name, m_skill, m_index), ())
SCRIPT(UISkillSlot, (m_index, m_item), ())
SCRIPT(UISkillControl,
       (m_pages, m_skills, m_slots, m_unplaced, m_allPlaced, m_skillPage, m_slotPage, m_detail, m_none, m_price, m_hero,
        m_skillName, m_stageName, m_stars, m_level, m_currentInfo, m_nextInfo, m_maxLevelTip, m_coins, m_book, m_per,
        m_learnButton),
       (PageOnClick, OnSelete, Learn, GetBooks, Clean))
SCRIPT(UISkill, (), ())

namespace {
MainCharacterSkills& Book() { return MainCharacterSkills::instance(); }

constexpr int32_t kLearnAt = 60093, kRaiseAt = 60094;

std::string LevelNeeded(int32_t text, int32_t level) {
    // The colour tells whether the player's level is enough: below the needed level it is the
    // worse one, at or above it the better.
    const char* color = Helpers::level() < level ? "[#worse]" : "[#better]";
    return Helpers::Language(text, Format("{0}{1}[-]", color, level));
}
// Why the skill can't be learned or raised yet; empty where only its price counts.
std::string WhyNotYet(const Skill& skill) {
    // The first obstacle found is the one told. A skill not yet learned is held to its study level
    // alone; a learned one first to its limit level, then to its proficiency, so 30 of 120 gives a
    // text ending in 30/120.
    const SkillDef& def = *skill.m_info;
    if (!skill.m_isLearn) return Helpers::level() < def.m_study_level ? LevelNeeded(kLearnAt, def.m_study_level) : "";
    if (Helpers::level() < def.m_limit_level) return LevelNeeded(kRaiseAt, def.m_limit_level);
    return skill.exp < def.m_proficiency ? Format("熟练度还不够：{0}/{1}", skill.exp, def.m_proficiency) : "";
}
void TellServer(int32_t skill, int32_t slot) {
    MainCharacterSkills::SendSetSkill(skill, slot);
    // The page is set before the event, so whoever reads m_currentPage while answering it finds
    // the placing page.
    Book().m_currentPage = SkillType::Set;
    Raise(UIEventEnum::SkillType_Click, SkillType::Set);
}
}  // namespace

// ---- A row

void UISkillNode::SetNode(const std::shared_ptr<Skill>& skill) {
    if (!skill || !skill->m_info) return;
    // Kept for SkillInfo(), from which a click on the row and a later refresh take the skill
    // again. A null skill leaves the row as it was.
    m_info = skill;
    const SkillDef& def = *skill->m_info;
    m_icon->SetSprite(def.m_icon);
    m_icon->SetAlpha(skill->m_isLearn ? 1 : 0.35f);
    m_name->SetText(def.m_name);
    m_lv->SetText(skill->m_isLearn ? Format("Lv.{0}", def.m_level) : "");
    // A learned skill needs no level line when its row names no limit level or when it is at its
    // highest.
    const bool isDone = skill->m_isLearn && (def.m_limit_level == 0 || skill->IsMaxLevel());
    m_message->SetText(isDone             ? ""
                       : skill->m_isLearn ? LevelNeeded(kRaiseAt, def.m_limit_level)
                                          : LevelNeeded(kLearnAt, def.m_study_level));
    m_up->SetActive(MainCharacterSkills::CanSkillOperation(*skill));
}

// ---- Onto the buttons

void UISkillButtonDragItem::Set(const SkillDef* skill, int32_t slot) {
    // An empty button holds skill 0 and is disabled. The slot is -1 for an item of the unplaced
    // list, which OnDragDropRelease tells apart by it.
    m_skill = skill ? skill->m_id : 0;
    m_index = slot;
    m_icon->SetSprite(skill ? skill->m_icon : "");
    m_name->SetText(skill ? skill->m_name : "");
    SetEnabled(skill != nullptr);
}

// Off the buttons it is taken away, wherever it sits by now; one from the list stays there.
void UISkillButtonDragItem::OnDragDropRelease(SceneObject* surface) {
    const UISkillSlot* slot = surface ? surface->GetAbove<UISkillSlot>() : nullptr;
    const auto held = Book().Find(m_skill);
    // Copied first, because a redraw on the way calls Set on the items, which would overwrite
    // m_skill before the server is told.
    const int32_t skill = m_skill;
    if (slot) {
        Book().SetSlot(slot->m_index, skill);
        TellServer(skill, slot->m_index);
    } else if (m_index != -1 && held && held->m_slotIndex != -1) {
        // SetSlot takes the slot first and the skill second, TellServer the other way round. So -1
        // means no skill in this line and no slot in the next.
        Book().SetSlot(held->m_slotIndex, -1);
        TellServer(skill, -1);
    }
    // Raised after every release, also one that changed nothing.
    Raise(UIEventEnum::GuideSkillSlot, true);
}

// ---- The window

void UISkillControl::Created() {
    UIPanelControl::Created();
    Listen(UIEventEnum::OpenInterFace, this, &UISkillControl::OpenPage);
    Listen(UIEventEnum::Refresh_SkillList, this, &UISkillControl::Refresh);
    Listen(UIEventEnum::Refresh_Skill, this, &UISkillControl::RefreshSkill);
    Listen(UIEventEnum::Refresh_SkillInfo, this, &UISkillControl::RefreshSkillInfo);
    Listen(UIEventEnum::SetSkillSlot, this, &UISkillControl::ShowSlots);
    Listen(UIEventEnum::SetSkillButton, this, &UISkillControl::ShowUnplaced);
    Listen(UIEventEnum::SkillSlotData, this, &UISkillControl::SlotsChanged);
}

void UISkillControl::Show() {
    UIPanelControl::Show();
    m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
    MainCharacterSkills::SendOpenSkill();  // the proficiencies have risen since
    // Raised again on each opening, so the page is drawn for the stored one, which a command may
    // have changed.
    Raise(UIEventEnum::SkillType_Click, Book().m_currentPage);
}
void UISkillControl::Hide() {
    UIPanelControl::Hide();
    // The next opening starts on the active skills, whichever page was left.
    Book().m_currentPage = SkillType::Actively;
}

void UISkillControl::SetCommand(const std::string& command) {
    const auto page = ReadInt(command);
    // The command is a page's index and is cast to SkillType below, so m_pages must stand in the
    // order of that enum. Anything that isn't a number or is out of range is ignored.
    if (!page || *page < 0 || *page >= std::ssize(m_pages)) return;
    const bool isPassive = static_cast<SkillType>(*page) == SkillType::Passivity;
    // A locked passive page returns before m_currentPage changes, so the page shown stays.
    if (isPassive && !UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Passivity_Skill, true)) return;
    Book().m_currentPage = static_cast<SkillType>(*page);
    Raise(UIEventEnum::SkillType_Click, Book().m_currentPage);
}
void UISkillControl::PageOnClick(SceneObject* tab) {
    for (std::size_t i = 0; i < m_pages.size(); ++i) {
        // Goes through SetCommand so that a tab obeys the same range and unlock checks as a
        // command.
        if (&m_pages[i]->Object() == tab) SetCommand(ToText(i));
    }
}

void UISkillControl::OpenPage(SkillType page) {
    for (std::size_t i = 0; i < m_pages.size(); ++i) m_pages[i]->SetQuietly(i == static_cast<std::size_t>(page));
    // The two list pages share one panel, and the placing page has its own.
    m_skillPage->SetActive(page != SkillType::Set);
    m_slotPage->SetActive(page == SkillType::Set);
}

void UISkillControl::Refresh(const std::vector<std::shared_ptr<Skill>>& list, SkillType type) {
    // A list for a page no longer open must not replace the rows shown, and the placing page has
    // no such list.
    if (type == SkillType::Set || type != Book().m_currentPage) return;
    Helpers::ShowRows(m_skills, list, [](UISkillNode& node, const auto& skill) { node.SetNode(skill); });
    const auto chosen = std::ranges::find(list, Book().m_currentSelect);
    m_detail->SetActive(!list.empty());
    m_none->SetActive(list.empty());
    // Keeps the chosen skill if it is still in the list, otherwise takes the first. An empty list
    // selects nothing and shows m_none in place of the details.
    if (!list.empty()) Selete(chosen == list.end() ? list.front() : *chosen);
}
void UISkillControl::RefreshSkillInfo() {
    // The rows hold shared skills, so setting each with its own skill again shows what has changed
    // in it.
    for (const auto& node : ShownRows(m_skills)) node->SetNode(node->SkillInfo());
    Selete(Book().m_currentSelect);
}
void UISkillControl::RefreshSkill(std::shared_ptr<Skill>) {
    if (IsActive()) MainCharacterSkills::SendOpenSkill();  // what was practised beyond the last level counts on
    RefreshSkillInfo();
    ShowPlaces();
}

// Offers beside the window teach and place skills too.
void UISkillControl::ShowPlaces() {
    // Raising the click again draws the placing page anew; on other pages or with the window
    // closed there is nothing to do.
    if (IsActive() && Book().m_currentPage == SkillType::Set) Raise(UIEventEnum::SkillType_Click, SkillType::Set);
}

void UISkillControl::OnSelete(SceneObject* node) { Selete(node->Get<UISkillNode>()->SkillInfo()); }

void UISkillControl::Selete(std::shared_ptr<Skill> skill) {
    constexpr int32_t kLearn = 60086, kRaise = 60087, kUnknownYet = 302300001, kFirstStage = 302300002,
                      kLastStage = 302300008, kHighest = 302300014, kHighestNow = 302300015;
    if (!skill || !skill->m_info) return;
    // The old choice is swapped for the new and compared with it, so a refresh of the same skill
    // doesn't start the performance over. The parameter is a copy, since callers also pass
    // m_currentSelect itself.
    const bool isAnother = std::exchange(Book().m_currentSelect, skill) != skill;
    const SkillDef& def = *skill->m_info;
    // The next level is the row with the following id: for 1001 it is 1002. There may be none, and
    // then the text below falls back to the current row.
    const SkillDef* next = SkillDefManager::instance().GetDataByID(def.m_id + 1);
    const bool isHighest = skill->m_isLearn && skill->IsMaxLevel();
    // Barred means learned and at the highest level for now, though not the last one. Price and
    // button are hidden as at the true end, but with another tip.
    const bool isBarred = skill->m_isLearn && !isHighest && skill->IsCurrentMaxLevel();
    for (const auto& node : ShownRows(m_skills)) node->m_select->SetQuietly(node->SkillInfo() == skill);
    m_skillName->SetText(def.m_name);
    m_level->SetText(skill->m_isLearn ? Format("Lv.{0}", def.m_level) : "");
    const bool hasStage = def.m_language_id >= kFirstStage && def.m_language_id <= kLastStage;
    m_stageName->SetText(hasStage ? Helpers::Language(def.m_language_id) : "");
    m_stars->Object().SetActive(def.m_star != 0);
    m_stars->Set(def.m_star);
    m_currentInfo->SetText(def.m_explain);
    m_nextInfo->SetText(isHighest           ? ""
                        : !skill->m_isLearn ? Helpers::Language(kUnknownYet)
                                            : (next ? *next : def).m_explain);
    m_nextInfo->Object().SetActive(!isHighest);
    m_maxLevelTip->SetText(isHighest ? Helpers::Language(kHighest) : isBarred ? Helpers::Language(kHighestNow) : "");
    m_per->Object().SetActive(skill->m_isLearn && !isHighest && !isBarred && def.m_proficiency > 0);
    // A row without proficiency has 0, so the divisor is at least 1. With 30 of 120 the bar stands
    // at 0.25.
    m_per->SetQuietly(static_cast<float>(skill->exp) / static_cast<float>(std::max(def.m_proficiency, 1)));
    m_per->Object().Find("Label")->Get<Label>()->SetText(Format("{0}/{1}", skill->exp, def.m_proficiency));
    m_learnButton->Object().SetActive(!isHighest && !isBarred);
    Meaning::Set(m_learnButton->Object(), def.m_id);  // the next level costs more
    m_learnButton->m_label->SetText(Helpers::Language(skill->m_isLearn ? kRaise : kLearn));
    // Shows whether level and proficiency allow it. The price is left out here, and Learn looks at
    // it when clicked.
    m_learnButton->Object().Get<ScaleButton>()->Show(WhyNotYet(*skill).empty());
    m_price->SetActive(!isHighest && !isBarred);
    // A learned skill costs what its current row asks for the next level, an unlearned one its
    // study cost; Learn picks the same way.
    ShowPrice(skill->m_isLearn ? def.m_level_up : def.m_study_cost);
    if (isAnother) Perform();
}

// Coins, and a book or a page.
void UISkillControl::ShowPrice(const std::string& cost) {
    enum : int32_t { kCoins = 3, kItem = 7 };
    // Cleared first, because a cost may name no coins or no item and the last skill's would stay.
    m_book->Object().SetActive(false);
    m_coins->SetText("0");
    for (const std::vector<int32_t>& part : TableHelper::GetListIntArray(cost)) {
        // A part is kind, id and count, and a shorter one is skipped. The parts 3,0,500 and 7,88,2
        // show a price of 500 coins and two of item 88.
        if (part.size() < 3) continue;
        if (part[0] == kCoins) m_coins->SetText(Money::Price(Currency_Type::BindGold_Type, part[2]));
        if (part[0] != kItem) continue;
        m_book->Object().SetActive(true);
        m_book->Set(part[1], part[2]);
    }
}

void UISkillControl::Perform() {
    constexpr float kEvery = 3, kRests = 1.2f;
    const auto& skill = Book().m_currentSelect;
    Animator* figure = m_hero->Stage().GetBelow<Animator>();
    // Also ends the repetition: once the window is hidden, the next call returns here and plans no
    // other.
    if (!IsActive() || !skill || !skill->m_info) return;
    if (figure && skill->m_info->m_animationID > 0) figure->Play(Format("skill{0}", skill->m_info->m_animationID));
    // Drops the calls planned by the last performance. Without it, choosing another skill would
    // leave two chains running, each breaking into the other's movements.
    StopAllCalls();
    CallLater(kRests, Callback(this, &UISkillControl::Rest));
    // Calls itself again, so the figure performs at 0 seconds, rests at 1.2 and performs anew at
    // 3, until the window closes or another skill is chosen.
    CallLater(kEvery, Callback(this, &UISkillControl::Perform));
}
void UISkillControl::Rest() {
    if (Animator* figure = m_hero->Stage().GetBelow<Animator>()) figure->Play("idle");
}

void UISkillControl::Learn() {
    constexpr const char* kTooDear = "技能书或金币不够";
    const auto& skill = Book().m_currentSelect;
    if (!skill || !skill->m_info) return;
    const std::string& cost = skill->m_isLearn ? skill->m_info->m_level_up : skill->m_info->m_study_cost;
    const std::string notYet = WhyNotYet(*skill);
    // A missing level or proficiency stops here with its reason, while a price that seems too high
    // is told but still sent.
    if (!notYet.empty()) return Helpers::Say(notYet);
    if (!cost.empty() && !MainCharacterSkills::SetNeed(cost)) Helpers::Say(kTooDear);
    MainCharacterSkills::SendLevelUpSkill(skill->m_info->m_id);  // which may take plain coins for bound ones
}
void UISkillControl::GetBooks() {
    constexpr const char* kSkillBooks = "8";
    // The window may not open, so its command is set only when there is one.
    if (const Ref<IUIPanel> ways = UIManager::instance().OpenInstead("UIStrong")) ways->SetCommand(kSkillBooks);
}

void UISkillControl::Clean() { Raise(UIEventEnum::Skill_Clean_Button); }

void UISkillControl::ShowSlots(const std::vector<int32_t>& slots) {
    for (const auto& slot : m_slots) {
        const auto index = static_cast<std::size_t>(slot->m_index);
        // The list is read by the slot's own index, not by its place in m_slots. A slot beyond the
        // list's end is treated as 0, which empties it.
        const int32_t skill = index < slots.size() ? slots[index] : 0;
        slot->m_item->Set(skill == 0 ? nullptr : SkillDefManager::instance().GetDataByID(skill), slot->m_index);
    }
}
void UISkillControl::ShowUnplaced(const std::vector<std::shared_ptr<Skill>>& list) {
    // An empty list means that every skill has its place, and that is said instead.
    m_allPlaced->SetActive(list.empty());
    Helpers::ShowRows(m_unplaced, list,
                      [](UISkillButtonDragItem& item, const auto& skill) { item.Set(skill->m_info, -1); });
}
