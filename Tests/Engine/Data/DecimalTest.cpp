/*
 * Builds decimals from integers and doubles, compares their printed texts digit by digit, and
 * checks that impossible results throw.
 */
#include "Engine/Data/Decimal.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(DecimalTest, CountsAsPeopleDo) {
    Decimal tenth = Decimal(1) / 10;
    EXPECT_EQ(tenth + tenth + tenth, Decimal(3) / 10);
    // Quotients are rounded, not cut: 2/3 ends in 7 at its 28th decimal place, so -2/3*3 gives
    // -2.0000000000000000000000000001 and not -2.
    struct {
        Decimal Value;
        const char* Text;
    } cases[] = {
        {Decimal(), "0"},
        {Decimal(-105) / 100, "-1.05"},
        {Decimal(5) / 2 * 4, "10"},
        {Decimal(1) / 3, "0.3333333333333333333333333333"},
        {Decimal(2) / 3, "0.6666666666666666666666666667"},
        {Decimal(-2) / 3 * 3, "-2.0000000000000000000000000001"},
        {Decimal(1'000'000'000'000) * 1'000'000'000'000 + Decimal(1) / 8, "1000000000000000000000000.125"},
        {Decimal::FromDouble(0.1 + 0.2), "0.3"},
        {Decimal::FromDouble(-1234.5678901234567), "-1234.56789012346"},
        {Decimal::FromDouble(7e28), "70000000000000000000000000000"},
        {Decimal::FromDouble(1e-40), "0"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.Value.ToText(), c.Text);
    EXPECT_LT(Decimal(-1), tenth);
    EXPECT_EQ((Decimal(9) / 4).ToDouble(), 2.25);
}

TEST(DecimalTest, SaysWhatCannotBe) {
    EXPECT_THROW(Decimal(1) / 0, std::domain_error);
    // 7e28 still fits, as the test above shows, so the limit lies between it and 8e28; doubling it
    // must overflow in the multiplication.
    EXPECT_THROW(Decimal::FromDouble(8e28), std::overflow_error);
    EXPECT_THROW(Decimal::FromDouble(NAN), std::overflow_error);
    EXPECT_THROW(Decimal::FromDouble(7e28) * 2, std::overflow_error);
}

}  // namespace
}  // namespace Engine
