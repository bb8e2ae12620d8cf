#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

enum class CurrencyType : int;
struct CurrencySpentReason;

namespace MessageKey {
NUMBERED_MESSAGE(60, UserResources_ChangeNum, CurrencyType)
NUMBERED_MESSAGE(61, UserResources_CurrencyChange, CurrencyType, int, bool)
NUMBERED_MESSAGE(62, UserResources_GetCurrency, int, int, std::string)
NUMBERED_MESSAGE(63, UserResources_CostCurrency, int, int, CurrencySpentReason)
}  // namespace MessageKey

}  // namespace Game
