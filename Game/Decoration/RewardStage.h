// How far the room is, and the gifts on the way. One that is due opens by itself; the last one opens the next room.
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CommonGift;
struct StageRewardEntry;

class RewardStage : public UIComponent {
public:
    void Refresh();  // to the room that is in work
    Task<> RefreshProgress();
    Task<bool> ReceiveGifts();  // false when none was due; ends when the last one's window has closed

private:
    double Progress() const;
    void ShowGifts();

    const StageRewardEntry* _room = nullptr;
    std::vector<Handle<CommonGift>> _gifts;  // those that still wait
};

}  // namespace Game
