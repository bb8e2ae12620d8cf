/*
 * Keeps the fields that describe a start in step with a SkeletonPlayer, which does the moving and
 * drawing. The first call of Player runs Restart if nothing has yet, which hands over data, speed,
 * skin and animation in that order; each call also renews the mirroring.
 */
#include "Engine/Animation/Skeleton.h"

#include "Engine/Core/Log.h"

namespace Engine {

REGISTER_CLASS(Skeleton);

void Skeleton::SetData(std::shared_ptr<SkeletonData> data) {
    Data = std::move(data);
    Restart();
}

void Skeleton::Restart() {
    _begun = true;
    _player.SetData(Data);
    _player.SetTimeScale(TimeScale);
    if (!Data) return;
    if (OwnSkin)
        _player.SetSkin(OwnSkin);
    else if (!Skin.empty() && !_player.SetSkin(Skin))
        Log::Warn("The skeleton " + Data->Address + " has no skin " + Skin, "Animation");
    if (!Animation.empty()) _player.Play(Animation, Loop);
    _player.Advance(0);
}

std::optional<float> Skeleton::Play(std::string_view animation, bool loop) {
    std::optional<float> length = Player().Play(animation, loop);
    if (length) {
        Animation = animation;
        Loop = loop;
    }
    return length;
}

void Skeleton::Wear(std::shared_ptr<Engine::Skin> skin) {
    OwnSkin = std::move(skin);
    // Without data the skin just waits in OwnSkin, and the Restart in SetData puts it on.
    if (!Player().Data()) return;
    _player.SetSkin(OwnSkin);
    _player.SetSlotsToSetup();
    _player.Advance(0);
}

SkeletonPlayer& Skeleton::Player() {
    if (!_begun) Restart();
    _player.SetMirrored(FlipX, FlipY);
    return _player;
}

Rect Skeleton::LocalBounds() const {
    return _player.Bounds();
}

void Skeleton::Draw(DrawList& list, const Affine& place, Color tint) {
    Player().Draw(list, place, tint, this);
}

}  // namespace Engine
