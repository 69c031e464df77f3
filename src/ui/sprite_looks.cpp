#include "ui/sprite_looks.h"

#include "platform/objects/clock.h"

SCRIPT(UISpriteAnimator, (m_sprite, m_group, m_time), (PlayMenu, ReverseMenu))
SCRIPT(FrameAni, (aniName, m_Icon), ())
SCRIPT(UITextureAnimation, (m_Texture, Textures, speed), ())
SCRIPT(UISpriteEx, (), ())
SCRIPT(UISpriteGroup, (m_button, m_target, m_normal, m_disabled, m_normalColor, m_disabledColor), (Normal, Disable))
SCRIPT(UILabelGroup, (m_target, m_normalColor, m_disabledColor), (Normal, Disable))
SCRIPT(SpriteArray, (m_array), ())

// ---- Animations

void UISpriteAnimator::Play(bool ignorePlay) {
    if (m_run == Run::Forward && !ignorePlay) return;
    if (ignorePlay) m_index = 0;
    Begin(Run::Forward);
}

void UISpriteAnimator::Reverse(bool ignorePlay) {
    if (m_run == Run::Backward && !ignorePlay) return;
    if (ignorePlay) m_index = static_cast<int32_t>(m_group.size()) - 2;
    Begin(Run::Backward);
}

// A menu that opens and one that closes share the sprite: the new run ends the other.
void UISpriteAnimator::Begin(Run run) {
    m_routine.Stop();
    m_run = run;
    m_routine = StartRoutine(Playing(run));
    if (!m_routine.IsRunning()) m_run = Run::None;
}

Routine UISpriteAnimator::Playing(Run run) {
    const int32_t last = static_cast<int32_t>(m_group.size()) - 1;
    while (m_sprite && last >= 2) {
        if (run == Run::Forward ? m_index >= last : m_index < 0) {
            m_index = run == Run::Forward ? last - 1 : 0;
            break;
        }
        m_index = std::clamp(m_index, 0, last);
        m_sprite->SetSprite(m_group[static_cast<std::size_t>(m_index)]);
        m_index += run == Run::Forward ? 1 : -1;
        co_await Seconds(m_time);
    }
    m_run = Run::None;
}

void UISpriteAnimator::Disabled() {
    m_routine.Stop();
    m_run = Run::None;
}

void FrameAni::LateFrame() {
    constexpr float kRate = 1.0f / mFPS;
    mDelta += Clock::Delta();
    if (mDelta <= kRate || aniName.empty()) return;
    mDelta -= kRate;
    if (frame >= aniName.size()) frame = 0;
    m_Icon->SetSprite(aniName[frame++]);
}

void UITextureAnimation::Frame() {
    timer += speed * Clock::Delta();
    if (timer <= 1 || Textures.empty()) return;
    timer = 0;
    if (textureidx >= Textures.size()) textureidx = 0;
    m_Texture->SetPicture(Textures[textureidx++]);
}

// ---- Looks

void UISpriteEx::SetVisible(bool isVisible) {
    const float scale = isVisible ? 1 : 0;
    Object().SetLocalScale({scale, scale, scale});
}

void UISpriteEx::SetEnabled(bool isEnabled) {
    if (auto* collider = Object().Get<BoxCollider>()) collider->SetEnabled(isEnabled);
    Sprite::SetGray(!isEnabled);
}

namespace {
Color ColorAt(const std::vector<Color>& colors, std::size_t index) {
    return index < colors.size() ? colors[index] : Color{};
}
}  // namespace

void UISpriteGroup::Show(bool normal) {
    if (m_button) m_button->SetEnabled(normal);
    const auto& names = normal ? m_normal : m_disabled;
    for (std::size_t i = 0; i < m_target.size(); ++i) {
        if (!m_target[i]) continue;
        if (i < names.size()) m_target[i]->SetSprite(names[i]);
        m_target[i]->SetColor(ColorAt(normal ? m_normalColor : m_disabledColor, i));
    }
}

void UILabelGroup::Show(const std::vector<Color>& colors) {
    for (std::size_t i = 0; i < m_target.size(); ++i) {
        if (m_target[i]) m_target[i]->SetColor(ColorAt(colors, i));
    }
}
