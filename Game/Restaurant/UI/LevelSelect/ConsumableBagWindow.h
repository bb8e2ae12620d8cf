// The levels of one kind of booster, for the player to choose which of them goes into a slot. What was picked is sent
// as ConsumableBag_UseProp; a higher level that he doesn't have leads to where boosters are combined.
#pragma once

#include <functional>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

enum class EffectType : int;
struct ConsumablesEntry;

struct ConsumableBagParameter {
    int PropId = 0;  // in the slot now
    int Effect = 0;  // the kind, an EffectType
    bool InRestaurant = false;
    std::function<bool(int propId)> CheckSelectFunc;  // chosen already; may be absent
};

class ConsumableBagWindow : public Window<ConsumableBagParameter>, public IClosableWindow {
public:
    Task<> Initialize(ConsumableBagParameter data) override;
    void CloseWindow() override { Close(); }
    WINDOW(ConsumableBagWindow)

private:
    void RefreshUI();
    void Pick(const ConsumablesEntry& booster, bool canUse);
    void UseProp(int propId, EffectType effectType);
    void OpenPropUpgradeWindow();
    ConsumableBagParameter _parameter;
    Handle<UIList> _listProps;
};

}  // namespace Game
