// A UIObject with children, controllers and transitions: every window, row and button is one.
#pragma once

#include <span>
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
    int IndexOf(const UIObject& child) const;  // -1 when it is none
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

    Handle<UIObject> Add(Handle<UIObject> child);
    Handle<UIObject> Insert(Handle<UIObject> child, int index);
    void MoveTo(UIObject& child, int index);
    void MoveToTop(UIObject& child) { MoveTo(child, ChildCount() - 1); }
    void Remove(UIObject& child, bool dispose = false);
    void RemoveAll(bool dispose = false);

    Handle<UIController> Controller(std::string_view name) const;  // absent when there is none
    Handle<UIController> ControllerAt(int index) const;
    void AddController(Handle<UIController> controller);
    // Never absent: a missing one is not playing and counts as complete at once.
    UITransition& Transition(std::string_view name);
    std::span<const std::unique_ptr<UITransition>> Transitions() const { return _transitions; }

    bool IsOpaque() const { return _opaque; }  // swallows touches on its empty area
    void SetOpaque(bool opaque) { _opaque = opaque; }
    void SetMask(Handle<UIObject> mask, bool reversed = false);
    void SetClips(bool clips) { _clips = clips; }  // to its own rectangle
    UIScrollPane* Scroll() const { return _scroll.get(); }  // null when it does not scroll
    void MakeScroll(bool horizontal, bool vertical);

    void EnsureBounds();  // settles pending layout now
    Rect ContentBounds();

    void Draw(DrawList& list, const UIDrawState& state) override;
    Handle<UIObject> HitTest(Vec2 local) override;
    void ControllerChanged(UIController& controller) override;

protected:
    // Once, after all authored children exist. Classes bound to a component begin here.
    virtual void Constructed() {}
    void OnDispose() override;
    void SizeChanged() override;
    [[noreturn]] void ReportMissing(std::string_view path, const std::type_info& type) const;

private:
    friend class UIObject;
    friend class UIRoot;
    friend class UIPackage;
    friend class UILayoutReader;
    std::vector<UIObject*> _children;
    std::vector<Handle<UIController>> _controllers;
    std::vector<std::unique_ptr<UITransition>> _transitions;
    std::unique_ptr<UIScrollPane> _scroll;
    Handle<UIObject> _mask;
    bool _opaque = false, _clips = false, _maskReversed = false, _boundsAreOld = false;
};

}  // namespace Engine
