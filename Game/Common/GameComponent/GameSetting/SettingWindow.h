// The player's settings: sound, language, account.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class SettingWindow : public UnbuiltWindow<> {
    WINDOW(SettingWindow)
};

}  // namespace Game
