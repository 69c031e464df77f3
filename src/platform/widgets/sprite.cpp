/*
 * Supplies pictures for the drawing in UISpriteBase. Sprite finds a name in its own atlas or else
 * in the main one and turns pixels and border into the two texture rectangles that Fill takes;
 * TextureWidget passes a part of a whole texture, loaded when first asked for. SpriteAnimation
 * steps through numbered names by calling SetSprite.
 */
#include "platform/widgets/sprite.h"

#include "platform/objects/clock.h"

SCRIPT(Sprite, (m_sprite, m_gray, m_atlas), ())
SCRIPT(SpriteAnimation, (prefix, fps), ())
SCRIPT(TextureWidget, (m_picture, m_texture, m_part, m_gray), ())

// ---- A picture of an atlas

void Sprite::SetSprite(std::string_view name) {
    if (m_sprite == name) return;
    m_sprite = name;
    MarkChanged();
}
void Sprite::SetAtlas(std::shared_ptr<Atlas> atlas) {
    m_atlas = std::move(atlas);
    MarkChanged();
}
void Sprite::SetGray(bool gray) {
    if (m_gray == gray) return;
    m_gray = gray;
    MarkChanged();
}

namespace {
Atlas& Main() {
    // Fetched once and never destroyed, so widgets that die late, among the statics, can't find it
    // gone.
    static const std::shared_ptr<Atlas>& main = *new std::shared_ptr<Atlas>(MainAtlas());
    return *main;
}
}  // namespace

const AtlasSprite* Sprite::Picture() const { return (m_atlas ? *m_atlas : Main()).Find(m_sprite); }

void Sprite::UsePictureSize() {
    const AtlasSprite* picture = Picture();
    if (!picture) return;
    // The empty rim around a picture counts towards its size: 60 pixels with 2 on either side give
    // 64 at a pixel size of 1.
    const Vector4& rim = picture->padding;
    SetSize(ToInt(std::round((picture->pixels.width + rim.x + rim.z) * PixelSize())),
            ToInt(std::round((picture->pixels.height + rim.y + rim.w) * PixelSize())));
}

Vector4 Sprite::Border() const { return (m_atlas ? *m_atlas : Main()).Border(m_sprite); }

std::shared_ptr<Texture> Sprite::MainTexture() const {
    const AtlasSprite* picture = Picture();
    return picture ? picture->texture : nullptr;
}

Vector4 Sprite::DrawingEdges() const {
    Vector4 edges = Edges();
    const AtlasSprite* picture = Picture();
    if (!picture || picture->padding == Vector4{}) return edges;
    const Vector4& rim = picture->padding;
    float x = PixelSize(), y = x;
    if (GetType() != Type::Sliced && GetType() != Type::Tiled) {  // the rim stretches with the picture
        // A picture 90 wide with rims of 5 drawn over 200 has a scale of 2, so each side moves in
        // by 10. Sliced and tiled ones keep the rim at pixel size.
        x = (edges.z - edges.x) / (picture->pixels.width + rim.x + rim.z);
        y = (edges.w - edges.y) / (picture->pixels.height + rim.y + rim.w);
    }
    return {edges.x + rim.x * x, edges.y + rim.y * y, edges.z - rim.z * x, edges.w - rim.w * y};
}

void Sprite::OnFill(Geometry& geometry) {
    const AtlasSprite* picture = Picture();
    if (!picture || !picture->texture) return;
    const auto width = static_cast<float>(picture->texture->width);
    const auto height = static_cast<float>(picture->texture->height);
    const Rect& at = picture->pixels;
    const Vector4& border = picture->border;
    // Pixels count from the top and texture coordinates from the bottom: a picture at y = 0 and 64
    // high in a texture of 256 begins at 0.75.
    const Rect outer{at.x / width, 1 - (at.y + at.height) / height, at.width / width, at.height / height};
    const Rect inner{outer.x + border.x / width, outer.y + border.y / height,
                     outer.width - (border.x + border.z) / width, outer.height - (border.y + border.w) / height};
    Fill(geometry, outer, inner);
}

void SpriteAnimation::SetPrefix(std::string name) {
    if (prefix == name) return;
    prefix = std::move(name);
    m_index = 0;
    m_time = 0;
}

void SpriteAnimation::Frame() {
    m_time += Clock::Delta();
    if (fps <= 0 || m_time < 1 / static_cast<float>(fps)) return;
    // The remainder is kept, but whole intervals are lost: at 10 fps, 0.25 s brings one step and
    // leaves 0.05 s.
    m_time = std::fmod(m_time, 1 / static_cast<float>(fps));
    Sprite* sprite = Object().Get<Sprite>();
    if (!sprite || prefix.empty()) return;
    sprite->SetSprite(prefix + ToText(++m_index));
    const AtlasSprite* picture = sprite->Picture();
    // The end of the row shows only by a missing or placeholder picture. Going back to 1 in the
    // same call keeps that gap from being seen.
    if (m_index > 1 && (!picture || picture->isPlaceholder)) {  // one past the last
        m_index = 1;
        sprite->SetSprite(prefix + "1");
    }
}

// ---- A whole texture

void TextureWidget::SetTexture(std::shared_ptr<Texture> texture) {
    // The path must go too, or MainTexture would load it again after a null texture.
    m_picture.clear();
    m_texture = std::move(texture);
    MarkChanged();
}
void TextureWidget::SetPicture(std::string_view path) {
    if (m_picture == path) return;
    m_picture = path;
    m_texture = nullptr;
    MarkChanged();
}
void TextureWidget::SetGray(bool gray) {
    if (m_gray == gray) return;
    m_gray = gray;
    MarkChanged();
}
void TextureWidget::SetPart(const Rect& uv) {
    const Vector4 part{uv.x, uv.y, uv.width, uv.height};
    if (m_part == part) return;
    m_part = part;
    MarkChanged();
}

std::shared_ptr<Texture> TextureWidget::MainTexture() const {
    // Asked for on first need and then kept, which is why m_texture is mutable. A load that gives
    // null is tried again at the next call.
    if (!m_texture && !m_picture.empty()) m_texture = AssetStore::Get().Load<Texture>(m_picture);
    return m_texture;
}

void TextureWidget::UsePictureSize() {
    if (const auto texture = MainTexture()) SetSize(texture->width, texture->height);
}

void TextureWidget::OnFill(Geometry& geometry) {
    // Outer and inner are the same, so no border is taken from the part.
    const Rect part{m_part.x, m_part.y, m_part.z, m_part.w};
    if (MainTexture()) Fill(geometry, part, part);
}
