// Events that are on while their windows are looked at.
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/Puzzle/PuzzleTaskWindow.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Activity/Puzzle/JigsawEvents.h"
#include "Tests/Game/Activity/Streak/StreakEvents.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

template <class Run, class Config>
static std::shared_ptr<void> Streak() {
    auto run = Profile<Run>();
    AnnounceStreak(*run, DeliveredStreak<Config>(*run, RunningGame::BuiltContent()));
    return nullptr;
}
REGISTER(WindowCase{"RizavEvirMainWindow", {}, Place::Town, Streak<RizavEvirProfile, RizavEvirConfig>});
REGISTER(WindowCase{"DizivezuveFunMainWindow", {}, Place::Town, Streak<DizivezuveFunProfile, DizivezuveFunConfig>});

static const auto g_piece = std::make_shared<PuzzleTaskItem>();
static std::shared_ptr<void> TornPhoto() {
    AnnounceJigsaw(SevenTins());
    *g_piece = *Profile<PuzzleActivityProfile>()->GetTaskByIndex(1);
    return nullptr;
}
REGISTER(WindowCase{"PuzzleActivityMainWindow", {}, Place::Town, TornPhoto});
REGISTER(WindowCase{"PuzzleTaskWindow", PuzzleTaskWindowParams{g_piece}, Place::Town, TornPhoto});

// The third day after a long time away.
static std::shared_ptr<void> BackAgain() {
    Profile<RestaurantProfile>()->LevelId = 21002010;
    const DateTime last = TimeKit::GetServerTimeUtc().AddDays(-10);
    Profile<PlayerBehaviorProfile>()->LastLoginTime = DateTimeUtils::ToUnifiedString(last);
    for (const char* scene : {"GameStart", "MainTown_34001"})
        Messages().DispatchMessage(MessageKey::SceneController_SceneEntered, std::string(scene));
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(2));
    return nullptr;
}
REGISTER(WindowCase{"ReturnTaskWindow", {}, Place::Town, BackAgain});

}  // namespace Game
