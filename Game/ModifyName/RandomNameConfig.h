// Names for players who can't think of one.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct RandomNameEntry : DataEntry {
    std::string Language;
    std::vector<std::string> Names;
    CLASS(RandomNameEntry, DataEntry, Language, Names)
};

class RandomNameConfig : public DataCollection<RandomNameEntry> {
public:
    std::string IdPrefix() const override { return "RandomNameConfig"; }  // no item is looked up here by its id
    const RandomNameEntry* QueryRandomNameEntry()
        const;  // the English ones, whatever the game speaks; null without any
    std::string QueryRandomName() const;
    CLASS(RandomNameConfig, DataCollection<RandomNameEntry>)
};

}  // namespace Game
