#pragma once
#include "platform/widgets/sprite.h"

// A sprite that can be grey and out of reach.
class UISpriteEx : public Sprite {
public:
    void SetGray() { Sprite::SetGray(true); }
    void SetNormal() { Sprite::SetGray(false); }
    void SetVisible(bool isVisible);
    void SetEnabled(bool isEnabled) override;  // it stays drawn, but grey and without touches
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
