// Where money is shown it changes, or is spent.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class CurrencyType : int;
struct CurrencySpentReason;

namespace MessageKey {
NUMBERED_MESSAGE(61, UserResources_CurrencyChange, CurrencyType, int, bool)  // by how much; whether displays follow now
NUMBERED_MESSAGE(63, UserResources_CostCurrency, int, int, CurrencySpentReason)  // the currency's item, amount
}  // namespace MessageKey

}  // namespace Game
