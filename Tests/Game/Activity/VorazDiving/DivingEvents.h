// The diving event as the game's own server announces it; its calendar lies beside the built content.
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

// Sends the config through JSON with its wire names, as a server answer would come, to the diving
// profile. The event began a minute ago and lasts 48 hours unless told otherwise; fractions of an
// hour work, as 0.5 gives 1800 seconds.
inline void AnnounceDiving(const VorazDiving& config, int id = 1, double hours = 48) {
    const int64_t now = TimeKit::GetServerUnixTime();
    const InGameEvent event{"voraz_diving",
                            "voraz_diving",
                            id,
                            now - 60,
                            now + static_cast<int64_t>(hours * 3600),
                            Json::Parse(ToJsonText(config, FieldNames::Wire)),
                            {}};
    Profile<VorazDivingProfile>()->OnServerDataFetched(&event);
}

// Takes the first calendar line whose third field is the activity's name. It throws if there is
// none, so a window is never looked at with an empty event.
inline VorazDiving DeliveredDiving(const std::string& content) {
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        if (line[2].AsText() != "voraz_diving") continue;
        VorazDiving config;
        FromText(*line.Child("config"), 1, config);
        return config;
    }
    throw std::runtime_error("the calendar has no diving");
}

}  // namespace Game
