#pragma once
#include "platform/assets/assets.h"
#include "platform/base/math.h"

// A picture in memory, pixels from top to bottom, colours not multiplied by alpha. The drawing room makes its own copy
// and follows every Touch.
class Texture : public Asset {
public:
    Texture(int32_t width_, int32_t height_, std::vector<Color32> pixels_, float density_ = 1)
        : width(width_), height(height_), density(density_), pixels(std::move(pixels_)) {}

    const int32_t width, height;  // what sprites and uv 0 to 1 are measured in
    const float density;          // pixels a unit: 1 but for the interface's sheet
    std::vector<Color32> pixels;  // whole rows; one that still fills up has fewer than its height asks for
    uint32_t version = 1;
    Rect changed;  // pixels written since the drawing room last looked

    int32_t Columns() const { return static_cast<int32_t>(std::ceil(static_cast<float>(width) * density)); }
    int32_t Rows() const { return Columns() ? static_cast<int32_t>(pixels.size()) / Columns() : 0; }
    // After writing to the pixels: to all of them, or to a part.
    void Touch();
    void Touch(const Rect& part);
};

// Reads a PNG or JPEG, also a downloaded one. None when it is broken, and one log line naming it.
std::shared_ptr<Texture> ReadPicture(const std::string& name, std::string_view bytes);

// One picture in an atlas texture.
struct AtlasSprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect pixels;                 // in the texture, from its top left, in the texture's units
    Vector4 border;              // left, bottom, right, top: the parts that do not stretch
    Vector4 padding;             // transparent rim that was cut off, same order
    bool isPlaceholder = false;  // nobody drew it yet: shows its name
};

// Pictures by name; sprites are made on first use. The interface's own parts, icons, placeholders and all characters of
// Font lie in one texture, so that a window is drawn in few calls (see sheet.h).
class Atlas : public Asset {
public:
    // Null for "" and " "; a placeholder with the name on it for names that no picture has.
    virtual const AtlasSprite* Find(std::string_view sprite) = 0;
    // Its border, without drawing it.
    virtual Vector4 Border(std::string_view sprite) const = 0;
};

// The atlas that most widgets use: the parts in data/parts by name ("win", "btn_main"), the names and tints listed in
// data/parts/sprites.tsv, and every icon of the icon set ("broadsword"). "broadsword#FF6200" asks for another tint.
std::shared_ptr<Atlas> MainAtlas();
