/*
 * Puts other pictures on a skeleton by dressing it in a skin of its own. ChangeAttachment with a
 * sprite makes one attachment for each row of MatchDatas and hands them to the other overload,
 * which sets them and wears the skin.
 */
#include "Game/Common/Animation/MatchSkeletonController.h"

#include "Engine/Core/Log.h"

namespace Game {

REGISTER_CLASS(MatchSkeletonController);

Engine::Skin& MatchSkeletonController::TargetSkin() {
    if (_targetSkin) return *_targetSkin;
    std::shared_ptr<Engine::Skin> shared = SkeletonAnimation()->Data->FindSkin(SkinName);
    if (!shared) Log::Error(Name() + " has no skin " + SkinName + " to put pictures into", "Animation");
    // The changes go into a clone, so the skin in the skeleton's data stays as it is. Once made,
    // it is used without another look at SkinName.
    _targetSkin = shared ? shared->Clone(SkinName) : std::make_shared<Engine::Skin>(SkinName);
    return *_targetSkin;
}

std::vector<AttachmentRef> MatchSkeletonController::ChangeAttachment(std::shared_ptr<const Sprite> sprite) {
    const SkeletonData& data = *SkeletonAnimation()->Data;
    std::vector<AttachmentRef> changed;
    for (const MatchSkeletonData& match : MatchDatas) {
        AttachmentRef worn = TargetSkin().Get(data.FindSlot(match.Slot), match.AttachmentName);
        if (!worn) Log::Error(Name() + " has no " + match.AttachmentName + " in the slot " + match.Slot, "Animation");
        // A missing one leaves a null in its place, so that index i still belongs to
        // MatchDatas[i].
        changed.push_back(worn ? worn->OnSprite(sprite) : nullptr);
    }
    ChangeAttachment(changed);
    return changed;
}

void MatchSkeletonController::ChangeAttachment(const std::vector<AttachmentRef>& attachments) {
    Engine::Skin& skin = TargetSkin();
    // The shorter list ends the loop, and a null leaves what the slot has.
    for (size_t i = 0; i < std::min(attachments.size(), MatchDatas.size()); ++i) {
        int slot = SkeletonAnimation()->Data->FindSlot(MatchDatas[i].Slot);
        if (attachments[i]) skin.Set(slot, MatchDatas[i].AttachmentName, attachments[i]);
    }
    SkeletonAnimation()->Wear(_targetSkin);
}

}  // namespace Game
