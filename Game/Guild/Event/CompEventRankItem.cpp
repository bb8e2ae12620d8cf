/*
 * Fills one row of the standings and plays its changes. For the pinned row, Initialize swaps the
 * profile's last shown score and rank for the new ones and keeps the old as display values;
 * PlayChangeScoreAnimation then counts from the old score to the new. The owner moves the row and
 * swaps its rank, box and state through the display methods.
 */
#include "Game/Guild/Event/CompEventRankItem.h"

#include <algorithm>
#include <utility>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/ServerEvent/Ranking/ScoreCount.h"

namespace Game {

UI_CLASS(CompEventRankItem);

static std::string BoxOf(int rank, const char* state = "") {
    // There are seven box pictures: rank 3 gives box_3, rank 12 gives box_7, and a state such as
    // "_open" is put at the end.
    constexpr int Boxes = 7;
    return Format("ui://CommonResUIPackage/box_{0}{1}", std::min(rank, Boxes), state);
}

void CompEventRankItem::Initialize(int rank, RankState state, const LeaderboardTeamProfile& guild,
                                   std::vector<Reward> prize, bool isPinned) {
    _data = guild;
    _state = state;
    _rank = _displayRank = rank;
    _displayScore = guild.Score;
    if (isPinned) {
        Handle<GuildTournamentProfile> event = Profile<GuildTournamentProfile>();
        // The exchange stores the new values at once, so a second Initialize finds nothing left to
        // animate.
        const int lastScore = std::exchange(event->CurrentDisplayScore, guild.Score);
        const int lastRank = std::exchange(event->CurrentDisplayRank, rank);
        // -1 means that no score has been shown yet, so the row starts at its present values.
        // Otherwise, with 90 shown last and 120 now, it starts at 90; had the score sunk to 80, it
        // would start at 80 and not count down.
        if (lastScore != -1) {
            _displayScore = std::min(guild.Score, lastScore);
            _displayRank = lastRank;
        }
    }
    Need<CompGuildBadge>("TeamBadge")->Initialize(guild.Emblem);
    Need("TeamName")->SetText(guild.Name);
    Need("ScoreText")->SetText(std::to_string(_displayScore));
    Need("Self")->SetVisible(guild.TeamId == GuildManager::Instance().TeamId());
    DisplaySelfData();
    OnClick.Set(this, [id = guild.TeamId] { Windows().Open<GuildInfoWindow>({.GuildId = id}).Detach(); });

    auto box = Need("GiftBox");
    box->SetVisible(!prize.empty());
    box->OnClick.Set(this, [box, prize = std::move(prize)](UIEvent& event) {
        // The box lies in a row that is a button itself; without this the press would also open
        // the guild's window.
        event.StopPropagation();
        Messages().DispatchMessage(MessageKey::GuildCenterWnd_ShowEventRewardBubble, prize, box, Vec2{});
    });
}

void CompEventRankItem::SetEventGoal(const std::string& icon) {
    Need("EventGoal")->SetIcon(icon);
    Need("ScoreIconAnim")->SetIcon(icon);
}

void CompEventRankItem::DisplaySpecifiedData(int rank, RankState state) {
    Need("RankNum")->SetText(std::to_string(rank));
    Need("GiftBox")->SetIcon(BoxOf(rank));
    SelectPage("State", static_cast<int>(state));
}
void CompEventRankItem::DisplaySelfData() {
    DisplaySpecifiedData(_rank, _state);
}

void CompEventRankItem::SetRankDataUIAlpha(float alpha, float seconds) {
    // Each tween starts from the part's present alpha, so a fade that begins during another
    // doesn't jump.
    for (const Handle<UIObject>& part : {Need("RankNum"), Need("GiftBox"), Need("StateLoader")})
        Tween::FromTo<float>(part.Life(), part->Alpha(), alpha, seconds, [part](float now) { part->SetAlpha(now); });
}

Task<> CompEventRankItem::PlayChangeScoreAnimation() {
    if (_data.Score == _displayScore) co_return;
    // Taken over before the wait, so a second call during the count returns at once.
    const int from = std::exchange(_displayScore, _data.Score);
    // A twentieth of a second for each point, within bounds: 10 points take 0.5 seconds, 2 points
    // 0.3, and 100 points 0.7.
    const float seconds = std::clamp(static_cast<float>(_data.Score - from) * 0.05f, 0.3f, 0.7f);
    co_await CountUpScore(this, "ScoreText", "GraphChangeScoreEffect", from, _data.Score, seconds, [seconds] {
        Messages().DispatchMessage(MessageKey::GuildEvent_PlayScoreAnimation, seconds);
    });
}

void CompEventRankItem::SetReceivedGiftStatus() {
    Need("GiftBox")->SetIcon(BoxOf(_rank, "_open"));
}
Vec2 CompEventRankItem::BoxPlace() const {
    return Need("GiftBox")->ToRoot(Vec2{});
}

}  // namespace Game
