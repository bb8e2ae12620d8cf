/*
 * Builds the gallery's screen and keeps its animations, sample gifts and camera going side by
 * side. OnStart launches the tasks detached, so none waits for another, and settings may add a
 * reward or a window on top. Open creates _window, which the list, the gifts and the motions all
 * need, and then stays in PlayWays. The rewards and the extra window go through the window system
 * instead and don't depend on _window.
 */
#include "Game/Debug/Gallery/Gallery.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITextTyping.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/PropsIntroduceWindow.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/UI/DressUpTaskResultWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(Gallery);

void Gallery::OnStart() {
    Open().Detach();
    MoveCamera().Detach();
    if (!Settings::Get("Reward", "").empty()) ShowRewards().Detach();
    if (!Settings::Get("Window", "").empty()) ShowWindow(Settings::Get("Window")).Detach();
}

void Gallery::OnDestroy() {
    if (_window) _window->Dispose();
}

Task<> Gallery::Open() {
    co_await ToolkitUtils::AddPackage("UI/", "Gallery");
    _window = UIPackage::Create<UIComponent>("ui://Gallery/Gallery");
    // Without the screen there is no list, no gifts and no motion; the camera still moves.
    if (!_window) co_return;
    UIRoot::Get().Add(_window);
    _window->MakeFullScreen();
    _window->SelectPage("page", Settings::Get("GalleryPage", Page));
    ShowList();
    // Detached, so that the motions needn't wait for the window system. PlayWays comes last
    // because it doesn't return while the screen exists.
    ShowGifts().Detach();
    co_await PlayWays();
}

// One of each kind, as the whole pipeline grants and shows them.
Task<> Gallery::ShowRewards() {
    co_await Windows().Initialize();
    auto window = std::make_shared<CommonRewardWindowData>();
    window->IsShowGiftBox = true;
    window->GiftType = GiftType::Red;
    window->BoxRank = BoxRank::Rank3;
    // Any text that isn't empty brings the rewards; one that names no BoxSkeletonType, such as
    // yes, gives the Gift box.
    window->BoxSkeletonType = EnumValue<BoxSkeletonType>(Settings::Get("Reward")).value_or(BoxSkeletonType::Gift);
    window->Subtitle = "One of each kind";
    std::vector<Reward> rewards{{CurrencyConfig::Gem, 25},
                                {1100301, 1200},
                                {Boosters::EndlessHearts, 1},
                                {Boosters::Chocolate, 3},
                                {Boosters::OrganicFood, 2},
                                {18010011, 8},
                                {18901001, 6}};
    co_await RewardHelper::OnRewarded(std::move(rewards), window, "Gallery");
}

// Loads the character's prefab and dresses her from the player's profile before handing her over,
// so a score window gets her complete.
static Task<std::shared_ptr<CharacterDressUpController>> Heroine() {
    auto heroine = std::make_shared<CharacterDressUpController>(
        co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath));
    co_await heroine->BuildCharacterByProfile();
    co_return heroine;
}

// The first PK entry in the order of the table, which must contain one.
static const DressUpTaskEntry& FirstContest() {
    return *std::ranges::find(Config<DressUpTaskConfig>().AllEntries(), DressUpTaskType::PK, &DressUpTaskEntry::Type);
}

// What those windows tell of that say nothing by themselves.
static Task<Value> RecordOf(std::string window) {
    auto is = [&](const char* name) { return window == name; };
    if (is(PropsIntroduceWindow::ClassViewName)) co_return PropsIntroduceWindowParamter{{Boosters::Chocolate, 1}};
    if (is(RestaurantUnlockRewardWindow::ClassViewName)) co_return RestaurantUnlockParam{Restaurants::Second};
    if (is(RestaurantComplateWindow::ClassViewName)) co_return RestaurantComplateParam{Restaurants::First};
    if (is(NewModuleUnlockWindow::ClassViewName)) co_return NewModuleUnlockWindowData{Cities::Second};
    if (is(ChangeDecorateWindow::ClassViewName))
        co_return ChangeDecorateWindowData{.Piece = Config<DecorationConfig>().AllEntries().front().Id};

    // From here on the windows share one client's task, made only once the simpler windows above
    // are ruled out.
    auto client = std::make_shared<DressUpTaskData>(DressUpTaskData::FirstClientId);
    if (is(DressUpTaskWardrobeWindow::ClassViewName)) co_return DressUpTaskWardrobeWindowData{client};
    if (is(DressUpTaskSingleScoreWindow::ClassViewName))
        co_return DressUpTaskScoreWindowData{co_await Heroine(), client};
    // The double score window gets a PK contest in place of the client's task.
    if (is(DressUpTaskDoubleScoreWindow::ClassViewName))
        co_return DressUpTaskScoreWindowData{co_await Heroine(), std::make_shared<DressUpTaskData>(FirstContest().Id)};
    const int goal = client->TaskEntry()->GoalValue.front();
    if (is(DressUpTaskWinWindow::ClassViewName)) co_return DressUpTaskResultWindowData{client, goal};
    // Half the goal and what is left of it, which add up even when it is odd: 101 gives 50 and 51.
    if (is(DressUpTaskFailWindow::ClassViewName))
        co_return DressUpTaskResultWindowData{client, goal / 2, goal - goal / 2};
    // Any other name gets an empty record.
    co_return Value();
}

// The name is a copy because OnStart passes a temporary and doesn't wait. It is moved only in the
// last step, after RecordOf has read it.
Task<> Gallery::ShowWindow(std::string name) {
    co_await Windows().Initialize();
    Value record = co_await RecordOf(name);
    co_await Windows().Open(std::move(name), std::move(record));
}

// Gifts as they stand on progress bars: one to look into, one that can be claimed, one that was.
Task<> Gallery::ShowGifts() {
    co_await Windows().Initialize();
    float x = 900;
    for (GiftState state : {GiftState::Idle, GiftState::WaitClaim, GiftState::Claimed}) {
        auto gift = UIPackage::Create<CommonGift>("ui://CommonResUIPackage/CompGift");
        // The screen may have gone during the wait above, or never have been created.
        if (!gift || !_window) co_return;
        _window->Need<UIComponent>("Gifts")->Add(gift);
        gift->SetPosition({x, 1150});
        gift->Initialized({.GiftType = GiftType::Blue,
                           .GiftState = state,
                           .Channel = "Gallery",
                           .UseTips = true,
                           .Rewards = {{CurrencyConfig::Gem, 25}, {Boosters::Chocolate, 3}}});
        // The three gifts stand at 900, 1500 and 2100.
        x += 600;
    }
}

// Shows a thousand rows through a virtual list, whose cells are used again for other rows. The
// renderer therefore sets both icon and name each time. Eight pictures take turns: index 7 shows
// Food_8 as dish number 8, and index 8 starts over with Food_1.
void Gallery::ShowList() {
    Handle<UIList> list = _window->Need<UIList>("Widgets/Thousand");
    list->SetRenderer([](int index, Handle<UIObject> item) {
        auto row = item.As<UIComponent>();
        row->Need("Icon")->SetIcon("ui://Gallery/Food_" + std::to_string(index % 8 + 1));
        row->Need("Name")->SetText("Dish number " + std::to_string(index + 1));
    });
    list->MakeVirtual();
    list->SetCount(1000);
}

// Replays all the motions and the typed text every four seconds for as long as the screen is
// there.
Task<> Gallery::PlayWays() {
    while (_window) {
        Handle<UIComponent> ways = _window->Need<UIComponent>("Motion");
        for (const auto& way : ways->FindAll("Way_")) {
            // Cuts off the four characters of Way_. The rest is both the label and the name of the
            // transition to play, so a part called Way_Spin needs a transition called Spin.
            std::string name = way->Name().substr(4);
            auto box = way.As<UIComponent>();
            box->Need("Name")->SetText(name);
            box->Transition(name).Play();
        }
        // Lives until the end of the round, through the four seconds in which the detached Print
        // can use it; the next round makes a new one.
        UITextTyping typing(_window->Need<UIText>("Texts/Typed"));
        typing.Print(0.04f).Detach();
        co_await Seconds(4);
    }
}

// The picture wanders between the characters and comes closer now and then.
Task<> Gallery::MoveCamera() {
    // Needs both the rig and the target, or the camera stays still. One round of three stops takes
    // 7.5 seconds.
    while (Rig && Target) {
        for (float x : {-4.0f, 0.0f, 4.0f}) {
            Target->SetLocalPosition({x, 0.4f});
            // The middle stop gets the size 5.5 and the two at the sides 3.6. Comparing with zero
            // is exact here, since x comes straight from the list above.
            Rig->SetSize(x == 0 ? 5.5f : 3.6f, 1.5f);
            co_await Seconds(2.5);
        }
    }
}

}  // namespace Game
