#include "Game/Guide/GuideManager.h"

#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

void GuideManager::Init() {
    NotBuilt("GuideManager::Init");
}

bool GuideManager::IsInGuide() const {
    NotBuilt("GuideManager::IsInGuide");
    return false;
}

bool GuideManager::CheckGuideIsPlayingById(int) const {
    NotBuilt("GuideManager::CheckGuideIsPlayingById");
    return false;
}

bool GuideManager::CheckIsCookingStepErrorGuide() const {
    NotBuilt("GuideManager::CheckIsCookingStepErrorGuide");
    return false;
}

bool GuideManager::CheckGuideComplete(int) const {
    NotBuilt("GuideManager::CheckGuideComplete");
    return true;
}

void GuideManager::Complete(int, bool) {
    NotBuilt("GuideManager::Complete");
}

void GuideManager::CheckGuideTrigger(TriggerGuideType, Value, Callback, Value) {
    NotBuilt("GuideManager::CheckGuideTrigger");
}

// Who has entered the game once counts as having passed every forced step.
bool GuideManager::CheckForceGuideFinishedById(int) const {
    NotBuilt("GuideManager::CheckForceGuideFinishedById");
    return Profile<FirstProfile>()->CheckFirstFinishedStatus(FirstType::FirstEnterGame);
}

bool GuideManager::CheckAndPreSetForceGuideScene() {
    NotBuilt("GuideManager::CheckAndPreSetForceGuideScene");
    return false;
}

REGISTER(KeepsSounding{[] { return GuideManager::Instance().IsInGuide(); }});

}  // namespace Game
