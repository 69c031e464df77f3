#pragma once
#include <memory>

#include "platform/objects/loop.h"
#include "platform/objects/scene_object.h"

// For tests, which begin with fresh managers as a new process does.
class SingleInstances {
public:
    static void EmptyAll() {
        for (auto made = std::exchange(Made(), {}); !made.empty(); made.pop_back()) made.back()();
    }
    static void KeepThose() { Made().clear(); }  // that were made until now

private:
    template <class T>
    friend class SingleInstance;
    static std::vector<void (*)()>& Made() {
        static auto* made = new std::vector<void (*)()>;
        return *made;
    }
};

// A process-wide object, made on first use and kept for the whole run. Managers derive from it; for other classes
// SingleInstance<UIEventManager> names the slot. Main thread only: what a worker reaches is made before it starts.
template <class T>
class SingleInstance : public Tracked {
public:
    static T& GetInstance() {
        if (!Slot()) {
            Slot() = std::make_shared<T>();
            SingleInstances::Made().push_back(&Empty);
        }
        return *Slot();
    }
    static T& instance() { return GetInstance(); }

    // Start-up, log-out and entering run these in their fixed orders; making the object does not.
    void Init() { OnInit(); }
    void DeInit() { OnDeInit(); }
    // The next use makes a fresh one. What this one listens to or waits for ends at once; its memory stays until the
    // frame is over.
    void Destroy() { Empty(); }
    static void Empty() {
        if constexpr (std::is_base_of_v<SingleInstance, T>) {
            if (SingleInstance* old = Slot().get()) old->EndLife();
        }
        Loop::Get().KeepUntilFrameEnd(std::exchange(Slot(), nullptr));
    }
    // Nothing of one role reaches the next:
    //     static const Step s_leaveRole{LeaveRole::UArenaData, &UArenaData::Renew};
    static void Renew() {
        Empty();
        static_cast<SingleInstance&>(GetInstance()).Init();
    }

protected:
    virtual void OnInit() {}
    virtual void OnDeInit() {}

private:
    // Left alive at exit: panels still unsubscribe while they are destroyed.
    static std::shared_ptr<T>& Slot() {
        static auto* slot = new std::shared_ptr<T>;
        return *slot;
    }
};

// Component singletons. T derives from one of these and states its name: static constexpr const char* kName.
// The last one created is the registered one; a destroyed one counts as absent, and using it ends one handler only.
template <class T>
class SceneSingleInstanceNoCreate : public Component {
public:
    static Ref<T> GetInstance() { return Slot(); }
    static Ref<T> instance() { return Slot(); }
    void Created() override { Slot() = static_cast<T*>(this); }

protected:
    static Ref<T>& Slot() {
        static auto* slot = new Ref<T>;
        return *slot;
    }
};

// Made on demand on an object of its own, which ends with the scene.
template <class T>
class SceneSingleInstance : public SceneSingleInstanceNoCreate<T> {
public:
    static T* GetInstance() {
        auto& slot = SceneSingleInstanceNoCreate<T>::Slot();
        if (!slot) slot = SceneObject::Create(T::kName)->template Add<T>();
        return slot;
    }
    static T* instance() { return GetInstance(); }
};

// The same, surviving scene changes.
template <class T>
class SceneSingleInstanceDontDestroy : public SceneSingleInstance<T> {
public:
    static T* GetInstance() {
        T* found = SceneSingleInstance<T>::GetInstance();
        found->Object().SurviveSceneChange();
        return found;
    }
    static T* instance() { return GetInstance(); }
    void Created() override {
        SceneSingleInstance<T>::Created();
        this->Object().SurviveSceneChange();
    }
};
