/*
 * Checks how texts are looked up, translated, cut, formatted and packed, and how dates and
 * language codes are written. The localization tests share a fixture that loads a few English and
 * French texts; the chosen language is global, so it is set back to English after each of them.
 * The other tests mostly call plain functions and compare results, where an empty optional means
 * that nothing was found or the input could not be used.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/LocaleUtils.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {
namespace {

using namespace StringUtils;

class Texts : public testing::Test {
protected:
    Texts() {
        Localization::LoadTexts("English", "DAYS \"{0}d\"\nBLANK \" \"\nHELLO \"Hello\"");
        Localization::LoadTexts("French", "HELLO \"Bonjour\"");
    }
    ~Texts() override { Localization::SetLanguage("English"); }
    LogCapture Log;
};

TEST_F(Texts, AKeyWithoutATextStandsForItself) {
    EXPECT_EQ(GetLocalizedString("DAYS", 5), "5d");
    EXPECT_EQ(GetLocalizedString("DAYS"), "{0}d");
    // A text of nothing but blanks counts as missing, so the key comes back.
    EXPECT_EQ(GetLocalizedString("BLANK"), "BLANK");
    // No such key is loaded, so the key itself serves as the pattern and its places are filled.
    EXPECT_EQ(GetLocalizedString("{0} of {1}", 1, "two"), "1 of two");
    // Falling back to the key is silent; only the empty key below brings a warning.
    EXPECT_EQ(Log.Lines().size(), 0u);
    EXPECT_EQ(GetLocalizedString(""), "");
    EXPECT_EQ(Log.Count(LogLevel::Warn), 1u);
}

TEST_F(Texts, WordsAndNumbersFollowTheLanguage) {
    Localization::LoadTexts("English", "GUESTS \"{0} {0:guest|guests}\"");
    Localization::LoadTexts("French", "GUESTS \"{0} {0:client|clients}\"");
    auto guests = [](auto count) { return GetLocalizedString("GUESTS", count); };
    EXPECT_EQ(guests(1) + ", " + guests(2) + ", " + guests(0), "1 guest, 2 guests, 0 guests");
    EXPECT_EQ(guests("1"), "1 guest");
    // Inside a form, "#" is replaced by the number that chose it.
    EXPECT_EQ(GetLocalizedString("{0:once|# times}", 1) + GetLocalizedString(", {0:once|# times}", 3), "once, 3 times");
    EXPECT_EQ(Localization::NumberText(1234.5, "N1"), "1,234.5");
    Localization::SetLanguage("French");
    // French uses the singular for 0 as well, where English says "0 guests".
    EXPECT_EQ(guests(1) + ", " + guests(2) + ", " + guests(0), "1 client, 2 clients, 0 client");
    // The escape takes exactly four hex digits, so this reads as a no-break space followed by 234.
    EXPECT_EQ(Localization::NumberText(1234.5, "N1"), "1\u00A0234,5");
}

TEST_F(Texts, WindowsFollowTheLanguage) {
    UIText greeting;
    greeting.SetKey("HELLO");
    EXPECT_EQ(greeting.Text(), "Hello");
    EXPECT_TRUE(Localization::SetLanguage("French"));
    greeting.SetKey("HELLO");
    EXPECT_EQ(greeting.Text(), "Bonjour");
    // An unknown language is refused and leaves the current one in place.
    EXPECT_FALSE(Localization::SetLanguage("Klingon"));
    EXPECT_EQ(Localization::CurrentLanguage(), "French");
}

TEST_F(Texts, ATextWithoutQuotesIsReportedWithItsLine) {
    // The broken second line must not cost the good first one; the report names the language's
    // file and the line.
    Localization::LoadTexts("English", "GOOD \"Good\"\nBAD Not so good");
    EXPECT_EQ(GetLocalizedString("GOOD"), "Good");
    EXPECT_TRUE(Log.Has("English.txt:2: "));
}

TEST(StringUtils, PartsOfATextAreFoundByTheirBorders) {
    // Both borders belong to the part: 2 to 4 gives three characters. They count characters and
    // not bytes, or the two-byte "ä" would shift the "ö" below.
    EXPECT_EQ(TrySubset("abcdef", 2, 4), "cde");
    EXPECT_EQ(TrySubset("äöü", 1, 1), "ö");
    // A start behind the end, a negative start, and an end of 6 where the last index is 5.
    for (auto [start, end] : {std::pair{4, 2}, {-1, 2}, {0, 6}})
        EXPECT_EQ(TrySubset("abcdef", start, end), std::nullopt);

    EXPECT_EQ(GetBefore("a.b.c", "."), "a");
    EXPECT_EQ(GetBeforeLast("a.b.c", "."), "a.b");
    EXPECT_EQ(GetAfterFirst("a.b.c", "."), "b.c");
    EXPECT_EQ(GetAfter("a.b.c", "."), "c");
    // An empty result says that the border was found at the very end; nullopt says that it was not
    // found.
    EXPECT_EQ(GetAfter("a.b.c", "c"), "");
    EXPECT_EQ(GetAfter("a.b.c", "C"), std::nullopt);
    EXPECT_EQ(GetAfter("a.b.c", "B", Compare::IgnoringCase), ".c");

    EXPECT_EQ(GetBetween("x(1)(2)", "(", ")"), "1");
    EXPECT_EQ(GetBetween(")(", "(", ")"), std::nullopt);
    EXPECT_TRUE(WrappedIn("Abca", "a", Compare::IgnoringCase));
    EXPECT_FALSE(WrappedIn("Abca", "a"));
    // The ending is taken off once, not as often as it occurs.
    EXPECT_EQ(TrimEnd("a.b.b", ".b"), "a.b");

    // Occurrences count from 0, so 1 asks for the second. Too high a number gives -1, a negative
    // one throws.
    EXPECT_EQ(IndexOfNth("aaa", "a", 1), 1);
    EXPECT_EQ(IndexOfNth("aaa", "aa", 1), 1) << "they overlap";
    EXPECT_EQ(IndexOfNth("aaa", "a", 3), -1);
    EXPECT_THROW(IndexOfNth("aaa", "a", -1), std::invalid_argument);
}

TEST(StringUtils, SizesAndCasesHaveTheirForms) {
    EXPECT_EQ(FormatFileSize(1023), "1023 B");
    EXPECT_EQ(FormatFileSize(1536), "1.5 KB");
    EXPECT_EQ(FormatFileSize(1048576), "1 MB");
    // The second argument is the unit of the given number, counted from B as 0, which makes 8 YB.
    EXPECT_EQ(FormatFileSize(2048, 8), "2048 YB") << "there is no larger unit";

    // An underscore goes only where a capital follows a small letter, so a run of capitals stays
    // together.
    for (auto [camel, snake] :
         {std::pair{"EmojiKind", "emoji_kind"}, {"HTTPServer", "httpserver"}, {"myHTTP", "my_http"}})
        EXPECT_EQ(CamelToSnake(camel), snake);
    EXPECT_EQ(FirstToLower("Äpfel"), "äpfel");
    EXPECT_EQ(FirstToUpper("x"), "X");
}

TEST(StringUtils, PackedTextsComeBack) {
    EXPECT_EQ(UnzipString(ZipString("Crème brûlée")), "Crème brûlée");
    EXPECT_EQ(UnzipString("not packed"), std::nullopt);
}

TEST(DateTimeUtils, DatesSurviveTheirText) {
    DateTime supper(2023, 12, 31, 23, 59, 59);
    EXPECT_EQ(DateTimeUtils::ToUnifiedString(supper), "12/31/2023 23:59:59");
    EXPECT_EQ(DateTimeUtils::Convert2DateTime("12/31/2023 23:59:59"), supper);
    // Unreadable text gives the default date, which a caller cannot tell from that date itself.
    EXPECT_EQ(DateTimeUtils::Convert2DateTime("soon"), DateTime());
}

TEST(LocaleUtils, SomeLanguagesHaveOldCodes) {
    FakeDevice phone;
    Device::Use(&phone);
    for (auto [language, code] : {std::pair{Language::Belarusian, "BY"},
                                  {Language::Hebrew, "IW"},
                                  {Language::ChineseTraditional, "ZH"},
                                  {Language::Unknown, "EN"}}) {
        phone.Language = language;
        EXPECT_EQ(LocaleUtils::Get2LetterIsoCodeFromSystemLanguage(), code);
    }
    // The phone is local to this test, so the global pointer must be cleared before it goes.
    Device::Use(nullptr);
}

}  // namespace
}  // namespace Game
