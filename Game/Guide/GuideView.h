// Shows a lesson of the tutorial over whatever the player sees: the screen darkens but for the holes over what is
// meant, a hand points, somebody speaks. Every touch is swallowed except the one that the step asks for, which reaches
// the real thing as if the player had touched it.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideManager.h"

namespace Engine {
class Animator;
class UIGraph;
}  // namespace Engine

namespace Game {

class GuideDialogCom;

// A highlight where it lies on the screen now.
struct HighLightMaskData {
    Vec2 Pos, Size;
    Game::MaskType MaskType = Game::MaskType::Circle;
    bool TriggerClick = false;
    int WhiteCircle = 0;
    Game::HandType HandType = Game::HandType::None;
    Vec2 HandFixPos;
};

class GuideView : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void BindExtensions() override;
    void CloseWindow() override {}  // the back key doesn't help out of a lesson; its skip button does

    // From the first step to the last; then the callback.
    void JumpGuide(const GuideEntry& guideEntry, Callback callback, GuidePointer at);
    void SkipGuide();   // at once, and for good
    void PassDialog();  // the speech bubble has been in the way for long enough
    WINDOW(GuideView)

protected:
    void OnDispose() override;

private:
    enum class Ending { Touched, MaskTouched, Skipped };

    Task<> Play(const GuideEntry* step, Callback callback, GuidePointer at);
    Task<> ShowStep(const GuideEntry* step, GuidePointer at);
    Task<> ShowDialogue(const GuideEntry& step);
    void ShowHoles(const GuideEntry& step, const GuidePointer& at);
    bool FindHole(const GuideEntry& step, const HighLight& light, const GuidePointer& at, HighLightMaskData& hole);
    void ShowHand();
    void WaitForTouch(const GuideEntry& step);
    Task<> EndAfter(float seconds);
    float CookingSeconds(const GuideEntry& step) const;
    void Answer(Ending ending);
    void OnPadClicked(UIEvent& event);
    void OnTriggerComplete(int guideId, const Value& target);
    void Reset();
    void PauseLevel(bool pause) const;
    void Leave();

    Handle<UIComponent> _maskLayer;
    Handle<UIGraph> _mask, _holes, _touchPad, _spareTouchPad, _handHolder;
    Handle<UIObject> _btnSkip;
    std::vector<Handle<UIGraph>> _circleRoots;
    Handle<GuideDialogCom> _dialogue;
    Handle<Animator> _hand;

    std::vector<HighLightMaskData> _highLights;
    std::vector<Handle<UIObject>> _frames;
    Callback _touchTarget;  // what the step's touch does to the real thing
    bool _needsDoubleClick = false, _isPaused = false, _wasSkipped = false;
    GuidePointer _signalled;  // what finished a step from outside; the next one points at it
    std::optional<TaskSource<Ending>> _answer;
    int _shown = 0;  // counts the steps, so that a timer of an earlier one ends nothing
};

}  // namespace Game
