// The way to the styling tasks, over the town. It tells of new ones.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/SystemUnlock/SystemButton.h"

namespace Game {

class DUTaskEnterButton : public SystemButton {
public:
    Task<> LoadSkeleton();
    void SetVisibleInDialogue(bool visible);  // and only once the tasks are open
};

}  // namespace Game
