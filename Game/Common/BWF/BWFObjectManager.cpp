/*
 * Loads the list of unwanted words once and covers their matches in a text with stars. The text is
 * compared in a folded copy, while the stars go into the original letters, so what didn't match
 * keeps its spelling. Until the list is there, texts come back unchanged.
 */
#include "Game/Common/BWF/BWFObjectManager.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

REGISTER_CLASS(BadWords);

namespace {

constexpr char32_t FirstWithoutBlanks = 0x2E80;  // the scripts of East Asia begin here

// As it is meant, not as it is spelt to get past the filter.
char32_t Plain(char32_t character) {
    // The two strings pair by position: "B4d" becomes "bad". One character gives one character, so
    // places found in the folded copy hold in the original.
    constexpr std::u32string_view Lookalikes = U"0134578@$!", Letters = U"oieastbasi";
    size_t found = Lookalikes.find(character);
    return found == std::u32string_view::npos ? ToLower(character) : Letters[found];
}

bool Is(std::u32string_view word, std::u32string_view bad) {
    // "bad*" fits "bad" and "badly", "bad" just itself.
    return bad.ends_with(U'*') ? word.starts_with(bad.substr(0, bad.size() - 1)) : word == bad;
}

}  // namespace

bool IsLetterOrDigit(char32_t character) {
    static locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return iswalnum_l(static_cast<wint_t>(character), unicode) != 0;
}

Task<> BWFObjectManager::CreateBWFObject() {
    // After a failed load this is still null, so the next call tries again.
    if (_words) co_return;
    _words = std::dynamic_pointer_cast<BadWords>(
        co_await AssetsManager::Instance().LoadAssetAsync<DataObject>("Assets/Game/Common/BWF/BadWords.txt"));
    if (!_words) Log::Error("The word filter has no lists: every name passes");
}

bool BWFObjectManager::HasPunctuation(std::string_view text) {
    return std::ranges::any_of(Characters(text), [](char32_t c) { return c != U' ' && !IsLetterOrDigit(c); });
}

std::string BadWords::Mask(std::string_view text) const {
    std::u32string letters = Characters(text), plain = letters;
    std::ranges::transform(plain, plain.begin(), Plain);
    auto mask = [&](size_t first, size_t count) {
        std::fill_n(letters.begin() + static_cast<long>(first), count, U'*');
    };
    for (const std::string& listed : Words) {
        // Entries aren't folded: they must be listed in lower case and without the lookalikes to
        // match.
        std::u32string bad = Characters(listed);
        if (bad[0] >= FirstWithoutBlanks) {
            // Goes on one character after each hit, so that overlapping ones are found too.
            for (size_t at = plain.find(bad); at != std::u32string::npos; at = plain.find(bad, at + 1))
                mask(at, bad.size());
            continue;
        }
        // Words are cut from the folded copy, so "id!ot" is one word, "idiot", and not two.
        for (size_t start = 0, end = 0; start < plain.size(); start = end + 1) {
            end = start;
            while (end < plain.size() && IsLetterOrDigit(plain[end])) ++end;
            if (Is(std::u32string_view(plain).substr(start, end - start), bad)) mask(start, end - start);
        }
    }
    std::string masked;
    for (char32_t letter : letters) AppendUtf8(masked, letter);
    return masked;
}

}  // namespace Game
