#pragma once
#include <cstdint>
#include <memory>

#include "platform/base/math.h"

class Texture;

enum class FontFace : uint8_t { Sans, SansBold, SerifBold };

// One drawn character: its place in the glyph texture and around the pen, in units of the asked size.
struct Glyph {
    Rect pixels;     // in GlyphTexture, empty for blanks; also the size to draw it in
    float left = 0;  // from the pen to the picture's left edge
    float top = 0;   // from the line's top to the picture's top
    float advance = 0;
};

// Text sizes and pictures without a window. Characters are drawn once, white, into the sheet that the interface's
// pictures lie in too. An outline is a picture of its own, to be drawn in its colour below the character.
class Font {
public:
    // Use it at once: another call may move it.
    static const Glyph& Find(char32_t character, FontFace face, int32_t size, int32_t outline = 0);
    // The same advance as Find's, without drawing anything.
    static float Advance(char32_t character, FontFace face, int32_t size);
    static float LineHeight(FontFace face, int32_t size);
    static const std::shared_ptr<Texture>& GlyphTexture();
};
