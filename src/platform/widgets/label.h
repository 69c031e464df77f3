#pragma once
#include "platform/draw/font.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/widget.h"

enum class TextAlign : int32_t { Auto, Left, Center, Right };  // Auto: as the pivot
template <>
struct EnumNames<TextAlign> {
    static constexpr std::pair<const char*, TextAlign> names[] = {{"Auto", TextAlign::Auto},
                                                                  {"Left", TextAlign::Left},
                                                                  {"Center", TextAlign::Center},
                                                                  {"Right", TextAlign::Right}};
};
template <>
struct EnumNames<FontFace> {
    static constexpr std::pair<const char*, FontFace> names[] = {
        {"Sans", FontFace::Sans}, {"SansBold", FontFace::SansBold}, {"SerifBold", FontFace::SerifBold}};
};

// Text with mark-up (markup.h). Its size follows the text, and is right directly after setting it.
class Label : public Widget {
public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string text);
    void SetMarkup(bool reads) { Change(m_markup, reads); }  // off: brackets are text

    int32_t FontSize() const { return m_size; }
    void SetFontSize(int32_t size) { Change(m_size, size); }
    void SetFace(FontFace face) { Change(m_face, face); }
    void SetAlign(TextAlign align) { Change(m_align, align); }
    void SetOutline(int32_t width, const Color& color);
    const Color& OutlineColor() const { return m_outlineColor; }
    void SetOutlineColor(const Color& color) { Change(m_outlineColor, color); }
    void SetGradient(const Color& top, const Color& bottom);
    void ClearGradient() { Change(m_hasGradient, false); }
    // Above 0 the text wraps at this width and only the height follows it.
    int32_t WrapWidth() const { return m_wrap; }
    void SetWrapWidth(int32_t width) { Change(m_wrap, width); }
    void SetFitWidth(int32_t width) { Change(m_fit, width); }  // longer lines shrink to it; 0 = never
    void SetFirstLineOffset(int32_t offset) { Change(m_firstLine, offset); }
    void SetSize(int32_t width, int32_t height) override;  // a wrapping label takes the width

    Vector2 PrintedSize() const;  // of the characters themselves
    // Where on its line the character of this number begins, or the last one ends, and the middle of that line; from
    // the object's place.
    float CharacterX(std::size_t index) const;
    float CharacterY(std::size_t index) const;
    // The target of the link at a point of the world, or "".
    std::string LinkAt(const Vector3& worldPoint) const;

    std::shared_ptr<Texture> MainTexture() const override { return Font::GlyphTexture(); }

    std::string m_text;
    int32_t m_size = 28;
    FontFace m_face = FontFace::Sans;
    TextAlign m_align = TextAlign::Auto;
    int32_t m_outline = 0;
    Color m_outlineColor = Color::Hex(0x120B0E);
    bool m_hasGradient = false;
    Color m_gradientTop, m_gradientBottom;
    int32_t m_wrap = 0;
    int32_t m_fit = 0;
    int32_t m_firstLine = 0;
    int32_t m_spacing = 0;  // between lines, beside the font's own
    bool m_markup = true;

protected:
    void OnFill(Geometry& geometry) override;
    void Measure() const override;

private:
    template <class T>
    void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkText();
    }
    void MarkText() {
        m_isMeasured = false;
        MarkSize();
    }
    struct Placed {
        MarkedCharacter mark;
        float x, advance;
        int32_t line;
    };
    struct Line {
        float width = 0;
    };
    float LineStart(const Line& line) const;

    mutable bool m_isMeasured = false;
    mutable MarkedText m_marked;
    mutable std::vector<Placed> m_placed;
    mutable std::vector<Line> m_lines;
    mutable float m_shrink = 1, m_lineHeight = 0, m_printedWidth = 0;
};
