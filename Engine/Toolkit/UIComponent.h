// A UIObject with children, controllers and transitions: every window, row and button is one.
#pragma once

#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "Engine/Toolkit/UIObject.h"

namespace Engine {

class UIScrollPane;
class UITransition;

class UIComponent : public UIObject {
public:
    UIComponent();
    ~UIComponent() override;

    int ChildCount() const { return static_cast<int>(_children.size()); }
    Handle<UIObject> ChildAt(int index) const;
    int IndexOf(const UIObject& child) const;        // -1 when it is none
    std::vector<Handle<UIObject>> Children() const;  // a snapshot

    // A child by name or path "a/b"; absent when there is none or it is of another class.
    Handle<UIObject> Find(std::string_view path) const;
    template <class T>
    Handle<T> Find(std::string_view path) const {
        return Find(path).template As<T>();
    }
    // The same where the child must exist: the error names component and path.
    template <class T = UIObject>
    Handle<T> Need(std::string_view path) const {
        Handle<T> found = Find(path).template As<T>();
        if (!found) ReportMissing(path, typeid(T));
        return found;
    }
    std::vector<Handle<UIObject>> FindAll(std::string_view nameStart) const;  // in child order
    std::vector<Handle<UIObject>> FindNamedLike(std::string_view namePart) const;
    template <class T>
    std::vector<Handle<T>> ChildrenOf() const {  // those of a class
        std::vector<Handle<T>> found;
        for (UIObject* child : _children)
            if (auto* fitting = dynamic_cast<T*>(child)) found.push_back(fitting);
        return found;
    }

    // The child belongs to the component from now on; one that has a parent leaves it first.
    Handle<UIObject> Add(Handle<UIObject> child);
    Handle<UIObject> Insert(Handle<UIObject> child, int index);
    void MoveTo(UIObject& child, int index);
    void MoveToTop(UIObject& child) { MoveTo(child, ChildCount() - 1); }
    void Remove(UIObject& child, bool dispose = false);
    void RemoveAll(bool dispose = false);

    Handle<UIController> Controller(std::string_view name) const;  // absent when there is none
    void AddController(Handle<UIController> controller);           // belongs to the component
    // For controllers that may be missing: nothing happens, or the page is empty.
    void SelectPage(std::string_view controller, std::string_view page);
    void SelectPage(std::string_view controller, int page);
    const std::string& Page(std::string_view controller) const;
    // Never absent: a missing one is not playing and counts as complete at once.
    UITransition& Transition(std::string_view name);
    std::span<const std::unique_ptr<UITransition>> Transitions() const { return _transitions; }

    bool IsOpaque() const { return _opaque; }
    void SetOpaque(bool opaque) { _opaque = opaque; }
    void SetMask(Handle<UIObject> mask, bool reversed = false);  // a child; absent takes the mask away
    // Not touchable itself, but its children are.
    void SetClips(bool clips) { _clips = clips; }           // to its own rectangle
    UIScrollPane* Scroll() const { return _scroll.get(); }  // null when it does not scroll
    void MakeScroll(bool horizontal, bool vertical);

    void EnsureBounds() { SettleLayout(); }
    Rect ContentBounds();

    void Draw(DrawList& list, const UIDrawState& state) override;
    Handle<UIObject> HitTest(Vec2 local) override;
    bool Covers(Vec2 local) const override;
    void Advance(float seconds) override;

protected:
    // Once, after all authored children exist. Classes bound to a component begin here.
    virtual void Constructed() {}
    void SizeChanged() override;
    void LayOut() override;
    void HandleTouchBegin(UIEvent& event) override;
    void HandleTouchMove(UIEvent& event) override;
    void HandleTouchEnd(UIEvent& event) override;
    virtual void ChildrenChanged();  // one came, went, was resized, shown, hidden or reordered
    virtual void ChildMoved();
    virtual void ControllerSelected(UIController& controller);
    virtual void Scrolled() {}
    void DisposeParts() override;
    // Where a snapping scroll pane comes to rest near a position: at the start of a child.
    virtual float SnapPlace(float position, bool vertical) const;
    [[noreturn]] void ReportMissing(std::string_view path, const std::type_info& type) const;

private:
    friend class UIController;
    friend class UIObject;
    friend class UIRoot;
    friend class UIScrollPane;
    friend class UIPackage;
    friend class UILayoutReader;
    void TakeOut(UIObject& child);
    int PlaceFor(const UIObject& child, int index) const;
    std::vector<UIObject*> _children;  // in drawing order; those with a sorting order last
    std::vector<std::unique_ptr<UIController>> _controllers;
    std::vector<std::unique_ptr<UITransition>> _transitions;
    std::unique_ptr<UIScrollPane> _scroll;
    Handle<UIObject> _mask;
    bool _opaque = false, _clips = false, _maskReversed = false, _boundsAreOld = false;
};

using UIComponentFactory = std::function<UIComponent*()>;
bool AddUIClass(std::string_view name, UIComponentFactory create);

// In a .cpp file: layouts and tables can name the class by its simple name.
#define UI_CLASS(Name)                                                       \
    [[maybe_unused]] static const bool ENGINE_JOIN(g_uiClass, __COUNTER__) = \
        ::Engine::AddUIClass(#Name, []() -> ::Engine::UIComponent* { return new Name; })

}  // namespace Engine
