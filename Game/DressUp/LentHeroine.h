// The heroine beside something in a window. She is borrowed, and goes home when this ends, or when another window
// wants her:
//
//     _heroine.ShowIn(Need<UIGraph>("RudPos"), "GameFail").Detach();
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
class UIHolder;
}  // namespace Engine

namespace Game {

class LentHeroine : public Object {
public:
    static constexpr float InFullHeight = 106;  // design units to her own unit

    LentHeroine();
    ~LentHeroine() override;
    // Ends when she stands there; false when she can't come. Without an animation she is idle.
    Task<bool> ShowIn(Handle<UIGraph> place, std::string animation = "", float units = InFullHeight);
    // Wings and balloons take room behind her; on narrow screens she steps aside for them.
    void MakeRoomForWings(float windowWidth);
    void GiveBack();

private:
    Handle<SceneObject> _heroine;  // while she is here
    Handle<UIHolder> _holder;
};

}  // namespace Game
