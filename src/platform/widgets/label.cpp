/*
 * Lays text out as placed characters on lines and draws them as quads from the font's glyph
 * texture. Measure does the layout once and keeps it until a setter marks it stale; sizes,
 * character places, links and drawing all start by calling it. Places and line widths are stored
 * at full size, and whoever reads them applies m_shrink and the alignment. A change of alignment
 * or fit width therefore moves or scales the lines without altering where they break.
 */
#include "platform/widgets/label.h"

#include "platform/assets/texture.h"

SCRIPT(Label,
       (m_text, m_size, m_face, m_align, m_outline, m_outlineColor, m_hasGradient, m_gradientTop, m_gradientBottom,
        m_wrap, m_fit, m_firstLine, m_spacing, m_markup),
       ())

namespace {
// From here on, mainly East Asian scripts, which are written without spaces and may break between
// characters.
bool IsWide(char32_t c) { return c >= 0x2E80; }
// These must not begin a line.
bool ClosesOrStops(char32_t c) {
    return std::u32string_view(U"，。、！？；：）》】」』”’…·,.!?;:)]}%％").find(c) != std::u32string_view::npos;
}
// These must not end a line.
bool Opens(char32_t c) { return std::u32string_view(U"（《【「『“‘([{").find(c) != std::u32string_view::npos; }

bool MayBreakBetween(char32_t before, char32_t after) {
    // A run of spaces stays with the word before it, so the new line begins at the next word.
    // Without a space one side must be wide: a break may fall between "好" and "a", but not between
    // "a" and "b", nor before "。".
    if (before == ' ') return after != ' ';
    return (IsWide(before) || IsWide(after)) && !ClosesOrStops(after) && !Opens(before) && after != ' ';
}
}  // namespace

void Label::SetText(std::string text) {
    if (m_text == text) return;
    m_text = std::move(text);
    MarkText();
}

void Label::SetOutline(int32_t width, const Color& color) {
    Change(m_outline, width);
    Change(m_outlineColor, color);
}

void Label::SetGradient(const Color& top, const Color& bottom) {
    Change(m_hasGradient, true);
    Change(m_gradientTop, top);
    Change(m_gradientBottom, bottom);
}

void Label::SetSize(int32_t width, int32_t /*height*/) {
    // Without wrapping the size follows the text, so the given one is ignored.
    if (m_wrap > 0) SetWrapWidth(width);
}

void Label::Measure() const {
    if (m_isMeasured) return;
    m_isMeasured = true;
    if (m_markup) {
        m_marked = ReadMarkup(m_text);
    } else {
        m_marked = {};
        for (std::size_t at = 0; at < m_text.size();)
            m_marked.characters.push_back({NextCodePoint(m_text, at), -1, -1, false});
    }
    m_placed.clear();
    // There is at least one line even for empty text, which CharacterX relies on when it takes the
    // front one.
    m_lines.assign(1, {});
    // The offset applies to the first line alone; later ones begin at 0 or with the word carried
    // over.
    auto x = static_cast<float>(m_firstLine);
    std::size_t lineStart = 0, breakAt = 0;  // breakAt: the first character that may begin a new line
    const auto endLine = [&] {
        m_lines.back().width = x;
        m_lines.emplace_back();
    };
    for (const MarkedCharacter& mark : m_marked.characters) {
        // A line break gets no place of its own, so the character numbers in m_placed don't count
        // it.
        if (mark.character == '\n') {
            endLine();
            x = 0;
            lineStart = breakAt = m_placed.size();
            continue;
        }
        const float advance = Font::Advance(mark.character, m_face, m_size);
        if (m_placed.size() > lineStart && MayBreakBetween(m_placed.back().mark.character, mark.character)) {
            breakAt = m_placed.size();
        }
        // The small tolerance absorbs rounding in the summed advances. Spaces may hang over the
        // edge, and the first character of a line stays even if it is wider than the wrap, or the
        // line would be empty.
        if (m_wrap > 0 && x + advance > static_cast<float>(m_wrap) + 0.01f && mark.character != ' ' &&
            m_placed.size() > lineStart) {
            if (breakAt <= lineStart) breakAt = m_placed.size();  // one long word
            // Everything from breakAt on moves to the new line. With advances of 10 and a wrap of
            // 100, "aaaaaaa bbb" overflows at the third b: shift is 80 and rest 20, the first two
            // b move to 0 and 10, and the third lands at 20.
            const float shift = breakAt < m_placed.size() ? m_placed[breakAt].x : x;
            const float rest = x - shift;
            // endLine records x as the finished line's width, so x has to stand at the break while
            // it runs.
            x = shift;
            endLine();
            for (std::size_t i = breakAt; i < m_placed.size(); ++i) {
                m_placed[i].x -= shift;
                ++m_placed[i].line;
            }
            x = rest;
            lineStart = breakAt;
        }
        m_placed.push_back({mark, x, advance, static_cast<int32_t>(m_lines.size() - 1)});
        x += advance;
    }
    m_lines.back().width = x;

    m_printedWidth = 0;
    for (const Line& line : m_lines) m_printedWidth = std::max(m_printedWidth, line.width);
    const auto fit = static_cast<float>(m_fit);
    // The widest line sets one scale for the whole text, heights included: 300 wide with a fit of
    // 200 gives 2/3.
    m_shrink = m_fit > 0 && m_printedWidth > fit ? fit / m_printedWidth : 1;
    m_lineHeight = Font::LineHeight(m_face, m_size) + static_cast<float>(m_spacing);
    // Taking off 0.01 before rounding up keeps 200.003 from becoming 201. A wrapping label reports
    // its wrap width even if the text is narrower.
    m_width = m_wrap > 0 ? m_wrap : ToInt(std::ceil(m_printedWidth * m_shrink - 0.01f));
    m_height = ToInt(std::ceil(m_lineHeight * m_shrink * static_cast<float>(m_lines.size()) - 0.01f));
}

Vector2 Label::PrintedSize() const {
    Measure();
    // Measure counts one line even for empty text, so without this an empty label would report a
    // line's height.
    if (m_text.empty()) return {};
    return {m_printedWidth * m_shrink, m_lineHeight * m_shrink * static_cast<float>(m_lines.size())};
}

float Label::LineStart(const Line& line) const {
    // Left, Center and Right give 0, 0.5 and 1 of the free space: a centred line of 120 in a width
    // of 200 starts 40 from the left edge.
    const float share = m_align == TextAlign::Auto ? PivotPoint(m_pivot).x : (static_cast<float>(m_align) - 1) * 0.5f;
    return Edges().x + (static_cast<float>(m_width) - line.width * m_shrink) * share;
}

float Label::CharacterX(std::size_t index) const {
    Measure();
    if (m_placed.empty()) return LineStart(m_lines.front());
    // A number past the end gives the right end of the last character, where a caret behind the
    // text belongs.
    const bool isBehind = index >= m_placed.size();
    const Placed& placed = isBehind ? m_placed.back() : m_placed[index];
    return LineStart(m_lines[static_cast<std::size_t>(placed.line)]) +
           (placed.x + (isBehind ? placed.advance : 0)) * m_shrink;
}
float Label::CharacterY(std::size_t index) const {
    Measure();
    const int32_t line = m_placed.empty() ? 0 : m_placed[std::min(index, m_placed.size() - 1)].line;
    return Edges().w - (static_cast<float>(line) + 0.5f) * m_lineHeight * m_shrink;
}

std::string Label::LinkAt(const Vector3& worldPoint) const {
    Measure();
    const Vector3 point = Object().World().Inverse().Point(worldPoint);
    const float top = Edges().w, height = m_lineHeight * m_shrink;
    // Testing character by character lets a link run over several lines without its bounds
    // covering the text beside it.
    for (const Placed& placed : m_placed) {
        if (placed.mark.link < 0) continue;
        const float left = LineStart(m_lines[static_cast<std::size_t>(placed.line)]) + placed.x * m_shrink;
        const float lineTop = top - static_cast<float>(placed.line) * height;
        // One side of each range is open, so a point on the border of two characters belongs to
        // one of them.
        if (point.x >= left && point.x < left + placed.advance * m_shrink && point.y <= lineTop &&
            point.y > lineTop - height) {
            return m_marked.links[static_cast<std::size_t>(placed.mark.link)];
        }
    }
    return {};
}

void Label::OnFill(Geometry& geometry) {
    Measure();
    if (m_placed.empty()) return;
    const float alpha = FinalAlpha(), top = Edges().w;
    const Texture& sheet = *Font::GlyphTexture();
    const auto width = static_cast<float>(sheet.width), height = static_cast<float>(sheet.height);
    std::vector<float> starts;
    for (const Line& line : m_lines) starts.push_back(LineStart(line));

    const auto colorAt = [&](const Placed& placed, float share) {
        // A mark-up colour replaces the label's own. Without one the label's alpha is set to 1
        // here, and transparency comes in through the gradient and FinalAlpha.
        Color color = m_color;
        if (placed.mark.color >= 0)
            color = m_marked.colors[static_cast<std::size_t>(placed.mark.color)];
        else
            color.a = 1;
        if (m_hasGradient) color = color * Lerp(m_gradientTop, m_gradientBottom, share);
        color.a *= alpha;
        return color.To32();
    };
    const auto draw = [&](const Placed& placed, char32_t character, int32_t outline) {
        const Glyph glyph = Font::Find(character, m_face, m_size, outline);
        // Glyphs without pixels, such as a space, need no quad.
        if (glyph.pixels.width <= 0) return;
        const float x = starts[static_cast<std::size_t>(placed.line)] + (placed.x + glyph.left) * m_shrink;
        const float y = top - (static_cast<float>(placed.line) * m_lineHeight + glyph.top) * m_shrink;
        const float right = x + glyph.pixels.width * m_shrink, bottom = y - glyph.pixels.height * m_shrink;
        // Glyph rows count from the top and v from the bottom: on a sheet 100 high, a glyph at 10
        // with height 20 spans v from 0.7 to 0.9.
        const float v0 = 1 - (glyph.pixels.y + glyph.pixels.height) / height, v1 = 1 - glyph.pixels.y / height;
        Color32 upper, lower;
        if (outline > 0) {
            Color color = m_outlineColor;
            color.a *= alpha;
            upper = lower = color.To32();
        } else {
            // The gradient runs over the line's height, not the glyph's, so tall and short letters
            // have the same colour at the same height.
            upper = colorAt(placed, glyph.top / m_lineHeight);
            lower = colorAt(placed, (glyph.top + glyph.pixels.height) / m_lineHeight);
        }
        geometry.AddQuad(x, bottom, right, y, glyph.pixels.x / width, v0, (glyph.pixels.x + glyph.pixels.width) / width,
                         v1, lower);
        if (upper == lower) return;
        // AddQuad takes one colour for all corners. The quad's four are the last in the array, and
        // its second and third, the upper ones, are recoloured, which depends on AddQuad's corner
        // order.
        const std::size_t last = geometry.colors.size();
        geometry.colors[last - 3] = geometry.colors[last - 2] = upper;
    };
    // All outlines go in before the first fill, so the outline of one letter doesn't cover its
    // neighbour.
    if (m_outline > 0) {
        for (const Placed& placed : m_placed) draw(placed, placed.mark.character, m_outline);
    }
    for (const Placed& placed : m_placed) draw(placed, placed.mark.character, 0);

    // A line is a full block's middle, stretched.
    for (const Placed& placed : m_placed) {
        if (!placed.mark.isUnderlined) continue;
        const Rect block = Font::Find(0x2588, m_face, m_size).pixels;
        const float u = (block.x + block.width * 0.5f) / width, v = 1 - (block.y + block.height * 0.5f) / height;
        const float x = starts[static_cast<std::size_t>(placed.line)] + placed.x * m_shrink;
        const float size = static_cast<float>(m_size) * m_shrink;
        const float y = top - static_cast<float>(placed.line) * m_lineHeight * m_shrink - size * 1.2f;
        // The thickness follows the size but is at least 1: 28 gives 1.68, while 10 would give 0.6
        // and gets 1. Each piece spans the full advance, so the pieces join up, across spaces too.
        geometry.AddQuad(x, y - std::max(1.0f, size * 0.06f), x + placed.advance * m_shrink, y, u, v, u, v,
                         colorAt(placed, 1));
    }
}
