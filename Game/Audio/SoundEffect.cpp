/*
 * Turns the kitchen tables' sounds into sound effects by comparing names, since the same sound has
 * different values in the different enumerations.
 */
#include "Game/Audio/SoundEffect.h"

namespace Game {
namespace {

template <class Sound>
SoundEffect OfTheSameName(Sound sound) {
    // A name that SoundEffect lacks becomes None, so a member missing there means silence, not an
    // error.
    return EnumValue<SoundEffect>(EnumName(sound)).value_or(SoundEffect::None);
}

}  // namespace

SoundEffect SoundEffectTypeExtensions::Convert2SoundEffect(DeviceWorkingSound sound) {
    return OfTheSameName(sound);
}
SoundEffect SoundEffectTypeExtensions::Convert2SoundEffect(DeviceCookedSound sound) {
    return OfTheSameName(sound);
}
SoundEffect SoundEffectTypeExtensions::Convert2SoundEffect(DeviceCompleteSound sound) {
    return OfTheSameName(sound);
}
SoundEffect SoundEffectTypeExtensions::Convert2SoundEffect(IngredientAddSound sound) {
    return OfTheSameName(sound);
}
SoundEffect SoundEffectTypeExtensions::Convert2SoundEffect(TapContainerSound sound) {
    return OfTheSameName(sound);
}

}  // namespace Game
