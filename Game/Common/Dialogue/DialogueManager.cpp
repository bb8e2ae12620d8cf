#include "Game/Common/Dialogue/DialogueManager.h"

#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DialogueManager);

DialogueManager::DialogueManager() = default;
DialogueManager::~DialogueManager() = default;

void DialogueManager::Init() {}
void DialogueManager::Initialize() {
    NotBuilt("DialogueManager::Initialize");
}
bool DialogueManager::CheckDialogueTrigger(TriggerDialogueType, Value, Callback, float) {
    NotBuilt("DialogueManager::CheckDialogueTrigger");
    return false;
}
void DialogueManager::PlayDialogue(int, Callback complete) {
    NotBuilt("DialogueManager::PlayDialogue");
    if (complete) complete();
}
void DialogueManager::DialogueRecaps(int) {
    NotBuilt("DialogueManager::DialogueRecaps");
}
int DialogueManager::DialogueId() const {
    return 0;
}
bool DialogueManager::IsAutoPlay() const {
    return false;
}
bool DialogueManager::IsGetHigherScores() const {
    return false;
}
int DialogueManager::SelectedRewardId() const {
    return 0;
}
std::shared_ptr<DressUpData> DialogueManager::TryItDressUpData() const {
    return nullptr;
}
void DialogueManager::ContinueDialogue(bool) {
    NotBuilt("DialogueManager::ContinueDialogue");
}
void DialogueManager::SkipDialogue() {
    NotBuilt("DialogueManager::SkipDialogue");
}
void DialogueManager::SetAutoPlay(bool) {
    NotBuilt("DialogueManager::SetAutoPlay");
}
void DialogueManager::OnBack() {
    NotBuilt("DialogueManager::OnBack");
}
Task<> DialogueManager::SetSelectedRewardId(int, bool) {
    NotBuilt("DialogueManager::SetSelectedRewardId");
    return {};
}
std::string DialogueManager::CheckActorDisplayName(const std::string& name) const {
    return name;
}
Task<std::string> DialogueManager::CreateAsset(std::string) {
    NotBuilt("DialogueManager::CreateAsset");
    return {};
}
Task<std::shared_ptr<DialogueTextData>> DialogueManager::QueryCurrentDialogueTextData() {
    NotBuilt("DialogueManager::QueryCurrentDialogueTextData");
    return {};
}
void DialogueManager::DebugLog(const std::string&) const {}
void DialogueManager::DialogueStarted() {}
void DialogueManager::RunLine(const ScriptLine&, Callback) {}
void DialogueManager::OnLineStatusChanged(const ScriptLine&) {}
void DialogueManager::DismissLine(Callback) {}
void DialogueManager::RunOptions(std::vector<ScriptOption>, std::function<void(int)>) {}
void DialogueManager::DialogueComplete() {}

}  // namespace Game
