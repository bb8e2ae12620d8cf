// The panel from which a level starts: what it wants, what its stars earn, and the boosters that come along. It only
// keeps the choice; whoever starts the level spends it.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
class UIText;
}  // namespace Engine

namespace Game {

class PropSlotComponent;
enum class EffectType : int;
struct ConsumablesEntry;
struct LevelInfo;

class LevelSelectComponent : public UIComponent {
public:
    Vec2 InitPos;  // where it rests

    void Initialize(Callback close, Callback play);
    const std::vector<int>& UsedProps() const { return _usedProps; }  // at most one of a kind, in the order chosen
    Handle<UIObject> BtnPlay() const { return Need("BtnPlay"); }
    void RefreshPropList();  // after another window: the stock may have changed there

private:
    void InitUI();
    void ShowTitle();
    void ShowPage();
    void ShowDecoration();
    void InitLevelScore();
    void ShowStarRewards(int star);
    int InitLimit();
    void InitGoal(int limitCount);
    void CheckActivityPlayButton();
    void CheckBattlePassTag();
    void OpenUpgrades();

    void InitPropList();
    void AddSlot(int propId, bool isForFree);
    void CheckSetRecommendProps();
    void CheckFixPropPosInGuide();
    EffectType RecommendedByLimits() const;
    Handle<PropSlotComponent> Recommend(EffectType effect);
    void UseProp(int propId, EffectType effect);
    void CancelUse(int propId);
    bool CheckPropHasUsed(int propId) const;
    Handle<PropSlotComponent> SlotOf(EffectType effect) const;

    LevelInfo* _levelData = nullptr;
    Handle<UIList> _propList;
    std::vector<const ConsumablesEntry*> _boosters;
    std::vector<Handle<PropSlotComponent>> _propsItemList;
    std::vector<int> _usedProps;
};

}  // namespace Game
