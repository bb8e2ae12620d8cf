// A skeleton in the scene: a character, a device, a badge. The fields say how it starts; what it does later goes
// through Play, Queue and Player. It moves while its object is active, seen or not.
#pragma once

#include "Engine/Animation/Animated.h"
#include "Engine/Animation/SkeletonPlayer.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {

class Skeleton : public StageRenderer, private Animated {
public:
    std::shared_ptr<SkeletonData> Data;
    std::string Animation;  // played from the start; follows Play, so that a clone does what its original does
    bool Loop = true;
    std::string Skin;
    std::shared_ptr<Engine::Skin> OwnSkin;  // worn instead of the named one; see Wear
    float TimeScale = 1;                    // at the start; later it is the player's
    bool FlipX = false, FlipY = false;

    // Other data, and a new start from the fields above. Listeners stay.
    void SetData(std::shared_ptr<SkeletonData> data);
    void Restart();

    // As the player's: the length in seconds, or nothing and no change when there is no such animation.
    std::optional<float> Play(std::string_view animation, bool loop);
    std::optional<float> Queue(std::string_view animation, bool loop) { return Player().Queue(animation, loop); }
    SkeletonPlayer& Player();
    // Shows a skin that was put together at run time, at once and with all slots as the skin has them. Clones wear it
    // too.
    void Wear(std::shared_ptr<Engine::Skin> skin);

    Rect LocalBounds() const override;
    void Draw(DrawList& list, const Affine& place, Color tint) override;

protected:
    void OnCreate() override { Player(); }
    void OnEnable() override { StartMoving(); }
    void OnDisable() override { StopMoving(); }

private:
    void Move(float seconds) override { Player().Advance(seconds); }
    SkeletonPlayer _player;
    bool _begun = false;

    CLASS(Skeleton, StageRenderer, Data, Animation, Loop, Skin, OwnSkin, TimeScale, FlipX, FlipY)
};

}  // namespace Engine
