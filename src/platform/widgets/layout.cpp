/*
 * Reads XML layouts as assets and makes scene objects from them. Read parses the text into node
 * data once, and Build makes objects from that data as often as it is asked. Faults from reading
 * and from one trial build gather in the same list inside the shared data.
 */
#include "platform/widgets/layout.h"

#include "platform/assets/prepare.h"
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

LayoutFault Spot::Fault(std::string text) const {
    // Inside a part the fault is told at the place of use, with the part's own line behind it, as
    // in (Parts:12). Without a slash rfind gives npos, and npos + 1 is 0, so the whole name stays.
    if (!useFile) return {*file, line, std::move(text)};
    const std::string_view part = std::string_view(*file).substr(file->rfind('/') + 1);
    return {*useFile, useLine, Format("{0} ({1}:{2})", text, part, line)};
}

const Layout::Texts& Layout::Data::GetTexts() { return TheTexts(); }
void Layout::SetTexts(Texts texts) { TheTexts() = texts; }

Layout::~Layout() = default;

std::shared_ptr<Layout> Layout::Read(const std::string& file, std::string_view xml) {
    auto layout = std::make_shared<Layout>();
    layout->m_data = std::make_shared<Data>();
    ReadLayout(*layout->m_data, file, xml);
    if (!layout->m_data->faults.empty()) layout->Faults();
    return layout;
}

const std::vector<LayoutFault>& Layout::Faults() const {
    std::vector<LayoutFault>& faults = m_data->faults;
    // Set before the trial, so that it runs and logs only once; later calls get the finished list.
    if (std::exchange(m_data->wasTried, true)) return faults;
    if (m_data->root) {
        SceneObject* trial = SceneObject::Create("Layout on trial");
        BuildLayout(m_data, *trial, &faults);
        trial->DestroyNow();
    }
    for (std::size_t i = 0; i < faults.size(); ++i) {  // repeated nodes tell theirs once
        faults.erase(std::remove(faults.begin() + static_cast<std::ptrdiff_t>(i) + 1, faults.end(), faults[i]),
                     faults.end());
    }
    for (const LayoutFault& fault : faults) {
        PlatformLog(LogKind::Error, Format("{0}:{1}: {2}", fault.file, fault.line, fault.text));
    }
    return faults;
}

static void PrepareSprites(const NodeData& node) {
    for (const auto& component : node.components) {
        if (!component.info->IsA("Sprite")) continue;
        for (const auto& setting : component.values) {
            if (setting.field->field->name == std::string_view("m_sprite")) PrepareSprite(setting.value);
        }
    }
    for (const NodeData& child : node.children) PrepareSprites(child);
}
void PrepareLayout(std::string name) {
    static auto* kept = new std::map<std::string, std::shared_ptr<Layout>>;
    // The null entry marks the name as asked for, so a second call does nothing, even before the
    // load has run.
    if (!kept->emplace(name, nullptr).second) return;
    Prepare([name = std::move(name)] {
        const auto layout = (*kept)[name] = AssetStore::Get().Load<Layout>(name);
        if (layout && layout->GetData().root) PrepareSprites(*layout->GetData().root);
        return true;
    });
}

void Layout::Build(SceneObject& root) const {
    if (m_data->root) BuildLayout(m_data, root, nullptr);
}
