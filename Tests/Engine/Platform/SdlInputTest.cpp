/*
 * Feeds hand-made SDL events to an SdlInput and checks the touches, keys and texts it writes into
 * a RawInput. The helpers build one event per call and pass it to Take with the same Input, which
 * collects results in order until a test clears it. What _sdl remembers, such as the fingers that
 * are down, outlasts that clearing, and several tests depend on it.
 */
#include "Engine/Platform/SdlInput.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

// A window of 1000 x 500 pixels on a screen that counts two pixels as one point.
class Fingers : public testing::Test {
protected:
    Fingers() { _sdl.SetWindow({1000, 500}, {500, 250}); }

    void Finger(Uint32 type, SDL_FingerID id, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.touchId = 5;
        event.tfinger.fingerId = id;
        // SDL gives finger positions as fractions of the window from 0 to 1, while the mouse
        // events below use whole points.
        event.tfinger.x = x;
        event.tfinger.y = y;
        _sdl.Take(event, 0, Input);
    }
    void Mouse(Uint32 type, int x, int y, Uint8 button = SDL_BUTTON_LEFT) {
        SDL_Event event{};
        event.type = type;
        // Motion and button events are different members of one union, so the position has to go
        // into the member that fits the type.
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = x;
            event.motion.y = y;
        } else {
            event.button.button = button;
            event.button.x = x;
            event.button.y = y;
        }
        _sdl.Take(event, 0, Input);
    }
    void Press(SDL_Keycode key, Uint16 modifiers = 0, bool repeat = false) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        event.key.keysym.mod = modifiers;
        event.key.repeat = repeat;
        _sdl.Take(event, 0, Input);
    }

    SdlInput _sdl;
    RawInput Input;
};

TEST_F(Fingers, TheMouseIsAFingerWhileItsLeftButtonIsHeld) {
    Mouse(SDL_MOUSEMOTION, 1, 1);
    Mouse(SDL_MOUSEBUTTONDOWN, 1, 1, SDL_BUTTON_RIGHT);
    EXPECT_TRUE(Input.Touches.empty());

    Mouse(SDL_MOUSEBUTTONDOWN, 100, 50);
    Mouse(SDL_MOUSEMOTION, 110, 50);
    Mouse(SDL_MOUSEBUTTONUP, 120, 50);
    Mouse(SDL_MOUSEMOTION, 130, 50);
    // The last motion comes after the button was released and adds nothing. Left are down, moved
    // and up.
    ASSERT_EQ(Input.Touches.size(), 3u);
    EXPECT_EQ(Input.Touches[0].Position, (Vec2{200, 100})) << "in pixels, not in points";
    EXPECT_EQ(Input.Touches[1].Phase, TouchPhase::Moved);
    EXPECT_EQ(Input.Touches[2].Phase, TouchPhase::Up);
}

TEST_F(Fingers, KeepTheirIdWhileTheyAreDownAndLeaveItToTheNext) {
    Finger(SDL_FINGERDOWN, 71, 0.1f, 0.5f);
    Finger(SDL_FINGERDOWN, 72, 0.9f, 0.5f);
    Finger(SDL_FINGERUP, 71, 0.1f, 0.5f);
    Finger(SDL_FINGERMOTION, 72, 0.8f, 0.5f);
    Finger(SDL_FINGERDOWN, 73, 0.3f, 0.5f);
    std::vector<int> ids;
    for (const Touch& touch : Input.Touches) ids.push_back(touch.Id);
    // Finger 71 gets 0 and 72 gets 1. Lifting 71 frees 0, which 73 takes over while 72 keeps 1
    // throughout.
    EXPECT_EQ(ids, (std::vector{0, 1, 0, 1, 0}));
    // 0.8 of 1000 pixels is 800, and 0.5 of 500 is 250.
    EXPECT_EQ(Input.Touches[3].Position, (Vec2{800, 250}));
}

TEST_F(Fingers, AreCancelledWhenTheSystemTakesTheScreen) {
    Finger(SDL_FINGERDOWN, 71, 0.1f, 0.5f);
    // This drops the recorded touch down but not the finger that _sdl knows, so the cancellation
    // stands alone in the list.
    Input.Clear();
    _sdl.CancelTouches(0, Input);
    Finger(SDL_FINGERUP, 71, 0.1f, 0.5f);
    ASSERT_EQ(Input.Touches.size(), 1u) << "the late end of a cancelled touch is no second end";
    EXPECT_EQ(Input.Touches[0].Phase, TouchPhase::Cancelled);
}

TEST_F(Fingers, TheBackKeyCountsOnceHoweverLongItIsHeld) {
    Press(SDLK_ESCAPE);
    EXPECT_TRUE(Input.IsPressed(Key::Back));
    Input.Clear();
    // Escape and the system's back key mean the same Key::Back. This second press is marked as a
    // repeat and must not count.
    Press(SDLK_AC_BACK, 0, true);
    EXPECT_FALSE(Input.IsPressed(Key::Back));
}

TEST_F(Fingers, TypedTextKeepsItsPlaceAmongTheKeys) {
    SDL_Event typed{};
    typed.type = SDL_TEXTINPUT;
    std::strcpy(typed.text.text, "é");
    _sdl.Take(typed, 0, Input);
    Press(SDLK_BACKSPACE);
    // With Ctrl held the letter is a command and becomes SelectAll. The plain press after it adds
    // no entry.
    Press(SDLK_a, KMOD_LCTRL);
    Press(SDLK_a);
    ASSERT_EQ(Input.Keys.size(), 3u) << "a letter arrives as text, not as a key";
    EXPECT_EQ(Input.Keys[0].Text, "é");
    EXPECT_EQ(Input.Keys[1].Key, Key::Backspace);
    EXPECT_EQ(Input.Keys[2].Key, Key::SelectAll);
}

TEST_F(Fingers, WhatIsBeingComposedIsTypedBeforeATouch) {
    auto send = [this](Uint32 type, const char* text) {
        SDL_Event event{};
        event.type = type;
        // Typed and composed texts lie in different members of the event union.
        std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
        _sdl.Take(event, 0, Input);
    };
    send(SDL_TEXTEDITING, "하");
    send(SDL_TEXTEDITING, "한");
    // The press turns the composed text into typed text by itself. The first SDL_TEXTINPUT that
    // repeats it is swallowed, so it is not typed twice, and the second counts as new typing. That
    // makes two Text entries in the end.
    Mouse(SDL_MOUSEBUTTONDOWN, 1, 1);
    send(SDL_TEXTINPUT, "한");  // some input methods pass it on when they are stopped, others don't
    send(SDL_TEXTINPUT, "한");
    std::vector<std::pair<Key, std::string>> keys;
    for (const KeyPress& key : Input.Keys) keys.push_back({key.Key, key.Text});
    EXPECT_EQ(keys, (std::vector<std::pair<Key, std::string>>{
                        {Key::Composed, "하"}, {Key::Composed, "한"}, {Key::Text, "한"}, {Key::Text, "한"}}));
}

}  // namespace
}  // namespace Engine
