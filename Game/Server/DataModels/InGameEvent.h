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
    std::string EventName;     // its kind, one of InGameEventNames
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

namespace InGameEventNames {
inline constexpr const char* SMILEY_RANK = "smiley_rank";
inline constexpr const char* PIGGY_BANK = "piggy_bank";
inline constexpr const char* VORAZ_DIVING = "voraz_diving";
inline constexpr const char* VORAZ_FISHING = "voraz_fishing";
inline constexpr const char* CHAMPION_RANK = "champion_rank";
inline constexpr const char* SEASON_PASS = "season_pass";
inline constexpr const char* ACTIVITY_PASS = "activity_pass";
inline constexpr const char* FASHION_SALE = "fashion_sale";
inline constexpr const char* TEAM_TOURNAMENT = "team_tournament";
inline constexpr const char* BLACK_FRIDAY = "campaign_black_friday";
inline constexpr const char* WEEKLY = "campaign_weekly";
inline constexpr const char* New_Year = "campaign_new_year";
inline constexpr const char* ADVENT_CALENDAR = "general_advent_calendar";
inline constexpr const char* CHRISTMAS_MAP = "general_christmas_map";
inline constexpr const char* WELCOME_PACK = "welcome_pack";
inline constexpr const char* COINS_EXCHANGE = "coins_exchange";
inline constexpr const char* ADS_TIMES_REWARD = "ads_times_reward";
inline constexpr const char* DOUBLE_SEASON_PASS_POINTS = "double_season_pass_points";
inline constexpr const char* ADS_GEM_PACK = "ads_gem_pack";
inline constexpr const char* RETURN_TASK = "return_task";
inline constexpr const char* INVITE_FRIEND = "invite_friend";
inline constexpr const char* TEAM_CHEST = "team_chest";
inline constexpr const char* FOOD_FESTIVAL = "food_festival";
inline constexpr const char* DIZIVEZUVE_FUN = "general_dizivezuve_fun";
inline constexpr const char* BLOOM_BOOM = "general_rizav_evir";
inline constexpr const char* WAVE_RUNNERS = "general_sailing";
inline constexpr const char* RESTAURANT_PK = "cooking_pvp";
inline constexpr const char* PUZZLE_ACTIVE = "general_jigsaw_quest";
}  // namespace InGameEventNames

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetInGameEventRequest, GetInGameEventsResult> GetInGameEvents{
    "/ingame-event/GetInGameEvents"};
}  // namespace ServerHttpApi

}  // namespace Game
