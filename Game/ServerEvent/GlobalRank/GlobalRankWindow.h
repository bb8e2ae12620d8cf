// The best players of the world, or of the player's country: a tab for each figure, and whoever is touched stands beside
// the list. While an answer is awaited he may choose another ranking, or leave.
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

class GlobalRankWindow : public Window<>, public IClosableWindow {
public:
    GlobalRankWindow();
    ~GlobalRankWindow() override;
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    void RefreshRoleList(RankMethod method, bool isGlobal);
    WINDOW(GlobalRankWindow)

private:
    Task<> Load(RankMethod method, bool isGlobal);
    void InitTabs();
    void ShowRow(const Handle<GlobalRankItem>& row, const UserLeaderboardEntry& player);
    void Choose(const UserLeaderboardEntry& player);
    void FixSelfPos();
    Handle<UIComponent> Panel() const { return Content()->Need<UIComponent>("RankPanel"); }

    std::unique_ptr<GlobalRankController> _ranking;  // the one that is shown or awaited
    RankMethod _currentMethod = RankMethod::Stars;
    bool _isByGlobal = true, _isFirstOpen = true, _hasPlaces = false;
    Handle<UIList> _playerList;
    Handle<GlobalRankItem> _selfItem;
    Handle<PropToolTipComponent> _toolTips;
    OwnRowPin _pin;
    std::string _selectUser;
};

}  // namespace Game
