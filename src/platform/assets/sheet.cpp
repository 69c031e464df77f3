#include "platform/assets/sheet.h"

#include <cstring>

#include "platform/objects/loop.h"

namespace {

constexpr int32_t kWidth = 3072, kHeight = 4096;  // units

struct Shelf {
    int32_t left, top, height, right;
};

// Two textures take turns: when one is full, the other takes over what is still asked for.
struct Book {
    std::shared_ptr<Texture> texture, other;
    std::vector<Shelf> shelves;  // what is left of them: pictures of about one height stand side by side
    std::vector<Shelf> free;     // where new ones may begin
    int32_t used = 0;            // rows
    float density = 1;
    uint32_t version = 0;

    void Begin() {
        std::swap(texture, other);
        shelves.clear();
        free = {{0, 0, Height(), texture->Columns()}};
        used = 0;
        ++version;
    }
    void Renew() {
        for (auto* each : {&texture, &other}) {
            *each = std::make_shared<Texture>(kWidth, kHeight, std::vector<Color32>{}, density);
            // Room for all of it: the system gives memory only for what is written, and nothing moves as it grows.
            (*each)->pixels.reserve(static_cast<std::size_t>((*each)->Columns()) * Height());
        }
        ++version;  // nothing comes along
        Begin();
    }
    int32_t Height() const { return static_cast<int32_t>(kHeight * density); }

    // The system takes its time to give memory: a little in every frame, before a window needs it.
    void GrowAhead() {
        constexpr int32_t kAhead = 256, kInFrame = 16;
        const auto grow = [&](Texture& which, int32_t rows) {
            const int32_t next = std::min({which.Rows() + kInFrame, rows, Height()});
            if (next > which.Rows()) which.pixels.resize(static_cast<std::size_t>(which.Columns()) * next);
        };
        grow(*texture, used + kAhead);
        if (used > Height() / 2) grow(*other, 4 * kAhead);
    }
    // The left top of a free place, or none when the sheet is full.
    std::optional<std::pair<int32_t, int32_t>> Reserve(int32_t width, int32_t height) {
        constexpr int32_t kLarge = 128;
        const int32_t tall = height < 48 ? (height + 3) & ~3 : (height + 15) & ~15;
        const auto isWide = [&](const Shelf& each) { return each.left + width <= each.right; };
        auto shelf = std::find_if(shelves.begin(), shelves.end(),
                                  [&](const Shelf& each) { return each.height == tall && isWide(each); });
        if (shelf == shelves.end()) {
            Shelf* lowest = nullptr;
            for (Shelf& each : free) {
                if (each.height >= tall && isWide(each) && (!lowest || each.height < lowest->height)) lowest = &each;
            }
            if (!lowest) return std::nullopt;
            shelf = shelves.insert(shelf, {lowest->left, lowest->top, tall, lowest->right});
            lowest->top += tall;
            lowest->height -= tall;
        }
        const std::pair place{shelf->left, shelf->top};
        shelf->left += width;
        if (tall > kLarge) {  // few are: beside it there is room for others
            free.push_back(*shelf);
            shelves.erase(shelf);
        }
        used = std::max(used, place.second + tall);
        if (used > texture->Rows()) texture->pixels.resize(static_cast<std::size_t>(texture->Columns()) * used);
        return place;
    }
    Color32* At(int32_t x, int32_t y) {
        return texture->pixels.data() + static_cast<std::size_t>(y) * texture->Columns() + x;
    }
    // What was written, with a rim of one pixel around the picture.
    Rect Written(int32_t left, int32_t top, int32_t width, int32_t height) {
        const auto real = [](int32_t value) { return static_cast<float>(value); };
        texture->Touch({real(left), real(top), real(width), real(height)});
        const float unit = 1 / density;
        return {real(left + 1) * unit, real(top + 1) * unit, real(width - 2) * unit, real(height - 2) * unit};
    }
};

Book& TheBook() {
    static Book book = [] {
        Book first;
        first.Renew();
        return first;
    }();
    return book;
}

const FrameHook kGrowAhead(FrameMoment::Answers, [] { TheBook().GrowAhead(); });

}  // namespace

const std::shared_ptr<Texture>& Sheet::Current() { return TheBook().texture; }
float Sheet::Density() { return TheBook().density; }
uint32_t Sheet::Version() { return TheBook().version; }

void Sheet::SetDensity(float density) {
    Book& book = TheBook();
    density = std::clamp(density, 0.25f, 2.0f);
    if (density == book.density) return;
    book.density = density;
    book.Renew();
}

Rect Sheet::Add(int32_t width, int32_t height, const Color32* pixels, Rim rim) {
    constexpr Color32 kClear{255, 255, 255, 0};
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
    for (int32_t y = -1; y <= height; ++y) {
        const Color32* from = pixels + static_cast<std::size_t>(std::clamp(y, 0, height - 1)) * width;
        Color32* to = book.At(left, top + 1 + y);
        if (rim == Rim::Clear && (y < 0 || y == height)) {
            std::fill_n(to, width + 2, kClear);
            continue;
        }
        std::memcpy(to + 1, from, sizeof(Color32) * width);
        to[0] = rim == Rim::Repeat ? from[0] : kClear;
        to[width + 1] = rim == Rim::Repeat ? from[width - 1] : kClear;
    }
    return book.Written(left, top, width + 2, height + 2);
}

bool Sheet::Keep(Rect& place, uint32_t& version) {
    Book& book = TheBook();
    if (version == book.version) return true;
    if (version + 1 != book.version) return false;
    const auto pixels = [&](float units) { return static_cast<int32_t>(std::lround(units * book.density)); };
    if (place.width > 0) {
        const int32_t width = pixels(place.width) + 2, height = pixels(place.height) + 2;
        const auto to = book.Reserve(width, height);
        if (!to) return false;  // drawn again, it begins the next sheet
        const int32_t columns = book.other->Columns();
        const Color32* from =
            book.other->pixels.data() + static_cast<std::size_t>(pixels(place.y) - 1) * columns + pixels(place.x) - 1;
        for (int32_t y = 0; y < height; ++y, from += columns)
            std::memcpy(book.At(to->first, to->second + y), from, sizeof(Color32) * width);
        place = book.Written(to->first, to->second, width, height);
    }
    version = book.version;
    return true;
}
