// A place for one kind of booster: before a level, and in its pause. A tap chooses the booster, opens the bag with its
// levels or its purchase, or says when it comes. The slot only tells what was chosen, by ConsumableBag_UseProp;
// whoever owns the slots keeps the list, answers with Refresh, and spends them.
//
//     slot->Initialize(booster->Id, false, SlotStatus::Empty);
//     slot->SetCallBack(remove, isChosen);
#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Engine {
class UIText;
}

namespace Game {

enum class EffectType : int;
struct ConsumablesItem;

ENUM(SlotStatus, Empty, Filled, Locked, WaitUnlock)

class PropSlotComponent : public UIButton {
public:
    // A slot that starts Filled holds what works already or costs nothing: a tap at most changes its level before the
    // game. An id that no booster has makes a locked one.
    void Initialize(int propId, bool isInRestaurant, SlotStatus status);
    // Cancel hears what the slot takes back by itself. An absent function leaves the one that was set.
    void SetCallBack(std::function<void(int, EffectType)> cancel, std::function<bool(int)> isSelected = {});
    // Ends when its icon is there. Forcibly: the owner knows already that the booster was taken back.
    Task<> Refresh(int propId, SlotStatus status, bool forcibly = false);
    void SetRecommend();

    SlotStatus Status() const { return _status; }
    Game::EffectType EffectType() const { return _effectType; }
    int PropId() const { return _propId; }  // what Initialize was given
    int HoldId() const { return _holdId; }  // which of its levels a tap uses
    bool IsEmpty() const { return _status == SlotStatus::Empty; }
    bool IsUnlock() const { return _status != SlotStatus::Locked; }
    bool IsRecommend() const { return _isRecommend; }
    bool IsUnlimitedUse() const;
    int TotalCount() const;  // of all its levels

protected:
    void Constructed() override;
    void OnDispose() override { Timer::Cancel(_timer); }

private:
    struct Life : Object {};
    void SetSlotStatus(SlotStatus status);
    void ShowCount();
    Task<> PlayUnlockAnimation();

    void Tap();
    void SlotIsEmpty();
    void SlotIsFilled();
    void SlotIsLocked();
    void Choose();
    void TakeBack();
    void OpenPurchase();
    void OpenBag();
    bool HasOneLevel() const;

    void RefreshOnPurchase();
    void AddUnlimitedUseTimeHandler(Game::EffectType effect);
    void RegisterCountDownTimer();
    void RefreshUnlimitedUseCountDownDisplay();

    std::function<void(int, Game::EffectType)> _cancelCallBack;
    std::function<bool(int)> _checkSelectedFunc;
    Handle<UIObject> _iconPlace, _lockedImg, _buyImg;
    Handle<UIText> _holdCount, _propLevel, _textTimeLimit;
    std::shared_ptr<ConsumablesItem> _consumablesItem;  // none while it is locked
    std::unique_ptr<Life> _refresh;                     // a newer one ends the older
    TimerRef _timer;
    SlotStatus _status = SlotStatus::Empty;
    Game::EffectType _effectType{};
    int _propId = 0, _holdId = 0;
    bool _isInRestaurant = false, _defaultSelected = false, _isRecommend = false;
};

}  // namespace Game
