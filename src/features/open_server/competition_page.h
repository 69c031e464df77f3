#pragma once
#include "features/open_server/open_server_page.h"

class ActivityHead;
class GoalRow;
class Label;

// The goals of one kind of competition, what can be claimed first.
class ServerCompletition : public OpenServerActivity {
public:
    Ref<ActivityHead> m_head;
    Ref<Label> m_progress;
    std::vector<Ref<GoalRow>> m_goals;

protected:
    void Refresh() override;
};
