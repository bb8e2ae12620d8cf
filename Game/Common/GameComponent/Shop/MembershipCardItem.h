// A membership card in the shop: what it gives, what it costs, and the present of the day once it is the player's.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/GameComponent/Shop/ShopItems.h"

namespace Game {

class MembershipItem;

class MembershipCardItem : public AbstractShopItemBase {
public:
    void InitData(std::shared_ptr<MembershipItem> card);
    void RefreshDisplay() override;

protected:
    void Constructed() override;

private:
    void ListRewards();
    void Describe(const char* textId, bool isWorth, int gems, bool isReceived);
    Task<> Claim();
    Task<> Buy();

    std::shared_ptr<MembershipItem> _card;
};

}  // namespace Game
