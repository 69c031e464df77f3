#include <SDL_image.h>

#include <cstring>

#include "platform/assets/sheet.h"
#include "platform/device/files.h"
#include "platform/draw/font.h"

namespace {

constexpr char kPaper[] = "F5ECDC", kOutline[] = "120B0E";
constexpr int32_t kIconSize = 96;  // units

// A drawing whose pictures can be made in any size.
struct Drawing {
    std::string svg;  // what stands between <svg> and </svg>
    float left = 0, top = 0, width = 0, height = 0;
};

// The icon set's file, and where in it each icon's drawing stands.
class IconSet {
public:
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
        const std::string_view all = m_text;
        for (std::size_t at = all.find(kBody); at != all.npos; at = all.find(kBody, at)) {
            const std::size_t end = all.rfind('"', all.rfind('{', at));
            const std::size_t begin = end == all.npos || end == 0 ? all.npos : all.rfind('"', end - 1);
            const std::size_t open = all.find('"', at + kBody.size());
            if (begin == all.npos || open == all.npos) break;
            std::size_t close = open + 1;
            while (close < all.size() && all[close] != '"') close += all[close] == '\\' ? 2 : 1;
            if (close >= all.size()) break;
            m_bodies[all.substr(begin + 1, end - begin - 1)] = all.substr(open + 1, close - open - 1);
            at = close;
        }
    }
    std::string Body(std::string_view icon) const {
        const auto found = m_bodies.find(icon);
        return found == m_bodies.end() ? std::string() : Replace(found->second, "\\\"", "\"");
    }

private:
    std::string m_text;
    std::unordered_map<std::string_view, std::string_view> m_bodies;
};

float ReadAttribute(std::string_view tag, std::string_view name) {
    const std::size_t at = tag.find(" " + std::string(name) + "=\"");
    if (at == tag.npos) return 0;
    const std::size_t begin = at + name.size() + 3;
    return ReadFloat(tag.substr(begin, tag.find('"', begin) - begin)).value_or(0);
}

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

// The icon's white shape with a dark outline, tinted from a light to the full colour.
Drawing IconDrawing(const std::string& body, std::string_view tint) {
    constexpr float kEdge = 2 * 512.0f / kIconSize;  // two units in the icons' own measure
    const Color full = Color::Hex(static_cast<uint32_t>(std::strtoul(std::string(tint).c_str(), nullptr, 16)));
    const Color32 light = Lerp(full, Color{}, 0.72f).To32();
    char lightHex[8];
    std::snprintf(lightHex, sizeof lightHex, "%02X%02X%02X", light.r, light.g, light.b);
    const std::string edge = Replace(
        body, "fill=\"currentColor\"",
        Format("fill=\"#{0}\" stroke=\"#{0}\" stroke-width=\"{1}\" stroke-linejoin=\"round\"", kOutline, kEdge * 2));
    return {
        Format("<defs><linearGradient id=\"t\" x1=\"0\" y1=\"0\" x2=\"0\" y2=\"512\" gradientUnits=\"userSpaceOnUse\">"
               "<stop offset=\"0.1\" stop-color=\"#{0}\"/><stop offset=\"0.85\" stop-color=\"#{1}\"/>"
               "</linearGradient></defs>",
               lightHex, tint) +
            edge + Replace(body, "currentColor", "url(#t)"),
        -kEdge, -kEdge, 512 + 2 * kEdge, 512 + 2 * kEdge};
}

// A name that the game asks for: which picture shows it.
struct Line {
    std::string picture, tint;
    Vector4 border;
};

class PartsAtlas final : public Atlas {
public:
    PartsAtlas() : m_folder(Files::ProjectFolder() + "/data/parts/") {
        const std::string file = m_folder + "sprites.tsv";
        const std::vector<std::string> lines = Split(Files::Read(file).value_or(""), '\n');
        if (lines.size() < 2) PlatformLog(LogKind::Error, file + ": absent or empty");
        for (std::size_t i = 1; i < lines.size(); ++i) {
            if (Trim(lines[i]).empty()) continue;
            std::vector<std::string> cells = Split(lines[i], '\t');
            cells.resize(4);
            Line line{cells[1], cells[2], {}};
            const std::vector<std::string> sides = Split(cells[3], ',');
            const auto side = [&](std::size_t at) {
                return ReadFloat(sides[std::min(at, sides.size() - 1)]).value_or(0);
            };
            if (!cells[3].empty()) line.border = {side(0), side(1), side(2), side(3)};
            if (!m_lines.emplace(cells[0], line).second) {
                PlatformLog(LogKind::Warning, Format("{0}:{1}: \"{2}\" stands there twice", file, i + 1, cells[0]));
            }
        }
    }

    const AtlasSprite* Find(std::string_view name) override {
        if (name.empty() || name == " ") return nullptr;
        if (m_version != Sheet::Version()) {
            for (auto& [known, entry] : m_sprites) entry.isDrawn = false;
            m_version = Sheet::Version();
        }
        auto found = m_sprites.find(name);
        if (found == m_sprites.end()) found = m_sprites.emplace(std::string(name), Entry{}).first;
        Entry& entry = found->second;
        if (!entry.isDrawn) {
            entry.isDrawn = true;
            entry.sprite.name = name;
            Draw(entry.sprite);
            if (m_version != Sheet::Version()) return Find(name);  // the sheet was full and began anew
        }
        return &entry.sprite;
    }

private:
    struct Entry {
        AtlasSprite sprite;
        bool isDrawn = false;
    };

    void Draw(AtlasSprite& sprite) {
        const std::vector<std::string> pieces = Split(sprite.name, '#');
        std::string picture = pieces[0], tint = pieces.size() > 1 ? pieces[1] : "";
        if (const auto line = m_lines.find(picture); line != m_lines.end()) {
            if (!line->second.picture.empty()) picture = line->second.picture;
            if (tint.empty()) tint = line->second.tint;
            sprite.border = line->second.border;
        }
        if (sprite.border == Vector4{}) {  // an alias has the borders of its part
            if (const auto line = m_lines.find(picture); line != m_lines.end()) sprite.border = line->second.border;
        }
        std::optional<Drawing> drawing;
        const bool isFileName = picture.find_first_of("/.") == picture.npos;
        if (isFileName) drawing = ReadDrawing(m_folder + picture + ".svg");
        if (!drawing) {
            static const IconSet icons;
            const std::string body = icons.Body(picture);
            if (!body.empty()) drawing = IconDrawing(body, tint.empty() ? kPaper : tint);
        }
        const bool isIcon = drawing && drawing->width > 500;
        if (!drawing || !Rasterise(sprite, *drawing, isIcon ? kIconSize / drawing->width : 1)) DrawPlaceholder(sprite);
        sprite.texture = Sheet::Current();
    }

    static bool Rasterise(AtlasSprite& sprite, const Drawing& drawing, float scale) {
        const float density = Sheet::Density();
        const int width = std::max(1, static_cast<int>(std::lround(drawing.width * scale * density)));
        const int height = std::max(1, static_cast<int>(std::lround(drawing.height * scale * density)));
        const std::string svg =
            Format(
                "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{0}\" height=\"{1}\" viewBox=\"{2} {3} {4} {5}\" "
                "preserveAspectRatio=\"none\">",
                width, height, drawing.left, drawing.top, drawing.width, drawing.height) +
            drawing.svg + "</svg>";
        SDL_RWops* reader = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
        SDL_Surface* drawn = IMG_LoadSizedSVG_RW(reader, 0, 0);
        SDL_RWclose(reader);
        SDL_Surface* picture = drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
        SDL_FreeSurface(drawn);
        if (!picture) {
            PlatformLog(LogKind::Error, Format("sprite {0}: can't be drawn: {1}", sprite.name, IMG_GetError()));
            return false;
        }
        std::vector<Color32> pixels(static_cast<std::size_t>(picture->w) * picture->h);
        for (int y = 0; y < picture->h; ++y) {
            std::memcpy(&pixels[static_cast<std::size_t>(y) * picture->w],
                        static_cast<const char*>(picture->pixels) + static_cast<std::size_t>(y) * picture->pitch,
                        sizeof(Color32) * picture->w);
        }
        sprite.pixels = Sheet::Add(picture->w, picture->h, pixels.data(), Sheet::Rim::Repeat);
        SDL_FreeSurface(picture);
        return true;
    }

    // A dark plate with the sprite's name in small characters.
    static void DrawPlaceholder(AtlasSprite& sprite) {
        constexpr int32_t kSize = 96, kText = 18;
        sprite.isPlaceholder = true;
        sprite.border = {};
        const float density = Sheet::Density();
        const int side = static_cast<int>(kSize * density);
        std::vector<Color32> pixels(static_cast<std::size_t>(side) * side);
        for (int y = 0; y < side; ++y) {
            for (int x = 0; x < side; ++x) {
                const bool isEdge = x == 0 || y == 0 || x == side - 1 || y == side - 1;
                pixels[y * side + x] = isEdge ? Color32{95, 72, 72, 255} : Color32{46, 32, 38, 200};
            }
        }
        float x = 4, y = 2;
        for (std::size_t at = 0; at < sprite.name.size();) {
            const Glyph glyph = Font::Find(NextCodePoint(sprite.name, at), FontFace::Sans, kText);
            if (x + glyph.advance > kSize - 3) x = 4, y += kText;
            if (y + kText * 1.36f > kSize) break;
            const Texture& sheet = *Sheet::Current();
            const auto pixel = [&](float units) { return static_cast<int>(std::lround(units * density)); };
            for (int row = 0; row < pixel(glyph.pixels.height); ++row) {
                for (int column = 0; column < pixel(glyph.pixels.width); ++column) {
                    const int toX = pixel(x + glyph.left) + column, toY = pixel(y + glyph.top) + row;
                    if (toX < 0 || toY < 0 || toX >= side || toY >= side) continue;
                    const std::size_t from = static_cast<std::size_t>(pixel(glyph.pixels.y) + row) * sheet.Columns() +
                                             pixel(glyph.pixels.x) + column;
                    Color32& to = pixels[toY * side + toX];
                    const float alpha = static_cast<float>(sheet.pixels[from].a) / 255;
                    to = {static_cast<uint8_t>(Lerp(to.r, 201, alpha)), static_cast<uint8_t>(Lerp(to.g, 187, alpha)),
                          static_cast<uint8_t>(Lerp(to.b, 168, alpha)), static_cast<uint8_t>(Lerp(to.a, 255, alpha))};
                }
            }
            x += glyph.advance;
        }
        sprite.pixels = Sheet::Add(side, side, pixels.data(), Sheet::Rim::Repeat);
    }

    const std::string m_folder;
    std::map<std::string, Line, std::less<>> m_lines;
    std::map<std::string, Entry, std::less<>> m_sprites;
    uint32_t m_version = 0;
};

}  // namespace

std::shared_ptr<Atlas> MainAtlas() {
    static const std::shared_ptr<Atlas>& atlas = *new std::shared_ptr<Atlas>(std::make_shared<PartsAtlas>());
    return atlas;
}
