// Shows a lesson of the tutorial over whatever the player sees: the screen darkens but for the holes over what is
// meant, a hand points, somebody speaks. Every touch is swallowed except the one that the step asks for, which reaches
// the real thing as if the player had touched it. What is pointed at may move; holes and hand go with it.
// A step that leaves the screen bright and takes any touch leaves the player free: his touch does what it always does,
// and the lesson ends.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideManager.h"

namespace Engine {
class Animator;
}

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
    Rect Place() const { return {Pos.X, Pos.Y, Size.X, Size.Y}; }
};

class GuideView : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void BindExtensions() override;
    void CloseWindow() override {}  // the back key doesn't help out of a lesson; its skip button does
    void Advance(float seconds) override;

    // From the first step to the last; then the callback.
    void JumpGuide(const GuideEntry& guideEntry, Callback callback, GuidePointer at);
    void SkipGuide();   // at once, and for good
    void PassDialog();  // the speech bubble has been in the way for long enough
    bool HoldsLevel() const { return _isPaused; }
    static std::string WordsOf(const GuideEntry& step);
    WINDOW(GuideView)

protected:
    void OnDispose() override;

private:
    enum class Ending {
        Touched,
        MaskTouched,
        Skipped,
        Left,    // the player does something else
        Failed,  // it can't be shown, and counts as not seen
    };
    struct Hole {
        const HighLight* Light;
        GuidePointer Target;
        HighLightMaskData Data;
        Handle<UIComponent> Frame;
        Handle<UIGraph> Circle;
    };

    Task<> Play(const GuideEntry* step, Callback callback, GuidePointer at);
    Task<> BeginStep(const GuideEntry& step, GuidePointer at);
    Task<> ShowStep(const GuideEntry& step, GuidePointer at);
    Task<> PrepareDialogue(const GuideEntry& step);
    void FindHoles(const GuideEntry& step, const GuidePointer& at);
    void ListenFor(const GuideEntry& step, const Hole& hole);
    void OpenHoles();
    void ShowHand();
    void WaitForTouch(const GuideEntry& step);
    void OnPressed(Vec2 place);
    bool IsDoneAlready(const GuideEntry& step);
    Task<> EndAfter(float seconds);
    float CookingSeconds(const GuideEntry& step) const;
    void Answer(Ending ending);
    void OnPadClicked(UIEvent& event);
    void OnTriggerComplete(int guideId, const Value& target);
    void Reset();
    void PauseLevel(bool pause);
    void OfferSkipping(const GuideEntry& step);

    // Where everything lies
    HighLightMaskData Locate(const Hole& hole) const;
    void Arrange();
    void ArrangeDialogue();
    void PlaceDialogue(int wanted);
    bool HidesWords(Rect place) const;
    void ArrangeSkipping();
    void ArrangePads();

    Handle<UIComponent> _maskLayer;
    Handle<UIGraph> _mask, _holesShape, _touchPad, _spareTouchPad, _handHolder;
    Handle<UIObject> _btnSkip;
    std::vector<Handle<UIGraph>> _circleRoots;
    Handle<GuideDialogCom> _dialogue;
    Handle<Animator> _hand;

    std::unique_ptr<Object> _step;     // lives as long as the step does, with all that it waits for
    std::unique_ptr<TouchHold> _hold;  // until the first step can be answered
    std::vector<Hole> _holes;
    std::function<bool()> _touchTarget;  // what the step's touch does to the real thing; false when that is gone
    int _bubblePos = 0;
    Rect _about;  // whom the first step has pointed at, while the next ones speak of him
    struct {
        Vec2 Place;
        double Time = -1;
    } _press;  // the last one before the step could be answered
    bool _isFree = false, _isReady = false, _isElsewhere = false;
    bool _isPadOverAll = false, _isWaitingForButton = false, _canTouchMask = false, _needsDoubleClick = false;
    bool _hasClickedOnce = false;
    bool _isPaused = false, _isSkipped = false;
    GuidePointer _signalled;  // what finished a step from outside; the next one points at it
    std::optional<TaskSource<Ending>> _answer;
};

}  // namespace Game
