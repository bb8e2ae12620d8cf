// How the heroine's hair moves in the clips of a cut-scene.
#pragma once

#include <string>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DialogueHairAnimationEntry : DataEntry {
    std::string AnimationClipName, AssetName;

    CLASS(DialogueHairAnimationEntry, DataEntry, AnimationClipName, AssetName)
};

class DialogueHairAnimationConfig : public DataCollection<DialogueHairAnimationEntry> {
public:
    std::string QueryAssetNameByClipName(const std::string& clipName) const;  // empty: it keeps still
    std::string IdPrefix() const override { return ClassName(); }             // its rows are found here only

    CLASS(DialogueHairAnimationConfig, DataCollection<DialogueHairAnimationEntry>)
};

}  // namespace Game
