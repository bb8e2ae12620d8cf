/*
 * Fills the display over the road with progress and countdown, shows the prize above a place in
 * the scene, and lets the hosts speak lines chosen by progress. Initialize finds the talk and
 * prize components on which the other methods depend. The way out leads through GoBackToTown,
 * which also puts the city back. The two menus take the lists of their base classes and strike out
 * what doesn't belong here.
 */
#include "Game/Activity/ChristmasMap/ChristmasMapWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/ActivePack/ActivityPassProfile.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/ChristmasMap/RoadIsClosed.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/HomeMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

UI_CLASS(ChristmasMapWindow);
UI_CLASS(ChristmasMapRightMenu);
UI_CLASS(ChristmasMapActivityMenu);

void GoBackToTown() {
    // Set before the scene change is asked for, so that whatever reads the current city on arrival
    // finds the one the player came from.
    Profile<RestaurantProfile>()->SetCurCityId(Profile<ChristmasMapProfile>()->FromCityId);
    GoToScene(SharedConsts::SceneNameMainTown);
}

Task<> ChristmasMapWindow::Initialize() {
    // SetAllChildAlpha, ShowPrize and Talk use _talk and _prize without a check, so both are found
    // before the base's Initialize gets its turn at the end.
    _talk = Content()->Need<UIComponent>("Talk");
    _talk->SetVisible(false);
    _prize = Content()->Need<CommonRewardTip>("Prize");
    _prize->ImmediatelyHide();
    Content()->Need("CompLeft/BtnBack")->OnClick.Add(this, &ChristmasMapWindow::CloseWindow);
    Messages().RegisterMessage(MessageKey::HomeBuilding_MoveToHomeScene, this, [] { GoToManager::GotoHome(); });

    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    Content()
        ->Need("CompTopLeft/Way/TextLit")
        ->SetText(Format("{0}/{1}", road->PassedLevels(), ChristmasMapProfile::Levels));
    ShowCountdown(Content()->Need("CompTopLeft/Way/TextTime"), road->EndDateTime());
    return MainMapWindow::Initialize();
}

std::vector<std::string> ChristmasMapWindow::ButtonsToDress() const {
    return {"CompTopLeft/BtnHead", "CompTopRight/ListBtn/BtnSet", "CompBottomRight/BtnLevel"};
}

void ChristmasMapWindow::CloseWindow() {
    GoBackToTown();
}

void ChristmasMapWindow::SetAllChildAlpha(float alpha) {
    MainMapWindow::SetAllChildAlpha(alpha);
    // Whatever alpha is asked for, the prize ends up hidden, even when the display is faded in
    // again.
    _prize->ImmediatelyHide();
}

void ChristmasMapWindow::ShowPrize(Vec2 place) {
    constexpr float Above = 40;
    // From the scene to the root of the UI, and from there into this window's own coordinates, in
    // which the prize is placed.
    const Vec2 touched = Content()->FromRoot(UIRoot::Get().FromScene(place));
    const float half = _prize->Width() / 2;
    // Keeps the prize within the window's width. With a content 1000 wide and a prize 300 wide, X
    // stays between 150 and 850, so a place at 900 gives 850. The prize must not be wider than the
    // content, or the limits of the clamp would cross.
    _prize->SetPosition({std::clamp(touched.X, half, Content()->Width() - half), touched.Y - Above});
    _prize->Show(Profile<ChristmasMapProfile>()->FinalRewards);
}

// The hosts

// By turns, as long as there is a next line.
Task<> ChristmasMapWindow::Talk(std::string lines) {
    constexpr float ToRead = 2.4f;
    _talk->SetVisible(true);
    // Lines are numbered from 1, as in ROAD_FIRST_1, ROAD_FIRST_2. The first missing number ends
    // the talk, so a gap would cut off the lines behind it.
    for (int line = 1; Localization::Find(Format("{0}_{1}", lines, line)); ++line) {
        _talk->SelectPage("Speaker", line % 2 ? "Lenz" : "Jost");
        _talk->Need("Bubble/Words")->SetText(StringUtils::GetLocalizedString(Format("{0}_{1}", lines, line)));
        co_await _talk->Transition("Say").PlayToEnd();
        co_await Seconds(ToRead);
    }
    _talk->SetVisible(false);
}

// The claimed prize is asked for first, so a winner hears ROAD_WON even after the event has ended.
// The milestones match exact counts: with 20 levels passed there is a talk, with 21 the hosts keep
// silent.
void ChristmasMapWindow::LetHostsTalk() {
    constexpr int HalfWay = 20, NearlyThere = 36;
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    if (road->IsClaimedFinalRewrad) return Talk("ROAD_WON").Detach();
    if (road->GetEndRemainTime() <= 0) return Talk("ROAD_MISSED").Detach();
    switch (road->PassedLevels()) {
        case 0: return Talk("ROAD_FIRST").Detach();
        case HalfWay: return Talk("ROAD_HALF").Detach();
        case NearlyThere: return Talk("ROAD_NEARLY").Detach();
    }
}

// Opening the window is detached, so this returns before the player has answered. What should
// follow the notice belongs in afterwards, not behind the call.
void TellThatRoadIsClosed(Callback afterwards) {
    Windows()
        .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedString("MISS_EVENT_WINDOW_TITLE"),
                                 .Tips = StringUtils::GetLocalizedString("ROAD_IS_CLOSED"),
                                 .HideCloseButton = true,
                                 .CloseCallback = std::move(afterwards),
                                 .ShowConfirmButton = true,
                                 .ConfirmButtonTitle = StringUtils::GetLocalizedString("BUTTON_OK")})
        .Detach();
}

std::vector<Handle<IActivity>> ChristmasMapRightMenu::Events() const {
    std::vector<Handle<IActivity>> events = RightMenu::Events();
    // Strikes out one type only; a new kind of event in the base's list appears here by itself.
    std::erase_if(events, [](const Handle<IActivity>& event) { return event.As<ChristmasMapProfile>(); });
    return events;
}

std::vector<Handle<IActivity>> ChristmasMapActivityMenu::Events() const {
    std::vector<Handle<IActivity>> events = ActivityMenu::Events();
    std::erase_if(events, [](const Handle<IActivity>& event) {
        // The reverse of the right menu: only these three types stay, and a new kind of event has
        // to be added here to appear.
        return !event.As<SmileyRankProfile>() && !event.As<ActivityPassProfile>() && !event.As<ReturnTaskProfile>();
    });
    return events;
}

}  // namespace Game
