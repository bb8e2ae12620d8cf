/*
 * Creates the script runner, answers questions about the current story and writes the log. Init
 * connects the runner to this manager and must run before a script can play. The getters read from
 * _story without a check, relying on it never being null.
 */
#include "Game/Common/Dialogue/DialogueManager.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/StoryInProgress.h"

namespace Game {

REGISTER_CLASS(DialogueManager);

DialogueManager::DialogueManager() : _story(std::make_unique<StoryInProgress>()) {}
// Defined here because the header only declares StoryInProgress, and unique_ptr needs the full
// type to delete it.
DialogueManager::~DialogueManager() = default;

void DialogueManager::Init() {
    _runner = std::make_unique<ScriptRunner>(*this, Commands(), *this);
    // What begins with $$ is remembered by later stories.
    _runner->OnVariableSet = [this](const std::string& name, const std::string& value) {
        // A recap leaves the profile's remembered choices untouched.
        if (name.starts_with("$$") && !_isDialogueRecaps) _dialogueProfile->Decide(name, value);
    };
}

int DialogueManager::DialogueId() const {
    return _currentDialogue ? _currentDialogue->Id : 0;
}
bool DialogueManager::IsAutoPlay() const {
    return _story->IsAutoPlay;
}
bool DialogueManager::IsGetHigherScores() const {
    return _story->IsGetHigherScores;
}
int DialogueManager::SelectedRewardId() const {
    return _story->TempData.SelectedRewardId;
}
std::shared_ptr<DressUpData> DialogueManager::TryItDressUpData() const {
    return _story->TryItDressUpData;
}

void DialogueManager::DebugLog(const std::string& message) const {
    // Silent unless IsDebugLog is set, whereas DebugLogError always writes.
    if (IsDebugLog) Log::Debug(Format("剧情对话日志 -> {0},  {1}", message, Clock::Time()));
}
void DialogueManager::DebugLogError(const std::string& message) const {
    Log::Error(Format("剧情对话日志 -> {0},  {1}", message, Clock::Time()));
}

}  // namespace Game
