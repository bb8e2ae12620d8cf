// The feast map's second view: the ladder of one kitchen.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

class CompRestaurantRewardLevel;
struct LevelEntry;

class CompMiniMapRestaurantPanel : public UIComponent {
public:
    Task<> Show(int region);  // ends when what was won has been seen

protected:
    void Constructed() override;

private:
    Task<> InitLevelList();
    Task<> Begin(Handle<CompRestaurantRewardLevel> first);
    void ScrollToLastWin(bool animated);
    void Play(int levelId);
    void PlayNext();
    void ClaimAll();
    void RefreshClaimAll();
    void BackToMainWindow();

    int _region = 0;
    Handle<UIList> _ladder;
    std::vector<Handle<CompRestaurantRewardLevel>> _rewardLevels;
};

}  // namespace Game
