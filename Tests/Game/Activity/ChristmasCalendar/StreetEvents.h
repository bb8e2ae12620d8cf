// The fourteen windows as the game's own server announces them; its calendar lies beside the built content.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

// Takes the first row whose third column names the advent calendar and reads its config child.
// Without such a row it throws, so a test cannot go on with an empty street.
inline AdventCalendarConfig DeliveredStreet(const std::string& content) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != "general_advent_calendar") continue;
        AdventCalendarConfig config;
        FromText(*line.Child("config"), 1, config);
        return config;
    }
    throw std::runtime_error("the calendar has no street");
}

// Starts now and lasts 14 days of 86400 seconds. The config is written as JSON with the wire
// names, so the profile has to parse it as it would a real announcement.
inline InGameEvent StreetEvent(const AdventCalendarConfig& config, int id = 3400001) {
    const int64_t now = TimeKit::GetServerUnixTime();
    return {"general_advent_calendar",
            "general_advent_calendar",
            id,
            now,
            now + 14 * 86400,
            Json::Parse(ToJsonText(config, FieldNames::Wire)),
            {}};
}

}  // namespace Game
