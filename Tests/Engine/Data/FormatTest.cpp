/*
 * Checks how values become text, first through Format with its numbered places, then through
 * FormatNumber with a table of numbers, patterns and results. Format hands back a pattern it can't
 * read unchanged and logs one warning. The last part feeds it random patterns, where the only
 * demand is that it returns.
 */
#include "Engine/Data/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <random>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Log.h"

namespace Engine {
namespace {

ENUM(Mood, Happy)

TEST(Format, FillsValuesInTheirForm) {
    DateTime time(2024, 3, 7, 14, 5, 9);
    EXPECT_EQ(Format("{0} of {1}, {0}!", 3, std::string("ten")), "3 of ten, 3!");
    // The float 0.1f must print as 0.1, not with the digits that show up when it is widened to a
    // double.
    EXPECT_EQ(Format("{0} {1} {2} {3}", 10.0, 12.5f, 0.1f, true), "10 12.5 0.1 True");
    EXPECT_EQ(Format("{0} {1:HH:mm}", Mood::Happy, time), "Happy 14:05");
    EXPECT_EQ(Format("{0}", time), "03/07/2024 14:05:09");
    // A doubled brace prints one brace. Width counts characters, not bytes: "ä" has two bytes in
    // UTF-8 but still gets three spaces to fill 4, and a negative width pads on the right.
    EXPECT_EQ(Format("{{{0,4}|{0,-3}}}", "ä"), "{   ä|ä  }");
}

TEST(Format, NumbersFollowTheirPattern) {
    struct Case {
        double Number;
        const char* Form;
        const char* Text;
    };
    // Only the first entry names Case, which is enough to deduce the list's type. Halves round
    // away from zero on the decimal digits: 2.675 gives 2.68 although the double lies slightly
    // below it. A negative number that rounds to zero loses its sign.
    for (auto [number, form, text] : {Case{2.5, "F2", "2.50"},
                                      {2.675, "F2", "2.68"},
                                      {0.5, "F0", "1"},
                                      {-0.001, "F2", "0.00"},
                                      {1536.0 / 1024, "G4", "1.5"},
                                      {1023, "G4", "1023"},
                                      {12345, "G4", "1.235E+04"},
                                      {0.00001234, "G2", "1.2E-05"},
                                      {1234567.891, "N0", "1,234,568"},
                                      {999.5, "N0", "1,000"},
                                      {12, "D4", "0012"},
                                      {255, "X4", "00FF"},
                                      {0.256, "P1", "25.6 %"},
                                      {1234.5, "E2", "1.23E+003"},
                                      {0, "#.#", ""},
                                      {0.25, "#.#", ".3"},
                                      {3, "#.#", "3"},
                                      {0.5, "#0.00", "0.50"},
                                      {7, "00", "07"},
                                      {123, "00", "123"},
                                      {2.5, "0.00", "2.50"},
                                      {9.999, "0.0#", "10.0"},
                                      {1234567, "#,##0", "1,234,567"},
                                      {12, "#,##0.0", "12.0"},
                                      {0.31, "0%", "31%"},
                                      {-5, "0;(0);zero", "(5)"},
                                      {0, "0;(0);zero", "zero"},
                                      {-5, "0.0", "-5.0"},
                                      {5, "0' pcs'", "5 pcs"},
                                      {5551234, "000-0000", "555-1234"},
                                      {1e20, "", "1E+20"},
                                      {-12.5, "", "-12.5"},
                                      {0.1 + 0.2, "F3", "0.300"},
                                      {std::nan(""), "F2", "NaN"}}) {
        EXPECT_EQ(FormatNumber(number, form), text) << number << " as " << form;
    }
    // The magnitude of this number is one more than int64_t can hold, so it can't be negated in
    // its own type before the digits are written.
    EXPECT_EQ(FormatNumber(std::numeric_limits<int64_t>::min(), "N0"), "-9,223,372,036,854,775,808");
}

TEST(Format, ABadPatternIsShownAsItIs) {
    for (const char* pattern : {"{0", "{1}", "}", "{x}", "{-1}", "{0,x}", "a {", "{}", "{0,99999}"}) {
        // A new capture for each pattern keeps the count to the warnings of that pattern alone.
        LogCapture log;
        EXPECT_EQ(Format(pattern, 5), pattern);
        EXPECT_EQ(log.Count(LogLevel::Warn), 1u) << pattern;
    }
    LogCapture log;
    // The fixed seed gives the same patterns on each run, so a failure can be repeated.
    std::mt19937 random(1);
    constexpr std::string_view Pieces = "{}0019#.,:;%'\"\\FNGEDXP-y";
    for (int round = 0; round < 20000; ++round) {
        std::string pattern = "{0:";
        for (int i = 0; i < 8; ++i) pattern += Pieces[random() % Pieces.size()];
        // The same pattern goes to a number and to a date, since the two give its letters
        // different meanings.
        Format(pattern + "}", -1234.5678);
        Format(pattern + "}", DateTime(2024, 1, 1));
    }
}

}  // namespace
}  // namespace Engine
