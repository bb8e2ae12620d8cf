// A feast as the game's own server sends it; its calendar lies beside the built content.
//
//     InGameEvent feast = DeliveredFeast(BuiltContent(), "Easter_Island");
//     Profile<MiniMapProfile>()->OnServerDataFetched(&feast);
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

// Reads the calendar's config into a MiniMapConfig and writes it out again with wire names, so the
// event carries JSON in the server's own form. The feast began an hour ago and ends that many
// hours from now: 48 makes a span of 49 hours, 0.05 leaves 180 seconds, and 0 ends it at once.
inline InGameEvent FeastEvent(const TextLine& config, const std::string& theme, double hours) {
    MiniMapConfig feast;
    FromText(config, 1, feast);
    const int64_t now = TimeKit::GetServerUnixTime();
    // Filled by position, so the order must follow the fields of InGameEvent.
    return {"food_festival",
            theme,
            3600001,
            now - 3600,
            now + static_cast<int64_t>(hours * 3600),
            Json::Parse(ToJsonText(feast, FieldNames::Wire)),
            {}};
}

// Themes come in calendar order, doubled ones included; a feast line without a theme gives an
// empty string.
inline std::vector<std::string> DeliveredFeasts(const std::string& content) {
    std::vector<std::string> themes;
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines())
        if (line[2].AsText() == "food_festival") themes.push_back(line["theme"].AsText(""));
    return themes;
}

inline InGameEvent DeliveredFeast(const std::string& content, const std::string& theme, double hours = 48) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    // The first line that fits wins, and it must have a config child.
    for (const TextLine& line : calendar.Lines())
        if (line[2].AsText() == "food_festival" && line["theme"].AsText("") == theme)
            return FeastEvent(*line.Child("config"), theme, hours);
    throw std::runtime_error("the calendar has no feast " + theme);
}

}  // namespace Game
