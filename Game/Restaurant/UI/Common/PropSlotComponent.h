// A place for one kind of booster: before a level, and in its pause. It only says what was chosen; whoever owns the
// slots keeps the list and spends them.
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

enum class EffectType : int;

ENUM(SlotStatus, Empty, Filled, Locked, WaitUnlock)

class PropSlotComponent : public UIButton {
public:
    void Initialize(int propId, bool isInRestaurant, SlotStatus status);
    void SetCallBack(std::function<void(int, EffectType)> cancel, std::function<bool(int)> isSelected = {});
    Task<> Refresh(int propId, SlotStatus status, bool forcibly = false);
    void SetRecommend();

    SlotStatus Status() const { return _status; }
    Game::EffectType EffectType() const { return _effectType; }
    int PropId() const { return _propId; }  // it was made for
    int HoldId() const { return _holdId; }  // it stands for now
    bool IsUnlock() const { return _status != SlotStatus::Locked; }

private:
    SlotStatus _status = SlotStatus::Empty;
    Game::EffectType _effectType{};
    int _propId = 0, _holdId = 0;
};

}  // namespace Game
