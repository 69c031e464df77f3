/*
 * Binds a unit to the load of its template by resource name, and makes units from a registered
 * class name.
 */
#include "framework/resources/game_unit.h"

#include "framework/core/debug_helper.h"

void LoadableUnit::InitResource(const std::string& resourceName, CreaterBase::Action action) {
    // Without this a slower earlier load could still answer and have Create make a copy from the
    // newer request.
    if (m_creater) m_creater->NoUsed();
    m_creater = LoadResource<GameObjectResourceCreater>(resourceName, &Object(), Callback(this, &LoadableUnit::Create),
                                                        std::move(action), this);
}

Component* GameUnitCreater::CreateGameUnit(const std::string& componName) {
    SceneObject* object = SceneObject::Create();
    if (ScriptClass::Find(componName)) return object->Add(componName);
    object->SetName("CreateGameUnitError_" + componName);
    DebugHelper::LogError(DebugTypeEnum::ResourseLog, "no class of the game is named " + componName);
    return nullptr;
}
