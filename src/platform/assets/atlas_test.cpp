/*
 * Checks the main atlas with the project's real parts and table, and the sheet below it with plain
 * blocks of pixels. Sprites are judged by reading single pixels out of the sheet. Atlas and sheet
 * live on from test to test, so a test that needs a fresh sheet fills the current one until the
 * next takes over.
 */
#include <gtest/gtest.h>

#include "platform/assets/sheet.h"
#include "platform/device/files.h"

namespace {
// x and y count from the sprite's own corner. The sprite has to come fresh from Find, or its place
// and texture may belong to an older sheet.
Color32 Pixel(const AtlasSprite& sprite, float x, float y) {
    const Texture& texture = *sprite.texture;
    return texture.pixels[static_cast<std::size_t>(sprite.pixels.y + y) * texture.Columns() +
                          static_cast<std::size_t>(sprite.pixels.x + x)];
}
}  // namespace

TEST(MainAtlas, DrawsPartsWithTheirBordersAndAliases) {
    const AtlasSprite* window = MainAtlas()->Find("win");
    ASSERT_TRUE(window);
    EXPECT_FALSE(window->isPlaceholder);
    EXPECT_EQ(window->pixels.width, 128);
    EXPECT_EQ(window->border, (Vector4{48, 48, 48, 48}));
    // The uneven 20 shows that the four sides aren't mixed up.
    EXPECT_EQ(MainAtlas()->Find("row_on")->border, (Vector4{14, 14, 20, 14}));
    EXPECT_EQ(Pixel(*window, 0, 0).a, 0) << "the corner is cut out";
    EXPECT_EQ(Pixel(*window, 64, 30), (Color32{0x2E, 0x20, 0x26, 255}));

    const AtlasSprite* blue = MainAtlas()->Find("Common_IconQuality_lan");
    EXPECT_FALSE(blue->isPlaceholder);
    // A colour with three different parts, so swapped channels would show.
    EXPECT_EQ(Pixel(*blue, 52, 4), (Color32{0x0F, 0x89, 0xE8, 255}));
    // Both were asked for without a change of sheet between them.
    EXPECT_EQ(blue->texture, window->texture);
}

TEST(MainAtlas, UnknownNamesGetAPlaceholderAndBlankOnesNothing) {
    EXPECT_EQ(MainAtlas()->Find(""), nullptr);
    EXPECT_EQ(MainAtlas()->Find(" "), nullptr);
    const AtlasSprite* unknown = MainAtlas()->Find("No_Such_Picture");
    ASSERT_TRUE(unknown);
    EXPECT_TRUE(unknown->isPlaceholder);
    // The same entry again, not a second placeholder.
    EXPECT_EQ(MainAtlas()->Find("No_Such_Picture"), unknown);
    // The file exists, but names with a slash or a dot are not looked for on disk.
    EXPECT_TRUE(MainAtlas()->Find("../parts/win")->isPlaceholder);
}

namespace {
// Until another one takes over.
void FillSheet() {
    const std::vector<Color32> white(1000 * 1000);
    // The last picture added is the one that opened the new sheet, so it already lies there.
    for (const uint32_t version = Sheet::Version(); Sheet::Version() == version;)
        Sheet::Add(1000, 1000, white.data(), Sheet::Rim::Clear);
}
}  // namespace

TEST(Sheet, WhenFullTheNextTakesOverWhatIsAskedForAndTheRestIsDrawnAgain) {
    constexpr Color32 kMark{1, 2, 3, 255};
    const AtlasSprite* sprite = MainAtlas()->Find("win");
    const Color32 drawn = Pixel(*sprite, 64, 30);
    const std::size_t at = static_cast<std::size_t>(sprite->pixels.y + 30) * sprite->texture->Columns() +
                           static_cast<std::size_t>(sprite->pixels.x + 64);
    // Written straight into the sheet. Copied pixels carry the mark along, a new drawing wipes it
    // out.
    sprite->texture->pixels[at] = kMark;
    for (int i = 0; i < 3; ++i) {
        FillSheet();
        // Asking in every round brings the sprite onto the newest sheet, so it is never more than
        // one behind.
        EXPECT_EQ(Pixel(*MainAtlas()->Find("win"), 64, 30), kMark) << "not drawn again";
        // Holds for the old pointer because the Find above has just updated that entry.
        EXPECT_EQ(sprite->texture, Sheet::Current());
    }
    FillSheet();
    // Two changes without asking in between: the pixels are lost, and the mark with them.
    FillSheet();
    EXPECT_EQ(Pixel(*MainAtlas()->Find("win"), 64, 30), drawn);
}

TEST(Sheet, SmallPicturesStandBesideALargeOne) {
    FillSheet();  // the next begins with one of 1000 pixels
    // Enough for the largest size, the smaller ones read only a part of it.
    const std::vector<Color32> pixels(100 * 100);
    for (int32_t size = 20; size <= 100; size += 20) {
        const Rect small = Sheet::Add(size, size, pixels.data(), Sheet::Rim::Clear);
        // Ending above 1000 means standing beside the large picture, not below it.
        EXPECT_LT(small.y + small.height, 1000);
    }
}

// The signature is that of a real PNG, so the failure comes from what follows it.
TEST(Picture, ABrokenOneGivesNone) { EXPECT_EQ(ReadPicture("broken.png", "\x89PNG\r\n\x1a\nrubbish"), nullptr); }

TEST(MainAtlas, EveryListedSpriteHasItsPicture) {
    // Listed sprites may be icons, so without the set this test would fail for a reason that isn't
    // in the table.
    if (MainAtlas()->Find("broadsword")->isPlaceholder) GTEST_SKIP() << "the icon set is not installed";
    const std::string list = Files::Read(Files::ProjectFolder() + "/data/parts/sprites.tsv").value_or("");
    // Leaves out the heading, as the atlas does.
    for (const std::string& line : Split(list.substr(list.find('\n') + 1), '\n')) {
        const std::string name = Split(line, '\t')[0];
        if (name.empty()) continue;
        EXPECT_FALSE(MainAtlas()->Find(name)->isPlaceholder) << name;
    }
}
