#include "Engine/Data/Utf8.h"

namespace Engine {

char32_t DecodeUtf8(std::string_view text, size_t& position) {
    auto first = static_cast<unsigned char>(text[position++]);
    if (first < 0x80) return first;
    int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() - position < static_cast<size_t>(following))
        return ReplacementCharacter;
    char32_t character = first & (0x3Fu >> following);
    for (int i = 0; i < following; ++i) {
        auto next = static_cast<unsigned char>(text[position + static_cast<size_t>(i)]);
        if ((next & 0xC0) != 0x80) return ReplacementCharacter;
        character = character << 6 | (next & 0x3F);
    }
    static constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
    if (character < Smallest[following] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return ReplacementCharacter;
    position += static_cast<size_t>(following);
    return character;
}

void AppendUtf8(std::string& text, char32_t character) {
    if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = ReplacementCharacter;
    auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (character < 0x80) {
        add(character);
    } else if (character < 0x800) {
        add(0xC0 | character >> 6);
        add(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        add(0xE0 | character >> 12);
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    } else {
        add(0xF0 | character >> 18);
        add(0x80 | (character >> 12 & 0x3F));
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    }
}

std::u32string Characters(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t i = 0; i < text.size();) characters += DecodeUtf8(text, i);
    return characters;
}

size_t CharacterCount(std::string_view text) {
    size_t count = 0;
    for (size_t i = 0; i < text.size(); ++count) DecodeUtf8(text, i);
    return count;
}

std::string_view Substring(std::string_view text, size_t first, size_t count) {
    size_t begin = 0;
    for (; first > 0 && begin < text.size(); --first) DecodeUtf8(text, begin);
    size_t end = begin;
    for (; count > 0 && end < text.size(); --count) DecodeUtf8(text, end);
    return text.substr(begin, end - begin);
}

bool IsUtf8(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        size_t start = i;
        if (static_cast<unsigned char>(text[i]) < 0x80)
            ++i;
        else if (DecodeUtf8(text, i) == ReplacementCharacter && text.substr(start, i - start) != "\uFFFD")
            return false;
    }
    return true;
}

std::string ToAscii(std::string_view text) {
    std::string ascii;
    for (size_t i = 0; i < text.size();) {
        char32_t character = DecodeUtf8(text, i);
        ascii += character < 0x80 ? static_cast<char>(character) : '?';
    }
    return ascii;
}

namespace {

// In these ranges upper and lower case letters take turns, the upper one first.
bool IsPaired(char32_t c) {
    return (c >= 0x100 && c <= 0x12F) || (c >= 0x132 && c <= 0x137) || (c >= 0x14A && c <= 0x177) ||
           (c >= 0x460 && c <= 0x481) || (c >= 0x48A && c <= 0x4BF) || (c >= 0x4D0 && c <= 0x52F) ||
           (c >= 0x1E00 && c <= 0x1E95) || (c >= 0x1EA0 && c <= 0x1EFF);
}
bool IsPairedFromOdd(char32_t c) {
    return (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E) || (c >= 0x4C1 && c <= 0x4CE);
}

// Blocks of capitals whose small letters lie at a fixed distance.
struct Block {
    char32_t First, Last, Distance;
};
constexpr Block Blocks[] = {{'A', 'Z', 32},     {0xC0, 0xD6, 32},   {0xD8, 0xDE, 32},   {0x386, 0x386, 38},
                            {0x388, 0x38A, 37}, {0x38C, 0x38C, 64}, {0x38E, 0x38F, 63}, {0x391, 0x3A1, 32},
                            {0x3A3, 0x3AB, 32}, {0x400, 0x40F, 80}, {0x410, 0x42F, 32}};

template <class Change>
std::string Each(std::string_view text, Change change) {
    std::string changed;
    changed.reserve(text.size());
    for (size_t i = 0; i < text.size();) AppendUtf8(changed, change(DecodeUtf8(text, i)));
    return changed;
}

}  // namespace

char32_t ToLower(char32_t c) {
    for (const Block& block : Blocks)
        if (c >= block.First && c <= block.Last) return c + block.Distance;
    if (c == 0x178) return 0xFF;
    if (IsPaired(c)) return c | 1;
    if (IsPairedFromOdd(c)) return c + (c & 1);
    return c;
}

char32_t ToUpper(char32_t c) {
    for (const Block& block : Blocks)
        if (c >= block.First + block.Distance && c <= block.Last + block.Distance) return c - block.Distance;
    if (c == 0xFF) return 0x178;
    if (c == 0x3C2) return 0x3A3;  // the sigma at the end of a word
    if (IsPaired(c)) return c & ~char32_t{1};
    if (IsPairedFromOdd(c)) return c - !(c & 1);
    return c;
}

std::string ToLower(std::string_view text) {
    return Each(text, [](char32_t c) { return ToLower(c); });
}
std::string ToUpper(std::string_view text) {
    return Each(text, [](char32_t c) { return ToUpper(c); });
}

bool SameIgnoringCase(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    for (size_t i = 0; i < a.size(); ++i)
        if (ToLowerAscii(a[i]) != ToLowerAscii(b[i])) return false;
    return true;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n";
    size_t first = text.find_first_not_of(Blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

}  // namespace Engine
