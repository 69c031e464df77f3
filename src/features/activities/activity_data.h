#pragma once
#include "features/activities/prize_data.h"

struct ActivityDef;

// An activity as the game server runs it, made from its row of the table. A kind with rules of its own derives from one
// of the classes below and enters itself beside its code:
//     static const ActivityRecord<GrowthFundActivityData> s_record{Activity_Type::GrowthFund};
class ActivityDataBase : public Tracked, public std::enable_shared_from_this<ActivityDataBase> {
public:
    // The record that the row's kind needs; null for a kind that nobody entered, or a row that cannot be read. One that
    // was there before stays, with all that the server has said of it, and reads its row again.
    static std::shared_ptr<ActivityDataBase> Build(const ActivityDef& def,
                                                   const std::shared_ptr<ActivityDataBase>& before = nullptr);
    explicit ActivityDataBase(const ActivityDef& def);  // the row has to stay, and is read by Read
    virtual ~ActivityDataBase() = default;
    virtual void Read();  // the row, once made and whenever that has changed

    int32_t id() const;
    Activity_Type type() const { return m_type; }
    virtual ActivityTab_Type tabType() const;
    int32_t level() const;  // from which the player takes part
    const ActivityDef* def() const { return &m_def; }

    virtual std::string name() const { return m_name; }
    const std::string& activityTime() const { return m_activityTime; }  // when it runs, in words
    virtual std::string content() const { return m_content; }           // what it is about
    std::string details() const;

    ActivityState_Type state() const { return m_state; }
    void SetState(ActivityState_Type state) { m_state = state; }
    int32_t startTime() const { return m_startTime; }  // of the run that the server told last, in Unix seconds
    int32_t endTime() const { return m_endTime; }
    virtual bool isShow() const;                                // in the windows
    bool isHaveCountdown() const { return m_isHaveCountdown; }  // its page shows how long it goes on
    bool reminder() const;                                      // it has something to claim
    void SetReminder(bool reminder);                            // the windows' dots follow
    void ShowChange() const;                                    // its open page looks again

    virtual void RequestData() {}  // its page opens: what the server tells only when asked

    // By the server's word.
    virtual void WillOpen(int32_t startTime, int32_t endTime);
    virtual void Open() {}
    virtual void Close() {}

protected:
    const ActivityDef& m_def;
    const Activity_Type m_type;
    std::string m_name, m_activityTime, m_content;
    ActivityState_Type m_state = ActivityState_Type::Close;
    int32_t m_startTime = 0, m_endTime = 0;
    bool m_isShow = false, m_isHaveCountdown = false;

private:
    bool m_reminder = false;
};

// Gives prizes, each once its condition is met.
class RewardActivityDataBase : public ActivityDataBase {
public:
    using ActivityDataBase::ActivityDataBase;
    void Read() override;

    using Prizes = std::vector<std::shared_ptr<PrizeData>>;
    const Prizes& prize() const { return m_prize; }                             // in the order of the page
    std::shared_ptr<PrizeData> GetActivityPrizeData(int32_t prizeIndex) const;  // null when there is none

    // The one way by which a prize changes its state. With isRefreshPanel the open page follows.
    virtual void RewardStateChange(int32_t prizeIndex, ActivityPrizeState_Type state, bool isRefreshPanel);
    // For all at once, to what the function says of each; the page follows once. Whether any changed.
    //     activity->ChangeStates([&](const PrizeData& prize) { return … ? prize.prizeState() : Yet; });
    template <class StateOf>
    bool ChangeStates(const StateOf& stateOf) {
        bool isChanged = false;
        for (const auto& prize : Prizes(m_prize)) {  // each change may sort them
            const ActivityPrizeState_Type before = prize->prizeState();
            RewardStateChange(prize->prizeIndex(), stateOf(std::as_const(*prize)), false);
            isChanged |= prize->prizeState() != before;
        }
        if (isChanged) ShowChange();
        return isChanged;
    }

    virtual bool Claim(const PrizeData& prize);          // asks the server for it, unless it refuses by itself
    virtual bool IsAsked(const PrizeData& prize) const;  // for it, without an answer yet

    void WillOpen(int32_t startTime, int32_t endTime) override;
    void Open() override;
    void Close() override;

protected:
    virtual void LookAtPrizes();  // after each change: is there something to claim?
    virtual void Sort() {}
    virtual std::shared_ptr<PrizeData> MakePrize(int32_t id, int32_t prizeIndex) const;

    Prizes m_prize;

private:
    void ReadTime();
};

// Opens when the server announces it. What can be claimed stands first, what was claimed last.
class RewardUsualActivityDataBase : public RewardActivityDataBase {
public:
    using RewardActivityDataBase::RewardActivityDataBase;
    void WillOpen(int32_t startTime, int32_t endTime) override;

    // How far the player is, in the measure of the prizes' conditions; nothing where only the server knows. Or a note
    // in place of that.
    virtual std::optional<int32_t> Reached() const { return m_total; }
    virtual std::string Note(const PrizeData& /*prize*/) const { return ""; }
    virtual bool MayClaim(const PrizeData& prize) const { return prize.prizeState() == ActivityPrizeState_Type::Can; }
    virtual std::string Lacking(const PrizeData& prize) const;  // on the button of what can't be claimed yet
    // What the server counts for him: days of log-in, money charged or spent, turns of a wheel.
    void SetTotal(int32_t total) { m_total = total; }

protected:
    void Sort() override;

    std::optional<int32_t> m_total;
};

// Enters the record class of one or more kinds, before main starts. A kind has one: entering it again ends the program.
class ActivityRecords {
protected:
    using Make = std::shared_ptr<ActivityDataBase> (*)(const ActivityDef&);
    ActivityRecords(std::initializer_list<Activity_Type> kinds, Make make);
};
template <class Data>
class ActivityRecord : ActivityRecords {
public:
    ActivityRecord(std::initializer_list<Activity_Type> kinds)
        : ActivityRecords(kinds, [](const ActivityDef& def) -> std::shared_ptr<ActivityDataBase> {
              return std::make_shared<Data>(def);
          }) {}
};
