/*
 * Plays a place's sounds; work loops and cooked loops share one player, so Stop ends either.
 */
#include "Game/Restaurant/RestaurantEntity/Base/PlaceSounds.h"

#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

using SoundEffectTypeExtensions::Convert2SoundEffect;

void PlaceSounds::Touch() const {
    PlaySound(Convert2SoundEffect(_touchSound));
}

void PlaceSounds::Work(int level) {
    if (_workSounds.empty()) return;
    SoundEffect sound = Convert2SoundEffect(AtLevel(_workSounds, level));
    if (_isLoop)
        _playing.Play(sound);
    else
        PlaySound(sound);
}

// The work loop must end before the cooked loop starts in the same player. Without cooked sounds,
// only the completion sound is heard.
void PlaceSounds::Done(int level) {
    if (_isLoop) _playing.Stop(!_isNotFade);
    PlaySound(Convert2SoundEffect(_completeSound), {.Pitch = _completePitch});
    if (!_cookedSounds.empty()) _playing.Play(Convert2SoundEffect(AtLevel(_cookedSounds, level)));
}

void PlaceSounds::Stop() {
    _playing.Stop();
}

}  // namespace Game
