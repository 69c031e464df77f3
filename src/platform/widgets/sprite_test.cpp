/*
 * Checks the sprite fills by the quads they append: how many, where they stand, and with which UVs
 * and alphas. Picture opens the protected fills and replaces edges, border and texture with plain
 * fields, so a test sets the fields, draws and compares the result with numbers worked out by
 * hand. Settings stay on the picture between draws of one test, so later steps build on earlier
 * ones. Points are picked by index, four to a quad, from left bottom through left top and right
 * top to right bottom.
 */
#include <gmock/gmock.h>

#include "platform/assets/texture.h"
#include "platform/objects/loop.h"
#include "platform/widgets/sprite_base.h"

using Type = UISpriteBase::Type;
using testing::ElementsAre;

bool operator<(Vector2 a, Vector2 b) { return std::tuple(a.x, a.y) < std::tuple(b.x, b.y); }
// Googletest uses this in failure messages. The unary plus makes each channel an int, so it prints
// as a number and not as a character.
void PrintTo(const Color32& c, std::ostream* out) { *out << +c.r << ' ' << +c.g << ' ' << +c.b << ' ' << +c.a; }

namespace {
// A sprite of 100 × 50 units on a picture of 100 × 40 pixels.
class Picture : public UISpriteBase {
public:
    Vector4 border;
    bool premultiplied = false;
    Rect outer{0, 0, 1, 1}, inner{0, 0, 1, 1};

    // Starts from an empty geometry on each call. Positions, UVs and colours are parallel lists,
    // so unequal lengths would mean that an index no longer names one point.
    Geometry Draw() {
        Geometry geometry;
        Fill(geometry, outer, inner);
        EXPECT_EQ(geometry.positions.size(), geometry.uvs.size());
        EXPECT_EQ(geometry.positions.size(), geometry.colors.size());
        return geometry;
    }
    Geometry DrawSliceFilled() {
        // SliceFilledFill reads the UV rectangles that Fill stores, so a Fill must come first. Its
        // quads go into a geometry that is thrown away and don't mix with those under test.
        Fill(*std::make_unique<Geometry>(), outer, inner);
        Geometry geometry;
        SliceFilledFill(geometry);
        return geometry;
    }
    void PlaceMarker() { RefreshSlider(); }

    Vector4 Border() const override { return border; }
    Vector4 DrawingEdges() const override { return edges; }
    bool PremultipliedAlpha() const override { return premultiplied; }
    std::shared_ptr<Texture> MainTexture() const override { return texture; }

    // Fixed values, not derived from m_width and m_height: a test that changes the size must
    // change both.
    Vector4 edges{-50, -25, 50, 25};
    std::shared_ptr<Texture> texture = std::make_shared<Texture>(100, 40, std::vector<Color32>(4000));
};

class SpriteTest : public testing::Test {
protected:
    // Googletest builds a new fixture for each test, so no setting reaches the next one. The size
    // is set to match the edges of Picture.
    SpriteTest() : picture(*SceneObject::Create("Picture")->Add<Picture>()) {
        picture.m_width = 100;
        picture.m_height = 50;
    }
    ~SpriteTest() override { Loop::Get().Close(); }

    // The distinct lines of the grid that the quads stand on.
    static std::vector<float> Columns(const Geometry& geometry) {
        std::vector<float> lines;
        // Rounding to a thousandth merges lines that differ only by float error. The sort must
        // follow, because unique removes only equal neighbours.
        for (const Vector3& p : geometry.positions) lines.push_back(std::round(p.x * 1000) / 1000);
        std::sort(lines.begin(), lines.end());
        lines.erase(std::unique(lines.begin(), lines.end()), lines.end());
        return lines;
    }
    static int AlphaAt(const Geometry& geometry, float x, float y) {
        for (std::size_t i = 0; i < geometry.positions.size(); ++i) {
            // The first match is enough where quads share a point, since the faded fills derive
            // alpha from position alone. The comparison is exact, so ask for coordinates that
            // floats hold exactly.
            if (geometry.positions[i].x == x && geometry.positions[i].y == y) return geometry.colors[i].a;
        }
        // No alpha can be -1, so a missing point fails the comparison instead of passing as
        // transparent.
        return -1;
    }

    Picture& picture;
};

TEST_F(SpriteTest, EachTypeDrawsItsQuads) {
    // This inner part covers 70 × 32 pixels of the texture, so Tiled needs two columns and two
    // rows for 100 × 50 units: the four quads in the table.
    picture.inner = {0.1f, 0.1f, 0.7f, 0.8f};
    const Vector4 border{10, 5, 20, 5};
    const struct {
        Type type;
        Vector4 border;
        std::size_t quads;
    } cases[] = {
        {Type::Simple, border, 1},
        {Type::Sliced, {}, 1},
        {Type::Sliced, border, 9},
        {Type::Tiled, {}, 4},
        {Type::Filled, {}, 1},
        {Type::Advanced, border, 9},
        {Type::Alphaed, {}, 1},
        {Type::Cuted, {}, 1},
        {Type::SlicedAlphaed, {}, 1},
        {Type::SlicedAlphaed, border, 9},
        {Type::Polygon, {}, 1},
        {Type::Quarter, {}, 4},
        {Type::Half, {}, 2},
        {Type::Round, {}, 32},
        {static_cast<Type>(99), {}, 0},
    };
    for (const auto& each : cases) {
        picture.SetType(each.type);
        picture.border = each.border;
        EXPECT_EQ(picture.Draw().positions.size(), each.quads * 4) << static_cast<int>(each.type);
    }
    picture.SetType(Type::Sliced);
    picture.border = border;
    // Dropping the centre leaves eight quads, or 32 points. The least width below is the left and
    // right borders together, 10 + 20.
    picture.centerType = UISpriteBase::AdvancedType::Invisible;
    EXPECT_EQ(picture.Draw().positions.size(), 32u);
    EXPECT_EQ(picture.MinWidth(), 30);
}

TEST_F(SpriteTest, WithoutASizeNothingIsDrawnAnywhere) {
    picture.edges = {};
    picture.m_width = picture.m_height = 0;
    picture.SetFillAmount(0.5f);
    // A width above 0 takes PolygonedFill past its plain quad. The cut is then held to 0 by the
    // missing size, and the UV inset has to avoid 0 / 0.
    picture.SetPolygonWidth(10);
    for (const Vector4& border : {Vector4{}, Vector4{10, 5, 20, 5}}) {
        picture.border = border;
        for (int type = 0; type < 12; ++type) {
            picture.SetType(static_cast<Type>(type));
            for (const Geometry& drawn : {picture.Draw(), picture.DrawSliceFilled()}) {
                // A division by the missing width or height would show up here as NaN or infinity.
                for (const Vector2& uv : drawn.uvs) EXPECT_TRUE(std::isfinite(uv.x) && std::isfinite(uv.y)) << type;
                for (const Vector3& p : drawn.positions) EXPECT_LE(std::fabs(p.x) + std::fabs(p.y), 50) << type;
            }
        }
    }
}

TEST_F(SpriteTest, RadialFillsSweepRoundTheirCorner) {
    picture.SetType(Type::Filled);
    // 0.3 of a full turn is 1.2 quarters, hence one whole quad and a part of another.
    picture.SetFillAmount(0.3f);
    const Geometry round = picture.Draw();  // a part of the lower left quarter, then all of the upper left
    ASSERT_EQ(round.positions.size(), 8u);
    EXPECT_EQ(round.positions[4], (Vector3{-50, 0, 0}));
    EXPECT_EQ(round.positions[6], (Vector3{0, 25, 0}));

    picture.SetFillDirection(UISpriteBase::FillDirection::Radial90);
    const Geometry quarter = picture.Draw();
    ASSERT_EQ(quarter.positions.size(), 4u);
    // The two points coincide, so the quad is a triangle. The sweep is 0.3 * 90 = 27 degrees,
    // whose tangent 0.5095 times the height 50 is 25.476; from the bottom at -25 that reaches
    // 0.476.
    EXPECT_EQ(quarter.positions[1], quarter.positions[2]);
    EXPECT_NEAR(quarter.positions[1].y, 0.476f, 0.001f);

    for (const float amount : {-0.2f, std::numeric_limits<float>::quiet_NaN()}) {
        // Set to 0.5 first, so that the 0 below proves the bad amount was turned into 0 and not
        // merely ignored.
        picture.SetFillAmount(0.5f);
        picture.SetFillAmount(amount);
        EXPECT_EQ(picture.FillAmount(), 0);
    }
    EXPECT_TRUE(picture.Draw().positions.empty());
}

TEST_F(SpriteTest, CornersFadeAndSidesAreCut) {
    picture.SetColor({1, 0.5f, 0.25f, 0.5f});
    picture.SetType(Type::Alphaed);
    picture.mLeftBottomAlpha = 0.1f, picture.mLeftTopAlpha = 0.2f;
    picture.mRightTopAlpha = 0.3f, picture.mRightBottomAlpha = 0.4f;
    // Alpha is 0.5 times each corner's value, times 255 and rounded down: 0.05 gives 12.75 and so
    // 12.
    EXPECT_THAT(picture.Draw().colors, ElementsAre(Color32{255, 127, 63, 12}, Color32{255, 127, 63, 25},
                                                   Color32{255, 127, 63, 38}, Color32{255, 127, 63, 51}));
    picture.premultiplied = true;
    EXPECT_EQ(picture.Draw().colors[3], (Color32{51, 25, 12, 51}));

    picture.SetType(Type::Cuted);
    picture.outer = {0.1f, 0.2f, 0.4f, 0.6f};
    // Left keeps half, top all, right a quarter and bottom nothing, so the rectangle runs from -25
    // to 12.5 and from 0 to 25.
    picture.SetCutData(0.5f, 1, 0.25f, 0);
    const Geometry cut = picture.Draw();
    EXPECT_EQ(cut.positions[0], (Vector3{-25, 0, 0}));
    EXPECT_EQ(cut.positions[2], (Vector3{12.5f, 25, 0}));
    EXPECT_NEAR(cut.uvs[0].x, 0.2f, 1e-6f);
    EXPECT_NEAR(cut.uvs[2].x, 0.35f, 1e-6f);
    EXPECT_NEAR(cut.uvs[2].y, 0.8f, 1e-6f);
}

TEST_F(SpriteTest, SlicedAlphaRunsOverTheWholeWidget) {
    picture.SetType(Type::SlicedAlphaed);
    picture.border = {10, 5, 20, 5};
    picture.mLeftBottomAlpha = 0, picture.mLeftTopAlpha = 0.5f;
    picture.mRightTopAlpha = 1, picture.mRightBottomAlpha = 0.25f;
    const Geometry sliced = picture.Draw();
    // This point lies on the diagonal, a tenth of the way from alpha 0 to alpha 1.
    EXPECT_NEAR(AlphaAt(sliced, -40, -20), 0.1f * 255, 1);
    // Above the diagonal, 0.8 across and 0.9 up: 0.5 * 0.8 + 0.5 * 0.9 = 0.85.
    EXPECT_NEAR(AlphaAt(sliced, 30, 20), 0.85f * 255, 1);

    picture.SetSlicedAlphaSide(true);
    picture.mSlicedLeftAlpha = 0, picture.mSlicedCenterAlpha = 1, picture.mSlicedRightAlpha = 0.5f;
    const Geometry sides = picture.Draw();
    EXPECT_EQ(sides.positions.size(), 48u);
    EXPECT_THAT(Columns(sides), ElementsAre(-50, -40, -5, 30, 50));
    EXPECT_NEAR(AlphaAt(sides, -40, -20), 0.2f * 255, 1);
    EXPECT_NEAR(AlphaAt(sides, -5, -20), 0.9f * 255, 1);
    // Right of the centre alpha falls from 1 to 0.5 over 50 units, so 30 units on it is 0.7.
    EXPECT_NEAR(AlphaAt(sides, 30, -20), 0.7f * 255, 1);
}

TEST_F(SpriteTest, MirroredTilesMeetAndNeverHang) {
    picture.SetType(Type::Mirrored);
    picture.inner = {0, 0, 0.25f, 0.5f};
    const Geometry tiles = picture.Draw();
    // Tiles of 25 × 20 start at five columns, -50 to 48, and three rows, -25 to 14: fifteen quads.
    ASSERT_EQ(tiles.positions.size(), 60u);
    EXPECT_EQ(tiles.positions[4].x, -25.5f);
    EXPECT_EQ(tiles.uvs[4].x, 0.25f);  // the second column is mirrored
    EXPECT_EQ(tiles.uvs[16].x, 0);     // the last one is cut
    EXPECT_NEAR(tiles.uvs[18].x, 0.02f, 1e-6f);

    // The step becomes 25 - 25 - 0.5 = -0.5, and the fill must return before its loop.
    picture.mTiledOffset = {-25, 0};  // tiles that would never reach the edge
    EXPECT_TRUE(picture.Draw().positions.empty());
}

TEST_F(SpriteTest, PolygonCutsItsCorners) {
    picture.SetType(Type::Polygon);
    picture.SetPolygonWidth(10);
    const Geometry cut = picture.Draw();
    EXPECT_THAT(Columns(cut), ElementsAre(-50, -40, 40, 50));
    // The widget's own lower left corner must not appear among the points.
    for (const Vector3& point : cut.positions) EXPECT_FALSE(point.x == -50 && point.y == -25);
    picture.SetPolygonWidth(40);  // at most half the height
    EXPECT_THAT(Columns(picture.Draw()), ElementsAre(-50, -25, 25, 50));
}

TEST_F(SpriteTest, SliceFilledKeepsItsBorders) {
    picture.border = {10, 5, 20, 5};
    picture.inner = {0.1f, 0.1f, 0.7f, 0.8f};
    picture.SetFillDirection(UISpriteBase::FillDirection::Horizontal);
    picture.SetFillAmount(0.35f);
    const Geometry filled = picture.DrawSliceFilled();
    // All nine quads are there although the right column has no width; it collapses onto -15 and
    // adds no line of its own.
    EXPECT_EQ(filled.positions.size(), 36u);
    EXPECT_THAT(Columns(filled), ElementsAre(-50, -40, -15));
    // Point 14 is the right top of the fourth quad, the lowest of the centre column, where the
    // fill cuts through.
    EXPECT_NEAR(filled.uvs[14].x, 0.35f, 1e-4f);

    picture.mTranSlider = SceneObject::Create("Marker");
    picture.SetFillAmount(0.5f);
    picture.PlaceMarker();
    // The place is the filled length, half of 100, and not the x of the edge, which would be 0.
    EXPECT_EQ(picture.mTranSlider->LocalPosition().x, 50);
    picture.SetFillAmount(0);
    picture.PlaceMarker();
    EXPECT_FALSE(picture.mTranSlider->IsActive());
}
}  // namespace
