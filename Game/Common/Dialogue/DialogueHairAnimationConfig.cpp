/*
 * Finds the hair asset for an animation clip by linear search; when several rows share a clip
 * name, the first counts.
 */
#include "Game/Common/Dialogue/DialogueHairAnimationConfig.h"

#include <algorithm>

namespace Game {

REGISTER_CLASS(DialogueHairAnimationConfig);

std::string DialogueHairAnimationConfig::QueryAssetNameByClipName(const std::string& clipName) const {
    auto found = std::ranges::find(Entries, clipName, &DialogueHairAnimationEntry::AnimationClipName);
    return found == Entries.end() ? "" : found->AssetName;
}

}  // namespace Game
