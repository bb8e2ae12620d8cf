/*
 * Shows, hides and moves the speech bubble of a story. ShowDialogueBox first shrinks a box that
 * points at somebody else, then notes the new side and seat, places the name and lets the bubble
 * grow; HideDialogueBox shrinks it and forgets the seat. _isShowing tells what is wanted and
 * changes before any motion, while _dialogueBoxPlayingAnim tells whether the box still moves. Init
 * has to come before the first use, since it sets the action for a tap and makes the box
 * invisible.
 */
#include "Game/Dialogue/DialogueBoxCtrl.h"

#include "Engine/Toolkit/UIImage.h"
#include "Game/Audio/SEManager.h"
#include "Game/Dialogue/DialogueMotion.h"

namespace Game {

UI_CLASS(DialogueBoxCtrl);

static constexpr float HideSeconds = 0.3f, ShowSeconds = 0.5f;

void DialogueBoxCtrl::Constructed() {
    _dialogueBubbleBg = Need("DialogueBubbleBg");
    _textDialogue = Need<UIText>("TextDialogue");
    _btnContinue = Need("BtnContinue");
    _comActorName = Need<UIComponent>("ComActorName");
    _imageFrom = _comActorName->Need("ImageFrom");
    _textActorName = _comActorName->Need("TextName");
    OnClick.Add(*this, [this](UIEvent&) {
        if (_continueAction) _continueAction();
    });
}

void DialogueBoxCtrl::Init(Callback continueAction) {
    _continueAction = std::move(continueAction);
    _btnContinue->SetVisible(false);
    SetDialogueText("");
    Appear(0, 0);
}

void DialogueBoxCtrl::Appear(float plateAlpha, float bubble) {
    _comActorName->SetAlpha(plateAlpha);
    _dialogueBubbleBg->SetAlpha(bubble);
    _dialogueBubbleBg->SetScale(bubble);
}

void DialogueBoxCtrl::SetDialogueText(std::string text) {
    _textDialogue->SetText(std::move(text));
}

void DialogueBoxCtrl::SetContinueButtonActive(bool isActive) {
    // Hiding always works. A wish to show the button while the box moves is dropped, not kept, so
    // it has to be made again afterwards.
    if (!isActive || (_isShowing && !_dialogueBoxPlayingAnim)) _btnContinue->SetVisible(isActive);
}

void DialogueBoxCtrl::SetActorName(const std::string& name, bool resetPos) {
    _textActorName->SetText(name);
    if (!resetPos) return;
    const float plate = _comActorName->Width(), spare = (Width() - _dialogueBubbleBg->Width()) / 2;
    const float last = Width() - spare - plate;
    // The plate is centred on the speaker but kept over the bubble. In a box of 1000 with a bubble
    // of 800 and a plate of 200 it may lie from 100 to 700, so a speaker at 50 gets 100. A plate
    // wider than the bubble would put the upper limit below the lower one, which clamp doesn't
    // allow, hence the max.
    _comActorName->SetX(std::clamp(_actorCenterPosx - plate / 2, spare, std::max(last, spare)));
    _imageFrom->SetVisible(_pointSeat != NobodysSeat);
    _imageFrom->SetX(_isPointLeft ? 390.0f : -135.0f);
    if (auto pointer = _imageFrom.As<UIImage>()) pointer->SetFlip(_isPointLeft ? UIFlip::Horizontal : UIFlip::None);
}

void DialogueBoxCtrl::PointTo(float actorCenterPosx) {
    _actorCenterPosx = actorCenterPosx;
    if (_isShowing) SetActorName(_textActorName->Text(), true);
}

void DialogueBoxCtrl::GrowFromSpeaker() {
    Tween::KillAllOf(_comActorName.Life());
    Tween::KillAllOf(_dialogueBubbleBg.Life());
    const float bubble = _dialogueBubbleBg->Width(), scale = _dialogueBubbleBg->Scale().X;
    _dialogueBubbleBg->SetScale(1);  // a pivot moves nothing only while it is as large as it was laid out
    // The speaker's place as a share of the bubble: at 300 in a box of 1000 with a bubble of 800
    // it is (300 - 100) / 800 = 0.25.
    _dialogueBubbleBg->SetPivot({(_actorCenterPosx - (Width() - bubble) / 2) / bubble, 0});
    _dialogueBubbleBg->SetScale(scale);
}

Task<> DialogueBoxCtrl::HideDialogueBox(bool playAnimation) {
    if (!_isShowing) co_return;
    _isShowing = false;
    // No speaker has this seat, so the next ShowDialogueBox opens the box in full, even for the
    // same one.
    _pointSeat = -1;
    SetDialogueText("");
    SetContinueButtonActive(false);
    // _actorCenterPosx is still that of the old speaker here, so the bubble shrinks towards him.
    GrowFromSpeaker();
    if (!playAnimation) {
        Appear(0, 0);
        co_return;
    }
    const int animation = ++_animation;
    _dialogueBoxPlayingAnim = true;
    FadeTo(_comActorName, 0, 0.2f);
    FadeTo(_dialogueBubbleBg, 0, HideSeconds);
    ScaleTo(_dialogueBubbleBg, 0, HideSeconds);
    co_await Seconds(HideSeconds);
    // If another motion has begun during the wait, the flag is now its own to clear.
    if (animation == _animation) _dialogueBoxPlayingAnim = false;
}

Task<> DialogueBoxCtrl::ShowDialogueBox(bool isLeft, int seat, std::string name, float actorCenterPosx,
                                        bool playAnimation) {
    if (_isShowing && !PointsAt(isLeft, seat)) {
        HideDialogueBox(playAnimation).Detach();
        // Hiding has just cleared this. It is set again for the wait, so that a hide that comes in
        // meanwhile can clear it and be noticed below.
        _isShowing = true;
        if (playAnimation) co_await Seconds(HideSeconds);
        if (!_isShowing) co_return;  // somebody hid it meanwhile
    }
    _isShowing = true;
    _actorCenterPosx = actorCenterPosx;
    // The box is already open for this speaker: it gets the name and stays where it is.
    if (PointsAt(isLeft, seat)) {
        SetActorName(name, false);
        co_return;
    }
    _isPointLeft = isLeft;
    _pointSeat = seat;
    SetActorName(name, true);
    GrowFromSpeaker();
    const float plate = name.empty() ? 0.0f : 1.0f;
    if (!playAnimation) {
        Appear(plate, 1);
        co_return;
    }
    const int animation = ++_animation;
    _dialogueBoxPlayingAnim = true;
    // With a name the plate fades for 0.4 seconds after a delay of 0.1, and so is ready together
    // with the bubble.
    if (name.empty())
        _comActorName->SetAlpha(0);
    else
        FadeTo(_comActorName, 1, 0.4f).SetDelay(0.1f);
    FadeTo(_dialogueBubbleBg, 1, ShowSeconds);
    ScaleTo(_dialogueBubbleBg, 1, ShowSeconds);
    PlaySound(SoundEffect::DialogBoxAppears);
    co_await Seconds(ShowSeconds);
    if (animation == _animation) _dialogueBoxPlayingAnim = false;
}

Task<> DialogueBoxCtrl::CheckHideOthersDialogueBox(bool selfIsLeft, int selfSeat, bool playAnimation) {
    if (_isShowing && !PointsAt(selfIsLeft, selfSeat)) co_await HideDialogueBox(playAnimation);
}

Task<> DialogueBoxCtrl::CheckHideOwnDialogueBox(bool selfIsLeft, int selfSeat, bool playAnimation) {
    if (_isShowing && PointsAt(selfIsLeft, selfSeat)) co_await HideDialogueBox(playAnimation);
}

}  // namespace Game
