// The window of an event in which players are ranked. It carries the player's row from where he last saw it to where it
// is now, and pays his prize once the places are final. Derived windows say how their layout names its parts, and what
// else there is to see.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/ServerEvent/Ranking/OwnRowPin.h"

namespace Game {

class CommonRewardTip;
class EventRankRow;
class LeaderBoardActivity;
class RankFigure;
enum class ActivityStatus : int;

class RankEventWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;

protected:
    struct Names {  // all in RankPanel but the figure
        const char *Figure, *List, *OwnRow, *TimeLeft, *Play, *Help, *Close;
    };
    RankEventWindow(Handle<LeaderBoardActivity> event, Names names);

    virtual void ShowPlayers(const std::vector<LeaderboardUserProfile>&) {}  // each time they come
    virtual void ShowWay(int /*placesUp*/) {}  // since he looked last; negative: others have passed him
    virtual void TellPrizeIsTaken() = 0;
    virtual Task<> GoOn(bool /*hadPrize*/) { return {}; }  // when nothing moves any more
    virtual void Play() = 0;
    virtual void ShowHelp() = 0;
    virtual void ShowEnd(bool isOver) = 0;  // each second

    Handle<UIComponent> Root() const { return Content()->Need<UIComponent>("Root"); }
    Handle<UIComponent> Panel() const { return Content()->Need<UIComponent>("Root/RankPanel"); }
    void TellGuide();  // for a player who has opened it while the event runs
    void OnShown() override;

private:
    Task<> Fill();
    void ShowRow(int index, const Handle<EventRankRow>& row);
    void ShowOwnRow();
    void Choose(const LeaderboardUserProfile& player);
    void ShowLoading(bool isLoading);
    Task<> Proceed();
    Task<> MoveToNewPlace();
    Task<bool> PayPrize();
    void ShowTip(const std::vector<Reward>& rewards, Handle<UIObject> box);

    Handle<LeaderBoardActivity> _event;
    Names _names;
    Handle<UIList> _list;
    Handle<EventRankRow> _ownRow;
    Handle<CommonRewardTip> _tip;
    OwnRowPin _pin;
    std::vector<LeaderboardUserProfile> _players;
    std::string _chosen;  // whose row is marked
    ActivityStatus _openedActivity{};
    bool _isFilled = false, _isShown = false, _hasProceeded = false, _isMoving = false;
};

}  // namespace Game
