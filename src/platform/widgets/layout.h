#pragma once
#include "platform/assets/assets.h"

// What is wrong in a layout, and where.
struct LayoutFault {
    std::string file;
    int32_t line = 0;
    std::string text;
};

// A window or a part of one, described in XML; data/layouts/README.md tells how to write it. Loading logs every fault.
class Layout : public Template {
public:
    ~Layout() override;
    const std::vector<LayoutFault>& Faults() const;

    // Where texts come from that a layout names by their language id; the game sets it. Null for an unknown id.
    using Texts = const std::string* (*)(int32_t id);
    static void SetTexts(Texts texts);

    static std::shared_ptr<Layout> Read(const std::string& file, std::string_view xml);

protected:
    void Build(SceneObject& root) const override;

private:
    struct Data;
    std::shared_ptr<Data> m_data;
};
