// What the people look like who come to eat. Crowd.people, beside their templates, tells what there is of hair,
// colours, hats and things to hold; a guest has one of each, and no guest has what one of the last five had, as far as
// the lists are long enough. So a few lines make a crowd in which nobody comes back soon.
//
// Who is anybody looks like his calling only now and then. All others keep what tells it; their skeletons say what that
// is besides the things they carry: "character … keeps=top,hair". Who keeps=all is somebody whom players know by name.
#pragma once

#include <deque>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Random.h"
#include "Game/Engine.h"

namespace Engine {
class SkeletonData;
class TextLine;
class TextTree;
}  // namespace Engine

namespace Game {

class GuestLooks {
public:
    static constexpr size_t Memory = 5;
    static constexpr const char* Address = "Assets/Game/Restaurants/Customer/Crowd.people";

    GuestLooks() = default;  // everybody looks as drawn
    GuestLooks(const std::string& text, const std::string& name, int town);

    // How a guest of this kind looks today. Nothing: as drawn.
    std::shared_ptr<SkeletonData> Next(int kind, const SkeletonData& drawn);
    // One of the last five was of this kind, which players would notice whatever he looks like.
    bool IsKnownAgain(int kind) const { return !_anybody.contains(kind) && WasHere(kind); }

    // Every mistake with file and line.
    static std::vector<std::string> Mistakes(const std::string& text, const std::string& name);

private:
    struct Part {
        std::map<std::string, std::string> Character;  // what it adds to the line "character"
        std::string Drawings;
    };
    struct Person;
    using Choices = std::map<std::string, std::vector<std::string>, std::less<>>;

    bool WasHere(int kind) const;  // with what tells his calling
    bool WasHere(std::string_view trait, const std::string& value, size_t without, size_t count) const;
    void Read(const TextTree& tree, const std::string& text, int town);
    std::string Pick(std::string_view trait, const std::vector<std::string>& choices);
    std::string Pick(std::string_view trait);
    void Draw(Person& person);
    void Redraw(Person& person, const std::vector<std::string>& keeps);
    void AddPart(Person& person, std::string_view trait);
    void Choose(Person& person, std::string_view trait);

    std::map<std::string, Part, std::less<>> _parts;
    Choices _choices;
    std::set<int> _anybody;
    std::deque<std::map<std::string, std::string, std::less<>>> _latest;  // by trait, the last guest first
    Random _random{Random::SeedFromClock()};
};

}  // namespace Game
