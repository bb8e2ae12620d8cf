#include "Game/Common/Dialogue/DialogueManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DialogueManager);

void DialogueManager::Initialize() {
    NotBuilt("DialogueManager::Initialize");
}

bool DialogueManager::InDialogue() const {
    return false;
}

bool DialogueManager::IsDialogueRecaps() const {
    return false;
}

bool DialogueManager::CheckDialogueTrigger(TriggerDialogueType, Value, Callback, float) {
    NotBuilt("DialogueManager::CheckDialogueTrigger");
    return false;
}

void DialogueManager::PlayDialogue(int, Callback complete) {
    NotBuilt("DialogueManager::PlayDialogue");
    if (complete) complete();
}

}  // namespace Game
