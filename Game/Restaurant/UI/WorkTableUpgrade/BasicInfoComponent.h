// The right side of the upgrade window: the device or ingredient that is chosen, what its next level brings and costs,
// and while that is on its way, the car and what makes it faster.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
class UIGraph;
class UIList;
class UILoader;
class UIText;
}  // namespace Engine

namespace Game {

class AttributeBar;
class DeliveryComponent;
struct UpgradableEntityEntry;

std::string DescribeUpgrade(const UpgradableEntityEntry& thing);  // what its next level is good for

class BasicInfoComponent : public UIComponent {
public:
    void Initialize(int restaurantId);
    void Refresh(int itemId, bool isLock);  // shows another thing
    void RefreshCost();
    void ShowUpgrade();             // the thing has a new level; celebrated when the player has just paid for it
    void OnUpgrade();               // buys the next level
    bool CheckPlaySpeedUpEffect();  // true when a benefit has just completed the delivery that is shown

protected:
    void Constructed() override;
    void OnDispose() override;

private:
    enum Page { Ready, Delivering, MaxLevel, Locked };  // of "UpgradeType"

    void ShowPage();
    void ShowPicture(int level);
    void RefreshAttributes();
    Task<> OnUpgradeClick();
    Task<> PlayLevelUp();
    Task<> PlayLevelUpEffect();
    void StopLevelUp();

    // BasicInfoDelivery.cpp
    void StartCountdown();
    void ShowLeftTime(double seconds);
    void SetSpeedUpButtons();
    void ShowSpeedUpPrice();
    Task<> OnSpeedUpWithGems();
    void OnSpeedUpWithAdvert();
    Task<> WaitForAdvert();
    void RefreshInstant();
    void RefreshInstantTime();
    void OnInstantClick();
    Task<> DeliverInstantly();
    Task<> HandOver(double delay);
    bool CanGetInstantDelivery() const;

    int _restaurantId = 0, _itemId = 0;
    bool _isLock = false;
    std::shared_ptr<UpgradableEntityEntry> _entity;
    int _pricedLevel = 0;    // whose price is shown
    bool _playAnim = false;  // the next new level is celebrated
    TimerRef _timer, _instantTimer;
    float _iconNormalPosY = 0;
    std::vector<Handle<AttributeBar>> _attributeBars;

    Handle<UIController> _upgradeType, _instantStatus;
    Handle<UIObject> _textTitle, _textDes, _unlockInfo, _coinsNotEnough, _waitTime, _instantTime;
    Handle<UILoader> _loaderIcon;
    Handle<UIGraph> _upgradeEffect;
    Handle<UIList> _listAttributes;
    Handle<DeliveryComponent> _delivery;
    Handle<UIButton> _btnInstant, _btnSpeedUp, _btnSpeedUpDem, _btnUpgrade;
};

}  // namespace Game
