// A restaurant's kitchen: RestaurantRoot_35001.kitchen becomes the template RestaurantRoot_35001.txt.
//
//     kitchen RestaurantRoot_35001 pictures=Assets/Game/…/Textures
//     pans Griddle id=22000101 at=-6.6,-4.75 takes=Patties serves=BurgerBoard
//         BoxCollider Size=2,2                 # deeper lines change what the part made
//
// What "pans" means stands in Devices.parts, as a template with gaps. Words behind a part's name must be given, pairs
// may. $word fills in a value, $takes->id the id of the line that takes= names. A part that is like others begins with
// all of theirs. A kitchen may be like another one, too: see KitchenDress.h.
//
//     part pans like=device id at takes serves step=1.6 count=4
//         in Container/Root/WorkTable          # where the deeper lines go
//             object $name position=$at
//                 each                         # the deeper lines once a place: $n from 1, $i from 0, $spots by level
//                     object Place$n
//         add Food Prototypes/$name            # every line of the kitchen may add to a list; $Food is all of it

#include <cmath>
#include <map>
#include <set>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UILayout.h"
#include "Tools/ContentBuilder/ArtRecipe.h"
#include "Tools/ContentBuilder/KitchenDress.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

// Relative to Content/, which the recipe puts in front of the path wherever a message names this
// file.
constexpr const char* PartsFile = "Assets/Game/Restaurants/Common/Prefabs/Kitchen/Devices.parts";
// Ends with a slash, so that the name of a kitchen line can be put straight behind it.
constexpr const char* WorkTable = "Container/Root/WorkTable/";
constexpr float Finger = 1.33f;  // 8.5 mm on a phone of 6 inches
// lies= counts in units while pictures count in pixels, so Served multiplies by the first number.
// The second is the longest side of a finished upgrade picture; the plain pictures in
// UpgradePictures ask for the same size as @256 in their text.
constexpr float PixelsPerUnit = 100, UpgradePictureSize = 256;

struct DrawnPicture {
    std::string Source;  // as other sources name it
    // In pixels, from the word behind the picture's name; 1x1 when the drawing gives none.
    Vec2 Size;
};
using DrawnPictures = std::map<std::string, DrawnPicture>;

// The kitchen's own drawings, before those that all may show.
DrawnPictures PicturesIn(Cooking& cooking, const std::string& folder) {
    // The map keeps the last picture of a name. The shared folder is read first, so a kitchen's
    // own drawing of the same name replaces the shared one. Turning the two folders round would
    // turn that round as well.
    DrawnPictures drawn;
    for (const std::string& from : {std::string("UI/GameSceneRes"), folder})
        for (const std::string& path : cooking.SourcesOf(from + "/")) {
            if (!path.ends_with(".art")) continue;
            TextTree tree = TextTree::Parse(cooking.ReadFile(path).value_or(""), path);
            for (const TextLine& line : tree.Lines())
                if (line.Is("picture"))
                    for (const TextLine& each : WrittenOut(line))
                        drawn[each.Word(1)] = {path + "/" + each.Word(1), each[2].AsVec2({1, 1})};
        }
    return drawn;
}

std::string Indent(size_t depth) {
    return std::string(depth * 4, ' ');
}
// Four blanks are one step and a remainder is dropped, so six blanks still count as one. A line of
// nothing but blanks is measured by its length.
size_t DepthOf(std::string_view line) {
    return std::min(line.find_first_not_of(' '), line.size()) / 4;
}

// The lines below an entry, as they were written.
std::vector<std::string> LinesBelow(const std::vector<std::string_view>& source, const TextLine& entry) {
    std::vector<std::string> lines;
    // Number counts from 1 and the vector from 0, so the entry's own number is already the index
    // of the line after it. The loop then steps over lines that continue the entry behind a
    // backslash, which belong to its words and pairs.
    auto i = static_cast<size_t>(entry.Number);
    while (i < source.size() && source[i - 1].ends_with('\\')) ++i;
    // The block ends at the first line that begins at the left edge, even if that is a comment.
    // Empty lines do not end it.
    for (; i < source.size() && (source[i].empty() || source[i][0] == ' '); ++i) {
        // Only a # followed by a blank makes a comment here, so a line that begins with something
        // like #ff0000 is kept.
        if (Trim(source[i]).empty() || Trim(source[i]).starts_with("# ")) continue;
        lines.emplace_back(source[i]);
    }
    return lines;
}

// Goes through the kitchen twice: first to check words and fill the lists, then to write the text.
// Names, counts and gaps go through ValueOf, which reads the state of the moment: _entry, _place
// and _lists. Write must therefore run before OrderLayout and UpgradePictures, whose values may
// come from lists. It keeps views and pointers into both sources and both trees, so these must
// outlive it and stay unchanged.
class KitchenWriter {
public:
    using Devices = std::map<std::string, std::vector<int>>;  // how many places they have at each level

    // The lines after the kitchen's own are taken over from another one.
    KitchenWriter(const TextTree& parts, std::string_view partsSource, const TextTree& kitchen,
                  std::string_view kitchenSource, int ownLines, Devices devices, std::string orderLayout)
        : _devices(std::move(devices)),
          _orderLayout(std::move(orderLayout)),
          _partLines(SplitAt(partsSource, '\n')),
          _kitchenLines(SplitAt(kitchenSource, '\n')),
          _kitchen(kitchen),
          _ownLines(ownLines) {
        // Two parts of one name leave the later one. Of two kitchen lines with one name the first
        // stays and the second is reported, since $takes->id and its like could otherwise mean
        // either.
        for (const TextLine& part : parts.Lines()) _parts[part.Word(1)] = &part;
        for (const TextLine& entry : kitchen.Lines())
            if (!_entries.emplace(entry.Word(1), &entry).second) entry.Report(entry.Word(1) + " stands here twice");
    }

    std::string Write() {
        const auto& lines = _kitchen.Lines();
        if (lines.empty() || !lines[0].Is("kitchen")) return "";
        // What this round writes is thrown away. Without it, $Food on the kitchen's line would
        // still be empty, as that line is written first in the real round.
        for (const TextLine& line : lines) Write(line, true);  // the first lines name the lists that the last ones fill
        CheckFingers();
        for (const TextLine& line : lines) CheckBell(line);
        // The kitchen's line is written apart, directly below the root object, and the loop after
        // it therefore begins at 1.
        std::string text = "object " + lines[0].Word(1) + "\n" + Write(lines[0], false);
        // What is taken over comes first, so that own lines can change it.
        for (bool isOwn : {false, true})
            for (size_t i = 1; i < lines.size(); ++i)
                if ((lines[i].Number <= _ownLines) == isOwn) text += Write(lines[i], false);
        return text;
    }

    // How the dishes of each group are drawn in a guest's bubble.
    std::string OrderLayout() {
        std::string text = "OrderLayout\n";
        for (const TextLine& entry : _kitchen.Lines()) {
            if (!entry.Has("dishes")) continue;
            // Parsed as a small line of its own, so that the numbers are read like any pair even
            // when order= comes from a part and does not stand on the line.
            TextTree order = TextTree::Parse("order=" + ValueOf(entry, "order"), entry.FileName());
            const std::vector<int> numbers = order.Lines()[0]["order"].AsInts();
            if (numbers.size() == 4)
                text += Format("    Entries Id={0} Height={1} Scale={2} Offset={3},{4}\n", ValueOf(entry, "dishes"),
                               numbers[0], numbers[1], numbers[2], numbers[3]);
            else
                entry.Report("order= needs four whole numbers: the bubble's height, the dish's size, and where it lies");
        }
        return text;
    }

    // What the upgrade window shows: "{id}_{level}". Food lies on its plate, so that one plate can be told from another.
    std::string UpgradePictures(const DrawnPictures& drawn) {
        std::string text;
        std::set<std::string> written;
        for (const TextLine& entry : _kitchen.Lines()) {
            // Lines without an id of their own, and those whose first word is no part, such as
            // change, have no upgrade to show.
            if (!entry.Has("id") || PartsOf(entry).empty()) continue;
            // An urn stands for the tea in it; the device is what it brews.
            const std::string device = entry.Is("urn") ? ValueOf(entry, "brewing") : ValueOf(entry, "id");
            // An entry with shown= takes its picture as drawn. The insert below stands behind the
            // test for an empty name, so that an entry without one does not use up its id, which
            // the served picture further down still needs. Levels that have no drawing are left
            // out.
            const std::string shown = entry.Is("urn") ? "Urn" : ValueOf(entry, "shown");
            if (!shown.empty() && written.insert(device).second)
                for (int level = 1; level <= 3; ++level)
                    if (auto picture = drawn.find(shown + "_" + std::to_string(level)); picture != drawn.end())
                        text += Format("picture {0}_{1} file={2}@256\n", device, level, picture->second.Source);
            // The pair is completed from whichever half the entry is: a line with dishes= is the
            // plate and looks for its food, any other is the food and looks for its plate. An urn
            // gets both kinds of picture, under brewing= for the device and under id= for what it
            // fills.
            const TextLine* plate = entry.Has("dishes") ? &entry : PlateOf(entry);
            const TextLine* food = entry.Has("dishes") ? FoodOn(entry) : &entry;
            if ((shown.empty() || entry.Is("urn")) && plate && food && written.insert(ValueOf(entry, "id")).second)
                for (int level = 1; level <= 3; ++level)
                    text += Served(Format("{0}_{1}", ValueOf(entry, "id"), level), *plate, *food, level, drawn);
        }
        return text;
    }

private:
    const TextLine* EntryIn(const TextLine& entry, const char* word) {
        auto found = _entries.find(ValueOf(entry, word));
        return found == _entries.end() ? nullptr : found->second;
    }
    // From food to plate by way of the device: with takes=Patties serves=BurgerBoard on Griddle,
    // Patties leads to BurgerBoard. The first device that takes the food decides, even if its
    // serves= names no line, which gives null.
    const TextLine* PlateOf(const TextLine& food) {
        if (food.Is("urn")) return EntryIn(food, "fills");
        for (const TextLine& device : _kitchen.Lines())
            if (EntryIn(device, "takes") == &food) return EntryIn(device, "serves");
        return nullptr;
    }
    // The way back: Griddle serves BurgerBoard and takes Patties, so Patties is returned. A line
    // that serves the plate but takes nothing is only remembered, because a cooked food further
    // down goes before it. Null when nothing leads to the plate.
    const TextLine* FoodOn(const TextLine& plate) {
        const TextLine* food = nullptr;  // what is cooked for it, or else the first thing that is put there
        for (const TextLine& other : _kitchen.Lines()) {
            if (other.Is("urn") && EntryIn(other, "fills") == &plate) return &other;
            if (EntryIn(other, "serves") != &plate) continue;
            if (const TextLine* cooked = EntryIn(other, "takes")) return cooked;
            if (!food) food = &other;
        }
        return food;
    }
    std::string Served(const std::string& name, const TextLine& plate, const TextLine& food, int level,
                       const DrawnPictures& drawn) {
        // Plate and food are both taken at the same level. If either drawing is missing, or lies=
        // is not two values, this level gets no picture.
        auto below = drawn.find(Format("{0}_{1}", ValueOf(plate, "picture"), level));
        auto above = drawn.find(Format("{0}_{1}", ValueOf(food, "picture"), level));
        const std::vector<std::string> lies = Split(ValueOf(food, "lies"));
        if (below == drawn.end() || above == drawn.end() || lies.size() != 2) return "";
        const Vec2 size = below->second.Size, foodSize = above->second.Size;
        // The place of the food's upper left corner, counted from the plate's. It is centred
        // first, then moved by lies=; Y is subtracted because it grows upwards in lies= and
        // downwards in the picture.
        const Vec2 at{(size.X - foodSize.X) / 2 + ReadFloat(lies[0]).value_or(0) * PixelsPerUnit,
                      (size.Y - foodSize.Y) / 2 - ReadFloat(lies[1]).value_or(0) * PixelsPerUnit};
        // Food may stick out over the plate, so the picture is the box around both. Plate 200x100,
        // food 100x80 and lies=0,0.3 put the food at 50,-20: the corner is 0,-20, the whole
        // 200x120 and the scale 256/200 = 1.28. The plate then lands at 0,26 with 256x128, the
        // food at 64,0 with 128x102, in a component of 256x154.
        const Vec2 corner{std::min(at.X, 0.0f), std::min(at.Y, 0.0f)};
        const Vec2 whole{std::max(size.X, at.X + foodSize.X) - corner.X, std::max(size.Y, at.Y + foodSize.Y) - corner.Y};
        const float scale = UpgradePictureSize / std::max(whole.X, whole.Y);
        auto number = [scale](float pixels) { return static_cast<int>(std::lround(pixels * scale)); };
        std::string text, images;
        auto add = [&](const char* what, const DrawnPicture& picture, Vec2 place) {
            const int width = number(picture.Size.X), height = number(picture.Size.Y);
            // The number behind @ is the longer side, as for the plain pictures. The icon's name
            // repeats what and name exactly as written here, which is how the image finds its
            // picture.
            text += Format("picture {0}{1} file={2}@{3}\n", what, name, picture.Source, std::max(width, height));
            images += Format("    image {0} at={1},{2} {3}x{4} icon={0}{5}\n", what, number(place.X - corner.X),
                             number(place.Y - corner.Y), width, height, name);
        };
        add("Plate", below->second, {});
        add("Food", above->second, at);
        return text + Format("component {0} {1}x{2}\n", name, number(whole.X), number(whole.Y)) + images;
    }
    static std::vector<std::string> Split(std::string_view text) {
        std::vector<std::string> parts;
        for (std::string_view part : SplitAt(text, ',')) parts.emplace_back(part);
        return parts;
    }

    // The first time only the lists are filled.
    std::string Write(const TextLine& entry, bool isFirstTime) {
        // Filled and WriteBelow work on this entry and append to _text, so both are set anew
        // before anything is written.
        _entry = &entry;
        _isFirstTime = isFirstTime;
        _text = "# " + entry.Place() + "\n";  // for mistakes that only the finished template shows
        std::vector<std::string> changes = LinesBelow(_kitchenLines, entry);
        // The path of a change line is taken as it stands, from below the root, without the work
        // table in front of it. It needs no part and its words are not checked.
        if (entry.Is("change")) {
            WriteBelow(entry.Word(1), changes);
            return _text;
        }
        std::vector<const TextLine*> parts = PartsOf(entry);
        if (isFirstTime) CheckWords(entry, parts);
        // Backwards, so that the most general part is written first and the entry's own part can
        // change what that made. The lines of the kitchen itself come last and can change both.
        for (auto part = parts.rbegin(); part != parts.rend(); ++part) WritePart(**part);
        if (!changes.empty()) WriteBelow(WorkTable + entry.Word(1), changes);
        return _text;
    }

    // The line's part, then those that it is like.
    std::vector<const TextLine*> PartsOf(const TextLine& entry) const {
        std::vector<const TextLine*> parts;
        std::vector<std::string> names{entry.Word(0)};
        // The list grows while it is walked: pans like=device gives pans, then device. The limit
        // by the number of parts ends the walk when parts are like each other in a circle. Names
        // that are no part are passed over.
        for (size_t i = 0; i < names.size() && i < _parts.size(); ++i) {
            auto known = _parts.find(names[i]);
            if (known == _parts.end()) continue;
            parts.push_back(known->second);
            for (std::string& name : (*known->second)["like"].AsTexts()) names.push_back(std::move(name));
        }
        return parts;
    }

    void CheckWords(const TextLine& entry, const std::vector<const TextLine*>& parts) {
        if (parts.empty()) return entry.Report("no part is called " + entry.Word(0) + " in Content/" + PartsFile);
        std::set<std::string> needed, known;
        for (const TextLine* part : parts) {
            // The first two words are "part" and its name; what follows must be given. A pair in
            // any of the parts counts as given, so a part can settle a word that the one it is
            // like asks for.
            for (size_t i = 2; i < part->Words.size(); ++i) needed.insert(part->Words[i]);
            for (const TextLine::Pair& pair : part->Pairs) known.insert(pair.Key);
        }
        // like= says how parts build on each other and is no value that a kitchen line may set
        // through them.
        known.erase("like");
        for (const std::string& word : needed)
            if (!entry.Has(word) && !known.contains(word))
                entry.Report(entry.Word(0) + " " + entry.Word(1) + " needs " + word + "=");
        for (const TextLine::Pair& pair : entry.Pairs)
            if (!needed.contains(pair.Key) && !known.contains(pair.Key))
                entry.Report(entry.Word(0) + " " + entry.Word(1) + " knows no " + pair.Key);
    }

    // Whoever wants one thing must not touch the next one.
    // Whole semitones: one in between is out of tune with the restaurant's music.
    static void CheckBell(const TextLine& line) {
        // A line without bell= counts as 1, which is 0 semitones and passes. The lower bound keeps
        // the logarithm away from zero and negative numbers. The tolerance lets rounded values
        // through: 1.12 is 1.96 semitones and passes, 1.1 is 1.65 and is reported with 1.122 as
        // the nearest.
        const float semitones = 12 * std::log2(std::max(line["bell"].AsFloat(1), 0.01f));
        if (std::abs(semitones - std::round(semitones)) > 0.1f)
            line.Report("bell= must be a whole number of semitones, such as " + ToText(std::exp2(std::round(semitones) / 12)));
    }
    void CheckFingers() {
        std::vector<std::pair<const TextLine*, Vec2>> touched;
        for (const TextLine& entry : _kitchen.Lines()) {
            // Read from the line itself and not through ValueOf, so entries without two numbers in
            // their own at= are left out.
            std::vector<float> at = entry["at"].AsFloats();
            if (at.size() != 2) continue;
            for (_place = 1; _place <= Count(entry); ++_place) {
                // PlaceAmong reads _place, which is why the loop counts in the field. Places of
                // one entry are compared with each other too, so a step below the finger's width
                // is reported as lying too close to itself.
                Vec2 place{at[0] + ReadFloat(PlaceAmong(Count(entry), entry)).value_or(0), at[1]};
                for (const auto& [other, taken] : touched) {
                    // The small allowance keeps places that lie exactly a finger apart from
                    // failing through rounding.
                    if ((place - taken).Length() >= Finger - 0.001f) continue;
                    auto at = [](Vec2 at) { return FormatNumber(at.X, "0.##") + "," + FormatNumber(at.Y, "0.##"); };
                    entry.Report(entry.Word(1) + " lies too close to " + other->Word(1) + " for fingers, at " +
                                 at(place) + " and " + at(taken) + "; keep " + FormatNumber(Finger, "0.##") +
                                 " between them");
                    // One report is enough for a kitchen, as one misplaced device can be too close
                    // to several others.
                    return;
                }
                touched.emplace_back(&entry, place);
            }
        }
    }

    void WritePart(const TextLine& part) {
        std::vector<std::string> lines = LinesBelow(_partLines, part), below;
        std::string path;
        // Writes the gathered lines below the path that held for them and leaves the list empty.
        // It must run before path changes, or they would land in the next object.
        auto flush = [&] { WriteBelow(path, std::exchange(below, {})); };
        for (const std::string& line : lines) {
            std::string_view words = Trim(line);
            bool isIn = words.starts_with("in ");
            if (DepthOf(line) > 1) {
                // The line with "in" is not written itself, so what stands below it moves one step
                // to the left; WriteBelow adds the depth of the path again. Below a line that is
                // written, the depth stays.
                below.push_back(path.empty() ? line : line.substr(4));
            } else if (words.starts_with("add ")) {
                size_t blank = words.find(' ', 4);
                // Only in the first round, or each list would hold everything twice. The text is
                // taken with its leading blank, which separates the items: two lines give "
                // Prototypes/Patties Prototypes/Buns". An add line leaves the current path as it
                // is.
                if (_isFirstTime) _lists[std::string(words.substr(4, blank - 4))] += Filled(words.substr(blank));
            } else {
                flush();
                path = isIn ? words.substr(3) : "";
                if (!isIn) below.push_back(line);
            }
        }
        flush();
    }

    // The lines, one step deeper than the object at that path.
    void WriteBelow(std::string_view path, const std::vector<std::string>& lines) {
        // Returns before the path is written, so that an empty block does not name objects for
        // nothing.
        if (lines.empty()) return;
        size_t depth = 0;
        if (!path.empty())
            for (std::string_view name : SplitAt(path, '/')) _text += Indent(++depth) + "object " + Filled(name) + "\n";
        for (size_t i = 0; i < lines.size(); ++i) {
            if (Trim(lines[i]) != "each") {
                _text += Indent(depth + DepthOf(lines[i])) + Filled(Trim(lines[i])) + "\n";
                continue;
            }
            // The block is everything deeper than "each". It is written once for every place, one
            // step to the left because "each" itself is not written, and the loop goes on behind
            // it.
            size_t end = i + 1;
            while (end < lines.size() && DepthOf(lines[end]) > DepthOf(lines[i])) ++end;
            for (_place = 1; _place <= Count(*_entry); ++_place)
                for (size_t k = i + 1; k < end; ++k)
                    _text += Indent(depth + DepthOf(lines[k]) - 1) + Filled(Trim(lines[k])) + "\n";
            i = end - 1;
        }
    }

    // Replaces gaps from left to right without reading the inserted value again. Griddle with
    // takes=Patties turns $takes->id into the id on the line of Patties. A name that is no line
    // stays in the text as it is and is reported; an empty value stays empty without a report.
    std::string Filled(std::string_view line) {
        std::string text;
        while (true) {
            size_t gap = line.find('$');
            text += line.substr(0, gap);
            if (gap == std::string_view::npos) return text;
            line.remove_prefix(gap + 1);
            std::string name = TakeWord(line), value = ValueOf(*_entry, name);
            if (line.starts_with("->")) {
                line.remove_prefix(2);
                std::string wanted = TakeWord(line);
                auto other = _entries.find(value);
                if (other != _entries.end())
                    value = ValueOf(*other->second, wanted);
                else if (_isFirstTime && !value.empty() && _missing.insert({_entry, name}).second)
                    _entry->Report(_entry->Word(1) + " has " + name + "=" + value +
                                   ", which is no line of this kitchen");
            }
            text += value;
        }
    }
    // Letters only, so a digit, an underscore or a slash ends the name: in $name/Place$n the gaps
    // are name and n.
    static std::string TakeWord(std::string_view& line) {
        size_t end = 0;
        while (end < line.size() && std::isalpha(static_cast<unsigned char>(line[end]))) ++end;
        std::string word(line.substr(0, end));
        line.remove_prefix(end);
        return word;
    }

    // The order decides who wins: the built-in names, the entry's own pair, its parts, then
    // computed spots, the lists and at last the kitchen's line. n, i, x and spots depend on _place
    // and mean something only while places are being counted. A name that nobody knows gives an
    // empty text.
    std::string ValueOf(const TextLine& entry, const std::string& name) {
        if (name == "name") return entry.Word(1);
        if (name == "n") return std::to_string(_place);
        if (name == "i") return std::to_string(_place - 1);
        // The row of places and a small margin: four places with step 1.6 give 6.5.
        if (name == "width") return ToText(static_cast<float>(Count(entry)) * StepOf(entry) + 0.1f);
        if (name == "x") return PlaceAmong(Count(entry), entry);
        if (name == "layout") return _orderLayout;
        if (name == "places") {
            std::string places;
            for (int i = 1; i <= Count(entry); ++i)
                places += (i > 1 ? " " : "") + (WorkTable + entry.Word(1)) + "/Place" + std::to_string(i);
            return places;
        }
        if (entry.Has(name)) return entry[name].AsText();
        if (auto given = GivenByParts(entry, name)) return *given;
        // Asked after the entry and its parts, so that spots= given there replaces the computed
        // ones.
        if (name == "spots") return Spots(entry);
        if (auto list = _lists.find(name); list != _lists.end()) return list->second;
        const TextLine& kitchen = _kitchen.Lines()[0];  // what it says, all others may use
        return &entry == &kitchen ? "" : ValueOf(kitchen, name);
    }
    std::optional<std::string> GivenByParts(const TextLine& entry, const std::string& name) {
        for (const TextLine* part : PartsOf(entry)) {
            if (!part->Has(name)) continue;
            // The gaps in a part's value belong to the entry that asks, which need not be the one
            // being written: $takes->id may lead to another line. _entry is therefore lent to it
            // and put back afterwards. PartsOf begins with the nearest part, whose value thus goes
            // before that of the parts it is like.
            const TextLine* before = std::exchange(_entry, &entry);
            std::string value = Filled((*part)[name].AsText());
            _entry = before;
            return value;
        }
        return std::nullopt;
    }

    std::string PlaceAmong(int count, const TextLine& entry) {
        // Centres the row around 0: with four places and step 1.6, place 1 is 1 - 2.5 = -1.5
        // steps, so -2.4, and place 4 is 2.4. The result is rounded to thousandths.
        float fromMiddle = static_cast<float>(_place) - static_cast<float>(count + 1) / 2;
        return ToText(HalfToEven(fromMiddle * StepOf(entry) * 1000) / 1000.0);
    }
    // Where the place lies at each level of the device: those that are there stand close together.
    std::string Spots(const TextLine& entry) {
        std::string spots;
        auto device = _devices.find(ValueOf(entry, "id"));
        if (device == _devices.end()) return "0,0";
        // One pair for each level, with the same _place among a growing count. Place 1 with step
        // 1.6 and counts 2, 3, 4 gives "-0.8,0 -1.6,0 -2.4,0".
        for (int count : device->second) spots += (spots.empty() ? "" : " ") + PlaceAmong(count, entry) + ",0";
        return spots;
    }
    float StepOf(const TextLine& entry) { return ReadFloat(ValueOf(entry, "step")).value_or(0); }
    // Without a readable count there is one place, and without a step it lies at 0.
    int Count(const TextLine& entry) { return ReadInt(ValueOf(entry, "count")).value_or(1); }

    Devices _devices;
    std::string _orderLayout;  // its address
    std::vector<std::string_view> _partLines, _kitchenLines;
    const TextTree& _kitchen;
    int _ownLines;
    std::map<std::string, const TextLine*> _parts, _entries;
    std::map<std::string, std::string> _lists;
    // Keeps the same missing name from being reported again when several lines of a part ask for
    // it.
    std::set<std::pair<const TextLine*, std::string>> _missing;
    const TextLine* _entry = nullptr;
    std::string _text;
    // Counts from 1; set by the loops in CheckFingers and WriteBelow and read by ValueOf and
    // PlaceAmong.
    int _place = 0;
    bool _isFirstTime = false;
};

// Devices, ingredients and groups of dishes have ids of eight digits. A wrong one would be a device without times.
KitchenWriter::Devices CheckIds(Cooking& cooking, const TextTree& kitchen, const std::optional<KitchenDress>& dress) {
    KitchenWriter::Devices known;
    for (const char* table : {"DeviceConfig", "IngredientConfig", "DishConfig"}) {
        std::string rows = cooking.ReadTable(table, "Portions,DishGroup").value_or("");
        // The rows that the dress will get are not in the tables yet, so the other kitchen's rows
        // are added here under the new numbers. Otherwise the dress's own ids would be reported as
        // unknown.
        if (dress) rows += "\n" + dress->Renumbered(rows);
        TextTree tree = TextTree::Parse(rows, table);
        for (const TextLine& row : tree.Lines()) {
            known[row.Word(0)] = row["Portions"].AsInts();
            // A group has no row of its own and is known through its dishes. The brackets add it
            // without places and leave an entry that exists alone.
            known[row["DishGroup"].AsText("")];
        }
    }
    // Looks at values of exactly eight characters that read as a number, so names and ids of
    // restaurants such as 35001 pass unchecked. The lambda is handed to itself to reach the deeper
    // lines.
    auto check = [&](auto& self, const TextLine& line) -> void {
        for (const TextLine::Pair& pair : line.Pairs)
            if (pair.Value.size() == 8 && ReadInt(pair.Value) && !known.contains(pair.Value))
                line.Report(line.Word(0) + " " + line.Word(1) + " has " + pair.Key + "=" + pair.Value +
                            ", which no table has");
        for (const TextLine& child : line.Children) self(self, child);
    };
    for (const TextLine& line : kitchen.Lines()) check(check, line);
    return known;
}

// The package of the restaurant's own that the upgrade window opens.
void AddUpgradePictures(Cooking& cooking, const std::string& pictures) {
    const std::string name = cooking.Stem();
    // RestaurantRoot_35001 gives 35001 % 1000 = 1 and so GameSceneRes_1Package. A name without a
    // number at its end gives 0.
    const int region = ReadInt(name.substr(name.rfind('_') + 1)).value_or(0) % 1000;
    const std::string package = Format("GameSceneRes_{0}Package", region);
    if (pictures.empty()) return;
    UILayoutResources resources;
    resources.File = [&](const std::string& path) { return ReadPicture(cooking, path); };
    UICompiledPackage made = CompileLayout(Format("package {0}\n", package) + pictures, cooking.ErrorName(), resources);
    for (const std::string& error : made.Errors) cooking.Fail(error);
    cooking.Add({.Address = Format("UI/{0}_ui.bytes", package), .Bytes = std::move(made.Bytes)});
    for (UICompiledPackage::Atlas& atlas : made.Atlases)
        cooking.Add({.Address = "UI/" + atlas.FileName, .Bytes = atlas.Content.EncodeWebP()});
}

const Recipe g_kitchens(".kitchen", [](Cooking& cooking) {
    std::string partsSource = cooking.ReadFile(PartsFile).value_or("");
    TextTree parts = TextTree::Parse(partsSource, std::string("Content/") + PartsFile);
    std::string source = cooking.Source();
    // Counted before Completed adds lines, as this number is what tells the kitchen's own entries
    // from those taken over.
    const int ownLines = static_cast<int>(std::ranges::count(source, '\n')) + 1;
    const std::optional<KitchenDress> dress = KitchenDress::Of(source);
    if (dress && !cooking.ReadFile(KitchenDress::PathOf(dress->Like)))
        return cooking.Fail(Format("{0}:1: there is no kitchen {1} to be like", cooking.ErrorName(), dress->Like));
    if (dress) source = dress->Completed(cooking, std::move(source));
    TextTree kitchen = TextTree::Parse(source, cooking.ErrorName());
    // The writer relies on this: ValueOf falls back to the first line without asking whether there
    // is one.
    if (kitchen.Lines().empty() || !kitchen.Lines()[0].Is("kitchen"))
        return cooking.Fail(cooking.ErrorName() + ": must begin with a line such as kitchen RestaurantRoot_35001");
    KitchenWriter::Devices devices = CheckIds(cooking, kitchen, dress);
    const std::string orderLayout = cooking.Folder() + "OrderLayout.txt";
    KitchenWriter writer(parts, partsSource, kitchen, source, ownLines, std::move(devices), orderLayout);
    std::string text = writer.Write();
    cooking.Add({.Address = orderLayout, .Bytes = writer.OrderLayout()});
    if (dress)
        text = dress->WithPictures(cooking, std::move(text));
    else
        AddUpgradePictures(cooking, writer.UpgradePictures(PicturesIn(cooking, kitchen.Lines()[0]["pictures"].AsText(""))));
    // Passed on after the writing, since the writer's checks report on lines of these trees while
    // it works.
    for (const TextTree* tree : {&parts, &kitchen})
        for (const std::string& error : tree->Errors()) cooking.Fail(error);
    cooking.Add({.Address = cooking.Folder() + cooking.Stem() + ".txt", .Bytes = std::move(text)});
});

// Only kitchens need them.
const Recipe g_parts(".parts", [](Cooking&) {});

}  // namespace
