/*
 * Shows what is needed to join the event and turns a touch on BtnPlay into the fitting step.
 * Play() decides between joining, a hint that the event is over, and choosing a level; Join()
 * waits for the profile's answer and on success hands over to the event's own window.
 */
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(SmileyRankPreviewWindow);

Task<> SmileyRankPreviewWindow::Initialize() {
    _profile = Profile<SmileyRankProfile>();
    _profile->ChangeAutoOpenWindow(false);
    auto root = Content()->Need<UIComponent>("Root");
    // The hint about the level is shown just while levels are still missing.
    root->SelectPage("LevelTipsState", _profile->LeftLevel() <= 0 ? "Hide" : "Show");
    root->Need("TextLvl")->SetText(StringUtils::GetLocalizedString(
        "SMILEY_RANKS_ICON_TEXT", Config<CityConfig>().GetCityNameById(Profile<RestaurantProfile>()->MaxPassCityId()),
        Config<LevelConfig>().GetCityLvlByTotalLvl(_profile->RequirementToJoin)));
    ShowCountdown(root->Need("TimerText"), _profile->EndDateTime());
    CloseWith(root->Need<UIButton>("BtnClose"));
    root->Need("BtnPlay")->OnClick.Set(*this, [this](UIEvent&) { Play(); });
    OnTouchBegin.Add(*this, [](UIEvent&) { Messages().DispatchMessage(MessageKey::CommonRewardTip_Hide); });
    return {};
}

void SmileyRankPreviewWindow::OnShown() {
    Window::OnShown();
    // Sent on each showing, with the name that tells which activity's data is meant.
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _profile->GetActivityName());
}

void SmileyRankPreviewWindow::Play() {
    // Asked at the touch and not in Initialize(), because the event can end while the window
    // stands open.
    const bool isOver = _profile->GetEndRemainTime() <= 0;  // since the window has opened
    // Joining leaves the window open until the answer is there. Otherwise it closes first: a
    // player who has joined already or still lacks levels goes on to the choice of level.
    if (!isOver && !_profile->IsJoined && _profile->LeftLevel() <= 0) return Join().Detach();
    Close();
    if (isOver) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TIPS"));
    UIWindowHelper::OpenLevelSelectWindow();
}

Task<> SmileyRankPreviewWindow::Join() {
    if (NetworkHelper::TellIfOffline()) co_return;
    const std::optional<bool> hasJoined = co_await _profile->AskWhilePlayerWaits();
    // There are three outcomes. An empty answer changes nothing, so the player can touch again;
    // false opens NetOffLineWindow over this one; true claims the gift for joining and moves on.
    if (!hasJoined) co_return;
    if (!*hasJoined) {
        System().Open<NetOffLineWindow>().Detach();
        co_return;
    }
    Messages().DispatchMessage(MessageKey::SmileyRank_GetJoinReward);
    Messages().DispatchMessage(MessageKey::ModalWindow_ClearQueue);
    // This window goes before the event's window opens, so the two don't lie on top of each other.
    Close();
    UIWindowHelper::OpenActivityWindow(_profile->GetActivityName()).Detach();
}

}  // namespace Game
