#include "Game/Activity/ChristmasMap/ChristmasMapWindow.h"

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
    Profile<RestaurantProfile>()->SetCurCityId(Profile<ChristmasMapProfile>()->FromCityId);
    GoToScene(SharedConsts::SceneNameMainTown);
}

Task<> ChristmasMapWindow::Initialize() {
    _talk = Content()->Need<UIComponent>("Talk");
    _talk->SetVisible(false);
    _prize = Content()->Need<CommonRewardTip>("Prize");
    _prize->ImmediatelyHide();
    Content()->Need("CompLeft/BtnBack")->OnClick.Add(this, &ChristmasMapWindow::CloseWindow);
    Messages().RegisterMessage(MessageKey::HomeBuilding_MoveToHomeScene, this, [] { GoToManager::GotoHome(); });

    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    const bool hasBegun = road->GetLevelStatus(ChristmasMapProfile::FirstLevel)->Status == LevelStatusType::Passed;
    const int lit = hasBegun ? road->GetLastPassedLevelId() - ChristmasMapProfile::FirstLevel + 1 : 0;
    Content()->Need("CompTopLeft/Way/TextLit")->SetText(Format("{0}/{1}", lit, ChristmasMapProfile::Levels));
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
    _prize->ImmediatelyHide();
}

void ChristmasMapWindow::ShowPrize(Vec2 place) {
    _prize->SetPosition(Content()->FromRoot(UIRoot::Get().FromScene(place)));
    _prize->Show(Profile<ChristmasMapProfile>()->FinalRewards);
}

// The hosts

// By turns, as long as there is a next line.
Task<> ChristmasMapWindow::Talk(std::string lines) {
    constexpr float ToRead = 2.4f;
    _talk->SetVisible(true);
    for (int line = 1; Localization::Find(Format("{0}_{1}", lines, line)); ++line) {
        _talk->SelectPage("Speaker", line % 2 ? "Hanno" : "Henno");
        _talk->Need("Bubble/Words")->SetText(StringUtils::GetLocalizedString(Format("{0}_{1}", lines, line)));
        co_await _talk->Transition("Say").PlayToEnd();
        co_await Seconds(ToRead);
    }
    _talk->SetVisible(false);
}

void ChristmasMapWindow::LetHostsTalk() {
    constexpr int NearlyThere = 36, HalfWay = 20;
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    const int lit = road->GetLastPassedLevelId() - ChristmasMapProfile::FirstLevel + 1;
    const char* lines = road->IsClaimedFinalRewrad      ? "ROAD_WON"
                        : road->GetEndRemainTime() <= 0 ? "ROAD_MISSED"
                        : lit >= NearlyThere            ? "ROAD_NEARLY"
                        : lit >= HalfWay                ? "ROAD_HALF"
                                                        : "ROAD_FIRST";
    Talk(lines).Detach();
}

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
    std::erase_if(events, [](const Handle<IActivity>& event) { return event.As<ChristmasMapProfile>(); });
    return events;
}

std::vector<Handle<IActivity>> ChristmasMapActivityMenu::Events() const {
    std::vector<Handle<IActivity>> events = ActivityMenu::Events();
    std::erase_if(events, [](const Handle<IActivity>& event) {
        return !event.As<SmileyRankProfile>() && !event.As<ActivityPassProfile>() && !event.As<ReturnTaskProfile>();
    });
    return events;
}

}  // namespace Game
