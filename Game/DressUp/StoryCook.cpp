#include "Game/DressUp/StoryCook.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

bool IsTownCook(const std::string& userId) {
    return userId.starts_with("neighbour-");
}
bool IsStoryCook(const std::string& userId, const std::string& name) {
    constexpr const char* Known[] = {"Rosa", "Ben", "Ann", "Marlo", "Tilda"};
    return userId == "neighbour-" + name && std::ranges::find(Known, name) != std::end(Known);
}

Task<> ShowStoryCook(std::string name, Handle<UIHolder> place, float units) {
    Handle<SceneObject> person =
        co_await ToolkitUtils::CreateObjectToGoWrapper(Format("Dialogue/Prefabs/Roles/{0}.prefab", name), place, units);
    if (auto motion = person ? person->GetInChildren<SkeletalAnimation>(true) : nullptr)
        motion->PlaySkeletonAnim("happy", true);
}

}  // namespace Game
