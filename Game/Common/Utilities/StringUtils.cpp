/*
 * Searches, cuts and converts UTF-8 text. The searching functions share FindFirst and FindLast,
 * which work on bytes and give None for a miss; Before and After turn that position into a piece
 * of text or into nothing. Functions that take or return positions convert between bytes and
 * characters at their edges. Zipping and unzipping agree on a byte-order mark in front of the
 * text.
 */
#include "Game/Common/Utilities/StringUtils.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Game/Common/Utilities/Localization.h"

namespace Game {
namespace {

using StringUtils::Compare;
constexpr size_t None = std::string_view::npos;
constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

// Compares byte by byte. That suffices for UTF-8, because the bytes of characters beyond ASCII are
// never equal to a letter from A to Z.
auto Comparer(Compare compare) {
    return
        [compare](char a, char b) { return compare == Compare::Exactly ? a == b : ToLowerAscii(a) == ToLowerAscii(b); };
}
size_t FindFirst(std::string_view text, std::string_view match, Compare compare) {
    auto found = std::search(text.begin(), text.end(), match.begin(), match.end(), Comparer(compare));
    // An empty match is found at 0, even in an empty text, where the search also returns the end;
    // hence the second condition.
    return found == text.end() && !match.empty() ? None : static_cast<size_t>(found - text.begin());
}
size_t FindLast(std::string_view text, std::string_view match, Compare compare) {
    auto found = std::find_end(text.begin(), text.end(), match.begin(), match.end(), Comparer(compare));
    // An empty match counts as found at the very end of the text.
    return found == text.end() && !match.empty() ? None : static_cast<size_t>(found - text.begin());
}

std::optional<std::string> Before(std::string_view text, size_t position) {
    if (position == None) return std::nullopt;
    return std::string(text.substr(0, position));
}
std::optional<std::string> After(std::string_view text, size_t position, std::string_view match) {
    if (position == None) return std::nullopt;
    return std::string(text.substr(position + match.size()));
}

std::string ChangeFirst(std::string_view text, char32_t (*change)(char32_t)) {
    std::string changed;
    if (text.empty()) return changed;
    size_t rest = 0;
    // Decoding moves rest behind the first character, however many bytes it has, so the remainder
    // is copied unchanged.
    AppendUtf8(changed, change(DecodeUtf8(text, rest)));
    return changed += text.substr(rest);
}

}  // namespace

std::string StringUtils::GetLocalizedText(std::string_view key) {
    if (key.empty()) {
        Log::Warn("文字索引不可以为空");
        return "";
    }
    const std::string* text = Localization::Find(key);
    // A text of nothing but blanks counts as missing, and the key is shown instead.
    return text && !Trim(*text).empty() ? *text : std::string(key);
}

bool StringUtils::WrappedIn(std::string_view text, std::string_view match, Compare compare) {
    // The length is checked first, or the subtraction below would wrap around. Both ends may
    // overlap: a single quote mark is wrapped in quote marks.
    return text.size() >= match.size() && FindFirst(text.substr(0, match.size()), match, compare) == 0 &&
           FindFirst(text.substr(text.size() - match.size()), match, compare) == 0;
}

std::optional<std::string> StringUtils::TrySubset(std::string_view text, int start, int end) {
    if (Trim(text).empty() || start < 0 || end < start || end >= static_cast<int>(CharacterCount(text)))
        return std::nullopt;
    // Both ends are included, hence the + 1: 1 to 3 of "Hello" are 3 characters, "ell".
    return std::string(Substring(text, static_cast<size_t>(start), static_cast<size_t>(end - start + 1)));
}

std::optional<std::string> StringUtils::GetBetween(std::string_view text, std::string_view start, std::string_view end,
                                                   Compare compare) {
    // The end is searched only behind the first start: "a[b][c]" with "[" and "]" leaves "b][c]"
    // and then gives "b".
    auto rest = GetAfterFirst(text, start, compare);
    return rest ? GetBefore(*rest, end, compare) : std::nullopt;
}
std::optional<std::string> StringUtils::GetBefore(std::string_view text, std::string_view match, Compare compare) {
    return Before(text, FindFirst(text, match, compare));
}
std::optional<std::string> StringUtils::GetBeforeLast(std::string_view text, std::string_view match, Compare compare) {
    return Before(text, FindLast(text, match, compare));
}
std::optional<std::string> StringUtils::GetAfterFirst(std::string_view text, std::string_view match, Compare compare) {
    return After(text, FindFirst(text, match, compare), match);
}
std::optional<std::string> StringUtils::GetAfter(std::string_view text, std::string_view match, Compare compare) {
    return After(text, FindLast(text, match, compare), match);
}
std::string StringUtils::TrimEnd(std::string_view text, std::string_view ending) {
    // Takes off one ending at most; a repeated one stays.
    if (text.ends_with(ending)) text.remove_suffix(ending.size());
    return std::string(text);
}

std::string StringUtils::FormatFileSize(double size, int unit) {
    constexpr const char* Units[] = {"B", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
    constexpr int Largest = std::size(Units) - 1;
    // Starts at the given unit and climbs while the number has 1024 or more: 1536 with unit 0
    // becomes 1.5 with unit 1, "1.5 KB". At YB it stops, however large the number is.
    for (unit = std::clamp(unit, 0, Largest); size >= 1024 && unit < Largest; ++unit) size /= 1024;
    return Format("{0:G4} {1}", size, Units[unit]);
}

std::string StringUtils::FirstToLower(std::string_view text) {
    return ChangeFirst(text, ToLower);
}
std::string StringUtils::FirstToUpper(std::string_view text) {
    return ChangeFirst(text, ToUpper);
}

std::string StringUtils::CamelToSnake(std::string_view text) {
    std::string snake;
    bool followsCapital = true;  // nothing stands before the first character
    for (size_t position = 0; position < text.size();) {
        char32_t character = DecodeUtf8(text, position);
        // A capital is whatever ToLower changes, so digits and signs are none: "a1B" gives "a1_b",
        // while "HTTPServer" gives "httpserver".
        bool isCapital = ToLower(character) != character;
        if (isCapital && !followsCapital) snake += '_';
        AppendUtf8(snake, ToLower(character));
        followsCapital = isCapital;
    }
    return snake;
}

int StringUtils::IndexOfNth(std::string_view text, std::string_view match, int n) {
    if (n < 0) throw std::invalid_argument("Can not find a negative index of substring in string. Must start with 0");
    size_t found = text.find(match);
    // Steps on by one byte, not by the length of the match, so that overlapping ones count: "aa"
    // in "aaa" with n = 1 is found at 1.
    for (; n > 0 && found != None; --n) found = text.find(match, found + 1);
    return found == None ? -1 : static_cast<int>(CharacterCount(text.substr(0, found)));
}

std::string StringUtils::ZipString(std::string_view text) {
    return Deflate(std::string(ByteOrderMark) += text);
}
std::optional<std::string> StringUtils::UnzipString(std::string_view bytes) {
    std::optional<std::string> text = Inflate(bytes);
    // The mark is optional here, so streams packed without it can be read too.
    if (text && text->starts_with(ByteOrderMark)) text->erase(0, ByteOrderMark.size());
    return text;
}
// The text is taken by value because the coroutine goes on after the caller's expression has
// ended; a view could dangle by then.
Task<std::string> StringUtils::ZipStringAsync(std::string text) {
    co_await NextFrame();
    co_return ZipString(text);
}
Task<std::optional<std::string>> StringUtils::UnzipStringAsync(std::string bytes) {
    co_await NextFrame();
    co_return UnzipString(bytes);
}

}  // namespace Game
