#pragma once
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"

// Steps a sprite once through a list of names, forwards or backwards, as when a menu opens and closes. The last name of
// the list is never shown.
class UISpriteAnimator : public Component {
public:
    // With ignorePlay from the end that the run begins at, also during such a run; else from where it stands.
    void Play(bool ignorePlay);
    void Reverse(bool ignorePlay);
    void PlayMenu() { Play(true); }
    void ReverseMenu() { Reverse(true); }

    void Disabled() override;

    Ref<Sprite> m_sprite;
    std::vector<std::string> m_group;
    float m_time = 0;  // seconds for each

private:
    enum class Run : uint8_t { None, Forward, Backward };
    void Begin(Run run);
    Routine Playing(Run run);
    Run m_run = Run::None;
    RoutineHandle m_routine;
    int32_t m_index = 0;
};

// Loops a sprite through a list of names, ten a second, at most one a frame.
class FrameAni : public Component {
public:
    void LateFrame() override;

    std::vector<std::string> aniName;
    Ref<Sprite> m_Icon;

private:
    static constexpr int32_t mFPS = 10;
    std::size_t frame = 0;
    float mDelta = 0;
};

// Loops a texture widget through a list of textures.
class UITextureAnimation : public Component {
public:
    void Frame() override;

    Ref<TextureWidget> m_Texture;
    std::vector<std::string> Textures;
    float speed = 1;  // changes a second

private:
    float timer = 0;
    std::size_t textureidx = 0;
};

// A sprite that can be grey and out of reach.
class UISpriteEx : public Sprite {
public:
    void SetGray() { Sprite::SetGray(true); }
    void SetNormal() { Sprite::SetGray(false); }
    void SetVisible(bool isVisible);
    void SetEnabled(bool isEnabled) override;  // it stays drawn, but grey and without touches
};

// Give several sprites or labels their normal or their disabled look at once. The lists run side by side; a sprite or
// colour that is missing stays as it is, or white.
class UISpriteGroup : public Component {
public:
    void Normal() { Show(true); }
    void Disable() { Show(false); }

    Ref<Button> m_button;
    std::vector<Ref<Sprite>> m_target;
    std::vector<std::string> m_normal, m_disabled;
    std::vector<Color> m_normalColor, m_disabledColor;

private:
    void Show(bool normal);
};
class UILabelGroup : public Component {
public:
    void Normal() { Show(m_normalColor); }
    void Disable() { Show(m_disabledColor); }

    std::vector<Ref<Label>> m_target;
    std::vector<Color> m_normalColor, m_disabledColor;

private:
    void Show(const std::vector<Color>& colors);
};

// Sprite names by the values of an enumeration.
class SpriteArray : public Component {
public:
    template <class E>
    requires std::is_enum_v<E>
    const std::string& operator[](E index) const {
        static const std::string none;
        const auto place = static_cast<int64_t>(index);
        return place < 0 || place >= static_cast<int64_t>(m_array.size()) ? none
                                                                          : m_array[static_cast<std::size_t>(place)];
    }

    std::vector<std::string> m_array;
};
