/*
 * Stages the end of a ranking: Initialize() fills the podium while it is still hidden, and
 * OnShown() starts PlayAnimation(), which reveals the places in turn. Only when that has run to
 * its end does _touchEnabled let CloseWindow() through. Closing stops the fanfare and opens the
 * event's own window. Share() can be used before that without closing anything.
 */
#include "Game/ServerEvent/Ranking/RankTopWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/ServerEvent/Ranking/RankFigure.h"

namespace Game {

RankTopWindow::RankTopWindow(Handle<LeaderBoardActivity> event, std::string folder)
    : _event(event), _folder(std::move(folder)) {}

Task<> RankTopWindow::Initialize() {
    auto root = Content()->Need<UIComponent>("Root");
    OnClick.Set(*this, [this](UIEvent&) { CloseWindow(); });
    root->Need("BtnShare")->OnClick.Set(*this, [this](UIEvent& event) {
        // Without this the touch would reach the window's own OnClick as well and close it.
        event.StopPropagation();
        Share();
    });
    const auto players = co_await _event->GetRankDatas();
    for (int rank = 1; rank <= 3; ++rank) {
        auto place = root->Need<RankFigure>(Format("Rank{0}", rank));
        // With two players in the list, rank 3 is beyond its size and gets null.
        place->StandOnPodium(rank <= std::ssize(players) ? &players[static_cast<size_t>(rank - 1)] : nullptr, rank);
        place->SetVisible(false);
        // Kept in order of rank, which is the order PlayAnimation() lets them appear in.
        _places.push_back(place);
    }
    // Everybody wants to be in the picture.
    auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    const auto ownRank = self - players.begin() + 1;
    // Index 6 is place 7 and gets the extra figure; index 2 is place 3 and already stands on the
    // podium. A player who isn't in the list gets no figure.
    if (self == players.end() || ownRank <= 3) co_return;
    auto own = root->Need<UIComponent>("OwnPlace");
    own->Need<RankFigure>("Figure")->ShowPlayer(nullptr);
    own->Need("TextPlace")->SetText(StringUtils::GetLocalizedString("SMILEY_RANKS_YOU_RANK_AT", ownRank));
    own->SetVisible(true);
}

void RankTopWindow::OnShown() {
    Window::OnShown();
    TellShown();
    PlayAnimation().Detach();
}

Task<> RankTopWindow::PlayAnimation() {
    auto root = Content()->Need<UIComponent>("Root");
    co_await Seconds(0.2f);
    Handle<SceneObject> title = co_await ToolkitUtils::CreateObjectToGGraph(_folder + "TopPlayerTitle.prefab",
                                                                            root->Need<UIGraph>("GraphTitle"), 100);
    if (auto motion = title ? title->GetInChildren<SkeletalAnimation>(true) : nullptr)
        motion->PlaySkeletonAnim("show", false, "idle", true);
    co_await Seconds(0.5f);
    // Each place is awaited, so the next begins when the one before is done. The loop walks a
    // copy, which a change to _places in the meantime can't disturb.
    for (const Handle<RankFigure>& place : std::vector(_places)) co_await place->Appear(_folder);
    co_await Seconds(0.2f);
    ToolkitUtils::CreateObjectToGGraph(_folder + "TopPlayer_FireWork.prefab", root->Need<UIGraph>("GraphFirework"), 100)
        .Detach();
    _fanfare.Play(SoundEffect::ShowTopPlayer);
    co_await Seconds(0.5f);
    root->Need("TabContinue")->SetVisible(true);
    root->Need("BtnShare")->SetVisible(true);
    // Comes last, so that a touch during the ceremony does nothing.
    _touchEnabled = true;
}

// The two hints are hidden while the image is captured, so they aren't in the photo, and come back
// afterwards.
void RankTopWindow::Share() {
    auto root = Content()->Need<UIComponent>("Root");
    for (const char* hint : {"TabContinue", "BtnShare"}) root->Need(hint)->SetVisible(false);
    Guarded("taking the winners' photo", [this] {
        PhotoSharingHelper::CreateSharePhoto(CaptureImage(*Content(), 0.5f));
        PhotoSharingHelper::SharePhoto();
    });
    for (const char* hint : {"TabContinue", "BtnShare"}) root->Need(hint)->SetVisible(true);
}

void RankTopWindow::CloseWindow() {
    // The exchange lets just one call pass: a second touch finds the flag down and can't open the
    // event's window twice.
    if (!std::exchange(_touchEnabled, false)) return;
    _fanfare.Stop();
    Close();
    UIWindowHelper::OpenActivityWindow(_event->GetActivityName()).Detach();
}

}  // namespace Game
