// Keeps a window's content clear of notches, round corners and the strip in which a phone listens for its own swipe.
// Only pictures lie there: those that reach the content's edge go on to the screen's.
#pragma once

#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Engine.h"

namespace Engine {
class UIComponent;
class UIObject;
}  // namespace Engine

namespace Game {

class SafeContent {
public:
    // What the phone needs for itself at the root's edges: left, top, right, bottom. A notch may lie on either side.
    static Vec4 UnsafeEdges();
    void Fit(UIComponent& content, Vec2 window, Vec4 edges);  // anew whenever the window's size has changed

private:
    struct Picture {
        Handle<UIObject> Object;
        Vec4 Beyond;
    };
    void Extend(UIComponent& parent, Vec2 corner, Vec2 content, Vec4 edges);
    std::vector<Picture> _extended;
};

}  // namespace Game
