// What the days of a week of signing in can bring: one row for each, of which one thing is drawn.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct RewardRandom {
    int Id = 0;  // 1100300: coins of the highest city, as many as its restaurant pays
    int Amount = 0;
    int Probability = 0;  // its weight
    RECORD(RewardRandom, Id, Amount, Probability)
};

struct DailySignEntry : DataEntry {
    std::vector<RewardRandom> Rewards;
    CLASS(DailySignEntry, DataEntry, Rewards)
};

class DailySignConfig : public DataCollection<DailySignEntry> {
public:
    static constexpr int DaysOfWeek = 7;
    const std::vector<RewardRandom>& QueryByDay(int day) const;  // 1 to 7; empty, and logged, without a row
    void Check(TableCheck& check) const override;

    CLASS(DailySignConfig, DataCollection<DailySignEntry>)
};

}  // namespace Game
