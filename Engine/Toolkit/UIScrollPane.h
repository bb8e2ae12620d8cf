// Lets the content of a component move under the finger. The component's own rectangle is the view; its children are
// the content, and their places do not change by scrolling. Positions are how far the view has moved into the content.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"

namespace Engine {

class UIComponent;
class UIEvent;
class UIObject;

class UIScrollPane {
public:
    UIScrollPane(UIComponent& owner, bool horizontal, bool vertical);

    // Authored
    void SetDirections(bool horizontal, bool vertical);
    void SetMargins(float left, float top, float right, float bottom);  // of the view inside the component
    void SetDraggable(bool draggable);                                  // by the finger; code can always scroll
    bool IsDraggable() const { return _draggable; }
    // How much speed is left after a 60th of a second; 0.967 unless set.
    void SetDeceleration(float rate) { _deceleration = rate; }
    void SetSnapsToItems(bool snaps) { _snapsToItems = snaps; }  // comes to rest at the start of a child
    void SetPaged(bool paged) { _paged = paged; }                // … or at a whole page
    void SetStep(float units) { _step = units; }                 // of ScrollUp and the like; 100 unless set
    float Step() const { return _step; }

    // Settled before it is read. Setting stays inside the content; an animated move reports its first step in the call.
    Vec2 Position() const;
    void SetPosition(Vec2 position, bool animated = false);
    void SetX(float x, bool animated = false) { SetPosition({x, Position().Y}, animated); }
    void SetY(float y, bool animated = false) { SetPosition({Position().X, y}, animated); }
    Vec2 Share() const;  // 0, 0: at the start; 1, 1: at the end
    void SetShare(Vec2 share, bool animated = false);
    Vec2 ViewSize() const;
    Vec2 ContentSize() const;
    Vec2 Range() const;                                 // the greatest position
    bool Scrolls() const { return Range() != Vec2{}; }  // whether the content is larger than the view
    Vec2 Target() const;                                // where it is when it has come to rest

    void ScrollUp(float steps = 1, bool animated = false) { ScrollBy({0, -steps}, animated); }
    void ScrollDown(float steps = 1, bool animated = false) { ScrollBy({0, steps}, animated); }
    void ScrollLeft(float steps = 1, bool animated = false) { ScrollBy({-steps, 0}, animated); }
    void ScrollRight(float steps = 1, bool animated = false) { ScrollBy({steps, 0}, animated); }
    void ScrollToTop(bool animated = false) { SetY(0, animated); }
    void ScrollToBottom(bool animated = false) { SetY(Range().Y, animated); }
    // Moves as little as needed; toStart brings the beginning of the object to the beginning of the view.
    void ScrollToView(const UIObject& child, bool animated = false, bool toStart = false);
    void ScrollToView(const Rect& inContent, bool animated = false, bool toStart = false);
    bool IsInView(const UIObject& child) const;
    void SetPage(int x, int y, bool animated = false);

    bool IsDragged() const { return _dragged; }
    bool IsMoving() const { return _dragged || IsGliding(); }
    void StopDrag();  // the finger no longer holds it; it settles where it may

    Event<> OnScroll;     // each movement
    Event<> OnScrollEnd;  // it has come to rest
    Event<> OnTouchEnd;   // a finger that had dragged it was lifted

    // The component's calls.
    Vec2 ChildOffset() const { return Vec2{_left, _top} - _position; }
    Rect View() const;  // in the component
    void SetContentSize(Vec2 size);
    void TouchBegan(UIEvent& event);
    void TouchMoved(UIEvent& event);
    void TouchEnded(UIEvent& event);
    void Advance();
    void ShiftContent(Vec2 by);  // things before the view changed their length; what is in view stays still

private:
    void ScrollBy(Vec2 steps, bool animated);
    void MoveTo(Vec2 position);
    void Release(Vec2 speed);
    void Step(float seconds);
    float RestNear(float position, float from, int axis) const;
    Vec2 Clamped(Vec2 position) const;
    // The way to a place that slows down towards it; To lies past Rest when it bounces.
    struct Glide {
        float From = 0, To = 0, Rest = 0, Time = 0, Seconds = 0;
        bool IsActive() const { return Seconds > 0; }
    };
    bool IsGliding() const { return _glides[0].IsActive() || _glides[1].IsActive(); }

    UIComponent& _owner;
    bool _horizontal, _vertical, _draggable = true;
    bool _snapsToItems = false, _paged = false, _dragged = false, _caught = false;
    float _left = 0, _top = 0, _right = 0, _bottom = 0, _deceleration = 0.967f, _step = 100;
    Vec2 _position, _contentSize;
    Glide _glides[2];  // across and along
    int _touch = -1;
    Vec2 _touchStart, _lastTouch, _speed, _startPosition;
    double _lastTouchTime = 0;
};

}  // namespace Engine
