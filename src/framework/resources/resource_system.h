#pragma once
#include "framework/resources/loader.h"

// Answers the requests for one path or address, in their order, once its load has ended.
class ResourceCreater : public Tracked {
public:
    using Answer = Callback<void(ResourceCreater*)>;

    // A new copy of the loaded template under the parent, none when it is no template. While the copy stands in the
    // scene, the template counts as used.
    SceneObject* GetGameObject(SceneObject* parent = nullptr) const;
    // The loaded asset itself.
    template <class T>
    std::shared_ptr<T> GetObject() const {
        return std::dynamic_pointer_cast<T>(m_loader->GetData());
    }
    std::string_view GetBytes() const;  // of a text, a table or any download
    const std::shared_ptr<LoaderBase>& GetLoader() const { return m_loader; }

private:
    friend class DataCreaterManager;
    struct Requirement {
        Answer success, error;
    };
    void Do();

    std::shared_ptr<LoaderBase> m_loader;
    std::vector<Requirement> m_list;
    bool m_isDone = false, m_isSuccess = false;
};

// Keeps one creater per path or address and answers them all in each frame, after the game's
// own calls: what was loaded before shows in the frame that asked for it.
class DataCreaterManager : public SceneSingleInstanceDontDestroy<DataCreaterManager> {
public:
    static constexpr const char* kName = "DataCreaterManager";

    std::shared_ptr<ResourceCreater> CreateDataCreater(const std::string& path, ResourceCreater::Answer success,
                                                       ResourceCreater::Answer error);
    // These forget creaters without an open request: each request gets its answer.
    void DelDataCreater(const std::string& path);  // its loader stays, so the next request needs no load
    void DelNoUseCreater();                        // those with a copy in the scene stay
    void Clear();                                  // all, so that the next requests load what an update has brought

    static constexpr int32_t kOrder = 910;  // after the loaders
    void Frame() override;
    void Destroyed() override;

private:
    void Remove(bool (*isKept)(const ResourceCreater& creater));

    OrderedMap<std::string, std::shared_ptr<ResourceCreater>> m_table;
};

// The way to all assets by path; those who know a resource name use CreaterBase.
class ResourceSystem {
public:
    static inline bool s_InitSteam = false;  // whether downloaded resources lie over the built-in ones

    // Reads the path lists anew. The action learns the outcome once, perhaps in a later frame.
    static bool Init(Callback<void(bool)> action);

    // Never answers inside the call. Null for an empty path.
    static std::shared_ptr<ResourceCreater> CreateResource(const std::string& path,
                                                           ResourceCreater::Answer success = {},
                                                           ResourceCreater::Answer error = {});
    static void DelResource(const std::string& resourceName);
    static void DelResource();  // everything that nobody uses
};
