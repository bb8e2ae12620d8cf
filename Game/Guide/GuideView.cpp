/*
 * Shows a lesson of the tutorial in a window over the game, step after step, and reports how each
 * step ended. JumpGuide starts Play, whose loop arms _answer, starts ShowStep through BeginStep
 * and then waits; touches, signals, timers and failures end the step through Answer. ShowStep
 * builds a step in a fixed order: waiting, mask, preparations, words, holes, touch pads, hand.
 * While a step waits, Advance lays everything out again in each frame. After an answer Play clears
 * the screen with Reset, carries out the kept touch and asks GuideManager for the next step.
 */
#include "Game/Guide/GuideView.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Guide/GuideDialogCom.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/GuideTargets.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

UI_CLASS(GuideView);

namespace {

Vec2 PairOf(const std::vector<float>& values) {
    return values.size() < 2 ? Vec2() : Vec2{values[0], values[1]};
}

bool EndsBySignal(const GuideEntry& step) {
    return step.ActionType == GuideActionType::PressButton;
}

bool LeavesFree(const GuideEntry& step) {
    return step.ActionType == GuideActionType::ClickButton && step.CanClickMask &&
           step.MaskColor == MaskColor::Transparent;
}

bool IsOnScene(const HighLight& light) {
    return light.GUIType != GUIType::Toolkit;
}

}  // namespace

void GuideView::BindExtensions() {
    UIPackage::Bind<GuideDialogCom>("ui://GuidePackage/DialogueComp");
}

Task<> GuideView::Initialize() {
    _maskLayer = Content()->Need<UIComponent>("MaskLayer");
    _mask = _maskLayer->Need<UIGraph>("mask");
    _holesShape = _maskLayer->Need<UIGraph>("circle");
    _touchPad = Content()->Need<UIGraph>("TouchPad");
    _spareTouchPad = Content()->Need<UIGraph>("SpareTouchPad");
    _dialogue = Content()->Need<GuideDialogCom>("DialogueComp");
    _btnSkip = Content()->Need("BtnSkip");
    _handHolder = Content()->Need<UIGraph>("HandHolder");
    _maskLayer->SetTouchable(false);
    for (int i : {1, 2}) _circleRoots.push_back(Content()->Need<UIGraph>("CircleRoot" + std::to_string(i)));
    _btnSkip->OnClick.Add(this, &GuideView::SkipGuide);
    _touchPad->OnClick.Add(this, &GuideView::OnPadClicked);
    _spareTouchPad->OnClick.Add(*this, [this] {
        PlaySound(SoundEffect::ClickButton);
        Answer(Ending::MaskTouched);
    });
    Messages().RegisterMessage(MessageKey::Guide_TriggerComplete, this, &GuideView::OnTriggerComplete);
    // A kitchen that is lost between two steps has nothing to teach any more.
    Messages().RegisterMessage(MessageKey::LevelManager_GameSettlementFail, LifeId(*this),
                               [this](LevelResult, const Callback&) { Answer(Ending::Failed); });
    Reset();
    Content()->SetTouchable(false);  // until it has a lesson to show
    if (auto hand = co_await UIHolder::Put("Assets/Game/Guide/Hand.txt", _handHolder)) _hand = hand->Get<Animator>();
    for (const auto& root : _circleRoots) co_await UIHolder::Put("Assets/Game/Guide/Circle.txt", root);
}

void GuideView::OnDispose() {
    PauseLevel(false);
    Messages().RemoveMessage(this);
    // A waiting answer means that Play is still inside a step. After a regular end Answer has
    // emptied it, and the manager isn't told a second time.
    if (_answer) Guides().Forget();  // the scene has changed under it
    Window::OnDispose();
}

// From the first step to the last

void GuideView::JumpGuide(const GuideEntry& guideEntry, Callback callback, GuidePointer at) {
    if (!LeavesFree(guideEntry)) _hold = std::make_unique<TouchHold>();
    Play(&guideEntry, std::move(callback), std::move(at)).Detach();
}

Task<> GuideView::Play(const GuideEntry* step, Callback callback, GuidePointer at) {
    int trigger = Guides().CurGuideTriggerId();
    Ending ending = Ending::Failed;
    while (step) {
        TaskSource<Ending> answer;
        // Armed before BeginStep, because a step may answer before it first waits, and Answer does
        // nothing while _answer is empty.
        _answer = answer;
        _step = std::make_unique<Object>();
        BeginStep(*step, at).Detach();
        // Catches a skip that came between two steps, when no answer was waited for.
        if (_isSkipped) Answer(Ending::Skipped);
        ending = co_await std::move(answer).GetTask();
        _step.reset();
        _hold.reset();
        // Taken out here because Reset leaves it alone; the next step must not inherit it.
        auto touch = std::exchange(_touchTarget, {});
        if (step->Id == trigger && at && !_holes.empty()) {
            const Rect place = _holes[0].Data.Place();  // of a guest it is the heart beside him
            // Widened by its height on both sides: X 400, width 120 and height 100 become X 300
            // and width 320. It is kept for the later steps, whose words shall not cover it
            // either.
            _about = {place.X - place.Height, place.Y, place.Width + 2 * place.Height, place.Height};
        }
        Reset();
        PauseLevel(false);
        // The touch comes first: what it sets off must find the lesson still running, and wait.
        if (ending == Ending::Touched && touch && !touch()) ending = Ending::Skipped;
        // Touched and MaskTouched lead to the next step. Left and Skipped end the lesson but
        // complete the step, Skipped with the flag set. Failed makes the manager forget the step,
        // and then SetSeen and the dialogue trigger below are left out too.
        bool goesOn = ending == Ending::Touched || ending == Ending::MaskTouched;
        const GuideEntry* next = goesOn ? Guides().GetNextGuide() : nullptr;
        ending == Ending::Failed ? Guides().Forget() : Guides().Complete(ending == Ending::Skipped);
        if (next) Guides().ShowNext(*next);
        step = next;
        // An object that a signal named during this step is what the next one points at. Without a
        // signal the pointer is empty and the step's paths decide.
        at = std::exchange(_signalled, {});
    }
    if (ending != Ending::Failed) Guides().SetSeen(trigger);
    if (callback) callback();
    Messages().DispatchMessage(MessageKey::Main_CameraMove, true);
    Messages().RemoveMessage(this);
    CloseImmediately();
    if (ending != Ending::Failed)
        DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::GuideComplete>(trigger);
    Messages().DispatchMessage(MessageKey::Guide_Close);
}

// A lesson that can't be shown must not keep the player from the game.
Task<> GuideView::BeginStep(const GuideEntry& step, GuidePointer at) {
    try {
        co_await ShowStep(step, at);
    } catch (...) {
        LogError("showing step " + std::to_string(step.Id) + " of the tutorial", std::current_exception());
        // BeginStep runs detached, so without this answer Play would go on waiting for the broken
        // step.
        Answer(Ending::Failed);
    }
}

Task<> GuideView::ShowStep(const GuideEntry& step, GuidePointer at) {
    co_await EndsWith(LifeId(*_step));
    Content()->SetTouchable(true);
    _isFree = LeavesFree(step);
    Content()->SetOpaque(!_isFree);
    Fingers::Down().Add(*_step, [this](Finger& finger) { OnPressed(UIRoot::Get().ScreenToRoot(finger.Position())); });
    Fingers::Up().Add(*_step, [this] {
        if (_isElsewhere) Answer(Ending::Left);  // now that his touch has arrived there
    });
    Messages().DispatchMessage(MessageKey::Main_CameraMove, false);
    OfferSkipping(step);
    if (step.WaitTime > 0) co_await Seconds(step.WaitTime);
    if (step.TriggerType == TriggerGuideType::EnterHome) {
        at = step.HighLights.empty() ? nullptr : SceneObject::FindActive(step.HighLights[0].TargetPath);
        if (!at) {
            Log::Warn(Format("Step {0} of the tutorial finds nothing to show in the home", step.Id));
            co_return Answer(Ending::Failed);
        }
        TaskSource<> arrived;
        Messages().DispatchMessage(MessageKey::Decoration_MoveCameraToTarget, at.Object, [arrived] { arrived.Set(); });
        co_await std::move(arrived).GetTask();
    }

    _btnSkip->SetVisible(false);
    bool isDark = step.MaskColor == MaskColor::Black;
    _mask->SetAlpha(isDark ? 0.7f : 0);
    _mask->SetVisible(true);
    _btnSkip.As<UIComponent>()->SelectPage("state", isDark ? "alpha" : "opacity");
    Guides().GiveGifts(step);
    if (Guides().HasUsedUp(step)) co_return Answer(Ending::MaskTouched);
    for (const GuidePreparation* rule : GuideRules<GuidePreparation>(step.Id)) co_await rule->Prepare(step);
    // He has closed the window before the lesson about it came.
    if (step.TriggerType == TriggerGuideType::FirstInPanel && GuideTargets::MissesWindow(step))
        co_return Answer(Ending::Failed);
    // Comes after the preparations, which may need a running level, as when guests take their
    // seats.
    if (step.NeedPauseGame) PauseLevel(true);
    if (step.Dialogue.HaveDialogue) {
        co_await PrepareDialogue(step);
        _dialogue->SetVisible(true);
    }
    // Words first, then holes: PlaceDialogue needs the size of the one and the targets of the
    // other to keep them apart.
    FindHoles(step, at);
    if (_dialogue->IsVisible()) PlaceDialogue(step.Dialogue.BubblePos);
    if (const auto* rule = FindGuideRule<GuideDeed>(step.Id); rule && !_touchTarget)
        _touchTarget = [rule] {
            rule->Do();
            return true;
        };
    // He has closed the window meanwhile: nobody is kept in the dark for what isn't there.
    if (_holes.empty() && (_isFree || !step.HighLights.empty()))
        co_return Answer(_isFree ? Ending::Left : Ending::Failed);
    // No holes at this point means a step without lights, such as plain words, and it gets the
    // shorter wait. Presses during the wait are remembered by OnPressed.
    co_await Milliseconds(_holes.empty() ? 100 : 300);
    if (!_holes.empty()) OpenHoles();
    WaitForTouch(step);  // who knows what to do needs no hand
    // WaitForTouch has placed the touch pad, against which the remembered press is compared, so it
    // must come first.
    if (IsDoneAlready(step)) co_return Answer(Ending::Touched);
    OfferSkipping(step);
    _hold.reset();
    co_await Milliseconds(300);
    ShowHand();
}

void GuideView::OfferSkipping(const GuideEntry& step) {
    _btnSkip->SetVisible(step.CanSkip && !step.IsForced());
    ArrangeSkipping();
}

// What stands still for another reason isn't the lesson's to let go on: the level may have been lost.
void GuideView::PauseLevel(bool pause) {
    Handle<LevelManager> level = LevelManager::Instance();
    // _isPaused remembers whether the pause is the lesson's own. If the level stands still
    // already, the request to pause leaves it false, and the later PauseLevel(false) finds nothing
    // to undo.
    if (!level || _isPaused == pause || (pause && !level->IsRunning())) return;
    _isPaused = pause;
    level->ChangeStatus(pause ? LevelStatus::Paused : LevelStatus::Running);
}

REGISTER(KeepsSounding{[] {
    if (!Guides().IsInGuide()) return false;
    auto lesson = Windows().FindUIView<GuideView>();
    return lesson && lesson->HoldsLevel();
}});

std::string GuideView::WordsOf(const GuideEntry& step) {
    const std::string& key = step.Dialogue.TextId;
    const auto* rule = FindGuideRule<GuideText>(step.Id);
    return rule ? rule->Write(step.Id, key) : StringUtils::GetLocalizedString(key);
}

Task<> GuideView::PrepareDialogue(const GuideEntry& step) {
    co_await _dialogue->Initialize(step.Dialogue.RolePosType == 0, step.Dialogue.RoleName, WordsOf(step));
}

void GuideView::PassDialog() {
    _dialogue->SetVisible(false);
}

// Holes

void GuideView::FindHoles(const GuideEntry& step, const GuidePointer& at) {
    // A pointer that was handed over goes before the path if it is of the light's kind. A light
    // whose target isn't found leaves no hole; if that leaves none at all, ShowStep ends the step.
    for (const HighLight& light : step.HighLights) {
        GuidePointer target = at;
        if (!at && light.TargetPath.empty()) continue;
        if (!IsOnScene(light)) {
            if (!at.Part) target = GuideTargets::Find(step, light);
        } else if (!at.Object) {
            target = SceneObject::FindActive(light.TargetPath);
            if (!target) Log::Error("目标地址错误:" + light.TargetPath);
        }
        if (!target) continue;
        _holes.push_back({&light, target, {}, {}, {}});
        if (light.TriggerClick) ListenFor(step, _holes.back());
    }
}

void GuideView::ListenFor(const GuideEntry& step, const Hole& hole) {
    if (IsOnScene(*hole.Light)) {
        // Copies the target, because Play runs this after Reset has cleared _holes. False means
        // that the target is gone, and Play then ends the lesson as skipped.
        _touchTarget = [target = hole.Target.Object, kind = hole.Light->GUIType, &step] {
            for (const GuideTouch& rule : Registered<GuideTouch>::All())
                if (rule.Kind == kind && target) rule.Touch(target, step);
            return static_cast<bool>(target);
        };
        return;
    }
    _touchPad->Data = hole.Target.Part->Data;  // the name of its sound
    _touchTarget = [target = hole.Target.Part] {
        bool isThere = target && !target->IsDisposed();
        if (isThere) target->FireClick();
        return isThere;
    };
}

void GuideView::OpenHoles() {
    size_t circles = 0;
    for (Hole& hole : _holes) {
        bool isRound = hole.Light->MaskType == MaskType::Circle;
        hole.Frame = UIPackage::Create<UIComponent>(isRound ? "ui://GuidePackage/ellipse" : "ui://GuidePackage/rect");
        if (hole.Frame) Content()->Insert(hole.Frame, 1);
        if (hole.Light->WhiteCircle != 1) continue;
        // There are two roots. A third circle gets index min(2, 1) = 1 and shares the second root.
        hole.Circle = _circleRoots[std::min(circles++, _circleRoots.size() - 1)];
        hole.Circle->SetVisible(true);
        if (auto holder = hole.Circle->Content().As<UIHolder>(); holder && holder->Target())
            if (auto clips = holder->Target()->Get<ClipPlayer>()) clips->Play("Show");
    }
    _holesShape->SetVisible(true);
    Arrange();
}

void GuideView::ShowHand() {
    // There is one hand: with several lights that want it, the last decides its kind here and its
    // place in Arrange.
    for (const Hole& hole : _holes) {
        if (hole.Light->HandType == HandType::None) continue;
        _handHolder->SetVisible(true);
        if (_hand) _hand->SetInteger("HandType", static_cast<int>(hole.Light->HandType));
    }
    Arrange();
}

// Where everything lies. It is looked up in every frame: windows slide in, cameras glide, and a phone is turned or
// unfolded while somebody reads.

void GuideView::Advance(float seconds) {
    Window::Advance(seconds);
    if (_answer) Arrange();
}

HighLightMaskData GuideView::Locate(const Hole& hole) const {
    const HighLight& light = *hole.Light;
    // The size comes from the settings, not from the thing itself. With the middle at (500, 300),
    // a size of 200 by 100 and a shift of (0, 10) the corner is (400, 260), and the hand's shift
    // counts from that corner.
    Vec2 size = PairOf(light.HighLightSize), middle;
    if (IsOnScene(light)) {
        Vec3 place = hole.Target.Object->Position();
        middle = UIRoot::Get().FromScene({place.X, place.Y});
        size = size / Windows().GetScaling();
    } else {
        middle = hole.Target.Part->ToRoot(hole.Target.Part->Size() / 2);
    }
    Vec2 corner = Content()->FromRoot(middle) - size / 2 + PairOf(light.HighLightFixPos);
    return {corner,
            size,
            light.MaskType,
            light.TriggerClick,
            light.WhiteCircle,
            light.HandType,
            corner + PairOf(light.HandFixPos)};
}

void GuideView::Arrange() {
    std::vector<UIGraph::Part> parts;
    bool hasMoved = false;
    for (Hole& hole : _holes) {
        bool isThere = hole.Target.Object || (hole.Target.Part && !hole.Target.Part->IsDisposed());
        HighLightMaskData now = isThere ? Locate(hole) : hole.Data;  // gone: the step ends by its touch
        hasMoved |= now.Pos != hole.Data.Pos || now.Size != hole.Data.Size;
        hole.Data = now;
        if (!hole.Frame) continue;
        parts.push_back({now.MaskType == MaskType::Circle ? UIGraph::Part::Form::Ellipse : UIGraph::Part::Form::Rect,
                         now.Place(),
                         {40, 40, 40, 40}});
        hole.Frame->SetPosition(now.Pos);
        hole.Frame->SetSize(now.Size);
        if (hole.Circle) hole.Circle->SetPosition(now.Pos + now.Size / 2);
        if (now.HandType == HandType::None) continue;
        _handHolder->SetPosition(now.HandFixPos);
        _handHolder->SetSize(now.Size);
    }
    // Arrange runs in every frame, so the shape is drawn again only after a change. The test for
    // an empty shape is for the first drawing, when the places may be known from earlier frames
    // and nothing has moved since.
    if (!parts.empty() && (hasMoved || _holesShape->IsEmpty())) _holesShape->DrawParts(std::move(parts));
    if (_dialogue->IsVisible()) ArrangeDialogue();
    if (_btnSkip->IsVisible()) ArrangeSkipping();
    ArrangePads();
}

void GuideView::ArrangeDialogue() {
    Vec2 room = Content()->Size(), size = _dialogue->Size();
    // In a room of 1920 by 1080 a dialogue of 800 by 300 has right = 870 and bottom = 650. A
    // _bubblePos outside 0 to 6 falls back to place 4.
    float right = room.X - size.X - 250, bottom = room.Y - size.Y - 130;
    constexpr float Left = 180, Top = 300;
    const float middle = (room.X - size.X) / 2;
    const Vec2 places[] = {{Left, bottom},
                           {right, bottom},
                           {Left, Top},
                           {right, Top},
                           {middle, room.Y / 2},
                           {room.X - size.X - 30, 62},
                           {middle, room.Y - size.Y - 50}};
    _dialogue->SetPosition(places[_bubblePos >= 0 && _bubblePos < std::ssize(places) ? _bubblePos : 4]);
}

bool GuideView::HidesWords(Rect place) const {
    return std::ranges::any_of(std::initializer_list<const char*>{"Bubble", "DialogueRole"}, [&](const char* name) {
        // Bubble and speaker count, not the whole component around them. Their positions are
        // relative to the dialogue, so its own is added. A hidden dialogue covers nothing.
        const Handle<UIObject> part = _dialogue->Need(name);
        const Vec2 corner = _dialogue->Position() + part->Position();
        return _dialogue->IsVisible() && place.Overlaps({corner.X, corner.Y, part->Width(), part->Height()});
    });
}

// Where the lesson wants it, unless the speaker would stand before the very thing that is spoken of.
void GuideView::PlaceDialogue(int wanted) {
    // Moves the dialogue to try a place, since HidesWords reads its real position. The holes are
    // measured with Locate because their Data is still empty right after FindHoles.
    auto isFree = [this](int place) {
        _bubblePos = place;
        ArrangeDialogue();
        return !HidesWords(_about) &&
               std::ranges::none_of(_holes, [this](const Hole& hole) { return HidesWords(Locate(hole).Place()); });
    };
    const int places[] = {wanted, 3, 2, 1, 0};
    // The search stops at the first free place and leaves _bubblePos there. If none is free, the
    // last trial has left 0 behind, and the wanted place is put back.
    if (std::ranges::none_of(places, isFree)) _bubblePos = wanted;
    ArrangeDialogue();
}

// Below the middle, or wherever it hides neither words nor what they are about.
void GuideView::ArrangeSkipping() {
    constexpr float Edge = 50;
    const Vec2 room = Content()->Size(), size = _btnSkip->Size();
    // A button of 200 by 80 in a room of 1920 by 1080 gives middle 860, right 1670 and bottom 950.
    // If all four places are taken, the first is used.
    const float right = room.X - size.X - Edge, bottom = room.Y - size.Y - Edge, middle = (room.X - size.X) / 2;
    auto isFree = [&](Vec2 at) {
        const Rect place{at.X, at.Y, size.X, size.Y};
        return !HidesWords(place) &&
               std::ranges::none_of(_holes, [&](const Hole& hole) { return place.Overlaps(hole.Data.Place()); });
    };
    const Vec2 places[] = {{middle, bottom}, {right, bottom}, {Edge, bottom}, {middle, Edge}};
    auto free = std::ranges::find_if(places, isFree);
    _btnSkip->SetPosition(free == std::end(places) ? places[0] : *free);
}

void GuideView::ArrangePads() {
    auto put = [](const Handle<UIGraph>& pad, Vec2 position, Vec2 size) {
        pad->SetPosition(position);
        pad->SetSize(size);
    };
    const Vec2 room = Content()->Size();
    put(_spareTouchPad, {}, room);
    if (_isPadOverAll) return put(_touchPad, {}, room);
    // Without a hole to click, the place stays empty and counts as out of reach. So does a target
    // beyond the edge, say at X 2000 in a room 1920 wide. The spare pad then takes the touch and
    // answers MaskTouched, with which Play goes on without clicking the target.
    auto target = std::ranges::find_if(_holes, [](const Hole& hole) { return hole.Light->TriggerClick; });
    Rect place;
    if (target != _holes.end()) place = target->Data.Place();
    put(_touchPad, place.Position(), {place.Width, place.Height});
    // Where the thing that it waits for can't be touched, a touch anywhere leads on.
    bool isReachable = _touchPad->IsVisible() && place.Overlaps({0, 0, room.X, room.Y});
    _spareTouchPad->SetVisible(_isWaitingForButton && !_isFree && (_canTouchMask || !isReachable));
}

// How the step ends

// Quick fingers come before holes and hand do.
void GuideView::OnPressed(Vec2 place) {
    // Until the step is ready the latest press is kept for IsDoneAlready. Afterwards a free step
    // notes whether the finger went down beside the touch pad, and ends when it is lifted.
    if (!_isReady) _press = {place, Clock::UnscaledTime()};
    _isElsewhere = _isReady && _isFree && UIRoot::Get().ObjectAt(place) != _touchPad;
}

bool GuideView::IsDoneAlready(const GuideEntry& step) {
    constexpr double Fresh = 0.6;
    _isReady = true;
    const Rect target{_touchPad->X(), _touchPad->Y(), _touchPad->Width(), _touchPad->Height()};
    if (step.ActionType != GuideActionType::ClickButton || !_touchTarget || _press.Time < 0 ||
        !target.Contains(Content()->FromRoot(_press.Place)))
        return false;
    if (_isFree) _touchTarget = {};  // that touch has reached it
    // A press at 10.0 s still counts at 10.5 s, but no longer at 10.7 s. In a free step its age
    // doesn't matter, and with the target cleared Play won't click the thing a second time.
    return _isFree || Clock::UnscaledTime() - _press.Time < Fresh;
}

void GuideView::WaitForTouch(const GuideEntry& step) {
    if (EndsBySignal(step)) return Content()->SetTouchable(false);  // the finger must reach the thing itself
    switch (step.ActionType) {
        case GuideActionType::Dialogue:
        case GuideActionType::ClickMask:
            _isPadOverAll = true;
            _touchPad->SetVisible(true);
            break;
        case GuideActionType::ClickButton:
        case GuideActionType::DoubleClickButton: {
            _isWaitingForButton = true;
            _canTouchMask = step.CanClickMask;
            _touchPad->SetVisible(static_cast<bool>(_touchTarget));
            _needsDoubleClick = step.ActionType == GuideActionType::DoubleClickButton;
            break;
        }
        case GuideActionType::DelayAutoClose: EndAfter(CookingSeconds(step)).Detach(); break;
        case GuideActionType::PressButton: break;
    }
    ArrangePads();
}

// Less than nothing: it ends by something else.
float GuideView::CookingSeconds(const GuideEntry& step) const {
    // Kind 0 gives the seconds themselves, 1 the cooking time of a device and 2 half of it. A
    // cooking time of 5.8 s becomes 6 s; a boost of 50 makes it 6 / 1.5 = 4 s, and kind 2 then 2
    // s. A boost of 100 or more, no level or no device gives 0, which ends the step at once.
    auto kind = static_cast<int>(step.WaitTimeTypeForAutoClose);
    if (kind == 0) return static_cast<float>(ReadDouble(step.WaitTimeParametersForAutoClose).value_or(0));
    if (kind != 1 && kind != 2) return -1;
    Handle<LevelManager> level = LevelManager::Instance();
    int device = ReadInt(step.WaitTimeParametersForAutoClose).value_or(0);
    if (!level || !device) return 0;
    float seconds = Config<DeviceConfig>().GetCookTime(device, level->GetEntityLevel(device)) + 0.2f, boost = 0;
    if (level->LevelInfo()->LevelBuffs.CheckBuffEnable(EffectType::FlashPot, boost)) {
        if (boost >= 100) return 0;
        seconds /= 1 + boost / 100;
    }
    return kind == 2 ? seconds / 2 : seconds;
}

Task<> GuideView::EndAfter(float seconds) {
    co_await EndsWith(LifeId(*_step));
    if (seconds < 0) co_return;
    if (seconds > 0) co_await Seconds(seconds);
    Answer(Ending::Touched);
}

// A quick finger's second tap is as good as a first one.
void GuideView::OnPadClicked(UIEvent& event) {
    // Whoever touches slowly has also done it twice.
    if (_needsDoubleClick && !event.IsDoubleClick && !std::exchange(_hasClickedOnce, true)) return;
    // Words over a bright window don't look as if they were in the way.
    if (_isPadOverAll && !_touchTarget && _mask->Alpha() == 0)
        _touchTarget = [this, at = event.Position] {
            // Untouchable for a moment, or the window itself could be what is found at that place.
            // The position was copied because Play runs this later than the click.
            Content()->SetTouchable(false);
            if (Handle<UIObject> below = UIRoot::Get().ObjectAt(at)) below->FireClick();
            Content()->SetTouchable(true);
            return true;
        };
    const std::string* sound = _touchPad->Data.As<std::string>();
    PlaySound(sound ? EnumValue<SoundEffect>(*sound).value_or(SoundEffect::ClickButton) : SoundEffect::ClickButton);
    Answer(Ending::Touched);
}

void GuideView::OnTriggerComplete(int guideId, const Value& target) {
    const GuideEntry* step = Guides().CurrentEntry();
    if (!step || step->Id != guideId) return;
    // Kept before Answer, since Play hands it to the next step as its pointer. It is kept as well
    // when the step ends by something other than a signal.
    if (const auto* object = target.As<Handle<SceneObject>>()) _signalled = *object;
    if (EndsBySignal(*step)) Answer(Ending::Touched);
}

void GuideView::SkipGuide() {
    // Outlasts the call: if no step is waiting, Answer does nothing, and Play finds the flag at
    // the next step.
    _isSkipped = true;
    Answer(Ending::Skipped);
}

void GuideView::Answer(Ending ending) {
    // Emptied before Set, so that a second ending for the same step is ignored and an _answer that
    // Play arms for the next step isn't wiped out.
    if (_answer) std::exchange(_answer, std::nullopt)->Set(ending);
}

// Brings the window back to its state between steps. _touchTarget, _signalled, _about and
// _isSkipped are left alone, because Play still needs them.
void GuideView::Reset() {
    Content()->SetTouchable(true);
    _mask->SetVisible(false);
    for (const auto& root : _circleRoots) root->SetVisible(false);
    for (const Handle<UIObject>& part : {Handle<UIObject>(_touchPad), Handle<UIObject>(_spareTouchPad),
                                         Handle<UIObject>(_handHolder), Handle<UIObject>(_dialogue), _btnSkip})
        part->SetVisible(false);
    // The frames were put into the content one by one and have to be taken off before the list
    // that knows them is cleared.
    for (const Hole& hole : _holes)
        if (hole.Frame) hole.Frame->Dispose();
    _holes.clear();
    _holesShape->Clear();
    _touchPad->Data = {};
    _press = {};
    _isFree = _isReady = _isElsewhere = false;
    _isPadOverAll = _isWaitingForButton = _canTouchMask = _needsDoubleClick = _hasClickedOnce = false;
}

}  // namespace Game
