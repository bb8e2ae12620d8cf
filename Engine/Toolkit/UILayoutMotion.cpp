/*
 * Turns the transition lines and words of a layout into UIBlock lines, each naming a target, what
 * changes, when it starts, how long it takes and between which values. WriteTransitions handles a
 * component in order of precedence: its "transition" lines, then capitalised pairs such as
 * Show=pop, then the pop that a full component gets by itself. One word is expanded by Ready into
 * a few Motions, which Write stores; timed lines go through WriteMoment, which remembers per
 * target and property where the line before ended. An empty target means the component itself.
 * Faulty input is reported on its line, and the work goes on with the next one.
 */
#include "Engine/Toolkit/UILayoutMotion.h"

#include <algorithm>
#include <map>
#include <set>

#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UILayoutParts.h"
#include "Engine/Toolkit/UITransition.h"

namespace Engine {

namespace {

using Kind = UITransition::Kind;

// The short words come first, and a name that is not among them is looked up among the full names
// of Ease. Nothing is reported here: the caller decides what an unknown name means.
std::optional<Ease> EaseNamed(const std::string& name) {
    static const std::map<std::string_view, Ease> words{
        {"linear", Ease::Linear}, {"in", Ease::QuadIn},        {"out", Ease::QuadOut},       {"inout", Ease::QuadInOut},
        {"back", Ease::BackOut},  {"bounce", Ease::BounceOut}, {"elastic", Ease::ElasticOut}};
    if (auto word = words.find(name); word != words.end()) return word->second;
    return EnumValue<Ease>(name);
}

// One step of a ready transition, in seconds from the start of the transition. A step that names
// no ease, such as the fade within a pop, gets DefaultEase.
struct Motion {
    Kind What;
    float Start, Duration;
    Vec4 From, To;
    Ease Way = DefaultEase;
    int Rounds = 1;
    bool Yoyo = false;
};

void Write(UIBlock& transition, const std::string& target, const Motion& motion) {
    UIBlock& line = transition.Add(UITag::Line, target);
    line.Set(UIKey::Kind, static_cast<float>(motion.What));
    // A start or duration of 0, a single round and no yoyo are left out of the block, so whoever
    // reads it has to assume exactly these values. From, To and the ease are written even when
    // they are zero.
    if (motion.Start != 0) line.Set(UIKey::Start, motion.Start);
    if (motion.Duration != 0) line.Set(UIKey::Duration, motion.Duration);
    line.Set(UIKey::From, motion.From);
    line.Set(UIKey::To, motion.To);
    line.Set(UIKey::Ease, static_cast<float>(motion.Way));
    if (motion.Rounds != 1) line.Set(UIKey::Rounds, static_cast<float>(motion.Rounds));
    if (motion.Yoyo) line.Set(UIKey::Yoyo, 1.0f);
}

// Only pop, grow, fade and the four slides look at `leaves`; the others run the same way under any
// name. An unknown word gives an empty list, which WriteReadyTransition reports.
std::vector<Motion> Ready(const std::string& word, bool leaves, float seconds) {
    // Zero or less means that no time was given, and each word then takes its own usual length.
    auto time = [&](float usual) { return seconds > 0 ? seconds : usual; };
    Vec4 none{0, 0, 0, 0}, one{1, 1, 0, 0}, small{0.1f, 0.1f, 0, 0};
    auto slide = [&](Vec4 away) -> std::vector<Motion> {
        if (leaves) return {{Kind::Offset, 0, time(0.2f), none, away, Ease::QuadIn}};
        return {{Kind::Offset, 0, time(0.35f), away, none, Ease::BackOut}};
    };
    if (word == "pop" || word == "grow") {
        Ease way = word == "pop" ? Ease::BackOut : Ease::CubicOut;
        // The fade fills the second half of the way out: with the usual 0.15 s it starts at 0.075
        // s and lasts 0.075 s, ending together with the scale. On the way in it takes the first 40
        // percent, 0.12 s of 0.3 s.
        if (leaves)
            return {{Kind::Scale, 0, time(0.15f), one, small, Ease::BackIn},
                    {Kind::Alpha, time(0.15f) * 0.5f, time(0.15f) * 0.5f, one, none}};
        return {{Kind::Scale, 0, time(0.3f), small, one, way}, {Kind::Alpha, 0, time(0.3f) * 0.4f, none, one}};
    }
    if (word == "fade") return {{Kind::Alpha, 0, time(0.2f), leaves ? one : none, leaves ? none : one}};
    // The distances equal the height and width of FullSize in UILayoutParts.cpp, so even a full
    // component begins or ends just beyond its own area. Change them together. A slide that leaves
    // goes to the same side from which it would have come.
    if (word == "slideup") return slide({0, 1536, 0, 0});
    if (word == "slidedown") return slide({0, -1536, 0, 0});
    if (word == "slideleft") return slide({3326, 0, 0, 0});
    if (word == "slideright") return slide({-3326, 0, 0, 0});
    if (word == "drop") return {{Kind::Offset, 0, time(0.6f), {0, -1536, 0, 0}, none, Ease::BounceOut}};
    // Two rounds with yoyo make one trip there and one back, so the object ends at the scale it
    // began with. Blink and float work the same way.
    if (word == "pulse") return {{Kind::Scale, 0, time(0.3f), one, {1.12f, 1.12f, 0, 0}, Ease::SineInOut, 2, true}};
    if (word == "spin") return {{Kind::Rotation, 0, time(2), none, {360, 0, 0, 0}, Ease::Linear}};
    // Three steps without a gap: with 0.8 s they start at 0, 0.2 and 0.6 s and last 0.2, 0.4 and
    // 0.2 s. Each begins at the angle where the one before ends, and the last returns to 0.
    if (word == "swing")
        return {{Kind::Rotation, 0, time(0.8f) / 4, none, {-8, 0, 0, 0}, Ease::SineOut},
                {Kind::Rotation, time(0.8f) / 4, time(0.8f) / 2, {-8, 0, 0, 0}, {8, 0, 0, 0}, Ease::SineInOut},
                {Kind::Rotation, time(0.8f) * 0.75f, time(0.8f) / 4, {8, 0, 0, 0}, none, Ease::SineIn}};
    if (word == "shake") return {{Kind::Shake, 0, time(0.4f), none, {18, 0, 0, 0}, Ease::Linear}};
    if (word == "blink") return {{Kind::Alpha, 0, time(0.4f), one, {0.25f, 0, 0, 0}, Ease::SineInOut, 2, true}};
    if (word == "float") return {{Kind::Offset, 0, time(1.2f), none, {0, -18, 0, 0}, Ease::SineInOut, 2, true}};
    return {};
}

// Only the beginning of the name counts: "HidePanel" leaves, "PanelHide" comes.
bool Leaves(const std::string& name) {
    return name.starts_with("Hide") || name.starts_with("hide") || name.starts_with("Close");
}

// The property behind a word of a timed line, and how many numbers it wants.
struct Property {
    Kind What;
    // How the word after the property is read: one or two numbers, a colour, a text, or not at
    // all, as for show and hide.
    enum { Numbers, Tint, Text, Nothing } Wants;
};
const std::map<std::string_view, Property>& Properties() {
    static const std::map<std::string_view, Property> all{
        {"move", {Kind::Offset, Property::Numbers}},  {"size", {Kind::Size, Property::Numbers}},
        {"scale", {Kind::Scale, Property::Numbers}},  {"rotate", {Kind::Rotation, Property::Numbers}},
        {"alpha", {Kind::Alpha, Property::Numbers}},  {"fill", {Kind::Fill, Property::Numbers}},
        {"shake", {Kind::Shake, Property::Numbers}},  {"color", {Kind::Tint, Property::Tint}},
        {"show", {Kind::Visible, Property::Nothing}}, {"hide", {Kind::Visible, Property::Nothing}},
        {"text", {Kind::Text, Property::Text}},       {"icon", {Kind::Icon, Property::Text}},
        {"page", {Kind::Page, Property::Text}},       {"sound", {Kind::Sound, Property::Text}},
        {"play", {Kind::Play, Property::Text}},       {"label", {Kind::Label, Property::Text}}};
    return all;
}

// "at 0.2 Panel scale 1 ease=out": Panel has this scale at 0.2 s, on its way from where the line before left it.
void WriteMoment(UIBlock& transition, const UILayoutNode& line,
                 std::map<std::pair<std::string, int>, std::pair<float, Vec4>>& last, const UILayoutNode& component) {
    std::vector<std::string> words = line.Words;
    // The "at" may be left out. The time was then read as the kind of the line, so it goes back in
    // front and both forms have it at index 0.
    if (line.Kind != "at") words.insert(words.begin(), line.Kind);
    auto time = words.empty() ? std::nullopt : ReadFloat(words[0]);
    if (!time || *time < 0) return line.Report("a moment begins with its time: at 0.2 Panel scale 1");
    size_t at = 1;
    std::string target;
    // A word that is no property must be the target. Without one, as in "at 0.2 scale 1", or with
    // "self", the target stays empty and the component itself moves. A child named like a
    // property, such as "text", is therefore taken for the property.
    if (at < words.size() && !Properties().contains(words[at])) {
        target = words[at++];
        if (target == "self")
            target.clear();
        else if (!ChildAt(component, target))
            line.Report("there is no child " + target);
    }
    auto property = at < words.size() ? Properties().find(words[at]) : Properties().end();
    if (property == Properties().end())
        return line.Report("it says nothing that can change, such as scale, move or alpha");
    std::string value = at + 1 < words.size() ? words[at + 1] : "";
    Kind what = property->second.What;

    UIBlock& block = transition.Add(UITag::Line, target);
    block.Set(UIKey::Kind, static_cast<float>(what));
    if (line["label"]) block.Set(UIKey::Label, line["label"].AsText());
    // These switch at one moment: they get a start but no duration or From, and leave no entry in
    // `last`.
    if (property->second.Wants == Property::Text || property->second.Wants == Property::Nothing) {
        block.Set(UIKey::Start, *time);
        if (what == Kind::Visible)
            block.Set(UIKey::To, words[at] == "show" ? 1.0f : 0.0f);
        else if (value.empty())
            line.Report("\"" + words[at] + "\" needs a text");
        else
            block.Set(what == Kind::Label ? UIKey::Label : UIKey::Text, value);
        if (line["times"]) block.Set(UIKey::Rounds, line["times"].AsFloat());
        line.Line.ReportUnused();
        return;
    }
    Vec4 to;
    if (property->second.Wants == Property::Tint) {
        // The colour is put into a copy of the line under the key "color", so that it is read by
        // the same AsColor as any other attribute.
        TextLine colored = line.Line;
        colored.Pairs = {{"color", value}};
        Color tint = colored["color"].AsColor();
        to = {tint.R, tint.G, tint.B, tint.A};
    } else {
        // "10,20" and "10x20" give both directions; a single number counts for both, so "scale
        // 1.5" becomes 1.5 in x and y.
        size_t comma = value.find_first_of(",x");
        auto x = ReadFloat(value.substr(0, comma));
        auto y = comma == std::string::npos ? x : ReadFloat(value.substr(comma + 1));
        if (!x || !y) return line.Report("\"" + value + "\" is no value for " + words[at]);
        to = {*x, *y, 0, 0};
    }
    // After "at 0.2 Panel scale 0", the line "at 0.5 Panel scale 1" starts at 0.2, lasts 0.3 and
    // goes from 0 to 1. The first line for a target and property starts at 0 unless from= says
    // otherwise. Lines have to stand in order of time: one that is earlier than its predecessor
    // gets a duration of 0.
    auto [before, isFirst] = last.try_emplace({target, static_cast<int>(what)}, 0.0f, Vec4{});
    float start = line["from"].AsFloat(before->second.first);
    block.Set(UIKey::Start, start);
    block.Set(UIKey::Duration, std::max(0.0f, *time - start));
    // The first line has no earlier value to leave from, so it asks for the current one, and From
    // merely repeats To. At time 0 there is no way to travel, and the value is simply set.
    if (isFirst && *time > 0 && what != Kind::Shake) block.Set(UIKey::FromCurrent, 1.0f);
    block.Set(UIKey::From, isFirst ? to : before->second.second);
    block.Set(UIKey::To, to);
    Ease ease = ReadEase(line["ease"]);
    // The ease may also be written as two words, "ease out". An unknown name there keeps what
    // ease= gave, or the default.
    if (auto word = std::ranges::find(words, "ease"); word != words.end() && word + 1 != words.end())
        ease = EaseNamed(*(word + 1)).value_or(ease);
    block.Set(UIKey::Ease, static_cast<float>(ease));
    if (line["times"]) block.Set(UIKey::Rounds, line["times"].AsFloat());
    if (line["yoyo"]) block.Set(UIKey::Yoyo, line["yoyo"].AsBool() ? 1.0f : 0.0f);
    // Only now, since the start and From above still needed the previous moment.
    before->second = {*time, to};
    line.Line.ReportUnused();
}

void WriteReadyTransition(UIBlock& component, const TextLine& line, const std::string& name, const std::string& ready,
                          const std::vector<std::string>& targets = {}, float seconds = 0) {
    // Every motion is written once for each target, or once for the component itself if there are
    // none. An unknown word is reported but still adds a transition, an empty one, because
    // WriteTransition goes on with the block added last.
    auto motions = Ready(ready, Leaves(name), seconds);
    if (motions.empty())
        line.Report("there is no ready transition \"" + ready +
                    "\"; they are pop, grow, fade, slideup, slidedown, slideleft, "
                    "slideright, drop, pulse, spin, swing, shake, blink and float");
    UIBlock& transition = component.Add(UITag::Transition, name);
    for (const Motion& motion : motions) {
        if (targets.empty()) Write(transition, {}, motion);
        for (const std::string& target : targets) Write(transition, target, motion);
    }
}

void WriteTransition(UIBlock& block, const UILayoutNode& node, const UILayoutNode& component) {
    // The first word names a ready transition and the others its targets. Timed lines below it are
    // added to the same transition, but start with an empty `last` and know nothing of where the
    // ready motions end.
    if (!node.Words.empty()) {
        std::vector<std::string> targets(node.Words.begin() + 1, node.Words.end());
        std::erase(targets, "auto");
        for (const std::string& target : targets)
            if (!ChildAt(component, target)) node.Report("there is no child " + target);
        WriteReadyTransition(block, node.Line, node.Name, node.Words[0], targets, node["time"].AsFloat(0));
    } else {
        block.Add(UITag::Transition, node.Name);
    }
    UIBlock& transition = block.Children.back();
    std::map<std::pair<std::string, int>, std::pair<float, Vec4>> last;
    for (const UILayoutNode& line : node.Children) WriteMoment(transition, line, last, component);
    if (node["auto"]) transition.Set(UIKey::AutoPlay, node["auto"].AsFloat());  // how often; -1: without end
    if (node["unscaled"]) transition.Set(UIKey::Unscaled, node["unscaled"].AsBool() ? 1.0f : 0.0f);
    node.Line.ReportUnused();
}

bool HasFullTransitions(const UILayoutNode& node) {
    return node.Kind == "component" && node.HasWord("full");
}

}  // namespace

Ease ReadEase(const TextItem& item) {
    // An absent ease is no mistake and gives the default quietly; an unknown one is reported and
    // gives the default too.
    if (!item) return DefaultEase;
    auto ease = EaseNamed(item.AsText());
    if (!ease) item.ReportUnfit("linear, in, out, inout, back, bounce, elastic or a full name such as SineIn");
    return ease.value_or(DefaultEase);
}

std::string WayToShow(const UILayoutNode& node) {
    // The pop is assumed only for a full component with a "window" line among its children. An
    // explicit Show= is returned as it stands, "none" included.
    bool isWindow = std::ranges::any_of(node.Children, [](const UILayoutNode& line) { return line.Kind == "window"; });
    return node["Show"].AsText(isWindow && HasFullTransitions(node) ? "pop" : "");
}

void WriteTransitions(UIBlock& block, const UILayoutNode& node) {
    // The names taken so far. What comes first wins over the later sources, but two "transition"
    // lines of one name are both written after the report.
    std::set<std::string> names;
    for (const UILayoutNode& line : node.Children) {
        if (line.Kind != "transition") continue;
        if (!names.insert(line.Name).second) line.Report("two transitions are named " + line.Name);
        WriteTransition(block, line, node);
    }
    // "Show=pop" beside the component's name.
    for (const TextLine::Pair& pair : node.Line.Pairs) {
        // A capital first letter tells a transition from an ordinary attribute such as size=.
        if (pair.Key.empty() || pair.Key[0] < 'A' || pair.Key[0] > 'Z') continue;
        std::string ready = node[pair.Key].AsText();
        // The name is taken even when the value is "none". That is how Show=none keeps the pop
        // below from being added.
        if (names.insert(pair.Key).second && ready != "none") WriteReadyTransition(block, node.Line, pair.Key, ready);
    }
    if (!HasFullTransitions(node)) return;
    if (names.insert("Show").second) WriteReadyTransition(block, node.Line, "Show", "pop");
    if (names.insert("Hide").second) WriteReadyTransition(block, node.Line, "Hide", "pop");
}

}  // namespace Engine
