// The race as the game's own server announces it; its calendar lies beside the built content.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/DataModels/PlayerData.h"

namespace Game {

// It began a minute ago, so it is running at once. The config goes through JSON under its wire
// names, so the profile reads it the way a server's answer is read.
inline InGameEvent RegattaEvent(const SailConfig& config, int id, double hours) {
    const int64_t now = TimeKit::GetServerUnixTime();
    return {"general_sailing",
            "general_sailing",
            id,
            now - 60,
            now + static_cast<int64_t>(hours * 3600),
            Json::Parse(ToJsonText(config, FieldNames::Wire)),
            {}};
}

// Takes the config of the first regatta in the calendar. The id and the times come from the
// caller, so the calendar's own dates do not matter.
inline InGameEvent DeliveredRegatta(const std::string& content, int id = 1500001, double hours = 72) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != "general_sailing") continue;
        SailConfig config;
        FromText(*line.Child("config"), 1, config);
        return RegattaEvent(config, id, hours);
    }
    throw std::runtime_error("the calendar has no regatta");
}

// Four rivals, one of them without a name, make five boats with the player.
inline std::vector<RacePlayer> Rivals() {
    return {
        {"r1", "Rosa", "38000011"}, {"r2", "Marlo", "38000001"}, {"r3", "", "38000013"}, {"r4", "Kaspar", "38000002"}};
}

}  // namespace Game
