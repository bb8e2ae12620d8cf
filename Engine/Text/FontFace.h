// A font as FreeType knows it. Only the .cpp files of this folder include it.
#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <cstdint>
#include <unordered_map>

#include "Engine/Text/TextLayout.h"

namespace Engine {

// All measures are shares of the letter size, y down from the baseline.
struct Font::Face {
    Font* Owner = nullptr;
    std::string Bytes;  // the file, unless FreeType reads it by itself
    FT_Face Data = nullptr;
    uint32_t Number = 0;
    bool HasColors = false;  // pictures of fixed size instead of outlines
    float ColorScale = 1;    // from their pixels
    bool IsBold = false;
    float Ascent = 1, Descent = 0.25f;

    struct Letter {
        uint32_t Index = 0;  // 0: the font lacks it
        float Advance = 0;
        Rect Ink;
    };
    const Letter& Find(char32_t letter);
    const Letter& Missing() { return Find(0xFFFF); }  // the box that stands for a letter that no font has
    float Kerning(uint32_t left, uint32_t right) const;

    ~Face();

private:
    std::unordered_map<char32_t, Letter> _letters;
};

struct FoundLetter {
    Font::Face* Face = nullptr;
    Font::Face::Letter Letter;
};
// From the font, else from the fallbacks. Pictures win for the characters that are meant as such.
FoundLetter FindLetter(Font::Face* font, char32_t letter, bool asPicture);
std::shared_ptr<Font> FindFont(std::string_view name, bool isBold);

}  // namespace Engine
