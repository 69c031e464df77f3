/*
 * Changes how a sprite looks and whether it can be touched, while its object stays active.
 */
#include "ui/sprite_looks.h"

#include "platform/widgets/touch.h"

SCRIPT(UISpriteEx, (), ())
SCRIPT(SpriteArray, (m_array), ())

void UISpriteEx::SetVisible(bool isVisible) {
    // Scale 0 hides it without switching the object off.
    const float scale = isVisible ? 1 : 0;
    Object().SetLocalScale({scale, scale, scale});
}

void UISpriteEx::SetEnabled(bool isEnabled) {
    if (auto* collider = Object().Get<BoxCollider>()) collider->SetEnabled(isEnabled);
    Sprite::SetGray(!isEnabled);
}
