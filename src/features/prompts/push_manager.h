#pragma once
#include "features/login/notice_data.h"
#include "framework/time/time_task.h"

enum class EPushType : int32_t { Start, GuildCopy, SystemRec = 20000 };

// Questions that the game asks by itself, one at a time in the common dialog, the newest first. One without an answer
// goes after a while.
class PushManager : public SingleInstance<PushManager> {
public:
    void Begin();  // when a role has entered the game
    void End();

    void Add(PushNotice notice);  // unknown ones are dropped
    void OfferFewerPlayers();     // there are many around; once a run, unless the player wants to hear it again

private:
    struct Push {
        std::string text;
        void (PushManager::*sure)();
        bool hasTick = false;
    };
    static std::optional<Push> Create(const PushNotice& notice);
    void Execute();
    void OpenGuildCopy();
    void OpenSettings();
    void Sure();
    void Refuse();
    void Tick(bool isTicked) { m_isTicked = isTicked; }
    void WaitForAnswer();
    void UpdatePush();

    std::vector<Push> m_waiting;
    std::optional<Push> m_current;
    int32_t m_dialog = 0;  // its number
    bool m_isTicked = false, m_hasOffered = false;
    TimeTaskManager::Task m_timetask;
};
