/*
 * Packs records into bytes and unpacks them, comparing both sides as JSON text. Fields are found
 * again by name, so a record with other fields, another order or a changed type can read the same
 * bytes. Cut or altered bytes must end in an exception or in other values, never in a crash.
 */
#include "Engine/Data/Packed.h"

#include "Engine/Data/Json.h"
#include "Engine/Data/Records.h"

namespace Engine {
namespace {

// The gaps and the negative value would reveal a packer that stores positions instead of values.
ENUM(Heat, Off, Low = 5, High = -3)

struct Pan {
    int Id = 0;
    Heat Fire = Heat::Off;
    std::vector<Pan> Lids;
    RECORD(Pan, Id, Fire, Lids)
};

struct Kitchen {
    bool IsOpen = false;
    int64_t Coins = 0;
    float Width = 0;
    double Height = 0;
    std::string Name;
    Vec3 Door;
    std::vector<Pan> Pans;
    std::map<int, std::vector<std::string>> Menu;
    std::optional<Pan> Best;
    Json Notes;
    RECORD(Kitchen, IsOpen, Coins, Width, Height, Name, Door, Pans, Menu, Best, Notes)
};

Kitchen Full() {
    Kitchen kitchen{true, -5'000'000'000, 2.5f, 0.1, "Süd", {1, 2, 3}};
    // Small, negative and large numbers appear here, and pans lie inside a pan, so nesting is
    // covered too.
    kitchen.Pans = {{1, Heat::Low, {{2, Heat::High, {}}, {-300, Heat::Off, {}}}}, {1 << 30, Heat::Off, {}}};
    kitchen.Menu = {{-7, {"soup", ""}}, {12, {}}};
    kitchen.Best = Pan{9, Heat::High, {}};
    kitchen.Notes = Json::Parse(R"({"a":[1,null]})");
    return kitchen;
}

TEST(Packed, GivesBackEveryKindOfField) {
    const Kitchen kitchen = Full();
    Kitchen read;
    // This entry must be gone afterwards: reading replaces a map and doesn't add to it.
    read.Menu = {{1, {"old"}}};
    Unpack(Pack(kitchen), read);
    EXPECT_EQ(ToJsonText(read), ToJsonText(kitchen));
}

// The same record as another version of the program knows it.
struct NewPan {
    std::string Colour = "red";
    int Id = 0;
    RECORD(NewPan, Colour, Id)
};
struct NewKitchen {
    std::string Name;
    int Width = 7;  // was a float
    std::vector<NewPan> Pans;
    double Height = 0;
    int Stars = 3;
    RECORD(NewKitchen, Name, Width, Pans, Height, Stars)
};

TEST(Packed, SkipsWhatTheProgramDoesNotKnowAndKeepsItsDefaults) {
    NewKitchen read;
    // Width was packed as a float and is an int here, so it keeps its 7. Colour and Stars aren't
    // in the bytes and keep their defaults as well.
    Unpack(Pack(Full()), read);
    EXPECT_EQ(ToJsonText(read), R"({"Name":"Süd","Width":7,"Pans":[{"Colour":"red","Id":1},)"
                                R"({"Colour":"red","Id":1073741824}],"Height":0.1,"Stars":3})");
}

TEST(Packed, RefusesDamagedBytes) {
    const std::string bytes = Pack(Full());
    for (size_t length = 0; length < bytes.size(); ++length) {
        Kitchen read;
        EXPECT_THROW(Unpack(std::string_view(bytes).substr(0, length), read), RecordError) << length;
    }
    // Any other change may give other values, but never reads beyond the end.
    for (size_t at = 0; at < bytes.size(); ++at) {
        // Flips the lowest bit, the lower seven bits, or all eight of one byte.
        for (char change : {'\x01', '\x7f', '\xff'}) {
            std::string damaged = bytes;
            damaged[at] = static_cast<char>(damaged[at] ^ change);
            Kitchen read;
            // Only runtime errors are accepted. A bad_alloc or length_error, as a damaged count
            // could cause, would still fail the test.
            try {
                Unpack(damaged, read);
            } catch (const std::runtime_error&) {
            }
        }
    }
}

}  // namespace
}  // namespace Engine
