// Texts are UTF-8 everywhere. A broken sequence never stops anything: each of its bytes counts as one replacement
// character.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

inline constexpr char32_t ReplacementCharacter = 0xFFFD;

// The character at this byte position, which moves to the next one. Position must be inside the text.
char32_t DecodeUtf8(std::string_view text, size_t& position);
void AppendUtf8(std::string& text, char32_t character);

std::u32string Characters(std::string_view text);
size_t CharacterCount(std::string_view text);
// By characters, not bytes; cut off at the ends of the text.
std::string_view Substring(std::string_view text, size_t first, size_t count = std::string_view::npos);
bool IsUtf8(std::string_view text);

// Upper and lower case of the Latin, Greek and Cyrillic alphabets; other characters stay as they are.
char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
constexpr char ToLowerAscii(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

bool SameIgnoringCase(std::string_view a, std::string_view b);  // A to Z only
std::string_view Trim(std::string_view text);                   // without blanks at both ends

}  // namespace Engine
