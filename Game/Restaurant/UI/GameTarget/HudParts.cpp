/*
 * Loads pictures by name and gives the display two short effects, both of which skip an absent
 * object.
 */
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

void HudParts::Flash(const Handle<CanvasImage>& picture) {
    if (!picture) return;
    // A flash still running is ended, so that a new one starts from clear.
    Tween::KillAllOf(picture.Life());
    Tween::FromTo<float>(picture.Life(), 0, 1, 0.2f, [picture](float alpha) {
        picture->Tint = White.WithAlpha(alpha);
    }).SetLoops(2, true);
}

}  // namespace Game
