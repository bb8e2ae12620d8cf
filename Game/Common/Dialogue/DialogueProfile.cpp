#include "Game/Common/Dialogue/DialogueProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DialogueProfile);

bool DialogueProfile::IsCompleted(int) const {
    NotBuilt("DialogueProfile::IsCompleted");
    return false;
}

}  // namespace Game
