// The best players of the world, or of the player's country: a tab for each figure, and whoever is touched stands beside
// the list.
#pragma once

#include <memory>
#include <string>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankController.h"
#include "Game/ServerEvent/Ranking/OwnRowPin.h"

namespace Game {

class GlobalRankItem;
class PropToolTipComponent;
class RankFigure;
class TouchHold;

class GlobalRankWindow : public Window<>, public IClosableWindow {
public:
    GlobalRankWindow();
    ~GlobalRankWindow() override;
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    void RefreshRoleList(RankMethod method, bool isGlobal);
    WINDOW(GlobalRankWindow)

protected:
    void OnDispose() override;

private:
    Task<> Load(RankMethod method, bool isGlobal);
    void InitTabs();
    void ShowRow(const Handle<GlobalRankItem>& row, const UserLeaderboardEntry& player);
    void Choose(const UserLeaderboardEntry& player);
    void FixSelfPos();
    Handle<UIComponent> Panel() const { return Content()->Need<UIComponent>("RankPanel"); }

    GlobalRankController _wndControl;
    RankMethod _currentMethod = RankMethod::Stars;
    bool _isByGlobal = true, _isFirstOpen = true, _hasPlaces = false;
    std::unique_ptr<TouchHold> _hold;  // while an answer is awaited
    Handle<UIList> _playerList;
    Handle<GlobalRankItem> _selfItem;
    Handle<PropToolTipComponent> _toolTips;
    OwnRowPin _pin;
    std::string _selectUser;
};

}  // namespace Game
