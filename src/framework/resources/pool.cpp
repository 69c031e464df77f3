/*
 * Ends the pools when a role is left and builds the root that their holders hang under, at the
 * first need or after it was destroyed.
 */
#include "framework/resources/pool.h"

#include "framework/core/debug_helper.h"
#include "game/session_order.h"
#include "platform/widgets/draw_panel.h"

namespace {
const Step kLeave{LeaveRole::PoolManager, [] { PoolManager::instance().Clear(); }};
}

void PoolManager::Clear() {
    // Dropping a pool without this would leave its holder and idle units in the scene.
    for (const auto& [name, pool] : m_poolSet) pool->Clear();
    m_poolSet.clear();
}

SceneObject* PoolManager::Root() {
    if (!m_root) {
        m_root = SceneObject::Create("PoolManager");
        m_root->SetLayer(5);
        m_root->SurviveSceneChange();
        m_root->Add<DrawPanel>()->SetDepth(-4);
    }
    return m_root;
}

void PoolManager::LogClash(const char* call, const std::string& resourceName) {
    DebugHelper::LogError(DebugTypeEnum::RunningLog,
                          Format("PoolManager {0}:{1} is the name of another class's units", call, resourceName));
}
