#pragma once
#include "platform/assets/assets.h"
#include "platform/base/math.h"

// Pixels from top to bottom, kept in memory; the drawing room makes its own copy from them whenever the version moves.
class Texture : public Asset {
public:
    Texture(int32_t width_, int32_t height_, std::vector<Color32> pixels_)
        : width(width_), height(height_), pixels(std::move(pixels_)) {}

    const int32_t width, height;
    std::vector<Color32> pixels;
    uint32_t version = 1;
    Rect changed;  // what the latest version changed; empty = all
};

// One picture in an atlas texture.
struct AtlasSprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect pixels;      // in the texture, from its top left
    Vector4 border;   // left, bottom, right, top: the parts that do not stretch
    Vector4 padding;  // transparent rim that was cut off, same order
    bool isPlaceholder = false;  // nobody drew it yet: shows its name
};

// Pictures by name. The interface's own parts, icons and placeholders lie in few textures, so that a window is drawn
// in few calls; sprites are made on first use.
class Atlas : public Asset {
public:
    // Null for "" and " "; a placeholder with the name on it for names that no picture has.
    virtual const AtlasSprite* Find(std::string_view sprite) = 0;
};

// The atlas that most widgets use.
std::shared_ptr<Atlas> MainAtlas();
