#pragma once
#include "platform/assets/assets.h"

// What is wrong in a layout, and where.
struct LayoutFault {
    std::string file;
    int32_t line = 0;
    std::string text;
    friend bool operator==(const LayoutFault&, const LayoutFault&) = default;
};

// A window or a part of one, described in XML; data/layouts/README.md tells how to write it.
class Layout : public Template {
public:
    ~Layout() override;
    // Builds it once on trial, with all its templates, and logs what is wrong: for tests and tools, play has no time.
    const std::vector<LayoutFault>& Faults() const;

    // Where texts come from that a layout names by their language id; the game sets it. Null for an unknown id.
    using Texts = const std::string* (*)(int32_t id);
    static void SetTexts(Texts texts);

    static std::shared_ptr<Layout> Read(const std::string& file, std::string_view xml);

    struct Data;
    const Data& GetData() const { return *m_data; }

protected:
    void Build(SceneObject& root) const override;

private:
    std::shared_ptr<Data> m_data;
};

// Children that a script looks up by itself; a layout without them has a fault. In the script's .cpp:
//     static const RequiredPaths kPaths("UITips", {"ScrollView/Table/Attribute_1"});
struct RequiredPaths {
    RequiredPaths(const char* className, std::initializer_list<const char*> paths);
    static const std::vector<const char*>& Of(std::string_view className);
};
