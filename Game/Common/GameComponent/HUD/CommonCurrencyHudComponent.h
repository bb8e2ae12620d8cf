// The player's money: a cell for each currency that concerns the screen. It keeps itself up to date, but for what a
// window holds back until its icons have flown in:
//
//     _money->SetData({CurrencyConfig::Gem, CurrencyConfig::DecorateCoin});
//     _money->TemporarySetToValue(CurrencyConfig::Gem, 20, false, false);              // shows what was there before
//     _money->ChangeDisplayById(CurrencyConfig::Gem, 5, Handle<UIObject>(gem), true, true);
#pragma once

#include <map>
#include <vector>

#include "Game/Common/GameComponent/HUD/CommonHudComponent.h"
#include "Game/Common/RedPoint/RedPointEventType.h"

namespace Engine {
class UIList;
class UILoader;
}

namespace Game {

class CurrencyHudItem;
enum class CurrencyType : int;

ENUM(HUDAlignType, Left, Right)

class CommonCurrencyHudComponent : public CommonHudComponent {
public:
    void SetData(std::vector<int> currencyIds, bool isSort = false);                  // sorted as the table says
    void SetData(const std::map<int, int>& reducedQuantities, bool isSort = false);  // by id: what is still to fly in

    void ChangeDisplayById(int currencyId, int count, bool isPlayIconFlyEffect, Vec2 flySourcePosition,
                           bool isPlayChangeAnim, Callback flyEndCallback = {});
    void ChangeDisplayById(int currencyId, int count, Handle<UIObject> sourceObject, bool isPlayIconFlyEffect,
                           bool isPlayChangeAnim, Callback flyEndCallback = {});
    void TemporarySetToValue(int currencyId, int64_t tempValue, bool isReset, bool isPlayChangeAnim);
    void ImmediatelyChangeAllDisplay() override;

    bool CheckHudHasCurrencyById(int currencyId) const { return _currencyHudItems.contains(currencyId); }
    Handle<UILoader> GetAssignCurrencyIconById(int currencyId) const;  // absent, and logged, without such a cell
    void HideAddButton();                                              // all cells only show
    void SetRedPoint(int currencyId, RedPointEventType type, const std::string& desc);
    void SetHUDEctensionType(HUDAlignType type) { _hudAlignType = type; }  // before SetData

protected:
    void Constructed() override;

private:
    void Fill(std::vector<int> currencyIds, const std::map<int, int>& reducedQuantities, bool isSort);
    Handle<CurrencyHudItem> Cell(int currencyId) const;
    Handle<CurrencyHudItem> CellForChange(int currencyId);
    Handle<CurrencyHudItem> DynamicAddCurrencyItem(int currencyId);
    void ResizeFor(size_t count);
    void OnCurrencyChange(CurrencyType type, int amount, bool refreshHud);
    void OnOtherHudChanged(Handle<CurrencyHudItem> item);

    Handle<UIList> _currencyList;
    std::map<int, Handle<CurrencyHudItem>> _currencyHudItems;
    HUDAlignType _hudAlignType = HUDAlignType::Right;
    float _currencyItemWidth = 433;
};

}  // namespace Game
