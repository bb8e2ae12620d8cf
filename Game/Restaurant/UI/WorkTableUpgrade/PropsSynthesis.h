// The page on which boosters are combined: a list of those that the player has, two places for the chosen one, what
// comes of it, and its price. Taps are sent as messages, which the window answers by calling these parts.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
class UIText;
}  // namespace Engine

namespace Game {

struct ConsumablesEntry;
class PropsSlotComp;
class SynthesisResultComp;
class SynthesisUpgradeInfoComp;

namespace BoosterTexts {
std::string LevelOf(const ConsumablesEntry& booster);  // "Lv.2", or "Max"
std::string IconOf(int boosterId);
}  // namespace BoosterTexts

// A booster of the list.
class PropsItemComp : public UIButton {
public:
    void FillInfo(int propId);
    int Id() const;  // 0 before it was filled
    const ConsumablesEntry* Entity() const { return _entity; }
    void SetItemDisplayNumber(int number);  // that many more than before: those in the slots count as taken
    bool RefreshProps();                    // to what the player has; false when that is nothing

protected:
    void Constructed() override;

private:
    void ShowCount(int count);

    const ConsumablesEntry* _entity = nullptr;
    int _count = 0;
    Handle<UIObject> _textLv, _amount, _icon;
};

class PropsSynthesisPropListComp : public UIComponent {
public:
    int SelectEntityId = -1;

    void RefreshPropsList();
    void ClearSelection(bool isUpgrade);                     // true: the chosen ones are used up
    Handle<PropsItemComp> GetPropsItemCompById(int itemId);  // a new one is hidden until it has arrived
    void ScrollToTarget(const Handle<PropsItemComp>& item);

protected:
    void Constructed() override;

private:
    Handle<PropsItemComp> Find(int itemId) const;
    Handle<PropsItemComp> AddItem(int itemId);
    void OnPropsItemClick(Handle<PropsItemComp> item);

    Handle<UIList> _list;
};

class PropsSynthesisComp : public UIComponent {
public:
    bool AddConsumablesToSlot(const Handle<PropsItemComp>& item);  // false while the places are taken
    void ClearSelection(bool isUpgrade);                           // true: the result stays, it is on its way
    Task<> PlaySynthesisEffect();
    // The new booster flies to the middle of the screen; then PropsSynthesis_GetReward is sent.
    void ShowUpgradeResult(int newId);

protected:
    void Constructed() override;

private:
    Handle<PropsSlotComp> _top, _bottom;
    Handle<SynthesisResultComp> _resultSlot;
    Handle<SynthesisUpgradeInfoComp> _info;
};

// One of the two places.
class PropsSlotComp : public UIComponent {
public:
    bool IsEmpty() const { return _entity == nullptr; }
    void FillSlot(const ConsumablesEntry* entity);
    void ClearSelection();
    void PlayIconFlyingEffect(const Handle<UIObject>& target);

protected:
    void Constructed() override;

private:
    const ConsumablesEntry* _entity = nullptr;
    Handle<UIObject> _textLv, _icon;
};

// What the next level does better, and its price.
class SynthesisUpgradeInfoComp : public UIComponent {
public:
    void FillInfo(const ConsumablesEntry& entity);
    void ClearSelection();

protected:
    void Constructed() override;

private:
    Handle<UIObject> _effectLabel, _effectValue, _textNextLv;
    Handle<UIButton> _buttonUpgrade;
};

}  // namespace Game
