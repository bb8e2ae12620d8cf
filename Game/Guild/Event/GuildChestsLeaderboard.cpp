#include "Game/Guild/Event/GuildChestsLeaderboard.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/ServerEvent/Ranking/ScoreCount.h"

namespace Game {

UI_CLASS(GuildChestsLeaderboard);
UI_CLASS(GuildChestsLeaderboardItem);

// A row

void GuildChestsLeaderboardItem::Initialize(const LeaderboardUserProfile& member, int rank, int score) {
    ShowPlayer(member, rank);
    SetTouchable(false);
    Need("TextScore")->SetText(std::to_string(score));
}

void GuildChestsLeaderboardItem::FadeRank(float alpha) {
    for (const Handle<UIObject>& part : {Need("LoaderRank"), Need("TextRank")})
        Tween::FromTo<float>(part.Life(), part->Alpha(), alpha, 0.1f, [part](float now) { part->SetAlpha(now); });
}
void GuildChestsLeaderboardItem::Arrive(int rank) {
    ShowRank(rank);
    FadeRank(1);
}

// The board

void GuildChestsLeaderboard::Initialize() {
    Handle<GuildChestsProfile> event = Profile<GuildChestsProfile>();
    auto list = Need<UIList>("List/List");
    _ownRow = Need<GuildChestsLeaderboardItem>("SelfItemOuter");
    _pin = OwnRowPin(list, _ownRow);
    list->RemoveAll(true);
    int rank = 0;
    for (const LeaderboardUserProfile& member : event->LeaderboardUserProfiles)
        list->AddItem().As<GuildChestsLeaderboardItem>()->Initialize(member, ++rank, member.Score);

    const LeaderboardUserProfile* own = event->SelfLeaderboardUserProfile();
    _ownRow->SetVisible(own != nullptr);
    if (!own) return;
    list->ItemAt(event->RemoteRank - 1)->SetAlpha(0);  // the one over the list stands for it
    _ownRow->Initialize(*own, event->LastShowRank, event->LastShowScore);
    list->ScrollToItem(event->LastShowRank - 1);
    _pin.Place(event->LastShowRank);
    list->Scroll()->OnScroll.Set(this, [this] {
        if (!_isMoving) _pin.Place(Profile<GuildChestsProfile>()->LastShowRank);
    });
}

Task<> GuildChestsLeaderboard::Shown(Callback countsGuild) {
    Handle<GuildChestsProfile> event = Profile<GuildChestsProfile>();
    if (!event->SelfLeaderboardUserProfile() || event->LastShowScore == event->RemoteScore)
        countsGuild();
    else
        co_await CountUpScore(_ownRow, "TextScore", "GraphChangeScoreEffect", event->LastShowScore, event->RemoteScore,
                              0.2f, countsGuild);
    const int rank = event->RemoteRank;
    if (_ownRow->IsVisible() && event->LastShowRank != rank) {
        const auto rows = Need<UIList>("List/List")->ChildrenOf<GuildChestsLeaderboardItem>();
        for (const auto& row : rows) row->FadeRank(0);
        _isMoving = true;
        co_await TravelTo(_pin, rank, [rows, own = _ownRow, rank] {
            for (const auto& row : rows)
                if (row) row->FadeRank(1);
            own->Arrive(rank);
        });
        _isMoving = false;
    }
    event->LastShowScore = event->RemoteScore;
    event->LastShowRank = rank;
    event->SaveToCache();
}

}  // namespace Game
