/*
 * Takes records through JSON text, through hand-written lines and through deep copies, and checks
 * both the values and the wording of the errors. Dish has a field of each kind in use, and Steak
 * fills it for several tests. FromJsonText throws at a value that doesn't fit, whereas
 * FromJsonTextWhatFits lists such values and goes on. FromText reads a line of a TextTree with its
 * children and leaves its complaints in the tree's Errors. Whole records are mostly compared as
 * JSON text.
 */
#include "Engine/Data/Records.h"

#include <gtest/gtest.h>

#include "Engine/Data/DateTime.h"
#include "Engine/Data/FittingRecords.h"
#include "Engine/Data/TextTree.h"

namespace Engine {
namespace {

// Neither value is 0, and JSON gets the number: Large is written as 5.
ENUM(Size, Small = 1, Large = 5)

struct Reward {
    int Id = 0;
    // The default of 1 lets a test tell an amount that was left out from one that was read as 0.
    int64_t Amount = 1;
    RECORD(Reward, Id, Amount)
};

struct Dish {
    int Id = 0;
    std::string Name = "unnamed";
    float Price = 0.1f;
    double Weight = 0;
    bool Hot = false;
    Size Portion = Size::Small;
    std::vector<Reward> Rewards;
    std::map<int, std::string> Notes;
    std::unordered_map<std::string, int> Stock;
    std::optional<DateTime> Until;
    std::shared_ptr<Reward> Bonus;
    Json Config;
    Vec2 Place;
    Reward First;
    // Left out of RECORD below, so it is neither written nor touched by reading.
    int NotSaved = 7;
    RECORD(Dish, Id, Name, Price, Weight, Hot, Portion, Rewards, Notes, Stock, Until, Bonus, Config, Place, First)
};

Dish Steak() {
    Dish dish;
    dish.Id = 24010007;
    dish.Name = "Grilled \"steak\"";
    dish.Weight = 0.25;
    dish.Hot = true;
    dish.Portion = Size::Large;
    dish.Rewards = {{1, 5000000000}, {2, 20}};
    // Written with 9 before 10, because the keys are sorted as numbers; as texts, "10" would come
    // first.
    dish.Notes = {{10, "ten"}, {9, "nine"}};
    // An unordered map has no order to rely on, so the writer sorts the keys to give the same text
    // each time.
    dish.Stock = {{"Salt", 1}, {"Pepper", 2}, {"Butter", 3}};
    dish.Until = DateTime(2024, 3, 7, 14, 5, 9);
    dish.Bonus = std::make_shared<Reward>(Reward{3, 30});
    // Free JSON keeps its own order, Z before A, unlike the maps above.
    dish.Config = Json::Parse(R"({"Z":1,"A":2})");
    dish.Place = {1.5f, -2};
    return dish;
}

constexpr const char* SteakText =
    R"({"Id":24010007,"Name":"Grilled \"steak\"","Price":0.1,"Weight":0.25,"Hot":true,"Portion":5,)"
    R"("Rewards":[{"Id":1,"Amount":5000000000},{"Id":2,"Amount":20}],"Notes":{"9":"nine","10":"ten"},)"
    R"("Stock":{"Butter":3,"Pepper":2,"Salt":1},"Until":"2024-03-07T14:05:09","Bonus":{"Id":3,"Amount":30},)"
    R"("Config":{"Z":1,"A":2},"Place":[1.5,-2],"First":{"Id":0,"Amount":1}})";

TEST(Records, SurviveTheWayThroughJson) {
    std::string text = ToJsonText(Steak());
    EXPECT_EQ(text, SteakText);

    Dish read;
    const Dish* identity = &read;
    read.NotSaved = 9;
    // Five leftover entries must give way to the two in the text.
    read.Rewards.resize(5);
    FromJsonText(text, read);
    EXPECT_EQ(ToJsonText(read), text);
    EXPECT_EQ(identity->Stock.at("Pepper"), 2);
    EXPECT_EQ(read.Until, DateTime(2024, 3, 7, 14, 5, 9));
    EXPECT_EQ(read.NotSaved, 9);
}

TEST(Records, WhatDoesNotFitCostsOnlyItselfWhereTheReaderWantsThat) {
    const char* text = R"({"Id":"seven","Price":5,"Weight":{},"Rewards":[{"Id":1,"Amount":"much"},7,{"Id":3}],)"
                       R"("Notes":{"x":"none","9":"nine","10":[]},"Stock":3,"Until":"soon","Bonus":"none",)"
                       R"("First":{"Id":[],"Amount":4}})";
    Dish dish;
    EXPECT_THROW(FromJsonText(text, dish), RecordError);
    // Starts afresh, since the read that threw may have changed some fields already.
    dish = Steak();
    EXPECT_EQ(FromJsonTextWhatFits(text, TypeOf<Dish>(), &dish),
              (std::vector<std::string>{"Id must be a whole number", "Weight must be a number",
                                        "Rewards[0].Amount must be a whole number", "Rewards[1] must be an object",
                                        "Notes.x must be under a whole number", "Notes.10 must be a text",
                                        "Stock must be an object", "Until must be a text such as 0001-01-01T00:00:00",
                                        "Bonus must be an object", "First.Id must be a whole number"}));
    // A plain field that doesn't fit keeps its old value, as Id, Weight and Stock do, while Until
    // and Bonus become empty. Lists and maps are built anew from the entries that fit: the first
    // reward gets the default amount 1, the second is dropped, and only note 9 remains.
    Dish expected = Steak();
    expected.Price = 5;
    expected.Rewards = {{1, 1}, {3, 1}};
    expected.Notes = {{9, "nine"}};
    expected.Until.reset();
    expected.Bonus.reset();
    expected.First.Amount = 4;
    EXPECT_EQ(ToJsonText(dish), ToJsonText(expected));
    // A wrong outermost value, or text that is no JSON, counts as a single complaint and doesn't
    // throw.
    EXPECT_EQ(FromJsonTextWhatFits("[]", TypeOf<Dish>(), &dish).size(), 1u);
    EXPECT_EQ(FromJsonTextWhatFits("{", TypeOf<Dish>(), &dish).size(), 1u);
}

TEST(Records, WireFormStartsNamesAndKeysSmallAndWritesWhatIsAbsentAsNull) {
    Dish dish;
    // The wire form also changes the keys of a map, so "Salt" is written as "salt".
    dish.Stock = {{"Salt", 1}};
    EXPECT_EQ(
        ToJsonText(dish, FieldNames::Wire),
        R"({"id":0,"name":"unnamed","price":0.1,"weight":0,"hot":false,"portion":1,"rewards":[],"notes":{},)"
        R"("stock":{"salt":1},"until":null,"bonus":null,"config":null,"place":[0,0],"first":{"id":0,"amount":1}})");
}

TEST(Records, AnEmptyPlaceInAListIsLeftOutUnlessTheListAllowsIt) {
    std::vector<std::shared_ptr<Dish>> shared;
    // A null would leave an empty pointer in the list, which each user of the list would have to
    // check for. Here only the dish with Id 5 remains.
    FromJsonText(R"([null, {"Id": 5}, null])", shared);
    ASSERT_EQ(shared.size(), 1u);
    EXPECT_EQ(shared[0]->Id, 5);
    std::map<std::string, std::shared_ptr<Dish>> named;
    FromJsonText(R"({"none": null, "some": {"Id": 5}})", named);
    EXPECT_EQ(named.size(), 1u);
    // With optional entries a null has a meaning of its own and keeps its place.
    std::vector<std::optional<int>> optional;
    FromJsonText("[null, 5]", optional);
    EXPECT_EQ(optional, (std::vector<std::optional<int>>{std::nullopt, 5}));
}

TEST(Records, ReadingIsTolerantOfNamesAndStrictWithValues) {
    Dish dish = Steak();
    // Names match in any case, a number may come as text, and an enum may come by name. A null
    // empties the text, the list and the pointer, but leaves the price at 0.1.
    FromJson(Json::Parse(R"({"ID":"5","unknown":[1],"portion":"Small","first":{"amount":3},"Name":null,"price":null,
                             "bonus":null,"rewards":null,"hot":0})"),
             dish);
    EXPECT_EQ(dish.Id, 5);
    EXPECT_EQ(dish.Portion, Size::Small);
    EXPECT_EQ(dish.First.Amount, 3);
    EXPECT_EQ(dish.Name, "");
    EXPECT_EQ(dish.Price, 0.1f);
    EXPECT_EQ(dish.Bonus, nullptr);
    EXPECT_TRUE(dish.Rewards.empty());
    // A field that the text doesn't mention keeps the value it had.
    EXPECT_EQ(dish.Weight, 0.25);

    struct Case {
        const char* Text;
        const char* Error;
    };
    // The path in an error uses the names from the code, not the spelling in the text: "rewards"
    // and "id" are reported as Rewards[1].Id. 3000000000 is a whole number but too large for an
    // int.
    for (auto [text, error] : {Case{R"({"rewards":[{"id":1},{"id":"x"}]})", "Rewards[1].Id must be a whole number"},
                               {R"({"id":3000000000})", "Id must be a smaller number"},
                               {R"({"notes":{"a":"b"}})", "Notes.a must be under a whole number"},
                               {R"({"rewards":{}})", "Rewards must be a list"},
                               {R"({"until":"soon"})", "Until must be a text such as 0001-01-01T00:00:00"},
                               {R"([])", "the value must be an object"},
                               {R"({"id")", "the text is no JSON: line 1, column 6: the text ends too early"}}) {
        try {
            FromJsonText(text, dish);
            // Reached only if nothing was thrown, which would otherwise pass unnoticed.
            ADD_FAILURE() << text;
        } catch (const RecordError& failure) {
            EXPECT_STREQ(failure.what(), error);
        }
    }
}

TEST(Records, DeepCopySharesNothing) {
    Dish dish = Steak();
    Dish copy = DeepCopy(dish);
    EXPECT_EQ(ToJsonText(copy), ToJsonText(dish));
    // Changes the copy behind its pointer and inside its list, the two places where a shallow copy
    // could still share data.
    copy.Bonus->Amount = 99;
    copy.Rewards[0].Amount = 98;
    EXPECT_EQ(dish.Bonus->Amount, 30);
    EXPECT_EQ(dish.Rewards[0].Amount, 5000000000);
}

struct Node {
    std::shared_ptr<Node> Next;
    RECORD(Node, Next)
};

TEST(Records, ARecordThatContainsItselfIsAnErrorAndNoCrash) {
    auto node = std::make_shared<Node>();
    // The node now owns itself, so following the pointers never comes to an end.
    node->Next = node;
    EXPECT_THROW(ToJsonText(*node), RecordError);
    EXPECT_THROW(DeepCopy(*node), RecordError);
    // Breaks the circle; otherwise the node would keep itself alive and never be freed.
    node->Next = nullptr;
}

class Profile : public Reflected {
    CLASS(Profile, Reflected, Key, Level)
    std::string Key = "base";
    int Level = 1;
};
// Declares a second Key. An object then holds two of them, and the inherited one is reachable only
// as Profile::Key.
class LongProfile : public Profile {
    CLASS(LongProfile, Profile, Key, Coins)
    std::string Key = "derived";
    int Coins = 2;
};

TEST(Records, AClassIsSavedAsWhatItReallyIsAndHidesTheBaseFieldOfTheSameName) {
    LongProfile profile;
    const Profile& seen = profile;
    // Written through a reference to the base, yet the fields of the derived class appear. Those
    // of the base come first, without its hidden Key.
    EXPECT_EQ(ToJsonText(seen), R"({"Level":1,"Key":"derived","Coins":2})");
    FromJsonText(R"({"key":"new","coins":5})", static_cast<Profile&>(profile));
    EXPECT_EQ(profile.Key, "new");
    EXPECT_EQ(profile.Profile::Key, "base");
    EXPECT_EQ(profile.Coins, 5);
}

TEST(AuthoredRecords, LinesFillFieldsByOrderNameAndChildren) {
    // Words without a name fill the fields in order, so 7 becomes Id and the quoted words become
    // Name. Indented lines fill the field they name. Colons split a value into the fields of a
    // record: 4:40 gives Id 4 and Amount 40.
    TextTree tree = TextTree::Parse(R"(
dish 7 "Grilled steak" price=12.5 portion=Large place=140x110 until=2024-03-07 stock=Salt:1,Pepper:2 first=4:40
    rewards 8:80
        1100200 50
        id=1100300
    notes 9=nine 10="ten, or more"
    bonus amount=6
    config "{\"a\":1}"
)",
                                    "Dish.txt");
    Dish dish;
    // Starts at word 1, because word 0 is "dish" itself and no value.
    FromText(tree.Lines().at(0), 1, dish);
    EXPECT_EQ(tree.Errors(), std::vector<std::string>{});
    EXPECT_EQ(dish.Name, "Grilled steak");
    EXPECT_EQ(dish.Price, 12.5f);
    EXPECT_EQ(dish.Portion, Size::Large);
    EXPECT_EQ(dish.Place, (Vec2{140, 110}));
    EXPECT_EQ(dish.Stock.at("Pepper"), 2);
    EXPECT_EQ(dish.First.Amount, 40);
    // The entry on the line itself comes first, followed by one for each child line. The last
    // child names only its id and gets the default amount 1.
    EXPECT_EQ(ToJsonText(dish.Rewards),
              R"([{"Id":8,"Amount":80},{"Id":1100200,"Amount":50},{"Id":1100300,"Amount":1}])");
    EXPECT_EQ(dish.Notes.at(10), "ten, or more");
    EXPECT_EQ(dish.Bonus->Amount, 6);
    EXPECT_EQ(dish.Config["a"].AsInt(), 1);
    EXPECT_EQ(dish.Until, DateTime(2024, 3, 7));
}

TEST(AuthoredRecords, MistakesAreReportedAndLeaveTheFieldAsItWas) {
    TextTree tree = TextTree::Parse(R"(dish 7 prise=3 price=much mine=1
    reward 1 2
    first 1 2 3
    notes x=1
    hot yes no
)",
                                    "Dish.txt");
    const TextLine& line = tree.Lines().at(0);
    // Must come before FromText, which reports the named values that nobody has asked for.
    EXPECT_EQ(line["mine"].AsInt(), 1);  // what the caller has taken is no mistake
    Dish dish;
    FromText(line, 1, dish);
    EXPECT_EQ(dish.Price, 0.1f);
    // One mistake doesn't stop the reading, so a single pass reports the mistakes of the whole
    // tree, each with its line. The 3 is too much because Reward has just two fields.
    EXPECT_EQ(tree.Errors(),
              (std::vector<std::string>{
                  "Dish.txt:1: Dish has no field prise", "Dish.txt:1: dish 7: price must be a number, not \"much\"",
                  "Dish.txt:2: Dish has no field reward", "Dish.txt:3: Reward has no field for the word \"3\"",
                  "Dish.txt:4: the key \"x\" must be a whole number", "Dish.txt:5: hot takes just one value"}));
}

struct Picture : Asset {};
struct Sprite {
    std::vector<std::shared_ptr<Picture>> Pictures;
    RECORD(Sprite, Pictures)
};

TEST(AuthoredRecords, LinksAreFoundByTheCallerAlsoLater) {
    TextTree tree = TextTree::Parse("pictures=a,b,missing", "t");
    // Holds a name and the address of the slot it belongs to. The sprite must not be moved, nor
    // its list grow, until the slots are filled.
    std::vector<std::pair<std::string, void*>> waiting;
    const AssetType* asset = nullptr;
    Sprite sprite;
    // Called for each link with the type, the slot and the name. Returning false means that the
    // name is unknown, which adds an error to the tree; returning true without filling the slot
    // promises to do so later.
    FromText(tree.Lines().at(0), 0, sprite, [&](const Type& type, void* value, std::string_view name, const TextLine&) {
        asset = static_cast<const AssetType*>(&type);
        if (name != "missing") waiting.emplace_back(name, value);
        return name != "missing";
    });
    EXPECT_EQ(tree.Errors().size(), 1u);
    auto picture = std::make_shared<Picture>();
    // The slot is known only as a void pointer, so the asset's type has to do the writing.
    for (auto& [name, value] : waiting) asset->Set(value, picture);
    EXPECT_EQ(sprite.Pictures[1], picture);
    // Links aren't written to JSON, although the list holds a picture by now.
    EXPECT_EQ(ToJsonText(sprite), "{}");
}

}  // namespace
}  // namespace Engine
