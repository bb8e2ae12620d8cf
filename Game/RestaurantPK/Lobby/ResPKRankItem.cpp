#include "Game/RestaurantPK/Lobby/ResPKRankItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"

namespace Game {

UI_CLASS(ResPKRankItem);

static Tween Count(const Handle<UIObject>& text, int from, int to, float seconds) {
    return Tween::FromTo<int>(text.Life(), from, to, seconds, [text](int now) { text->SetText(std::to_string(now)); })
        .SetEase(Ease::Linear);
}

void ResPKRankItem::Constructed() {
    RankRow::Constructed();
    LoaderBox = Need("LoaderBox");
    ToolkitUtils::AddClickEffect(LoaderBox);
    LoaderBox->OnClick.Add(*this, [this](UIEvent& event) {
        event.StopPropagation();
        Messages().DispatchMessage(MessageKey::RestaurantPK_MainWindowShowRankReward, _displayRank, LoaderBox);
    });
}

void ResPKRankItem::SetData(const UserLeaderboardEntry& player) {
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
    const int box = _displayRank < 1 ? -1 : season->GetRankBoxIndex(_displayRank);
    const bool isOpen = IsSelf() && season->ClaimedRankReward;
    LoaderBox->SetVisible(box >= 1);
    if (box >= 1) LoaderBox->SetIcon(Format("ui://CommonResUIPackage/box_{0}{1}", box, isOpen ? "_open" : ""));
}

Task<> ResPKRankItem::PlayScoreChangeAnimation() {
    const int old = std::exchange(_displayScore, _score);
    if (old == _score) co_return;
    PlaySound(SoundEffect::ScoreShow);
    co_await Transition("ChangeScore").PlayToEnd();
    Handle<UIGraph> place = Need<UIGraph>("GraphChangeScoreEffect");
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_StarSpreadOut.prefab", place, 120).Detach();
    PlaySound(SoundEffect::ScoreHide);
    co_await Seconds(0.3);
    co_await Count(Need("TextScore"), old, _score, 0.3f).WaitForEnd();
    Need("TextScore")->SetText(std::to_string(_score));
    co_await Seconds(0.3);
    place->SetContent(nullptr);
}

Task<> ResPKRankItem::PlayRankChangeAnimation() {
    const int old = std::exchange(_displayRank, AuthenticRank());
    if (old == _displayRank) co_return;
    const float seconds = std::clamp(static_cast<float>(old - _displayRank) * 0.05f, 0.3f, 0.7f);
    co_await Count(Need("TextRank"), old, _displayRank, seconds).WaitForEnd();
    RefreshScoreAndRankUI();
}

void ResPKRankItem::SetRankDataUIAlpha(float alpha, float seconds) {
    for (const Handle<UIObject>& part : {Need("TextRank"), Need("LoaderRank"), LoaderBox}) {
        if (part->Alpha() == alpha) continue;
        if (seconds <= 0) {
            part->SetAlpha(alpha);
            continue;
        }
        Tween::FromTo<float>(part.Life(), part->Alpha(), alpha, seconds, [part](float now) { part->SetAlpha(now); });
    }
}

}  // namespace Game
