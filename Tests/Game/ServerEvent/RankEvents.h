// Ranking events without a server: announced and joined by hand.
#pragma once

#include "Engine/Data/Records.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {

// Hands the activity what the server would send: an event that began a minute ago, ends in three
// days and is already joined. Announcing the same id again keeps the player's progress, and
// another id starts afresh. The default config goes through its wire text, because an event
// carries it as JSON.
inline void Announce(LeaderBoardActivity& activity, int id = 7) {
    const int64_t now = TimeKit::GetServerUnixTime();
    InGameEvent event{.ActivityName = activity.GetActivityName(),
                      .EventId = id,
                      .StartTime = now - 60,
                      .EndTime = now + 3 * 86400,
                      .Config = Json::Parse(ToJsonText(RankEventConfig(), FieldNames::Wire)),
                      .Data = Json::Parse(R"({"status":1,"isJoined":true})")};
    // The event lives on this function's stack, so the pointer is valid during the call and not
    // after it.
    activity.OnServerDataFetched(&event);
}

// Sends the messages of a level without playing one.
class RankWorld : public EconomyWorld {
protected:
    static std::shared_ptr<LevelInfo> LevelOf(LevelType type) {
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = type;
        return level;
    }
    // The level's type comes with the second message. A Begin that no Win follows stands for a
    // lost level.
    static void Begin(LevelType type) {
        Tell(MessageKey::LevelManager_LevelStart);
        Tell(MessageKey::LevelManager_GameStart, std::make_shared<LevelStatistics>(), LevelOf(type));
    }
    static void Win(LevelType type) {
        Tell(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(), LevelOf(type));
    }
};

}  // namespace Game
