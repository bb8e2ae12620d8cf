#include "Engine/Toolkit/UIScrollPane.h"

#include "Engine/Core/Frame.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {
namespace {

constexpr float DragStart = 20;       // units a finger moves before it scrolls instead of clicking
constexpr float GlideSeconds = 0.4f;  // of an animated move
constexpr float ReturnSeconds = 0.3f;
constexpr double FingerRest = 0.1;  // seconds after which a finger that lies still throws nothing any more
constexpr float LeastThrow = 60;    // units per second

float Along(const Vec2& v, int axis) {
    return axis == 0 ? v.X : v.Y;
}
float& Along(Vec2& v, int axis) {
    return axis == 0 ? v.X : v.Y;
}

}  // namespace

UIScrollPane::UIScrollPane(UIComponent& owner, bool horizontal, bool vertical)
    : _owner(owner), _horizontal(horizontal), _vertical(vertical) {}

void UIScrollPane::SetDirections(bool horizontal, bool vertical) {
    _horizontal = horizontal;
    _vertical = vertical;
    SetPosition(_position);
}

void UIScrollPane::SetMargins(float left, float top, float right, float bottom) {
    _left = left;
    _top = top;
    _right = right;
    _bottom = bottom;
    _owner.LayoutIsOld();
}

void UIScrollPane::SetDraggable(bool draggable) {
    _draggable = draggable;
    if (!draggable) StopDrag();
}

Rect UIScrollPane::View() const {
    Vec2 size = _owner._size;
    return {_left, _top, std::max(0.0f, size.X - _left - _right), std::max(0.0f, size.Y - _top - _bottom)};
}

Vec2 UIScrollPane::ViewSize() const {
    UIObject::SettleLayout();
    return View().Size();
}

Vec2 UIScrollPane::ContentSize() const {
    UIObject::SettleLayout();
    return _contentSize;
}

Vec2 UIScrollPane::Range() const {
    UIObject::SettleLayout();
    Rect view = View();
    return {_horizontal ? std::max(0.0f, _contentSize.X - view.Width) : 0,
            _vertical ? std::max(0.0f, _contentSize.Y - view.Height) : 0};
}

Vec2 UIScrollPane::Clamped(Vec2 position) const {
    Vec2 range = Range();
    return {std::clamp(position.X, 0.0f, range.X), std::clamp(position.Y, 0.0f, range.Y)};
}

Vec2 UIScrollPane::Position() const {
    UIObject::SettleLayout();
    return _position;
}

Vec2 UIScrollPane::Target() const {
    UIObject::SettleLayout();
    return {_glides[0].IsActive() ? _glides[0].Rest : _position.X,
            _glides[1].IsActive() ? _glides[1].Rest : _position.Y};
}

void UIScrollPane::SetPosition(Vec2 position, bool animated) {
    position = Clamped(position);
    if (position == Target() && (animated || !IsGliding())) return;
    if (!animated) {
        _glides[0] = _glides[1] = {};
        MoveTo(position);
        return;
    }
    for (int axis : {0, 1}) {
        float from = Along(_position, axis), to = Along(position, axis);
        _glides[axis] = from == to ? Glide{} : Glide{from, to, to, 0, GlideSeconds};
    }
    Step(1.0f / 60);
}

Vec2 UIScrollPane::Share() const {
    Vec2 range = Range();
    return {range.X > 0 ? Clamp01(_position.X / range.X) : 0, range.Y > 0 ? Clamp01(_position.Y / range.Y) : 0};
}

void UIScrollPane::SetShare(Vec2 share, bool animated) {
    SetPosition(Range() * share, animated);
}

void UIScrollPane::ScrollBy(Vec2 steps, bool animated) {
    SetPosition(Target() + steps * _step, animated);
}

void UIScrollPane::ScrollToView(const UIObject& child, bool animated, bool toStart) {
    UIObject::SettleLayout();
    const UIObject* direct = &child;
    while (direct && direct->_parent != &_owner) direct = direct->_host;
    if (!direct) return;
    Vec2 shift = ChildOffset();
    Rect place{0, 0, child._size.X, child._size.Y};
    for (const UIObject* object = &child; object != &_owner; object = object->_host)
        place = object->LocalPlace().Bounds(place);
    ScrollToView(Rect{place.X - shift.X, place.Y - shift.Y, place.Width, place.Height}, animated, toStart);
}

void UIScrollPane::ScrollToView(const Rect& inContent, bool animated, bool toStart) {
    Vec2 view = ViewSize(), target = Target();
    auto move = [toStart](float& position, float start, float length, float room) {
        if (toStart || start < position || length > room)
            position = start;
        else if (start + length > position + room)
            position = start + length - room;
    };
    move(target.X, inContent.X, inContent.Width, view.X);
    move(target.Y, inContent.Y, inContent.Height, view.Y);
    SetPosition(target, animated);
}

bool UIScrollPane::IsInView(const UIObject& child) const {
    UIObject::SettleLayout();
    Rect place = child.LocalPlace().Bounds({0, 0, child._size.X, child._size.Y});
    return child._parent == &_owner && child.IsShown() && View().Overlaps(place);
}

void UIScrollPane::SetPage(int x, int y, bool animated) {
    SetPosition(ViewSize() * Vec2{static_cast<float>(x), static_cast<float>(y)}, animated);
}

void UIScrollPane::SetContentSize(Vec2 size) {
    _contentSize = size;
    if (_dragged || IsGliding()) return;  // what moves comes to rest inside by itself
    Vec2 range{std::max(0.0f, size.X - View().Width), std::max(0.0f, size.Y - View().Height)};
    Vec2 inside{std::clamp(_position.X, 0.0f, _horizontal ? range.X : 0),
                std::clamp(_position.Y, 0.0f, _vertical ? range.Y : 0)};
    if (inside != _position) MoveTo(inside);
}

void UIScrollPane::ShiftContent(Vec2 by) {
    _position += by;
    _startPosition += by;
    for (int axis : {0, 1}) {
        _glides[axis].From += Along(by, axis);
        _glides[axis].To += Along(by, axis);
        _glides[axis].Rest += Along(by, axis);
    }
}

void UIScrollPane::MoveTo(Vec2 position) {
    if (position == _position) return;
    Handle<UIComponent> owner = &_owner;
    _position = position;
    _owner.Scrolled();
    if (owner) OnScroll();
}

void UIScrollPane::TouchBegan(UIEvent& event) {
    if (!_draggable || _touch != -1) return;
    _touch = event.TouchId;
    _touchStart = _lastTouch = _owner.FromRoot(event.Position);
    _lastTouchTime = event.Time;
    _speed = {};
    event.Capture();
    _startPosition = _position;
    _caught = IsGliding();
    if (!_caught) return;
    // The finger catches what moves, and means nothing else by it.
    UIRoot::Get().CancelClick(_touch);
    _glides[0] = _glides[1] = {};
}

void UIScrollPane::TouchMoved(UIEvent& event) {
    if (event.TouchId != _touch) return;
    Vec2 touch = _owner.FromRoot(event.Position), way = touch - _touchStart, range = Range();
    if (!_dragged) {
        bool across = range.X > 0 && std::abs(way.X) > DragStart && (range.Y > 0 || std::abs(way.X) >= std::abs(way.Y));
        bool along = range.Y > 0 && std::abs(way.Y) > DragStart && (range.X > 0 || std::abs(way.Y) >= std::abs(way.X));
        if (!across && !along) return;
        UIRoot& root = UIRoot::Get();
        if (!root.ClaimDrag(_touch, _owner)) {
            _touch = -1;
            return;
        }
        root.CancelClick(_touch);
        _dragged = true;
        _touchStart = _lastTouch = touch;
        _startPosition = _position;
        return;
    }
    Vec2 position = _startPosition - way, view = View().Size();
    for (int axis : {0, 1}) {
        float& place = Along(position, axis);
        float end = Along(range, axis), past = place < 0 ? place : std::max(0.0f, place - end);
        // Past the edge the content follows half as fast, and not at all when there is nothing to scroll.
        place = std::clamp(place, 0.0f, end);
        if (end > 0) place += std::clamp(past / 2, -Along(view, axis) / 2, Along(view, axis) / 2);
    }
    double seconds = event.Time - _lastTouchTime;
    if (seconds > 0) {
        Vec2 now = (_lastTouch - touch) / static_cast<float>(seconds);
        _speed = seconds > FingerRest ? now : Lerp(_speed, now, static_cast<float>(std::min(1.0, seconds * 30)));
        _lastTouch = touch;
        _lastTouchTime = event.Time;
    }
    MoveTo(position);
}

void UIScrollPane::TouchEnded(UIEvent& event) {
    if (event.TouchId != _touch) return;
    _touch = -1;
    if (!_dragged) {
        if (std::exchange(_caught, false)) Release({});
        return;
    }
    _dragged = _caught = false;
    Handle<UIComponent> owner = &_owner;
    Release(event.Time - _lastTouchTime > FingerRest ? Vec2{} : _speed);
    if (owner) OnTouchEnd();
}

void UIScrollPane::StopDrag() {
    _touch = -1;
    if (!_dragged) return;
    _dragged = false;
    Release({});
}

// Where it stops when it was let go of at one place and would roll to another.
float UIScrollPane::RestNear(float position, float from, int axis) const {
    float length = Along(View().Size(), axis), end = Along(Range(), axis);
    if (_paged && length > 0) {
        // A short push is enough to turn one page, and no push turns two.
        float page = std::round(Along(_startPosition, axis) / length);
        float way = (position - page * length) / length;
        position = (page + (way > 0.25f ? 1 : way < -0.25f ? -1 : 0)) * length;
    } else if (_snapsToItems && from > 0 && from < end) {
        position = _owner.SnapPlace(position, axis == 1);
    }
    return std::clamp(position, 0.0f, end);
}

void UIScrollPane::Release(Vec2 speed) {
    float slowing = -std::log(std::clamp(_deceleration, 0.01f, 0.999f)) * 60;
    for (int axis : {0, 1}) {
        float from = Along(_position, axis), fast = Along(speed, axis), end = Along(Range(), axis);
        if (std::abs(fast) < LeastThrow || end <= 0) fast = 0;
        float free = from + fast / slowing, rest = RestNear(free, from, axis);
        Glide& glide = _glides[axis];
        glide = {};
        if (rest == from) continue;
        if (from < 0 || from > end || fast == 0) {
            glide = {from, rest, rest, 0, ReturnSeconds};
            continue;
        }
        float target = rest;
        if (!_paged && (free < 0 || free > end)) {
            float past = std::min(std::abs(free - rest) / 5, Along(View().Size(), axis) / 6);
            target += free < 0 ? -past : past;
        }
        // The curve begins three times as fast as its mean speed: so it takes over the finger's.
        float seconds = std::clamp(std::abs(target - from) * 3 / std::abs(fast), 0.15f, 3 / slowing);
        glide = {from, target, rest, 0, seconds};
    }
    if (!IsGliding()) OnScrollEnd();
}

void UIScrollPane::Step(float seconds) {
    Vec2 position = _position;
    for (int axis : {0, 1}) {
        Glide& glide = _glides[axis];
        if (!glide.IsActive()) continue;
        glide.Time += seconds;
        if (glide.Time < glide.Seconds) {
            float left = 1 - glide.Time / glide.Seconds;
            Along(position, axis) = Lerp(glide.From, glide.To, 1 - left * left * left);
            continue;
        }
        Along(position, axis) = glide.To;
        glide = glide.To == glide.Rest ? Glide{} : Glide{glide.To, glide.Rest, glide.Rest, 0, ReturnSeconds};
    }
    Handle<UIComponent> owner = &_owner;
    MoveTo(position);
    if (owner && !IsGliding() && !_dragged) OnScrollEnd();
}

void UIScrollPane::Advance() {
    if (!IsGliding() || _dragged) return;
    // The content may have become shorter on the way.
    for (int axis : {0, 1}) {
        float end = Along(Range(), axis);
        if (_glides[axis].IsActive() && _glides[axis].Rest > end) _glides[axis].Rest = end;
    }
    Step(static_cast<float>(Clock::UnscaledDeltaTime()));
}

}  // namespace Engine
