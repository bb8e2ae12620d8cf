// What the save says about itself.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Engine/Data/Version.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

// An "…EndTime" in the save; see SavedTimes.
struct SavedEnd {
    int64_t Saved = 0;  // as it stands there
    int64_t Set = 0;    // as it was set
    int64_t Open = 0;   // what MetaProfile::OpenSeconds is at the latest when it has come
    RECORD(SavedEnd, Saved, Set, Open)
};

class MetaProfile : public PersistentScriptableObject {
public:
    std::string ClientVersion;  // of the application that last opened the save
    std::string SaveTime;       // UTC, as dates are saved
    int64_t GameTime = 0;       // the same on the game's own clock, in Unix seconds; with the next one for SavedTimes
    static constexpr size_t RememberedSessions = 100;
    std::vector<int64_t> SessionStarts;
    int64_t ClockBehind = 0;  // seconds by which the device's is, as the server has said
    int64_t OpenSeconds = 0;  // so long was the game open until GameTime, all sessions together
    int64_t Latest = 0;       // time that the game has seen since the server last told it; an earlier one is doubtful
    std::map<std::string, SavedEnd> Ends;  // by profile and field
    std::string ParentSignature;      // of the save that was last uploaded to or taken from the cloud
    std::string TravellingSignature;  // of the last one that was sent, whether or not it has arrived
    std::string AgreedProgress;       // what the player had when this device and the cloud last agreed
    std::string PlayedTime;           // UTC, when he last won a level

    void BeginSession();
    void SetSaveTime();
    DateTime GetSaveTime() const;    // the smallest date when there is none
    DateTime GetPlayedTime() const;  // of earlier saves, when they were written
    Version GetClientVersion();
    void UpdateClientVersion();
    void UpdateParentSignature(std::string signature);
    void FixErrorData() override;

    CLASS(MetaProfile, PersistentScriptableObject, ClientVersion, SaveTime, GameTime, SessionStarts, ClockBehind,
          OpenSeconds, Latest, Ends, ParentSignature, TravellingSignature, AgreedProgress, PlayedTime)
};

}  // namespace Game
