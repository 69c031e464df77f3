#pragma once
#include <cstdint>
#include <memory>

#include "platform/base/math.h"

class Texture;

enum class FontFace : uint8_t { Sans, SansBold, SerifBold };

// One drawn character: its place in the glyph texture and around the pen, in pixels of the asked size.
struct Glyph {
    Rect pixels;          // in GlyphTexture, empty for blanks
    float left = 0;       // from the pen to the picture's left edge
    float top = 0;        // from the line's top to the picture's top
    float advance = 0;
};

// Text sizes and pictures without a window. Characters are drawn once and kept in one texture.
class Font {
public:
    static const Glyph& Find(char32_t character, FontFace face, int32_t size, int32_t outline = 0);
    static float LineHeight(FontFace face, int32_t size);
    static const std::shared_ptr<Texture>& GlyphTexture();
};
