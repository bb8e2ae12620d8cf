/*
 * Moves the landscape with the camera, blends the skies by the camera's place between From and To,
 * and strews rows of sprites. A hook in the layout phase calls FollowCamera on the scenery enabled
 * last, which is kept in _shown. KeepToRoad sets the rig's vertical bounds in the late update.
 * MapRow stands apart from this and does its work once, on creation.
 */
#include "Game/Activity/ChristmasMap/MapScenery.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"

namespace Game {

REGISTER_CLASS(MapScenery);
REGISTER_CLASS(MapRow);

class MapSceneryLoop {
public:
    static void Run() {
        if (MapScenery::_shown) MapScenery::_shown->FollowCamera();
    }
};
static const PhaseHook g_follow(Phase::Layout, MapSceneryLoop::Run);

static float RatioAlong(Vec2 from, Vec2 to, float x) {
    // For a road from -10 to 90, an x of 40 gives 50 / 100 = 0.5. A road without width counts as
    // its beginning, which avoids a division by zero.
    return to.X == from.X ? 0 : Clamp01((x - from.X) / (to.X - from.X));
}

Color ColorAlong(const std::vector<Color>& colors, float ratio) {
    if (colors.empty()) return White;
    const float at = Clamp01(ratio) * static_cast<float>(colors.size() - 1);
    const auto last = static_cast<size_t>(at);
    // Three colors at ratio 0.75 give at = 1.5, halfway between the second and the third. At ratio
    // 1 the minimum keeps the index within the list.
    return Lerp(colors[last], colors[std::min(last + 1, colors.size() - 1)], at - std::floor(at));
}

void MapScenery::FollowCamera() {
    Handle<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vec2 now = camera->Center();
    for (const MapLayer& layer : Layers)
        if (layer.Object) layer.Object->SetPosition({now * layer.Follows, layer.Object->Position().Z});
    const float at = RatioAlong(From, To, now.X) * static_cast<float>(Skies.size() - 1);
    for (size_t i = 0; i < Skies.size(); ++i) {
        // With at = 1.25 the first sky is off, covered by the second at full alpha, and the third
        // shows at 0.25. The first never fades itself, so there is always a ground behind the
        // blend.
        const float alpha = i == 0 ? 1 : Clamp01(at - static_cast<float>(i - 1));
        const bool isCovered = i + 1 < Skies.size() && at >= static_cast<float>(i + 1);
        Skies[i]->Tint = White.WithAlpha(alpha);
        Skies[i]->ForcedOff = alpha == 0 || isCovered;
    }
}

void MapScenery::Settle() {
    Handle<Camera> camera = Camera::Main();
    if (!_shown || !camera) return;
    // The order counts: the rig is centred within the new bounds, and the layers then follow the
    // camera from where it has come to stand.
    _shown->KeepToRoad();
    if (auto rig = camera->GetObject().Get<CameraRig>()) rig->CenterOnTargets();
    _shown->FollowCamera();
}

// The road climbs, and what the player can look at climbs with it.
void MapScenery::KeepToRoad() const {
    Handle<Camera> camera = Camera::Main();
    Handle<CameraRig> rig = camera ? camera->GetObject().Get<CameraRig>() : nullptr;
    if (!rig || rig->Targets.empty() || !rig->Targets.front()) return;
    const float road = Lerp(From.Y, To.Y, RatioAlong(From, To, rig->Targets.front()->Position().X));
    // With the road at height 8 under the first target, Room 1 and a rig size of 5, the bounds run
    // from 2 to 14.
    rig->Bounds.Top = road + Room + rig->Size();
    rig->Bounds.Bottom = road - Room - rig->Size();
}

void MapRow::OnCreate() {
    // With Every at 0 or less the loop below would never reach the end of the row.
    if (Sprites.empty() || Every <= 0) return;
    // The same Seed gives the same row each time. One more draw in the loop, or another order of
    // draws, would rearrange everything after it.
    Random random{static_cast<uint64_t>(Seed)};
    const float length = (To - From).Length();
    // A length of 10 with Every 4 sets things at 0, 4 and 8. A row without length still gets one,
    // at From.
    for (float way = 0; way <= length; way += Every) {
        const float ratio = length > 0 ? way / length : 0;
        Vec2 place = Lerp(From, To, ratio);
        place += {random.Range(-Scatter.X, Scatter.X), random.Range(-Scatter.Y, Scatter.Y)};
        Handle<SceneObject> thing = SceneObject::Create("Thing", Owner());
        thing->SetLocalPosition({place, place.Y});
        const float scale = random.Range(Scale.X, Scale.Y);
        thing->SetLocalScale({random.Coin() ? scale : -scale, scale, 1});
        auto look = thing->Add<SpriteRenderer>();
        look->Sprite = random.Pick(Sprites);
        look->Tint = ColorAlong(Colors, ratio);
        look->SortingOrder = SortingOrder;
    }
}

}  // namespace Game
