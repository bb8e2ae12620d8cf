// What the device reported since the last frame, before anyone makes sense of it: the stage turns it into fingers, the
// toolkit into events of windows. Filled before the frame's first phase. A test fills it by hand and steps the frame.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"

namespace Engine {

enum class TouchPhase { Down, Moved, Up, Cancelled };

// One change of one finger; a resting finger sends nothing, and a quick tap puts Down and Up into the same frame. The
// mouse is a finger while its button is held.
struct Touch {
    int Id = 0;  // the same from Down to Up or Cancelled; small, and used again afterwards
    TouchPhase Phase = TouchPhase::Down;
    Vec2 Position;    // pixels from the window's top left, y down
    double Time = 0;  // on the clock of Clock::UnscaledTime
};

enum class Key {
    Text,  // characters, by keyboard or on-screen keyboard
    Back,  // the phone's back key; Escape on a desktop
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    SelectAll,
    Copy,
    Cut,
    Paste,  // carries the clipboard's text
    DeveloperPanel,
    Composed  // what an input method makes of the keys so far; the letters that come of it arrive as Text
};

struct KeyPress {
    Engine::Key Key = Engine::Key::Text;
    std::string Text;     // UTF-8, of Text, Paste and Composed
    bool Repeat = false;  // from a key that is being held
};

// A mouse's wheel, wherever the pointer is.
struct WheelTurn {
    Vec2 Position;  // as of touches
    Vec2 Steps;     // to the right and down
};

struct RawInput {
    std::vector<Touch> Touches;  // in the order in which they happened, like the keys
    std::vector<KeyPress> Keys;
    std::vector<WheelTurn> Wheel;

    bool IsPressed(Key key) const {
        return std::ranges::any_of(Keys, [key](const KeyPress& press) { return press.Key == key && !press.Repeat; });
    }
    void Clear() {
        Touches.clear();
        Keys.clear();
        Wheel.clear();
    }

    static RawInput& OfFrame() {
        static RawInput input;
        return input;
    }
};

}  // namespace Engine
