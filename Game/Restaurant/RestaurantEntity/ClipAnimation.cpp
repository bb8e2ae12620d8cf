/*
 * Plays a named clip on the object's player and calls back after the clip's running time. The
 * callback comes from a separate delay, not from the player, so it is kept in _completeTween and
 * killed when the next clip starts.
 */
#include "Game/Restaurant/RestaurantEntity/ClipAnimation.h"

#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/RestaurantEntity/CookingParticles.h"

namespace Game {

REGISTER_CLASS(ClipAnimation);

void ClipAnimation::SetTimeScale(float scale) {
    if (auto player = GetObject().Get<ClipPlayer>()) player->SetSpeed(scale);
}

void ClipAnimation::PlayAnimation(std::string_view name, bool isLoop, Callback complete) {
    auto player = GetObject().Get<ClipPlayer>();
    Clip* clip = player ? player->Find(name) : nullptr;
    // Returns before anything is touched: the running clip and its pending completion go on, and
    // the new callback is never called.
    if (!clip) return Logger::Error("播放动画错误 不存在动画 " + std::string(name));
    for (const auto& particles : GetObject().GetAllInChildren<CookingParticleTimeScale>(true))
        particles->RefreshTimeScale();
    clip->Loop = isLoop;
    player->Play(name);
    // Killed even when the new clip has no callback, so that an interrupted clip does not report
    // its end later.
    _completeTween.Kill();
    if (!complete) return;
    // A clip of 2 seconds at speed 2 calls back after 1 second; at speed 0 the divisor becomes 1
    // and it calls back after 2.
    float speed = clip->Speed > 0 ? clip->Speed : 1;  // the level stands still: it will end all the same
    _completeTween = Common::DelayCallLinkObj(this, player->Length(name) / speed, std::move(complete));
}

}  // namespace Game
