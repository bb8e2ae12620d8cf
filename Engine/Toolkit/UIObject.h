// Everything a window is made of. A UIObject has a place in its parent, in design units with y down, and listeners for
// touches. Dispose ends it: handles to it are absent from then on, its memory goes at the end of the frame. Objects that
// were taken out of their parent without disposing belong to whoever took them out.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Value.h"

namespace Engine {

class DrawList;
class UIComponent;
class UIController;
class UIGroup;
class UIRelations;
class UIRoot;

// What a listener is told. It travels from the touched object up to the root.
class UIEvent {
public:
    Handle<class UIObject> Initiator;  // where it began
    Handle<class UIObject> Sender;     // whose listener runs now
    Vec2 Position;                     // on the root
    int TouchId = -1;
    bool IsDoubleClick = false;

    void StopPropagation() { _stopped = true; }
    bool IsStopped() const { return _stopped; }
    // In a touch-begin listener: moves and the end of this touch come here, wherever the finger goes.
    void Capture();

private:
    bool _stopped = false;
};

// Listeners of one kind; the same receiver with the same operation is kept once.
class UIListeners : public Event<UIEvent&> {
public:
    using Call = std::function<void()>;
    template <class T, class Operation>
        requires std::is_member_function_pointer_v<Operation>
    void Add(T* receiver, Operation operation) {
        AddOnce(Listener<UIEvent&>(receiver, operation));
    }
    void Add(LifeId owner, Function call) { Event::Add(owner, std::move(call)); }
    void Add(LifeId owner, Call call) {
        Event::Add(owner, [call = std::move(call)](UIEvent&) { call(); });
    }
    void Set(LifeId owner, Call call) {
        Clear();
        Add(owner, std::move(call));
    }
    using Event::Set;
};

// What an object passes on to what it draws.
struct UIDrawState {
    Affine Place;     // local to root
    float Alpha = 1;
    bool Greyed = false;
    Color Tint = White;
};

class UIObject : public Object {
public:
    UIObject();
    ~UIObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    std::string Url() const;  // of the package item it was built from, or empty

    // Place and size. Reading one settles pending layout first.
    float X() const { return _position.X; }
    float Y() const { return _position.Y; }
    float Z() const { return _z; }
    Vec2 Position() const { return _position; }
    void SetX(float x) { SetPosition({x, _position.Y}); }
    void SetY(float y) { SetPosition({_position.X, y}); }
    void SetZ(float z) { _z = z; }
    void SetPosition(Vec2 position);
    float Width() const { return Size().X; }
    float Height() const { return Size().Y; }
    Vec2 Size() const;
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    void SetSize(Vec2 size, bool ignorePivot = false);
    Vec2 AuthoredSize() const { return _authoredSize; }
    Vec2 ActualSize() const;  // with its own scale and that of its ancestors below the root
    Vec2 Scale() const { return _scale; }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale(Vec2{scale, scale}); }
    float Rotation() const { return _rotation; }
    void SetRotation(float degrees);
    Vec2 Pivot() const { return _pivot; }
    bool IsPivotAnchor() const { return _pivotIsAnchor; }
    void SetPivot(Vec2 pivot, bool asAnchor = false);
    void Center(bool withRelations = false);
    void MakeFullScreen();

    // Looks
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool IsVisible() const { return _visible; }
    void SetVisible(bool visible);
    bool IsTouchable() const { return _touchable; }
    void SetTouchable(bool touchable) { _touchable = touchable; }
    bool IsGreyed() const { return _greyed; }
    void SetGreyed(bool greyed) { _greyed = greyed; }
    bool IsEnabled() const { return _touchable && !_greyed; }
    void SetEnabled(bool enabled) {
        _touchable = enabled;
        _greyed = !enabled;
    }
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    virtual Color Tint() const { return White; }
    virtual void SetTint(Color) {}
    // Kinds that have them: buttons, labels, loaders, texts.
    virtual std::string Text() const { return {}; }
    virtual void SetText(std::string) {}
    virtual std::string Icon() const { return {}; }
    virtual void SetIcon(std::string) {}

    Value Data;            // the game's own
    std::string DataText;  // authored

    Handle<UIComponent> Parent() const;
    Handle<UIGroup> Group() const { return _group; }
    void SetGroup(Handle<UIGroup> group) { _group = group; }
    bool IsOnStage() const;
    void RemoveFromParent();  // without disposing it

    // Lays it along another object: "center-center", "width", "left-right" … see UIRelations.
    UIRelations& Relations();

    Vec2 ToRoot(Vec2 local) const;
    Vec2 FromRoot(Vec2 onRoot) const;
    Rect ToRoot(const Rect& local) const;
    Vec2 ToOther(Vec2 local, const UIObject& other) const;

    UIListeners OnClick, OnTouchBegin, OnTouchMove, OnTouchEnd, OnSizeChanged, OnAddedToStage, OnRemovedFromStage,
        OnFocusIn, OnFocusOut;
    // Runs selection and listeners as a click would, without its sound.
    virtual void FireClick(bool pressEffect = false);

    void Dispose();
    bool IsDisposed() const { return !IsAlive() || _disposing; }

    // The toolkit's own calls.
    virtual void Draw(DrawList& list, const UIDrawState& state);      // state.Place is the object's own place already
    virtual Handle<UIObject> HitTest(Vec2 local);                     // the topmost touchable object at the place
    virtual void ControllerChanged(UIController& controller);        // a controller of the parent changed
    virtual void Advance(float /*seconds*/) {}                        // once a frame while on stage, for kinds that move
    Affine LocalPlace() const;                                        // local to parent

protected:
    virtual void OnDispose() {}       // once, on stage no longer, children still there
    virtual void SizeChanged() {}
    virtual void PlaceChanged() {}
    virtual void EnteredStage() {}
    virtual void LeftStage() {}
    virtual Vec2 NaturalSize() const { return _size; }  // kinds that size themselves settle here
    void SetAuthoredSize(Vec2 size) { _authoredSize = size; }

private:
    friend class UIComponent;
    friend class UIRoot;
    friend class UIPackage;
    friend class UILayoutReader;
    std::string _name, _itemUrl;
    Vec2 _position, _size, _authoredSize, _scale{1, 1}, _pivot;
    float _z = 0, _rotation = 0, _alpha = 1;
    int _sortingOrder = 0;
    bool _visible = true, _touchable = true, _greyed = false, _pivotIsAnchor = false, _disposing = false;
    UIComponent* _parent = nullptr;
    Handle<UIGroup> _group;
    std::unique_ptr<UIRelations> _relations;
    struct Gears;  // what controllers of the parent change about it
    std::unique_ptr<Gears> _gears;
};

}  // namespace Engine
