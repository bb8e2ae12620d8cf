#include "Game/Restaurant/UI/GameTarget/HudParts.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Motion/Tween.h"

namespace Game {

std::shared_ptr<Sprite> HudParts::PictureIn(const std::string& folder, const std::string& name) {
    return AssetPackage::Default().LoadNow<Sprite>(folder + name + ".png");
}

void HudParts::ShakeScale(const Handle<SceneObject>& object, float seconds) {
    if (!object) return;
    Shake(object.Life(), seconds, 1, 10, 90, [object](Vec3 by) {
        object->SetLocalScale(Vec3{1 + by.X, 1 + by.Y, 1});
    }).OnComplete([object] { object->SetLocalScale(1); });
}

}  // namespace Game
