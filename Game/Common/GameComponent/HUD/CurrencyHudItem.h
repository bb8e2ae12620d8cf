// How much the player has of one currency. A tap says what it is for, or leads to the shop.
#pragma once

#include <memory>

#include "Game/Common/GameComponent/HUD/HudItem.h"

namespace Game {

enum class CurrencyType : int;
struct CurrencyData;
struct CurrencyEntry;

class CurrencyHudItem : public HudItem {
public:
    // Shows so much less than there is, until the next change: icons are still on their way.
    void InitData(int currencyId, int64_t reducedQuantity = 0);
    int CurrencyId() const { return _currencyId; }
    CurrencyType CurrentCurrencyType() const { return _currentCurrencyType; }

    void ChangeDisplayToData(bool isPlayChangeAnim) override;
    void ChangeDisplayToTargetValue(int64_t targetValue, bool isPlayChangeAnim) override;
    // Shows this value, or without isReset so much less than there is.
    void TemporarySetToValue(int64_t tempValue, bool isReset, bool isPlayChangeAnim);
    void HideAddButton();

    std::string FormatCurrencyValue(int64_t value) const;  // 123.5k; gems are counted one by one

protected:
    void OnButtonClick() override;
    void PrepareFlight(IconFlyConfig& flight) override;
    void OnFlightsEnd() override;  // the same currency in other open bars catches up

private:
    void ShowValue();
    void ShowTown();
    int _currencyId = 0;
    CurrencyType _currentCurrencyType{};
    std::shared_ptr<CurrencyData> _currencyData;
};

}  // namespace Game
