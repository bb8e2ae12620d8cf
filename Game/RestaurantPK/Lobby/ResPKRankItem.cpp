/*
 * Keeps two pairs of numbers for a row: the true rank and score of the leaderboard entry, and the
 * pair now on screen. SetData makes both alike. DisplaySpecifiedData changes just the shown pair,
 * so an older standing can be put up first, and the two Play methods then bring it to the true
 * one. Whatever the box looks like follows from the shown rank, not the true one.
 */
#include "Game/RestaurantPK/Lobby/ResPKRankItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/ServerEvent/Ranking/ScoreCount.h"

namespace Game {

UI_CLASS(ResPKRankItem);

void ResPKRankItem::Constructed() {
    RankRow::Constructed();
    LoaderBox = Need("LoaderBox");
    ToolkitUtils::AddClickEffect(LoaderBox);
    for (const Handle<UIObject>& part : {LoaderBox, Handle<UIObject>(this)})
        part->OnClick.Add(*this, [this](UIEvent& event) {
            // The box lies inside the row and both carry this handler, so without the stop one
            // touch on the box would ask for the tip twice.
            event.StopPropagation();
            Messages().DispatchMessage(MessageKey::RestaurantPK_MainWindowShowRankReward, _displayRank, LoaderBox);
        });
}

void ResPKRankItem::SetData(const UserLeaderboardEntry& player) {
    // Position counts from 0, so the first entry becomes rank 1 and a Position of -1 becomes 0,
    // which means no rank.
    ShowPlayer(player, player.Position + 1);
    _score = player.StatValue;
    DisplaySpecifiedData(AuthenticRank(), _score);
}

void ResPKRankItem::DisplaySpecifiedData(int rank, int score) {
    _displayRank = rank;
    _displayScore = score;
    RefreshScoreAndRankUI();
}

void ResPKRankItem::RefreshScoreAndRankUI() {
    Need("TextScore")->SetText(std::to_string(_displayScore));
    ShowRank(_displayRank);
    if (_displayRank < 1) Need("TextRank")->SetText("-");
    RefreshBoxStatus();
}

void ResPKRankItem::RefreshBoxStatus() {
    Handle<RestaurantPKProfile> season = Profile<RestaurantPKProfile>();
    // The profile is asked only about ranks from 1. Without a rank the box is -1, and any value
    // below 1 hides the box and makes the row deaf to touches.
    const int box = _displayRank < 1 ? -1 : season->GetRankBoxIndex(_displayRank);
    const bool isOpen = IsSelf() && season->ClaimedRankReward;
    LoaderBox->SetVisible(box >= 1);
    SetTouchable(box >= 1);
    if (box >= 1) LoaderBox->SetIcon(Format("ui://CommonResUIPackage/box_{0}{1}", box, isOpen ? "_open" : ""));
}

Task<> ResPKRankItem::PlayScoreChangeAnimation() {
    // The shown score is already the new one while the count runs, so a refresh in the meantime
    // writes the final number.
    const int old = std::exchange(_displayScore, _score);
    if (old != _score) co_await CountUpScore(this, "TextScore", "GraphChangeScoreEffect", old, _score);
}

Task<> ResPKRankItem::PlayRankChangeAnimation() {
    const int old = std::exchange(_displayRank, AuthenticRank());
    if (old == _displayRank) co_return;
    // Each place gained takes 0.05 s within limits: 10 places take 0.5 s, 2 are stretched to 0.3 s
    // and 40 are cut to 0.7 s. A fall gives a negative product and so also 0.3 s.
    const float seconds = std::clamp(static_cast<float>(old - _displayRank) * 0.05f, 0.3f, 0.7f);
    co_await Tween::FromTo<int>(*this, old, _displayRank, seconds,
                                [text = Need("TextRank")](int rank) { text->SetText(std::to_string(rank)); })
        .SetEase(Ease::Linear)
        .WaitForEnd();
    // The tween changes the number alone; trophy, box and the dash for no rank are set here.
    RefreshScoreAndRankUI();
}

void ResPKRankItem::SetRankDataUIAlpha(float alpha, float seconds) {
    for (const Handle<UIObject>& part : {Need("TextRank"), Need("LoaderRank"), LoaderBox}) {
        // A part that already has this alpha gets no tween. With no duration the value is set at
        // once, as freshly loaded list rows need.
        if (part->Alpha() == alpha) continue;
        if (seconds <= 0) {
            part->SetAlpha(alpha);
            continue;
        }
        Tween::FromTo<float>(part.Life(), part->Alpha(), alpha, seconds, [part](float now) { part->SetAlpha(now); });
    }
}

}  // namespace Game
