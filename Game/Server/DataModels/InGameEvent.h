// One run of a timed event, as the game server schedules it. Each kind of event has a configuration and a player's
// state of its own, which its feature reads when it is handed the event.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Data/Records.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

ENUM(EventStatus, INACTIVE, ACTIVE, PENDING, RESULT_READY)

struct InGameEvent {
    std::string ActivityName;  // the activity that it feeds
    std::string EventName;     // its kind, such as "season_pass"
    int EventId = 0;           // another one is another run
    int64_t StartTime = 0;     // Unix seconds
    int64_t EndTime = 0;
    Json Config;
    Json Data;

    // Throw RecordError when there is no such object.
    template <class T>
    T ConvertConfig() const {
        return Convert<T>(Config);
    }
    template <class T>
    T ConvertData() const {
        return Convert<T>(Data);
    }
    RECORD(InGameEvent, ActivityName, EventName, EventId, StartTime, EndTime, Config, Data)

private:
    template <class T>
    static T Convert(const Json& json) {
        T record;
        FromJson(json.IsNull() ? Json(0) : json, record);  // nothing is no empty record
        return record;
    }
};

struct GetInGameEventRequest : ClientRequest {
    int LevelPlayed = 0;  // the highest one passed
    std::map<std::string, int>
        QueryEvents;  // activity to the event that the player is still bound to; -1: the current one
    RECORD_FROM(GetInGameEventRequest, ClientRequest, LevelPlayed, QueryEvents)
};

struct GetInGameEventsResult {
    int64_t ServerTime = 0;
    std::vector<InGameEvent> InGameEvents;
    RECORD(GetInGameEventsResult, ServerTime, InGameEvents)
};

// A player's state in an event.
struct GeneralEventData {
    EventStatus Status = EventStatus::INACTIVE;
    RECORD(GeneralEventData, Status)
};

struct RankEventData : GeneralEventData {
    int Score = 0;
    bool IsJoined = false;
    RECORD_FROM(RankEventData, GeneralEventData, Score, IsJoined)
};

struct TeamChestData : GeneralEventData {
    int Score = 0;
    RECORD_FROM(TeamChestData, GeneralEventData, Score)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetInGameEventRequest, GetInGameEventsResult> GetInGameEvents{
    "/ingame-event/GetInGameEvents"};
}  // namespace ServerHttpApi

}  // namespace Game
