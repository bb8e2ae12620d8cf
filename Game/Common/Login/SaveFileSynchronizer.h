// Keeps the cloud's copy of the save and the local one together. Each save remembers which copy it last agreed with: as
// long as the cloud still has that one, this device's save may replace it. Otherwise another device has played on, and
// the player chooses which progress he keeps, unless he has done nothing here since then.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class SaveFileSynchronizer : public Singleton<SaveFileSynchronizer>, public Object {
public:
    void Init();                            // once: from then on the cloud hears of each stored save
    bool NeedToShowProgressWindow = false;  // another device has played on: the player must choose

    void TryUploadSave(bool isForceUpload);  // else not more than every 15 minutes
    Task<bool> TrySynchronize();             // true when this device's save has been uploaded; never throws

    // The two answers to the choice. Taking the cloud's progress starts the game over with it.
    Task<bool> UploadToServer();
    bool OverwriteWithServerSave();
    // Lets the player choose between the two. A device that has nothing to lose may take the cloud's copy unasked.
    Task<> OpenProgressReplaceWindow(Callback onClose, bool isCanImmediateUseServerData);
    bool CheckImmediateUseServerData();  // true when it has done so, and the game starts over

private:
    void OnJumpScene();
    void OnStored(const bool& isForced) { TryUploadSave(isForced); }
    void OnPause(const bool& isPaused);
    void OnLevelWon();
    Task<> UploadWhatWasWon();
    Task<> UploadOnceMore();
    Task<bool> Synchronize();
    Task<bool> TryUploadSaveFile();

    double _nextSynchronizeTime = 0;  // of the game's own clock, which nobody sets back
    Task<bool> _synchronizing;        // one at a time: each forgets what the last one has loaded
    Task<> _following;                // a forced upload that came meanwhile
};

}  // namespace Game
