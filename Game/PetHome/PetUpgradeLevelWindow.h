// A pet that its new fragments have unlocked or raised.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Engine {
class UILoader;
}

namespace Game {

struct PetUpgradeLevelWindowData {
    Handle<UILoader> SourceFragmentLoader;  // the fragment's card flies from there
    int FragmentId = 0;
    int RewardFragmentAmount = 0;
    Callback CloseCallBack;
    Callback CardMoveCallBack;
};

class PetUpgradeLevelWindow : public UnbuiltWindow<PetUpgradeLevelWindowData> {
    WINDOW(PetUpgradeLevelWindow)
};

}  // namespace Game
