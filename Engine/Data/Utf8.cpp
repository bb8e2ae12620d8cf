/*
 * Reads and writes UTF-8 one character at a time, and builds counting, cutting, checking and
 * change of case on these two steps. DecodeUtf8 moves the position on by at least one byte
 * whatever it finds, so the loops that walk a text with it come to an end. Case changes decode a
 * character, change it and append it again, so the result can have another length in bytes.
 * SameIgnoringCase and Trim work on the bytes themselves.
 */
#include "Engine/Data/Utf8.h"

#include <clocale>
#include <cwctype>

namespace Engine {

char32_t DecodeUtf8(std::string_view text, size_t& position) {
    auto first = static_cast<unsigned char>(text[position++]);
    if (first < 0x80) return first;
    int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // Bytes 0x80 to 0xC1 can't begin a character, and those above 0xF4 would lead past 0x10FFFF.
    // The position is already behind the first byte, so the difference is what is left of the
    // text.
    if (first < 0xC2 || first > 0xF4 || text.size() - position < static_cast<size_t>(following))
        return ReplacementCharacter;
    // The more bytes follow, the fewer bits the first one holds: 5, 4 or 3. For E2 82 AC two
    // follow, the mask is 0x0F, and the value grows from 0x2 over 0x82 to 0x20AC.
    char32_t character = first & (0x3Fu >> following);
    for (int i = 0; i < following; ++i) {
        auto next = static_cast<unsigned char>(text[position + static_cast<size_t>(i)]);
        if ((next & 0xC0) != 0x80) return ReplacementCharacter;
        character = character << 6 | (next & 0x3F);
    }
    // The smallest value that needs so many bytes; a lower one was written longer than allowed,
    // such as E0 80 80 for 0.
    static constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
    if (character < Smallest[following] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return ReplacementCharacter;
    // Moved only now: after a broken sequence the next call begins at its second byte.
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
    // Stops at the end of the text, so begin is never beyond what substr accepts.
    for (; first > 0 && begin < text.size(); --first) DecodeUtf8(text, begin);
    size_t end = begin;
    for (; count > 0 && end < text.size(); --count) DecodeUtf8(text, end);
    return text.substr(begin, end - begin);
}

bool IsUtf8(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        size_t start = i;
        // U+FFFD may truly stand in the text, as three bytes. It is an error only where other
        // bytes led to it.
        if (static_cast<unsigned char>(text[i]) < 0x80)
            ++i;
        else if (DecodeUtf8(text, i) == ReplacementCharacter && text.substr(start, i - start) != "\uFFFD")
            return false;
    }
    return true;
}

namespace {

// The same on every device, whatever language it speaks.
locale_t Unicode() {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return unicode;
}

template <class Change>
std::string Each(std::string_view text, Change change) {
    std::string changed;
    changed.reserve(text.size());
    for (size_t i = 0; i < text.size();) AppendUtf8(changed, change(DecodeUtf8(text, i)));
    return changed;
}

}  // namespace

char32_t ToLower(char32_t c) {
    // ASCII needs no locale, and without one only A to Z change.
    if (c < 0x80 || !Unicode()) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), Unicode()));
}
char32_t ToUpper(char32_t c) {
    if (c < 0x80 || !Unicode()) return c >= 'a' && c <= 'z' ? c - 32 : c;
    return static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), Unicode()));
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
    // Nothing but blanks, or nothing at all: there is no first character to count from.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

}  // namespace Engine
