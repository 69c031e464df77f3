/*
 * Keeps account of which pixels of a texture were written, and turns picture bytes into textures.
 * Decode does the reading for both ways in: the loaders registered for .png and .jpg let its
 * exceptions through, while ReadPicture runs it inside Guard, so that a failure ends as a log line
 * and a null pointer.
 */
#include "platform/assets/texture.h"

#include <SDL_image.h>

#include <cstring>

void Texture::Touch() { Touch({0, 0, static_cast<float>(Columns()), static_cast<float>(Rows())}); }

// An empty rectangle means nothing is pending; otherwise the two grow into one that encloses both.
// {0, 0, 10, 10} and {20, 5, 10, 10} give {0, 0, 30, 15}.
void Texture::Touch(const Rect& part) {
    ++version;
    if (changed == Rect{}) {
        changed = part;
        return;
    }
    // The far edges come first, because they need x and y as they were before the lines below move
    // them.
    const float right = std::max(changed.x + changed.width, part.x + part.width);
    const float bottom = std::max(changed.y + changed.height, part.y + part.height);
    changed.x = std::min(changed.x, part.x);
    changed.y = std::min(changed.y, part.y);
    changed.width = right - changed.x;
    changed.height = bottom - changed.y;
}

namespace {

constexpr int32_t kLargest = 8192;

std::shared_ptr<Texture> Decode(std::string_view bytes) {
    SDL_RWops* reader = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    // The 1 hands the reader over: it is closed here, also when loading fails.
    SDL_Surface* loaded = reader ? IMG_Load_RW(reader, 1) : nullptr;
    SDL_Surface* picture = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(loaded);
    if (!picture) throw std::runtime_error(std::string("not a readable picture: ") + SDL_GetError());
    std::shared_ptr<Texture> texture;
    if (picture->w <= kLargest && picture->h <= kLargest) {
        std::vector<Color32> pixels(static_cast<std::size_t>(picture->w) * picture->h);
        // Row by row, since a surface's pitch may be wider than its pixels.
        for (int y = 0; y < picture->h; ++y) {
            std::memcpy(&pixels[static_cast<std::size_t>(y) * picture->w],
                        static_cast<const char*>(picture->pixels) + static_cast<std::size_t>(y) * picture->pitch,
                        sizeof(Color32) * picture->w);
        }
        texture = std::make_shared<Texture>(picture->w, picture->h, std::move(pixels));
    }
    // Freed before the size error is thrown, which would otherwise leak it.
    SDL_FreeSurface(picture);
    if (!texture) throw std::runtime_error("a picture of more than 8192 pixels");
    return texture;
}

std::shared_ptr<Asset> LoadPicture(const std::string& /*file*/, std::string bytes) { return Decode(bytes); }
const AssetKind kPng(".png", LoadPicture);
const AssetKind kJpeg(".jpg", LoadPicture);

}  // namespace

std::shared_ptr<Texture> ReadPicture(const std::string& name, std::string_view bytes) {
    std::shared_ptr<Texture> texture;
    Guard(name, [&] { texture = Decode(bytes); });
    return texture;
}
