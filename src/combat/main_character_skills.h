#pragma once
#include "combat/skill.h"

// The skill window's pages.
enum class SkillType : int32_t { Actively, Passivity, Set };

// The player's skills: all of his career, learned or not, and the slots of the main screen's buttons. The server owns
// the truth. Slots hold full ids, 0 when empty.
class MainCharacterSkills : public SingleInstance<MainCharacterSkills> {
public:
    using SkillList = std::vector<std::shared_ptr<Skill>>;

    MainCharacterSkills();

    struct Learned {
        int32_t id, place;  // -1 for no slot
    };
    void InitSkill(int32_t career, const std::vector<Learned>& learned);
    void CreateSkill(int32_t id);  // as learned; an id without a row changes nothing
    void LearnSkill(int32_t id);   // the same, told to the panels
    void SetSkillExp(int32_t id, int32_t exp);
    void RefreshSkillList(int32_t id, int32_t proficiency);  // after the player gained some

    // Slots. A skill put on a taken one changes places with its holder; -1 empties the slot.
    void SetSlot(int32_t slot, int32_t id);
    void SendSlotData() const;
    void Clean();  // empties all, on the server too
    const std::vector<int32_t>& Slots() const { return m_slot; }
    int32_t FaBaoSlotID() const { return mfabaoSlotId; }
    std::shared_ptr<Skill> GetSlotSkill(int32_t slot) const;  // null for none

    // The skill of the magic treasure that is worn; its button alone may show a cool-down from the start.
    void InitFaBaoSkill(int32_t skillid, bool beginCD);
    void RemoveFaBaoSkill(int32_t skillid);

    void UseSkill(int32_t slot);  // by its button; an empty one leads to the window
    void SetAllCDToOver() const;

    const OrderedMap<int32_t, std::shared_ptr<Skill>>& Myskills() const { return m_skillDic; }  // by key
    std::shared_ptr<Skill> Find(int32_t id) const;  // whatever its level; null for none
    // The first one of this kind, and the ordinary slot that it sits in, else -1.
    std::shared_ptr<Skill> GetSkillWithType(int32_t type, int32_t& idx) const;

    // What the skill window's pages show.
    SkillList GetSkills(SkillType t) const;
    SkillList Unplaced() const;  // learned, and on no button
    void SendSkillInfos(SkillType type);
    static void SortSkillList(SkillList& list);  // first what can be learned, then what can be raised

    // Whether something can be learned or raised now. Costs are cells of the skill's row.
    static bool SetNeed(std::string_view cost);
    static bool SetLearn(std::string_view cost, int32_t itemId);
    static bool CanSkillOperation(const Skill& skill);
    bool CanSkillOperation() const;
    bool CanUseSkillBook() const;
    SkillList CanUseSkillBookList(int32_t bookId) const;  // the skills that this book teaches
    bool isFirstLearnSkill(int32_t iTimes) const;         // knows no more than so many
    static bool HaveMoreSkillBook(int32_t iTimes);        // kinds of books in the bag

    // Requests.
    static void SendSetSkill(int32_t id, int32_t position);
    static void SendOpenSkill();
    static void SendLevelUpSkill(int32_t id);  // or learn it

    SkillType m_currentPage = SkillType::Actively;                       // of the skill window
    std::shared_ptr<Skill> m_currentSelect = std::make_shared<Skill>();  // there
    int32_t lastProficiency = 0;                                         // gained last

private:
    SkillList ActiveSkills() const;
    void Put(int32_t slot, Skill& skill);
    int32_t IdInSlot(int32_t slot) const;

    OrderedMap<int32_t, std::shared_ptr<Skill>> m_skillDic;
    std::vector<int32_t> m_slot;
    int32_t mfabaoSlotId = 0;
};
