/*
 * Shows the loading screen and reads its pictures one change ahead. The next picture is requested
 * as soon as one is taken and is kept in a static, since the panel itself is destroyed by Hide.
 * Progress and picture may both be asked for before the layout or the texture is there: m_per and
 * m_isAwaiting hold them until Loaded and Frame can apply them.
 */
#include "ui/ui_loading.h"

#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/resource_system.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "platform/world/camera.h"
#include "ui/ui_manager.h"

namespace {
constexpr std::array kPictures{"Texture/Loading1", "Texture/Loading2", "Texture/Loading4",
                               "Texture/Loading5", "Texture/Loading6", "Texture/Loading7"};
constexpr int32_t kFirstTip = 1001;
constexpr float kNear = -600;
std::shared_ptr<LoadRequest> s_next;  // a picture that is there before it is needed
}  // namespace

void UILoading::Started() {
    UIPanelBase::Started();
    Object().SetLocalPosition({0, 0, kNear});
}

void UILoading::Loaded(bool success, SceneObject* layout) {
    if (!success) return;
    m_slider = layout->GetBelow<Slider>(false);
    m_tex = Need(layout->Find("Texture")).Get<TextureWidget>();
    // SetPer may have been called before the slider existed, so its last value is applied now.
    m_slider->SetValue(m_per);
    ShowPicture();

    const GlobalVariableDef* variables = Helpers::globalVariable();
    const int32_t tips = variables ? variables->m_loadingStringLength : 1;
    // Without the variables one tip is assumed, and up to two the first, 1001, is shown.
    const int32_t tip = kFirstTip + (tips > 2 ? Random::Range(0, tips - 1) : 0);
    Need(layout->FindBelow("Tips1")).Get<Label>()->SetText(Helpers::Language(tip));
}

void UILoading::PrepareNext() {
    s_next = AssetStore::Get().Request(kPictures[static_cast<std::size_t>(Random::Range(0, std::size(kPictures)))]);
}

void UILoading::ShowPicture() {
    if (loadingTexture) return m_tex->SetTexture(loadingTexture);
    if (!s_next) PrepareNext();
    m_isAwaiting = true;
    // Tried at once, so a picture that is ready appears without waiting for the next Frame.
    TakePicture();
}

// Now there is time to read that of the next change.
void UILoading::TakePicture() {
    // Runs on each frame. s_next can't be null once m_isAwaiting is set, because ShowPicture
    // requests a picture first.
    if (!m_isAwaiting || !m_tex || !s_next->IsDone()) return;
    m_isAwaiting = false;
    m_tex->SetTexture(std::dynamic_pointer_cast<Texture>(s_next->Result()));
    PrepareNext();
}

void UILoading::Frame() {
    UIPanelBase::Frame();
    TakePicture();
}

void UILoading::SetPer(float per) {
    m_per = per;
    if (m_slider) m_slider->SetValue(per);
}

void UILoading::Show() {
    UIPanelBase::Show();
    // Before the layout is there, Loaded shows the picture instead.
    if (IsLoaded()) ShowPicture();
}

void UILoading::Hide() {
    // Ends this very panel, so no member may be used after this call.
    UIManager::instance().DelUI<UILoading>();
    ResourceSystem::DelResource("Loading");
}

SCRIPT(UILoading, (), ())
