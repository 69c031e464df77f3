#pragma once
#include "platform/assets/texture.h"

// The one texture that holds the interface's pictures and characters. They are drawn at the screen's resolution, so
// that lines and strokes stay sharp, but measured in interface units (1080 to the screen's height).
namespace Sheet {
const std::shared_ptr<Texture>& Current();
float Density();  // pixels a unit
// Another resolution: everything is drawn anew when it is next asked for.
void SetDensity(float density);
// Moves when the sheet began anew, for another resolution or because it was full: whatever was found in it before
// (glyphs, sprites, geometry made from them) must be asked for again, by Keep.
uint32_t Version();

enum class Rim : uint8_t { Clear, Repeat };  // Repeat: stretched pictures keep their edge
// Puts a picture in, size in pixels, and returns its place in units.
Rect Add(int32_t width, int32_t height, const Color32* pixels, Rim rim);
// Whether a picture still lies in the sheet that was put in at this version; it comes along when the sheet begins anew.
// What nobody asked for from then until it is full again is gone and must be drawn once more.
bool Keep(Rect& place, uint32_t& version);
}  // namespace Sheet
