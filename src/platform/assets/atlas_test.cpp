#include <gtest/gtest.h>

#include "platform/assets/sheet.h"
#include "platform/device/files.h"

namespace {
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
    EXPECT_EQ(MainAtlas()->Find("row_on")->border, (Vector4{14, 14, 20, 14}));
    EXPECT_EQ(Pixel(*window, 0, 0).a, 0) << "the corner is cut out";
    EXPECT_EQ(Pixel(*window, 64, 30), (Color32{0x2E, 0x20, 0x26, 255}));

    const AtlasSprite* blue = MainAtlas()->Find("Common_IconQuality_lan");
    EXPECT_FALSE(blue->isPlaceholder);
    EXPECT_EQ(Pixel(*blue, 52, 4), (Color32{0x0F, 0x89, 0xE8, 255}));
    EXPECT_EQ(blue->texture, window->texture);
}

TEST(MainAtlas, UnknownNamesGetAPlaceholderAndBlankOnesNothing) {
    EXPECT_EQ(MainAtlas()->Find(""), nullptr);
    EXPECT_EQ(MainAtlas()->Find(" "), nullptr);
    const AtlasSprite* unknown = MainAtlas()->Find("No_Such_Picture");
    ASSERT_TRUE(unknown);
    EXPECT_TRUE(unknown->isPlaceholder);
    EXPECT_EQ(MainAtlas()->Find("No_Such_Picture"), unknown);
    EXPECT_TRUE(MainAtlas()->Find("../parts/win")->isPlaceholder);
}

TEST(Picture, ABrokenOneGivesNone) { EXPECT_EQ(ReadPicture("broken.png", "\x89PNG\r\n\x1a\nrubbish"), nullptr); }

TEST(MainAtlas, EveryListedSpriteHasItsPicture) {
    if (MainAtlas()->Find("broadsword")->isPlaceholder) GTEST_SKIP() << "the icon set is not installed";
    const std::string list = Files::Read(Files::ProjectFolder() + "/data/parts/sprites.tsv").value_or("");
    for (const std::string& line : Split(list.substr(list.find('\n') + 1), '\n')) {
        const std::string name = Split(line, '\t')[0];
        if (name.empty()) continue;
        EXPECT_FALSE(MainAtlas()->Find(name)->isPlaceholder) << name;
    }
}
