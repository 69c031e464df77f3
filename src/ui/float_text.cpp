/*
 * Floats short texts around an object. Add picks a free place and a label and makes an entry;
 * LateFrame works out scale, position and alpha from the entry's age alone and puts the label
 * aside for reuse once its time is over. All instances enter themselves in g_all, so a new text
 * also keeps away from those of other objects.
 */
#include "ui/float_text.h"

#include "platform/objects/clock.h"
#include "platform/widgets/label.h"

SCRIPT(FloatText, (), ())

namespace {
constexpr float kLives = 1.5f, kStandsFor = 0.8f, kSprings = 0.18f, kDrifts = 60;

// Plain pointers that FreePlace follows unchecked, so an instance must be in here only between
// Created and Destroyed.
std::vector<FloatText*> g_all;

struct Look {
    int32_t size;
    uint32_t top, bottom;
};
// Add uses the FloatStyle value as the index, so the rows must keep the order of that enumeration
// and a new style needs a row here.
constexpr Look kLooks[] = {{48, 0xFFFFFF, 0xFFE0A0},   // Hit
                           {66, 0xFFE066, 0xFF6A1E},   // Critical
                           {44, 0xE8C8FF, 0xB070F0},   // Injury
                           {52, 0xFF9A8A, 0xE02A20},   // BeHit
                           {40, 0xFFF070, 0xE8B84B}};  // Exp

Vector2 WayOf(ShowHUDType type) {
    switch (type) {
        case ShowHUDType::TOPLEFT: return {-0.8f, 0.6f};
        case ShowHUDType::TOPRIGHT: return {0.8f, 0.6f};
        case ShowHUDType::BOTTOMLEFT: return {-0.8f, -0.5f};
        case ShowHUDType::BOTTOMRIGHT: return {0.8f, -0.5f};
        case ShowHUDType::BOTTOM: return {0, -1};
        case ShowHUDType::LEFT: return {-1, 0};
        case ShowHUDType::RIGHT: return {1, 0};
        // CENTER, TALK and TOP all go straight up.
        default: return {0, 1};
    }
}
float Anywhere(float from, float to) { return from + (to - from) * static_cast<float>(std::rand()) / RAND_MAX; }
}  // namespace

void FloatText::Created() { g_all.push_back(this); }
void FloatText::Destroyed() { std::erase(g_all, this); }

Label* FloatText::FreeLabel() {
    if (!m_unused.empty()) {
        Label* label = m_unused.back();
        m_unused.pop_back();
        label->Object().SetActive(true);
        return label;
    }
    SceneObject* object = SceneObject::Create("Number");
    object->SetParent(&Object());
    object->SetLayer(Object().Layer());
    Label* label = object->Add<Label>();
    label->SetFace(FontFace::SerifBold);
    label->SetOutline(3, Color::Hex(0x1A0A08));
    label->SetDepth(25);  // above all names
    return label;
}

// Of several tries the one that is farthest from all that float.
Vector2 FloatText::FreePlace(ShowHUDType way) const {
    constexpr int32_t kTries = 8;
    constexpr float kAway = 30, kSpread = 50;
    const Vector2 out = WayOf(way);
    Vector2 best;
    float bestRoom = -1;
    for (int32_t i = 0; i < kTries; ++i) {
        const Vector2 place{out.x * kAway + Anywhere(-kSpread, kSpread),
                            out.y * kAway + Anywhere(-kSpread / 2, kSpread)};
        // Measured in world space, because the other labels hang below other objects and their
        // local positions cannot be compared.
        const Vector3 at = Object().World().Point({place.x, place.y, 0});
        float room = 1e9f;
        for (const FloatText* each : g_all) {
            for (const Entry& other : each->m_list) {
                if (other.label) room = std::min(room, Distance(other.label->Object().Position(), at));
            }
        }
        // Ties keep the earlier try. With nothing afloat each try has a room of 1e9, so the first
        // one is taken.
        if (room <= bestRoom) continue;
        bestRoom = room;
        best = place;
    }
    return best;
}

void FloatText::Add(const std::string& text, FloatStyle style, ShowHUDType way) {
    if (text.empty() || !Object().IsActive()) return;
    const Look& look = kLooks[static_cast<std::size_t>(style)];
    const Vector2 place = FreePlace(way);
    Label* label = FreeLabel();
    label->SetFontSize(look.size);
    label->SetGradient(Color::Hex(look.top), Color::Hex(look.bottom));
    label->SetText(text);
    m_list.push_back({label, Clock::RealTime(), place, WayOf(way)});
    // Sets the first pose at once; a reused label would otherwise still have the scale, place and
    // alpha of its last text.
    LateFrame();
}

// Springs up a little too large, stands, and goes on the way while it fades.
void FloatText::LateFrame() {
    std::erase_if(m_list, [&](const Entry& entry) {
        const auto t = static_cast<float>(Clock::RealTime() - entry.time);
        if (!entry.label) return true;
        if (t > kLives) {
            entry.label->Object().SetActive(false);
            m_unused.push_back(entry.label);
            return true;
        }
        // Grows from 0.4 to 1.35 in the first 0.18 s, then shrinks by 3.5 a second and is back at
        // 1 after another 0.1 s.
        const float spring = t < kSprings ? 0.4f + 0.95f * t / kSprings : std::max(1.35f - (t - kSprings) * 3.5f, 1.0f);
        // The root makes it start fast and slow down: after a quarter of its life it has already
        // gone 30 of the 60 units.
        const float way = kDrifts * std::sqrt(t / kLives);
        entry.label->SetAlpha(t < kStandsFor ? 1 : (kLives - t) / (kLives - kStandsFor));
        entry.label->Object().SetLocalScale({spring, spring, 1});
        // The upward part is at least 0.3, so a BOTTOM text starts lower but still rises, by 18
        // units in all.
        entry.label->Object().SetLocalPosition(
            {entry.from.x + entry.way.x * way, entry.from.y + std::max(entry.way.y, 0.3f) * way, 0});
        return false;
    });
}

void FloatText::ClearAll() {
    for (const Entry& entry : std::exchange(m_list, {})) {
        if (!entry.label) continue;
        entry.label->Object().SetActive(false);
        m_unused.push_back(entry.label);
    }
}
