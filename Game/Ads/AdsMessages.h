/*
 * Messages by which AdsProvider tells others what became of an advert, each with its kind and its
 * place.
 */
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

// The fixed underlying type makes these declarations enough here.
enum class AdPlacement : int;
enum class AdType : int;

namespace MessageKey {
NUMBERED_MESSAGE(234, Ads_AdsShow, AdType, AdPlacement)
NUMBERED_MESSAGE(235, Ads_AdsClick, AdType, AdPlacement)
NUMBERED_MESSAGE(236, Ads_AdsCompleted, AdType, AdPlacement)
NUMBERED_MESSAGE(237, Ads_AdsSkipped, AdType, AdPlacement)
}  // namespace MessageKey

}  // namespace Game
