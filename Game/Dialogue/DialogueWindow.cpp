#include "Game/Dialogue/DialogueWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

UI_CLASS(DialogueWindow);

DialogueWindow::DialogueWindow() = default;

DialogueWindow::~DialogueWindow() = default;

std::string DialogueWindow::GetWindowName() const {
    return ClassViewName;
}

Task<> DialogueWindow::Initialize() {
    return {};
}

void DialogueWindow::BindExtensions() {}

void DialogueWindow::CloseWindow() {}

Handle<UIText> DialogueWindow::TextDialogue() const {
    NotBuilt("DialogueWindow::TextDialogue");
    return {};
}

void DialogueWindow::SetDialogueText(std::string) {
    NotBuilt("DialogueWindow::SetDialogueText");
}

void DialogueWindow::SetContinueButtonActive(bool) {
    NotBuilt("DialogueWindow::SetContinueButtonActive");
}

void DialogueWindow::SetSkipButtonActive(bool) {
    NotBuilt("DialogueWindow::SetSkipButtonActive");
}

void DialogueWindow::SetRecapsButtonActive(bool) {
    NotBuilt("DialogueWindow::SetRecapsButtonActive");
}

void DialogueWindow::HideDialogueRecaps() {
    NotBuilt("DialogueWindow::HideDialogueRecaps");
}

void DialogueWindow::RunOptions(std::vector<StoryOption>, std::function<void(int)>) {
    NotBuilt("DialogueWindow::RunOptions");
}

Task<> DialogueWindow::HideDialogueBox() {
    NotBuilt("DialogueWindow::HideDialogueBox");
    return {};
}

Task<> DialogueWindow::ShowChooseRewardPanel(std::vector<int>, bool) {
    NotBuilt("DialogueWindow::ShowChooseRewardPanel");
    return {};
}

Task<> DialogueWindow::ShowBackground(std::string) {
    NotBuilt("DialogueWindow::ShowBackground");
    return {};
}

void DialogueWindow::HideBackground() {
    NotBuilt("DialogueWindow::HideBackground");
}

Task<> DialogueWindow::ShowLetterBox() {
    NotBuilt("DialogueWindow::ShowLetterBox");
    return {};
}

Task<> DialogueWindow::HideLetterBox() {
    NotBuilt("DialogueWindow::HideLetterBox");
    return {};
}

Task<> DialogueWindow::ShowIllustration(std::string) {
    NotBuilt("DialogueWindow::ShowIllustration");
    return {};
}

void DialogueWindow::HideIllustration() {
    NotBuilt("DialogueWindow::HideIllustration");
}

Task<> DialogueWindow::ShowAnimation(std::string, std::string, bool, std::string, bool, bool) {
    NotBuilt("DialogueWindow::ShowAnimation");
    return {};
}

void DialogueWindow::HideAnimation() {
    NotBuilt("DialogueWindow::HideAnimation");
}

Task<> DialogueWindow::ShowItemBubble(std::string) {
    NotBuilt("DialogueWindow::ShowItemBubble");
    return {};
}

void DialogueWindow::HideItemBubble(bool) {
    NotBuilt("DialogueWindow::HideItemBubble");
}

Task<> DialogueWindow::ShowBlackCurtain(std::string) {
    NotBuilt("DialogueWindow::ShowBlackCurtain");
    return {};
}

Task<> DialogueWindow::HideBlackCurtain() {
    NotBuilt("DialogueWindow::HideBlackCurtain");
    return {};
}

Task<> DialogueWindow::ShowPhoneBackground(std::string, std::string) {
    NotBuilt("DialogueWindow::ShowPhoneBackground");
    return {};
}

void DialogueWindow::HidePhoneBackground() {
    NotBuilt("DialogueWindow::HidePhoneBackground");
}

Task<> DialogueWindow::ShowPhone(std::string, std::string, std::string) {
    NotBuilt("DialogueWindow::ShowPhone");
    return {};
}

void DialogueWindow::HidePhone() {
    NotBuilt("DialogueWindow::HidePhone");
}

Task<> DialogueWindow::TakePhotos() {
    NotBuilt("DialogueWindow::TakePhotos");
    return {};
}

Task<> DialogueWindow::HideAll(bool) {
    NotBuilt("DialogueWindow::HideAll");
    return {};
}

Task<> DialogueWindow::ActorEnter(std::string, std::string, std::string, int, std::string, Callback complete) {
    NotBuilt("DialogueWindow::ActorEnter");
    if (complete) complete();
    return {};
}

Task<> DialogueWindow::ActorExit(std::string) {
    NotBuilt("DialogueWindow::ActorExit");
    return {};
}

Task<> DialogueWindow::AllActorExit() {
    NotBuilt("DialogueWindow::AllActorExit");
    return {};
}

Task<> DialogueWindow::UpdateHighlightActor(std::string, std::string) {
    NotBuilt("DialogueWindow::UpdateHighlightActor");
    return {};
}

Task<> DialogueWindow::UpdateHighlightActorAndShowDialogue(std::string, std::string, std::string, bool) {
    NotBuilt("DialogueWindow::UpdateHighlightActorAndShowDialogue");
    return {};
}

Task<> DialogueWindow::UpdateActorMood(std::string, std::string) {
    NotBuilt("DialogueWindow::UpdateActorMood");
    return {};
}

Task<> DialogueWindow::ChangeDirection(std::string, std::string) {
    NotBuilt("DialogueWindow::ChangeDirection");
    return {};
}

void DialogueWindow::UpdateActorOrientation(std::string, std::string) {
    NotBuilt("DialogueWindow::UpdateActorOrientation");
}

}  // namespace Game
