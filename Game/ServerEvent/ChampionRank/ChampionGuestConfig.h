// Who comes with a will of his own to the fifth level of a champions' round, by what the level counts.
#pragma once

#include <vector>

#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

struct ChampionGuestEntry : DataEntry {
    std::vector<LevelGoal> Goals;
    std::vector<CustomerWeight> Guests;
    CLASS(ChampionGuestEntry, DataEntry, Goals, Guests)
};

class ChampionGuestConfig : public DataCollection<ChampionGuestEntry> {
public:
    const std::vector<CustomerWeight>& GuestsFor(LevelGoal goal) const;  // none: it can't be a fifth level
    void Check(TableCheck& check) const override;

private:
    CLASS(ChampionGuestConfig, DataCollection<ChampionGuestEntry>)
};

}  // namespace Game
