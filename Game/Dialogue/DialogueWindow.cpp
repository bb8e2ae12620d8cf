/*
 * Gives the story one place to address everything on its screen. Most calls are passed on to the
 * layer concerned or to the ActorStage; the window itself adds what lies between them: the dark
 * overlay, the touch panel, the skip and recap buttons and the order in which parts come and go.
 * Taps travel the other way, to the DialogueManager. Initialize has to run first, as it finds the
 * parts that the other methods use without checking.
 */
#include "Game/Dialogue/DialogueWindow.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Dialogue/ActorStage.h"
#include "Game/Dialogue/DialogueBoxCtrl.h"
#include "Game/Dialogue/DialogueChooseRewardCtrl.h"
#include "Game/Dialogue/DialogueListOptionsCtrl.h"
#include "Game/Dialogue/DialogueMotion.h"
#include "Game/Dialogue/DialogueSceneLayers.h"
#include "Game/Dialogue/DialogueTakePhotosCtrl.h"
#include "Game/DialogueRecaps/DialogueRecapsTextWindow.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/EarnedCurrencyMessages.h"

namespace Game {

UI_CLASS(DialogueWindow);

DialogueWindow::DialogueWindow() = default;
// Defined here, where ActorStage is a complete type, as deleting it through a unique_ptr requires.
DialogueWindow::~DialogueWindow() = default;

// The id makes the name differ from story to story: for dialogue 12 it ends in "_12".
std::string DialogueWindow::GetWindowName() const {
    return std::string(ClassViewName) + "_" + std::to_string(DialogueManager::Instance()->DialogueId());
}

Task<> DialogueWindow::Initialize() {
    // ResetUI already asks the manager for the state of auto play, and it touches the parts that
    // InitUI finds, so the three steps keep this order.
    _dialogueManager = DialogueManager::Instance();
    InitUI();
    ResetUI();
    return {};
}

void DialogueWindow::InitUI() {
    Handle<UIComponent> content = Content();
    // T is deduced from the handle passed in, so a part is looked up as the type its member
    // declares.
    auto find = [&]<class T>(std::string_view name, Handle<T>& part) { part = content->Need<T>(name); };
    find("ComDialogueBox", _boxCtrl);
    find("ComChooseReward", _chooseRewardCtrl);
    find("CompAnimation", _animationCtrl);
    find("CompBackground", _backgroundCtrl);
    find("CompBlackScreenSpread", _clackScreenSpreadCtrl);
    find("CompIllustration", _illustrationCtrl);
    find("ComItemBubble", _itemBubbleCtrl);
    find("ComLetterBox", _letterBoxCtrl);
    find("CompListOptions", _listOptionsCtrl);
    find("CompPhoneBackground", _phoneBackgroundCtrl);
    find("CompPhone", _phoneCtrl);
    find("CompTakePhotos", _takePhotosCtrl);
    find("Overlay", _overlay);
    find("BtnSkip", _btnSkip);
    find("CompDialogueRecaps", _compDialogueRecaps);
    find("CompDialogueRecaps/BtnAutoPlay", _btnAutoPlay);
    find("CompDialogueRecaps/BtnStopAutoPlay", _btnStopAutoPlay);
    _takePhotosCtrl->SetDialogueAnimationCtrl(_animationCtrl);
    auto stage = content->Need<UIComponent>("ComActorSpace");
    // Between the screen's own bars there are no others behind which people could end.
    if (UIRoot::Get().BarHeight() > 0) stage->SetY(stage->Y() + 40);
    // Made after the box has been found, since the stage is given it.
    _stage = std::make_unique<ActorStage>(stage, _boxCtrl);

    auto back = content->Need<UIButton>("CompDialogueRecaps/BtnBack");
    ToolkitUtils::SetCloseBtnSoundEffect(back);
    back->OnClick.Add(*this, [this](UIEvent&) { OnBackButtonClick(); });
    _btnSkip->OnClick.Add(*this, [this](UIEvent&) { OnSkipButtonClick(); });
    content->Need("CompDialogueRecaps/BtnDialogueText")->OnClick.Add(*this, [this](UIEvent&) {
        OnDialogueTextButtonClick();
    });
    _btnAutoPlay->OnClick.Add(*this, [this](UIEvent&) { SwitchAutoPlay(true); });
    _btnStopAutoPlay->OnClick.Add(*this, [this](UIEvent&) { SwitchAutoPlay(false); });
}

void DialogueWindow::ResetUI() {
    const std::vector<Handle<UIObject>> layers{
        _chooseRewardCtrl, _animationCtrl,  _backgroundCtrl, _clackScreenSpreadCtrl,
        _illustrationCtrl, _itemBubbleCtrl, _letterBoxCtrl,  _listOptionsCtrl,
        _phoneCtrl,        _btnSkip};
    for (const Handle<UIObject>& layer : layers) layer->SetVisible(false);
    // The overlay stays visible and is only transparent, so that from now on FadeOverlay has
    // nothing but its alpha to change.
    _overlay->SetVisible(true);
    _overlay->SetAlpha(0);
    // The box reports each wish to continue, and whether it counts is decided at that moment, not
    // when the callback is set.
    _boxCtrl->Init([this] {
        if (CheckContinueButtonCanClick()) _dialogueManager->ContinueDialogue(false);
    });
    CheckAutoButtonDisplayStatus();
}

// Both settings go together. HideAll turns them off when other windows may be clicked, and
// ShowLetterBox and ShowBlackCurtain turn them on again.
void DialogueWindow::AvtiveContentPanel(bool isActive) {
    Content()->SetOpaque(isActive);
    Content()->SetVisible(isActive);
}

// What is said and answered

Handle<UIText> DialogueWindow::TextDialogue() const {
    return _boxCtrl->TextDialogue();
}
void DialogueWindow::SetDialogueText(std::string text) {
    _boxCtrl->SetDialogueText(std::move(text));
}
void DialogueWindow::SetContinueButtonActive(bool isActive) {
    _boxCtrl->SetContinueButtonActive(isActive);
}
Task<> DialogueWindow::HideDialogueBox() {
    return _boxCtrl->HideDialogueBox(true);
}

// Choices, the black screen and the reward panel have to be finished first, and a box that is
// still moving doesn't take a tap either.
bool DialogueWindow::CheckContinueButtonCanClick() const {
    return !_listOptionsCtrl->IsVisible() && !_clackScreenSpreadCtrl->IsVisible() && !_chooseRewardCtrl->IsVisible() &&
           !_boxCtrl->DialogueBoxPlayingAnim();
}

void DialogueWindow::RunOptions(std::vector<StoryOption> options, std::function<void(int)> onOptionSelected) {
    SetContinueButtonActive(false);  // a tap beside them goes nowhere
    _listOptionsCtrl->Show(options, std::move(onOptionSelected));
}

// Does nothing at all when skipping is disabled or already under way, not even hide the button.
void DialogueWindow::SetSkipButtonActive(bool isActive) {
    if (_dialogueManager->IsEnableSkipFunction && !_dialogueManager->IsExecuteSkip()) _btnSkip->SetVisible(isActive);
}

void DialogueWindow::OnSkipButtonClick() {
    // Hidden before the skip starts, because once it is being executed SetSkipButtonActive ignores
    // the call.
    SetSkipButtonActive(false);
    _dialogueManager->SkipDialogue();
}

// Ends when one reward has been picked and Receive is through with it. The story waits here,
// without the skip button.
Task<> DialogueWindow::ShowChooseRewardPanel(std::vector<int> rewardIds, bool immediateUse) {
    SetSkipButtonActive(false);
    _chooseRewardCtrl->SetVisible(true);
    TaskSource<> selected;
    _chooseRewardCtrl->SetData(std::move(rewardIds), [this, immediateUse, selected](int id) {
        // Receive hides the panel before anything else, so a second tap finds it hidden and can't
        // bring a second reward.
        if (_chooseRewardCtrl->IsVisible()) Receive(id, immediateUse, selected).Detach();
    });
    co_await std::move(selected).GetTask();
    SetSkipButtonActive(true);
}

// Hands over the chosen reward and then lets ShowChooseRewardPanel go on. An id without an entry
// gives nothing, but is still reported to the manager, and the wait still ends.
Task<> DialogueWindow::Receive(int rewardId, bool immediateUse, TaskSource<> selected) {
    _chooseRewardCtrl->SetVisible(false);
    const auto* item = PersistentObjectLocator::Get<GameConfig>().QueryById<ItemEntry>(rewardId);
    // Yields null for a null item as well as for one that isn't a skin, so both casts here need no
    // check before them.
    const auto* skin = dynamic_cast<const SkinEntry*>(item);
    // Clothing has its own way of being received; everything else is given once through
    // OnRewarded.
    if (skin && skin->IsClothing())
        skin->OnRewardedAndNotAddDisplayed();
    else if (item)
        item->OnRewarded(1);
    if (dynamic_cast<const CurrencyEntry*>(item))
        Messages().DispatchMessage(MessageKey::UserResources_GetCurrency, rewardId, 1, std::string(ClassViewName));
    try {
        co_await _dialogueManager->SetSelectedRewardId(rewardId, immediateUse);
    } catch (const std::exception& error) {  // it is the player's all the same, and the story goes on
        Log::Error(std::string("A gift could not be put on at once: ") + error.what(), "Story");
    }
    // Stands after the catch, so that a failed change of clothes can't leave the story waiting.
    selected.Set();
}

// Stories that are seen again

void DialogueWindow::SetRecapsButtonActive(bool isActive) {
    _compDialogueRecaps->SetVisible(isActive);
}
void DialogueWindow::HideDialogueRecaps() {
    SetRecapsButtonActive(false);
}

// Shows exactly one of the two buttons, the one that leads to the other state.
void DialogueWindow::CheckAutoButtonDisplayStatus() {
    const bool isOn = _dialogueManager->IsAutoPlay();
    _btnAutoPlay->SetVisible(!isOn);
    _btnStopAutoPlay->SetVisible(isOn);
}

void DialogueWindow::SwitchAutoPlay(bool isOn) {
    _dialogueManager->SetAutoPlay(isOn);
    // Reads the state back from the manager instead of using isOn, so the buttons show what is
    // really set.
    CheckAutoButtonDisplayStatus();
}

void DialogueWindow::OnBackButtonClick() {
    // With the bar hidden, a following CloseWindow no longer gets past its check, so that way
    // can't call OnBack twice.
    HideDialogueRecaps();
    _dialogueManager->OnBack();
}

// Closing from outside works only for a story seen again, and only while its bar is visible.
// Otherwise the request is ignored and the story goes on.
void DialogueWindow::CloseWindow() {
    if (_dialogueManager->IsDialogueRecaps() && _compDialogueRecaps->IsVisible()) OnBackButtonClick();
}

void DialogueWindow::OnDialogueTextButtonClick() {
    // Otherwise the story would run on behind the text that is being read.
    SwitchAutoPlay(false);
    // The callback may come when this window is already gone or closing, so it holds a handle to
    // check rather than a bare pointer.
    Handle<DialogueWindow> self = this;
    Windows()
        .Open<DialogueRecapsTextWindow>([self] {
            if (self && !self->IsClosing()) self->SetAlwaysOnTop(true);
        })
        .Detach();
}

// What stands around the actors

void DialogueWindow::FadeOverlay(float alpha, float seconds, Callback complete) {
    // Two fades at once would both write the alpha; the latest request wins.
    _overlayFade.Kill();
    _overlayFade = FadeTo(_overlay, alpha, seconds).OnComplete(std::move(complete));
}

Task<> DialogueWindow::ShowBackground(std::string name) {
    return _backgroundCtrl->Show(std::move(name));
}
void DialogueWindow::HideBackground() {
    _backgroundCtrl->Hide();
}

// May be asked for again and again, as ActorEnter does for each actor. The panel is switched on
// first, because HideAll may have turned it off.
Task<> DialogueWindow::ShowLetterBox() {
    AvtiveContentPanel(true);
    // Darkens only a scene that is still bright. An overlay at 0.8 from an item bubble stays as it
    // is.
    if (_overlay->Alpha() < 0.2f) FadeOverlay(0.5f, 0.5f);
    co_await _letterBoxCtrl->Show();
    // The bars may have been hidden again during the wait, and then the buttons must not come
    // back.
    if (!_letterBoxCtrl->IsShowed()) co_return;
    SetSkipButtonActive(true);
    SetRecapsButtonActive(_dialogueManager->IsDialogueRecaps());
}
Task<> DialogueWindow::HideLetterBox() {
    SetSkipButtonActive(false);
    return _letterBoxCtrl->Hide();
}

Task<> DialogueWindow::ShowIllustration(std::string name) {
    return _illustrationCtrl->Show(std::move(name));
}
void DialogueWindow::HideIllustration() {
    _illustrationCtrl->Hide();
}

Task<> DialogueWindow::ShowAnimation(std::string assetName, std::string animationName, bool isLoop,
                                     std::string nextAnimationName, bool nextIsLoop, bool isShowLetterBox) {
    // Not awaited, so the bars move in while the animation is being loaded.
    if (isShowLetterBox) ShowLetterBox().Detach();
    return _animationCtrl->Show(std::move(assetName), std::move(animationName), isLoop, std::move(nextAnimationName),
                                nextIsLoop);
}
void DialogueWindow::HideAnimation() {
    _animationCtrl->Hide();
}

Task<> DialogueWindow::ShowItemBubble(std::string name) {
    co_await _itemBubbleCtrl->Show(std::move(name));
    FadeOverlay(0.8f, 0.2f);
}
// Goes back to the usual 0.5 of a story. HideAll passes true, because it fades the overlay to 0
// itself and a fade started here would only get in its way.
void DialogueWindow::HideItemBubble(bool isHideAll) {
    _itemBubbleCtrl->Hide();
    if (!isHideAll) FadeOverlay(0.5f, 0.2f);
}

Task<> DialogueWindow::ShowBlackCurtain(std::string title) {
    AvtiveContentPanel(true);
    return _clackScreenSpreadCtrl->Show(std::move(title));
}
Task<> DialogueWindow::HideBlackCurtain() {
    return _clackScreenSpreadCtrl->Hide();
}

Task<> DialogueWindow::ShowPhoneBackground(std::string phoneBgName, std::string leftOrRight) {
    return _phoneBackgroundCtrl->Show(std::move(phoneBgName), std::move(leftOrRight));
}
void DialogueWindow::HidePhoneBackground() {
    _phoneBackgroundCtrl->Hide();
}

Task<> DialogueWindow::ShowPhone(std::string phoneAvatarName, std::string displayName, std::string specialParam) {
    return _phoneCtrl->Show(std::move(phoneAvatarName), std::move(displayName), std::move(specialParam));
}
void DialogueWindow::HidePhone() {
    _phoneCtrl->Hide();
}

// Clears the window for the photo and afterwards restores what was there before. It can rely on
// getting that far after an ordinary error, as the control logs it and returns normally.
Task<> DialogueWindow::TakePhotos() {
    SetAlwaysOnTop(false);
    HideDialogueRecaps();
    // Only the heroine and the scene belong on the photo.
    const bool couldSkip = _btnSkip->IsVisible();
    std::vector<Handle<UIObject>> aside{_btnSkip, _boxCtrl, _letterBoxCtrl, Content()->Need("ComActorSpace")};
    // Parts that were hidden already are dropped from the list, or they would turn up after the
    // photo.
    std::erase_if(aside, [](const Handle<UIObject>& part) { return !part->IsVisible(); });
    for (const Handle<UIObject>& part : aside) part->SetVisible(false);
    co_await _takePhotosCtrl->TakePhotos();
    for (const Handle<UIObject>& part : aside)
        if (part != _btnSkip) part->SetVisible(true);
    if (couldSkip) SetSkipButtonActive(true);
    SetRecapsButtonActive(_dialogueManager->IsDialogueRecaps());
    SetAlwaysOnTop(true);
}

// Empties the scene in order: first texts, buttons and layers, then the actors, and finally
// overlay and bars together. It ends when both of these are done, and touch is held for the whole
// time.
Task<> DialogueWindow::HideAll(bool canClickOtherWindow) {
    TouchHold hold;
    SetDialogueText("");
    SetSkipButtonActive(false);
    SetRecapsButtonActive(false);
    SetContinueButtonActive(false);
    HideBackground();
    HideIllustration();
    HideAnimation();
    HideItemBubble(true);
    HidePhoneBackground();
    HidePhone();
    _listOptionsCtrl->SetVisible(false);
    co_await AllActorExit();
    TaskSource<> dark;
    // The time follows the present darkness, so the speed is the same: 0.25 seconds from 0.5 and
    // 0.4 seconds from 0.8. The panel is switched only at the end, as an earlier change could make
    // the scene vanish at once.
    FadeOverlay(0, _overlay->Alpha() / 2, [this, canClickOtherWindow, dark] {
        AvtiveContentPanel(!canClickOtherWindow);
        dark.Set();
    });
    co_await HideLetterBox();
    co_await std::move(dark).GetTask();  // also over when something else has taken the overlay
}

// Actors

Task<> DialogueWindow::ActorEnter(std::string actorName, std::string leftOrRight, std::string mood, int seatIndex,
                                  std::string specialParam, Callback complete) {
    // Nobody enters before the bars are in place.
    co_await ShowLetterBox();
    co_await _stage->Enter(std::move(actorName), std::move(leftOrRight), std::move(mood), seatIndex,
                           std::move(specialParam), std::move(complete));
}
Task<> DialogueWindow::ActorExit(std::string actorName) {
    return _stage->Exit(std::move(actorName));
}
Task<> DialogueWindow::AllActorExit() {
    return _stage->AllExit();
}
Task<> DialogueWindow::UpdateHighlightActor(std::string actorName, std::string) {
    return _stage->Highlight(std::move(actorName));
}
Task<> DialogueWindow::UpdateHighlightActorAndShowDialogue(std::string actorName, std::string mood,
                                                           std::string displayName, bool playAnimation) {
    return _stage->Speak(std::move(actorName), std::move(mood), std::move(displayName), playAnimation);
}
Task<> DialogueWindow::UpdateActorMood(std::string actorName, std::string mood) {
    return _stage->ChangeMood(std::move(actorName), std::move(mood));
}
Task<> DialogueWindow::RedressActor(std::string actorName) {
    // An actor who isn't on the stage is passed over, and the task ends at once.
    if (auto actor = _stage->Find(actorName)) co_await actor->Redress();
}
Task<> DialogueWindow::ChangeDirection(std::string actorName, std::string leftOrRight) {
    return _stage->ChangeDirection(std::move(actorName), std::move(leftOrRight));
}
void DialogueWindow::UpdateActorOrientation(std::string actorName, std::string leftOrRight) {
    _stage->SetOrientation(actorName, leftOrRight);
}

}  // namespace Game
