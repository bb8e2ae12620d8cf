// What the save says about itself.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Frame.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/Version.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

// An "…EndTime" that is still to come, or would be if the clock were earlier; see SavedTimes.
struct SavedEnd {
    int64_t Saved = 0;  // as it stands in its profile
    int64_t Set = 0;    // as the game has set it
    int64_t Left = 0;   // so many seconds can the game still be open before it, at most
    RECORD(SavedEnd, Saved, Set, Left)
};

class MetaProfile : public PersistentScriptableObject {
public:
    std::string ClientVersion;  // of the application that last opened the save
    std::string SaveTime;       // UTC, as dates are saved
    int64_t GameTime = 0;       // the same on the game's own clock, in Unix seconds; with the next one for SavedTimes
    static constexpr size_t RememberedSessions = 100;
    std::vector<int64_t> SessionStarts;
    int64_t ClockBehind = 0;  // seconds by which the device's is, as the server has said
    int64_t LatestSeen = 0;   // by a clock, since the server last told the time; an earlier one is doubtful
    int64_t MovedUntil = 0;   // the same in earlier saves
    double NotedAt = Clock::Time();  // when the ends were last looked at; for this session alone
    // By profile and field.
    std::map<std::string, SavedEnd> Ends;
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
          LatestSeen, MovedUntil, Ends, ParentSignature, TravellingSignature, AgreedProgress, PlayedTime)
};

}  // namespace Game
