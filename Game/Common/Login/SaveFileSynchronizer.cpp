#include "Game/Common/Login/SaveFileSynchronizer.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void SaveFileSynchronizer::TryUploadSave(bool) {
    NotBuilt("SaveFileSynchronizer::TryUploadSave");
}

}  // namespace Game
