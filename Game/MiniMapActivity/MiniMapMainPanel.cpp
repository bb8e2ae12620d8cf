/*
 * Runs the view of all kitchens. Show builds the cards, the key bar and its boxes when it finds no
 * cards yet, then refreshes the cards, lets Greet choose the words and waits in turn for the
 * boxes, the table scene and a running lesson. Progress and rewards are asked from MiniMapProfile
 * each time; the panel itself keeps just the handles of its cards and boxes. Its waits can be
 * long, so some of them are followed by a test whether the panel or the box is still there.
 */
#include "Game/MiniMapActivity/MiniMapMainPanel.h"

#include "Engine/Core/Answered.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MiniMapActivity/EventRestaurantCard.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/KeyGift.h"
#include "Game/MiniMapActivity/MiniMapHelpWindows.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(CompMiniMapMainPanel);

static Handle<MiniMapProfile> Map() {
    return Profile<MiniMapProfile>();
}

void CompMiniMapMainPanel::Constructed() {
    Need("HelpBtn")->OnClick.Add(*this, [] { Windows().Open<MiniMapKeyHelpWindow>().Detach(); });
}

Task<> CompMiniMapMainPanel::Show() {
    if (_regions.empty()) Build();
    Guides().Complete(Lessons::FeastEntry, true);  // whoever is here has found the way
    for (const auto& region : _regions) region->Refresh();
    Greet();
    // The player can open a kitchen while the boxes are being claimed. That is why visibility is
    // tested right after this wait, before the table or a lesson can start.
    co_await CheckClaimGiftBox();
    if (!IsVisible()) co_return;  // the player is in a kitchen already
    // TakeTable marks the table as seen before it is shown, so leaving in the middle doesn't bring
    // it back.
    if (Map()->TakeTable()) co_await ShowTable();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"MiniMapMainWindow"});
    co_await While([] { return Guides().IsInGuide(); });
}

void CompMiniMapMainPanel::Build() {
    auto list = Need<UIList>("Restaurants");
    for (int region : Map()->GetFestivalRestaurants()) {
        _regions.push_back(list->AddItem().As<EventRestaurantCard>());
        _regions.back()->SetData(region);
    }
    ShowCountdown(Need("Time/TimeText"), Map()->EndDateTime());
    auto sayFarewell = [this] {  // it may end while the player looks at it
        // Greet hides the time once the event is over, which makes this condition false from then
        // on. So the timer speaks the farewell once and its later ticks do nothing.
        if (Need("Time")->IsVisible() && Map()->GetEndRemainTime() <= 0) Greet();
    };
    Timer::Register(1, sayFarewell, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});

    const int keys = Map()->KeyCount();
    const auto gifts = Map()->EventConfig ? std::ssize(Map()->EventConfig->KeyRewards) : 0;
    auto bar = Need<UIProgressBar>("Gifts/KeyCollectProgress");
    bar->SetMax(keys);
    bar->SetValue(keys);
    Need("Gifts/KeyCountText")->SetText(Format("{0}/{0}", keys));
    for (int gift = 0; gift < gifts; ++gift) {
        // The boxes belong to the last keys, the final one to the full bar. With 4 keys and 3
        // boxes this gives 2, 3 and 4, so they stand at 2/4, 3/4 and the end of the bar.
        const int needed = keys - static_cast<int>(gifts) + gift + 1;
        auto box = UIPackage::Create<KeyGift>("ui://MiniMapPackage_Common/CompGiftItem");
        box->SetData(gift, needed, [this, box] { TouchKeyCollectGift(box).Detach(); });
        bar->Parent()->Add(box);
        box->SetPosition(bar->Position() +
                         Vec2{bar->Width() * static_cast<float>(needed) / static_cast<float>(keys), 0});
        _gifts.push_back(box);
    }
}

// The host welcomes; later there is Grandma's post.
void CompMiniMapMainPanel::Greet() {
    int passed = 0, levels = 0;
    for (int region : Map()->GetFestivalRestaurants()) {
        passed += Map()->GetProgress(region);
        levels += MiniMapProfile::LevelCount(region);
    }
    const int toWin = Map()->KeyCount() - Map()->CompletedRegions();
    const bool isOver = Map()->GetEndRemainTime() <= 0;
    Need("Time")->SetVisible(!isOver);
    // Several cases can hold at once, so their order decides. With four kitchens of 10 levels and
    // three full ladders, 30 * 2 >= 40 would answer HALF, but LAST comes first. If none holds,
    // post stays null and the host speaks.
    const char* post = isOver                 ? "OVER"
                       : toWin == 0           ? "WON"
                       : toWin == 1           ? "LAST"
                       : passed * 2 >= levels ? "HALF"
                                              : nullptr;
    Need<UIComponent>("Host")->SelectPage("Speaker", post ? "Grandma" : "Host");
    Need("Host/Portrait")->SetIcon(FeastLook::Item("Host"));
    Need("Host/Words")
        ->SetText(post ? StringUtils::GetLocalizedString(std::string("MINIMAP_ACTIVITY_POST_") + post)
                       : FeastLook::Text("MINIMAP_ACTIVITY_HOST"));
}

Task<> CompMiniMapMainPanel::ShowTable() {
    SelectPage("State", "Table");
    auto scene = Need<UIComponent>("Table");
    scene->SetVisible(true);
    Handle<SceneObject> table = co_await ToolkitUtils::CreateObjectToGGraph("MiniMapCommon/Prefab/LongTable.prefab",
                                                                            scene->Need<UIGraph>("TableGraph"), 100);
    // Without the prefab the scene closes again at once and doesn't wait for a tap.
    if (table) {
        auto motion = table->GetInChildren<SkeletalAnimation>(true);
        motion->PlaySkeletonAnim("arrive", false, "idle", true);
        co_await Seconds(2);  // a finger that still taps rewards away must not end it
        co_await Answered([&](TaskSource<> seen) { scene->OnClick.Set(this, [seen] { seen.Set(); }); });
    }
    scene->SetVisible(false);
    SelectPage("State", "Map");
}

// All keys are there from the beginning, so the boxes open one after the other on the first visit.
Task<> CompMiniMapMainPanel::CheckClaimGiftBox() {
    // Claim waits, so the loop runs over a copy that stays whole if _gifts changes meanwhile. A
    // box that is gone by its turn is skipped.
    for (const Handle<KeyGift>& box : std::vector(_gifts))
        if (box) co_await box->Claim();
}

Task<> CompMiniMapMainPanel::TouchKeyCollectGift(Handle<KeyGift> box) {
    auto tip = Need<CommonRewardTip>("TipsBubble");
    tip->Hide(false);
    co_await Until([tip] { return tip->IsHide(); });
    if (!box) co_return;
    // Centres the tip above the box's origin: one 200 wide and 80 high gets (-100, -80) in the
    // box, which ToOther turns into this panel's coordinates.
    tip->SetPosition(box->ToOther(Vec2{-tip->Width() / 2, -tip->Height()}, *this));
    tip->Show(Map()->EventConfig->KeyRewards[static_cast<size_t>(box->Gift())]);
}

}  // namespace Game
