/*
 * Declares the numbered messages about windows and the types they carry.
 */
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

// The declaration is enough here, because the message carries only a handle to the view.
class IUIView;

namespace MessageKey {
NUMBERED_MESSAGE(59, BusynessWindow_CloseWindow)
NUMBERED_MESSAGE(285, UIView_OnViewDidClose, Handle<IUIView>)
NUMBERED_MESSAGE(359, UISystem_OpenWindow, std::string)  // the window's class
NUMBERED_MESSAGE(401, UIWindowHelper_OpenWindowStarted)
NUMBERED_MESSAGE(402, UIWindowHelper_OpenWindowEnded)
}  // namespace MessageKey

}  // namespace Game
