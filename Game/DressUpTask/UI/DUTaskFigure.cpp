/*
 * Sets figures on a styling window's stage, each in a UIHolder that becomes the content of the
 * given place. The heroine exists already and is only moved over, while a client is loaded: a
 * story person from a prefab, another from her clothes and looks. Such a dressed client passes
 * through TakeBearing, which works her looks into her skeleton before she is animated.
 */
#include "Game/DressUpTask/UI/DUTaskFigure.h"

#include <algorithm>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/DressUpTask/DressUpTaskData.h"

namespace Game {

void DUTaskFigure::PutHeroine(CharacterDressUpController& character, Handle<UIGraph> place, float units) {
    Handle<SceneObject> heroine = character.CharacterObject();
    // Without an object the place keeps what it had.
    if (!heroine) return;
    Handle<UIHolder> holder = new UIHolder(heroine);
    holder->SetUnits({1, 1});
    place->SetContent(holder);
    heroine->SetLocalPosition({});
    heroine->SetLocalScale(units);
    if (character.SkeletalAnimation()) character.SkeletalAnimation()->SetFlipX(true);
    character.PlayIdleAnimation();
}

// A task without an entry must be a daily one; the look is then read from there.
static ClientLook LookOf(const DressUpTaskData& task) {
    if (const DressUpTaskEntry* entry = task.TaskEntry()) return entry->QueryDUTaskNpcDressUpData();
    return task.AsDressUpDailyTaskData()->NpcLook();
}

void DUTaskFigure::TakeBearing(const SceneObject& figure, const std::vector<CustomizationItem>& looks) {
    auto skeleton = figure.GetInChildren<Skeleton>(true);
    if (!skeleton || !skeleton->Data) return;
    auto own = std::make_shared<SkeletonData>(*skeleton->Data);  // others stand as they did
    std::vector<BoneTrack> bearing;
    for (const CustomizationItem& item : looks) {
        const CustomizationEntry* look = item.QueryEntry();
        const SkeletonAnimation* clip =
            look ? own->FindAnimation(Format("with_{0}_{1}", look->Category, look->Skin)) : nullptr;
        // Copied, since the erasing further down goes through the same data's animations, where
        // these clips come from.
        if (clip) std::ranges::copy(clip->Tracks, std::back_inserter(bearing));
    }
    const int arm = own->FindBone("armR"), forearm = own->FindBone("foreR");
    // What a clip holds at 0 goes into the setup pose: turns and moves are added, scales
    // multiplied. A bone turned by 10 with a clip's 15 ends at 25, and two looks on one bone add
    // up.
    for (const BoneTrack& held : bearing) {
        BonePose& bone = own->Bones[held.Target].Setup;
        float values[2]{};
        held.Read(0, values);
        if (held.Type == BoneTrack::Kind::Turn) bone.Turn += values[0];
        if (held.Type == BoneTrack::Kind::Move) bone.Position += {values[0], values[1]};
        if (held.Type == BoneTrack::Kind::Scale) bone.Scale = bone.Scale * Vec2{values[0], values[1]};
        // Only these two bones also lose the turns of the animations, which would otherwise move
        // the arm out of the pose it holds.
        if (held.Target != arm && held.Target != forearm) continue;
        for (SkeletonAnimation& animation : own->Animations)
            std::erase_if(animation.Tracks, [&](const BoneTrack& track) {
                return track.Type == BoneTrack::Kind::Turn && track.Target == held.Target;
            });
    }
    skeleton->SetData(std::move(own));
}

Task<> DUTaskFigure::PutClient(const DressUpTaskData& task, Handle<UIGraph> place, float units) {
    Handle<UIHolder> holder = new UIHolder;
    place->SetContent(holder);  // whoever stood there goes
    const DressUpTaskEntry* entry = task.TaskEntry();
    if (entry && entry->IsRole()) {
        Handle<SceneObject> role = co_await ToolkitUtils::CreateObjectToGoWrapper(
            Format("Assets/Game/DressUpTask/Role/Prefabs/{0}.prefab", entry->NpcAsset), holder, units);
        if (auto animation = role ? role->GetInChildren<SkeletalAnimation>() : nullptr)
            animation->PlaySkeletonAnim("Idle", true);
        co_return;
    }
    ClientLook look = LookOf(task);
    // Nobody is built without looks, so the stage stays empty.
    if (look.Customization.empty()) co_return;
    RudRoleLoaderData data;
    data.UserId = "client";  // not the player, who has none while offline
    data.Scale = units;
    data.Parent = holder;
    data.ShowLoadingSprite = false;
    data.IsWaitRoleCreateFinish = true;
    data.UseClothingItems = std::move(look.Clothing);
    // Copied rather than moved like the clothing: TakeBearing reads it again after the loading.
    data.UseCustomizationItems = look.Customization;
    Handle<RoleLoader> loader = co_await RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(std::move(data));
    if (!loader) co_return;
    TakeBearing(loader->GetObject(), look.Customization);
    // Last, because TakeBearing gives the skeleton new data and the animation has to start on
    // that.
    loader->PlayAnimation("idle", true);
}

}  // namespace Game
