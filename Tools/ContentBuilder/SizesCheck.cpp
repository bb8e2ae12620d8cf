// Measures that nothing drawn can have, and lines that stand below one that holds nothing: the picture would come out
// empty, or without what its author wrote, and nobody would hear why.

#include <algorithm>
#include <cmath>

#include "Engine/Animation/Keys.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UILayoutPlacer.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/Recipe.h"

using namespace Engine;

namespace {

constexpr std::string_view Drawings[] = {".art", ".painting", ".skeleton"};
constexpr std::string_view Shapes[] = {"ellipse", "box", "blob", "line", "use"};
constexpr std::string_view Parts[] = {"text", "graph"};  // of windows
constexpr std::string_view Holders[] = {"box", "holder", "group"};

struct Measure {
    std::string_view Key;
    float Least, Most;
};
constexpr float Far = 20000;  // farther than any picture, room or window reaches
constexpr Measure Measures[] = {
    {"at", -Far, Far},    {"size", 0.01f, Far},       {"width", 0, Far},   {"radius", -Far, Far}, {"turn", -3600, 3600},
    {"scale", -100, 100}, {"edge", 0, 1000},      {"round", 0, 1000},  {"gloss", 0, 10},      {"grain", 0, 10},
    {"wood", 0, 10},      {"lift", 0, 100},       {"soft", 0, 1000},   {"ring", 0, 1000},     {"scatter", 0, 10000},
    {"font", 1, 1000},    {"unit", 0.01f, 10000}, {"pivot", -100, 100}};

// Only numbers count here; whoever reads the line reports everything else.
void CheckMeasure(const TextLine& line, const std::string& key, const std::string& value) {
    const auto* measure = std::ranges::find(Measures, key, &Measure::Key);
    if (measure == std::end(Measures)) return;
    std::string numbers = value;
    std::ranges::replace(numbers, 'x', ',');
    for (std::string_view part : SplitAt(numbers, ',')) {
        const std::optional<float> number = ReadFloat(Trim(part));
        if (!number || (*number >= measure->Least && *number <= measure->Most)) continue;
        return line.Report(key + "=" + value + " can't be: it goes from " + ToText(measure->Least) + " to " +
                           ToText(measure->Most));
    }
}

// A skeleton's bone may begin so, and a window's part, when a motion lets it grow.
void CheckScale(const TextLine& line) {
    if (line.FileName().ends_with(".skeleton")) return;
    for (const TextLine::Pair& pair : line.Pairs)
        if (pair.Key == "scale")
            for (std::string_view part : SplitAt(pair.Value, ','))
                if (ReadFloat(Trim(part)) == 0.0f) return line.Report("scale=" + pair.Value + " leaves nothing to see");
}

// Only what merely holds others may have no size of its own.
void CheckSize(const TextLine& line) {
    const bool isHolder = std::ranges::count(Holders, line.Word(0));
    for (const std::string& word : line.Words) {
        Vec2 size;
        if (!UILayoutPlacer::IsSize(word, &size)) continue;
        const bool isDrawn = size.X * size.Y > 0 || isHolder;
        if (!isDrawn || std::min(size.X, size.Y) < 0 || std::max(size.X, size.Y) > Far)
            return line.Report(line.Word(0) + " can't have the size " + word);
    }
}

void CheckLine(const TextLine& line, bool isDrawing) {
    for (const TextLine::Pair& pair : line.Pairs) CheckMeasure(line, pair.Key, pair.Value);
    if (isDrawing)
        CheckScale(line);
    else
        CheckSize(line);
    const bool holdsNothing =
        isDrawing ? std::ranges::count(Shapes, line.Word(0)) : std::ranges::count(Parts, line.Word(0));
    for (const TextLine& child : line.Children) {
        if (holdsNothing)
            child.Report("stands below " + line.Word(0) + ", which holds nothing; is it indented too far?");
        CheckLine(child, isDrawing);
    }
}

const ContentCheck::Rule g_sizes([](const ContentCheck&, std::vector<std::string>& mistakes) {
    for (const std::string& path : SourcesIn(".")) {
        const bool isDrawing = std::ranges::any_of(Drawings, [&](auto ending) { return path.ends_with(ending); });
        if (!isDrawing && !path.ends_with(".ui")) continue;
        const TextTree text = TextTree::Parse(ReadFile(path).value_or(""), "Content/" + path);
        const size_t before = text.Errors().size();  // its own reader tells those
        for (const TextLine& line : text.Lines()) CheckLine(line, isDrawing);
        mistakes.insert(mistakes.end(), text.Errors().begin() + static_cast<std::ptrdiff_t>(before),
                        text.Errors().end());
    }
});

}  // namespace
