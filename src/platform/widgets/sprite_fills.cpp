// The ways to fill a sprite that fade, cut or mirror it.
#include "platform/assets/texture.h"
#include "platform/widgets/sprite_base.h"

// ---- Faded and cut

void UISpriteBase::AlphaedFill(Geometry& geometry) {
    // Edges come as left, bottom, right, top in x, y, z, w, the order in which AddQuad takes
    // positions and UVs.
    const Vector4 v = DrawingEdges();
    geometry.AddQuad(v.x, v.y, v.z, v.w, mOuterUV.x, mOuterUV.y, mOuterUV.x + mOuterUV.width,
                     mOuterUV.y + mOuterUV.height, {});
    // AddQuad has just appended four points, in the order left bottom, left top, right top, right
    // bottom. Counting back from the end finds them even when the geometry already held others,
    // and their empty colour is replaced here.
    const std::size_t first = geometry.colors.size() - 4;
    geometry.colors[first] = ModeColor(mLeftBottomAlpha);
    geometry.colors[first + 1] = ModeColor(mLeftTopAlpha);
    geometry.colors[first + 2] = ModeColor(mRightTopAlpha);
    geometry.colors[first + 3] = ModeColor(mRightBottomAlpha);
}

// Each side moves towards the middle on its own: 1 leaves it at the edge, 0 puts it on the middle
// line. The same cut is applied to positions and UVs, so the picture loses its margin instead of
// being squeezed. On edges from -50 to 50 a left share of 0.5 gives -25; on u from 0.1 to 0.5 it
// gives 0.3 - 0.5 * 0.2 = 0.2.
void UISpriteBase::CutedFill(Geometry& geometry) {
    const auto cut = [&](const Vector4& of) {
        const float x = (of.x + of.z) * 0.5f, halfWidth = (of.z - of.x) * 0.5f;
        const float y = (of.y + of.w) * 0.5f, halfHeight = (of.w - of.y) * 0.5f;
        return Vector4{x - mLeftBottomAlpha * halfWidth, y - mRightBottomAlpha * halfHeight,
                       x + mRightTopAlpha * halfWidth, y + mLeftTopAlpha * halfHeight};
    };
    const Vector4 v = cut(DrawingEdges());
    const Vector4 u = cut({mOuterUV.x, mOuterUV.y, mOuterUV.x + mOuterUV.width, mOuterUV.y + mOuterUV.height});
    geometry.AddQuad(v.x, v.y, v.z, v.w, u.x, u.y, u.z, u.w, ModeColor(1));
}

namespace {
// The height at (p.x, p.y) of the plane through three points; 1 where they span none.
float HeightAt(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& p) {
    // The normal of the plane. Its z is twice the signed area of the triangle seen from the front,
    // so it is 0 when the three points lie on one line in x and y, as they do in a widget without
    // width or height. The z of p plays no part.
    const Vector3 n = Cross(b - a, c - a);
    return n.z == 0 ? 1 : a.z - ((p.x - a.x) * n.x + (p.y - a.y) * n.y) / n.z;
}
}  // namespace

// Lays out the sliced quads first, then colours each point by its place in the whole widget, so
// the fade runs on across the border lines. The colouring starts at index 0 and so counts on a
// geometry that was empty before.
void UISpriteBase::SlicedAlphaedFill(Geometry& geometry) {
    if (!HasBorder()) return AlphaedFill(geometry);
    const Vector4 v = DrawingEdges();
    const Grid g = SlicedGrid();
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            if (x == 1 && y == 1 && centerType == AdvancedType::Invisible) continue;
            geometry.AddQuad(g.x[x], g.y[y], g.x[x + 1], g.y[y + 1], g.u[x], g.v[y], g.u[x + 1], g.v[y + 1], {});
        }
    }
    // Alpha stands in for z, which turns the fade into two planes that HeightAt can read.
    const Vector3 leftBottom{v.x, v.y, mLeftBottomAlpha}, leftTop{v.x, v.w, mLeftTopAlpha};
    const Vector3 rightBottom{v.z, v.y, mRightBottomAlpha}, rightTop{v.z, v.w, mRightTopAlpha};
    // The diagonal from left bottom to right top parts the two triangles. Without width it has no
    // slope, and 0 avoids the division.
    const float slope = v.z == v.x ? 0 : (v.w - v.y) / (v.z - v.x);
    for (std::size_t i = 0; i < geometry.positions.size(); ++i) {
        const Vector3& p = geometry.positions[i];
        // Points below the diagonal belong to the triangle with the right bottom corner, the
        // others to the one with the left top. On the diagonal both planes agree, so the choice
        // there makes no difference.
        const Vector3& corner = p.y - v.y < slope * (p.x - v.x) ? rightBottom : leftTop;
        geometry.colors[i] = ModeColor(HeightAt(leftBottom, corner, rightTop, p));
    }
}

// Fades from left to centre to right with the same alpha at every height. The centre column is
// split in two to give the fade points between the borders, so nine cells become twelve quads, or
// ten with an invisible centre.
void UISpriteBase::SlicedAlphaedSideFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges();
    const Grid g = SlicedGrid();
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            if (x == 1 && y == 1 && centerType == AdvancedType::Invisible) continue;
            const float y0 = g.y[y], y1 = g.y[y + 1], v0 = g.v[y], v1 = g.v[y + 1];
            if (x != 1) {
                geometry.AddQuad(g.x[x], y0, g.x[x + 1], y1, g.u[x], v0, g.u[x + 1], v1, {});
                continue;
            }
            // This is the middle of the centre column, not of the widget: borders of 10 and 20 on
            // edges from -50 to 50 put it at -5, while the fade turns at 0.
            const float middle = (g.x[1] + g.x[2]) * 0.5f, middleU = (g.u[1] + g.u[2]) * 0.5f;
            geometry.AddQuad(g.x[1], y0, middle, y1, g.u[1], v0, middleU, v1, {});
            geometry.AddQuad(middle, y0, g.x[2], y1, middleU, v0, g.u[2], v1, {});
        }
    }
    const float center = (v.x + v.z) * 0.5f;
    // Two points of equal alpha above each other and a third to the side span a plane that changes
    // only with x. With 0 at the left and 1 in the centre, x = -40 gets 10 / 50 = 0.2.
    const Vector3 left0{v.x, v.y, mSlicedLeftAlpha}, left1{v.x, v.w, mSlicedLeftAlpha};
    const Vector3 center0{center, v.y, mSlicedCenterAlpha}, center1{center, v.w, mSlicedCenterAlpha};
    const Vector3 right{v.z, v.y, mSlicedRightAlpha};
    for (std::size_t i = 0; i < geometry.positions.size(); ++i) {
        const Vector3& p = geometry.positions[i];
        geometry.colors[i] =
            ModeColor(p.x < center ? HeightAt(left0, left1, center1, p) : HeightAt(center0, center1, right, p));
    }
}

// ---- Patterns and shapes

void UISpriteBase::MirroredFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges();
    // Half a unit is taken off each step so that neighbouring tiles overlap slightly. Tiles of 25
    // × 20 without an offset advance by 24.5 and 19.5.
    const Vector2 size = TileSize(), step{size.x + mTiledOffset.x - 0.5f, size.y + mTiledOffset.y - 0.5f};
    // Written as a negated "greater than" so that NaN leaves here too, as does the size 0 of a
    // missing texture.
    if (!(size.x > 0 && size.y > 0 && step.x > 0 && step.y > 0)) return;  // such tiles would never reach the edge
    const float a0 = mInnerUV.x, a1 = mInnerUV.x + mInnerUV.width, b0 = mInnerUV.y, b1 = mInnerUV.y + mInnerUV.height;
    const Color32 color = ModeColor(1);
    int row = 0;
    for (float y = v.y; y < v.w; y += step.y, ++row) {
        const bool isCutY = y + size.y > v.w;
        // A tile that passes the top edge is shortened, and its UV range by the same share, so the
        // pattern keeps its scale. The columns do likewise: with 2 of 25 units left, the u range 0
        // to 0.25 ends at 0.02.
        const float top = isCutY ? v.w : y + size.y, vb = isCutY ? Lerp(b0, b1, (v.w - y) / size.y) : b1;
        int column = 0;
        for (float x = v.x; x < v.z; x += step.x, ++column) {
            const bool isCutX = x + size.x > v.z;
            const float right = isCutX ? v.z : x + size.x, ub = isCutX ? Lerp(a0, a1, (v.z - x) / size.x) : a1;
            // Odd columns swap their u ends and odd rows their v ends.
            const bool across = column & 1, down = row & 1;
            geometry.AddQuad(x, y, right, top, across ? ub : a0, down ? vb : b0, across ? a0 : ub, down ? b0 : vb,
                             color);
        }
    }
}

void UISpriteBase::PolygonedFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges(), u = DrawingUVs();
    const Color32 color = ModeColor(1);
    if (mTiledOffset.x <= 0) return geometry.AddQuad(v.x, v.y, v.z, v.w, u.x, u.y, u.z, u.w, color);
    // At most half of the shorter side, or the inner lines would cross. A width of 40 on 100 × 50
    // units becomes 25, which leaves the middle row without height.
    const float cut =
        std::min({mTiledOffset.x, static_cast<float>(Width()) * 0.5f, static_cast<float>(Height()) * 0.5f});
    // The cut as a share of the u range: 10 of 100 units on u from 0 to 1 is 0.1. A widget without
    // width gets 0 instead of a division by zero.
    const float inset = v.z == v.x ? 0 : (u.z - u.x) * cut / (v.z - v.x);
    const float x[] = {v.x, v.x + cut, v.z - cut, v.z}, y[] = {v.y, v.y + cut, v.w - cut, v.w};
    const float s[] = {u.x, u.x + inset, u.z - inset, u.z}, t[] = {u.y, u.y + inset, u.w - inset, u.w};
    struct Point {
        int column, row;
    };
    const auto add = [&](const Point(&points)[4]) {
        for (const Point& point : points) {
            geometry.positions.push_back({x[point.column], y[point.row], 0});
            geometry.uvs.push_back({s[point.column], t[point.row]});
            geometry.colors.push_back(color);
        }
    };
    // Each corner cell leaves out its outermost point. With a cut of 10 on edges of -50 and -25,
    // the lower left one keeps (-50, -15), (-40, -15) and (-40, -25). It still appends four
    // points, since the geometry is read in fours.
    for (int column = 0; column < 3; ++column) {
        for (int row = 0; row < 3; ++row) {
            // A corner is a triangle: one of its points stands twice.
            if (column == 0 && row == 0)
                add({{0, 1}, {0, 1}, {1, 1}, {1, 0}});
            else if (column == 0 && row == 2)
                add({{0, 2}, {0, 2}, {1, 3}, {1, 2}});
            else if (column == 2 && row == 0)
                add({{2, 0}, {2, 1}, {3, 1}, {3, 1}});
            else if (column == 2 && row == 2)
                add({{2, 2}, {2, 3}, {2, 3}, {3, 2}});
            else
                add({{column, row}, {column, row + 1}, {column + 1, row + 1}, {column + 1, row}});
        }
    }
}

// The upper left quarter shows the whole picture and the others mirror it, so the picture's right
// bottom corner meets itself in the middle of the widget.
void UISpriteBase::QuarterFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges(), u = DrawingUVs();
    const float x = v.z - (v.z - v.x) * 0.5f, y = v.y + (v.w - v.y) * 0.5f;
    const Color32 color = DrawingColor();
    geometry.AddQuad(v.x, y, x, v.w, u.x, u.y, u.z, u.w, color);
    geometry.AddQuad(v.x, v.y, x, y, u.x, u.w, u.z, u.y, color);
    geometry.AddQuad(x, v.y, v.z, y, u.z, u.w, u.x, u.y, color);
    geometry.AddQuad(x, y, v.z, v.w, u.z, u.y, u.x, u.w, color);
}

// The whole picture fills the left half and its mirror image the right, so both show the picture's
// right edge where they meet.
void UISpriteBase::HalfFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges(), u = DrawingUVs();
    const float x = v.z - (v.z - v.x) * 0.5f;
    const Color32 color = DrawingColor();
    geometry.AddQuad(v.x, v.y, x, v.w, u.x, u.y, u.z, u.w, color);
    geometry.AddQuad(x, v.y, v.z, v.w, u.z, u.y, u.x, u.w, color);
}

// The ellipse that fits into the picture: its middle and three points of the edge make a quad.
void UISpriteBase::RoundFill(Geometry& geometry) {
    constexpr int kQuads = 32;
    const Vector4 v = DrawingEdges(), u = DrawingUVs();
    const Color32 color = DrawingColor();
    // Takes shares of the width and height, with 0.5, 0.5 as the middle, and uses them for
    // position and UV alike so that the two stay in step.
    const auto add = [&](float x, float y) {
        geometry.positions.push_back({v.x + (v.z - v.x) * x, v.y + (v.w - v.y) * y, 0});
        geometry.uvs.push_back({u.x + (u.z - u.x) * x, u.y + (u.w - u.y) * y});
        geometry.colors.push_back(color);
    };
    for (int i = 0; i < kQuads; ++i) {
        add(0.5f, 0.5f);
        for (int point = 2 * i; point <= 2 * i + 2; ++point) {
            // Points are 180 / 32 = 5.625 degrees apart and each quad spans two steps. Sine for x
            // and cosine for y start the round at the top and go clockwise; a quad's last point is
            // the next one's first.
            const float angle = static_cast<float>(point) * 180 / kQuads * kToRadians;
            add(0.5f + 0.5f * std::sin(angle), 0.5f + 0.5f * std::cos(angle));
        }
    }
}

void UISpriteBase::SliceFilledFill(Geometry& geometry) {
    if (mFillAmount < 0.001f) return;
    if (!HasBorder()) return FilledFill(geometry);
    const Grid g = SlicedGrid();
    // These edges become the visible window. An amount of 0.35 on -50 to 50 moves the right edge
    // to -15, or the left edge to 15 when inverted.
    Vector4 v = DrawingEdges();
    if (mFillDirection == FillDirection::Horizontal) {
        const float width = (v.z - v.x) * mFillAmount;
        if (mInvert)
            v.x = v.z - width;
        else
            v.z = v.x + width;
    } else if (mFillDirection == FillDirection::Vertical) {
        const float height = (v.w - v.y) * mFillAmount;
        if (mInvert)
            v.y = v.w - height;
        else
            v.w = v.y + height;
    }
    // Pulls a cell's lines into the window. A cell wholly outside collapses to no width or height
    // but is still appended, so the number of quads doesn't depend on the amount.
    const auto hold = [](float value, float least, float most) {
        return value < least ? least : value > most ? most : value;
    };
    // Finds the UV of a moved line within its own cell, so the visible part is cut and not
    // squeezed. For a cell from -40 to 30 with u from 0.1 to 0.8, -15 gives 0.7 * 25 / 70 + 0.1 =
    // 0.35. A cell without extent returns its start, which avoids dividing by zero.
    const auto uvAt = [](float from, float to, float at, float start, float end) {
        return end == start ? from : (to - from) * ((at - start) / (end - start)) + from;
    };
    const Color32 color = ModeColor(1);
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            if (x == 1 && y == 1 && centerType == AdvancedType::Invisible) continue;
            const float x0 = hold(g.x[x], v.x, v.z), x1 = hold(g.x[x + 1], v.x, v.z);
            const float y0 = hold(g.y[y], v.y, v.w), y1 = hold(g.y[y + 1], v.y, v.w);
            geometry.AddQuad(x0, y0, x1, y1, uvAt(g.u[x], g.u[x + 1], x0, g.x[x], g.x[x + 1]),
                             uvAt(g.v[y], g.v[y + 1], y0, g.y[y], g.y[y + 1]),
                             uvAt(g.u[x], g.u[x + 1], x1, g.x[x], g.x[x + 1]),
                             uvAt(g.v[y], g.v[y + 1], y1, g.y[y], g.y[y + 1]), color);
        }
    }
}

void UISpriteBase::RefreshSlider() {
    if (!mTranSlider) return;
    const bool isUpright = mFillDirection == FillDirection::Vertical;
    if (!isUpright && mFillDirection != FillDirection::Horizontal) return;
    const float full = static_cast<float>(isUpright ? Height() : Width());
    // An inverted fill hangs on the far end, so its free edge lies at the remaining share.
    const float length = (mInvert ? 1 - mFillAmount : mFillAmount) * full;
    // The marker shows only once the length exceeds the offset; with no offset an empty fill still
    // hides it, as 0 is not above 0.
    const bool isShown = length > (isUpright ? mTiledOffset.y : mTiledOffset.x);
    mTranSlider->SetActive(isShown);
    if (!isShown) return;
    // Only the coordinate along the fill changes; the marker keeps its others.
    Vector3 place = mTranSlider->LocalPosition();
    (isUpright ? place.y : place.x) = length;
    mTranSlider->SetLocalPosition(place);
}
