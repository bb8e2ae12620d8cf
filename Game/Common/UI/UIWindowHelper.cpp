/*
 * Opens the busyness window through the window system and waits for that opening, but takes the
 * window away by message, without waiting.
 */
#include "Game/Common/UI/UIWindowHelper.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/BusynessWindow.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/WindowMessages.h"

namespace Game {

Task<> UIWindowHelper::DisplayBusynessWindow(bool display) {
    if (display)
        co_await Windows().Open<BusynessWindow>();
    else
        Messages().DispatchMessage(MessageKey::BusynessWindow_CloseWindow);
}

}  // namespace Game
