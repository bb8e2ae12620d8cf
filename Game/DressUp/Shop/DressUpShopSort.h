// The shop's little menu for the order of its goods.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Game/DressUp/Shop/DressUpShopController.h"

namespace Game {

class DressUpShopSort : public UIComponent {
public:
    DressUpShopSortType CurrentSortType() const { return _currentSortType; }
    // The handler gets no value: it asks CurrentSortType, which already holds the new order.
    // Choosing the same order again doesn't call it.
    void SetHandler(Callback onSort) { _onSortHandler = std::move(onSort); }

protected:
    void Constructed() override;

private:
    static void SetSortText(DressUpShopSortType type, const UIComponent& entry);
    void OnSortButtonClick();
    Task<> OnSortCloseButtonClick();
    void OnSortItemButtonClick(DressUpShopSortType type);

    // The first listing uses this too, before the player has chosen anything.
    DressUpShopSortType _currentSortType = DressUpShopSortType::Newest_Descending;
    Callback _onSortHandler;
};

}  // namespace Game
