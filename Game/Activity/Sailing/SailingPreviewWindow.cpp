/*
 * Presents the coming race and signs the player up for it. Initialize fills the window once and
 * then has a timer repeat RefreshJoin, so the button follows the state of the event. Join checks
 * the event, asks the profile to begin a race and, if that works, changes over to the race's own
 * window.
 */
#include "Game/Activity/Sailing/SailingPreviewWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/Sailing/HarbourScene.h"
#include "Game/Activity/Sailing/SailingHelpWindow.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(SailingPreviewWindow);

Task<> SailingPreviewWindow::Initialize() {
    _race = Profile<SailingProfile>();
    // Spends the invitation as soon as the window opens, however it is left, so the town doesn't
    // open it by itself again.
    _race->SetInvited();
    auto root = Content()->Need<UIComponent>("root");
    CloseWith(root->Need<UIButton>("button_close"));
    root->Need("button_help")->OnClick.Add(this, [this](UIEvent&) { System().Open<SailingHelpWindow>().Detach(); });
    root->Need("button_join")->OnClick.Add(this, [this](UIEvent&) { Join().Detach(); });
    // The finish is counted in levels of the city, just as BeginRace sets its target: someone at
    // level 12 of the city reads 12 plus NumberOfLevels.
    const int finish = Config<LevelConfig>().GetCityLvlByTotalLvl(_race->MaxPassLvl()) + SailingProfile::NumberOfLevels;
    root->Need("Report/text_des")
        ->SetText(StringUtils::GetLocalizedString(
            "SAIL_BLITZ_RALLY_NOTICE_POPUP_DESCRIPTION", finish,
            Config<CityConfig>().GetCityNameById(Profile<RestaurantProfile>()->MaxPassCityId())));
    if (_race->NeedsExtraLevels())
        root->Need("Steps/Step1/Words")->SetText(StringUtils::GetLocalizedString("SAIL_BLITZ_RALLY_STEP_1_EXTRA"));
    ShowCountdown(root->Need("Time/TextTime"), _race->EndDateTime());
    HarbourScene::PutBen(root->Need<UIGraph>("graph_character")).Detach();
    ShowPrizes();
    RefreshJoin();
    // The callback uses this window, so the timer is linked to it.
    Timer::Register(1, [this] { RefreshJoin(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    return {};
}

void SailingPreviewWindow::ShowPrizes() {
    for (int rank = 1; rank <= SailingProfile::Prizes; ++rank) {
        auto list = Content()->Need<UIList>(Format("root/Prize{0}/List", rank));
        // Without a config, or without a prize for this rank, the profile gives an empty list and
        // the place stays bare. The difficulty is the one the next race would have.
        for (const Reward& reward : _race->GetRewards(_race->GetDifficulty(), rank)) {
            auto cell = list->AddItem().As<UIComponent>();
            auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
            icon->InitUI(cell->Need<UIText>("TextNum"));
            icon->SetData(reward).Detach();
        }
    }
}

// The button may lag behind the event by up to a second, which is why Join checks again.
void SailingPreviewWindow::RefreshJoin() {
    Content()->Need("root/button_join")->SetEnabled(_race->CheckIsActive());
}

Task<> SailingPreviewWindow::Join() {
    // Keeps a second tap from sending another request while the first is under way.
    if (_isJoining) co_return;
    // A missing config counts as being offline. It is tested before the event's state, so such a
    // player isn't told that the event was missed.
    if (!_race->EventConfig) {
        System().Open<NetOffLineWindow>().Detach();
        co_return;
    }
    if (!_race->CheckIsActive()) {
        System()
            .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TITLE"),
                                     .Tips = StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TIPS"),
                                     .ShowConfirmButton = true,
                                     .ConfirmButtonTitle = StringUtils::GetLocalizedString("BUTTON_OK")})
            .Detach();
        co_return;
    }
    _isJoining = true;
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    const bool hasJoined = co_await _race->Join();
    // Taken down before the answer is looked at, so that success and failure both leave the screen
    // free.
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    _isJoining = false;
    // False stands for more than a failed request: an empty list of rivals, a race already begun
    // or too few levels to sail lead here as well.
    if (!hasJoined) {
        System().Open<NetOffLineWindow>().Detach();
        co_return;
    }
    // Closing also refreshes the entry in the town, which by now belongs to a race under way.
    CloseWindow();
    UIWindowHelper::OpenActivityWindow(_race->GetActivityName()).Detach();
}

void SailingPreviewWindow::CloseWindow() {
    Close();
    Messages().DispatchMessage(MessageKey::Sailing_RefreshEntry);
}

}  // namespace Game
