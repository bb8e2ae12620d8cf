// The left side of the upgrade window: its pages, and the list of one restaurant's devices or ingredients. It says
// which of them is locked, new, recommended or complete, and shows what has arrived.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"

namespace Engine {
class UIList;
}

namespace Game {

class WorkTableItem;
struct RestaurantEntry;

class WorkTableList : public UIComponent {
public:
    std::function<void(const std::string& page)> SetSelectedPageAction;  // hears of each page: Normal, Purchase, Prop

    void Initialize(int regionId, SlotType defaultPage, bool justPropPage);
    void ShowPage(SlotType page);

    // After a purchase: the star of the new level comes from the source.
    Task<> UpgradeListItem(int id, Handle<UIObject> source);
    void RefreshListItem(int id);
    void CheckRec();                      // another thing may be recommended now
    bool CheckReceive();                  // shows what has arrived; false when nothing has
    bool CheckOpenNeedReceiving() const;  // something waits at the door
    Handle<WorkTableItem> FindItem(int id) const;

protected:
    void Constructed() override;

private:
    Task<> SwitchType();
    void RefreshList();
    void Select(Handle<WorkTableItem> item);
    int GetRecItem() const;
    bool CanPay(int id) const;
    std::vector<Handle<WorkTableItem>> Items() const;
    Task<> ShowArrivals(std::vector<Handle<WorkTableItem>> items);

    int _regionId = 0;
    std::shared_ptr<RestaurantEntry> _data;
    SlotType _curType = SlotType::Device;  // of the list, which stays behind the boosters
    int _recId = -1;
    int _curSelectId = 0;
    Handle<UIController> _toggleGroup;
    Handle<UIList> _pageBtnList, _entityList;
};

}  // namespace Game
