// What the delivery man has brought. The player opens the parcel, which raises the levels of what is in it, and sees
// them; closing the window takes them as well.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Restaurant/Model/RestaurantEntry.h"

namespace Engine {
class UIGraph;
class UIList;
class UILoader;
}  // namespace Engine

namespace Game {

class ReceivingList;
class SkeletalAnimation;

struct ReceivingWindowParam {
    int RegionId = 0;               // 0: all restaurants of the player's city
    bool OpenUpgradeWindow = true;  // afterwards the town shows the things where they are used
};

class ReceivingWindow : public Window<ReceivingWindowParam>, public IClosableWindow {
public:
    Task<> Initialize(ReceivingWindowParam param) override;
    void CloseWindow() override;
    WINDOW(ReceivingWindow)

protected:
    void OnDispose() override;

private:
    Task<> ShowDeliveryMan();
    void OpenBox();
    void Receive();

    ReceivingWindowParam _param;
    RestaurantEntry::Entities _dataInfo;
    bool _boxOpened = false;
    Handle<UIComponent> _base;
    Handle<ReceivingList> _receivingList;
    Handle<SkeletalAnimation> _boxAni;
};

class ReceivingList : public UIComponent {
public:
    void Initialize(const RestaurantEntry::Entities& things);

protected:
    void Constructed() override;

private:
    Handle<UIList> _list;
    Handle<UIGraph> _effectGraph;
};

class ReceivingItem : public UIComponent {
public:
    void Initialize(const UpgradableEntityEntry& thing);

protected:
    void Constructed() override;

private:
    Handle<UILoader> _icon;
    Handle<UIList> _listStar;
};

}  // namespace Game
