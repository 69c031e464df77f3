#pragma once
#include "platform/objects/component.h"
#include "platform/objects/script.h"

class Label;
class Slider;
class SceneObject;
class TextureWidget;

// What the player sees while the client starts.
class UISplash : public Component {
public:
    // The one below the UI root, put there when it is missing.
    static UISplash& Find();

    void SetPre(float per);  // 0 to 1
    void SetText(const std::string& str);

    void Started() override;

    Ref<TextureWidget> m_texture;
    Ref<Slider> m_slider;
    Ref<Label> m_lable;
};
