/*
 * Runs the toolkit through hooks in each frame: input, then moving objects and drawing have their
 * own phases. A touch is turned from pixels into root units, and its beginning fixes a path from
 * the object hit up to the root. Moves go to the objects that captured the touch, the end goes to
 * these and then up the path, and a click may follow. Windows, pop-ups and the modal layer are
 * children of the root, so their order among the children decides what lies on top. Handlers can
 * change nearly everything, hence the copied lists and repeated checks.
 */
#include "Engine/Toolkit/UIRoot.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIWindow.h"

namespace Engine {
namespace {

constexpr double DoubleClickSeconds = 0.35;
// In root units, as positions are converted before they are compared.
constexpr float DoubleClickReach = 60;

void TakeInput() {
    UIRoot& root = UIRoot::Get();
    static Vec2 lastWindow;
    // The size comes before the touches, which are converted with the scale it sets. An empty
    // window is passed over, as it would give a scale of 0.
    if (Vec2 window = Renderer::WindowSize(); window != lastWindow && window.X > 0 && window.Y > 0) {
        lastWindow = window;
        root.SetScreenSize(window);
    }
    std::vector<Touch>& touches = RawInput::OfFrame().Touches;
    for (size_t i = 0; i < touches.size(); ++i) root.Feed(touches[i]);
    for (const WheelTurn& turn : RawInput::OfFrame().Wheel) root.Feed(turn);
}
const PhaseHook g_takeInput(Phase::ToolkitInput, TakeInput);
const PhaseHook g_advance(Phase::Animation, [] { UIRoot::Get().AdvanceAll(static_cast<float>(Clock::DeltaTime())); });

// Innermost first. The handles turn empty when an object goes away during a walk, so users of a
// path must check them. No object gives an empty path.
std::vector<Handle<UIObject>> PathOf(Handle<UIObject> object) {
    std::vector<Handle<UIObject>> path;
    for (; object; object = object->Host()) path.push_back(object);
    return path;
}

Handle<UIObject> ClickTakerIn(const std::vector<Handle<UIObject>>& path) {
    for (const auto& object : path)
        if (object && object->TakesClicks()) return object;
    return nullptr;
}

}  // namespace

std::function<void(const std::string&)> UIRoot::OnButtonSound;

UIRoot& UIRoot::Get() {
    // Made on first use and not destroyed, so that objects which go at the end of the program can
    // still reach it.
    static UIRoot& root = *new UIRoot;
    return root;
}

UIRoot::UIRoot() {
    SetName("Root");
    // The root has no host that could put it on stage.
    _onStage = true;
    _size = _designSize;
    Fingers::SetOverUI([](Vec2 pixel) { return Get().IsOverToolkit(pixel); });
    // Attached now and not while the program starts: the last to draw lies on top, and scenes have attached by then.
    static const PhaseHook draw(Phase::Draw, [] {
        UIRoot& self = Get();
        self._list.Clear();
        self.DrawAll(self._list);
        // The view is centred on half the screen and as large as the screen, so the list is drawn
        // in pixels.
        Renderer::Draw(self._list, {self._screenSize / 2, self._screenSize, true});
    });
}

// The screen

void UIRoot::SetDesignSize(Vec2 size, UIMatch match) {
    _designSize = size;
    _match = match;
    FitScreen();
}

void UIRoot::SetBars(BarRule height) {
    _barRule = std::move(height);
    FitScreen();
}

void UIRoot::SetBarLook(Handle<UIObject> above) {
    if (_barLook) _barLook->Dispose();
    _barLook = above;
    FitScreen();
}

void UIRoot::SetScreenSize(Vec2 pixels) {
    _screenSize = pixels;
    FitScreen();
}

void UIRoot::FitScreen() {
    float bar = BarHeight();
    // The design and both bars must fit into the height together. With a design of 720x1280, bars
    // of 40 and a screen of 1440x2720, both scales are 2.
    Vec2 scales{_screenSize.X / _designSize.X, _screenSize.Y / (_designSize.Y + 2 * bar)};
    float scale = _match == UIMatch::Height  ? scales.Y
                  : _match == UIMatch::Width ? scales.X
                                             : std::min(scales.X, scales.Y);
    Vec2 size = _screenSize / scale;
    // Height is divided between the bars and the inside as in the design: 2720 / 2 = 1360 units
    // leave 1280 inside.
    float inside = size.Y * _designSize.Y / (_designSize.Y + 2 * bar);
    SetScale(scale);
    // The place is in pixels, unlike the size: (1360 - 1280) / 2 * 2 = 80, the height of the upper
    // bar.
    SetPosition({0, (size.Y - inside) / 2 * scale});
    SetSize({size.X, inside}, true);
    if (_barLook) _barLook->SetSize({size.X, bar});
}

// Last of all, so that nothing that moves or reaches too far shows beyond them.
void UIRoot::DrawBars(DrawList& list) const {
    if (BarHeight() <= 0) return;
    // FitScreen put the root right below the upper bar, so its Y is the height of a bar in pixels.
    float height = Position().Y, width = _screenSize.X;
    for (float top : {0.0f, _screenSize.Y - height}) list.Quad(nullptr, nullptr, {}, {0, top, width, height}, {}, Black);
    if (!_barLook) return;
    const float scale = PixelsPerUnit();
    _barLook->DrawIn(list, {Affine::From({}, 0, {scale, scale})});
    // The negative scale mirrors the look upwards from the lower edge of the screen, so one object
    // serves both bars.
    _barLook->DrawIn(list, {Affine::From({0, _screenSize.Y}, 0, {scale, -scale})});
}

Vec2 UIRoot::ScreenToRoot(Vec2 pixel) const {
    return LocalPlace().Inverse() * pixel;
}

Vec2 UIRoot::RootToScreen(Vec2 onRoot) const {
    return LocalPlace() * onRoot;
}

Vec2 UIRoot::ToScene(Vec2 onRoot) const {
    Handle<Camera> camera = Camera::Main();
    return camera ? camera->ToWorld(RootToScreen(onRoot)) : Vec2{};
}

Vec2 UIRoot::FromScene(Vec2 inScene) const {
    Handle<Camera> camera = Camera::Main();
    return camera ? ScreenToRoot(camera->ToScreen(inScene)) : Vec2{};
}

void UIRoot::SizeChanged() {
    UIComponent::SizeChanged();
    if (_modalLayer) _modalLayer->SetSize(_size);
}

// What is on stage. Both lists change while they are walked: new objects come at the end and begin with the next frame,
// and those that left are empty places until the walk is over.

void UIRoot::Staged(UIObject& object) {
    // The index lets Unstaged find the place without a search. It must be renewed whenever the
    // list closes up.
    object._stageIndex = static_cast<int>(_staged.size());
    _staged.push_back(&object);
}

void UIRoot::Unstaged(UIObject& object) {
    if (object._stageIndex < 0) return;
    _staged[static_cast<size_t>(object._stageIndex)] = nullptr;
    object._stageIndex = -1;
    ++_stagedGone;
    // An object off stage must not keep the focus. It still hears OnFocusOut.
    if (_focus == &object) SetFocus(nullptr);
}

void UIRoot::AdvanceAll(float seconds) {
    // The count is taken once, which leaves out objects staged during the walk. Each place is
    // checked when its turn comes, since an earlier object may have emptied it.
    for (size_t i = 0, count = _staged.size(); i < count; ++i)
        if (_staged[i]) Guarded("moving a UI object", [&] { _staged[i]->Advance(seconds); });
    if (_stagedGone == 0) return;
    std::erase(_staged, nullptr);
    // Closing the gaps shifts what follows: in A, empty, C the last goes from 2 to 1, and Unstaged
    // would empty the wrong place with the old index.
    for (size_t i = 0; i < _staged.size(); ++i) _staged[i]->_stageIndex = static_cast<int>(i);
    _stagedGone = 0;
}

void UIRoot::DrawAll(DrawList& list) {
    SettleLayout();
    DrawIn(list, {});
    DrawBars(list);
}

// Touches

// They cover the scene, whose things must not be touched through them.
static bool IsInBars(const UIRoot& root, Vec2 onRoot) {
    return onRoot.Y < 0 || onRoot.Y > root.Height();
}

// The record of a finger stays after its touch has ended and is used again for the same id. It
// carries the last click, which the test for a double click needs.
UIRoot::Finger* UIRoot::FindFinger(int id) {
    for (const auto& finger : _fingers)
        if (finger->Id == id) return finger.get();
    return nullptr;
}

void UIRoot::SetTouchesLocked(bool locked) {
    _touchesLocked = locked;
    if (!locked) return;
    // Touches under way lose their click for good; unlocking does not give it back.
    for (const auto& finger : _fingers) finger->CanClick = false;
}

void UIRoot::Bubble(const std::vector<Handle<UIObject>>& path, UIEvent& event, Handler handler) {
    for (const auto& object : path) {
        if (event.IsStopped()) return;
        // Places are empty where an object has gone or has already heard the event as a capturer.
        if (!object) continue;
        event.Sender = object;
        Guarded("handling a touch", [&] { ((*object).*handler)(event); });
    }
}

void UIRoot::Feed(const Touch& touch) {
    Finger* finger = FindFinger(touch.Id);
    if (!finger) {
        // A move or an end without a known beginning has no path to go to.
        if (touch.Phase != TouchPhase::Down) return;
        finger = _fingers.emplace_back(std::make_unique<Finger>()).get();
        finger->Id = touch.Id;
    }
    UIEvent event;
    event.Position = _lastTouch = finger->Position = ScreenToRoot(touch.Position);
    event.TouchId = touch.Id;
    event.Time = touch.Time;
    if (touch.Phase == TouchPhase::Down) {
        if (finger->IsDown) End(*finger, event, true);  // its end got lost
        return Begin(*finger, event);
    }
    if (!finger->IsDown) return;
    event.Initiator = finger->Path.empty() ? nullptr : finger->Path.front();
    if (touch.Phase != TouchPhase::Moved) return End(*finger, event, touch.Phase == TouchPhase::Cancelled);
    // Copied, because a handler may capture the touch for another object. That one hears from the
    // next move on.
    std::vector<Handle<UIObject>> captures = finger->Captures;
    for (const auto& object : captures) {
        if (!object || !object->IsOnStage()) continue;
        event.Sender = object;
        Guarded("handling a touch", [&] { object->HandleTouchMove(event); });
    }
}

// Turns the innermost list below the pointer. One that only goes sideways follows the same wheel.
void UIRoot::Feed(const WheelTurn& turn) {
    if (_touchesLocked) return;
    SettleLayout();
    for (const auto& object : PathOf(HitTest(ScreenToRoot(turn.Position)))) {
        const Handle<UIComponent> list = object.As<UIComponent>();
        UIScrollPane* pane = list ? list->Scroll() : nullptr;
        // A pane that cannot move leaves the wheel to the next one further out.
        if (!pane || !pane->Scrolls() || !pane->IsDraggable()) continue;
        // Without a range in height both directions are added up: a turn of (0, 1) becomes (1, 0).
        const Vec2 steps = pane->Range().Y > 0 ? turn.Steps : Vec2{turn.Steps.X + turn.Steps.Y, 0};
        // Counted from the target and not from the present position, so that quick turns add up.
        return pane->SetPosition(pane->Target() + steps * pane->Step(), true);
    }
}

void UIRoot::Begin(Finger& finger, UIEvent& event) {
    finger.IsDown = true;
    finger.Start = event.Position;
    finger.CanClick = !_touchesLocked;
    finger.Captures.clear();
    finger.Dragger = {};
    finger.Path.clear();
    // Stays true when touches are locked, so a question by touch id still says that the toolkit
    // has this touch.
    finger.IsOver = true;
    if (_touchesLocked) return;
    SettleLayout();
    Handle<UIObject> target = ObjectAt(event.Position);
    finger.IsOver = target || IsInBars(*this, event.Position);
    finger.StartFrame = Frame::Number();
    // A touch that hits nothing goes to the root, whose handlers thus hear of it too.
    finger.Path = PathOf(target ? target : Handle<UIObject>(this));
    std::vector<Handle<UIObject>> path = finger.Path;
    event.Initiator = _touchTarget = target;
    // Pop-ups close before the handlers run, but the path was taken earlier and still begins at
    // what the player touched.
    ClosePopupsOutside(path);
    auto taker = std::ranges::find_if(path, [](const auto& object) { return object && object->TakesFocus(); });
    // Touching anything outside a taker of the focus clears it.
    SetFocus(taker == path.end() ? nullptr : *taker);
    Bubble(path, event, &UIObject::HandleTouchBegin);
}

void UIRoot::End(Finger& finger, UIEvent& event, bool isCancelled) {
    finger.IsDown = false;
    // Settled before the handlers of the end run, as they may move or remove what lies under the
    // finger.
    Handle<UIObject> clicked = isCancelled || !finger.CanClick ? nullptr : ClickedAt(finger, event.Position);
    _touchTarget = event.Initiator;
    std::vector<Handle<UIObject>> path = std::move(finger.Path), captures = std::move(finger.Captures);
    finger.Path.clear();
    finger.Captures.clear();
    for (const auto& object : captures) {
        if (!object) continue;
        event.Sender = object;
        Guarded("handling a touch", [&] { object->HandleTouchEnd(event); });
        // A capturer has heard the end by now; its place is emptied so that bubbling does not tell
        // it again.
        std::ranges::replace(path, object, Handle<UIObject>());
    }
    UIEvent bubbling = event;
    Bubble(path, bubbling, &UIObject::HandleTouchEnd);

    // A listener of the end may have taken the object away or locked the touches.
    if (!clicked || !clicked->IsOnStage() || !finger.CanClick) return;
    UIEvent click;
    click.Initiator = _touchTarget = clicked;
    click.Position = event.Position;
    click.TouchId = event.TouchId;
    click.Time = event.Time;
    // The same object must be meant by life and not by address, with the second click near in time
    // and place.
    click.IsDoubleClick = finger.LastClicked == clicked.Life() &&
                          event.Time - finger.LastClickTime < DoubleClickSeconds &&
                          (event.Position - finger.LastClickPosition).Length() < DoubleClickReach;
    finger.LastClicked = click.IsDoubleClick ? LifeId() : clicked.Life();  // a third quick click begins a new pair
    finger.LastClickTime = event.Time;
    finger.LastClickPosition = event.Position;
    Bubble(PathOf(clicked), click, &UIObject::HandleClick);
}

// The innermost object that the touch began and ended on. Both ends must mean the same to the player: slipping from a
// button onto its window is no click of the window.
Handle<UIObject> UIRoot::ClickedAt(const Finger& finger, Vec2 position) {
    SettleLayout();
    Handle<UIObject> under = ObjectAt(position);
    std::vector<Handle<UIObject>> path = PathOf(under ? under : Handle<UIObject>(this));
    if (ClickTakerIn(path) != ClickTakerIn(finger.Path)) return nullptr;
    // Pressed on a button's label and released on its icon, the icon is not in the first path but
    // the button is, so the button is clicked.
    for (const auto& object : path)
        if (std::ranges::find(finger.Path, object) != finger.Path.end()) return object;
    return nullptr;
}

// Acts like a click in the middle of the object, but without a touch: no beginning or end is sent,
// and locked touches do not stop it.
void UIRoot::Click(UIObject& object) {
    UIEvent event;
    event.Initiator = &object;
    event.Position = object.ToRoot(object.Size() / 2);
    Bubble(PathOf(&object), event, &UIObject::HandleClick);
}

Handle<UIObject> UIRoot::ObjectAt(Vec2 onRoot) {
    Handle<UIObject> hit = HitTest(onRoot);
    auto buttonOf = [](Handle<UIObject> object) {
        while (object && !object.As<UIButton>()) object = object->Host();
        return object;
    };
    Handle<UIObject> taker = ClickTakerIn(PathOf(hit));
    // A hit on something that takes the focus, or on a click taker narrower than half the root, is
    // meant as it is. Elsewhere a button close by may be the real aim.
    if ((hit && hit->TakesFocus()) || (taker && taker->Width() < Width() / 2)) return hit;
    const float reach = FingerSize() / 2;
    constexpr Vec2 ways[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-0.7f, -0.7f}, {0.7f, -0.7f}, {-0.7f, 0.7f}, {0.7f, 0.7f}};
    // Looks in eight directions on growing rings. With a finger size of 80 the reach is 40 and the
    // rings lie at 8, 16 and 24, the diagonals at nearly the same distance.
    for (float away : {0.2f, 0.4f, 0.6f}) {
        Handle<UIObject> nearest;
        float distance = reach;
        for (Vec2 way : ways) {
            Handle<UIObject> button = buttonOf(HitTest(onRoot + way * away * reach));
            if (!button || button->Covers(button->FromRoot(onRoot))) continue;  // there, something lies over it
            Vec2 off = onRoot - button->ToRoot(button->Size() / 2);
            // The middle of the button must lie within reach on both axes, so large buttons hardly
            // profit. The bound shrinks with every find, which leaves the nearest one.
            if (std::max(std::abs(off.X), std::abs(off.Y)) > distance) continue;
            distance = std::max(std::abs(off.X), std::abs(off.Y));
            nearest = button;
        }
        if (nearest) return nearest;
    }
    return hit;
}

Handle<UIObject> UIRoot::TouchTarget() const {
    return _touchTarget;
}

bool UIRoot::IsOverToolkit(int touchId) const {
    const Finger* finger = FindFinger(touchId);
    return finger && finger->IsOver;
}

bool UIRoot::IsOverToolkit(Vec2 pixel) {
    // What a touch of this frame hit may have closed since; the scene behind it must not get that touch as well.
    Vec2 place = ScreenToRoot(pixel);
    // Both places come from the same conversion, so the same pixel gives an exact match.
    for (const auto& finger : _fingers)
        if (finger->IsOver && finger->StartFrame == Frame::Number() && finger->Start == place) return true;
    SettleLayout();
    return IsInBars(*this, place) || ObjectAt(place);
}

void UIRoot::Capture(int touchId, UIObject& object) {
    Finger* finger = FindFinger(touchId);
    if (!finger || !finger->IsDown) return;
    Handle<UIObject> capturer = &object;
    if (std::ranges::find(finger->Captures, capturer) == finger->Captures.end()) finger->Captures.push_back(capturer);
}

void UIRoot::CancelClick(int touchId) {
    if (Finger* finger = FindFinger(touchId)) finger->CanClick = false;
}

bool UIRoot::ClaimDrag(int touchId, const UIObject& claimer) {
    Finger* finger = FindFinger(touchId);
    if (!finger) return false;
    // The first to claim wins and gets true again on later calls. Another one has a chance when
    // the winner is gone or a new touch begins.
    if (!finger->Dragger.IsAlive()) finger->Dragger = claimer;
    return finger->Dragger == LifeId(claimer);
}

void UIRoot::SetFocus(Handle<UIObject> object) {
    if (_focus == object) return;
    UIEvent event;
    // Exchanged before the handlers are called, so they already see the new focus.
    Handle<UIObject> old = std::exchange(_focus, object);
    if (old) {
        event.Initiator = event.Sender = old;
        Guarded("losing the focus", [&] { old->OnFocusOut(event); });
    }
    // OnFocusOut may have moved the focus elsewhere; then this object must not be told that it has
    // it.
    if (!object || _focus != object) return;
    event.Initiator = event.Sender = object;
    Guarded("taking the focus", [&] { object->OnFocusIn(event); });
}

// Windows

void UIRoot::ShowWindow(UIWindow& window) {
    if (window._parent == this) return window.BringToFront();
    Handle<UIWindow> shown = &window;
    Add(shown);
    ArrangeModalLayer();
    if (shown && shown->IsOnStage()) shown->DoShowAnimation();
}

void UIRoot::HideWindow(UIWindow& window) {
    window.Hide();
}

Handle<UIWindow> UIRoot::TopWindow() const {
    // Later children lie above earlier ones, so the search runs from the end.
    for (size_t i = _children.size(); i-- > 0;)
        if (auto* window = dynamic_cast<UIWindow*>(_children[i])) return window;
    return nullptr;
}

bool UIRoot::HasModalWindow() const {
    return std::ranges::any_of(_children, [](UIObject* child) {
        auto* window = dynamic_cast<UIWindow*>(child);
        return window && window->IsModal();
    });
}

void UIRoot::HideAllWindows() {
    for (const auto& child : Children())
        if (auto window = child.As<UIWindow>()) window->Hide();
}

void UIRoot::HideAllButModal() {
    for (const auto& child : Children())
        if (auto window = child.As<UIWindow>(); window && !window->IsModal()) window->Hide();
}

Handle<UIGraph> UIRoot::ModalLayer() {
    if (!_modalLayer) {
        auto* layer = new UIGraph;
        _modalLayer = layer;
        layer->SetName("ModalLayer");
        layer->SetSize(_size);
        layer->DrawRect(0, Transparent, _modalTint);
    }
    return _modalLayer;
}

void UIRoot::SetModalTint(Color tint) {
    _modalTint = tint;
    ModalLayer()->DrawRect(0, Transparent, tint);
}

void UIRoot::ArrangeModalLayer() {
    UIGraph& layer = *ModalLayer();
    int layerIndex = IndexOf(layer);
    for (size_t i = _children.size(); i-- > 0;) {
        auto* window = dynamic_cast<UIWindow*>(_children[i]);
        if (!window || !window->IsModal()) continue;
        int index = static_cast<int>(i);
        if (layerIndex < 0)
            Insert(&layer, index);
        else
            MoveTo(layer, layerIndex < index ? index - 1 : index);
        return;
    }
    // Without a modal window the layer leaves the stage but is kept for the next one.
    if (layerIndex >= 0) TakeOut(layer);
}

void UIRoot::ShowWaiting() {
    if (!_waiting && !_waitingUrl.empty()) _waiting = UIPackage::Create(_waitingUrl);
    if (!_waiting) return;
    _waiting->SetSize(_size);
    // Repeated calls do no harm, since the same relation counts once.
    _waiting->Relations().Add(this, UIRelation::Size);
    Add(_waiting);
    MoveToTop(*_waiting);
}

void UIRoot::HideWaiting() {
    if (_waiting) _waiting->RemoveFromParent();
}

// Pop-ups

void UIRoot::ShowPopup(UIObject& popup, Handle<UIObject> target) {
    Handle<UIObject> shown = &popup;
    // A pop-up that is shown again moves to the end of the list, which counts as the top.
    std::erase(_popups, shown);
    _popups.push_back(shown);
    Add(shown);
    if (!shown) return;
    Vec2 size = popup.Size(), place = _lastTouch;
    if (target) {
        Rect beside = target->ToRoot(Rect{0, 0, target->Width(), target->Height()});
        // Below is also chosen when there is no room above. In a root 1000 high, a target from 800
        // to 860 and a pop-up of 300 give 1160 below, so it goes to 500.
        bool fitsBelow = beside.Bottom() + size.Y <= _size.Y || beside.Y < size.Y;
        place = {beside.X, fitsBelow ? beside.Bottom() : beside.Y - size.Y};
    }
    // The inner maximum keeps the upper bound from falling under 0 when the pop-up is larger than
    // the root; it then starts at the edge.
    popup.SetCorner({std::clamp(place.X, 0.0f, std::max(0.0f, _size.X - size.X)),
                     std::clamp(place.Y, 0.0f, std::max(0.0f, _size.Y - size.Y))});
}

void UIRoot::HidePopup(UIObject& popup) {
    Handle<UIObject> closed = &popup;
    // Taken off the list first, so that a nested call for the same pop-up ends here and
    // OnPopupClosed is not repeated.
    if (std::erase(_popups, closed) == 0) return;
    if (popup._parent == this) TakeOut(popup);
    OnPopupClosed(closed);
}

void UIRoot::HideAllPopups() {
    while (!_popups.empty()) {
        if (_popups.back())
            HidePopup(*_popups.back());
        else
            _popups.pop_back();
    }
}

// Pop-ups above the touched one close too: a menu's open submenu goes when the menu is touched.
void UIRoot::ClosePopupsOutside(const std::vector<Handle<UIObject>>& path) {
    std::erase_if(_popups, [](const auto& popup) { return !popup || !popup->IsOnStage(); });
    while (!_popups.empty()) {
        Handle<UIObject> top = _popups.back();
        // Goes from the top down and stops at the first pop-up that holds the touch, so those
        // beneath it stay open.
        if (top && std::ranges::find(path, top) != path.end()) return;
        if (top)
            HidePopup(*top);
        else
            _popups.pop_back();
    }
}

}  // namespace Engine
