// Everything a window is made of. A UIObject has a place in its parent, in design units with y down, and listeners for
// touches. Dispose ends it: handles to it are absent from then on, its memory goes at the end of the frame. Objects
// that were taken out of their parent without disposing belong to whoever took them out.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/Value.h"

namespace Engine {

class DrawList;
class UIComponent;
class UIController;
class UIGroup;
class UIPageLooks;
class UIRelations;
class UIRoot;

// What a listener is told. It travels from the touched object up to the root.
class UIEvent {
public:
    Handle<class UIObject> Initiator;  // where it began
    Handle<class UIObject> Sender;     // whose listener runs now
    Vec2 Position;                     // on the root
    int TouchId = -1;
    double Time = 0;  // of the touch, on the clock of Clock::UnscaledTime
    bool IsDoubleClick = false;

    void StopPropagation() { _stopped = true; }
    bool IsStopped() const { return _stopped; }
    // In a touch-begin listener: moves and the end of this touch come to the sender, wherever the finger goes. The end
    // comes to everyone who saw the beginning, captured or not.
    void Capture();

private:
    bool _stopped = false;
};

// Listeners of one kind; the same receiver with the same operation is kept once.
class UIListeners : public Event<UIEvent&> {
public:
    template <class T, class Operation>
    requires std::is_member_function_pointer_v<Operation>
    void Add(T* receiver, Operation operation) { AddOnce(Listener<UIEvent&>(receiver, operation)); }
    template <class Call>
    void Add(LifeId owner, Call call) {
        Event::Add(owner, std::move(call));
    }
};

// What an object passes on to what it draws.
struct UIDrawState {
    Affine Place;  // local to root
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
    float X() const { return Position().X; }
    float Y() const { return Position().Y; }
    Vec2 Position() const {
        SettleLayout();
        return _position;
    }
    void SetX(float x) { SetPosition({x, Y()}); }
    void SetY(float y) { SetPosition({X(), y}); }
    void SetPosition(Vec2 position);
    float Width() const { return Size().X; }
    float Height() const { return Size().Y; }
    Vec2 Size() const;
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    // Grows around the pivot, or with ignorePivot from the top left.
    void SetSize(Vec2 size, bool ignorePivot = false);
    // Larger by so much at each edge (left, top, right, bottom), while whatever lies along it stays.
    void Outgrow(Vec4 edges);
    Vec2 AuthoredSize() const { return _authoredSize; }
    Vec2 ActualSize() const;  // with its own scale and that of its ancestors below the root
    Vec2 Scale() const { return _scale; }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale(Vec2{scale, scale}); }
    float Rotation() const { return _rotation; }
    void SetRotation(float degrees);
    Vec2 Pivot() const { return _pivot; }
    bool IsPivotAnchor() const { return _pivotIsAnchor; }
    void SetPivot(Vec2 pivot, bool asAnchor = false);  // stays where it is; as anchor, x and y mean the pivot's place
    void Center(bool withRelations = false);
    void MakeFullScreen();

    // Looks
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool IsVisible() const { return _visible && !_hiddenByPage; }
    bool IsShown() const;  // visible, and so are the groups it is in; its parents are not asked
    void SetVisible(bool visible);
    bool IsTouchable() const { return _touchable; }
    void SetTouchable(bool touchable) { _touchable = touchable; }
    bool IsGreyed() const { return _greyed; }
    void SetGreyed(bool greyed);
    bool IsEnabled() const { return _touchable && !_greyed; }
    void SetEnabled(bool enabled) {
        SetTouchable(enabled);
        SetGreyed(!enabled);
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
    virtual float FontSize() const { return 0; }
    virtual void SetFontSize(float) {}

    Value Data;            // the game's own
    std::string DataText;  // authored

    Handle<UIComponent> Parent() const;
    Handle<UIObject> Host() const;  // the parent, or the loader or graph that shows it as its content
    Handle<UIGroup> Group() const { return _group; }
    void SetGroup(Handle<UIGroup> group);
    bool IsOnStage() const { return _onStage; }
    void RemoveFromParent();  // without disposing it

    // Lays it along another object: "center-center", "width", "left-right" … see UIRelations.
    UIRelations& Relations();
    // What the pages of the parent's controllers change about it; see UIController.
    UIPageLooks& PageLooks();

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
    virtual void Draw(DrawList& list, const UIDrawState& state);     // state.Place is the object's own place already
    virtual Handle<UIObject> HitTest(Vec2 local);                    // the topmost touchable object at the place
    virtual bool Covers(Vec2 local) const;                           // its shape, touchable or not; masks ask for it
    virtual bool TakesFocus() const { return false; }                // a touch on it makes it UIRoot::Focus
    virtual void ControllerChanged(UIController& controller);        // a controller of the parent changed
    virtual bool TakesClicks() const { return !OnClick.IsEmpty(); }  // a click must begin and end on one of these
    virtual void Advance(float /*seconds*/) {}                       // once a frame while on stage, for kinds that move
    Affine LocalPlace() const;                                       // local to parent or host
    // For whoever shows it: draws it with its own place, alpha and grey when it is shown; finds what a touch hits in
    // it.
    void DrawIn(DrawList& list, const UIDrawState& host);
    Handle<UIObject> HitTestIn(Vec2 inHost);
    static void SettleLayout() {  // all pending layout, everywhere
        if (s_layoutIsOld) SettleAll();
    }

protected:
    virtual void OnDispose() {}  // once, on stage no longer, children still there
    virtual void SizeChanged() {}
    virtual void PlaceChanged() {}
    virtual void GreyedChanged() {}
    virtual void DisposeParts() {}  // what it owns, when it counts as gone itself
    virtual void EnteredStage() {}
    virtual void LeftStage() {}
    virtual Vec2 NaturalSize() const { return _size; }  // for kinds that size themselves
    void SetAuthoredSize(Vec2 size) { _authoredSize = size; }
    // Asks for LayOut before anyone reads a place or size again, and at the latest in this frame's layout.
    void LayoutIsOld();
    virtual void LayOut();  // takes the natural size

    // Run the listeners; kinds that do more with a touch do it around the call of their base.
    virtual void HandleTouchBegin(UIEvent& event) { OnTouchBegin(event); }
    virtual void HandleTouchMove(UIEvent& event) { OnTouchMove(event); }
    virtual void HandleTouchEnd(UIEvent& event) { OnTouchEnd(event); }
    virtual void HandleClick(UIEvent& event) { OnClick(event); }

    // For kinds that show an object without being a component (loaders, graphs): from now on its touches bubble through
    // this one, its places count from here, and it enters and leaves the stage with it. Drawing it, passing on HitTest
    // and disposing it stay with the host.
    void TakeIn(UIObject& content);
    void LetGo(UIObject& content);

private:
    friend class UIComponent;
    friend class UIGroup;
    friend class UIList;
    friend class UIPackage;
    friend class UIPageLooks;
    friend class UILayoutReader;
    friend class UIProgressBar;
    friend class UIRelations;
    friend class UIRoot;
    friend class UIScrollPane;
    static void SettleAll();
    void EnterStage();
    void LeaveStage();
    void VisibilityChanged();
    void PlaceIsNew();
    Vec2 Corner() const { return _pivotIsAnchor ? _position - _pivot * _size : _position; }
    void SetCorner(Vec2 corner) { SetPosition(_pivotIsAnchor ? corner + _pivot * _size : corner); }
    static bool s_layoutIsOld;

    std::string _name, _itemUrl;
    Vec2 _position, _size, _authoredSize, _scale{1, 1}, _pivot;
    float _rotation = 0, _alpha = 1;
    int _sortingOrder = 0;
    bool _visible = true, _touchable = true, _greyed = false, _pivotIsAnchor = false, _disposing = false;
    bool _hiddenByPage = false, _onStage = false, _layoutIsOld = false;
    int _stageIndex = -1;
    std::unique_ptr<std::vector<UIObject*>> _takenIn;
    UIObject* _host = nullptr;
    UIComponent* _parent = nullptr;  // the host when it is a component
    Handle<UIGroup> _group;
    std::unique_ptr<UIRelations> _relations;
    std::unique_ptr<std::vector<Handle<UIObject>>> _followers;  // whose relations look at this one
    std::unique_ptr<UIPageLooks> _pageLooks;
};

}  // namespace Engine
