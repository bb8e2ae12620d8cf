// What is to be seen at a place of the kitchen while it is empty, works, or holds food that is done or burnt.
#pragma once

#include <vector>

#include "Game/Engine.h"

namespace Game {

class PlaceLooks {
public:
    ENUM_IN_CLASS(WorkState, Idle, Work, Cooked, Burning, Burn)

    std::vector<Handle<SceneObject>> RenderGOs;  // gone as long as the device has no use for the place
    std::vector<Handle<SceneObject>> IdleGOs, WorkGOs, CookedObjs, BurnObjs;
    bool ObjDisableNotChangeIdleObj = false;  // they stay as they are while the place is switched off

    void Hide() const;
    void Show(WorkState state) const;

private:
    const std::vector<Handle<SceneObject>>& ShownAs(WorkState state) const;

public:
    RECORD(PlaceLooks, RenderGOs, IdleGOs, WorkGOs, CookedObjs, BurnObjs, ObjDisableNotChangeIdleObj)
};

}  // namespace Game
