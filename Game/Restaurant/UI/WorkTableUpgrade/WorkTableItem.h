// A device or ingredient in the upgrade list: how it looks at its level, its stars, what keeps it from being upgraded,
// and the car that brings its next level.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItemData.h"

namespace Engine {
class UIGraph;
class UIList;
class UILoader;
}  // namespace Engine

namespace Game {

class StarItem;

class WorkTableItem : public UIButton {
public:
    void Initialize(WorkTableItemData data, int restaurantId);
    void Refresh(bool isRec);
    void RefreshUIState(bool isRec);  // only whether it is recommended or complete

    // A level that has arrived is shown; with a source its star flies in from there.
    Task<> CheckUpgrade(Handle<UIObject> source = {});
    void ReceiveItem() { _data->UpgradableEntityEntry->Receiving(false); }  // the arrival counts as shown

    int Id() const { return _data->Id; }
    bool IsLock() const { return _data->IsLock(); }
    bool IsCanReceive() const { return _data->IsCanReceive(); }
    bool IsNeedPlayUpgradeAnim() const { return _data->IsNeedPlayUpgradeAnim(); }

protected:
    void Constructed() override;
    void OnDispose() override { Timer::Cancel(_timer); }

private:
    void RefreshUI();
    void InitLockUI();
    Task<> ShowUnLocked();
    void ShowLevel(int level);
    void RefreshUpgradingInfo();
    void RefreshDeliverTime(float seconds);
    void ShowDelivery(bool isShown);
    Task<> LoadEffect();
    Task<> Pop(float from);
    Handle<StarItem> Star(int level) const;

    std::optional<WorkTableItemData> _data;
    int _restaurantId = 0;
    TimerRef _timer;
    float _iconScale = 1;  // at rest
    Handle<UIController> _status, _lockStatus;
    Handle<UILoader> _loaderNormalBg, _loaderIcon;
    Handle<UIList> _starList;
    Handle<UIGraph> _graph, _upgradeEffect, _carHolder;
    Handle<UIObject> _deliveringGroup, _textDeliveringTime;
};

}  // namespace Game
