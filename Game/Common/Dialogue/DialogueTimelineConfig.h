// Cut-scenes of the home: where the camera stands when one begins.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DialogueTimelineEntry : DataEntry {
    Vec3 CameraPos;
    CLASS(DialogueTimelineEntry, DataEntry, CameraPos)
};

class DialogueTimelineConfig : public DataCollection<DialogueTimelineEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }  // its ids are found here only
    CLASS(DialogueTimelineConfig, DataCollection<DialogueTimelineEntry>)
};

}  // namespace Game
