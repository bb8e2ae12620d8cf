// The fishing event as the game's own server announces it; its calendar lies beside the built content.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/MiniGames.h"

namespace Game {

// The event began a minute ago, so it is running at once. The config goes through JSON with the
// wire names, so reading it is tested too. Announcing the same id again goes on with that event,
// another id begins a new one. The event itself lives only as long as this call.
inline void AnnounceFishing(const VorazFishingConfig& config, int id = 1, double hours = 48) {
    const int64_t now = TimeKit::GetServerUnixTime();
    const InGameEvent event{"voraz_fishing",
                            "voraz_fishing",
                            id,
                            now - 60,
                            now + static_cast<int64_t>(hours * 3600),
                            Json::Parse(ToJsonText(config, FieldNames::Wire)),
                            {}};
    Profile<VorazFishingProfile>()->OnServerDataFetched(&event);
}

// Takes the first calendar line whose third field names the fishing event and reads its "config"
// child. A calendar without one throws, so no test goes on with an empty config.
inline VorazFishingConfig DeliveredFishing(const std::string& content) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != "voraz_fishing") continue;
        VorazFishingConfig config;
        FromText(*line.Child("config"), 1, config);
        return config;
    }
    throw std::runtime_error("the calendar has no fishing");
}

// Tells that a level of the event has ended.
template <class Key>
void EndFishingLevel(Key key, LevelType type = LevelType::VorazFishing) {
    // Only the type is filled in, by which the event tells its own levels from others. The
    // statistics stay empty.
    auto level = std::make_shared<LevelInfo>();
    level->LevelType = type;
    Messages().DispatchMessage(key, std::make_shared<LevelStatistics>(), level);
}

}  // namespace Game
