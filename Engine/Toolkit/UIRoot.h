// Holds every window and loose item, drawn above all scenes. Its own units are design units; position and scale say how
// they lie on the screen, in pixels. There is one root; touches reach the toolkit through it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Platform/Input.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

class UIGraph;
class UIWindow;

enum class UIMatch { Height, Width, WidthOrHeight };  // which design measure the screen keeps; the smaller scale

class UIRoot final : public UIComponent {
public:
    static UIRoot& Get();

    // Screen
    void SetDesignSize(Vec2 size, UIMatch match);
    Vec2 DesignSize() const { return _designSize; }
    // Room for black bars above and below, on screens that are too tall for the design: the height of each, in design
    // units, or 0. None unless set.
    using BarRule = std::function<float(Vec2 screen)>;
    void SetBars(BarRule height);
    float BarHeight() const { return _barRule ? _barRule(_screenSize) : 0; }
    void SetBarLook(Handle<UIObject> above);  // instead of plain black; the lower bar is its mirror image
    void SetScreenSize(Vec2 pixels);  // by itself whenever the window's size changes
    Vec2 ScreenSize() const { return _screenSize; }
    float PixelsPerUnit() const { return Scale().X; }
    Vec2 ScreenToRoot(Vec2 pixel) const;
    Vec2 RootToScreen(Vec2 onRoot) const;
    Vec2 ToScene(Vec2 onRoot) const;  // through the main camera
    Vec2 FromScene(Vec2 inScene) const;

    // Touches. Locked: new ones hit nothing and count as over the toolkit, those that were captured keep their moves
    // and their end, and no click comes of any.
    void SetTouchesLocked(bool locked);
    bool AreTouchesLocked() const { return _touchesLocked; }
    void Feed(const Touch& touch);          // the frame's touches come by themselves
    void Feed(const WheelTurn& turn);
    Handle<UIObject> TouchTarget() const;   // what the touch began on that is handled now, or the last one
    bool IsOverToolkit(int touchId) const;  // whether the touch began on it
    bool IsOverToolkit(Vec2 pixel);         // whether something would take a touch there
    // What a touch there means: what it hits, or a small button beside it that the finger still covers.
    Handle<UIObject> ObjectAt(Vec2 onRoot);
    float FingerSize() const { return _designSize.Y * 0.136f; }  // 8.5 mm on a phone of 6 inches, 20:9
    void Capture(int touchId, UIObject& object);  // see UIEvent::Capture
    void CancelClick(int touchId);                // its release is no click any more: the finger scrolls or drags
    // A drag that one object takes is no longer anyone else's. True for the first who asks, and for it again.
    bool ClaimDrag(int touchId, const UIObject& claimer);

    Handle<UIObject> Focus() const { return _focus; }
    void SetFocus(Handle<UIObject> object);

    // Windows
    void ShowWindow(UIWindow& window);
    void HideWindow(UIWindow& window);
    Handle<UIWindow> TopWindow() const;
    bool HasModalWindow() const;
    void HideAllWindows();
    void HideAllButModal();
    void SetBringsToFront(bool brings) { _bringsToFront = brings; }  // a window that is touched; off unless set
    bool BringsToFront() const { return _bringsToFront; }
    Handle<UIGraph> ModalLayer();  // directly under the topmost modal window; blocks touches at alpha 0 too
    void SetModalTint(Color tint);
    Color ModalTint() const { return _modalTint; }
    static constexpr Color UsualModalTint{0.22f, 0.09f, 0.21f, 0.62f};
    void ArrangeModalLayer();

    // A component over everything that says "please wait" and takes all touches.
    void SetWaitingSign(std::string url) { _waitingUrl = std::move(url); }
    void ShowWaiting();
    void HideWaiting();

    // Shown above everything until a touch outside of it. Beside the target when there is one, where there is room.
    void ShowPopup(UIObject& popup, Handle<UIObject> target = {});
    void HidePopup(UIObject& popup);
    void HideAllPopups();
    Event<Handle<UIObject>> OnPopupClosed;

    // What the game decides.
    static std::function<void(const std::string& sound)> OnButtonSound;

    void AdvanceAll(float seconds);  // everything on stage
    void DrawAll(DrawList& list);    // in pixels, y down

protected:
    void SizeChanged() override;

private:
    // One finger, from its beginning until the id is used again.
    struct Finger {
        int Id = 0;
        bool IsDown = false, IsOver = false, CanClick = false;
        uint64_t StartFrame = 0;
        Vec2 Start, Position;
        std::vector<Handle<UIObject>> Path;  // what it began on, and everything above that
        std::vector<Handle<UIObject>> Captures;
        LifeId Dragger;
        LifeId LastClicked;
        double LastClickTime = -1;
        Vec2 LastClickPosition;
    };
    using Handler = void (UIObject::*)(UIEvent&);

    UIRoot();
    friend class UIObject;
    friend class UIWindow;
    void Staged(UIObject& object);
    void Unstaged(UIObject& object);
    void Click(UIObject& object);
    void Begin(Finger& finger, UIEvent& event);
    void End(Finger& finger, UIEvent& event, bool isCancelled);
    Handle<UIObject> ClickedAt(const Finger& finger, Vec2 position);
    void Bubble(const std::vector<Handle<UIObject>>& path, UIEvent& event, Handler handler);
    void ClosePopupsOutside(const std::vector<Handle<UIObject>>& path);
    Finger* FindFinger(int id);
    const Finger* FindFinger(int id) const { return const_cast<UIRoot*>(this)->FindFinger(id); }
    void FitScreen();
    void DrawBars(DrawList& list) const;
    std::vector<UIObject*> _staged;
    int _stagedGone = 0;
    std::vector<std::unique_ptr<Finger>> _fingers;
    Vec2 _designSize{3326, 1536}, _screenSize{3326, 1536};
    UIMatch _match = UIMatch::Height;
    Handle<UIObject> _focus, _touchTarget, _waiting;
    std::string _waitingUrl;
    Handle<UIGraph> _modalLayer;
    Color _modalTint = UsualModalTint;
    std::vector<Handle<UIObject>> _popups;
    Vec2 _lastTouch;
    DrawList _list;
    BarRule _barRule;
    Handle<UIObject> _barLook;
    bool _touchesLocked = false, _bringsToFront = false;
};

}  // namespace Engine
