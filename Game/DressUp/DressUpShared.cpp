/*
 * Builds the paths of the dress-up effects and plays the ornament effect at the part of the body
 * that a category names.
 */
#include "Game/DressUp/DressUpShared.h"

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

std::string DressUpShared::EffectPath(const std::string& name) {
    return "Assets/Game/Effect/DressUpEffect/prefab/" + name + ".prefab";
}

void DressUpShared::PlayOrnamentsEffect(Handle<SceneObject> ornamentsEffect, const std::string& category,
                                        bool isHaveHandBag, bool isHaveLongSleeved) {
    struct Place {
        std::string_view Category;
        Vec2 At;
        float Scale;
    };
    static constexpr Place Places[] = {{"hat", {-0.35f, 10.7f}, 1},
                                       {"earrings", {-0.75f, 9.45f}, 0.5f},
                                       {"handbag", {0.1f, 5.6f}, 1},
                                       {"flap", {-0.64f, 5.5f}, 1},
                                       {"necklace", {-0.05f, 8.7f}, 0.7f}};
    if (!ornamentsEffect) return;
    const Place* place = std::ranges::find(Places, category, &Place::Category);
    // The hand has no fixed place: it moves with her pose, so its position is chosen here. The
    // handbag goes before the sleeves, the same order as in GetAnimationSuffix.
    Place hand{"handwear",
               isHaveHandBag       ? Vec2{-0.23f, 6.3f}
               : isHaveLongSleeved ? Vec2{-0.8f, 6.76f}
                                   : Vec2{-1.21f, 5.6f},
               0.5f};
    // "handwear" is not in the table, so the search ends at its end; this must replace that result
    // before the next line gives up on unknown categories.
    if (category == hand.Category) place = &hand;
    if (place == std::end(Places)) return;
    ornamentsEffect->SetLocalPosition({place->At.X, place->At.Y, 0});
    ornamentsEffect->SetLocalScale(place->Scale);
    // A skeleton is preferred, and a clip player is looked for only if there is none.
    if (auto skeleton = ornamentsEffect->GetInChildren<SkeletalAnimation>())
        skeleton->TryPlaySkeletonAnim(Idle, false);
    else if (auto clips = ornamentsEffect->GetInChildren<ClipPlayer>())
        clips->Play(Idle);
}

}  // namespace Game
