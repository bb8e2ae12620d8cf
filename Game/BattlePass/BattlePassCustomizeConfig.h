// The rules of the season pass that no season changes.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

class BattlePassCustomizeConfig : public DataCollection<DataEntry> {
public:
    int UnlockTripleScoreMinStage = 0;  // from this one on, a win after a win counts three times

    // Days on which wins count twice, for players who are stuck.
    int DoubleScoreMaxTimes = 0;  // in a season
    int DoubleScoreDuration_Hours = 0;
    int DoubleScoreMinInterval_Day = 0;
    int UnlockDoubleScoreMaxDiamonsAmount = 0;  // for players with no more gems than that

    std::string IdPrefix() const override { return ClassName(); }

    CLASS(BattlePassCustomizeConfig, DataCollection<DataEntry>, UnlockTripleScoreMinStage, DoubleScoreMaxTimes,
          DoubleScoreDuration_Hours, DoubleScoreMinInterval_Day, UnlockDoubleScoreMaxDiamonsAmount)
};

}  // namespace Game
