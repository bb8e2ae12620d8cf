// How a restaurant's room stands behind a story. A row has the restaurant's id.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct BackgroundEntry : DataEntry {
    int PrefabScale = 200;
    Vec2 PrefabPosOffset;

    CLASS(BackgroundEntry, DataEntry, PrefabScale, PrefabPosOffset)
};

class DialogueBackgroundConfig : public DataCollection<BackgroundEntry> {
public:
    BackgroundEntry QueryBackgroundEntryById(int restaurantId) const;  // without a row: as usual
    std::string IdPrefix() const override { return ClassName(); }      // restaurants' ids mean the restaurants

    CLASS(DialogueBackgroundConfig, DataCollection<BackgroundEntry>)
};

}  // namespace Game
