/*
 * Turns the words of the command line into a StartOptions and later plays the scripted touches and
 * keys from it, frame by frame. Parse looks up a switch in a table, whose entry checks the word
 * after it and writes it into the options; a bad value ends in std::invalid_argument. Once all
 * words are read, the gestures get their fingers and a headless run its missing length and time
 * step. AddInput leaves the options as they are and works out from the frame number what is due.
 */
#include "Engine/Platform/StartOptions.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <stdexcept>

namespace Engine {
namespace {

constexpr int FirstScriptedTouch = 100;  // beyond the ids of real fingers

struct Argument {
    std::string Name, Text;

    // Quotes the whole value, even if just a part of it is wrong, such as the frame in "x:a.png".
    [[noreturn]] void Refuse(const std::string& expected) const {
        throw std::invalid_argument(Name + " expects " + expected + ", not \"" + Text + "\"");
    }
    // Numbers between single separators, with nothing left over.
    std::vector<double> Numbers(size_t count, char separator, const std::string& expected) const {
        std::vector<double> numbers;
        const char* at = Text.data();
        const char* end = at + Text.size();
        while (true) {
            double number = 0;
            auto [next, error] = std::from_chars(at, end, number);
            // Written as a negation so that NaN, which fails both comparisons, is refused too. The
            // upper limit also keeps the later casts to int in range.
            if (error != std::errc() || !(number >= 0 && number <= 1e9)) Refuse(expected);
            numbers.push_back(number);
            // A separator at the very end isn't accepted: after "1,2," the next round starts on an
            // empty rest, for which from_chars reports an error.
            if (next == end) break;
            if (*next != separator) Refuse(expected);
            at = next + 1;
        }
        if (numbers.size() != count) Refuse(expected);
        return numbers;
    }
    // Stricter than Numbers: "12.5" and "12a" leave characters over and are refused, and so is 0.
    int Frame(const std::string& text, const std::string& expected) const {
        int frame = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), frame);
        if (error != std::errc() || end != text.data() + text.size() || frame < 1) Refuse(expected);
        return frame;
    }
    // "FRAME:FILE", "KEY=VALUE"
    std::pair<std::string, std::string> Split(char separator, const std::string& expected) const {
        // The first separator counts, so the right part may contain more of them: "30,Hi, you"
        // gives "30" and "Hi, you". The left part must not be empty, the right one may be.
        size_t at = Text.find(separator);
        if (at == std::string::npos || at == 0) Refuse(expected);
        return {Text.substr(0, at), Text.substr(at + 1)};
    }
};

Vec2 Point(double x, double y) {
    return {static_cast<float>(x), static_cast<float>(y)};
}

const std::map<std::string, std::function<void(StartOptions&, const Argument&)>>& Switches() {
    // Built at the first call and then shared. An entry here takes exactly one value; --headless
    // has none, so Parse handles it before the lookup.
    static const std::map<std::string, std::function<void(StartOptions&, const Argument&)>> switches = {
        {"--frames", [](auto& o, auto& a) { o.Frames = a.Frame(a.Text, "a number of frames"); }},
        {"--size",
         [](auto& o, auto& a) {
             auto size = a.Numbers(2, 'x', "a size such as 1663x768");
             o.Width = static_cast<int>(size[0]);
             o.Height = static_cast<int>(size[1]);
             if (std::min(o.Width, o.Height) < 1 || std::max(o.Width, o.Height) > 8192) a.Refuse("1 to 8192 pixels");
         }},
        {"--step",
         [](auto& o, auto& a) {
             o.Step = a.Numbers(1, ',', "seconds")[0];
             // Zero would mean real time in the options, so it can't be asked for as a step.
             if (o.Step == 0) a.Refuse("more than no time");
         }},
        {"--png", [](auto& o, auto& a) { o.Pictures.push_back({0, a.Text}); }},
        {"--png-at",
         [](auto& o, auto& a) {
             auto [frame, file] = a.Split(':', "FRAME:FILE");
             o.Pictures.push_back({a.Frame(frame, "FRAME:FILE"), file});
         }},
        {"--tap",
         [](auto& o, auto& a) {
             auto n = a.Numbers(3, ',', "FRAME,X,Y");
             // A tap is a drag that stays in place for one frame: "10,5,5" goes down in frame 10
             // and up in frame 11.
             o.Gestures.push_back({static_cast<int>(n[0]), Point(n[1], n[2]), Point(n[1], n[2]), 1});
         }},
        {"--drag",
         [](auto& o, auto& a) {
             auto n = a.Numbers(6, ',', "FRAME,X1,Y1,X2,Y2,FRAMES");
             // The length is at least 1, because AddInput divides by it and sends Down and Up in
             // different frames.
             o.Gestures.push_back(
                 {static_cast<int>(n[0]), Point(n[1], n[2]), Point(n[3], n[4]), std::max(static_cast<int>(n[5]), 1)});
         }},
        {"--back", [](auto& o, auto& a) { o.Presses.push_back({a.Frame(a.Text, "a frame"), {Key::Back}}); }},
        {"--type",
         [](auto& o, auto& a) {
             auto [frame, text] = a.Split(',', "FRAME,TEXT");
             o.Presses.push_back({a.Frame(frame, "FRAME,TEXT"), {Key::Text, text}});
         }},
        {"--scene", [](auto& o, auto& a) { o.Scene = a.Text; }},
        {"--seed", [](auto& o, auto& a) { o.Seed = static_cast<uint64_t>(a.Numbers(1, ',', "a number")[0]); }},
        {"--safe-area",
         [](auto& o, auto& a) {
             auto n = a.Numbers(4, ',', "LEFT,TOP,RIGHT,BOTTOM");
             o.UnsafeEdges = {static_cast<float>(n[0]), static_cast<float>(n[1]), static_cast<float>(n[2]),
                              static_cast<float>(n[3])};
         }},
        {"--setting", [](auto& o, auto& a) { o.Settings.insert(a.Split('=', "KEY=VALUE")); }},
    };
    return switches;
}

// The frame by which everything that was asked for has happened.
int LastScriptedFrame(const StartOptions& options) {
    // A run without any script still gets 60 frames. A gesture counts up to its Up: a drag from
    // frame 100 over 30 frames makes it 130.
    int last = 60;
    for (const auto& picture : options.Pictures) last = std::max(last, picture.Frame);
    for (const auto& gesture : options.Gestures) last = std::max(last, gesture.Frame + gesture.Frames);
    for (const auto& press : options.Presses) last = std::max(last, press.Frame);
    return last;
}

// Gives each gesture the lowest finger that is free when it starts. Pointers are sorted, so the
// gestures themselves keep their order in the options.
void ChooseFingers(std::vector<StartOptions::Gesture>& gestures) {
    std::vector<StartOptions::Gesture*> inTime;
    for (auto& gesture : gestures) inTime.push_back(&gesture);
    std::ranges::stable_sort(inTime, {}, &StartOptions::Gesture::Frame);
    std::vector<int> busyUntil;  // of each finger
    for (auto* gesture : inTime) {
        // Strictly less, since a finger still sends its Up in its last frame. Taps at 10 and 12
        // share finger 0, because the first ends at 11; a tap at 11 needs finger 1.
        auto free = std::ranges::find_if(busyUntil, [&](int end) { return end < gesture->Frame; });
        gesture->Finger = static_cast<int>(free - busyUntil.begin());
        // The insertion may move the elements, so the index was taken before it and the iterator
        // is renewed by it.
        if (free == busyUntil.end()) free = busyUntil.insert(free, 0);
        *free = gesture->Frame + gesture->Frames;
    }
}

}  // namespace

StartOptions StartOptions::Parse(std::span<const std::string> arguments) {
    StartOptions options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (name == "--headless") {
            options.Headless = true;
            continue;
        }
        auto found = Switches().find(name);
        if (found == Switches().end())
            throw std::invalid_argument("Unknown argument \"" + name + "\"; Engine/Platform/StartOptions.h lists them");
        if (++i == arguments.size()) throw std::invalid_argument(name + " needs a value after it");
        found->second(options, {name, arguments[i]});
    }
    // Has to wait for the last argument, because a gesture given later may start earlier.
    ChooseFingers(options.Gestures);
    if (options.Headless) {
        // Comes after the loop, so that --headless may stand anywhere among the switches and
        // explicit values win over these.
        if (options.Frames == 0) options.Frames = LastScriptedFrame(options);
        if (options.Step == 0) options.Step = 1.0 / 60;
    }
    return options;
}

void StartOptions::AddInput(int frame, double time, RawInput& input) const {
    for (const Gesture& gesture : Gestures) {
        int id = FirstScriptedTouch + gesture.Finger;
        int passed = frame - gesture.Frame;
        if (passed >= 0 && passed <= gesture.Frames) {
            // Cast before the division, or whole numbers would give 0 until the last frame.
            Vec2 position = Lerp(gesture.From, gesture.To, static_cast<float>(passed) / gesture.Frames);
            if (passed == 0) {
                input.Touches.push_back({id, TouchPhase::Down, position, time});
            } else {
                // A drag from x 0 to 100 over 4 frames from frame 10 goes down at 0, moves to 25,
                // 50 and 75, and in frame 14 moves to 100 and goes up there. The last Moved comes
                // before the Up, so the finger has arrived when it lifts.
                if (!(gesture.From == gesture.To)) input.Touches.push_back({id, TouchPhase::Moved, position, time});
                if (passed == gesture.Frames) input.Touches.push_back({id, TouchPhase::Up, position, time});
            }
        }
    }
    for (const Press& press : Presses) {
        if (press.Frame == frame) input.Keys.push_back(press.Key);
    }
}

}  // namespace Engine
