/*
 * Shows what the event asks for and how long it lasts, and lets the player join. Initialize fills
 * the window from the profile; the confirm button runs Join, which checks the event again, asks
 * the server and only then opens the event's main window.
 */
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankMessages.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

namespace Game {

UI_CLASS(ChampionRankPreviewWindow);

Task<> ChampionRankPreviewWindow::Initialize() {
    _championProfile = Profile<ChampionRankProfile>();
    // Seen once, the window no longer asks to open by itself: CanAutoOpenWindow needs this switch.
    _championProfile->ChangeAutoOpenWindow(false);
    auto root = Content()->Need<UIComponent>("Root");
    root->SelectPage("LevelTipsState", _championProfile->LeftLevel() <= 0 ? "Hide" : "Show");
    root->Need("TextLvl")->SetText(
        StringUtils::GetLocalizedString("CHAMPION_RANKS_LEVEL_NEEDED", _championProfile->RequirementToJoin));
    ShowCountdown(root->Need("TimerText"), _championProfile->EndDateTime());
    CloseWith(root->Need<UIButton>("CloseButton"));
    Handle<UIObject> confirm = root->Need("ConfirmButton");
    // Join waits for the server, so it runs detached from the click.
    confirm->OnClick.Set(*this, [this](UIEvent&) { Join().Detach(); });
    confirm->SetEnabled(_championProfile->GetStatus() != ActivityStatus::NoQualifyJoin);
    return {};
}

Task<> ChampionRankPreviewWindow::Join() {
    if (_championProfile->GetEndRemainTime() <= 0) {  // since the window has opened
        Close();
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TIPS"));
        co_return;
    }
    if (NetworkHelper::TellIfOffline()) co_return;
    // There is nothing left to join in this state, so the button leads to the levels instead.
    if (_championProfile->GetStatus() != ActivityStatus::IsWaitJoin) {
        Close();
        UIWindowHelper::OpenLevelSelectWindow();
        co_return;
    }
    // The answer has three outcomes: none leaves the window open as it is, false opens the offline
    // window, and true goes on to the reward.
    const std::optional<bool> hasJoined = co_await _championProfile->AskWhilePlayerWaits(2);
    if (!hasJoined) co_return;
    if (!*hasJoined) {
        System().Open<NetOffLineWindow>().Detach();
        co_return;
    }
    // The profile handles this message with GetJoinReward. It is sent before the main window is
    // opened.
    Messages().DispatchMessage(MessageKey::ChampionRank_GetJoinReward);
    Close();
    UIWindowHelper::OpenActivityWindow(_championProfile->GetActivityName()).Detach();
}

void ChampionRankPreviewWindow::CloseWindow() {
    Close();
    if (_championProfile->GetStatus() == ActivityStatus::NoQualifyJoin) UIWindowHelper::OpenLevelSelectWindow();
}

}  // namespace Game
