// An empty root of 1000 x 500 units, one pixel each, and a finger to touch it with.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

// The root is one object shared by all tests, so the constructor sets what a test depends on and
// the destructor undoes what one may have changed: locks, popups, children, touchability and the
// sound hook.
class UIStageTest : public testing::Test {
protected:
    UIStageTest() {
        Frame::Step(0);
        root.SetBars(nullptr);
        root.SetDesignSize({1000, 500}, UIMatch::Height);
        root.SetScreenSize({1000, 500});
    }
    ~UIStageTest() override {
        root.SetTouchesLocked(false);
        root.HideAllPopups();
        root.RemoveAll(true);
        root.SetTouchable(true);
        UIRoot::OnButtonSound = nullptr;
        Frame::Step(0);
    }

    // The parent takes the object over; the returned pointer is valid only until it is disposed.
    template <class T = UIObject>
    static T* Make(UIComponent& parent, const std::string& name, Rect place) {
        T* made = new T;
        made->SetName(name);
        made->SetSize(place.Size());
        made->SetPosition(place.Position());
        parent.Add(made);
        return made;
    }

    // Touches carry the clock's time, so time between two of them passes only through Frame::Step.
    void Send(TouchPhase phase, Vec2 at, int finger = 0) {
        root.Feed({.Id = finger, .Phase = phase, .Position = at, .Time = Clock::UnscaledTime()});
    }
    void Press(Vec2 at, int finger = 0) { Send(TouchPhase::Down, at, finger); }
    void Release(Vec2 at, int finger = 0) { Send(TouchPhase::Up, at, finger); }
    void Tap(Vec2 at) {
        Press(at);
        Frame::Step(0.05);
        Release(at);
    }
    // Ten steps of a frame each; the finger stays down.
    void Slide(Vec2 from, Vec2 to, int finger = 0) {
        // The first point is a tenth of the way along and the last is exactly the goal.
        for (int step = 1; step <= 10; ++step) {
            Frame::Step(1.0 / 60);
            Send(TouchPhase::Moved, Lerp(from, to, static_cast<float>(step) / 10), finger);
        }
    }
    void Drag(Vec2 from, Vec2 to) {
        Press(from);
        Slide(from, to);
        Release(to);
    }
    static void Pass(double seconds) {
        // Runs whole frames and so rounds up: Pass(0.01) still takes a full sixtieth.
        for (; seconds > 0; seconds -= 1.0 / 60) Frame::Step(1.0 / 60);
    }
    // Adds a space after each word, so an expected story ends with one.
    std::function<void()> Note(std::string word) {
        return [this, word] { story += word + " "; };
    }

    UIRoot& root = UIRoot::Get();
    std::string story;
};

}  // namespace Engine
