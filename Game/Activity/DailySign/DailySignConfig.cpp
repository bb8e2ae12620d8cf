/*
 * Finds what a day of signing in may bring, and checks the table's items and weights.
 */
#include "Game/Activity/DailySign/DailySignConfig.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(DailySignConfig);

const std::vector<RewardRandom>& DailySignConfig::QueryByDay(int day) const {
    // Day 1 is row 430001, day 7 is row 430007.
    constexpr int DayZero = 430000;
    if (const DailySignEntry* row = QueryById(DayZero + day)) return row->Rewards;
    Log::Error(Format("DailySignConfig has no row {0}, for day {1}", DayZero + day, day));
    // Static, because the caller gets a reference that must outlive this call.
    static const std::vector<RewardRandom> none;
    return none;
}

void DailySignConfig::Check(TableCheck& check) const {
    for (const DailySignEntry& row : Entries) {
        check.At(row);
        int weights = 0;
        for (const RewardRandom& reward : row.Rewards) {
            check.NeedsItem("Rewards", reward.Id);
            weights += reward.Probability;
        }
        // DrawDay picks by weight, so a row whose weights add up to 0 could bring nothing but its
        // fallback coins.
        check.That(weights > 0, "has nothing that can be drawn");
    }
}

}  // namespace Game
