// A place offers an advert.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;

namespace MessageKey {
NUMBERED_MESSAGE(234, Ads_AdsShow, AdType, AdPlacement)
}  // namespace MessageKey

}  // namespace Game
