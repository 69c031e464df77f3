/*
 * Turns a character in a given face, size and outline into a picture in the shared sheet, with the
 * measures that place it at the pen. Find asks one cache for the whole program first and draws
 * with FreeType when Sheet::Keep turns the entry down; blanks get an advance alone, and a face
 * whose file didn't load gets boxes. Advances come from unscaled font units through a cache of
 * their own, so text can be measured without being drawn. Pictures are made in sheet pixels, size
 * times Sheet::Density(), and their offsets are divided back into units of the asked size.
 */
#include "platform/draw/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_STROKER_H

#include "platform/assets/sheet.h"

namespace {

constexpr char kFolder[] = "/usr/share/fonts/opentype/noto/";
// Indexed by FontFace, so the order must stay that of the enum: Sans, SansBold, SerifBold.
constexpr const char* kFiles[] = {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", "NotoSerifCJK-Bold.ttc"};
constexpr int kSimplifiedChinese = 2;                    // the face in each file
constexpr float kLineHeight = 1.36f, kBaseline = 1.06f;  // of the size; characters stand in the line's middle

struct Face {
    FT_Face face = nullptr;
    float unitsPerEm = 1000;
    std::unordered_map<char32_t, float> advances;  // of size 1
};

struct KeptGlyph {
    Glyph glyph;
    uint32_t version = 0;  // of the sheet that it lies in
};

struct Library {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    Face faces[std::size(kFiles)];
    std::unordered_map<uint64_t, KeptGlyph> glyphs;

    // When FreeType doesn't start, the faces stay null and Find falls back to boxes.
    Library() {
        if (FT_Init_FreeType(&library)) return;
        FT_Stroker_New(library, &stroker);
        for (std::size_t i = 0; i < std::size(kFiles); ++i) {
            const std::string file = std::string(kFolder) + kFiles[i];
            if (FT_New_Face(library, file.c_str(), kSimplifiedChinese, &faces[i].face)) {
                faces[i].face = nullptr;
                PlatformLog(LogKind::Error, Format("{0}: the font is missing or broken; its texts show boxes", file));
            } else {
                faces[i].unitsPerEm = static_cast<float>(faces[i].face->units_per_EM);
            }
        }
    }
};

// Never freed: pictures may still be asked for while the program ends.
Library& TheLibrary() {
    static Library& library = *new Library;
    return library;
}

bool IsBlank(char32_t character) { return character <= ' ' || character == 0x3000 || character == 0xA0; }

// Kept for size 1, one entry serves every size: 1000 font units of 1000 per em give 1, so 28 at
// size 28. Control characters take no room. Where FreeType gives no advance, characters below
// 0x2E80 count as 0.55 and the rest as a full 1.
float AdvanceOfOne(Face& face, char32_t character) {
    const auto [entry, isNew] = face.advances.try_emplace(character, 0.0f);
    if (!isNew) return entry->second;
    FT_Fixed advance = 0;
    if (character < ' ') return 0;
    if (face.face && !FT_Get_Advance(face.face, FT_Get_Char_Index(face.face, character), FT_LOAD_NO_SCALE, &advance)) {
        return entry->second = static_cast<float>(advance) / face.unitsPerEm;
    }
    return entry->second = character < 0x2E80 ? 0.55f : 1.0f;
}

void Put(Glyph& glyph, const std::vector<Color32>& pixels, int width, int height) {
    glyph.pixels = Sheet::Add(width, height, pixels.data(), Sheet::Rim::Clear);
}

// What stands for characters without a font.
void DrawBox(Glyph& glyph, float size) {
    // At density 1 and size 30, an advance of 30 gives a box of 24 by 24 pixels, 3 from the left
    // and 8.4 from the top. Its middle, 20.4, is half of 30 * kLineHeight. At least 3 pixels a
    // side leave a hole inside the border.
    const float unit = 1 / Sheet::Density();
    const int width = std::max(3, static_cast<int>(glyph.advance * 0.8f / unit));
    const int height = std::max(3, static_cast<int>(size * 0.8f / unit));
    std::vector<Color32> pixels(static_cast<std::size_t>(width) * height, Color32{255, 255, 255, 0});
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (x == 0 || y == 0 || x == width - 1 || y == height - 1) pixels[y * width + x].a = 255;
        }
    }
    Put(glyph, pixels, width, height);
    glyph.left = glyph.advance * 0.1f;
    glyph.top = size * 0.28f;
}

// An early return leaves the pixels empty but the advance as Find set it, so the text around keeps
// its spacing.
void Draw(Glyph& glyph, const Library& library, FT_Face face, char32_t character, int32_t size, int32_t outline) {
    const float density = Sheet::Density();
    // FreeType counts in 64ths, and at 72 dpi a point is a pixel: size 30 at density 2/3 is 20
    // pixels, passed as 1280. The lower limit of 64 is one pixel.
    const auto sixtyFourths = static_cast<FT_F26Dot6>(std::lround(static_cast<float>(size) * density * 64));
    if (FT_Set_Char_Size(face, 0, std::max<FT_F26Dot6>(sixtyFourths, 64), 72, 72)) return;
    if (FT_Load_Glyph(face, FT_Get_Char_Index(face, character), FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return;
    FT_Glyph drawn = nullptr;
    if (FT_Get_Glyph(face->glyph, &drawn)) return;
    if (outline > 0) {
        const auto radius = static_cast<FT_Fixed>(std::lround(static_cast<float>(outline) * density * 64));
        FT_Stroker_Set(library.stroker, radius, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Keeps the outer border, which reaches further out by the radius, and frees the glyph
        // that it replaces.
        FT_Glyph_StrokeBorder(&drawn, library.stroker, 0, 1);
    }
    if (!FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 1)) {
        const auto* picture = reinterpret_cast<FT_BitmapGlyph>(drawn);
        const FT_Bitmap& bitmap = picture->bitmap;
        const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
        if (width > 0 && height > 0) {
            std::vector<Color32> pixels(static_cast<std::size_t>(width) * height);
            for (int y = 0; y < height; ++y) {
                // Rows lie pitch bytes apart, which may be more than the width.
                for (int x = 0; x < width; ++x) pixels[y * width + x].a = bitmap.buffer[y * bitmap.pitch + x];
            }
            Put(glyph, pixels, width, height);
            glyph.left = static_cast<float>(picture->left) / density;
            // FreeType's top counts upwards from the baseline, ours downwards from the line's top.
            // Rounding happens in sheet pixels: size 30 at density 1 with a top of 26 gives 31.8 -
            // 26 = 5.8, so 6.
            glyph.top =
                std::round(static_cast<float>(size) * kBaseline * density - static_cast<float>(picture->top)) / density;
        }
    }
    // The calls above may have replaced the glyph; this frees whichever one is left, also when no
    // bitmap could be made.
    FT_Done_Glyph(drawn);
}

}  // namespace

const Glyph& Font::Find(char32_t character, FontFace face, int32_t size, int32_t outline) {
    Library& library = TheLibrary();
    size = std::clamp(size, 1, 400);
    outline = std::clamp(outline, 0, 31);
    // The clamped values can't run into each other's bits: the outline fits in 5, and 400 << 5 is
    // 12800, below bit 16 where the face begins.
    const uint64_t key =
        static_cast<uint64_t>(character) << 32 | static_cast<uint64_t>(face) << 16 | size << 5 | outline;
    auto& [glyph, version] = library.glyphs[key];
    if (Sheet::Keep(glyph.pixels, version)) return glyph;

    // The entry may still hold an old place in the sheet, which would stay if Draw gave up.
    glyph = {};
    Face& from = library.faces[static_cast<int>(face)];
    glyph.advance = AdvanceOfOne(from, character) * static_cast<float>(size);
    if (!IsBlank(character)) {
        if (from.face)
            Draw(glyph, library, from.face, character, size, outline);
        else
            DrawBox(glyph, static_cast<float>(size));
    }
    // Read after drawing, so that it belongs to the sheet as it is with this picture in it.
    version = Sheet::Version();
    return glyph;
}

// Clamps the size as Find does; otherwise the two would disagree outside of 1 to 400.
float Font::Advance(char32_t character, FontFace face, int32_t size) {
    return AdvanceOfOne(TheLibrary().faces[static_cast<int>(face)], character) *
           static_cast<float>(std::clamp(size, 1, 400));
}

float Font::LineHeight(FontFace /*face*/, int32_t size) {
    return std::round(static_cast<float>(std::clamp(size, 1, 400)) * kLineHeight);
}

const std::shared_ptr<Texture>& Font::GlyphTexture() { return Sheet::Current(); }
