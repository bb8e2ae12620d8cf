/*
 * Checks the helpers for rounding, reading numbers, UTF-8, versions and colours through plain
 * calls that share no state. Most tests are tables of inputs with their results. Readers give an
 * empty result for text they cannot take as a whole, while rounding has an answer for each input
 * by clamping.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <random>

#include "Engine/Data/Colors.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Data/Version.h"

namespace Engine {
namespace {

TEST(Numbers, RoundAsTheirNamesSay) {
    struct Case {
        double Value;
        int Floor, Zero, Even;
    };
    // Halves tell the three ways apart: -2.5 gives -3, -2 and -2, and 3.5 gives 4 only to the
    // nearest even. Values beyond int stop at its limits, and NaN becomes 0.
    for (auto [value, floor, zero, even] : {Case{2.5, 2, 2, 2},
                                            {3.5, 3, 3, 4},
                                            {-2.5, -3, -2, -2},
                                            {-0.5, -1, 0, 0},
                                            {2.9, 2, 2, 3},
                                            {1e300, INT32_MAX, INT32_MAX, INT32_MAX},
                                            {-1e300, INT32_MIN, INT32_MIN, INT32_MIN},
                                            {std::nan(""), 0, 0, 0}}) {
        EXPECT_EQ(FloorToInt(value), floor) << value;
        EXPECT_EQ(TowardZero(value), zero) << value;
        EXPECT_EQ(HalfToEven(value), even) << value;
    }
    // INT64_MAX is about 9.22e18, so this lies just beyond it, where a plain cast would be
    // undefined.
    EXPECT_EQ(TowardZero64(9.3e18), INT64_MAX);
    EXPECT_EQ(TowardZero64(-9.3e18), INT64_MIN);
}

TEST(Numbers, AreReadWholeOrNotAtAll) {
    EXPECT_EQ(ReadInt("+5"), 5);
    EXPECT_EQ(ReadFloat("-2.5e1"), -25);
    for (const char* text : {"", "5x", " 5", "5000000000", "+-5", "0x5"}) EXPECT_FALSE(ReadInt(text)) << text;
    for (const char* text : {"", "nan", "inf", "1e999", "1,5"}) EXPECT_FALSE(ReadDouble(text)) << text;
}

TEST(Numbers, WideningAFloatKeepsItsShortTextAndItsValue) {
    // A plain cast would give 0.10000000149, the float's exact value; Widen gives the double
    // nearest to its short text.
    EXPECT_EQ(Widen(0.1f), 0.1);
    EXPECT_EQ(Widen(16777216.0f), 16777216.0);
    std::mt19937 random(1);
    for (int i = 0; i < 100000; ++i) {
        // Random bits reach all sizes of float, tiny ones included. NaN must be skipped because it
        // never equals itself.
        float value = std::bit_cast<float>(static_cast<uint32_t>(random()));
        if (std::isfinite(value)) {
            ASSERT_EQ(static_cast<float>(Widen(value)), value);
        }
    }
}

TEST(Utf8, CountsAndCutsByCharacters) {
    std::string text = "Käse🍳x";
    EXPECT_EQ(CharacterCount(text), 6u);
    EXPECT_EQ(Substring(text, 1, 4), "äse🍳");
    EXPECT_EQ(Substring(text, 5), "x");
    // The text has 10 bytes but 6 characters, so 9 is past the end and gives an empty text.
    EXPECT_EQ(Substring(text, 9, 2), "");
}

TEST(Utf8, BrokenBytesBecomeReplacementCharacters) {
    // Each broken byte is replaced singly: the cut-off "\xE2\x82" becomes two replacement
    // characters, not one.
    for (std::string_view broken : {"\xFF", "\xC0\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xE2\x82", "\x80"}) {
        EXPECT_FALSE(IsUtf8(broken));
        EXPECT_EQ(Characters(broken), std::u32string(broken.size(), ReplacementCharacter));
    }
    EXPECT_TRUE(IsUtf8("\uFFFD€"));
}

TEST(Utf8, CaseKnowsTheAlphabetsOfTheGame) {
    // ß stays, as its usual capital form is two letters, and both forms of small sigma become Σ.
    EXPECT_EQ(ToUpper("straße çãőż привет ёж άσος"), "STRAßE ÇÃŐŻ ПРИВЕТ ЁЖ ΆΣΟΣ");
    EXPECT_EQ(ToLower("ÇÃŐŻ ПРИВЕТ ЁЖ ẤŸ×"), "çãőż привет ёж ấÿ×");
    EXPECT_TRUE(SameIgnoringCase("Save", "sAVE"));
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
}

TEST(Version, ComparesNumberByNumber) {
    EXPECT_LT(*Version::Read("0.1.19"), *Version::Read("0.2"));
    EXPECT_LT(*Version::Read("0.9.0"), *Version::Read("0.10.0"));
    // Missing numbers count as zero.
    EXPECT_EQ(*Version::Read("1.0"), *Version::Read("1.0.0"));
    EXPECT_EQ(Version::Read("1.2.3.4")->ToText(), "1.2.3.4");
    for (const char* text : {"", "1", "1.", "1.x", "1.2.3.4.5", "1.-2"}) EXPECT_FALSE(Version::Read(text)) << text;
}

TEST(Colors, AreReadAsPeopleWriteThem) {
    EXPECT_EQ(ReadColor("#ff8000"), Color::Bytes(255, 128, 0));
    EXPECT_EQ(ReadColor("#f00"), Color::Bytes(255, 0, 0));
    EXPECT_EQ(ReadColor("#FF800040"), Color::Bytes(255, 128, 0, 64));
    EXPECT_EQ(ReadColor("aliceblue"), Color::Bytes(0xF0, 0xF8, 0xFF));
    EXPECT_EQ(ReadColor("yellowgreen"), Color::Bytes(0x9A, 0xCD, 0x32));
    for (const char* text : {"", "#", "#ff80", "#gg0000", "ff8000", "zebra"}) EXPECT_FALSE(ReadColor(text)) << text;
    EXPECT_EQ(ColorText(Color::Bytes(255, 128, 0)), "#ff8000");
    // Alpha is written only when it is not 255.
    EXPECT_EQ(ColorText(Color::Bytes(1, 2, 3, 4)), "#01020304");
}

}  // namespace
}  // namespace Engine
