/*
 * Offers a reward after an update of the game. IsDue decides in the town whether the window opens.
 * Initialize then loads the bundle and fills the panel, and CloseWindow grants the rewards and
 * closes the window once they have been shown. The version noted in PlayerBehaviorProfile joins
 * both ends: CloseWindow sets it, and IsDue compares it with the running one.
 */
#include "Game/UpdateVersionReward/UpdateVersionRewardWindow.h"

#include <algorithm>

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

UI_CLASS(UpdateVersionRewardWindow);

REGISTER(TownPopup::When<UpdateVersionRewardWindow>(UpdateVersionRewardWindow::IsDue, 5));

static constexpr int RewardId = 1700129;

// More than a question: while the system is still locked it marks the reward as received, so that
// unlocking it later in the same version brings no window. Once unlocked, an empty received
// version counts as due.
bool UpdateVersionRewardWindow::IsDue() {
    Handle<PlayerBehaviorProfile> profile = Profile<PlayerBehaviorProfile>();
    const std::string& running = Device::Current().Version;
    const std::string& received = profile->VersionOfTheLastUpdateRewardreceived;
    if (running == received || profile->FirstLoginTime.empty()) return false;
    if (Config<SystemUnlockConfig>().CheckUnlock(Systems::UpdateGift))
        return received.empty() || DeviceUtility::CompareVersion(running, received);
    profile->UpdateVersionOfTheLastUpdateRewardreceived(true);  // a beginner has seen no older one
    return false;
}

Task<> UpdateVersionRewardWindow::Initialize() {
    // Without the bundle _rewards stays empty and the window opens all the same.
    if (const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(RewardId))
        _rewards = bundle->BundledRewards;
    _panel = Content()->Need<UIComponent>("CompPanel");
    CloseWith(_panel->Need<UIButton>("BtnClose"));
    _panel->Need("BtnClaim")->OnClick.Add(this, &UpdateVersionRewardWindow::CloseWindow);
    SetTextContent();
    // Needs both _panel and _rewards, so it follows their loading.
    SetReward();
    co_await _heroine.ShowIn(Content()->Need<UIGraph>("GraphCharacter"));
}

void UpdateVersionRewardWindow::SetTextContent() {
    _panel->Need("TextVersion")->SetText("V" + Device::Current().Version);
    Handle<UIList> list = _panel->Need<UIList>("ListTextContent");
    Handle<UIComponent> item = list->AddItem().As<UIComponent>();
    Handle<UIText> text = item->Need<UIText>("TextContent");
    text->SetKey("UPDATE_WINDOWS_TIPS1");
    // Measured after SetKey, since the height depends on the text.
    item->SetHeight(text->TextHeight());
    // The panel takes only the room that the text needs; a very long one is scrolled.
    float before = _panel->Height();
    // A text 400 high gives 1080. Below 270 the panel stays at 950, above 470 at 1150.
    _panel->SetHeight(std::clamp(text->TextHeight() + 680, 950.0f, 1150.0f));
    // Moves up by half of the growth, which keeps the middle in place. From 950 at Y 100 to 1080,
    // Y becomes 35, and the middle is 575 before and after.
    _panel->SetY(_panel->Y() - (_panel->Height() - before) / 2);
}

void UpdateVersionRewardWindow::SetReward() {
    Handle<UIList> list = _panel->Need<UIList>("ListReward");
    for (const Reward& reward : _rewards) {
        Handle<UIComponent> item = list->AddItem().As<UIComponent>();
        Handle<CommonRewardIconItem> icon = item->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(item->Need<UIText>("TextCount"));
        icon->SetData(reward).Detach();
    }
}

void UpdateVersionRewardWindow::CloseWindow() {
    // The claim button can be tapped again while the reward window is open; the flag lets the
    // first call through and no other.
    if (std::exchange(_isRewarded, true)) return;
    Profile<PlayerBehaviorProfile>()->UpdateVersionOfTheLastUpdateRewardreceived(true);
    auto window = std::make_shared<CommonRewardWindowData>();
    // The reward window may outlast this one, so the handle is checked before use. Closing waits
    // for this callback, which keeps the window in place until the reward has been seen.
    window->CloseCallBack = [self = Handle<UpdateVersionRewardWindow>(this)] {
        if (self) self->Close();
    };
    RewardHelper::OnRewarded(_rewards, window, ClassViewName).Detach();
}

}  // namespace Game
