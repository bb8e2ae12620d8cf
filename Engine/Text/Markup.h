// Turns a text with markup into characters with their looks.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Text/TextLayout.h"

namespace Engine {

struct TextLook {
    float Size = 36;
    // At the top of the capital letters and at the baseline.
    Color Top, Bottom;
    bool Bold = false, Italic = false, Underline = false;
    // Index into MarkedText::Links; -1 outside links.
    int Link = -1;
    // A new look is stored only where this finds a difference.
    bool operator==(const TextLook&) const = default;
};

struct MarkedText {
    struct Character {
        char32_t Letter;
        // Index into Looks.
        uint32_t Look;
        int Picture;  // -1: a letter
    };
    struct Picture {
        std::string Url;
        Vec2 Size;
    };
    std::vector<Character> Characters;
    // In the order of the text; equal looks can recur.
    std::vector<TextLook> Looks;
    std::vector<Picture> Pictures;
    std::vector<std::string> Links;
};

MarkedText ReadMarkup(std::string_view text, const TextStyle& style, bool markup);

}  // namespace Engine
