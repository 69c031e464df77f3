/*
 * Turns the names of sprites into pictures on a shared sheet, drawn at the screen's density when
 * they are first asked for. A name is resolved through a table to a picture, a tint and borders;
 * then a badge, a part, a portrait or an icon is tried, and a plate with the name stands in when
 * none fits. A finished sprite is kept with the version of its sheet: when a new sheet takes over,
 * its pixels are carried across or drawn again. Names can also be queued, so that a frame hook
 * draws them before a window needs them.
 */
#include <SDL_image.h>

#include <deque>

#include "platform/assets/prepare.h"
#include "platform/assets/sheet.h"
#include "platform/device/files.h"
#include "platform/draw/font.h"
#include "platform/objects/loop.h"

namespace {

// Hex digits without "#", because they go into SVG attributes behind a "#" as well as through
// ToColor.
constexpr char kPaper[] = "F5ECDC", kOutline[] = "120B0E";
constexpr int32_t kIconSize = 96;  // units
constexpr float kPortraitSize = 128;

// A drawing whose pictures can be made in any size.
struct Drawing {
    std::string svg;  // what stands between <svg> and </svg>
    // The view box in the drawing's own measure. An icon starts below zero to make room for its
    // outline.
    float left = 0, top = 0, width = 0, height = 0;
};

// The icon set's file, and where in it each icon's drawing stands.
class IconSet {
public:
    // Names and bodies are kept as views into m_text, so the text must not change once the map is
    // filled, and the object must not be copied or moved.
    IconSet() {
        const std::string file = Files::ProjectFolder() + "/node_modules/@iconify-json/game-icons/icons.json";
        auto text = Files::Read(file);
        if (!text) {
            PlatformLog(LogKind::Warning, file + ": absent, icons show their names (./run installs it)");
            return;
        }
        m_text = std::move(*text);
        // Six megabytes of "name": {"body": "…"}: a search finds the places some hundred times faster than a parser.
        constexpr std::string_view kBody = "\"body\"";
        // Taken from the member after the move, not from the local text that is about to go.
        const std::string_view all = m_text;
        for (std::size_t at = all.find(kBody); at != all.npos; at = all.find(kBody, at)) {
            // Goes backwards from "body" to the brace of its object, then to the quote that closes
            // the name before it. In "axe": {"body": "…"} that is the quote after axe.
            const std::size_t end = all.rfind('"', all.rfind('{', at));
            // With end at 0, end - 1 would wrap round and search from the very end of the text.
            const std::size_t begin = end == all.npos || end == 0 ? all.npos : all.rfind('"', end - 1);
            const std::size_t open = all.find('"', at + kBody.size());
            if (begin == all.npos || open == all.npos) break;
            // An escaped character counts as two, so that \" inside a drawing doesn't end it. The
            // step of two can pass the end of the text, therefore the test below is >= and not ==.
            std::size_t close = open + 1;
            while (close < all.size() && all[close] != '"') close += all[close] == '\\' ? 2 : 1;
            if (close >= all.size()) break;
            m_bodies[all.substr(begin + 1, end - begin - 1)] = all.substr(open + 1, close - open - 1);
            // Goes on behind this body, so its content is never searched for the next one.
            at = close;
        }
    }
    // The bodies are still raw JSON; the escaped quotes are the one thing undone here. An unknown
    // icon gives an empty string, which DrawPicture takes as "no such icon".
    std::string Body(std::string_view icon) const {
        const auto found = m_bodies.find(icon);
        return found == m_bodies.end() ? std::string() : Replace(found->second, "\\\"", "\"");
    }

private:
    std::string m_text;
    std::unordered_map<std::string_view, std::string_view> m_bodies;
};

// The space before the name keeps "width" from being found in "stroke-width". It makes up the 3
// together with the equals sign and the opening quote. A missing attribute counts as 0.
float ReadAttribute(std::string_view tag, std::string_view name) {
    const std::size_t at = tag.find(" " + std::string(name) + "=\"");
    if (at == tag.npos) return 0;
    const std::size_t begin = at + name.size() + 3;
    return ReadFloat(tag.substr(begin, tag.find('"', begin) - begin)).value_or(0);
}

// The size comes from width and height of the <svg> tag, and a drawing that lacks either is
// refused. Its viewBox is not read: the content has to be drawn from 0,0 to that width and height.
std::optional<Drawing> ReadDrawing(const std::string& file) {
    const auto text = Files::Read(file);
    if (!text) return std::nullopt;
    const std::size_t open = text->find("<svg"), close = text->rfind("</svg>");
    const std::size_t inside = open == text->npos ? open : text->find('>', open);
    if (inside == text->npos || close == text->npos || close < inside) return std::nullopt;
    const std::string_view tag = std::string_view(*text).substr(open, inside - open);
    Drawing drawing{text->substr(inside + 1, close - inside - 1), 0, 0, ReadAttribute(tag, "width"),
                    ReadAttribute(tag, "height")};
    if (drawing.width <= 0 || drawing.height <= 0) return std::nullopt;
    return drawing;
}

// The copy gives strtoul the closing zero that a view need not have. Text that doesn't start with
// a hex number becomes 0.
Color ToColor(std::string_view hex) {
    return Color::Hex(static_cast<uint32_t>(std::strtoul(std::string(hex).c_str(), nullptr, 16)));
}

// The icon's white shape with a dark outline, tinted from a light to the full colour.
Drawing IconDrawing(const std::string& body, std::string_view tint) {
    // 2 * 512 / 96 is about 10.7. The stroke below is twice as wide, since half of it falls inside
    // the shape, and the view box grows by one edge on every side: 512 becomes about 533.3.
    constexpr float kEdge = 2 * 512.0f / kIconSize;  // two units in the icons' own measure
    const Color full = ToColor(tint);
    const Color32 light = Lerp(full, Color{}, 0.72f).To32();
    char lightHex[8];
    std::snprintf(lightHex, sizeof lightHex, "%02X%02X%02X", light.r, light.g, light.b);
    // The same shape in the dark colour, put before the tinted one. What comes later in an SVG
    // covers what came before, so only the outer half of the stroke remains to be seen.
    const std::string edge = Replace(
        body, "fill=\"currentColor\"",
        Format("fill=\"#{0}\" stroke=\"#{0}\" stroke-width=\"{1}\" stroke-linejoin=\"round\"", kOutline, kEdge * 2));
    // userSpaceOnUse runs one gradient over the whole height of 512. Without it the gradient would
    // start anew in every path of the icon.
    return {
        Format("<defs><linearGradient id=\"t\" x1=\"0\" y1=\"0\" x2=\"0\" y2=\"512\" gradientUnits=\"userSpaceOnUse\">"
               "<stop offset=\"0.1\" stop-color=\"#{0}\"/><stop offset=\"0.85\" stop-color=\"#{1}\"/>"
               "</linearGradient></defs>",
               lightHex, tint) +
            edge + Replace(body, "currentColor", "url(#t)"),
        -kEdge, -kEdge, 512 + 2 * kEdge, 512 + 2 * kEdge};
}

// A name that the game asks for: which picture shows it. "=世界" is a badge with that word.
struct Line {
    std::string picture, tint;
    Vector4 border;
};

class PartsAtlas final : public Atlas {
public:
    // Reads the table: name, picture, tint and border, parted by tabs. The first line is a heading
    // and is skipped.
    PartsAtlas() : m_folder(Files::ProjectFolder() + "/data/parts/") {
        const std::string file = m_folder + "sprites.tsv";
        const std::vector<std::string> lines = Split(Files::Read(file).value_or(""), '\n');
        if (lines.size() < 2) PlatformLog(LogKind::Error, file + ": absent or empty");
        for (std::size_t i = 1; i < lines.size(); ++i) {
            if (Trim(lines[i]).empty()) continue;
            std::vector<std::string> cells = Split(lines[i], '\t');
            // A row may end early; the cells it leaves out become empty.
            cells.resize(4);
            Line line{cells[1], cells[2], {}};
            const std::vector<std::string> sides = Split(cells[3], ',');
            // The last number given stands for the sides that follow: "48" means 48 on all four,
            // "14,14,20" means 14, 14, 20, 20.
            const auto side = [&](std::size_t at) {
                return ReadFloat(sides[std::min(at, sides.size() - 1)]).value_or(0);
            };
            if (!cells[3].empty()) line.border = {side(0), side(1), side(2), side(3)};
            // The first row of a name stays, a later one only leaves this warning. i counts from
            // 0, the lines of a file from 1.
            if (!m_lines.emplace(cells[0], line).second) {
                PlatformLog(LogKind::Warning, Format("{0}:{1}: \"{2}\" stands there twice", file, i + 1, cells[0]));
            }
        }
    }

    // The pointer stays good as long as the atlas, but its place and texture are only brought up
    // to date by asking again. Callers that keep a sprite must therefore come back here after a
    // change of sheet. Blank names give null, unknown ones a placeholder.
    const AtlasSprite* Find(std::string_view name) override {
        if (name.empty() || name == " ") return nullptr;
        // Stores the new density and compares the old one in a single step, so the textures are
        // let go once for each change.
        if (std::exchange(m_density, Sheet::Density()) != Sheet::Density()) LetGo();
        auto found = m_sprites.find(name);
        // A new entry has version 0, which must never be a version of the sheet, or the entry
        // would be returned undrawn.
        if (found == m_sprites.end()) found = m_sprites.emplace(std::string(name), Entry{}).first;
        auto& [sprite, version] = found->second;
        if (version == Sheet::Version()) return &sprite;
        // Drawing is the dear way and comes only when the sheet can't keep the old pixels.
        if (!Sheet::Keep(sprite.pixels, version)) {
            sprite.name = name;
            Draw(sprite);
            // Read after drawing, because adding the picture may itself begin a new sheet. The
            // texture below is taken last for the same reason.
            version = Sheet::Version();
        }
        sprite.texture = Sheet::Current();
        return &sprite;
    }

    // Answers from the table without drawing anything. For a picture that can't be drawn it still
    // gives the listed border, while the placeholder that Find returns has none.
    Vector4 Border(std::string_view name) const override { return Meant(name).border; }

    // False for one that is there.
    bool Prepare(const std::string& name) {
        const auto found = m_sprites.find(name);
        // A sprite from an older sheet goes through Find and counts as work, even if its pixels
        // are merely carried over. A blank name gives null there and counts as none.
        if (found != m_sprites.end() && found->second.version == Sheet::Version()) return false;
        return Find(name) != nullptr;
    }

private:
    struct Entry {
        AtlasSprite sprite;
        uint32_t version = 0;  // of the sheet that it lies in
    };

    // Pictures that nobody asks for again would hold the sheets of the last resolution.
    void LetGo() {
        // Only the textures go, the entries stay. A sprite pointer held elsewhere has none either
        // until its name has gone through Find again.
        for (auto& [name, entry] : m_sprites) entry.sprite.texture = nullptr;
    }

    // Splits "picture#tint" and fills in from the table what the name leaves open. A tint in the
    // name goes before the one in the row; an empty picture cell means that the picture is called
    // like the sprite.
    Line Meant(std::string_view name) const {
        const std::vector<std::string> pieces = Split(name, '#');
        Line meant{pieces[0], pieces.size() > 1 ? pieces[1] : "", {}};
        if (const auto line = m_lines.find(meant.picture); line != m_lines.end()) {
            if (!line->second.picture.empty()) meant.picture = line->second.picture;
            if (meant.tint.empty()) meant.tint = line->second.tint;
            meant.border = line->second.border;
        }
        if (meant.border == Vector4{}) {  // an alias has the borders of its part
            // Looks up the row of the picture that the alias led to, for its border alone. Its own
            // picture and tint are not followed, so an alias reaches one step far.
            if (const auto line = m_lines.find(meant.picture); line != m_lines.end())
                meant.border = line->second.border;
        }
        return meant;
    }

    // Needs sprite.name to be set. The border is filled in first because the placeholder clears it
    // again.
    void Draw(AtlasSprite& sprite) {
        const auto [picture, tint, border] = Meant(sprite.name);
        sprite.border = border;
        if (!DrawPicture(sprite, picture, tint)) DrawPlaceholder(sprite);
    }

    // The order decides when several sources know a name: badge, part, portrait, own icon, icon
    // set. False makes Draw fall back to the placeholder.
    bool DrawPicture(AtlasSprite& sprite, const std::string& picture, const std::string& tint) const {
        if (picture.starts_with('=')) {
            DrawBadge(sprite, std::string_view(picture).substr(1), ToColor(tint.empty() ? kPaper : tint));
            return true;
        }
        // A name with a slash or a dot is not looked for on disk, so "../parts/win" doesn't reach
        // win.svg. It can still be looked up in the icon set, which is only a map.
        const bool isFileName = picture.find_first_of("/.") == picture.npos;
        if (const auto part = isFileName ? ReadDrawing(m_folder + picture + ".svg") : std::nullopt) {
            // Parts are measured in units, so their scale is 1. White leaves their colours as
            // drawn.
            return Rasterise(sprite, *part, 1, ToColor(tint.empty() ? "FFFFFF" : tint));
        }
        const std::string portrait = m_folder + "portraits/" + picture + ".png";
        if (const auto bytes = isFileName ? Files::Read(portrait) : std::nullopt) {
            // A portrait that can't be read ends the search here, the icons are not tried after
            // it. Tints don't touch portraits.
            return DrawPortrait(sprite, ReadPicture(portrait, *bytes));
        }
        // The large file is read when the first name gets this far, and only once.
        static const IconSet icons;
        // Only the content of an own icon is used, not its size: it has to be drawn in the 512
        // square of the set.
        const auto own = isFileName ? ReadDrawing(m_folder + "icons/" + picture + ".svg") : std::nullopt;
        const std::string body = own ? own->svg : icons.Body(picture);
        if (body.empty()) return false;
        const Drawing icon = IconDrawing(body, tint.empty() ? kPaper : tint);
        // 96 / 533.3 is about 0.18, which makes the icon 96 units wide with its outline included.
        // The tint is already in the gradient, so none is passed on.
        return Rasterise(sprite, icon, kIconSize / icon.width, {});
    }

    // Draws at the final size in pixels instead of stretching a finished picture: 128 units at a
    // density of 1.5 become 192 pixels. Very thin drawings keep at least one pixel.
    static bool Rasterise(AtlasSprite& sprite, const Drawing& drawing, float scale, const Color& tint) {
        const float density = Sheet::Density();
        const int width = std::max(1, static_cast<int>(std::lround(drawing.width * scale * density)));
        const int height = std::max(1, static_cast<int>(std::lround(drawing.height * scale * density)));
        // Width and height are rounded each for itself, so their ratio can be slightly off. "none"
        // stretches the drawing over that, where otherwise a bare strip could remain.
        const std::string svg =
            Format(
                "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0}\" height=\"{1}\" viewBox=\"{2} {3} {4} {5}\" "
                "preserveAspectRatio=\"none\">",
                width, height, drawing.left, drawing.top, drawing.width, drawing.height) +
            drawing.svg + "</svg>";
        // The reader looks straight into svg, which has to live until it is closed. The zeros take
        // the size from the SVG's own width and height.
        SDL_RWops* reader = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
        SDL_Surface* drawn = IMG_LoadSizedSVG_RW(reader, 0, 0);
        SDL_RWclose(reader);
        // RGBA32 means the bytes r, g, b, a in this order on every machine, which the cast to
        // Color32 below relies on.
        SDL_Surface* picture = drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
        SDL_FreeSurface(drawn);
        if (!picture) {
            PlatformLog(LogKind::Error, Format("sprite {0}: can't be drawn: {1}", sprite.name, IMG_GetError()));
            return false;
        }
        // Rows of whole pixels follow each other without a gap.
        const std::span pixels(static_cast<Color32*>(picture->pixels),
                               static_cast<std::size_t>(picture->w) * picture->h);
        // Multiplies the colours and leaves alpha alone. Fractions are cut off: 255 by 0.5 gives
        // 127.
        if (tint != Color{}) {
            for (Color32& pixel : pixels) {
                const auto times = [](uint8_t part, float by) {
                    return static_cast<uint8_t>(static_cast<float>(part) * by);
                };
                pixel = {times(pixel.r, tint.r), times(pixel.g, tint.g), times(pixel.b, tint.b), pixel.a};
            }
        }
        sprite.pixels = Sheet::Add(picture->w, picture->h, pixels.data(), Sheet::Rim::Repeat);
        SDL_FreeSurface(picture);
        return true;
    }

    // A small canvas, measured in units.
    struct Canvas {
        Canvas(float width_, float height_)
            : width(std::max(1, Pixel(width_))),
              height(std::max(1, Pixel(height_))),
              pixels(static_cast<std::size_t>(width) * height) {}
        static int Pixel(float units) { return static_cast<int>(std::lround(units * Sheet::Density())); }

        // Blends a glyph into the canvas, with its alpha on the sheet as the weight. It reads from
        // the current sheet, so a glyph has to be written right after Font::Find, before something
        // else can begin a new sheet.
        void Write(const Glyph& glyph, float x, float y, const Color& color) {
            const Texture& sheet = *Sheet::Current();
            const int left = Pixel(x + glyph.left), top = Pixel(y + glyph.top);
            for (int row = 0; row < Pixel(glyph.pixels.height); ++row) {
                for (int column = 0; column < Pixel(glyph.pixels.width); ++column) {
                    const int toX = left + column, toY = top + row;
                    // What sticks out of the canvas is dropped pixel by pixel.
                    if (toX < 0 || toY < 0 || toX >= width || toY >= height) continue;
                    // Glyph places are in units and turned into pixels here; a row of the sheet is
                    // Columns() pixels long.
                    const std::size_t from = static_cast<std::size_t>(Pixel(glyph.pixels.y) + row) * sheet.Columns() +
                                             Pixel(glyph.pixels.x) + column;
                    Color32& to = pixels[toY * width + toX];
                    const Color below{to.r / 255.0f, to.g / 255.0f, to.b / 255.0f, to.a / 255.0f};
                    to = Lerp(below, color, static_cast<float>(sheet.pixels[from].a) / 255).To32();
                }
            }
        }
        void PutInto(AtlasSprite& sprite) const {
            sprite.pixels = Sheet::Add(width, height, pixels.data(), Sheet::Rim::Repeat);
        }

        // Must stand before pixels: members are initialised in this order, and the vector's size
        // is made from these two.
        int width, height;
        std::vector<Color32> pixels;
    };

    // A figure's head on a dark disc, for the round frames.
    static bool DrawPortrait(AtlasSprite& sprite, const std::shared_ptr<Texture>& picture) {
        // Null stands for a file that couldn't be read.
        if (!picture) return false;
        Canvas canvas(kPortraitSize, kPortraitSize);
        const auto side = static_cast<float>(canvas.width);
        // Pixels of the picture for one of the canvas. The width sets it for both directions, so a
        // taller picture loses its lower part.
        const float step = static_cast<float>(picture->width) / side;
        for (int y = 0; y < canvas.height; ++y) {
            for (int x = 0; x < canvas.width; ++x) {
                // The mean of all pixels that fall on this one.
                float sum[4] = {}, count = 0;
                // The first picture pixel that belongs to a canvas pixel. With a step of 2, pixel
                // 3 takes 6 and 7. With 0.5, from(2) and from(3) are both 1, and the + 1 in the
                // loops still gives pixel 2 one to read.
                const auto from = [&](int at) { return static_cast<int>(static_cast<float>(at) * step); };
                for (int fromY = from(y); fromY < std::min(std::max(from(y + 1), from(y) + 1), picture->height);
                     ++fromY) {
                    for (int fromX = from(x); fromX < std::min(std::max(from(x + 1), from(x) + 1), picture->width);
                         ++fromX) {
                        const Color32& pixel =
                            picture->pixels[static_cast<std::size_t>(fromY) * picture->width + fromX];
                        const float alpha = static_cast<float>(pixel.a) / 255;
                        // Colours are weighted by alpha, so that clear pixels don't bring their
                        // hidden colour into the mean. The fourth sum becomes the mean alpha.
                        const float parts[] = {pixel.r * alpha, pixel.g * alpha, pixel.b * alpha, 255 * alpha};
                        for (int i = 0; i < 4; ++i) sum[i] += parts[i] / 255;
                        ++count;
                    }
                }
                const Color ground = Lerp(Color::Hex(0x5F4848), Color::Hex(0x2E2026), static_cast<float>(y) / side);
                // The share of the ground that shows through. The sums are already weighted, so
                // the ground is simply added to them.
                const float clear = 1 - sum[3] / count;
                // Measured from the middle of the pixel. On a side of 128 the alpha below is 1 up
                // to a distance of 63.5, a half at 64 and 0 from 64.5 on, which gives the disc a
                // smooth rim.
                const Vector2 middle{static_cast<float>(x) + 0.5f - side / 2, static_cast<float>(y) + 0.5f - side / 2};
                canvas.pixels[y * canvas.width + x] =
                    Color{sum[0] / count + ground.r * clear, sum[1] / count + ground.g * clear,
                          sum[2] / count + ground.b * clear, Clamp01(side / 2 - middle.Length() + 0.5f)}
                        .To32();
            }
        }
        canvas.PutInto(sprite);
        return true;
    }

    // A word on a small plate of its colour, with the corners cut out.
    static void DrawBadge(AtlasSprite& sprite, std::string_view text, const Color& color) {
        constexpr int32_t kText = 24;
        constexpr float kHeight = 34, kNotch = 4, kEdge = 8;
        float width = kEdge * 2;
        // A first pass only to measure, since the canvas needs its width before anything is
        // written. NextCodePoint moves at forward, here and in the pass that writes.
        for (std::size_t at = 0; at < text.size();)
            width += Font::Advance(NextCodePoint(text, at), FontFace::SansBold, kText);
        Canvas canvas(width, kHeight);
        const int notch = Canvas::Pixel(kNotch);
        for (int y = 0; y < canvas.height; ++y) {
            for (int x = 0; x < canvas.width; ++x) {
                // Both distances to the nearest edge must be below the notch, which cuts a square
                // out of each corner and leaves the sides whole.
                const bool isCut =
                    std::min(x, canvas.width - 1 - x) < notch && std::min(y, canvas.height - 1 - y) < notch;
                Color32& pixel = canvas.pixels[y * canvas.width + x];
                pixel = color.To32();
                if (isCut) pixel.a = 0;
            }
        }
        float x = kEdge;
        for (std::size_t at = 0; at < text.size();) {
            const Glyph glyph = Font::Find(NextCodePoint(text, at), FontFace::SansBold, kText);
            // Half of the height left over by the line goes above the text.
            canvas.Write(glyph, x, (kHeight - Font::LineHeight(FontFace::SansBold, kText)) / 2, ToColor(kOutline));
            x += glyph.advance;
        }
        canvas.PutInto(sprite);
    }

    // A dark plate with the sprite's name in small characters.
    static void DrawPlaceholder(AtlasSprite& sprite) {
        constexpr int32_t kText = 18;
        constexpr float kSize = 96;
        sprite.isPlaceholder = true;
        sprite.border = {};
        Canvas canvas(kSize, kSize);
        for (int y = 0; y < canvas.height; ++y) {
            for (int x = 0; x < canvas.width; ++x) {
                // The frame is one pixel wide at any density.
                const bool isEdge = x == 0 || y == 0 || x == canvas.width - 1 || y == canvas.height - 1;
                canvas.pixels[y * canvas.width + x] = isEdge ? Color32{95, 72, 72, 255} : Color32{46, 32, 38, 200};
            }
        }
        float x = 4, y = 2;
        for (std::size_t at = 0; at < sprite.name.size();) {
            const Glyph glyph = Font::Find(NextCodePoint(sprite.name, at), FontFace::Sans, kText);
            if (x + glyph.advance > kSize - 3) x = 4, y += kText;
            // A line needs 18 * 1.36, about 24.5 units. Lines at 2, 20, 38 and 56 fit; one at 74
            // would end at 98.5, past the 96, so the rest of the name is left out.
            if (y + kText * 1.36f > kSize) break;
            canvas.Write(glyph, x, y, Color::Hex(0xC9BBA8));
            x += glyph.advance;
        }
        canvas.PutInto(sprite);
    }

    const std::string m_folder;
    // std::less<> lets both maps be searched with a string_view, without making a string first.
    std::map<std::string, Line, std::less<>> m_lines;
    // Find hands out pointers into this map. Its nodes stay in place when others are added, and
    // nothing may be erased.
    std::map<std::string, Entry, std::less<>> m_sprites;
    float m_density = Sheet::Density();
};

}  // namespace

// Made at the first call and never destroyed, so it can still be used while other statics go down
// at exit.
static const std::shared_ptr<PartsAtlas>& Parts() {
    static const auto& atlas = *new std::shared_ptr<PartsAtlas>(std::make_shared<PartsAtlas>());
    return atlas;
}
std::shared_ptr<Atlas> MainAtlas() { return Parts(); }

// ---- Pictures ahead of their window

namespace {
// Made on first use, so calls can be queued from other static initialisers in whatever order they
// run.
std::deque<std::function<bool()>>& Waiting() {
    static auto* calls = new std::deque<std::function<bool()>>;
    return *calls;
}
// Runs waiting calls until one reports real work, then leaves the rest to the next frame. With
// answers false, false, true, the third is the last of this frame; sprites already there cost no
// frame of their own.
const FrameHook kPrepare(FrameMoment::Answers, [] {
    // The call is removed after it has run, the one that worked included. It may queue further
    // ones meanwhile: push_back leaves the deque's other elements where they are.
    for (bool hasWorked = false; !hasWorked && !Waiting().empty(); Waiting().pop_front())
        hasWorked = Waiting().front()();
});
}  // namespace

// The work has to return true when it did something costly, as that ends the frame's share. Calls
// run in the order they came.
void Prepare(std::function<bool()> work) { Waiting().push_back(std::move(work)); }
void PrepareSprite(std::string name) {
    // The atlas is fetched when the call runs, so queueing a name doesn't yet read the table.
    Prepare([name = std::move(name)] { return Parts()->Prepare(name); });
}
