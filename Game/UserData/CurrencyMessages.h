// An amount of money has changed.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class CurrencyType : int;

namespace MessageKey {
NUMBERED_MESSAGE(60, UserResources_ChangeNum, CurrencyType)
}  // namespace MessageKey

}  // namespace Game
