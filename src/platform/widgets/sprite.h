#pragma once
#include "platform/assets/texture.h"
#include "platform/widgets/sprite_base.h"

// A picture of an atlas, by name; "" draws nothing but still takes touches.
class Sprite : public UISpriteBase {
public:
    const std::string& SpriteName() const { return m_sprite; }
    void SetSprite(std::string_view name);
    const std::shared_ptr<Atlas>& GetAtlas() const { return m_atlas; }  // none = the main one
    void SetAtlas(std::shared_ptr<Atlas> atlas);
    // The picture in its atlas, with its size and padding; null when there is none.
    const AtlasSprite* Picture() const;
    void UsePictureSize();
    bool IsGray() const { return m_gray; }
    void SetGray(bool gray);

    Vector4 Border() const override;
    Vector4 DrawingEdges() const override;
    std::shared_ptr<Texture> MainTexture() const override;
    UiShader Shader() const override { return m_gray ? UiShader::Gray : UISpriteBase::Shader(); }

    std::string m_sprite;
    bool m_gray = false;
    std::shared_ptr<Atlas> m_atlas;

protected:
    void OnFill(Geometry& geometry) override;
};

// Shows name1, name2, … of its sprite in turn.
class SpriteAnimation : public Component {
public:
    void SetPrefix(std::string prefix);
    void Frame() override;

    std::string prefix;
    int32_t fps = 10;

private:
    float m_time = 0;
    int32_t m_index = 0;
};

// A whole texture, also a downloaded one.
class TextureWidget : public UISpriteBase {
public:
    void SetTexture(std::shared_ptr<Texture> texture);  // none clears it
    void SetPicture(std::string_view path);             // "Texture/Loading1"
    void UsePictureSize();
    void SetGray(bool gray);
    void SetPart(const Rect& uv);  // of the texture, from its lower left

    std::shared_ptr<Texture> MainTexture() const override;
    UiShader Shader() const override { return m_gray ? UiShader::Gray : UISpriteBase::Shader(); }

    std::string m_picture;
    mutable std::shared_ptr<Texture> m_texture;
    Vector4 m_part{0, 0, 1, 1};  // left, bottom, width, height
    bool m_gray = false;

protected:
    void OnFill(Geometry& geometry) override;
};
