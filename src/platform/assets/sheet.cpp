#include "platform/assets/sheet.h"

#include <cstring>

namespace {

constexpr int32_t kWidth = 3072, kHeight = 6144;  // units
constexpr int32_t kStep = 256;                    // rows that the texture grows by

// Pictures of about one height stand side by side.
struct Shelf {
    int32_t y, height, used;
};

struct Book {
    std::shared_ptr<Texture> texture;
    std::vector<Shelf> shelves;
    float density = 1;
    uint32_t version = 0;

    void Begin() {
        texture = std::make_shared<Texture>(kWidth, kHeight, std::vector<Color32>{}, density);
        // Room for the whole sheet: the system gives memory only for what is written, and nothing moves as it grows.
        texture->pixels.reserve(static_cast<std::size_t>(texture->Columns()) *
                                static_cast<std::size_t>(kHeight * density));
        shelves.clear();
        ++version;
    }
    // The left top of a free place, or none when the sheet is full.
    std::optional<std::pair<int32_t, int32_t>> Reserve(int32_t width, int32_t height) {
        const int32_t columns = texture->Columns();
        const int32_t tall = height < 48 ? (height + 3) & ~3 : (height + 15) & ~15;
        for (Shelf& shelf : shelves) {
            if (shelf.height != tall || shelf.used + width > columns) continue;
            shelf.used += width;
            return std::pair{shelf.used - width, shelf.y};
        }
        const int32_t y = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
        if (width > columns || y + tall > static_cast<int32_t>(kHeight * density)) return std::nullopt;
        shelves.push_back({y, tall, width});
        if (const int32_t rows = texture->Rows(); y + tall > rows) {
            const int32_t needed = (y + tall + kStep - 1) / kStep * kStep;
            texture->pixels.resize(static_cast<std::size_t>(columns) * needed, Color32{255, 255, 255, 0});
        }
        return std::pair{0, y};
    }
};

Book& TheBook() {
    static Book book = [] {
        Book first;
        first.Begin();
        return first;
    }();
    return book;
}

}  // namespace

const std::shared_ptr<Texture>& Sheet::Current() { return TheBook().texture; }
float Sheet::Density() { return TheBook().density; }
uint32_t Sheet::Version() { return TheBook().version; }

void Sheet::SetDensity(float density) {
    density = std::clamp(density, 0.25f, 2.0f);
    if (density == TheBook().density) return;
    TheBook().density = density;
    TheBook().Begin();
}

Rect Sheet::Add(int32_t width, int32_t height, const Color32* pixels, Rim rim) {
    Book& book = TheBook();
    auto place = book.Reserve(width + 2, height + 2);
    if (!place) {
        book.Begin();
        place = book.Reserve(width + 2, height + 2);
        if (!place) {
            PlatformLog(LogKind::Error,
                        Format("a picture of {0} x {1} pixels is too large for the sheet", width, height));
            return {};
        }
    }
    const auto [left, top] = *place;
    Texture& texture = *book.texture;
    const int32_t columns = texture.Columns();
    for (int32_t y = -1; y <= height; ++y) {
        if (rim == Rim::Clear && (y < 0 || y == height)) continue;
        const Color32* from = pixels + static_cast<std::size_t>(std::clamp(y, 0, height - 1)) * width;
        Color32* to = texture.pixels.data() + static_cast<std::size_t>(top + 1 + y) * columns + left;
        std::memcpy(to + 1, from, sizeof(Color32) * width);
        if (rim == Rim::Repeat) to[0] = from[0], to[width + 1] = from[width - 1];
    }
    const auto real = [](int32_t value) { return static_cast<float>(value); };
    texture.Touch({real(left), real(top), real(width + 2), real(height + 2)});
    const float unit = 1 / book.density;
    return {real(left + 1) * unit, real(top + 1) * unit, real(width) * unit, real(height) * unit};
}
