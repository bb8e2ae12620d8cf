// The boosters that help in a duel. One of them may come along; choosing another takes the first back.
#pragma once

#include <vector>

#include "Game/Restaurant/UI/LevelSelect/BoostsHelpComponent.h"

namespace Game {

class PropSlotComponent;

using BoosterRows = std::vector<const ConsumablesEntry*>;
BoosterRows DuelBoosters();  // as players unlock them

class ResPKPropSelectPanel : public UIComponent {
public:
    std::vector<int> UsedProps;  // none or one

    void Initialize(const BoosterRows& boosters);
    void RemoveMessage();
    void RefreshPropList();

protected:
    void Constructed() override;

private:
    void UseProp(int propId, EffectType effect);
    void CancelUse(int propId) { std::erase(UsedProps, propId); }
    bool CheckPropHasUsed(int propId) const;
    Handle<PropSlotComponent> SlotOf(EffectType effect) const;

    std::vector<Handle<PropSlotComponent>> _propsItemList;
};

class ResPKBoostsIHelpPanel : public BoostsHelpComponent {
public:
    void Initialize(BoosterRows boosters);

protected:
    void InitUI() override;
};

}  // namespace Game
