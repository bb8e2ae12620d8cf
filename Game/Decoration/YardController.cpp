/*
 * Sets the pieces of the yard when it starts. If LastTask is finished, each piece is opened in the
 * profile first, so that its RefreshDisplay comes after the change.
 */
#include "Game/Decoration/YardController.h"

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"

namespace Game {

REGISTER_CLASS(YardController);

void YardController::OnStart() {
    const bool isOpen = Profile<DecorationTaskProfile>()->CheckTaskFinished(LastTask);
    for (const auto& piece : GetObject().GetAllInChildren<DecorationItemBase>(true)) {
        if (isOpen) Profile<DecorationProfile>()->Open(piece->Id);
        piece->RefreshDisplay();
    }
}

}  // namespace Game
