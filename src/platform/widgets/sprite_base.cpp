/*
 * Turns a sprite's edges, border and texture rectangles into quads, in the way that its type asks
 * for. A subclass calls Fill with the outer and inner rectangle; Fill stores both and then picks
 * the method, since the helpers for borders, tiles and flips read them from the members. Sliced
 * and advanced sprites share one grid of three by three cells, advanced and tiled ones share
 * AddTiles, and the radial fills cut their quads with RadialCut.
 */
#include "platform/widgets/sprite_base.h"

#include "platform/assets/texture.h"

SCRIPT(UISpriteBase,
       (mType, mFillDirection, mFillAmount, mInvert, mFlip, centerType, leftType, rightType, bottomType, topType,
        mLeftBottomAlpha, mLeftTopAlpha, mRightTopAlpha, mRightBottomAlpha, mSlicedAlphaSide, mSlicedLeftAlpha,
        mSlicedCenterAlpha, mSlicedRightAlpha, mTiledOffset, mSlicedFilled, mTranSlider),
       ())

void UISpriteBase::SetType(Type type) {
    if (mType == type) return;
    mType = type;
    MarkChanged();
}
void UISpriteBase::SetFlip(Flip flip) {
    if (mFlip == flip) return;
    mFlip = flip;
    MarkChanged();
}
void UISpriteBase::SetFillDirection(FillDirection direction) {
    if (mFillDirection == direction) return;
    mFillDirection = direction;
    MarkChanged();
}
void UISpriteBase::SetFillAmount(float amount) {
    // A NaN equals nothing, not even itself, so once stored it would mark the widget as changed at
    // each call. It counts as 0.
    amount = std::isnan(amount) ? 0 : Clamp01(amount);
    if (mFillAmount == amount) return;
    mFillAmount = amount;
    MarkChanged();
}
void UISpriteBase::SetInvert(bool invert) {
    if (mInvert == invert) return;
    mInvert = invert;
    MarkChanged();
}
void UISpriteBase::SetCutData(float left, float top, float right, float bottom) {
    mLeftBottomAlpha = left;
    mLeftTopAlpha = top;
    mRightTopAlpha = right;
    mRightBottomAlpha = bottom;
}

namespace {
int32_t EvenSize(float borders) {
    // Halves go to the even neighbour, and an odd result then grows by one: 10.5 gives 10, 11
    // gives 12 and 11.5 gives 12.
    const auto size = static_cast<int32_t>(std::lrint(borders));  // ties to even
    return size + (size & 1);
}
}  // namespace

int32_t UISpriteBase::MinWidth() const {
    const Type type = GetType();
    const int32_t least = Widget::MinWidth();
    // Only these two types ask for room for both borders; the others may shrink to the least size
    // of a plain widget.
    if (type != Type::Sliced && type != Type::Advanced) return least;
    const Vector4 border = Border();
    return std::max(least, EvenSize((border.x + border.z) * PixelSize()));
}
int32_t UISpriteBase::MinHeight() const {
    const Type type = GetType();
    const int32_t least = Widget::MinHeight();
    if (type != Type::Sliced && type != Type::Advanced) return least;
    const Vector4 border = Border();
    return std::max(least, EvenSize((border.y + border.w) * PixelSize()));
}

Vector4 UISpriteBase::ScaledBorder() const {
    const Vector4 border = Border();
    const float scale = PixelSize();
    return {border.x * scale, border.y * scale, border.z * scale, border.w * scale};
}

Vector4 UISpriteBase::DrawingUVs() const {
    Vector4 uvs{mOuterUV.x, mOuterUV.y, mOuterUV.x + mOuterUV.width, mOuterUV.y + mOuterUV.height};
    // A flip swaps texture coordinates and leaves the edges alone, so the quad keeps its place and
    // the order of its corners.
    if (mFlip == Flip::Horizontally || mFlip == Flip::Both) std::swap(uvs.x, uvs.z);
    if (mFlip == Flip::Vertically || mFlip == Flip::Both) std::swap(uvs.y, uvs.w);
    return uvs;
}

Color32 UISpriteBase::ModeColor(float factor) const {
    Color color = GetColor();
    color.a = FinalAlpha() * factor;
    // The colour is multiplied by the final alpha, factor included, so alpha has to be set before
    // this.
    if (PremultipliedAlpha()) {
        color.r *= color.a;
        color.g *= color.a;
        color.b *= color.a;
    }
    // Cut off and not rounded: 0.5 becomes 127.
    const auto part = [](float value) { return static_cast<uint8_t>(Clamp01(value) * 255); };
    return {part(color.r), part(color.g), part(color.b), part(color.a)};
}

Vector2 UISpriteBase::TileSize() const {
    const auto texture = MainTexture();
    // Without a texture the size is zero, which makes TiledFill draw nothing.
    if (!texture) return {};
    // The inner rectangle is a fraction of the texture: 0.25 of 256 pixels makes tiles 64 wide at
    // a pixel size of 1.
    return {mInnerUV.width * static_cast<float>(texture->width) * PixelSize(),
            mInnerUV.height * static_cast<float>(texture->height) * PixelSize()};
}

UISpriteBase::Grid UISpriteBase::SlicedGrid() const {
    const Vector4 v = DrawingEdges(), border = ScaledBorder();
    const float uOuter = mOuterUV.x + mOuterUV.width, uInner = mInnerUV.x + mInnerUV.width;
    const float vOuter = mOuterUV.y + mOuterUV.height, vInner = mInnerUV.y + mInnerUV.height;
    const bool across = mFlip == Flip::Horizontally || mFlip == Flip::Both;
    const bool down = mFlip == Flip::Vertically || mFlip == Flip::Both;
    // When flipped, the left column shows the picture's right border and must take its width: with
    // borders of 10 left and 30 right the columns begin with 30. The texture lines are turned
    // round below to match.
    Grid grid{{v.x, v.x + (across ? border.z : border.x), v.z - (across ? border.x : border.z), v.z},
              {v.y, v.y + (down ? border.w : border.y), v.w - (down ? border.y : border.w), v.w},
              {mOuterUV.x, mInnerUV.x, uInner, uOuter},
              {mOuterUV.y, mInnerUV.y, vInner, vOuter}};
    if (across) std::reverse(grid.u, grid.u + 4);
    if (down) std::reverse(grid.v, grid.v + 4);
    return grid;
}

void UISpriteBase::Fill(Geometry& geometry, const Rect& outer, const Rect& inner) {
    // Both must be in place before the switch, as DrawingUVs, TileSize and SlicedGrid read them.
    mOuterUV = outer;
    mInnerUV = inner;
    switch (GetType()) {
        case Type::Simple: return SimpleFill(geometry);
        case Type::Sliced: return SlicedFill(geometry);
        case Type::Tiled: return TiledFill(geometry);
        case Type::Filled: return FilledFill(geometry);
        case Type::Advanced: return AdvancedFill(geometry);
        case Type::Alphaed: return AlphaedFill(geometry);
        case Type::Mirrored: return MirroredFill(geometry);
        case Type::Cuted: return CutedFill(geometry);
        case Type::SlicedAlphaed:
            return mSlicedAlphaSide ? SlicedAlphaedSideFill(geometry) : SlicedAlphaedFill(geometry);
        case Type::Polygon: return PolygonedFill(geometry);
        case Type::Quarter: return QuarterFill(geometry);
        case Type::Half: return HalfFill(geometry);
        case Type::Round: return RoundFill(geometry);
    }
}

// ---- The basic ways

void UISpriteBase::SimpleFill(Geometry& geometry) {
    const Vector4 v = DrawingEdges(), u = DrawingUVs();
    geometry.AddQuad(v.x, v.y, v.z, v.w, u.x, u.y, u.z, u.w, DrawingColor());
}

void UISpriteBase::SlicedFill(Geometry& geometry) {
    // Without a border one quad does the work of nine. centerType isn't looked at then, so the
    // middle is drawn even if that says Invisible.
    if (ScaledBorder() == Vector4{}) return SimpleFill(geometry);
    const Grid g = SlicedGrid();
    const Color32 color = DrawingColor();
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            // Leaving out the middle cell keeps just the frame.
            if (x == 1 && y == 1 && centerType == AdvancedType::Invisible) continue;
            geometry.AddQuad(g.x[x], g.y[y], g.x[x + 1], g.y[y + 1], g.u[x], g.v[y], g.u[x + 1], g.v[y + 1], color);
        }
    }
}

namespace {
// Covers a rectangle with tiles from its lower left; those at the right and upper edge are cut.
void AddTiles(Geometry& geometry, const Vector4& v, Vector2 size, float u0, float v0, float u1, float v1,
              Color32 color) {
    // Both sizes must be above zero, or a loop over a rectangle that isn't empty would never end.
    // The callers see to that.
    for (float y = v.y; y < v.w; y += size.y) {
        const bool isCutY = y + size.y > v.w;
        const float top = isCutY ? v.w : y + size.y, endV = isCutY ? Lerp(v0, v1, (v.w - y) / size.y) : v1;
        for (float x = v.x; x < v.z; x += size.x) {
            const bool isCutX = x + size.x > v.z;
            // A cut tile shows just its share of the picture instead of squeezing it: tiles of 64
            // over a width of 100 leave 36 for the second, whose u ends at 0.5625 of the way.
            const float right = isCutX ? v.z : x + size.x, endU = isCutX ? Lerp(u0, u1, (v.z - x) / size.x) : u1;
            geometry.AddQuad(x, y, right, top, u0, v0, endU, endV, color);
        }
    }
}
}  // namespace

void UISpriteBase::TiledFill(Geometry& geometry) {
    const Vector2 size = TileSize();
    // Written as a negation so that NaN is refused too. The lower limit also keeps tiny tiles from
    // filling the geometry with quads.
    if (!(size.x >= 2 && size.y >= 2)) return;
    float u0 = mInnerUV.x, u1 = mInnerUV.x + mInnerUV.width, v0 = mInnerUV.y, v1 = mInnerUV.y + mInnerUV.height;
    if (mFlip == Flip::Horizontally || mFlip == Flip::Both) std::swap(u0, u1);
    if (mFlip == Flip::Vertically || mFlip == Flip::Both) std::swap(v0, v1);
    AddTiles(geometry, DrawingEdges(), size, u0, v0, u1, v1, DrawingColor());
}

namespace {
using Corners = Vector2[4];  // lower left, upper left, upper right, lower right

void CutCorner(Corners& xy, float cos, float sin, bool invert, int corner) {
    // i0 is the corner that the hand turns around and i2 the one across from it, which gives the
    // far end for each Lerp.
    const int i0 = corner, i1 = (corner + 1) % 4, i2 = (corner + 2) % 4, i3 = (corner + 3) % 4;
    // From an odd corner the next one lies sideways, from an even one above or below. So the two
    // branches do the same with x and y exchanged.
    if (corner & 1) {
        if (sin > cos) {
            cos /= sin;
            sin = 1;
            if (invert) xy[i2].x = xy[i1].x = Lerp(xy[i0].x, xy[i2].x, cos);
        } else if (cos > sin) {
            sin /= cos;
            cos = 1;
            if (!invert) xy[i3].y = xy[i2].y = Lerp(xy[i0].y, xy[i2].y, sin);
        } else {
            cos = sin = 1;
        }
        if (!invert)
            xy[i3].x = Lerp(xy[i0].x, xy[i2].x, cos);
        else
            xy[i1].y = Lerp(xy[i0].y, xy[i2].y, sin);
    } else {
        // Dividing by the larger value stretches the hand until it meets the outline of the quad
        // and not a circle. At corner 0 with 30 degrees, sin / cos is 0.577: i1 and i2 both land
        // on the right side at 0.577 of the height, and the quad becomes a triangle.
        if (cos > sin) {
            sin /= cos;
            cos = 1;
            if (!invert) xy[i2].y = xy[i1].y = Lerp(xy[i0].y, xy[i2].y, sin);
        } else if (sin > cos) {
            cos /= sin;
            sin = 1;
            if (invert) xy[i3].x = xy[i2].x = Lerp(xy[i0].x, xy[i2].x, cos);
        } else {
            cos = sin = 1;
        }
        if (invert)
            xy[i3].y = Lerp(xy[i0].y, xy[i2].y, sin);
        else
            xy[i1].x = Lerp(xy[i0].x, xy[i2].x, cos);
    }
}

// Leaves the part of a quad that a hand has swept around its corner; false when that is nothing.
bool RadialCut(Corners& xy, Corners& uv, float fill, bool invert, int corner) {
    if (fill < 0.001f) return false;
    // Odd corners have their axes exchanged in CutCorner, so the sense is turned here. For a
    // caller, no invert then means counterclockwise at each corner.
    if (corner & 1) invert = !invert;
    // A full quad needs no cut. With invert it goes on, but at a fill of 1 the angle is 0 and it
    // comes out whole as well.
    if (!invert && fill > 0.999f) return true;
    float angle = Clamp01(fill);
    if (invert) angle = 1 - angle;
    // A quarter turn is the whole of it: a fill of a third puts the hand at 30 degrees, or at 60
    // with invert.
    angle *= 1.5707964f;
    const float cos = std::cos(angle), sin = std::sin(angle);
    CutCorner(xy, cos, sin, invert, corner);
    // The same cut on the texture corners keeps the picture still while the hand uncovers it.
    CutCorner(uv, cos, sin, invert, corner);
    return true;
}

void AddCorners(Geometry& geometry, const Corners& xy, const Corners& uv, Color32 color) {
    // The three lists grow together, one entry each for a corner, so that an index means the same
    // vertex in all of them.
    for (int i = 0; i < 4; ++i) {
        geometry.positions.push_back({xy[i].x, xy[i].y, 0});
        geometry.uvs.push_back(uv[i]);
        geometry.colors.push_back(color);
    }
}

// The part of a rectangle between these fractions of its width and height.
void Part(Corners& corners, const Vector4& of, float x0, float x1, float y0, float y1) {
    const float left = Lerp(of.x, of.z, x0), right = Lerp(of.x, of.z, x1);
    const float bottom = Lerp(of.y, of.w, y0), top = Lerp(of.y, of.w, y1);
    corners[0] = {left, bottom};
    corners[1] = {left, top};
    corners[2] = {right, top};
    corners[3] = {right, bottom};
}
}  // namespace

void UISpriteBase::FilledFill(Geometry& geometry) {
    if (mFillAmount < 0.001f) return;
    Vector4 v = DrawingEdges(), u = DrawingUVs();
    const Color32 color = DrawingColor();
    if (mFillDirection == FillDirection::Horizontal) {
        // Edges and picture are cut by the same share: 0.25 of an edge from 0 to 200 leaves 0 to
        // 50, or 150 to 200 when inverted. The quad is added at the very end.
        const float part = (u.z - u.x) * mFillAmount, width = (v.z - v.x) * mFillAmount;
        if (mInvert)
            v.x = v.z - width, u.x = u.z - part;
        else
            v.z = v.x + width, u.z = u.x + part;
    } else if (mFillDirection == FillDirection::Vertical) {
        const float part = (u.w - u.y) * mFillAmount, height = (v.w - v.y) * mFillAmount;
        if (mInvert)
            v.y = v.w - height, u.y = u.w - part;
        else
            v.w = v.y + height, u.w = u.y + part;
    }
    Corners xy, uv;
    // A full radial fill needs no cutting and falls through to the single quad below.
    const bool isRadial = mFillAmount < 1;
    if (isRadial && mFillDirection == FillDirection::Radial90) {
        Part(xy, v, 0, 1, 0, 1);
        Part(uv, u, 0, 1, 0, 1);
        // The hand turns around the lower left corner, up from the lower edge, or down from the
        // left edge when inverted.
        if (RadialCut(xy, uv, mFillAmount, mInvert, 0)) AddCorners(geometry, xy, uv, color);
        return;
    }
    if (isRadial && mFillDirection == FillDirection::Radial180) {
        for (int side = 0; side < 2; ++side) {
            const float x0 = side == 0 ? 0 : 0.5f;
            Part(xy, v, x0, x0 + 0.5f, 0, 1);
            Part(uv, u, x0, x0 + 0.5f, 0, 1);
            // Each half takes its part of the doubled amount: 0.75 gives 1.5 and 0.5, so the left
            // half is full and the right one half swept. Inverted, the right half comes first.
            const float amount = mFillAmount * 2 - static_cast<float>(mInvert ? 1 - side : side);
            // Corner 3 of the left half and corner 0 of the right one are the same point, the
            // middle of the lower edge. RadialCut gets the opposite of mInvert, as the plain sweep
            // runs clockwise from the left.
            if (RadialCut(xy, uv, Clamp01(amount), !mInvert, (side + 3) % 4)) AddCorners(geometry, xy, uv, color);
        }
        return;
    }
    if (isRadial && mFillDirection == FillDirection::Radial360) {
        for (int corner = 0; corner < 4; ++corner) {
            const float x0 = corner < 2 ? 0 : 0.5f, y0 = corner == 0 || corner == 3 ? 0 : 0.5f;
            Part(xy, v, x0, x0 + 0.5f, y0, y0 + 0.5f);
            Part(uv, u, x0, x0 + 0.5f, y0, y0 + 0.5f);
            // The corner across is the one where each quarter touches the middle of the whole,
            // around which the hand turns.
            const int k = (corner + 2) % 4;
            // The quarters fill one after the other, counterclockwise from the top: at 0.4 the
            // amount is 1.6, so the upper left one is full, the lower left one has 0.6 and the
            // others nothing. Inverted, it begins at the upper right and runs clockwise.
            const float amount = mFillAmount * 4 - static_cast<float>(mInvert ? k : 3 - k);
            if (RadialCut(xy, uv, Clamp01(amount), mInvert, k)) AddCorners(geometry, xy, uv, color);
        }
        return;
    }
    geometry.AddQuad(v.x, v.y, v.z, v.w, u.x, u.y, u.z, u.w, color);
}

void UISpriteBase::AdvancedFill(Geometry& geometry) {
    if (!MainTexture()) return;
    if (ScaledBorder() == Vector4{}) return SimpleFill(geometry);
    // Tiles of at least one unit keep AddTiles moving forward even where the inner rectangle has
    // no width or height.
    const Vector2 tile = TileSize(), size{std::max(tile.x, 1.0f), std::max(tile.y, 1.0f)};
    const Grid g = SlicedGrid();
    const Color32 color = DrawingColor();
    // The middle entries here and in the columns only hold the place and are never picked, since
    // centerType rules the middle cell.
    const AdvancedType rows[] = {bottomType, AdvancedType::Sliced, topType};
    const AdvancedType columns[] = {leftType, AdvancedType::Sliced, rightType};
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            const Vector4 cell{g.x[x], g.y[y], g.x[x + 1], g.y[y + 1]};
            const bool isCorner = x != 1 && y != 1;
            // An edge cell follows the type of its side: x = 1 and y = 2 takes topType, x = 0 and
            // y = 1 takes leftType.
            AdvancedType type = x == 1 && y == 1 ? centerType : x == 1 ? rows[y] : columns[x];
            if (isCorner) {
                // A corner belongs to two sides and goes only when both are invisible. Otherwise
                // it is one stretched quad, even between tiled sides.
                const bool isHidden = rows[y] == AdvancedType::Invisible && columns[x] == AdvancedType::Invisible;
                type = isHidden ? AdvancedType::Invisible : AdvancedType::Sliced;
            }
            if (type == AdvancedType::Invisible) continue;
            if (type == AdvancedType::Tiled) {
                // Edges are tiled along their length only.
                const Vector2 step{x == 1 ? size.x : cell.z - cell.x, y == 1 ? size.y : cell.w - cell.y};
                // A border of 0, or a widget smaller than its borders, makes cells with no or
                // negative extent, which are passed over.
                if (step.x > 0 && step.y > 0) {
                    AddTiles(geometry, cell, step, g.u[x], g.v[y], g.u[x + 1], g.v[y + 1], color);
                }
            } else {
                // Types other than Invisible and Tiled stretch one quad over the cell.
                geometry.AddQuad(cell.x, cell.y, cell.z, cell.w, g.u[x], g.v[y], g.u[x + 1], g.v[y + 1], color);
            }
        }
    }
}
