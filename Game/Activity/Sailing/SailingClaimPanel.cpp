/*
 * Settles a finished race on the screen: claims the prize, shows the player's place and returns
 * once the closing window or button has been dealt with. Show runs the whole sequence in order,
 * with ShowWinner first for a place among the prizes, then either the prize's window or ShowLoser.
 * What has to be seen in turn is awaited, while fireworks, bunting and the avatar run detached and
 * don't hold it up.
 */
#include "Game/Activity/Sailing/SailingClaimPanel.h"

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Sailing/HarbourScene.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(SailingClaimPanel);

void SailingClaimPanel::Constructed() {
    _race = Profile<SailingProfile>();
}

// Turns the close callback of the reward window into something that can be awaited: the task ends
// when the callback sets its source.
static Task<> ShowPrize(Granted prize) {
    return Answered([&](TaskSource<> closed) {
        auto look = std::make_shared<CommonRewardWindowData>();
        look->IsShowGiftBox = false;
        look->CloseCallBack = [closed] { closed.Set(); };
        RewardHelper::Show(std::move(prize), std::move(look)).Detach();
    });
}

Task<> SailingClaimPanel::Show(Handle<HarbourScene> harbour) {
    const int rank = _race->GetSelfRank();
    // Claim puts the race back to WaitJoin and saves it before the first animation, so breaking
    // off midway can't pay the same prize twice.
    const Granted prize = _race->Claim(SailingWindow::ClassViewName);  // the player's from here on
    if (harbour) harbour->Cheer(true);
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("CompRank/CompAvatar/graph_avatar"));
    avatar->SetSelfAvatar().Detach();
    SetVisible(true);
    Transition("Show").Play();
    if (rank <= SailingProfile::Prizes) co_await ShowWinner(rank);
    Need("text_words")->SetText("");  // the prize's window has words of its own at the same place
    // What was granted decides here, not the rank.
    if (prize.IsEmpty())
        co_await ShowLoser();
    else
        co_await ShowPrize(prize);
    // SailingProfile answers this by redrawing its entry in the town, or by closing it when the
    // event has nothing left to offer.
    Messages().DispatchMessage(MessageKey::Sailing_RefreshEntry);
    if (_race->CheckIsActive()) _race->ShowPreviewWindow = true;
}

// The touch hold lives as long as this coroutine, so the early return for a missing chest lets go
// of it as well.
Task<> SailingClaimPanel::ShowWinner(int rank) {
    TouchHold hold;
    // The pages of this controller are named after the rank, such as "2" for second place;
    // ShowLoser uses "-1".
    SelectPage("Rank", std::to_string(rank));
    Need("CompRank/text_title")->SetText(StringUtils::GetLocalizedString(Format("SAIL_BLITZ_RALLY_PLACE_{0}", rank)));
    Need("text_words")->SetText(StringUtils::GetLocalizedString("SAIL_BLITZ_RALLY_REPORT_WON"));
    PlaySound(SoundEffect::NextTurn);
    ShowBunting().Detach();
    co_await Seconds(0.5);

    Handle<SkeletalAnimation> chest = co_await HarbourScene::Put("Prize", Need<UIGraph>("graph_chest"), 230);
    if (chest) {
        // Each place has a skin of its own, so rank 3 picks "place3". It is set before the
        // animation restarts and the chest comes in.
        chest->SkeletonAnimation()->Skin = Format("place{0}", rank);
        chest->SkeletonAnimation()->Restart();
    }
    co_await PlayAndWait(chest, "in");
    if (chest) chest->PlaySkeletonAnim("jump", true);
    PlaySound(SoundEffect::ShowRank, {.Delay = 0.2f});
    co_await Transition("ShowMedal").PlayToEnd();
    ShowFireworks();
    co_await Seconds(1.4);
    if (!chest) co_return;
    // The call gives back the length of the animation. The sparks wait for three quarters of it,
    // so an opening of 2 seconds has them start after 1.5, while the lid is still moving.
    const float opening = chest->PlaySkeletonAnim("open", false);
    co_await Seconds(opening * 0.75);
    PlaySound(SoundEffect::OpenBox);
    Handle<SceneObject> sparks = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/GiftBoxEffect.prefab",
                                                                             Need<UIGraph>("graph_effect"), 70);
    if (Handle<SceneObject> burst = sparks ? sparks->Find("effect_UI_libao2") : nullptr) burst->SetActive(true);
    co_await Seconds(0.4);
}

void SailingClaimPanel::ShowFireworks() {
    PlaySound(SoundEffect::FireworksSound);
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Sailing/Prefab/Cheer.prefab", Need<UIGraph>("FireWorksGraph"), 100)
        .Detach();
}

// Runs beside ShowWinner, so a slow load of the bunting doesn't delay the chest.
Task<> SailingClaimPanel::ShowBunting() {
    Handle<SkeletalAnimation> napkins = co_await HarbourScene::Put("Bunting", Need<UIGraph>("graph_banner"));
    if (napkins) napkins->PlaySkeletonAnim("in", false, "idle", true);
}

Task<> SailingClaimPanel::ShowLoser() {
    {
        // The inner block ends the hold before the wait for a button begins. Held any longer, it
        // would stand in the way of the very touch that ends this method.
        TouchHold hold;
        SelectPage("Rank", "-1");
        PlaySound(SoundEffect::Applaud);
        HarbourScene::PutBen(Need<UIGraph>("RaceOver/graph_character")).Detach();
        Handle<SkeletalAnimation> pan = co_await HarbourScene::Put("Boat", Need<UIGraph>("graph_pan"), 210);
        if (pan) pan->PlaySkeletonAnim("in", false, "idle", true);
        ShowFireworks();
        co_await Transition("ShowRaceOver").PlayToEnd();
    }
    // Both buttons set the same source, so whichever is touched first lets Show go on.
    co_await Answered([&](TaskSource<> seen) {
        for (const char* button : {"RaceOver/button_close", "RaceOver/button_Continue"})
            Need(button)->OnClick.Set(this, [seen](UIEvent&) { seen.Set(); });
    });
}

}  // namespace Game
