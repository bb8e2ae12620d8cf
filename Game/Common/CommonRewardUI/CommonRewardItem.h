// A cell that shows one reward as it arrives: a plain item pops up, fragments fill their bar and may turn into what
// they complete. At the end it flies to where the reward counts.
//
//     cell->Init(row);
//     co_await cell->PlayAnimation();
//     co_await Seconds(cell->PlayFlyInBagAnimation(flight));
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
class UILoader;
class UIProgressBar;
class UIText;
}  // namespace Engine

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class CommonRewardIconItem;
struct PetItem;

struct CommonRewardItemFlyData {
    int FlyCount = -1;  // icons; below 1: as many as the amount
    int MaxFlyCount = 5;
    Handle<CommonCurrencyHudComponent> CurrencyHud;  // what none of these two shows goes into the bag
    Handle<CommonEnergyHudComponent> EnergyHud;
    bool HasBag = true;                // without one it shrinks where it stands
    std::optional<Vec2> FlyTargetPos;  // instead of all of them
    float TargetScale = 1;             // there
    Callback FlyTargetEveryFlightEndCallBack;
    bool HideSelfInTheBeginningOfFlying = true;
};

class CommonRewardItem : public UIComponent {
public:
    void Init(DisplayReward displayReward, int animationTime = 300);   // milliseconds after each step
    Task<> PlayAnimation(bool playAnimation = true);                   // without, its final state shows at once
    float PlayFlyInBagAnimation(const CommonRewardItemFlyData& data);  // the seconds that it takes

    // Looks, for hosts with a style of their own.
    void SetScale(float scale);
    void SetTextCountScale(float scale);
    void ChangeFont(const std::string& font);
    // Of "TextCount", "OrangeProBarTitle" or "GreenProBarTitle", as "#EDF4FF".
    void ChangeTextColor(const std::string& textName, const std::string& color, const std::string& outlineColor);

    // For the guides, which point to the first ones.
    bool CheckIsFragment() const;
    bool CheckIsFragmentToConsumable() const;

    int Id() const { return _displayReward ? _displayReward->RewardId : 0; }
    int TargetId() const { return _displayReward ? _displayReward->TargetId : 0; }
    Handle<CommonRewardIconItem> IconItem() const { return _iconItem; }
    Handle<UILoader> IconLoader() const;

protected:
    void Constructed() override;

private:
    void HideAll();
    Task<> ShowIcon(int id, int amount = -1, std::string specifiedText = {});
    Task<> PlayShowAnimation(bool containText);
    Task<> ShowConsumableFragment(DisplayReward reward, bool playAnimation);
    Task<> ShowPetFragment(DisplayReward reward, bool playAnimation);
    Task<> ShowConversion(DisplayReward reward);
    Task<> FillPetBar(std::shared_ptr<PetItem> pet, int oldAmount);
    Task<> Fill(Handle<UIProgressBar> bar, double value);
    void ShowBar(const Handle<UIProgressBar>& bar, double value, double whole);
    Task<> CheckGuide(int guideId, std::string condition);
    void ShowEffect(const char* graph, const char* effect, float scale);

    Handle<UIComponent> _itemBase;
    Handle<CommonRewardIconItem> _iconItem;
    Handle<UIGraph> _graphBottomEffect, _graphTopEffect;
    Handle<UIText> _textCount;
    Handle<UIProgressBar> _proBarOrange, _proBarGreen;
    Handle<UILoader> _loaderPetFragmentQuality;
    std::optional<DisplayReward> _displayReward;
    int _itemShowAnimTime = 300;
};

}  // namespace Game
