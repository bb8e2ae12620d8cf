// What the player can read while a scene is loading.
#pragma once

#include <string>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct LittleNoteDataEntry : DataEntry {
    std::string TextId;  // the key of the text
    CLASS(LittleNoteDataEntry, DataEntry, TextId)
};

class LittleNoteConfig : public DataCollection<LittleNoteDataEntry> {
    CLASS(LittleNoteConfig, DataCollection<LittleNoteDataEntry>)
};

}  // namespace Game
