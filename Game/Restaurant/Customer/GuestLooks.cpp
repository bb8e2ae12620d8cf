/*
 * Reads a text of parts and choices and composes from it a new skeleton text for each guest, so
 * that guests differ. Next decides between a wholly new person (Draw) and the drawn one in other
 * clothes (Redraw); both choose through Pick. Pick avoids what the latest guests wore and notes
 * its choice in _latest.front(), so Next must open a new record before anything is picked. Person
 * gathers the results and writes them out as text. Mistakes sends the same input through Read to
 * check it.
 */
#include "Game/Restaurant/Customer/GuestLooks.h"

#include <algorithm>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/Logging/Logger.h"

namespace Game {
namespace {

constexpr std::string_view Kind = "kind";
// These go into the line "character" as they are.
constexpr std::string_view Values[] = {"skin", "hairColor", "top", "bottom", "shoes", "accent", "width"};
// These name parts.
constexpr std::string_view Complexion = "complexion";
constexpr std::string_view Habit = "habit";
constexpr std::string_view Parts[] = {Complexion, "who", "face", "body", "head", "hand", Habit};

template <size_t Count>
bool Has(const std::string_view (&names)[Count], std::string_view name) {
    return std::ranges::count(names, name) > 0;
}

// The lines below, one step deeper than they were written.
std::string LinesBelow(const std::vector<std::string_view>& lines, const TextLine& line) {
    std::string text;
    // Number counts from 1, so used as an index it already means the next line. The block ends at
    // the first line that is neither empty, indented nor a comment.
    for (size_t i = static_cast<size_t>(line.Number); i < lines.size(); ++i) {
        if (!lines[i].empty() && lines[i][0] != ' ' && lines[i][0] != '#') break;
        text += "    " + std::string(lines[i]) + "\n";
    }
    return text;
}

}  // namespace

// A skeleton text in the making. Parts are added one after another, and Text puts the character
// line on top, the drawings below it and the other lines last.
struct GuestLooks::Person {
    std::map<std::string, std::string> Character;
    std::string Drawings, Others;  // below the line "character", and beside it
    std::string Without;           // lists and parts that don't go with it
    std::string Size = "0.01";

    void Add(const Part& part) {
        for (const auto& [key, value] : part.Character) {
            std::string& own = key == "size" ? Size : key == "without" ? Without : Character[key];
            // What is worn adds up: "hat" and then "bag" give "hat,bag". For other keys the later
            // part replaces the earlier value.
            own = key == "wears" && !own.empty() ? own + "," + value : value;
        }
        Drawings += part.Drawings;
    }
    std::string Text() const {
        std::string text = "skeleton scale=" + Size + "\n    character";
        for (const auto& [key, value] : Character) text += " " + key + "=" + value;
        return text + "\n" + Drawings + Others;
    }
};

GuestLooks::GuestLooks(const std::string& text, const std::string& name, int town) {
    TextTree tree = TextTree::Parse(text, name);
    Read(tree, text, town);
    // Comes after Read, so that what Read reports on the lines is logged too.
    tree.LogErrors();
}

void GuestLooks::Read(const TextTree& tree, const std::string& text, int town) {
    std::vector<std::string_view> lines = SplitAt(text, '\n');
    for (const TextLine& line : tree.Lines()) {
        if (line.Is("anybody")) {
            for (size_t i = 1; i < line.Words.size(); ++i) _anybody.insert(line[static_cast<int>(i)].AsInt());
        } else if (line.Is("part")) {
            Part part{{}, LinesBelow(lines, line)};
            for (const TextLine::Pair& pair : line.Pairs) part.Character[pair.Key] = line[pair.Key].AsText();
            // emplace keeps the first part of a name; a later one is only reported.
            if (!_parts.emplace(line.Word(1), std::move(part)).second)
                line.Report("there is a part \"" + line.Word(1) + "\" already");
        } else if (line.Is("people")) {
            // The first block is everybody's; a town's own replaces what it says anew.
            bool isHere = line.Words.size() < 2 || std::ranges::count(line.Words, std::to_string(town)) > 0;
            for (const TextLine& list : line.Children) {
                std::vector<std::string> choices(list.Words.begin() + 1, list.Words.end());
                // A list is replaced whole, not extended: "top a b" followed by a town's "top c"
                // leaves only c.
                if (isHere) _choices[list.Word(0)] = std::move(choices);
            }
        } else {
            line.Report("\"" + line.Word(0) + "\" says nothing of people; there are anybody, part and people");
        }
    }
}

std::string GuestLooks::Pick(std::string_view trait, const std::vector<std::string>& choices) {
    if (choices.empty()) return "";
    std::vector<std::string> fresh;
    // Looks back over fewer and fewer guests until some choice is fresh. If the last guest wore a
    // and the one before b, a look back over two rules out both, and over one it leaves b. At zero
    // nothing is ruled out, so fresh can't stay empty. Record 0 is the guest in the making and is
    // skipped.
    for (size_t memory = Memory + 1; fresh.empty() && memory-- > 0;)
        for (const std::string& choice : choices)
            if (choice == "none" || !WasHere(trait, choice, 1, memory)) fresh.push_back(choice);
    return _latest.front()[std::string(trait)] = _random.Pick(fresh);
}

std::string GuestLooks::Pick(std::string_view trait) {
    auto choices = _choices.find(trait);
    return choices == _choices.end() ? "" : Pick(trait, choices->second);
}

// Anybody: one of everything.
void GuestLooks::Draw(Person& person) {
    // Parts come first, since they may bring values of their own; the loop below fills only what
    // is still missing.
    for (std::string_view trait : Parts) AddPart(person, trait);
    for (std::string_view trait : Values)
        if (!person.Character.contains(std::string(trait))) Choose(person, trait);
}

// Somebody else of the same calling.
void GuestLooks::Redraw(Person& person, const std::vector<std::string>& keeps) {
    // Copied before anything changes, so that the traits in keeps can be put back below.
    const std::map<std::string, std::string> drawn = person.Character;
    AddPart(person, Complexion);
    // Skin and hair colour are left out, so the complexion added above isn't overwritten by single
    // choices.
    for (std::string_view trait : Values)
        if (trait != "skin" && trait != "hairColor") Choose(person, trait);
    Choose(person, "hair");
    for (const std::string& trait : keeps) {
        // Erased even when the drawn person lacked the trait, so that a newly picked value doesn't
        // stay.
        person.Character.erase(trait);
        if (auto kept = drawn.find(trait); kept != drawn.end()) person.Character.insert(*kept);
    }
    if (person.Others.find("Standby") == std::string::npos) AddPart(person, Habit);
}

void GuestLooks::AddPart(Person& person, std::string_view trait) {
    // These views point into person.Without, which Add may overwrite, so isRuledOut must not be
    // asked after Add. Both a whole trait and single parts can be ruled out.
    std::vector<std::string_view> without = SplitAt(person.Without, ',');
    auto isRuledOut = [&](std::string_view name) { return std::ranges::count(without, name) > 0; };
    auto choices = _choices.find(trait);
    if (choices == _choices.end() || isRuledOut(trait)) return;
    std::vector<std::string> names = choices->second;
    std::erase_if(names, isRuledOut);
    // An empty list gives "", which like "none" normally names no part, so nothing is added.
    auto part = _parts.find(Pick(trait, names));
    if (part == _parts.end()) return;
    person.Add(part->second);
    for (auto& [key, value] : person.Character) {
        if (value.find('|') == std::string::npos) continue;
        std::vector<std::string> values;
        // Copied, because the views point into value, which is replaced next. From "red|blue" one
        // colour remains, so a later AddPart leaves it alone.
        for (std::string_view each : SplitAt(value, '|')) values.emplace_back(each);
        value = Pick(key, values);
    }
}

void GuestLooks::Choose(Person& person, std::string_view trait) {
    // An empty pick means that there is no list for the trait; the person keeps the value it has.
    if (std::string value = Pick(trait); !value.empty()) person.Character[std::string(trait)] = value;
}

// Returns null when there is no new look: without a character line or choices, when everything is
// kept, or when the text made can't be read.
std::shared_ptr<SkeletonData> GuestLooks::Next(int kind, const SkeletonData& drawn) {
    TextTree tree = TextTree::Parse(drawn.Text, drawn.Address);
    const TextLine* character = tree.Lines().empty() ? nullptr : tree.Lines()[0].Child("character");
    if (!character || _choices.empty()) return nullptr;

    std::vector<std::string> keeps = (*character)["keeps"].AsTexts();
    // Asked before the new record is opened. A listed kind that was here lately is always replaced
    // by anybody; otherwise the roll decides.
    bool isAnybody = _anybody.contains(kind) && (WasHere(kind) || _random.Range(0, 3) > 0);
    _latest.emplace_front();
    // The guest in the making and Memory earlier ones remain.
    if (_latest.size() > Memory + 1) _latest.pop_back();
    // Noted only when the guest comes as its own kind, and before the return for "all", so
    // unchanged guests are remembered too.
    if (!isAnybody) _latest.front()[std::string(Kind)] = std::to_string(kind);
    if (std::ranges::count(keeps, "all") > 0) return nullptr;

    Person person;
    if (isAnybody) {
        Draw(person);
    } else {
        for (const TextLine::Pair& pair : character->Pairs) person.Character[pair.Key] = pair.Value;
        std::vector<std::string_view> lines = SplitAt(drawn.Text, '\n');
        for (size_t i = 1; i < lines.size(); ++i)
            if (static_cast<int>(i) + 1 != character->Number) person.Others += std::string(lines[i]) + "\n";
        Redraw(person, keeps);
    }
    try {
        return SkeletonData::FromBytes(person.Text(), drawn.Address);
    } catch (const std::exception& error) {
        Logger::Error(error.what());
        return nullptr;
    }
}

bool GuestLooks::WasHere(int kind) const {
    return WasHere(Kind, std::to_string(kind), 0, Memory);
}

// Among so many of the latest guests, without the very last ones.
bool GuestLooks::WasHere(std::string_view trait, const std::string& value, size_t without, size_t count) const {
    // With without at 1 and count at 3 this looks at records 1, 2 and 3, or at fewer if not so
    // many guests have come.
    for (size_t i = without; i < std::min(without + count, _latest.size()); ++i) {
        auto worn = _latest[i].find(trait);
        if (worn != _latest[i].end() && worn->second == value) return true;
    }
    return false;
}

std::vector<std::string> GuestLooks::Mistakes(const std::string& text, const std::string& name) {
    TextTree tree = TextTree::Parse(text, name);
    GuestLooks looks;
    looks.Read(tree, text, 0);
    std::vector<std::string> mistakes = tree.Errors();
    for (const TextLine& line : tree.Lines()) {
        if (line.Is("part")) {
            Person person;
            person.Add(looks._parts[line.Word(1)]);
            // Only the first of several alternatives is checked: "red|blue" becomes "red", and a
            // value without a bar stays whole.
            for (auto& [key, value] : person.Character) value = value.substr(0, value.find('|'));
            // At the place where it was written, so that its mistakes name the right line.
            std::string drawings = std::exchange(person.Drawings, "");
            std::string above(static_cast<size_t>(std::max(line.Number - 2, 0)), '\n');
            TextTree check = TextTree::Parse(person.Text() + above + drawings, name);
            ReadSkeleton(check);
            mistakes.insert(mistakes.end(), check.Errors().begin(), check.Errors().end());
        }
        if (!line.Is("people")) continue;
        for (const TextLine& list : line.Children) {
            bool arePartsNamed = Has(Parts, list.Word(0));
            // hair stands in neither list, yet Redraw chooses it, so it is allowed here.
            if (!arePartsNamed && !Has(Values, list.Word(0)) && !list.Is("hair"))
                mistakes.push_back(list.Place() + ": people have no " + list.Word(0));
            for (size_t i = 1; arePartsNamed && i < list.Words.size(); ++i)
                if (list.Words[i] != "none" && !looks._parts.contains(list.Words[i]))
                    mistakes.push_back(list.Place() + ": there is no part \"" + list.Words[i] + "\"");
        }
    }
    return mistakes;
}

}  // namespace Game
