/*
 * Shows the amount of one currency and keeps the displayed number apart from the owned one, so
 * that it can lag behind while icons fly. InitData ties the cell to a currency and must come
 * before the changes of display, which read the currency data it fetches. Later changes go through
 * ChangeDisplayToTargetValue, which rolls the number or sets it at once. When the last icon has
 * landed, a message lets other cells follow.
 */
#include "Game/Common/GameComponent/HUD/CurrencyHudItem.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"
#include "Game/Common/GameComponent/HUD/CurrencyHudMessages.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(CurrencyHudItem);

static constexpr int MostFlyingIcons = 5;

// Whether a tap leads to more of it, or to where it comes from.
static bool LeadsSomewhere(CurrencyType type) {
    return type == CurrencyType::Gem || type == CurrencyType::DecorateCoin || type == CurrencyType::CityCoin ||
           type == CurrencyType::DressCoin;
}

void CurrencyHudItem::InitData(int currencyId, int64_t reducedQuantity) {
    _currencyId = currencyId;
    _currencyData = Profile<CurrencyProfile>()->GetCurrencyData(currencyId);
    const CurrencyEntry* row = Config<CurrencyConfig>().QueryById(currencyId);
    // An id without a row becomes UnKnown: no icon address, no touches, and neither of the two
    // small images.
    _currentCurrencyType = row ? row->Type : CurrencyType::UnKnown;
    SetIcon(row ? row->IconUrl() : "");
    bool leadsSomewhere = LeadsSomewhere(_currentCurrencyType);
    SetTouchable(leadsSomewhere);
    // A roll left from before would go on writing its own values over the one set next.
    _changeDisplayToDataTweener.Kill();
    // With 500 owned and 20 still on their way it shows 480; the next ChangeDisplayToData brings
    // it to 500.
    _currentDisplayValue = _currencyData->Amount - reducedQuantity;
    ShowValue();
    bool isGem = _currentCurrencyType == CurrencyType::Gem;
    _imageAdd->SetVisible(leadsSomewhere && isGem);
    _imageHelp->SetVisible(leadsSomewhere && !isGem);
    ShowTown();
}

// Each town has its own coins. Those of another one than the player is in could pass for the ones he has here.
void CurrencyHudItem::ShowTown() {
    Handle<UIObject> name = Find("TextTown");
    if (!name) return;
    const auto& cities = Config<CityConfig>().AllEntries();
    // A currency that is no town's coin finds no city here and is shown as one of this town.
    auto city = std::ranges::find(cities, _currencyId, &CityEntry::CityCoinId);
    bool isElsewhere = city != cities.end() && city->Id != Profile<RestaurantProfile>()->CurCityId();
    SelectPage("Coins", isElsewhere ? "ofElsewhere" : "ofHere");
    if (isElsewhere) name->SetText(Config<CityConfig>().GetCityNameById(city->Id));
}

void CurrencyHudItem::ShowValue() {
    _textValue->SetText(FormatCurrencyValue(_currentDisplayValue));
}

std::string CurrencyHudItem::FormatCurrencyValue(int64_t value) const {
    if (_currentCurrencyType == CurrencyType::Gem || value <= 100000) return std::to_string(value);
    // Rounds to tenths of a thousand: 123456 gives 1235 tenths, so "123.5k". 100000 is still
    // written in full, and 100001 becomes "100.0k".
    int64_t tenths = std::llround(static_cast<double>(value) / 100);
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + "k";
}

void CurrencyHudItem::OnButtonClick() {
    switch (_currentCurrencyType) {
        case CurrencyType::Gem: return UIWindowHelper::OpenShopWindow().Detach();
        case CurrencyType::DecorateCoin: return Windows().Open<DecorationStarGetWindow>().Detach();
        case CurrencyType::CityCoin: return Windows().Open<GoldCoinsHelpWindow>().Detach();
        case CurrencyType::DressCoin: return Windows().Open<ClothingTokenHelpWindow>().Detach();
        default: return;
    }
}

void CurrencyHudItem::ChangeDisplayToData(bool isPlayChangeAnim) {
    ChangeDisplayToTargetValue(_currencyData->Amount, isPlayChangeAnim);
}
void CurrencyHudItem::TemporarySetToValue(int64_t tempValue, bool isReset, bool isPlayChangeAnim) {
    // With 500 owned and a tempValue of 20, the target is 20 with isReset and 480 without.
    ChangeDisplayToTargetValue(isReset ? tempValue : _currencyData->Amount - tempValue, isPlayChangeAnim);
}

void CurrencyHudItem::ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) {
    // The ended roll leaves _currentDisplayValue at the number on screen, so the comparison and a
    // new roll start from there.
    _changeDisplayToDataTweener.Kill();
    if (targetValue == _currentDisplayValue) return;
    // A cell that isn't visible skips the roll and takes the value at once.
    if (isPlayChangeAnim && IsVisible()) return Roll(targetValue, [this] { ShowValue(); });
    _currentDisplayValue = targetValue;
    ShowValue();
}

void CurrencyHudItem::PrepareFlight(IconFlyConfig& flight) {
    // Up to five icons fly as asked; a larger number, such as 40, is replaced by a small random
    // one.
    if (flight.FlyCount > MostFlyingIcons) flight.FlyCount = Random::Shared().Range(3, MostFlyingIcons + 1);
    // HudItem::Change reads this colour back to choose the landing sound, so blue must stay with
    // the gems.
    flight.TrailingEffectColor =
        _currentCurrencyType == CurrencyType::Gem ? IconFlyTrailingColor::Blue : IconFlyTrailingColor::White;
}

void CurrencyHudItem::OnFlightsEnd() {
    // Carries this cell, from which a receiver can read the currency.
    Messages().DispatchMessage(MessageKey::CurrencyHudItem_RefreshOtherCurrencyHud, Handle<CurrencyHudItem>(this));
}

void CurrencyHudItem::HideAddButton() {
    // InitData sets touches and both images anew, so this has to be called after it.
    ClearOnClick();
    _imageAdd->SetVisible(false);
    _imageHelp->SetVisible(false);
}

}  // namespace Game
