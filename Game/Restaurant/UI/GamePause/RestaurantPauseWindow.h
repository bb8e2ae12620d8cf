// Stands over a paused level. The player may take more boosters into it, which are spent when he goes on; closing the
// window goes on without them. Starting again or leaving abandons the level and its heart.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PropSlotComponent;
class PropToolTipComponent;
enum class EffectType : int;

class RestaurantPauseWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    // Whether the level can begin at once with the pet that was chosen for it. A hungry one is asked about first, and
    // what is given here runs when it has been fed or stays at home.
    static bool CheckSelectPet(Callback enterLevel);
    WINDOW(RestaurantPauseWindow)

protected:
    void OnShown() override;

private:
    void RegisterMessages();
    void UnregisterMessages();
    void InitButtons();
    void InitSwitches();
    void InitPropList();
    void AddSlot(int propId, EffectType effect);

    void UseProp(int propId, EffectType effect);
    void CancelUse(int propId, EffectType effect);
    bool CheckPropHasUsed(int propId) const;
    Handle<PropSlotComponent> SlotOf(EffectType effect) const;
    void ShowTips(const std::string& text, const Handle<UIObject>& target);

    void OnClose();
    void Resume();
    bool SpendProp(int propId);

    void OnReStart() { Leave(&RestaurantPauseWindow::ReStart).Detach(); }
    void OnBackToMap() { Leave(&RestaurantPauseWindow::BackToMap).Detach(); }
    Task<> Leave(void (RestaurantPauseWindow::*way)());
    void ReStart();
    void BackToMap();
    bool Abandon();  // false when the window is on its way out already
    void SetFailData();

    std::vector<int> _newUsedProps;  // at most one of each kind, in the order of their choice
    std::vector<Handle<PropSlotComponent>> _propsItemList;
    Handle<PropToolTipComponent> _propToolTipComponent;
};

}  // namespace Game
