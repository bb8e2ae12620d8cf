// The speech bubble and the name above it. It points at whoever speaks: a side of the stage and a seat there. Asked to
// point elsewhere it shrinks towards the old speaker first and grows from the new one.
#pragma once

#include <string>

#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Engine.h"

namespace Game {

class DialogueBoxCtrl : public UIComponent {
public:
    static constexpr int NobodysSeat = 100;  // of what no actor says

    void Init(Callback continueAction);  // called by a tap anywhere on the box
    const Handle<UIText>& TextDialogue() const { return _textDialogue; }
    bool DialogueBoxPlayingAnim() const { return _dialogueBoxPlayingAnim; }

    void SetDialogueText(std::string text);
    void SetContinueButtonActive(bool isActive);  // it shows only while the box stands still
    // The speaker's middle is counted in the box. Without a name there is no plate.
    Task<> ShowDialogueBox(bool isLeft, int seat, std::string name, float actorCenterPosx, bool playAnimation);
    void PointTo(float actorCenterPosx);  // when the speaker had to move
    Task<> HideDialogueBox(bool playAnimation);
    Task<> CheckHideOthersDialogueBox(bool selfIsLeft, int selfSeat, bool playAnimation);  // unless it points there
    Task<> CheckHideOwnDialogueBox(bool selfIsLeft, int selfSeat, bool playAnimation);     // if it points there

protected:
    void Constructed() override;

private:
    bool PointsAt(bool isLeft, int seat) const { return _isPointLeft == isLeft && _pointSeat == seat; }
    void SetActorName(const std::string& name, bool resetPos);
    void GrowFromSpeaker();
    void Appear(float plateAlpha, float bubble);  // at once

    Handle<UIObject> _dialogueBubbleBg, _btnContinue, _imageFrom, _textActorName;
    Handle<UIComponent> _comActorName;
    Handle<UIText> _textDialogue;
    Callback _continueAction;
    bool _dialogueBoxPlayingAnim = false;
    bool _isPointLeft = false;
    int _pointSeat = -1;
    float _actorCenterPosx = 0;
    bool _isShowing = false;
    int _animation = 0;  // counts them: only the last one says when the box stands still
};

}  // namespace Game
