/*
 * Fills a list of buttons from the text of one table row and opens it beside the given row. Each
 * entry of that text names a kind, which kGoals turns into a label and a window, and may add an
 * NPC. A touch opens the window or, where the kind has none, sends the hero to the NPC.
 */
#include "features/guide/guide_goal.h"

#include "config/task_tables.h"
#include "framework/helpers/helpers.h"
#include "platform/objects/scene_object.h"
#include "ui/ui_button_list.h"
#include "ui/ui_manager.h"

namespace {
constexpr struct {
    int32_t kind, text;
    const char* window;  // or to somebody, whom the table names
} kGoals[] = {{1, 300400001, "UIWorldBoss"},
              {2, 304505049, "UIOpenServerActivity"},
              {3, 304505050, ""},
              {4, 70214, ""},
              {5, 5500002, "UINewLottery"}};
}  // namespace

void GuideGoal::Open(const SceneObject& row) {
    const GuidegoalDef* goals = GuidegoalDefManager::instance().GetDataByID(1);
    std::vector<UIButtonList::Entry> entries;
    for (const std::string& each : Split(goals ? goals->m_mapnpcid : "", ';')) {
        // With commas turned into semicolons one decoder reads both numbers: "3,1001" gives kind 3
        // and NPC 1001. An empty entry counts as kind 0, which kGoals lacks, so it is skipped like
        // an unknown one.
        const std::vector<int32_t> parts = Helpers::NormalDecodeToInt(Replace(each, ",", ";"));
        const auto goal = std::ranges::find(kGoals, parts.empty() ? 0 : parts[0], [](const auto& g) { return g.kind; });
        if (goal == std::end(kGoals)) continue;
        const int32_t npc = parts.size() > 1 ? parts[1] : 0;
        entries.emplace_back(Helpers::Language(goal->text), [window = goal->window, npc] {
            if (*window) return void(UIManager::instance().OpenAlone(window));
            Helpers::GotoNPC(npc);
        });
    }
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(std::move(entries), row);
}
