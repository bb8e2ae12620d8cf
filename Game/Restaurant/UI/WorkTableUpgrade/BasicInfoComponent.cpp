/*
 * Shows the chosen device or ingredient, its attributes and the price of its next level, and sells
 * that level. Refresh changes to another thing and drops whatever was running for the last one. A
 * purchase goes from OnUpgradeClick, by way of a tip window if gems replace coins, to OnUpgrade,
 * which either has a risen level at once or starts a delivery. ShowUpgrade then draws the new
 * level, with a celebration if _playAnim is set. Initialize has to come before Refresh, because
 * the pictures depend on the restaurant.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/BasicInfoComponent.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/AttributeBar.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePictures.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeTipWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

UI_CLASS(BasicInfoComponent);

using StringUtils::GetLocalizedString;

namespace {

constexpr const char* Glow = "Assets/Game/Effects/Effect_UI_tongyongguangxiao2.prefab";
constexpr const char* LevelUpEffect = "Assets/Game/Effects/Effect_UI_shebeijiesuo.prefab";
constexpr float EffectScale = 100, RaisedY = 80;
constexpr float PriceLine = 65, PriceAlone = 292, PriceWithGems = 212;  // where the button's label stands

// Picture is the last part of an address in the package of this window. An empty SuffixKey stands
// for a value without a unit.
struct Attribute {
    const char* Picture;
    const char* LabelKey;
    std::vector<int> Values;
    const char* SuffixKey;
};

// A press gets along with fewer pieces instead of making more.
bool IsFalling(const std::vector<int>& values) {
    // The first and last level decide, so the list must not be empty. Portions of 3, 2, 1 are
    // falling, those of 1, 2, 3 are not.
    return values.front() > values.back();
}

// The order here is the order of the bars. An ingredient has its price alone, while a device gets
// a bar only for what its levels really change, so the result can be empty.
std::vector<Attribute> AttributesOf(const UpgradableEntityEntry& item) {
    if (item.IsIngredient()) return {{"ico_coin", "UPGRADE_PRICE", Config<IngredientConfig>().GetPrice(item.Id), ""}};
    const auto& devices = Config<DeviceConfig>();
    std::vector<Attribute> found;
    if (devices.IsGrowingOverCook(item.Id))
        found.push_back(
            {"ico_overcook", "UPGRADE_KEEPS_WARM", devices.GetOverCookTime(item.Id), "BOOSTER_UPGRADE_UNIT"});
    if (std::vector<int> portions = devices.GetPortions(item.Id); devices.IsGrowingPortions(item.Id))
        found.push_back({"ico_number", IsFalling(portions) ? "UPGRADE_PIECES_FOR_ONE" : "UPGRADE_SERVINGS_AT_A_TIME",
                         portions, ""});
    if (devices.IsGrowingCookTime(item.Id))
        found.push_back({"ico_time", "UPGRADE_COOKING_TIME", devices.GetCookTime(item.Id), "BOOSTER_UPGRADE_UNIT"});
    return found;
}

std::string TextOrNone(const char* key) {
    return *key ? GetLocalizedString(key) : "";
}

// Both helpers start from where the part is now, so they can follow on a movement that was cut
// short. The tween is tied to the part, which lets KillAllOf stop it.
Tween SlideTo(const Handle<UIObject>& part, float y, float seconds) {
    return Tween::FromTo<float>(*part, part->Y(), y, seconds, [part](float value) { part->SetY(value); })
        .SetEase(Ease::ExpoOut);
}
Tween ScaleTo(const Handle<UIObject>& part, float scale, float seconds) {
    return Tween::FromTo<float>(*part, part->Scale().X, scale, seconds, [part](float value) { part->SetScale(value); })
        .SetEase(Ease::ExpoOut);
}

}  // namespace

void BasicInfoComponent::Constructed() {
    _upgradeType = Controller("UpgradeType");
    _instantStatus = Controller("InstantStatus");
    _textTitle = Need("TextTitle");
    _textDes = Need("TextDes");
    _unlockInfo = Need("UnlockInfo");
    _coinsNotEnough = Need("CoinsNotEnough");
    _waitTime = Need("CompWaitUpgrade/TextLeftTime");
    _instantTime = Need("CompWaitUpgradeInstant/TextLeftTime");
    _loaderIcon = Need<UILoader>("Icon");
    // The resting height is read before any animation has moved the icon. StopLevelUp and
    // PlayLevelUp bring it back to this value.
    _iconNormalPosY = _loaderIcon->Y();
    _upgradeEffect = Need<UIGraph>("UpgradeEffect");
    _listAttributes = Need<UIList>("ListAttributes");
    _delivery = Need<DeliveryComponent>("CompDelivery");
    _btnInstant = Need<UIButton>("BtnInstant");
    _btnSpeedUp = Need<UIButton>("BtnSpeedUp");
    _btnSpeedUpDem = Need<UIButton>("BtnSpeedUpDem");
    _btnUpgrade = Need<UIButton>("BtnUpgrade");
    _btnInstant->OnClick.Add(this, &BasicInfoComponent::OnInstantClick);
    _btnSpeedUp->OnClick.Add(this, &BasicInfoComponent::OnSpeedUpWithAdvert);
    _btnSpeedUpDem->OnClick.Add(*this, [this] { OnSpeedUpWithGems().Detach(); });
    _btnUpgrade->OnClick.Add(*this, [this] { OnUpgradeClick().Detach(); });
    // This can arrive before anything was chosen, which RefreshCost bears by returning when there
    // is no entry.
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, *this, [this](CurrencyType type, int, bool) {
        if (type == CurrencyType::Gem || type == CurrencyType::CityCoin) RefreshCost();
    });
    ToolkitUtils::CreateObjectToGGraph(Glow, Need<UIGraph>("CompWaitUpgradeInstant/GraphEffect"), EffectScale).Detach();
}

void BasicInfoComponent::OnDispose() {
    // The callbacks of both timers use this panel, so they must not outlive it.
    Timer::Cancel(_timer);
    Timer::Cancel(_instantTimer);
}

void BasicInfoComponent::Initialize(int restaurantId) {
    _restaurantId = restaurantId;
}

void BasicInfoComponent::Refresh(int itemId, bool isLock) {
    // A celebration that is due to the thing shown before must not be played for this one.
    _playAnim = false;
    StopLevelUp();
    Timer::Cancel(_timer);
    Timer::Cancel(_instantTimer);
    _itemId = itemId;
    _isLock = isLock;
    Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
    _entity = restaurants->GetUpgradableEntryById(itemId);
    _textTitle->SetText(GetLocalizedString(restaurants->GetWorkTableNameByRegionId(itemId)));
    if (isLock) {
        _loaderIcon->SetUrl("ui://WorkTableUpgradePackage/box");
        _unlockInfo->SetText(GetLocalizedString("UPGRADE_AVAILABLE", _entity->GetUnlockLevel()));
    } else {
        // While a level still waits for its animation, the picture stays one level behind. An
        // entry at level 2 is shown as level 1 until ShowUpgrade draws the real one.
        ShowPicture(_entity->Level - (_entity->IsNeedPlayUpgradeAnim ? 1 : 0));
        _textDes->SetText(DescribeUpgrade(*_entity));
    }
    ShowPage();
    RefreshAttributes();
    // A locked thing has neither a price nor a delivery, so the rest would have nothing to show.
    if (isLock) return;
    RefreshCost();
    RefreshInstant();
}

void BasicInfoComponent::ShowPicture(int level) {
    _loaderIcon->SetUrl(UpgradePictures::UrlOf(_restaurantId, _itemId, std::max(level, 1)));
}

// An ingredient earns more coins. A device with growing portions is told as such, with or without
// a shorter cooking time. Everything else counts as faster, including a device that needs fewer
// pieces.
std::string DescribeUpgrade(const UpgradableEntityEntry& thing) {
    const auto& devices = Config<DeviceConfig>();
    const char* key = "UPGRADE_TIME_FASTER";
    if (thing.IsIngredient())
        key = "UPGRADE_COINS";
    else if (devices.IsGrowingPortions(thing.Id) && !IsFalling(devices.GetPortions(thing.Id)))
        key = devices.IsGrowingCookTime(thing.Id) ? "UPGRADE_FASTER_INCREASE" : "UPGRADE_TIME_INCREASE";
    return GetLocalizedString(key);
}

void BasicInfoComponent::ShowPage() {
    // The first match wins: a lock hides everything else, and the last level comes before a
    // delivery.
    _upgradeType->Select(_isLock                 ? Locked
                         : _entity->IsMaxLevel() ? MaxLevel
                         : _entity->IsUpgrading  ? Delivering
                                                 : Ready);
    if (!_isLock && _entity->IsUpgrading) StartCountdown();
}

void BasicInfoComponent::RefreshAttributes() {
    // The bars go back to the list to be used again, so their tweens have to be stopped before
    // that.
    for (const auto& bar : _attributeBars) bar->Reset();
    _attributeBars.clear();
    _listAttributes->ReturnAll();
    // This takes the same step back as the picture, so that the bars can grow to the new level
    // later. Level 0 is raised to 1, as the values begin there.
    int level = std::max(_entity->Level - (_entity->IsNeedPlayUpgradeAnim ? 1 : 0), 1);
    for (const Attribute& attribute : AttributesOf(*_entity)) {
        auto bar = _listAttributes->AddItem().As<AttributeBar>();
        bar->Initialize(Format("ui://WorkTableUpgradePackage/{0}", attribute.Picture), TextOrNone(attribute.LabelKey),
                        attribute.Values, level, _entity->MaxLevel(), TextOrNone(attribute.SuffixKey));
        _attributeBars.push_back(bar);
    }
}

void BasicInfoComponent::RefreshCost() {
    // The currency message calls this at any time, also when the button with the price isn't on
    // show.
    if (!_entity || _isLock || _entity->IsUpgrading || _entity->IsMaxLevel()) return;
    const UpgradePrice price = PriceOfUpgrade(*_entity);
    // A tap is valid for this level alone. OnUpgradeClick and OnUpgrade compare it with the level
    // of the entry before they go on.
    _pricedLevel = _entity->Level;
    _btnUpgrade->Need<UILoader>("LoaderGoldcoin")->SetUrl(Format("ui://CommonResIconPackage/icon_{0}", price.CoinId));
    TextFieldUitls::SetEnoughStyleText(_btnUpgrade->Need<UIText>("TextGoldValue"), price.Coins, price.CoinId);
    bool hasGems = price.Gems > 0;
    _btnUpgrade->SelectPage("CostType", hasGems ? "GoldAndDiamond" : "Gold");
    _btnUpgrade->Need("TextDes")->SetPosition({hasGems ? PriceWithGems : PriceAlone, PriceLine});
    _btnUpgrade->Need("TextDiamondValue")->SetText(std::to_string(price.Gems));

    // Someone who owns 300 of 500 coins reads (300/500) after the text.
    bool isShort = price.OwnedCoins < price.Coins;
    _coinsNotEnough->SetVisible(isShort);
    if (isShort)
        Need("CoinsNotEnough/TextShortGold")
            ->SetText(GetLocalizedString("FAILED_TIPS_GOLDS") + Format(" ({0}/{1})", price.OwnedCoins, price.Coins));
}

// The second tap of a quick finger finds another level than the one whose price it read.
Task<> BasicInfoComponent::OnUpgradeClick() {
    if (!_entity || _isLock || _entity->Level != _pricedLevel) co_return;
    const UpgradePrice price = PriceOfUpgrade(*_entity);
    // If gems stand in for missing coins, the player is asked first, and nothing is bought here.
    // The window is told the extra gems alone: with 12 to be paid, of which 5 belong to the price
    // anyway, it gets 7.
    if (!price.ReplacesCoins()) {
        OnUpgrade();
        co_return;
    }
    TouchHold hold;
    co_await Windows().Open<UpgradeTipWindow>(
        {.costGem = price.PaidGems - price.Gems, .costCoin = price.PaidCoins, .CoinId = price.CoinId});
}

void BasicInfoComponent::OnUpgrade() {
    // This is public and can be reached without OnUpgradeClick, so it repeats the checks.
    if (!_entity || _isLock || _entity->Level != _pricedLevel) return;
    switch (BuyUpgrade(_itemId)) {
        case UpgradeResult::Impossible: return;
        // The price is worked out anew, with the gems that replace coins included.
        case UpgradeResult::TooExpensive: HasGemsOrOpensShop(PriceOfUpgrade(*_entity).PaidGems); return;
        case UpgradeResult::Risen:
            // It is set before the message goes out, so that a handler which calls ShowUpgrade
            // right away already finds it. The drawing is left to ShowUpgrade.
            _playAnim = true;
            Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BtnUpgradeOnClick, _itemId,
                                       Handle<UIObject>(_btnUpgrade));
            return;
        case UpgradeResult::Delivering: break;
    }
    // The entry is on its way now, so this turns to the delivery page and starts the countdown.
    ShowPage();
    RefreshInstant();
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BtnDeliverOnClick, _itemId);
    // With the benefit the delivery ends at once, so the lesson about waiting and the timer
    // message are skipped. DeliverInstantly sets _playAnim itself.
    if (Profile<RestaurantProfile>()->CheckIsInstantDelivery()) {
        DeliverInstantly().Detach();
        return;
    }
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"WorkTableUpgradeWindow", "Upgrading"});
    Messages().DispatchMessage(MessageKey::MainTown_UpgradeWindowTimer);
    // The flag has to last until the delivery is over. Choosing a thing through Refresh clears it,
    // so a level that arrives after that is shown without a celebration.
    _playAnim = true;
}

void BasicInfoComponent::ShowUpgrade() {
    if (!_entity) return;
    ShowPage();
    ShowPicture(_entity->Level);
    RefreshCost();
    RefreshInstant();
    // Without a celebration the bars are built anew at the present level. With one they must still
    // stand at the old level, because they grow from there.
    if (!_playAnim) {
        StopLevelUp();
        RefreshAttributes();
        return;
    }
    for (const auto& bar : _attributeBars) bar->ShowUpgrade(_entity->Level);
    PlayLevelUp().Detach();
}

Task<> BasicInfoComponent::PlayLevelUp() {
    StopLevelUp();
    // The icon grows from nothing towards 1.3 within 0.8 seconds and rises for 0.4. The end of the
    // rise cuts the growth short, and both then run back to rest from where they are.
    _loaderIcon->SetScale(0);
    ScaleTo(_loaderIcon, 1.3f, 0.8f);
    int shown = _itemId;
    co_await SlideTo(_loaderIcon, RaisedY, 0.4f).WaitForEnd();
    // Refresh has put the icon at rest for another thing meanwhile, and going on would move that
    // one.
    if (shown != _itemId) co_return;
    Tween::KillAllOf(*_loaderIcon);
    ScaleTo(_loaderIcon, 1, 0.4f);
    SlideTo(_loaderIcon, _iconNormalPosY, 0.4f);
    co_await PlayLevelUpEffect();
}

Task<> BasicInfoComponent::PlayLevelUpEffect() {
    Handle<SceneObject> effect =
        co_await ToolkitUtils::CreateObjectToGGraph(LevelUpEffect, _upgradeEffect, EffectScale);
    co_await Seconds(1);
    // StopLevelUp may have emptied the graph during the wait, so the effect is checked before it
    // is taken away.
    if (effect) _upgradeEffect->SetContent(nullptr);
}

void BasicInfoComponent::StopLevelUp() {
    // The tweens have to go first, or they would write over the scale and height that are set
    // next.
    Tween::KillAllOf(*_loaderIcon);
    _loaderIcon->SetScale(1);
    _loaderIcon->SetY(_iconNormalPosY);
    _upgradeEffect->SetContent(nullptr);
}

}  // namespace Game
