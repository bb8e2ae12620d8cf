// Keeps the cloud's copy of the save and the local one together.
#pragma once

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class SaveFileSynchronizer : public Singleton<SaveFileSynchronizer> {
public:
    void TryUploadSave(bool isForceUpload);
};

}  // namespace Game
