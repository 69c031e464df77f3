/*
 * Keeps the settings of a sprite widget and the routines that turn them into quads in a Geometry.
 * The fill routines take only the Geometry: edges, colour and settings come from the widget, and
 * the UVs from mOuterUV and mInnerUV, which Fill leaves behind. A routine run on its own therefore
 * needs a Fill before it. Some fields serve several types with different meanings, so a setter for
 * one type can change how another looks.
 */
#pragma once
#include "platform/widgets/widget.h"

// Draws a picture in one of thirteen ways: given the widget's rectangle and the picture's outer and inner UV rectangle
// it appends the quads. Its children say which picture.
class UISpriteBase : public Widget {
public:
    enum class Type : int32_t {
        Simple,
        Sliced,
        Tiled,
        Filled,
        Advanced,
        Alphaed,
        Mirrored,
        Cuted,
        SlicedAlphaed,
        Polygon,
        Quarter,
        Half,
        Round
    };
    // With a border, SliceFilledFill narrows the picture for Horizontal and Vertical only and
    // draws it whole for a radial direction.
    enum class FillDirection : int32_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };
    enum class AdvancedType : int32_t { Invisible, Sliced, Tiled };
    enum class Flip : int32_t { Nothing, Horizontally, Vertically, Both };

    virtual Type GetType() const { return mType; }
    virtual void SetType(Type type);
    Flip GetFlip() const { return mFlip; }
    void SetFlip(Flip flip);
    FillDirection GetFillDirection() const { return mFillDirection; }
    void SetFillDirection(FillDirection direction);
    float FillAmount() const { return mFillAmount; }
    // NaN ends as 0, like a negative amount. The range is kept by this setter alone, so a direct
    // write to mFillAmount skips it.
    void SetFillAmount(float amount);  // held between 0 and 1
    bool Invert() const { return mInvert; }
    void SetInvert(bool invert);

    // These raise no flag: call MarkChanged when the new values must show at once.
    bool SlicedAlphaSide() const { return mSlicedAlphaSide; }
    void SetSlicedAlphaSide(bool side) { mSlicedAlphaSide = side; }
    bool SlicedFilled() const { return mSlicedFilled; }
    void SetSlicedFilled(bool filled) { mSlicedFilled = filled; }
    int32_t PolygonWidth() const { return ToInt(mTiledOffset.x); }
    // The width lives in mTiledOffset.x, so setting it also changes the column step of Mirrored
    // and the length at which a horizontal marker appears.
    void SetPolygonWidth(int32_t width) { mTiledOffset.x = static_cast<float>(width); }
    // Shares of each half that stay visible, kept in the corner alphas: CutedFill reads left from
    // mLeftBottomAlpha, top from mLeftTopAlpha, right from mRightTopAlpha and bottom from
    // mRightBottomAlpha.
    void SetCutData(float left, float top, float right, float bottom);

    int32_t MinWidth() const override;
    int32_t MinHeight() const override;
    virtual Vector4 Border() const { return {}; }  // left, bottom, right, top in pixels
    bool HasBorder() const { return Border() != Vector4{}; }
    virtual bool PremultipliedAlpha() const { return false; }
    virtual float PixelSize() const { return 1; }

    Type mType = Type::Simple;
    FillDirection mFillDirection = FillDirection::Radial360;
    float mFillAmount = 1;
    bool mInvert = false;
    Flip mFlip = Flip::Nothing;
    AdvancedType centerType = AdvancedType::Sliced, leftType = AdvancedType::Sliced, rightType = AdvancedType::Sliced,
                 bottomType = AdvancedType::Sliced, topType = AdvancedType::Sliced;
    float mLeftBottomAlpha = 1, mLeftTopAlpha = 1, mRightTopAlpha = 1, mRightBottomAlpha = 1;
    // With SlicedAlphaed, true fades by the left, centre and right alphas below instead of the
    // four corner alphas.
    bool mSlicedAlphaSide = false;
    float mSlicedLeftAlpha = 1, mSlicedCenterAlpha = 1, mSlicedRightAlpha = 1;
    Vector2 mTiledOffset;
    bool mSlicedFilled = false;
    Ref<SceneObject> mTranSlider;  // a marker on the edge of a horizontal or vertical fill

protected:
    // A type value outside the enum appends nothing.
    void Fill(Geometry& geometry, const Rect& outer, const Rect& inner);
    void AlphaedFill(Geometry& geometry);
    void CutedFill(Geometry& geometry);
    void SlicedAlphaedFill(Geometry& geometry);
    void SlicedAlphaedSideFill(Geometry& geometry);
    void MirroredFill(Geometry& geometry);
    void PolygonedFill(Geometry& geometry);
    void QuarterFill(Geometry& geometry);
    void HalfFill(Geometry& geometry);
    void RoundFill(Geometry& geometry);
    void SliceFilledFill(Geometry& geometry);  // for subclasses: no type selects it
    void RefreshSlider();                      // moves the marker

    Rect mInnerUV, mOuterUV;  // of the last fill

private:
    // Cell i lies between lines i and i + 1. Edges from -50 to 50 with a left border of 10 and a
    // right one of 20 give x = -50, -40, 30, 50.
    struct Grid {  // four columns and rows of positions with their UVs
        float x[4], y[4], u[4], v[4];
    };
    void SimpleFill(Geometry& geometry);
    void SlicedFill(Geometry& geometry);
    void TiledFill(Geometry& geometry);
    void FilledFill(Geometry& geometry);
    void AdvancedFill(Geometry& geometry);
    Grid SlicedGrid() const;
    Vector4 ScaledBorder() const;
    Vector2 TileSize() const;  // 0 without a texture
    Vector4 DrawingUVs() const;
    Color32 DrawingColor() const { return ModeColor(1); }
    // The factor multiplies the widget's alpha; with premultiplied alpha the result scales red,
    // green and blue too. Colour (1, 0.5, 0.25, 0.5) with factor 0.4 has alpha 0.2 and gives 51,
    // 25, 12, 51.
    Color32 ModeColor(float factor) const;
};
template <>
struct EnumNames<UISpriteBase::Type> {
    using T = UISpriteBase::Type;
    // Nothing ties this table to its enum: a new enumerator compiles without a name here, so add
    // both together.
    static constexpr std::pair<const char*, T> names[] = {
        {"Simple", T::Simple},     {"Sliced", T::Sliced},     {"Tiled", T::Tiled},
        {"Filled", T::Filled},     {"Advanced", T::Advanced}, {"Alphaed", T::Alphaed},
        {"Mirrored", T::Mirrored}, {"Cuted", T::Cuted},       {"SlicedAlphaed", T::SlicedAlphaed},
        {"Polygon", T::Polygon},   {"Quarter", T::Quarter},   {"Half", T::Half},
        {"Round", T::Round}};
};
template <>
struct EnumNames<UISpriteBase::FillDirection> {
    using T = UISpriteBase::FillDirection;
    static constexpr std::pair<const char*, T> names[] = {{"Horizontal", T::Horizontal},
                                                          {"Vertical", T::Vertical},
                                                          {"Radial90", T::Radial90},
                                                          {"Radial180", T::Radial180},
                                                          {"Radial360", T::Radial360}};
};
template <>
struct EnumNames<UISpriteBase::Flip> {
    using T = UISpriteBase::Flip;
    static constexpr std::pair<const char*, T> names[] = {
        {"Nothing", T::Nothing}, {"Horizontally", T::Horizontally}, {"Vertically", T::Vertically}, {"Both", T::Both}};
};
template <>
struct EnumNames<UISpriteBase::AdvancedType> {
    using T = UISpriteBase::AdvancedType;
    static constexpr std::pair<const char*, T> names[] = {
        {"Invisible", T::Invisible}, {"Sliced", T::Sliced}, {"Tiled", T::Tiled}};
};
