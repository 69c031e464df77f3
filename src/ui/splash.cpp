/*
 * Finds the start screen below the centre anchor, or loads and places it there, and passes
 * progress and text on to those widgets that its layout has.
 */
#include "ui/splash.h"

#include "platform/assets/assets.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_loading.h"
#include "ui/ui_root.h"

UISplash& UISplash::Find() {
    SceneObject& center = Need(UIRootInstrance::instance()->AnchorOf(UIAnchorEnum::Center));
    if (SceneObject* there = center.Find("UISplash")) return Need(there->Get<UISplash>());
    SceneObject* splash = Need(AssetStore::Get().Load<Template>("UISplash")).Instantiate(&center);
    // Find looks for this very name; under another one the next call would put a second splash
    // beside the first.
    splash->SetName("UISplash");
    return Need(splash->Get<UISplash>());
}

void UISplash::Started() {
    if (UILoading::loadingTexture) m_texture->SetTexture(UILoading::loadingTexture);
}

void UISplash::SetPre(float per) {
    if (m_slider) m_slider->SetValue(per);
}
void UISplash::SetText(const std::string& str) {
    if (m_lable) m_lable->SetText(str);
}

SCRIPT(UISplash, (m_texture, m_slider, m_lable), ())
