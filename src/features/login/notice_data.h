#pragma once
#include "framework/core/singletons.h"

enum class NoticeState_Type : int32_t { Normal, HOT, NEW };

struct NoticeData {
    std::string title, content;
    NoticeState_Type state = NoticeState_Type::Normal;
};

// What the game server asks the player about.
struct PushNotice {
    int32_t type = 0, data = 0;
};

// The servers' announcements; each list replaces the last.
class NoticeDataManager : public SingleInstance<NoticeDataManager> {
public:
    std::vector<NoticeData> notice;
    bool m_first = true;  // the log-in's opening plays once a run
};
