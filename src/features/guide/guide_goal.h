#pragma once

class SceneObject;

// Once every task is done: what else a player can do. A few buttons beside the tracker's row.
namespace GuideGoal {
void Open(const SceneObject& row);
}
