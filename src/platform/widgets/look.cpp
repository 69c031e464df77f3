/*
 * Holds a fixed table of colour names and looks them up: Find leaves an unknown name to its caller
 * as an empty optional, while Named calls Find, logs the miss and gives a default colour.
 */
#include "platform/widgets/look.h"

namespace {
struct Entry {
    std::string_view name;
    uint32_t color;
};
constexpr Entry kColors[] = {
    {"slot", 0x120B0E},     {"veil", 0x0F0A0C},     {"wood1", 0x1D1317},    {"wood2", 0x2E2026},
    {"wood3", 0x443036},    {"wood4", 0x5F4848},    {"bronze", 0xB08D57},   {"gold", 0xDCC08A},
    {"paper", 0xF5ECDC},    {"dim", 0xC9BBA8},      {"mute", 0x8A7B72},     {"jade", 0x5FE0B8},
    {"jadeL", 0xB4F6E0},    {"jadeInk", 0x06231C},  {"better", 0x7BE08A},   {"worse", 0xFF6A5A},
    {"white", 0xFFFFFF},    {"hp", 0xFF6A5A},       {"hpEnd", 0xC9262E},    {"mp", 0x62BEFF},
    {"mpEnd", 0x1F66B8},    {"exp", 0xF0CF8E},      {"expEnd", 0xB98A4A},   {"quality1", 0xE2E2E2},
    {"quality2", 0x09E127}, {"quality3", 0x0F89E8}, {"quality4", 0xB845E3}, {"quality5", 0xE8DB0F},
    {"quality6", 0xFF2828}, {"quality7", 0xFF6200},
};
}  // namespace

std::optional<Color> Look::Find(std::string_view name) {
    // Compares exactly, so Gold doesn't find gold, and were a name in the table twice, the first
    // entry would count.
    const auto* found = std::ranges::find(kColors, name, &Entry::name);
    return found == std::end(kColors) ? std::nullopt : std::optional(Color::Hex(found->color));
}

Color Look::Named(std::string_view name) {
    const auto color = Find(name);
    if (!color) PlatformLog(LogKind::Warning, "no colour is named " + std::string(name));
    return color.value_or(Color{});
}
