/*
 * Keeps children in drawing order and passes drawing, touches, page changes and disposal down to
 * them. Insert, MoveTo and TakeOut change the list; Insert and TakeOut also keep the child's
 * _parent and _host in step with it. The list holds plain pointers, so RemoveAll and
 * ControllerSelected, which can set off listeners, walk the snapshot from Children() and skip
 * handles that have become absent. With a scroll pane, changes of children or size mark the layout
 * as old, and LayOut measures the content again.
 */
#include "Engine/Toolkit/UIComponent.h"

#include <stdexcept>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Names.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"

namespace Engine {

// Defined here because the unique_ptr members need UIScrollPane and UITransition as complete
// types.
UIComponent::UIComponent() = default;
UIComponent::~UIComponent() = default;

Handle<UIObject> UIComponent::ChildAt(int index) const {
    return index >= 0 && index < ChildCount() ? _children[static_cast<size_t>(index)] : nullptr;
}

int UIComponent::IndexOf(const UIObject& child) const {
    auto found = std::ranges::find(_children, &child);
    return found == _children.end() ? -1 : static_cast<int>(found - _children.begin());
}

std::vector<Handle<UIObject>> UIComponent::Children() const {
    return {_children.begin(), _children.end()};
}

Handle<UIObject> UIComponent::Find(std::string_view path) const {
    // A name may hold a slash itself, so a child of the whole name comes first.
    for (UIObject* child : _children)
        if (child->_name == path) return child;
    // Each slash is tried as the split: "a/b/c" means "b/c" inside a child "a", then "c" inside a
    // child "a/b". Children may share a name, so a branch without the rest of the path does not
    // end the search.
    for (size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1)) {
        for (UIObject* child : _children) {
            if (child->_name != path.substr(0, slash)) continue;
            if (auto* component = dynamic_cast<UIComponent*>(child))
                if (auto found = component->Find(path.substr(slash + 1))) return found;
        }
    }
    return nullptr;
}

std::vector<Handle<UIObject>> UIComponent::FindAll(std::string_view nameStart) const {
    std::vector<Handle<UIObject>> found;
    for (UIObject* child : _children)
        if (child->_name.starts_with(nameStart)) found.push_back(child);
    return found;
}

std::vector<Handle<UIObject>> UIComponent::FindNamedLike(std::string_view namePart) const {
    std::vector<Handle<UIObject>> found;
    for (UIObject* child : _children)
        if (child->_name.find(namePart) != std::string::npos) found.push_back(child);
    return found;
}

void UIComponent::ReportMissing(std::string_view path, const std::type_info& type) const {
    std::string where = _itemUrl.empty() ? "\"" + _name + "\"" : "\"" + _name + "\" (" + _itemUrl + ")";
    std::string why;
    // Searching again without a class tells a child of the wrong class from one that does not
    // exist.
    if (UIObject* other = Find(path).Get())
        why = " of the class " + ReadableName(type) + "; it is a " + ReadableName(typeid(*other));
    throw std::runtime_error("The component " + where + " has no child \"" + std::string(path) + "\"" + why);
}

Handle<UIObject> UIComponent::Add(Handle<UIObject> child) {
    return Insert(child, ChildCount());
}

// Children with a sorting order stay behind those without, in that order.
int UIComponent::PlaceFor(const UIObject& child, int index) const {
    auto isBefore = [&](const UIObject* other) { return other->_sortingOrder <= child._sortingOrder; };
    // The index does not count here, and equal orders keep their order of arrival: with orders 0,
    // 0, 1, 3 a new child of order 1 gets place 3.
    if (child._sortingOrder != 0) {
        int place = ChildCount();
        while (place > 0 && !isBefore(_children[static_cast<size_t>(place - 1)])) --place;
        return place;
    }
    // Finds where the sorted children at the end begin, which is the last place allowed: with
    // orders 0, 0, 1 an index of 9 becomes 2.
    int unsorted = ChildCount();
    while (unsorted > 0 && _children[static_cast<size_t>(unsorted - 1)]->_sortingOrder != 0) --unsorted;
    return std::clamp(index, 0, unsorted);
}

Handle<UIObject> UIComponent::Insert(Handle<UIObject> child, int index) {
    UIObject& added = *child;
    if (IsDisposed()) throw AbsentObject(typeid(*this));
    // Starts at this component and climbs through its hosts, since taking in itself or an ancestor
    // would close the tree into a ring.
    for (const UIObject* above = this; above; above = above->_host)
        if (above == &added) throw std::logic_error("\"" + added._name + "\" cannot become a child of itself");
    // A child that is here already only changes its place and does not leave the stage.
    if (added._parent == this) {
        MoveTo(added, index);
        return child;
    }
    added.RemoveFromParent();
    if (!child) return child;  // a listener on its way out disposed it
    _children.insert(_children.begin() + PlaceFor(added, index), &added);
    added._parent = this;
    added._host = this;
    ChildrenChanged();
    // Comes last, so that whatever runs on entering the stage finds list, parent and host in
    // order.
    if (_onStage) added.EnterStage();
    return child;
}

void UIComponent::MoveTo(UIObject& child, int index) {
    int from = IndexOf(child);
    if (from < 0) return;
    _children.erase(_children.begin() + from);
    // The child is out of the list by now, so the index counts among the others: moving a in a, b,
    // c to index 2 gives b, c, a.
    int to = PlaceFor(child, index);
    _children.insert(_children.begin() + to, &child);
    if (to != from) ChildrenChanged();
}

void UIComponent::Remove(UIObject& child, bool dispose) {
    if (child._parent != this) return;
    if (dispose)
        child.Dispose();
    else
        TakeOut(child);
}

// The links are cut before LeaveStage, because listeners there may dispose the child or give it a
// new parent. While the component itself is being disposed, no new layout is asked for.
void UIComponent::TakeOut(UIObject& child) {
    std::erase(_children, &child);
    child._parent = nullptr;
    child._host = nullptr;
    if (!_disposing) ChildrenChanged();
    child.LeaveStage();
}

// Removing one child may dispose others, so this walks a snapshot and checks each handle.
void UIComponent::RemoveAll(bool dispose) {
    for (const auto& child : Children())
        if (child) Remove(*child, dispose);
}

Handle<UIController> UIComponent::Controller(std::string_view name) const {
    for (const auto& controller : _controllers)
        if (controller->Name() == name) return controller.get();
    return nullptr;
}

void UIComponent::AddController(Handle<UIController> controller) {
    // The component owns the controller from here on, and a second owner would delete it twice.
    if (controller->_parent)
        throw std::logic_error("The controller \"" + controller->Name() + "\" has a component already");
    controller->_parent = this;
    _controllers.emplace_back(controller.Get());
}

// Children hear of the change first, then the objects further down that UIPageLooks::Set entered
// in _deeper.
void UIComponent::ControllerSelected(UIController& controller) {
    for (const auto& child : Children())
        if (child) child->ControllerChanged(controller);
    // Objects that have gone are dropped first. The loop then runs over a copy, as a called object
    // may add itself to the list.
    std::erase_if(controller._deeper, [](const auto& object) { return !object; });
    for (const auto& object : std::vector(controller._deeper))
        if (object) object->ControllerChanged(controller);
}

void UIComponent::SelectPage(std::string_view controller, std::string_view page) {
    if (auto found = Controller(controller)) found->Select(page);
}

void UIComponent::SelectPage(std::string_view controller, int page) {
    if (auto found = Controller(controller)) found->Select(page);
}

const std::string& UIComponent::Page(std::string_view controller) const {
    // The result is a reference, so the empty answer needs a string that outlives the call.
    static const std::string none;
    auto found = Controller(controller);
    return found ? found->Page() : none;
}

UITransition& UIComponent::Transition(std::string_view name) {
    for (const auto& transition : _transitions)
        if (transition->Name() == name) return *transition;
    return UITransition::None();
}

void UIComponent::SetMask(Handle<UIObject> mask, bool reversed) {
    _mask = mask;
    _maskReversed = reversed;
}

void UIComponent::MakeScroll(bool horizontal, bool vertical) {
    if (_scroll) {
        _scroll->SetDirections(horizontal, vertical);
    } else {
        _scroll = std::make_unique<UIScrollPane>(*this, horizontal, vertical);
    }
    LayoutIsOld();
}

// The scroll offset is taken out again, so the result does not depend on how far the pane is
// scrolled: a child seen at -150 under an offset of -200 counts as 50. Hidden children do not
// count.
Rect UIComponent::ContentBounds() {
    SettleLayout();
    Rect bounds;
    for (const UIObject* child : _children) {
        if (!child->IsShown()) continue;
        Rect place = child->LocalPlace().Bounds({0, 0, child->_size.X, child->_size.Y});
        if (_scroll) {
            place.X -= _scroll->ChildOffset().X;
            place.Y -= _scroll->ChildOffset().Y;
        }
        bounds = bounds.Union(place);
    }
    return bounds;
}

void UIComponent::LayOut() {
    if (!_scroll) return UIObject::LayOut();
    Rect bounds = ContentBounds();
    // The content reaches from zero to the far edges, so bounds from -20 to 300 give 300, and what
    // lies before zero adds nothing.
    _scroll->SetContentSize({std::max(bounds.Right(), 0.0f), std::max(bounds.Bottom(), 0.0f)});
}

void UIComponent::ChildrenChanged() {
    if (_scroll) LayoutIsOld();
}

void UIComponent::ChildMoved() {
    if (_scroll) LayoutIsOld();
}

// With starts at 0, 100 and 200 a position of 130 gives 100. Of two equally near the earlier child
// wins, and without a visible child the position stays as it is.
float UIComponent::SnapPlace(float position, bool vertical) const {
    float best = position, least = std::numeric_limits<float>::max();
    for (const UIObject* child : _children) {
        if (!child->IsShown()) continue;
        float start = vertical ? child->Corner().Y : child->Corner().X;
        if (std::abs(start - position) >= least) continue;
        least = std::abs(start - position);
        best = start;
    }
    return best;
}

void UIComponent::Draw(DrawList& list, const UIDrawState& state) {
    Rect area = _scroll ? _scroll->View() : Rect{0, 0, _size.X, _size.Y};
    bool clips = _clips || _scroll;
    if (clips) {
        // Must return before the clip is pushed, or the push would have no matching pop.
        if (area.Empty()) return;
        list.PushClip(area, state.Place);
    }
    UIObject* mask = _mask.Get();
    if (mask) {
        // What is drawn up to UseMask forms the mask, and what follows up to EndMask is cut by it.
        // The loop therefore skips the mask child.
        list.BeginMask(_maskReversed);
        // Its shape counts, not how well it can be seen.
        mask->Draw(list, {state.Place * mask->LocalPlace(), 1, false, White});
        list.UseMask();
    }
    for (UIObject* child : _children) {
        if (child == mask) continue;
        if (_scroll) {
            // Rows far out of view cost nothing. The margin is for looks that stand out of their box.
            Vec2 at = child->Corner() + _scroll->ChildOffset(), size = child->_size;
            // A row of 300 by 60 gets a margin of 300, an icon of 20 by 20 gets 100.
            float margin = std::max({size.X, size.Y, 100.0f});
            if (at.X > area.Right() + margin || at.Y > area.Bottom() + margin || at.X + size.X < area.X - margin ||
                at.Y + size.Y < area.Y - margin)
                continue;
        }
        child->DrawIn(list, state);
    }
    // Mask and clip are closed in the reverse order of their opening.
    if (mask) list.EndMask();
    if (clips) list.PopClip();
}

bool UIComponent::Covers(Vec2 local) const {
    return _scroll && !_opaque ? _scroll->View().Contains(local) : UIObject::Covers(local);
}

// Finds the topmost object under the point, or this component when no child takes it. Outside the
// scroll view no child can be hit, but an opaque component still answers for its own box.
Handle<UIObject> UIComponent::HitTest(Vec2 local) {
    if (!_touchable) return nullptr;
    if (_scroll && !_scroll->View().Contains(local)) return _opaque ? UIObject::HitTest(local) : nullptr;
    if (_clips && !UIObject::Covers(local)) return nullptr;
    UIObject* mask = _mask.Get();
    // Equality means that the point is cut away: outside a plain mask, or inside a reversed one.
    if (mask && mask->Covers(mask->LocalPlace().Inverse() * local) == _maskReversed) return nullptr;
    // Runs backwards because the last child is drawn on top.
    for (size_t i = _children.size(); i-- > 0;) {
        if (_children[i] == mask) continue;
        if (Handle<UIObject> hit = _children[i]->HitTestIn(local)) return hit;
    }
    // What scrolls is dragged by its empty places too.
    return (_opaque || _scroll) && _touchable && Covers(local) ? this : nullptr;
}

void UIComponent::Advance(float) {
    if (_scroll) _scroll->Advance();
}

void UIComponent::HandleTouchBegin(UIEvent& event) {
    if (_scroll) _scroll->TouchBegan(event);
    UIObject::HandleTouchBegin(event);
}

void UIComponent::HandleTouchMove(UIEvent& event) {
    if (_scroll) _scroll->TouchMoved(event);
    UIObject::HandleTouchMove(event);
}

void UIComponent::HandleTouchEnd(UIEvent& event) {
    if (_scroll) _scroll->TouchEnded(event);
    UIObject::HandleTouchEnd(event);
}

void UIComponent::SizeChanged() {
    if (_scroll) LayoutIsOld();
}

// Each Dispose has to take the child out of the list, or this loop would not end. The children go
// first, while controllers and transitions still exist.
void UIComponent::DisposeParts() {
    while (!_children.empty()) _children.back()->Dispose();
    _mask = nullptr;
    for (const auto& controller : _controllers) controller->EndLife();
    // The transitions' memory stays as long as this one's: one of them may be what runs just now.
    for (const auto& transition : _transitions) transition->Stop(false, false);
}

}  // namespace Engine
