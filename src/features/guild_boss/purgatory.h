#pragma once
#include "framework/core/singletons.h"

struct Guild_purgatoryDef;
struct Guild_purgatory_special_awardDef;

// The guild's purgatory: waves of monsters for a team, whose leader may buy strength for the way.
class GuildPurgatoryManager : public SingleInstance<GuildPurgatoryManager> {
public:
    struct Spend {
        int32_t cost = 0, plus = 0;
    };

    GuildPurgatoryManager();

    static int32_t maxWave();
    static const Guild_purgatoryDef* Get(int32_t wave);  // null when there is none
    const Guild_purgatoryDef* current() const { return Get(m_currentWave); }

    // What each purchase of strength costs and brings altogether; none beyond the last.
    static std::vector<Spend> Spends();
    static Spend GetSpend(int32_t level);
    bool isMaxPlus() const { return m_spendPromote >= static_cast<int32_t>(Spends().size()); }
    // The first award, in the table's order, for those who need so many seconds.
    static const Guild_purgatory_special_awardDef* GetSpecialAwardWithEndTime(int32_t seconds);

    // False when it was not sent; the player is told why.
    static void RequestGuildPurgatoryInfo();
    static bool RequestFightUp();
    static void RequestBeginGuildPrugatory();

    // The server's words.
    void Init(int32_t triesLeft, int32_t strength);
    void PlusSuccess();
    void ResetSuccess();
    void SetGuildPurgatoryCopyWave(int32_t wave);
    void CompleteGuildPurgatoryCopy();
    void ChallengeFail();

    int32_t m_showWave = 1;  // on the page
    int32_t m_surplus = 1;   // tries that are left
    int32_t m_spendPromote = 0;
    int32_t m_currentWave = 0;
    bool m_isInit = false;   // the server has told how things stand
    bool IsSuccess = false;  // the last time, and what was said of it
    std::string SuccessStr;

private:
    void Arrive();
    void Begin();
    std::optional<double> m_began;  // Clock::RealTime of the fight that goes on
};
