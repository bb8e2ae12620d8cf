/*
 * Checks that a class can lend the fields of a member to its own description, so they are found by
 * name as if they were its own. The lookup starts at a derived class that adds nothing and ends at
 * addresses inside the member.
 */
#include "Engine/Core/Parts.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct Shine {
    int Speed = 0;
    std::string Colour;
    RECORD(Shine, Speed, Colour)
};
struct Heavy {
    virtual ~Heavy() = default;
    double Weight = 12;
};
class Lamp : public Heavy, public Reflected {
public:
    int Price = 0;
    bool IsOn = false;
    // Both have the same fields, but only First is named as a part, so "Speed" has one meaning.
    Shine First, Second;
    void TurnOn() { IsOn = true; }
    CLASS(Lamp, Reflected, Price)
    PARTS_AND_OPERATIONS(Lamp, (First), TurnOn)
};
class Lantern : public Lamp {
public:
    CLASS(Lantern, Lamp)
};

TEST(PartsTest, AnOwnerHasTheFieldsOfItsParts) {
    Lantern lantern;
    const RecordType& type = lantern.GetType();
    void* self = static_cast<Reflected&>(lantern).Self();
    // Price, and Speed and Colour from First. IsOn is not listed and Second is not a part, so
    // neither adds a field.
    ASSERT_EQ(type.Fields.size(), 3u);
    EXPECT_EQ(type.FindField("Price")->In(self), &lantern.Price);
    EXPECT_EQ(type.FindField("Speed")->In(self), &lantern.First.Speed);
    EXPECT_EQ(type.FindField("Colour")->In(self), &lantern.First.Colour);
    type.FindOperation("TurnOn")->Call(self);
    EXPECT_TRUE(lantern.IsOn);
}

}  // namespace
}  // namespace Engine
