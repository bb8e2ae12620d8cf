// Puts a picture into chosen places of a skeleton: the ordered dish on a plate, the wanted toy in a bubble. It dresses
// a skin of its own, so other skeletons of the same kind keep theirs.
//
//     MatchSkeletonController SkinName=default
//         MatchDatas Slot=dish AttachmentName=Dish
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

struct MatchSkeletonData {
    std::string Slot;
    std::string AttachmentName;
    RECORD(MatchSkeletonData, Slot, AttachmentName)
};

class MatchSkeletonController : public SkeletalAnimation {
public:
    std::vector<MatchSkeletonData> MatchDatas;
    std::string SkinName;

    // The pieces that show the sprite now, one for each of MatchDatas; the second form puts such pieces back.
    std::vector<AttachmentRef> ChangeAttachment(std::shared_ptr<const Sprite> sprite);
    void ChangeAttachment(const std::vector<AttachmentRef>& attachments);

private:
    Engine::Skin& TargetSkin();
    std::shared_ptr<Engine::Skin> _targetSkin;

    CLASS(MatchSkeletonController, SkeletalAnimation, MatchDatas, SkinName)
};

}  // namespace Game
