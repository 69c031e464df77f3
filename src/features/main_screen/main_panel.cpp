/*
 * Builds the main screen from parts that enter themselves in one list as the program starts.
 * Loaded makes an object of each entry and puts it at its edge; Show and Hide then treat the parts
 * together.
 */
#include "features/main_screen/main_panel.h"

#include "framework/core/debug_helper.h"
#include "platform/objects/scene_object.h"
#include "ui/ui_root.h"

SCRIPT(UIMain, (), ())

namespace {
struct Entry {
    const char* layout;
    UIAnchorEnum anchor;
};
std::vector<Entry>& Entries() {
    // Made at first use, so a part can enter itself whichever source file's statics are set up
    // first.
    static std::vector<Entry> entries;
    return entries;
}
}  // namespace

MainScreenPart::MainScreenPart(const char* layout, UIAnchorEnum anchor) { Entries().push_back({layout, anchor}); }

SceneObject* UIMain::Part(std::string_view layout) const {
    const auto found =
        std::find_if(m_parts.begin(), m_parts.end(), [&](const auto& part) { return part.first == layout; });
    return found == m_parts.end() ? nullptr : found->second.Get();
}

void UIMain::Loaded(bool success, SceneObject*) {
    if (!success) return;
    for (const auto& [layout, anchor] : Entries()) {
        const auto part = AssetStore::Get().Load<Template>(layout);
        if (!part) {
            DebugHelper::LogError(DebugTypeEnum::UILog, Format("the main screen lacks {0}", layout));
            // A missing layout costs only its own part.
            continue;
        }
        SceneObject* object = part->Instantiate(&Object());
        UIRootInstrance::instance()->JoinPanel(*object, anchor, true, true);
        m_parts.emplace_back(layout, object);
    }
    // The panel may have been hidden before its parts existed; they follow now.
    if (!IsShow()) Hide();
}

// Some parts hide themselves, and stay so.
void UIMain::Show() {
    UIPanelBase::Show();
    for (const Ref<SceneObject>& part : std::exchange(m_hidden, {})) {
        if (part) part->SetActive(true);
    }
}
void UIMain::Hide() {
    UIPanelBase::Hide();
    for (const auto& [layout, part] : m_parts) {
        // A part that is already hidden isn't noted in m_hidden, so Show won't bring it out.
        if (!part || !part->IsActiveSelf()) continue;
        part->SetActive(false);
        m_hidden.push_back(part);
    }
}
void UIMain::Destroyed() {
    for (const auto& [layout, part] : m_parts) {
        if (part) part->Destroy();
    }
    UIPanelBase::Destroyed();
}
