// What the save says about itself.
#pragma once

#include "Engine/Data/DateTime.h"
#include "Engine/Data/Version.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class MetaProfile : public PersistentScriptableObject {
public:
    std::string ClientVersion;    // of the application that last opened the save
    std::string SaveTime;         // UTC, as dates are saved
    std::string ParentSignature;  // of the save that was last uploaded to or taken from the cloud

    void SetSaveTime();
    DateTime GetSaveTime() const;  // the smallest date when there is none
    Version GetClientVersion();
    void UpdateClientVersion();
    void UpdateParentSignature(std::string signature);

    CLASS(MetaProfile, PersistentScriptableObject, ClientVersion, SaveTime, ParentSignature)
};

}  // namespace Game
