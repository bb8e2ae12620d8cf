/*
 * Loads the season's places into a virtual list and lays the player's own row over it. Fill is the
 * main path: it waits for the profile, sets the row count, puts the own row in place and compares
 * it with the rank and score last shown, which live in the profile, to decide whether a gain is
 * played. While the row climbs, _isPlayingChangeRankAnimation tells the renderer to hide places
 * and FixSelfPos to keep still. The owner sets IsShowed to let the animation start and IsClosed to
 * end the waiting, and calls RemoveMessage to undo what Initialize registered.
 */
#include "Game/RestaurantPK/Lobby/ResPKRankPanel.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Lobby/ResPKRankItem.h"
#include "Game/RestaurantPK/Lobby/RestaurantPKHelpWindow.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(ResPKRankPanel);

void ResPKRankPanel::Constructed() {
    UIComponent::Constructed();
    _listRank = Need<UIList>("CompListRank/ListRank");
    _selfItem = Need<ResPKRankItem>("CompSelfItem");
    _rewardTip = Need<CommonRewardTip>("CompRewardTip");
    _pin = OwnRowPin(_listRank, _selfItem);
    _selfItem->SetVisible(false);
    _listRank->SetRenderer([this](int index, Handle<UIObject> row) { LoadRoleItem(index, row.As<ResPKRankItem>()); });
    _listRank->MakeVirtual();
    _listRank->SetCount(0);
    _listRank->Scroll()->OnScroll.Add(*this, [this] { FixSelfPos(); });
    Need("BtnHelp")->OnClick.Add(*this, [](UIEvent&) { Windows().Open<RestaurantPKHelpWindow>().Detach(); });
    Need("Unreachable/BtnRetry")->OnClick.Add(*this, [this](UIEvent&) {
        if (!NetworkHelper::TellIfOffline()) Fill().Detach();
    });
    Need("NextPrize/LoaderBox")->OnClick.Add(*this, [this](UIEvent&) {
        ShowRewardTips(_nextPrizeRank, Need("NextPrize/LoaderBox"));
    });
}

void ResPKRankPanel::Initialize() {
    _pkProfile = Profile<RestaurantPKProfile>();
    _rewardTip->ImmediatelyHide();
    Messages().RegisterMessage(MessageKey::RestaurantPK_MainWindowShowRankReward, this,
                               &ResPKRankPanel::ShowRewardTips);
    Fill().Detach();
}
void ResPKRankPanel::Refill() {
    Fill().Detach();
}
void ResPKRankPanel::RemoveMessage() {
    Messages().RemoveMessage(this);
}

// The places

void ResPKRankPanel::ChangeLoadingState(bool isLoading) {
    auto loading = Need<UIComponent>("CompLoading");
    loading->SetVisible(isLoading);
    isLoading ? loading->Transition("Loading").Play({}, -1) : loading->Transition("Loading").Stop();
}

// Runs at the start, on retry and for a new season. The list is touched only after the fetch has
// succeeded, so a failure leaves the rows that were there.
Task<> ResPKRankPanel::Fill() {
    Need("Unreachable")->SetVisible(false);
    ChangeLoadingState(true);
    const bool isThere = co_await _pkProfile->GetRankData();
    // The lobby may have been closed during the fetch; then nothing more is drawn and no message
    // goes out.
    if (IsClosed) co_return;
    ChangeLoadingState(false);
    ShowNextPrize();
    if (!isThere) co_return OnGetRankDataFail();
    // Until this is set FixSelfPos does nothing, because the list has no places to measure
    // against.
    _isInitialized = true;
    _listRank->SetCount(static_cast<int>(_pkProfile->GetRankList().size()));
    InitSelfItem();
    // Must follow InitSelfItem, since it reads the row's true rank and score and the place found
    // there.
    CheckPlayScoreAndRankChangeAnimation();
    Messages().DispatchMessage(MessageKey::RestaurantPK_MainWindowPullRankDataFinished);
}

void ResPKRankPanel::InitSelfItem() {
    const auto& players = _pkProfile->GetRankList();
    _selfItem->SetData(_pkProfile->SelfInfo());
    _selfItem->SetVisible(true);
    auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &UserLeaderboardEntry::UserId);
    // Counts from 1. A player who isn't among the rows gets the place after the last: with 100
    // rows that is 101, and the list isn't scrolled.
    _selfPlace = static_cast<int>(self - players.begin()) + 1;
    if (self != players.end()) _listRank->ScrollToItem(_selfPlace - 1);
    FixSelfPos();
}

void ResPKRankPanel::OnGetRankDataFail() {
    UserLeaderboardEntry self = _pkProfile->SelfInfo();
    // Shows the row as unranked, with a dash and no box, since its place couldn't be learned.
    self.Position = -1;
    _selfItem->SetData(self);
    _selfItem->SetY(_pin.Top());
    _selfItem->SetVisible(true);
    Need("Unreachable")->SetVisible(true);
}

void ResPKRankPanel::LoadRoleItem(int index, const Handle<ResPKRankItem>& row) {
    row->SetData(_pkProfile->GetRankList().at(static_cast<size_t>(index)));
    // Rows that scroll in during the climb are drawn by this renderer too, so they must start
    // hidden in the same way as those already there. The else values matter as well, because a
    // virtual list uses its row objects again for other players.
    row->SetAlpha(_isPlayingChangeRankAnimation && row->IsSelf() ? 0 : 1);
    row->SetRankDataUIAlpha(_isPlayingChangeRankAnimation ? 0 : 1, 0);
}

void ResPKRankPanel::FixSelfPos() {
    // During the climb the travelling row must stay visible and where the animation puts it, even
    // though the list scrolls beneath it.
    if (!_isInitialized || _isPlayingChangeRankAnimation) return;
    // The pinned copy shows only while the list's own row for that place is out of view, so the
    // player isn't seen twice.
    _selfItem->SetVisible(!_pin.Place(PlaceOf(_selfItem->DisplayRank())).IsInView);
}

// Where a rank stands in the list, which is shorter than the season's; without one he is its last.
int ResPKRankPanel::PlaceOf(int rank) const {
    const int last = static_cast<int>(_pkProfile->GetRankList().size());
    // The true rank uses the place found by id. Other ranks are cut to the list: with 100 rows, an
    // old rank of 40 gives 40, while 250 or no rank gives 100.
    return rank == _selfItem->AuthenticRank() ? _selfPlace : rank < 1 ? last : std::min(last, rank);
}

// What he has gained since he last looked. What he has lost isn't played to him.

void ResPKRankPanel::CheckPlayScoreAndRankChangeAnimation() {
    const int rank = _selfItem->AuthenticRank(), score = _selfItem->AuthenticScore();
    // These are references into the profile, so the assignments below change what counts as
    // already seen.
    int &shownRank = _pkProfile->CurrentDisplayRank, &shownScore = _pkProfile->CurrentDisplayScore;
    // -1 means nothing has been shown yet. Then, or when the season isn't active, the current
    // values are taken over without a show.
    const bool isNew = shownRank == -1 || shownScore == -1 || !_pkProfile->IsActiveStatus();
    const bool hasFallen = shownRank >= 1 && (rank < 1 || rank > shownRank);  // to be on the board at all is a gain
    // A loss is evened out here, so a difference that remains below is a gain. Going from 8 to 12
    // sets the shown rank to 12 silently; going from no rank to 30 stays different and is played.
    if (isNew || hasFallen) shownRank = rank;
    if (isNew || score < shownScore) shownScore = score;
    if (shownRank != rank || shownScore != score) PlayScoreAndRankAnimation().Detach();
}

void ResPKRankPanel::SetRanksAlpha(float alpha) {
    constexpr float FadeSeconds = 0.1f;
    _selfItem->SetRankDataUIAlpha(alpha, FadeSeconds);
    for (const Handle<ResPKRankItem>& row : _listRank->ChildrenOf<ResPKRankItem>())
        row->SetRankDataUIAlpha(alpha, FadeSeconds);
}

Task<> ResPKRankPanel::PlayScoreAndRankAnimation() {
    // The new values are stored before the first wait, so closing the lobby or filling the list
    // again doesn't play the same gain twice.
    const int oldRank = std::exchange(_pkProfile->CurrentDisplayRank, _selfItem->AuthenticRank());
    const int oldScore = std::exchange(_pkProfile->CurrentDisplayScore, _selfItem->AuthenticScore());
    const int from = PlaceOf(oldRank), to = PlaceOf(_selfItem->AuthenticRank());
    _selfItem->DisplaySpecifiedData(oldRank, oldScore);
    if (from != to) {
        // The list starts at the old place, so the climb has somewhere to come from. ScrollToItem
        // counts from 0, places from 1.
        _listRank->ScrollToItem(from - 1);
        FixSelfPos();
    }
    // FixSelfPos may just have hidden the row because its place is in view; it has to be seen for
    // the counting.
    _selfItem->SetVisible(true);
    co_await Until([this] { return IsShowed || IsClosed; });
    if (IsClosed) co_return;

    TouchHold hold;
    co_await _selfItem->PlayScoreChangeAnimation();
    if (from != to) {
        // Set before the list moves, because LoadRoleItem and FixSelfPos read it for each row and
        // scroll step on the way.
        _isPlayingChangeRankAnimation = true;  // from here on nobody has his place
        for (const Handle<ResPKRankItem>& row : _listRank->ChildrenOf<ResPKRankItem>())
            if (row->IsSelf()) row->SetAlpha(0);
        SetRanksAlpha(0);
        // The row travels with its old numbers and box hidden; the callback puts the true rank and
        // score in before they fade back in.
        co_await TravelTo(_pin, to, [this] {
            _selfItem->DisplaySpecifiedData(_selfItem->AuthenticRank(), _selfItem->AuthenticScore());
        });
        // Cleared before the rows are shown again, so rows loaded from now on come up visible and
        // FixSelfPos at the end works.
        _isPlayingChangeRankAnimation = false;
        for (const Handle<ResPKRankItem>& row : _listRank->ChildrenOf<ResPKRankItem>()) row->SetAlpha(1);
        SetRanksAlpha(1);
    } else {
        // The row stays where it is but its number may still change: in a list of 100, going from
        // 250 to 100 is the last row both times.
        co_await _selfItem->PlayRankChangeAnimation();
    }
    FixSelfPos();
}

// Prizes

void ResPKRankPanel::RefreshBoxStatus() {
    _selfItem->RefreshBoxStatus();
    for (const Handle<ResPKRankItem>& row : _listRank->ChildrenOf<ResPKRankItem>()) row->RefreshBoxStatus();
}

// What to cook for: the box above his own.
void ResPKRankPanel::ShowNextPrize() {
    const int rank = _pkProfile->GetSelfRank();
    const RestaurantPKRankRewardEntry* next = nullptr;
    for (const RestaurantPKRankRewardEntry& band : Config<RestaurantPKCustomizeConfig>().RankRewardEntries) {
        const bool isAbove = rank < 1 || (band.MaxRank >= 1 && band.MaxRank < rank);
        // Of the bands wholly above him the nearest wins, the one with the greatest MinRank. With
        // bands 1, 2-3 and 4-10, rank 7 gets 2-3 and rank 1 gets none, which hides the prize.
        // Without a rank every band qualifies, so he is shown the lowest.
        if (isAbove && (!next || band.MinRank > next->MinRank)) next = &band;
    }
    const bool isShown = next && _pkProfile->IsActiveStatus();
    auto prize = Need<UIComponent>("NextPrize");
    prize->SetVisible(isShown);
    if (!isShown) return;
    // Any rank inside the band would find its reward when the box is touched; the text names
    // MaxRank instead, the place that just suffices.
    _nextPrizeRank = next->MinRank;
    prize->Need("LoaderBox")->SetIcon(Format("ui://CommonResUIPackage/box_{0}", next->BoxIndex));
    prize->Need("Text")->SetText(rank < 1 ? StringUtils::GetLocalizedString("DUEL_FIRST_PRIZE")
                                          : StringUtils::GetLocalizedString("DUEL_NEXT_PRIZE", next->MaxRank));
}

void ResPKRankPanel::ShowRewardTips(int rank, Handle<UIObject> target) {
    // A tip that is already up stays as it is until HideRewardTips, so a second touch doesn't move
    // it or change its contents.
    if (_rewardTip->IsShow()) return;
    const std::vector<Reward> rewards = _pkProfile->GetRankReward(rank);
    if (rewards.empty()) return;
    _rewardTip->SetRewardList(rewards);
    const Vec2 above = target->ToOther(Vec2{target->Width() / 2, target->Height() / 4}, *this);
    // Centred over the target but kept within the panel: with a panel of 600, a tip of 200 and a
    // target centred at 550, the left edge goes from 450 to 400. The inner max keeps the upper
    // bound from falling below 0 when the tip is the wider one, which std::clamp doesn't allow.
    const float x = std::clamp(above.X - _rewardTip->Width() / 2, 0.0f, std::max(0.0f, Width() - _rewardTip->Width()));
    _rewardTip->SetPosition({x, above.Y - _rewardTip->Height()});
    _rewardTip->Show(rewards);
}

void ResPKRankPanel::HideRewardTips() {
    if (!_rewardTip->IsHide()) _rewardTip->Hide();
}

}  // namespace Game
