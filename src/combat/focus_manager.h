#pragma once
#include "framework/core/singletons.h"

class MessageCharacterController;
struct Change_targetDef;

// What one map wants to be watched.
struct FocusDatas {
    int32_t sceneId = 0;
    const Change_targetDef* def = nullptr;
    std::vector<int32_t> focusIds;  // monsters, by their rows
    int32_t showArea = 0, focusArea = 0;
};

// Whom it is worth to turn to nearby: leaders before players, the nearer one first.
class FocusManager : public SingleInstance<FocusManager> {
public:
    void Check(int32_t mapId);  // a map stands
    const FocusDatas& data() const { return m_data; }

    const std::vector<Ref<MessageCharacterController>>& GetFocusList();  // looks again
    const std::vector<Ref<MessageCharacterController>>& focusList() const { return m_FocusList; }
    static int64_t FindMonsterID(int32_t conId);  // the first one of this row, 0 for none

private:
    FocusDatas m_data;
    std::vector<Ref<MessageCharacterController>> m_FocusList;
};
