#include "Game/DressUpTask/UI/DUTaskFigure.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/DressUpTask/DressUpTaskData.h"

namespace Game {

void DUTaskFigure::PutHeroine(CharacterDressUpController& character, Handle<UIGraph> place, float units) {
    Handle<SceneObject> heroine = character.CharacterObject();
    if (!heroine) return;
    Handle<UIHolder> holder = new UIHolder(heroine);
    holder->SetUnits({1, 1});
    place->SetContent(holder);
    heroine->SetLocalPosition({});
    heroine->SetLocalScale(units);
    if (character.SkeletalAnimation()) character.SkeletalAnimation()->SetFlipX(true);
    character.PlayIdleAnimation();
}

static ClientLook LookOf(const DressUpTaskData& task) {
    if (const DressUpTaskEntry* entry = task.TaskEntry()) return entry->QueryDUTaskNpcDressUpData();
    const DressUpDailyTaskData& daily = *task.AsDressUpDailyTaskData();
    const DressUpTaskNpcEntry* client = daily.NpcEntry();
    if (!client) return {};
    ClientLook look{{}, client->QueryCustomizationItems()};
    for (int id : daily.NpcClothingIds) look.Clothing.push_back({id});
    if (look.Clothing.empty()) look.Clothing = client->QueryClothingItems();
    return look;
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
    if (look.Customization.empty()) co_return;
    RudRoleLoaderData data;
    data.UserId = "client";  // not the player, who has none while offline
    data.Scale = units;
    data.Parent = holder;
    data.ShowLoadingSprite = false;
    data.IsWaitRoleCreateFinish = true;
    data.UseClothingItems = std::move(look.Clothing);
    data.UseCustomizationItems = std::move(look.Customization);
    co_await RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(std::move(data));
}

}  // namespace Game
