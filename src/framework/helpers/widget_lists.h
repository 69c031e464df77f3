#pragma once
#include "platform/objects/scene_object.h"

// Panels keep the rows, cells or icons that they have made, and bring that list to the number they need now. What is
// too many is hidden, never destroyed; what is missing is copied from a template and starts at its parent's place.
class WidgetLists {
public:
    // The copies stand beside the first entry. `objT` is the template, else the first entry; an empty list starts from
    // `objT` under `partetObj`. Lists of scene objects always copy their first entry.
    template <class T>
    static void Constitute(std::vector<Ref<T>>& list, int32_t needCount, SceneObject* objT,
                           SceneObject* partetObj = nullptr) {
        std::vector<SceneObject*> objects;
        for (const Ref<T>& entry : list) objects.push_back(ObjectOf(*entry));
        if (std::is_same_v<T, SceneObject> && !list.empty()) objT = nullptr;
        for (SceneObject* copy : Fill(objects, needCount, objT, partetObj)) Append(list, *copy);
    }

    // Only adds copies of the first entry, shown or hidden as that is.
    template <class T>
    static void Constitute(std::vector<Ref<T>>& list, int32_t needCount) {
        if (list.empty()) return;
        const SceneObject* first = ObjectOf(*list.front());
        const int32_t missing = needCount - static_cast<int32_t>(list.size());
        for (int32_t i = 0; i < missing; ++i) Append(list, *Copy(*first, first->Parent()));
    }

    // Places the rows beside this one, and scrolls their list back to its start.
    static void ShowFromStart(const SceneObject& row);

private:
    template <class T>
    static SceneObject* ObjectOf(T& entry) {
        if constexpr (std::is_same_v<T, SceneObject>)
            return &entry;
        else
            return &entry.Object();
    }
    template <class T>
    static void Append(std::vector<Ref<T>>& list, SceneObject& copy) {
        if (T* found = OnNode<T>(copy)) list.push_back(found);
    }
    static SceneObject* Copy(const SceneObject& from, SceneObject* parent);
    static std::vector<SceneObject*> Fill(const std::vector<SceneObject*>& list, int32_t needCount, SceneObject* objT,
                                          SceneObject* partetObj);
};
