/*
 * Fills the invitation to the road from the profile: the city and level asked for, the time left
 * and the final rewards. Play goes by the same LeftLevel that shows or hides the requirement, and
 * leads either to the activity's window or to the level selection. The window keeps nothing of its
 * own; its methods ask the profile anew.
 */
#include "Game/Activity/ChristmasMap/ChristmasMapPreviewWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(ChristmasMapPreviewWindow);

Task<> ChristmasMapPreviewWindow::Initialize() {
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    auto root = Content()->Need<UIComponent>("RootNode");
    Handle<UIObject> requirement = root->Need("RequirementJoin");
    const int city = Profile<RestaurantProfile>()->CurCityId();
    // The text already in the label is the pattern, and SetText overwrites it. A second pass over
    // the same label would find the finished sentence instead.
    requirement->SetText(
        Format(requirement->Text(), Config<CityConfig>().GetCityNameById(city), road->RequirementToJoin));
    requirement->SetVisible(road->LeftLevel() > 0);
    CloseWith(root->Need<UIButton>("BtnClose"));
    root->Need("BtnPlay")->OnClick.Add(this, &ChristmasMapPreviewWindow::Play);
    ShowCountdown(root->Need("Time/TextTime"), road->EndDateTime());
    ShowPrizes();
    return {};
}

// Adds a cell for each reward without emptying the list first, so a second call would show the
// prizes twice.
void ChristmasMapPreviewWindow::ShowPrizes() {
    auto list = Content()->Need<UIList>("RootNode/Prizes/List");
    for (const Reward& reward : Profile<ChristmasMapProfile>()->FinalRewards) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("TextNum"));
        icon->SetData(reward).Detach();
    }
}

// The profile is fetched before the window closes, and nothing after CloseWindow touches the
// window itself.
void ChristmasMapPreviewWindow::Play() {
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    CloseWindow();
    if (road->LeftLevel() <= 0) return UIWindowHelper::OpenActivityWindow(road->GetActivityName()).Detach();
    UIWindowHelper::OpenLevelSelectWindow();
}

}  // namespace Game
