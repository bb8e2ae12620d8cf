/*
 * Holds the place, size, looks and host of an object and passes changes on to its group, its
 * parent and the objects laid along it. Layout is lazy: LayoutIsOld queues an object, and
 * SettleAll works the queue off in the layout phase or as soon as someone reads a size or a place
 * on the root. Stage changes run down from host to content. Dispose detaches an object and ends
 * its life at once, but its memory waits in a list that is emptied at the end of the frame.
 */
#include "Engine/Toolkit/UIObject.h"

#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGroup.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIScrollPane.h"

namespace Engine {
namespace {

// A listener may dispose the object whose operation is running, so memory goes when nothing of the toolkit runs.
std::vector<UIObject*>& Ended() {
    // Allocated and never destroyed, so objects disposed while the program's statics are being
    // torn down still find the list.
    static auto& ended = *new std::vector<UIObject*>;
    return ended;
}
void FreeEnded() {
    while (!Ended().empty()) {
        std::vector<UIObject*> objects;
        // A destructor may dispose further objects, which adds to the list; swapping it out keeps
        // this walk valid, and the outer loop picks up the newcomers.
        objects.swap(Ended());
        for (UIObject* object : objects) delete object;
    }
}
const PhaseHook g_freeEnded(Phase::FrameEnd, FreeEnded);
const PhaseHook g_settleLayout(Phase::Layout, UIObject::SettleLayout);

std::vector<Handle<UIObject>>& Unsettled() {
    static auto& objects = *new std::vector<Handle<UIObject>>;
    return objects;
}

void Tell(const UIListeners& listeners, UIObject& object) {
    UIEvent event;
    event.Initiator = event.Sender = &object;
    listeners(event);
}

}  // namespace

bool UIObject::s_layoutIsOld = false;

void UIEvent::Capture() {
    if (Sender) UIRoot::Get().Capture(TouchId, *Sender);
}

UIObject::UIObject() = default;
UIObject::~UIObject() = default;

std::string UIObject::Url() const {
    return _itemUrl;
}

void UIObject::SetPosition(Vec2 position) {
    if (_position == position) return;
    _position = position;
    PlaceIsNew();
    if (_group) _group->MemberMoved();
    if (_parent) _parent->ChildMoved();
}

void UIObject::PlaceIsNew() {
    PlaceChanged();
    if (!_followers) return;
    // Goes by index and reads the size anew each time, since a follower's reaction may add
    // followers and move the vector's memory.
    for (size_t i = 0; i < _followers->size(); ++i) {
        Handle<UIObject> follower = (*_followers)[i];
        if (follower && follower->_relations) follower->_relations->OtherChanged(*this);
    }
}

Vec2 UIObject::Size() const {
    SettleLayout();
    // Objects that size themselves take their natural size on being read, so even this const call
    // can run SizeChanged and the size listeners.
    if (Vec2 natural = NaturalSize(); natural != _size) const_cast<UIObject*>(this)->SetSize(natural);
    return _size;
}

void UIObject::SetSize(Vec2 size, bool ignorePivot) {
    size = {std::max(size.X, 0.0f), std::max(size.Y, 0.0f)};
    if (_size == size) return;
    // The first size other than zero becomes the authored one, unless it was set before.
    if (_authoredSize == Vec2{}) _authoredSize = size;
    Vec2 growth = size - _size;
    _size = size;
    // Widening from 100 to 140 with pivot 0.5 moves a plain x by -20, which keeps the pivot in
    // place. With the pivot as anchor and ignorePivot, x moves by +20, which keeps the left edge.
    // In the two other cases the stored position already means the point that stays.
    if (_pivotIsAnchor == ignorePivot) _position += _pivot * growth * (ignorePivot ? 1.0f : -1.0f);
    SizeChanged();
    PlaceIsNew();
    if (_group) _group->LayoutIsOld();
    if (_parent) _parent->ChildrenChanged();
    // Listeners come last, when the object's own content, its followers, group and parent have
    // heard of the new size.
    if (!OnSizeChanged.IsEmpty()) Tell(OnSizeChanged, *this);
}

void UIObject::Outgrow(Vec4 edges) {
    const Vec2 corner = Corner() - Vec2{edges.X, edges.Y};
    // Without its followers in place, the object can grow and move without pulling them along.
    // Afterwards each is told by Overlook instead. With edges of 10 left and right, a width of 100
    // at x 50 becomes 120 at x 40.
    auto followers = std::move(_followers);
    SetSize(_size + Vec2{edges.X + edges.Z, edges.Y + edges.W}, true);
    SetCorner(corner);
    _followers = std::move(followers);
    if (!_followers) return;
    for (const auto& follower : *_followers)
        if (follower && follower->_relations) follower->_relations->Overlook(*this);
}

Vec2 UIObject::ActualSize() const {
    Vec2 size = Size() * _scale;
    // Stops before the topmost host, whose scale is left out.
    for (const UIObject* host = _host; host && host->_host; host = host->_host) size = size * host->_scale;
    return size;
}

void UIObject::SetScale(Vec2 scale) {
    _scale = scale;
}

void UIObject::SetRotation(float degrees) {
    _rotation = degrees;
}

void UIObject::SetPivot(Vec2 pivot, bool asAnchor) {
    // This is where the top left corner lands with scale and rotation applied. Comparing it before
    // and after the change gives the shift that keeps the object where it is: at scale 2 and width
    // 100, a pivot going from 0 to 0.5 moves the corner by -50, so x grows by 50.
    Vec2 corner = LocalPlace() * Vec2{};
    _pivot = pivot;
    _pivotIsAnchor = asAnchor;
    Vec2 away = corner - LocalPlace() * Vec2{};
    _position += away;
    PlaceChanged();
}

void UIObject::Center(bool withRelations) {
    Handle<UIObject> around = _host ? _host : &UIRoot::Get();
    Vec2 free = around->Size() - Size();
    // Whole units: 101 free units give 50 on the left.
    SetCorner({std::trunc(free.X / 2), std::trunc(free.Y / 2)});
    if (!withRelations) return;
    Relations().Add(around, UIRelation::CenterCenter);
    Relations().Add(around, UIRelation::MiddleMiddle);
}

void UIObject::MakeFullScreen() {
    SetSize(UIRoot::Get().Size());
}

void UIObject::SetAlpha(float alpha) {
    _alpha = alpha;
}

bool UIObject::IsShown() const {
    if (!_visible || _hiddenByPage) return false;
    const UIGroup* group = _group.Get();
    return !group || group->IsShown();
}

void UIObject::SetVisible(bool visible) {
    if (_visible == visible) return;
    _visible = visible;
    VisibilityChanged();
}

void UIObject::VisibilityChanged() {
    if (_group) _group->LayoutIsOld();
    if (_parent) _parent->ChildrenChanged();
}

void UIObject::SetGreyed(bool greyed) {
    if (_greyed == greyed) return;
    _greyed = greyed;
    GreyedChanged();
}

void UIObject::SetSortingOrder(int order) {
    if (_sortingOrder == order) return;
    int index = _parent ? _parent->IndexOf(*this) : -1;
    _sortingOrder = order;
    if (_parent) _parent->MoveTo(*this, order == 0 ? index : _parent->ChildCount());
}

Handle<UIComponent> UIObject::Parent() const {
    return _parent;
}

Handle<UIObject> UIObject::Host() const {
    return _host;
}

void UIObject::SetGroup(Handle<UIGroup> group) {
    // Both the group it leaves and the one it joins have to lay out again.
    if (_group) _group->LayoutIsOld();
    _group = group;
    if (_group) _group->LayoutIsOld();
}

void UIObject::RemoveFromParent() {
    // The parent is asked first, because a parent component is the host as well and must take the
    // child out of its own list.
    if (_parent) {
        _parent->TakeOut(*this);
    } else if (_host) {
        _host->LetGo(*this);
    }
}

UIRelations& UIObject::Relations() {
    if (!_relations) _relations = std::make_unique<UIRelations>(*this);
    return *_relations;
}

UIPageLooks& UIObject::PageLooks() {
    if (!_pageLooks) _pageLooks = std::make_unique<UIPageLooks>(*this);
    return *_pageLooks;
}

Vec2 UIObject::ToRoot(Vec2 local) const {
    SettleLayout();
    const UIObject* root = &UIRoot::Get();
    // Climbs by host rather than parent, so content shown by a loader is converted too. The root's
    // own place is not applied.
    for (const UIObject* object = this; object && object != root; object = object->_host)
        local = object->LocalPlace() * local;
    return local;
}

Vec2 UIObject::FromRoot(Vec2 onRoot) const {
    if (this == &UIRoot::Get()) return onRoot;
    SettleLayout();
    // Recurses up to the root first, then undoes the places from the outermost to this one, the
    // reverse order of ToRoot.
    return LocalPlace().Inverse() * (_host ? _host->FromRoot(onRoot) : onRoot);
}

Rect UIObject::ToRoot(const Rect& local) const {
    Vec2 first = ToRoot(local.Position());
    Rect bounds{first.X, first.Y, 0, 0};
    // All four corners are converted, since under rotation or a negative scale any of them can
    // become the outermost.
    for (Vec2 corner :
         {Vec2{local.Right(), local.Y}, Vec2{local.X, local.Bottom()}, Vec2{local.Right(), local.Bottom()}}) {
        Vec2 point = ToRoot(corner);
        float x = std::min(bounds.X, point.X), y = std::min(bounds.Y, point.Y);
        bounds = {x, y, std::max(bounds.Right(), point.X) - x, std::max(bounds.Bottom(), point.Y) - y};
    }
    return bounds;
}

Vec2 UIObject::ToOther(Vec2 local, const UIObject& other) const {
    return other.FromRoot(ToRoot(local));
}

void UIObject::FireClick(bool) {
    UIRoot::Get().Click(*this);
}

void UIObject::Dispose() {
    if (IsDisposed()) return;
    // Set before anything else runs, so a Dispose from a listener returns at once, and the object
    // can neither enter the stage nor ask for layout any more.
    _disposing = true;
    RemoveFromParent();
    if (_onStage) LeaveStage();
    Guarded("disposing a UI object", [this] { OnDispose(); });
    if (_takenIn) {
        // Content still taken in only loses its host here; disposing it is up to the kind that
        // showed it, in OnDispose.
        for (UIObject* content : *_takenIn) content->_host = nullptr;
        _takenIn.reset();
    }
    if (_relations) _relations->Clear();
    for (UIListeners* listeners : {&OnClick, &OnTouchBegin, &OnTouchMove, &OnTouchEnd, &OnSizeChanged, &OnAddedToStage,
                                   &OnRemovedFromStage, &OnFocusIn, &OnFocusOut})
        listeners->Clear();
    EndLife();
    DisposeParts();  // whoever waits for something in it goes on only if the task is not this object's own
    Ended().push_back(this);
}

void UIObject::EnterStage() {
    if (_onStage || _disposing) return;
    _onStage = true;
    UIRoot::Get().Staged(*this);
    Guarded("entering the stage", [this] {
        EnteredStage();
        if (!OnAddedToStage.IsEmpty()) Tell(OnAddedToStage, *this);
    });
    // A copy of handles, because listeners may add, remove or dispose children during the walk.
    // Each child is entered only if it is still hosted here and this object is still on stage.
    std::vector<Handle<UIObject>> below;
    if (auto* component = dynamic_cast<UIComponent*>(this)) below = component->Children();
    if (_takenIn) below.insert(below.end(), _takenIn->begin(), _takenIn->end());
    for (const auto& object : below)
        if (object && object->_host == this && _onStage) object->EnterStage();
}

void UIObject::LeaveStage() {
    if (!_onStage) return;
    _onStage = false;
    UIRoot::Get().Unstaged(*this);
    Guarded("leaving the stage", [this] {
        LeftStage();
        if (!OnRemovedFromStage.IsEmpty()) Tell(OnRemovedFromStage, *this);
    });
    std::vector<Handle<UIObject>> below;
    if (auto* component = dynamic_cast<UIComponent*>(this)) below = component->Children();
    if (_takenIn) below.insert(below.end(), _takenIn->begin(), _takenIn->end());
    // If a listener has put this object back on the stage meanwhile, the walk stops and the
    // remaining children stay there.
    for (const auto& object : below)
        if (object && !_onStage) object->LeaveStage();
}

void UIObject::TakeIn(UIObject& content) {
    if (content._host == this) return;
    // Leaves the former host first, so the content is never listed in two places. The list holds
    // plain pointers and owns nothing.
    content.RemoveFromParent();
    if (!_takenIn) _takenIn = std::make_unique<std::vector<UIObject*>>();
    _takenIn->push_back(&content);
    content._host = this;
    if (_onStage) content.EnterStage();
}

void UIObject::LetGo(UIObject& content) {
    if (content._host != this || !_takenIn) return;
    std::erase(*_takenIn, &content);
    content._host = nullptr;
    content.LeaveStage();
}

void UIObject::Draw(DrawList&, const UIDrawState&) {}

void UIObject::DrawIn(DrawList& list, const UIDrawState& host) {
    // Alpha multiplies on the way down: 0.5 in a host of 0.5 draws at 0.25.
    float alpha = host.Alpha * _alpha;
    if (alpha <= 0 || !IsShown()) return;
    Draw(list, {host.Place * LocalPlace(), alpha, host.Greyed || _greyed, host.Tint});
}

Handle<UIObject> UIObject::HitTestIn(Vec2 inHost) {
    if (!IsShown()) return nullptr;
    Affine place = LocalPlace();
    // An object scaled to zero has no inverse place and cannot be hit.
    if (place.Determinant() == 0) return nullptr;
    return HitTest(place.Inverse() * inHost);
}

Handle<UIObject> UIObject::HitTest(Vec2 local) {
    return _touchable && Covers(local) ? this : nullptr;
}

bool UIObject::Covers(Vec2 local) const {
    return Rect{0, 0, _size.X, _size.Y}.Contains(local);
}

void UIObject::ControllerChanged(UIController& controller) {
    if (_pageLooks) _pageLooks->ControllerChanged(controller);
}

Affine UIObject::LocalPlace() const {
    // Places the pivot first, then pulls the origin back by the scaled and rotated pivot. At x 10
    // with width 100, pivot 0.5, scale 2 and no anchor, the pivot lies at 60 and the corner at 60
    // - 100 = -40.
    Vec2 pivot = _pivot * _size;
    Vec2 at = _pivotIsAnchor ? _position : _position + pivot;
    if (_parent && _parent->_scroll) at += _parent->_scroll->ChildOffset();
    Affine place = Affine::From(at, _rotation, _scale);
    if (pivot != Vec2{}) {
        Vec2 corner = place.Direction(pivot);
        place.X -= corner.X;
        place.Y -= corner.Y;
    }
    return place;
}

void UIObject::LayoutIsOld() {
    // The flag keeps an object in the queue once until its turn comes.
    if (_layoutIsOld || _disposing) return;
    _layoutIsOld = true;
    s_layoutIsOld = true;
    Unsettled().push_back(this);
}

void UIObject::LayOut() {
    if (Vec2 natural = NaturalSize(); natural != _size) SetSize(natural);
}

// Laying one out may ask for others: rows grow, their list follows, its window follows. What asks without end is a
// mistake in the layout and must not hang the game.
void UIObject::SettleAll() {
    static bool settling = false;
    // Laying out reads sizes, which asks for settling again; the inner call returns and sees the
    // values as they are so far.
    if (settling) return;
    settling = true;
    static std::vector<Handle<UIObject>> round;
    for (int rounds = 0; !Unsettled().empty(); ++rounds) {
        round.clear();
        // Requests made during this round go into the emptied queue and wait for the next one.
        round.swap(Unsettled());
        for (const auto& object : round) {
            if (!object) continue;
            // Cleared before LayOut, so that the object can ask for another round from within it.
            object->_layoutIsOld = false;
            // From the 51st round on, objects are only reported and not laid out. That brings no
            // new requests from them, so the queue runs dry.
            if (rounds < 50) {
                Guarded("laying out a UI object", [&] { object->LayOut(); });
            } else {
                Log::Error("The layout of \"" + object->_name + "\" never settles; two sizes depend on each other",
                           "UI");
            }
        }
    }
    s_layoutIsOld = false;
    settling = false;
}

}  // namespace Engine
