// The player's texts, and small operations on any text. Positions and lengths count characters, not bytes; ignoring
// the case concerns A to Z only.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Core/Task.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"
#include "Game/Engine.h"

namespace Game::StringUtils {

enum class Compare { Exactly, IgnoringCase };

std::string GetLocalizedText(std::string_view key);  // without arguments; braces stay
// The text of the key in the player's language with {0}, {1} … filled in. A key without a text stands for itself; an
// empty key is logged and gives an empty text.
template <class... Arguments>
std::string GetLocalizedString(std::string_view key, const Arguments&... arguments) {
    if constexpr (sizeof...(arguments) == 0)
        return GetLocalizedText(key);
    else
        return Format(GetLocalizedText(key), arguments...);
}

inline bool IsNullOrEmpty(std::string_view text) {
    return text.empty();
}
inline bool EqualsFast(std::string_view a, std::string_view b) {
    return a == b;
}
inline bool EqualsFastIgnoreCase(std::string_view a, std::string_view b) {
    return SameIgnoringCase(a, b);
}
inline bool StartsWithFast(std::string_view text, std::string_view match) {
    return text.starts_with(match);
}
inline bool EndsWithFast(std::string_view text, std::string_view match) {
    return text.ends_with(match);
}
bool WrappedIn(std::string_view text, std::string_view match, Compare compare = Compare::Exactly);

// Nothing when the text has no such part.
std::optional<std::string> TrySubset(std::string_view text, int start, int end);  // end included
std::optional<std::string> GetBetween(std::string_view text, std::string_view start, std::string_view end,
                                      Compare compare = Compare::Exactly);
std::optional<std::string> GetBefore(std::string_view text, std::string_view match, Compare compare = Compare::Exactly);
std::optional<std::string> GetBeforeLast(std::string_view text, std::string_view match,
                                         Compare compare = Compare::Exactly);
std::optional<std::string> GetAfterFirst(std::string_view text, std::string_view match,
                                         Compare compare = Compare::Exactly);
std::optional<std::string> GetAfter(std::string_view text, std::string_view match,  // after the last one
                                    Compare compare = Compare::Exactly);
std::string TrimEnd(std::string_view text, std::string_view ending);

// "1.5 KB". Unit 0 is B, 1 is KB and so on up to YB.
std::string FormatFileSize(double size, int unit = 0);

std::string FirstToLower(std::string_view text);
std::string FirstToUpper(std::string_view text);
std::string CamelToSnake(std::string_view text);  // EmojiKind gives emoji_kind; a run of capitals stays together

// The position of the match after n others, overlapping ones included; -1 when there are fewer. A negative n throws.
int IndexOfNth(std::string_view text, std::string_view match, int n);

// A raw DEFLATE stream of UTF-8 with a byte-order mark. Damaged bytes give nothing.
std::string ZipString(std::string_view text);
std::optional<std::string> UnzipString(std::string_view bytes);
Task<std::string> ZipStringAsync(std::string text);
Task<std::optional<std::string>> UnzipStringAsync(std::string bytes);

}  // namespace Game::StringUtils
