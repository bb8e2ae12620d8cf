#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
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
    auto root = Content()->Need<UIComponent>("Root");
    root->SelectPage("LevelTipsState", _championProfile->LeftLevel() <= 0 ? "Hide" : "Show");
    root->Need("TextLvl")->SetText(
        StringUtils::GetLocalizedString("CHAMPION_RANKS_LEVEL_NEEDED", _championProfile->RequirementToJoin));
    ShowCountdown(root->Need("TimerText"), _championProfile->EndDateTime());
    CloseWith(root->Need<UIButton>("CloseButton"));
    Handle<UIObject> confirm = root->Need("ConfirmButton");
    confirm->OnClick.Set(*this, [this](UIEvent&) { Join().Detach(); });
    confirm->SetEnabled(_championProfile->GetStatus() != ActivityStatus::NoQualifyJoin);
    return {};
}

namespace {

struct Answer {
    bool IsThere = false, IsAwaited = false;  // awaited: the player sees that he must wait
};

Task<> TellToWait(std::shared_ptr<Answer> answer) {
    co_await UnscaledSeconds(2);
    if (answer->IsThere) co_return;
    answer->IsAwaited = true;
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    while (!answer->IsThere) co_await NextFrame();
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    answer->IsAwaited = false;
}

}  // namespace

Task<> ChampionRankPreviewWindow::Join() {
    if (NetworkHelper::TellIfOffline()) co_return;
    if (_championProfile->GetStatus() != ActivityStatus::IsWaitJoin) {
        Close();
        UIWindowHelper::OpenLevelSelectWindow();
        co_return;
    }
    bool hasJoined = false;
    {
        TouchHold hold;
        auto answer = std::make_shared<Answer>();
        TellToWait(answer).Detach();
        hasJoined = co_await _championProfile->GetEventUserData();
        answer->IsThere = true;
        while (answer->IsAwaited) co_await NextFrame();
    }
    if (!hasJoined) {
        System().Open<NetOffLineWindow>().Detach();
        co_return;
    }
    Messages().DispatchMessage(MessageKey::ChampionRank_GetJoinReward);
    Close();
    UIWindowHelper::OpenActivityWindow(_championProfile->GetActivityName()).Detach();
}

void ChampionRankPreviewWindow::CloseWindow() {
    Close();
    if (_championProfile->GetStatus() == ActivityStatus::NoQualifyJoin) UIWindowHelper::OpenLevelSelectWindow();
}

}  // namespace Game
