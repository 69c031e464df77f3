#pragma once
#include "platform/base/math.h"

// Labels read: [#better], [RRGGBB] or [RRGGBBAA] opens a colour and [-] returns to the one before; [u]…[/u]
// underlines; [url=TARGET]…[/url] is a link. Every other bracket is text.
struct MarkedCharacter {
    char32_t character;
    int32_t color;  // in MarkedText::colors; -1 = the label's own
    int32_t link;   // in MarkedText::links; -1 = none
    bool isUnderlined;
};
struct MarkedText {
    std::vector<MarkedCharacter> characters;
    std::vector<Color> colors;
    std::vector<std::string> links;
};
MarkedText ReadMarkup(std::string_view text);

std::string StripMarkup(std::string_view text);
// Names and lines of other players go through this before they enter a label: their brackets stay text.
std::string Literal(std::string_view text);
