// The season's board. The player's own row stays in view; when he has gained since he last looked, it counts up and
// climbs to its new place, once the lobby has been shown.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"
#include "Game/ServerEvent/Ranking/OwnRowPin.h"

namespace Game {

class CommonRewardTip;
class ResPKRankItem;
class RestaurantPKProfile;

class ResPKRankPanel : public UIComponent {
public:
    bool IsShowed = false, IsClosed = false;  // the lobby

    void Initialize();  // tells RestaurantPK_MainWindowPullRankDataFinished when the places are there
    void Refill();      // another season has begun
    void RemoveMessage();
    void RefreshBoxStatus();
    void HideRewardTips();
    const Handle<ResPKRankItem>& SelfItem() const { return _selfItem; }

protected:
    void Constructed() override;

private:
    Task<> Fill();
    void ChangeLoadingState(bool isLoading);
    void InitSelfItem();
    void OnGetRankDataFail();
    void LoadRoleItem(int index, const Handle<ResPKRankItem>& row);
    void FixSelfPos();
    int PlaceOf(int rank) const;
    void ShowNextPrize();
    void ShowRewardTips(int rank, Handle<UIObject> target);

    void CheckPlayScoreAndRankChangeAnimation();
    Task<> PlayScoreAndRankAnimation();
    void SetRanksAlpha(float alpha);

    Handle<RestaurantPKProfile> _pkProfile;
    Handle<UIList> _listRank;
    Handle<ResPKRankItem> _selfItem;
    Handle<CommonRewardTip> _rewardTip;
    OwnRowPin _pin;
    int _selfPlace = 0, _nextPrizeRank = 0;
    bool _isInitialized = false, _isPlayingChangeRankAnimation = false;
};

}  // namespace Game
