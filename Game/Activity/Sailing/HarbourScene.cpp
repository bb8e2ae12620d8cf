/*
 * Fills the harbour's placeholders with animated prefabs and lends the same loading to the race's
 * other screens. Constructed starts a detached Fill for each graph that carries data. Fill loads
 * through Put, and the one for the quay keeps its animation in _quay, where Cheer finds it.
 */
#include "Game/Activity/Sailing/HarbourScene.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(HarbourScene);

Task<Handle<SkeletalAnimation>> HarbourScene::Put(std::string prefab, Handle<UIGraph> place, float scale) {
    Handle<SceneObject> object =
        co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Sailing/Prefab/" + prefab + ".prefab", place, scale);
    co_return object ? object->GetInChildren<SkeletalAnimation>(true) : nullptr;
}

Task<Handle<SkeletalAnimation>> HarbourScene::PutBen(Handle<UIGraph> place) {
    Handle<SkeletalAnimation> ben = co_await Put("Character", place, 50);
    if (ben) ben->PlaySkeletonAnim("happy", true);
    co_return ben;
}

void HarbourScene::Constructed() {
    for (const auto& place : ChildrenOf<UIGraph>())
        if (!place->DataText.empty()) Fill(place).Detach();
}

Task<> HarbourScene::Fill(Handle<UIGraph> place) {
    Handle<SkeletalAnimation> motion = co_await Put(place->DataText, place);
    if (!motion) co_return;
    motion->PlaySkeletonAnim("idle", true);
    if (place->DataText != "Quay") co_return;
    _quay = motion;
    if (_isCheering) Cheer(true);  // it was asked to before it came
}

// The flag is kept even before the quay has loaded, so that Fill can start an endless cheer later.
// A single cheer asked for before then is dropped.
void HarbourScene::Cheer(bool isEndless) {
    _isCheering = isEndless;
    if (!_quay) return;
    if (isEndless)
        _quay->PlaySkeletonAnim("cheer", true);
    else
        _quay->PlaySkeletonAnim("cheer", false, "idle", true);
}

}  // namespace Game
