// Celebrates a restaurant that the player has just opened, then offers him boxes with gifts. The first one is free,
// each further one costs gems or an advert. Whoever leaves without a gift is given one on the way.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantMilestoneWindow.h"

namespace Game {

using RestaurantUnlockParam = RestaurantMilestone;

class RestaurantUnlockRewardWindow : public RestaurantMilestoneWindow {
public:
    static constexpr int Cost = 2;  // gems

    Task<> Initialize(RestaurantUnlockParam data) override;
    void CloseWindow() override;
    WINDOW(RestaurantUnlockRewardWindow)

protected:
    void Refresh() override;

private:
    enum class ShowType { Free, Advert, Gems, Opened };  // the pages of a box's button

    void InitRewardList();
    void InitBoxes();
    void CheckLanguage();
    Handle<UIComponent> Box(int index) const;
    Handle<UIComponent> Button(int index) const;
    ShowType TypeOf(int index) const;

    void ShowNext();
    Task<> ShowBoxes();
    void OnClick(int index);
    void WatchAdvert(int index);
    Task<> OnClaim(int index, int price = 0);
    void PriceOtherBoxes(int opened);
    Task<> OpenBox(int index, const std::vector<Reward>& rewards);
    Task<> LeaveWithGift();

    std::vector<int> _rewardList;  // the bundles that are still in the boxes
    int _boxCount = 0, _buildId = 0;
    bool _isClick = false;  // a box is being opened, or they are on their way
    bool _areBoxesShown = false, _isLeaving = false;
};

}  // namespace Game
