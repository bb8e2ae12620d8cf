// An amount of money has changed.
#pragma once

#include "Game/Common/Message/Message.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/EarnedCurrencyMessages.h"

namespace Game {

enum class CurrencyType : int;

namespace MessageKey {
NUMBERED_MESSAGE(60, UserResources_ChangeNum, CurrencyType)
}  // namespace MessageKey

}  // namespace Game
