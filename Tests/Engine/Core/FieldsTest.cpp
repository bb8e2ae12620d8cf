/*
 * Checks that enums, records and classes described by macros can be read, filled and called at run
 * time through names and untyped addresses. A test takes a RecordType, looks up a Field or
 * operation by name, and applies it to the address that Self gives. A field's type is then cast to
 * the description of a list, map, optional, enum or reference, which does the typed work. The
 * sample classes are also registered, so the last test can make one from its name alone.
 */
#include "Engine/Core/Fields.h"

#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Log.h"

namespace Engine {
namespace {

// Angry follows Happy and so is 4. Hungry and Starving share the value 16, and a lookup by value
// gives the name listed first.
ENUM(Mood, Happy = 3, Angry, Hungry = 0x10, Starving = Hungry)

struct Reward {
    int Id = 0;
    int64_t Amount = 0;
    RECORD(Reward, Id, Amount)
};
struct BigReward : Reward {
    std::vector<Reward> More;
    RECORD_FROM(BigReward, Reward, More)
};

// Has a vtable and a number but no description. As the first base it pushes the reflected base
// away from the start of the object, and its Weight stays unknown to the lookup.
struct Heavy {
    virtual ~Heavy() = default;
    double Weight = 12;
};
class Guest : public Reflected {
public:
    std::string Name = "guest";
    int Calls = 0;
    void Greet() { ++Calls; }
    void Feed(std::string food) { Name += " with " + food; }
    OPERATIONS(Guest, Greet, Feed)
    CLASS(Guest, Reflected, Name)
};
// Its base does not lie at its beginning.
class Regular : public Heavy, public Guest {
public:
    std::optional<Mood> Feeling;
    std::map<Mood, Reward> Wishes;
    std::shared_ptr<Reward> Favourite;
    Handle<Object> Table;
    Vec3 Seat;
    // Hides the base's Greet instead of overriding it. Adding 100 rather than 1 shows which of the
    // two a call by name has reached.
    void Greet() { Calls += 100; }
    void Pay(int coins) { Calls += coins; }
    OPERATIONS(Regular, Greet, Pay)
    CLASS(Regular, Guest, Feeling, Wishes, Favourite, Table, Seat)
};
REGISTER_CLASS(Guest);
REGISTER_CLASS(Regular);

TEST(FieldsTest, NamesOfEnumsAreData) {
    EXPECT_EQ(EnumName(Mood::Angry), "Angry");
    // A value without a name is written as its number, and such text can be read back, as "4" is
    // below.
    EXPECT_EQ(EnumName(static_cast<Mood>(77)), "77");
    EXPECT_EQ(EnumName(Mood::Starving), "Hungry");
    EXPECT_EQ(EnumValue<Mood>("Starving"), Mood::Hungry);
    EXPECT_EQ(EnumValue<Mood>("4"), Mood::Angry);
    EXPECT_EQ(EnumValue<Mood>("angry"), std::nullopt);
    EXPECT_EQ(EnumValue<Mood>(""), std::nullopt);
    // Values come in the order of declaration with duplicates kept, so 16 stands in the list
    // twice.
    EXPECT_EQ(EnumValues<Mood>(), (std::vector{Mood::Happy, Mood::Angry, Mood::Hungry, Mood::Starving}));
}

TEST(FieldsTest, FieldsOfABaseAreFoundWhereverItLies) {
    Regular regular;
    const RecordType& type = regular.GetType();
    Reflected& seen = regular;
    // Guards the premise of the test: were both addresses equal, a lookup that forgot to shift the
    // base's fields would pass unnoticed.
    ASSERT_NE(static_cast<void*>(static_cast<Guest*>(&regular)), seen.Self());
    auto* name = static_cast<std::string*>(type.FindField("Name")->In(seen.Self()));
    EXPECT_EQ(name, &regular.Name);
    EXPECT_EQ(type.FindField("Seat")->In(seen.Self()), &regular.Seat);
    EXPECT_EQ(type.FindField("Weight"), nullptr);
    // Fields of the base come before the class's own.
    EXPECT_EQ(type.Fields.front().Name, "Name");
    EXPECT_TRUE(type.Is(RecordOf<Guest>()));
    EXPECT_FALSE(RecordOf<Guest>().Is(type));
}

TEST(FieldsTest, OperationsAreCalledByNameWithAFittingArgument) {
    Regular regular;
    const RecordType& type = regular.GetType();
    void* self = static_cast<Reflected&>(regular).Self();
    type.FindOperation("Greet")->Call(self, Value());
    EXPECT_EQ(regular.Calls, 100);
    type.FindOperation("Pay")->Call(self, 7);
    // Text does not fit an int, so this call changes nothing: 100 from Greet and 7 from the first
    // Pay make 107.
    type.FindOperation("Pay")->Call(self, "no number");
    EXPECT_EQ(regular.Calls, 107);
    type.FindOperation("Feed")->Call(self, "soup");  // the base's own
    EXPECT_EQ(regular.Name, "guest with soup");
    EXPECT_EQ(*type.FindOperation("Pay")->Argument, typeid(int));
    EXPECT_EQ(type.FindOperation("Greet")->Argument, nullptr);
    EXPECT_EQ(type.FindOperation("greet"), nullptr);
}

TEST(FieldsTest, ContainersAreFilledThroughTheirDescription) {
    BigReward big;
    const Field& more = *RecordOf<BigReward>().FindField("More");
    // The cast is unchecked, so the description's kind has to match the field: ListType here
    // because More is a vector.
    const auto& list = static_cast<const ListType&>(more.GetType());
    // Append returns the address of the new element inside the vector. It is good only until the
    // vector grows again, so nothing more is appended before the comparison with At.
    auto* added = static_cast<Reward*>(list.Append(more.In(&big)));
    added->Id = 5;
    EXPECT_EQ(big.More.at(0).Id, 5);
    EXPECT_EQ(list.Count(more.In(&big)), 1u);
    EXPECT_EQ(static_cast<Reward*>(list.At(more.In(&big), 0)), added);

    Regular regular;
    const RecordType& type = regular.GetType();
    const Field& wishes = *type.FindField("Wishes");
    const auto& map = static_cast<const MapType&>(wishes.GetType());
    // Keys travel as text: "16" is read as the enum value Hungry. A key that can't be read, like
    // "many", gives null and adds no entry.
    static_cast<Reward*>(map.Insert(wishes.In(&regular), "16"))->Id = 8;
    EXPECT_EQ(map.Insert(wishes.In(&regular), "many"), nullptr);
    EXPECT_EQ(regular.Wishes.at(Mood::Hungry).Id, 8);
    map.Each(wishes.In(&regular), [](const std::string& key, const void* value) {
        EXPECT_EQ(key, "16");
        EXPECT_EQ(static_cast<const Reward*>(value)->Id, 8);
    });

    const Field& favourite = *type.FindField("Favourite");
    const auto& shared = static_cast<const OptionalType&>(favourite.GetType());
    EXPECT_EQ(shared.Get(favourite.In(&regular)), nullptr);
    // Make fills the empty pointer with a new Reward and returns the address of that Reward, not
    // of the shared_ptr.
    EXPECT_EQ(shared.Make(favourite.In(&regular)), regular.Favourite.get());
    EXPECT_TRUE(shared.Shares);

    const Field& feeling = *type.FindField("Feeling");
    const auto& optional = static_cast<const OptionalType&>(feeling.GetType());
    // Make puts a Mood into the optional and returns its address; Element describes that Mood, so
    // Set can store 4, which is Angry.
    static_cast<const EnumType&>(*optional.Element).Set(optional.Make(feeling.In(&regular)), 4);
    EXPECT_EQ(regular.Feeling, Mood::Angry);
    EXPECT_EQ(static_cast<const FloatsType&>(type.FindField("Seat")->GetType()).Count, 3);
}

TEST(FieldsTest, AReferenceTakesOnlyWhatFits) {
    struct Chair : Object {};
    struct Table : Object {};
    Handle<Chair> seat;
    const auto& type = static_cast<const ReferenceType&>(TypeOf<Handle<Chair>>());
    Chair chair;
    Table table;
    EXPECT_TRUE(type.Set(&seat, &chair));
    EXPECT_EQ(type.Get(&seat), &chair);
    // A misfit does more than fail: it empties the handle, so the chair set before is gone too.
    // Null counts as fitting.
    EXPECT_FALSE(type.Set(&seat, &table));
    EXPECT_FALSE(seat);
    EXPECT_TRUE(type.Set(&seat, nullptr));
}

TEST(FieldsTest, ClassesAreMadeBySimpleName) {
    const ClassRegistry::Entry* entry = ClassRegistry::Find("Regular");
    ASSERT_NE(entry, nullptr);
    // The caller owns what Create returns, and here deletes it through Reflected.
    std::unique_ptr<Reflected> made(entry->Create());
    EXPECT_EQ(made->ClassName(), "Regular");
    EXPECT_NE(dynamic_cast<Regular*>(made.get()), nullptr);
    EXPECT_EQ(ClassRegistry::Find("Engine::Regular"), nullptr);
    // The base itself counts among its kinds, hence Guest and Regular.
    EXPECT_EQ(ClassRegistry::AllOf(RecordOf<Guest>()).size(), 2u);

    LogCapture log;
    static const RecordType other(typeid(int), "Regular");
    // A second type under a taken name is refused with a line in the log, and the first one stays.
    ClassRegistry::Add(other, nullptr);
    EXPECT_EQ(ClassRegistry::Find("Regular")->Type, &RecordOf<Regular>());
    EXPECT_TRUE(log.Has("Regular"));
}

}  // namespace
}  // namespace Engine
