// The flower and the cake as the game's own server announces them.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Activity/Streak/StreakProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

// The config is written as JSON with its wire names and parsed again, so a test takes the same way
// in as a server answer. The start lies a minute back, so the event already runs.
template <class Config>
void AnnounceStreak(StreakProfile& run, const Config& config, int id = 1, double hours = 48) {
    const int64_t now = TimeKit::GetServerUnixTime();
    const InGameEvent event{run.GetActivityName(),
                            run.GetActivityName(),
                            id,
                            now - 60,
                            now + static_cast<int64_t>(hours * 3600),
                            Json::Parse(ToJsonText(config, FieldNames::Wire)),
                            {}};
    run.OnServerDataFetched(&event);
}

// As it stands in the calendar beside the built content.
template <class Config>
Config DeliveredStreak(const StreakProfile& run, const std::string& content) {
    // The calendar lies one directory above the content. The first line whose third field is the
    // activity's name wins, and a missing one throws, so no test goes on with an empty config.
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != run.GetActivityName()) continue;
        Config config;
        FromText(*line.Child("config"), 1, config);
        return config;
    }
    throw std::runtime_error("the calendar has no " + run.GetActivityName());
}

// No level is played: only the message goes out, with blank statistics and a level that knows
// nothing but its type. Every listener gets it, so one call moves both flower and cake.
template <class Key>
void EndStreakLevel(Key key, LevelType type = LevelType::Normal) {
    auto level = std::make_shared<LevelInfo>();
    level->LevelType = type;
    Messages().DispatchMessage(key, std::make_shared<LevelStatistics>(), level);
}

}  // namespace Game
