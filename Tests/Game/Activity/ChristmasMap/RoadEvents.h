// The road to the hut as the game's own server announces it; its calendar lies beside the built content.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

// Starts an hour ago, so the road is open at once. The length counts from now and may be a
// fraction: 0.5 hours ends 1800 seconds ahead.
inline InGameEvent RoadEvent(const ChristmasMapConfig& config, int id = 3500001, double hours = 48) {
    const int64_t now = TimeKit::GetServerUnixTime();
    return {"general_christmas_map",
            "general_christmas_map",
            id,
            now - 3600,
            now + static_cast<int64_t>(hours * 3600),
            Json::Parse(ToJsonText(config, FieldNames::Wire)),
            {}};
}

// Reads the config of the first row that names the Christmas map, and throws if there is none.
inline ChristmasMapConfig DeliveredRoad(const std::string& content) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != "general_christmas_map") continue;
        ChristmasMapConfig config;
        FromText(*line.Child("config"), 1, config);
        return config;
    }
    throw std::runtime_error("the calendar has no road");
}

}  // namespace Game
