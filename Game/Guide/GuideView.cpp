#include "Game/Guide/GuideView.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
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
#include "Game/Guide/GuideDialogCom.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/GuideTargets.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

UI_CLASS(GuideView);

static Vec2 PairOf(const std::vector<float>& values) {
    return values.size() < 2 ? Vec2() : Vec2{values[0], values[1]};
}

void GuideView::BindExtensions() {
    UIPackage::Bind<GuideDialogCom>("ui://GuidePackage/DialogueComp");
}

Task<> GuideView::Initialize() {
    _maskLayer = Content()->Need<UIComponent>("MaskLayer");
    _mask = _maskLayer->Need<UIGraph>("mask");
    _holes = _maskLayer->Need<UIGraph>("circle");
    _touchPad = Content()->Need<UIGraph>("TouchPad");
    _spareTouchPad = Content()->Need<UIGraph>("SpareTouchPad");
    _dialogue = Content()->Need<GuideDialogCom>("DialogueComp");
    _btnSkip = Content()->Need("BtnSkip");
    _handHolder = Content()->Need<UIGraph>("HandHolder");
    for (int i : {1, 2}) _circleRoots.push_back(Content()->Need<UIGraph>("CircleRoot" + std::to_string(i)));
    _btnSkip->OnClick.Add(this, &GuideView::SkipGuide);
    _touchPad->OnClick.Add(this, &GuideView::OnPadClicked);
    _spareTouchPad->OnClick.Add(*this, [this] { Answer(Ending::MaskTouched); });
    Messages().RegisterMessage(MessageKey::Guide_TriggerComplete, this, &GuideView::OnTriggerComplete);
    Reset();
    _mask->SetVisible(false);
    Content()->SetTouchable(false);  // until it has a lesson to show
    if (auto hand = co_await UIHolder::Put("Assets/Game/Guide/Hand.txt", _handHolder)) _hand = hand->Get<Animator>();
    for (const auto& root : _circleRoots) co_await UIHolder::Put("Assets/Game/Guide/Circle.txt", root);
}

void GuideView::OnDispose() {
    PauseLevel(false);
    Messages().RemoveMessage(this);
    Window::OnDispose();
}

void GuideView::JumpGuide(const GuideEntry& guideEntry, Callback callback, GuidePointer at) {
    Play(&guideEntry, std::move(callback), std::move(at)).Detach();
}

Task<> GuideView::Play(const GuideEntry* step, Callback callback, GuidePointer at) {
    TouchHold hold;  // until the first step can be answered
    Messages().DispatchMessage(MessageKey::Main_CameraMove, false);
    int trigger = Guides().CurGuideTriggerId();
    while (step) {
        TaskSource<Ending> answer;
        _answer = answer;
        co_await ShowStep(step, at);
        hold.Release();
        Ending ending = _wasSkipped ? Ending::Skipped : co_await answer.GetTask();
        Callback touch = std::exchange(_touchTarget, {});
        Reset();
        PauseLevel(false);
        // The touch comes first: what it sets off must find the lesson still running, and wait.
        if (ending == Ending::Touched && touch) touch();
        const GuideEntry* next = ending == Ending::Skipped ? nullptr : Guides().GetNextGuide();
        Guides().Complete(ending == Ending::Skipped);
        if (next) Guides().ShowNext(*next);
        step = next;
        at = std::exchange(_signalled, {});
    }
    if (callback) callback();
    Leave();
    DialogueManager::Instance()->CheckDialogueTrigger(TriggerDialogueType::GuideComplete, trigger);
    Messages().DispatchMessage(MessageKey::Guide_Close);
}

void GuideView::Leave() {
    Messages().DispatchMessage(MessageKey::Main_CameraMove, true);
    Messages().RemoveMessage(this);
    CloseImmediately();
}

Task<> GuideView::ShowStep(const GuideEntry* step, GuidePointer at) {
    ++_shown;
    Content()->SetTouchable(true);
    if (step->WaitTime > 0) co_await Seconds(step->WaitTime);
    if (const auto* rule = FindGuideRule<GuidePreparation>(step->Id)) co_await rule->Prepare(*step);
    if (_wasSkipped) co_return;
    bool isDark = step->MaskColor == MaskColor::Black;
    _mask->SetAlpha(isDark ? 0.7f : 0);
    _mask->SetVisible(true);
    _btnSkip.As<UIComponent>()->SelectPage("state", isDark ? "alpha" : "opacity");
    if (step->NeedPauseGame) PauseLevel(true);
    co_await ShowDialogue(*step);
    if (_wasSkipped) co_return;
    ShowHoles(*step, at);
    ShowHand();
    WaitForTouch(*step);
    _btnSkip->SetVisible(step->CanSkip && !step->IsForced());
}

void GuideView::PauseLevel(bool pause) const {
    Handle<LevelManager> level = LevelManager::Instance();
    if (!level || _isPaused == pause) return;
    const_cast<GuideView*>(this)->_isPaused = pause;
    level->ChangeStatus(pause ? LevelStatus::Paused : LevelStatus::Running);
}

Task<> GuideView::ShowDialogue(const GuideEntry& step) {
    const GuideDialogue& speech = step.Dialogue;
    if (!speech.HaveDialogue) co_return;
    const auto* rule = FindGuideRule<GuideText>(step.Id);
    std::string text = rule ? rule->Write(step.Id, speech.TextId) : StringUtils::GetLocalizedString(speech.TextId);
    co_await _dialogue->Initialize(speech.RolePosType == 0, speech.RoleName, std::move(text));
    Vec2 room = Content()->Size(), size = _dialogue->Size();
    float right = room.X - size.X - 250, bottom = room.Y - size.Y - 130;
    constexpr float Left = 180, Top = 300;
    const Vec2 places[] = {{Left, bottom}, {right, bottom}, {Left, Top}, {right, Top}};
    bool isCorner = speech.BubblePos >= 0 && speech.BubblePos < 4;
    _dialogue->SetPosition(isCorner ? places[speech.BubblePos] : Vec2{(room.X - size.X) / 2, room.Y / 2});
    _dialogue->SetVisible(true);
}

void GuideView::PassDialog() {
    _dialogue->SetVisible(false);
}

// Holes

void GuideView::ShowHoles(const GuideEntry& step, const GuidePointer& at) {
    std::vector<UIGraph::Part> parts;
    size_t circles = 0;
    for (const HighLight& light : step.HighLights) {
        HighLightMaskData hole;
        if (!FindHole(step, light, at, hole)) continue;
        _highLights.push_back(hole);
        bool isRound = hole.MaskType == MaskType::Circle;
        parts.push_back({isRound ? UIGraph::Part::Form::Ellipse : UIGraph::Part::Form::Rect,
                         {hole.Pos.X, hole.Pos.Y, hole.Size.X, hole.Size.Y},
                         {40, 40, 40, 40}});
        if (auto frame =
                UIPackage::Create<UIObject>(isRound ? "ui://GuidePackage/ellipse" : "ui://GuidePackage/rect")) {
            Content()->Insert(frame, 1);
            frame->SetPosition(hole.Pos);
            frame->SetSize(hole.Size);
            frame->SetTouchable(false);
            _frames.push_back(frame);
        }
        if (hole.WhiteCircle != 1) continue;
        Handle<UIGraph> root = _circleRoots[std::min(circles++, _circleRoots.size() - 1)];
        root->SetPosition(hole.Pos + hole.Size / 2);
        root->SetVisible(true);
        if (auto holder = root->Content().As<UIHolder>(); holder && holder->Target())
            if (auto clips = holder->Target()->Get<ClipPlayer>()) clips->Play("Show");
    }
    _holes->DrawParts(std::move(parts));
    _holes->SetVisible(!_highLights.empty());
}

bool GuideView::FindHole(const GuideEntry& step, const HighLight& light, const GuidePointer& at,
                         HighLightMaskData& hole) {
    if (!at && light.TargetPath.empty()) return false;
    Vec2 size = PairOf(light.HighLightSize), shift = PairOf(light.HighLightFixPos), middle;
    if (light.GUIType == GUIType::Toolkit) {
        Handle<UIObject> target = at.Part ? at.Part : GuideTargets::Find(step, light);
        if (!target) return false;
        middle = target->ToRoot(target->Size() / 2);
        if (light.TriggerClick) {
            _touchPad->Data = target->Data;  // the name of its sound
            _touchTarget = [target] {
                if (target) target->FireClick();
            };
        }
    } else {
        Handle<SceneObject> target = at.Object ? at.Object : SceneObject::FindActive(light.TargetPath);
        if (!target) {
            Log::Error("目标地址错误:" + light.TargetPath);
            return false;
        }
        Vec3 place = target->Position();
        middle = UIRoot::Get().FromScene({place.X, place.Y});
        size = size / Windows().GetScaling();
        if (light.TriggerClick) {
            _touchTarget = [target, kind = light.GUIType, step = &step] {
                for (const GuideTouch& rule : Registered<GuideTouch>::All())
                    if (rule.Kind == kind && target) return rule.Touch(target, *step);
            };
        }
    }
    hole = {middle - size / 2 + shift, size, light.MaskType, light.TriggerClick, light.WhiteCircle, light.HandType, {}};
    hole.HandFixPos = hole.Pos + PairOf(light.HandFixPos);
    return true;
}

void GuideView::ShowHand() {
    for (const HighLightMaskData& hole : _highLights) {
        if (hole.HandType == HandType::None) continue;
        _handHolder->SetPosition(hole.HandFixPos + hole.Size / 2);
        _handHolder->SetVisible(true);
        if (_hand) _hand->SetInteger("HandType", static_cast<int>(hole.HandType));
    }
}

// How the step ends

void GuideView::WaitForTouch(const GuideEntry& step) {
    auto cover = [this](const Handle<UIGraph>& pad) {
        pad->SetPosition({});
        pad->SetSize(Content()->Size());
        pad->SetVisible(true);
    };
    switch (step.ActionType) {
        case GuideActionType::Dialogue:
        case GuideActionType::ClickMask: return cover(_touchPad);
        case GuideActionType::ClickButton:
        case GuideActionType::DoubleClickButton: {
            auto target = std::ranges::find_if(_highLights, &HighLightMaskData::TriggerClick);
            // Without the thing that it waits for, a touch anywhere leads on.
            if (step.CanClickMask || target == _highLights.end()) cover(_spareTouchPad);
            if (target == _highLights.end()) return;
            _needsDoubleClick = step.ActionType == GuideActionType::DoubleClickButton;
            _touchPad->SetPosition(target->Pos);
            _touchPad->SetSize(target->Size);
            return _touchPad->SetVisible(true);
        }
        case GuideActionType::PressButton:
            // The finger must reach the thing itself; whoever holds it tells when it was long enough.
            Content()->SetTouchable(false);
            return;
        case GuideActionType::DelayAutoClose: EndAfter(CookingSeconds(step)).Detach();
    }
}

// Less than nothing: it ends by something else.
float GuideView::CookingSeconds(const GuideEntry& step) const {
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
    int shown = _shown;
    if (seconds < 0) co_return;
    if (seconds > 0) co_await Seconds(seconds);
    if (shown == _shown) Answer(Ending::Touched);
}

void GuideView::OnPadClicked(UIEvent& event) {
    if (event.IsDoubleClick != _needsDoubleClick && _needsDoubleClick) return;
    const std::string* sound = _touchPad->Data.As<std::string>();
    PlaySound(sound ? EnumValue<SoundEffect>(*sound).value_or(SoundEffect::ClickButton) : SoundEffect::ClickButton);
    Answer(Ending::Touched);
}

void GuideView::OnTriggerComplete(int guideId, const Value& target) {
    const GuideEntry* step = Guides().CurrentEntry();
    if (!step || step->Id != guideId) return;
    if (const auto* object = target.As<Handle<SceneObject>>()) _signalled = *object;
    if (step->ActionType == GuideActionType::PressButton) Answer(Ending::Touched);
}

void GuideView::SkipGuide() {
    _wasSkipped = true;
    Answer(Ending::Skipped);
}

void GuideView::Answer(Ending ending) {
    if (_answer) std::exchange(_answer, std::nullopt)->Set(ending);
}

void GuideView::Reset() {
    Content()->SetTouchable(true);
    for (const auto& root : _circleRoots) root->SetVisible(false);
    for (const Handle<UIObject>& part : {Handle<UIObject>(_touchPad), Handle<UIObject>(_spareTouchPad),
                                         Handle<UIObject>(_handHolder), Handle<UIObject>(_dialogue), _btnSkip})
        part->SetVisible(false);
    for (const auto& frame : _frames)
        if (frame) frame->Dispose();
    _frames.clear();
    _highLights.clear();
    _holes->Clear();
    _touchPad->Data = {};
    _needsDoubleClick = false;
}

}  // namespace Game
