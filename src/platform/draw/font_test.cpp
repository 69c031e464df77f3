/*
 * Checks the measures that Font gives against the real fonts: advances, the place in the line,
 * outlines, and what stays the same when the sheet's density changes.
 */
#include "platform/draw/font.h"

#include <gtest/gtest.h>

#include "platform/assets/sheet.h"

TEST(Font, AdvancesAreExactAndGrowWithTheSize) {
    EXPECT_FLOAT_EQ(Font::Find(U'青', FontFace::Sans, 28).advance, 28);
    EXPECT_FLOAT_EQ(Font::Advance(U'青', FontFace::SerifBold, 44), 44);
    // These need the font files: the fallback gives both letters 0.55, and the comparison below
    // would fail.
    const float narrow = Font::Advance(U'i', FontFace::Sans, 10), wide = Font::Advance(U'W', FontFace::Sans, 10);
    EXPECT_LT(narrow * 2, wide);
    EXPECT_FLOAT_EQ(Font::Advance(U'W', FontFace::Sans, 30), wide * 3);
}

TEST(Font, CharactersStandInTheirLineAndOutlinesReachAround) {
    const Glyph plain = Font::Find(U'国', FontFace::SansBold, 30);
    EXPECT_NEAR(plain.pixels.width, 27, 3);
    EXPECT_NEAR(plain.top + plain.pixels.height / 2, Font::LineHeight(FontFace::SansBold, 30) / 2, 1.5f);
    // An outline of 2 adds 2 on either side, hence 4 to the width and 2 less on the left.
    const Glyph outline = Font::Find(U'国', FontFace::SansBold, 30, 2);
    EXPECT_NEAR(outline.pixels.width, plain.pixels.width + 4, 1);
    EXPECT_NEAR(outline.left, plain.left - 2, 1);
    EXPECT_EQ(Font::Find(U' ', FontFace::Sans, 30).pixels, Rect{});
}

TEST(Font, AnotherResolutionKeepsTheMeasures) {
    const Glyph before = Font::Find(U'山', FontFace::Sans, 30);
    const uint32_t version = Sheet::Version();
    // Size 30 is now drawn 20 pixels high, but the measures are still in units of the asked size.
    Sheet::SetDensity(2.0f / 3);
    EXPECT_NE(Sheet::Version(), version);
    const Glyph after = Font::Find(U'山', FontFace::Sans, 30);
    EXPECT_FLOAT_EQ(after.advance, before.advance);
    EXPECT_NEAR(after.pixels.width, before.pixels.width, 3);
    EXPECT_NEAR(after.top, before.top, 3);
    // The density is shared by the whole program, so tests that run later need it back at 1.
    Sheet::SetDensity(1);
}
