#include "platform/widgets/layout.h"

#include "platform/objects/scene_object.h"
#include "platform/widgets/layout_data.h"

namespace {
const AssetKind kLayouts(".xml", [](const std::string& file, std::string bytes) -> std::shared_ptr<Asset> {
    return Layout::Read(file, bytes);
});

Layout::Texts& TheTexts() {
    static Layout::Texts texts = nullptr;
    return texts;
}
}  // namespace

const Layout::Texts& Layout::Data::GetTexts() { return TheTexts(); }
void Layout::SetTexts(Texts texts) { TheTexts() = texts; }

Layout::~Layout() = default;
const std::vector<LayoutFault>& Layout::Faults() const { return m_data->faults; }

std::shared_ptr<Layout> Layout::Read(const std::string& file, std::string_view xml) {
    auto layout = std::make_shared<Layout>();
    layout->m_data = std::make_shared<Data>();
    ReadLayout(*layout->m_data, file, xml);
    if (layout->m_data->root) {
        SceneObject* trial = SceneObject::Create("Layout on trial");
        BuildLayout(layout->m_data, *trial, &layout->m_data->faults);
        trial->DestroyNow();
    }
    for (const LayoutFault& fault : layout->m_data->faults) {
        PlatformLog(LogKind::Error, Format("{0}:{1}: {2}", fault.file, fault.line, fault.text));
    }
    return layout;
}

void Layout::Build(SceneObject& root) const {
    if (m_data->root) BuildLayout(m_data, root, nullptr);
}
