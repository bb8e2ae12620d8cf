/*
 * Declares the message with which a currency cell, passed as a handle, reports its finished
 * flights.
 */
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class CurrencyHudItem;

namespace MessageKey {
NUMBERED_MESSAGE(304, CurrencyHudItem_RefreshOtherCurrencyHud, Handle<CurrencyHudItem>)
}  // namespace MessageKey

}  // namespace Game
