// The one screen on which stories are played: actors, what they say, what stands behind and around them. The story
// runner opens it and calls its operations one after another; it never reads the story itself. A task ends when that
// step of the story is over, so that the next one may begin.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIText;
}

namespace Game {

class ActorStage;
class DialogueAnimationCtrl;
class DialogueBackgroundCtrl;
class DialogueBlackScreenSpreadCtrl;
class DialogueBoxCtrl;
class DialogueChooseRewardCtrl;
class DialogueIllustrationCtrl;
class DialogueItemBubbleCtrl;
class DialogueLetterCtrl;
class DialogueListOptionsCtrl;
class DialogueManager;
class DialoguePhoneBackgroundCtrl;
class DialoguePhoneCtrl;
class DialogueTakePhotosCtrl;

// Something that the player may answer.
struct StoryOption {
    int Id = 0;
    std::string Text;  // without a speaker's name
};

class DialogueWindow : public Window<>, public IClosableWindow {
public:
    DialogueWindow();
    ~DialogueWindow() override;
    Task<> Initialize() override;
    std::string GetWindowName() const override;
    void CloseWindow() override;  // leaves a story that is seen again; nothing else

    // What is said and answered.
    Handle<UIText> TextDialogue() const;  // the runner types into it
    void SetDialogueText(std::string text);
    void SetContinueButtonActive(bool isActive);
    void SetSkipButtonActive(bool isActive);
    void SetRecapsButtonActive(bool isActive);
    void HideDialogueRecaps();
    void RunOptions(std::vector<StoryOption> options, std::function<void(int id)> onOptionSelected);
    Task<> HideDialogueBox();
    Task<> ShowChooseRewardPanel(std::vector<int> rewardIds, bool immediateUse);

    // What stands around the actors.
    Task<> ShowBackground(std::string name);
    void HideBackground();
    Task<> ShowLetterBox();
    Task<> HideLetterBox();
    Task<> ShowIllustration(std::string name);
    void HideIllustration();
    Task<> ShowAnimation(std::string assetName, std::string animationName, bool isLoop, std::string nextAnimationName,
                         bool nextIsLoop, bool isShowLetterBox);
    void HideAnimation();
    Task<> ShowItemBubble(std::string name);
    void HideItemBubble(bool isHideAll);
    Task<> ShowBlackCurtain(std::string title);
    Task<> HideBlackCurtain();
    Task<> ShowPhoneBackground(std::string phoneBgName, std::string leftOrRight);
    void HidePhoneBackground();
    Task<> ShowPhone(std::string phoneAvatarName, std::string displayName, std::string specialParam);
    void HidePhone();
    Task<> TakePhotos();
    // Everything off the stage. With canClickOtherWindow the player can reach the windows below afterwards.
    Task<> HideAll(bool canClickOtherWindow);

    // Actors. A side is "Left", or anything else for the right one. Seat -1 is the next free one. ActorEnter ends when
    // the actor is there, complete is called when it has come to its seat.
    Task<> ActorEnter(std::string actorName, std::string leftOrRight, std::string mood, int seatIndex = -1,
                      std::string specialParam = {}, Callback complete = {});
    Task<> ActorExit(std::string actorName);
    Task<> AllActorExit();
    Task<> UpdateHighlightActor(std::string actorName, std::string mood);
    Task<> UpdateHighlightActorAndShowDialogue(std::string actorName, std::string mood, std::string displayName,
                                               bool playAnimation);
    Task<> UpdateActorMood(std::string actorName, std::string mood);
    Task<> RedressActor(std::string actorName);  // whose clothes have changed
    Task<> ChangeDirection(std::string actorName, std::string leftOrRight);
    void UpdateActorOrientation(std::string actorName, std::string leftOrRight);

private:
    void InitUI();
    void ResetUI();
    void CheckAutoButtonDisplayStatus();
    bool CheckContinueButtonCanClick() const;
    void AvtiveContentPanel(bool isActive);
    void FadeOverlay(float alpha, float seconds, Callback complete = {});
    void OnSkipButtonClick();
    void OnBackButtonClick();
    void OnDialogueTextButtonClick();
    void SwitchAutoPlay(bool isOn);
    Task<> Receive(int rewardId, bool immediateUse, TaskSource<> selected);

    Handle<UIObject> _overlay, _btnSkip, _compDialogueRecaps, _btnAutoPlay, _btnStopAutoPlay;
    Handle<DialogueBoxCtrl> _boxCtrl;
    Handle<DialogueChooseRewardCtrl> _chooseRewardCtrl;
    Handle<DialogueAnimationCtrl> _animationCtrl;
    Handle<DialogueBackgroundCtrl> _backgroundCtrl;
    Handle<DialogueBlackScreenSpreadCtrl> _clackScreenSpreadCtrl;
    Handle<DialogueIllustrationCtrl> _illustrationCtrl;
    Handle<DialogueItemBubbleCtrl> _itemBubbleCtrl;
    Handle<DialogueLetterCtrl> _letterBoxCtrl;
    Handle<DialogueListOptionsCtrl> _listOptionsCtrl;
    Handle<DialoguePhoneBackgroundCtrl> _phoneBackgroundCtrl;
    Handle<DialoguePhoneCtrl> _phoneCtrl;
    Handle<DialogueTakePhotosCtrl> _takePhotosCtrl;
    Handle<DialogueManager> _dialogueManager;
    std::unique_ptr<ActorStage> _stage;
    Tween _overlayFade;

    WINDOW(DialogueWindow)
};

}  // namespace Game
