// A season as the event server would send it, with a short ladder:
//
//     Profile<BattlePassProfile>()->OnServerDataFetched(&SeasonEvent(7));
#pragma once

#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/SeasonPass.h"

namespace Game {

// A stage line holds its number and the points that reach it, here 0, 5 and 12. The tests in
// SeasonPassTest.cpp count on these points, on the single gems and on the ratio of 0.5, so a
// change here changes their sums.
inline constexpr const char* ShortSeason = R"(
config IsReusable=yes DiamondExchangeScoreRatio=0.5
    Stages
        0 0
            FreeReward
                Rewards
                    Id=1100100 AmountMin=1 AmountMax=1
            GoldenPremiumReward
                Rewards
                    Id=12140301 AmountMin=1 AmountMax=1
                    Id=12170331 AmountMin=1 AmountMax=1
        1 5
            FreeReward
                Rewards
                    Id=1100100 AmountMin=1 AmountMax=1
            SilverPremiumReward
                Rewards
                    Id=1100100 AmountMin=1 AmountMax=1
        2 12
            GoldenPremiumReward Type=3
                Rewards
                    Id=1100100 AmountMin=1 AmountMax=1
    ScoreSale
        points_1 OldAddScore=3 AddScore=5
        points_all AddMax=yes
)";

// The text becomes a config and then JSON with the names used on the wire, so that the profile
// reads it as it would a server's answer. Times count from the server's clock now: with the
// defaults the season began a day ago and has 27 days left. Another text must have its config as
// the first line, as only that one is read.
inline InGameEvent SeasonEvent(int id, double startsInDays = -1, double days = 28, const char* text = ShortSeason) {
    TextTree tree = TextTree::Parse(text, "season");
    SeasonPassConfig config;
    FromText(tree.Lines()[0], 1, config);
    const int64_t start = TimeKit::GetServerUnixTime() + static_cast<int64_t>(startsInDays * 86400);
    return {"season_pass",
            "season_pass",
            id,
            start,
            start + static_cast<int64_t>(days * 86400),
            Json::Parse(ToJsonText(config, FieldNames::Wire)),
            {}};
}

// A season that the game's own server sends; its calendar lies beside the built content.
inline InGameEvent DeliveredSeason(const std::string& content, const std::string& theme = "season_pass",
                                   double startsInDays = -1) {
    // Keeps the short ladder if no line of the calendar fits the theme.
    InGameEvent event = SeasonEvent(1300001, startsInDays);
    event.EventName = theme;
    TextTree calendar = TextTree::Load(content + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines()) {
        // A line that names no theme counts as "season_pass". There is no break, so the last line
        // that fits wins.
        if (line[2].AsText() != "season_pass" || line["theme"].AsText("season_pass") != theme) continue;
        SeasonPassConfig season;
        FromText(*line.Child("config"), 1, season);
        event.Config = Json::Parse(ToJsonText(season, FieldNames::Wire));
    }
    return event;
}

}  // namespace Game
