// The real sounds, and what the game does with them.
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

#include "Engine/Data/TextTree.h"
#include "Game/Audio/AudioData.h"
#include "Tests/Game/Audio/SoundWorld.h"

namespace Game {
namespace {

// Goes through folder and all folders below it and hands see each path whose extension equals
// ending, dot included. The order of the files is not fixed. Folders are relative to the working
// directory, and a missing one throws, so a test started elsewhere fails at once.
template <class See>
void EachFile(const std::string& folder, const std::string& ending, See see) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.path().extension() == ending) see(file.path());
}
// A file that can't be opened gives an empty text and no error.
std::string TextOf(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// ByName points at lines inside the trees of Files. A std::map never moves its entries, so those
// pointers stay good while more files are added, but a copy of this struct would still point into
// the first one.
struct Sounds {
    std::map<std::string, TextTree> Files;
    std::map<std::string, const TextLine*> ByName;
    Sounds() {
        EachFile("Content/Assets/Game", ".sounds", [this](const auto& file) {
            const TextTree& tree = Files.emplace(file.string(), TextTree::Load(file.string())).first->second;
            for (const TextLine& line : tree.Lines()) ByName[line.Word(1)] = &line;
        });
    }
    // A sound without "loops" of its own takes the answer from the one it is "like", as far up as
    // that goes, so a chain of likes must have an end. An unknown name doesn't loop.
    bool Loops(const std::string& name) const {
        auto found = ByName.find(name);
        if (found == ByName.end()) return false;
        return found->second->Has("loops") || (found->second->Has("like") && Loops((*found->second)["like"].AsText()));
    }
};

// First words of the kitchen lines that both tests look at; the bells leave out the machine.
const std::set<std::string> Devices{"pans", "cooker", "irons", "stove", "baskets", "machine"};

// A sound with an end would be heard again and again.
TEST(SoundsInUse, WhatGoesRoundIsMadeForIt) {
    const Sounds sounds;
    std::set<std::string> round;
    // Takes the name from a call that closes right after it, and from one whose options set IsLoop
    // = true before their closing brace. Play(SoundEffect::Hit, {.Volume = 1}) would not match.
    const std::regex loop(R"(\.Play\(SoundEffect::(\w+)(\)|, \{[^}]*IsLoop = true))");
    EachFile("Game", ".cpp", [&](const auto& file) {
        // The matches are iterators into this string, so it needs a name and must outlive the
        // loop.
        const std::string code = TextOf(file);
        for (std::sregex_iterator each(code.begin(), code.end(), loop), end; each != end; ++each)
            round.insert((*each)[1]);
    });
    // Counted before the kitchens add theirs: a pattern that no longer matches the code would
    // otherwise leave little to check and still pass.
    EXPECT_GE(round.size(), 6u);
    EachFile("Content/Assets/Game/Restaurants", ".kitchen", [&](const auto& file) {
        const TextTree kitchen = TextTree::Load(file.string());
        for (const TextLine& line : kitchen.Lines())
            if (Devices.contains(line.Word(0)) && line.Has("sound")) round.insert(line["sound"].AsText());
    });
    // Not a sound to look up; Loops would say no to it.
    round.erase("None");
    for (const std::string& name : round) EXPECT_TRUE(sounds.Loops(name)) << name;
}

// What is done rings while the music plays.
TEST(SoundsInUse, BellsOfAKitchenFitItsMusic) {
    const Sounds sounds;
    // Semitones above C: the place of the letter in the string is its number, so E is 4, F is 5
    // and B is 11. A sharp adds one and a flat takes one, and the octave of 12 keeps Cb at 11
    // instead of -1.
    auto key = [](const std::string& name) {
        const int note = static_cast<int>(std::string_view("C D EF G A B").find(name[0]));
        return note + (name.substr(1).starts_with('#')) - (name.substr(1).starts_with('b')) + 12;
    };
    auto table = std::dynamic_pointer_cast<AudioData>(
        DataObject::Read(TextOf("Content/Assets/Game/Audio/AudioData.txt"), "AudioData.txt"));
    int bells = 0;
    EachFile("Content/Assets/Game/Restaurants", ".kitchen", [&](const auto& file) {
        const TextTree kitchen = TextTree::Load(file.string());
        // What follows the prefix is the number, without leading zeros: RestaurantRoot_3502 gives
        // 2 and so the music Restaurant2. A file named otherwise throws.
        const int region = std::stoi(file.stem().string().substr(strlen("RestaurantRoot_35")));
        const auto music = EnumValue<Bgm>("Restaurant" + std::to_string(region));
        // A kitchen without music of its own is passed over, and its bells are not counted.
        if (!music) return;
        const TextLine* piece = sounds.ByName.at(std::string(PathToName(table->GetBgmAssetPathByEnum(*music))));
        const TextLine* chords = piece->Child("chords");
        // Leaves only this lambda, so the other kitchens are still looked at.
        ASSERT_TRUE(chords) << file;
        for (const TextLine& line : kitchen.Lines()) {
            if (!Devices.contains(line.Word(0)) || line.Is("machine")) continue;
            ++bells;
            constexpr int Usual = 11;  // B
            const double height = line["bell"].AsDouble(1);
            // The height is a factor of the pitch, and twelve semitones double it. At 1 the bell
            // stays a B, 35; at 1.5 it is 42, an F sharp. The two octaves on top keep the
            // difference to a key positive for the remainder below.
            const int bell = Usual + 24 + static_cast<int>(std::lround(12 * std::log2(height)));
            bool fits = false;
            // The first two words of the line are not chords.
            for (size_t i = 2; i < chords->Words.size(); ++i) {
                const std::string& chord = chords->Words[i];
                // Am7 is minor, but Cmaj7 has its m only from "maj".
                const bool isMinor = chord.find('m') != std::string::npos && chord.find("maj") == std::string::npos;
                const int above = (bell - key(chord)) % 12;
                // Root, third or fifth of a single chord is enough. A bell of 35 over G, 19, is 16
                // above, which leaves 4: the major third.
                fits |= above == 0 || above == (isMinor ? 3 : 4) || above == 7;
            }
            EXPECT_TRUE(line.Has("bell") && fits) << file << ": " << line.Word(1);
        }
    });
    // Keeps the test from passing because no kitchen or bell was found.
    EXPECT_GE(bells, 20);
    DataObject::EndAll();
}

}  // namespace
}  // namespace Game
