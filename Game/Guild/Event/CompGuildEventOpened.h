// The tournament while it runs, is being counted or has a prize to give: on the left the guilds of the league, on the
// right what counts, the stages' gifts and the prize of the guild's place, and behind them the tables on the square.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Engine.h"
#include "Game/ServerEvent/Ranking/OwnRowPin.h"

namespace Game {

class CompEventRankItem;
class Granted;
class GuildEventController;
enum class RankState : int;
struct LeaderboardTeamProfile;
struct StageReward;

class CompGuildEventOpened : public UIComponent {
public:
    // The guild is among those in the standings. Refresh asks the server again; the prize has been seen when its window
    // closes.
    void Initialize(std::shared_ptr<GuildEventController> event, Callback refresh, Callback prizeSeen);
    void Leave() { Timer::Cancel(_clock); }

protected:
    void Constructed() override;

private:
    void ShowStandings();
    RankState StateOf(int rank, const LeaderboardTeamProfile& guild) const;
    void ShowOwnRow();
    void ShowPlacesBeforeTheClimb();
    Task<> PlayChanges();
    Task<> Climb();
    Task<> ChangePrize();

    void ShowTables();
    void ShowGoal();
    const char* NoteOfDay() const;
    void ShowStages();
    void ClaimStage(const StageReward& stage, const Handle<UIObject>& gift);
    void ShowPrize();
    void CountScore(float seconds);
    void StartClock();
    void Tick();
    Task<> ClaimPrize();
    void ShowPrizeBox(const Granted& prize, bool hasPlayed);

    std::shared_ptr<GuildEventController> _event;
    Callback _refresh, _prizeSeen;
    Handle<UIList> _list;
    Handle<CompEventRankItem> _ownRow;
    OwnRowPin _pin;
    TimerRef _clock;
    int _displayScore = 0, _displayRank = 0;
    bool _isClimbing = false, _isClaiming = false;
};

}  // namespace Game
