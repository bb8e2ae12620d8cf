/*
 * Tests the spider that walks through a level and brings a booster: on which days it comes, what a
 * tap gives, and when it stays away. LetThemCome hands the profile its data as the server would,
 * and the level must be entered after that. The windows then run in small steps of time until a
 * spider is found in the scene or the wait is over.
 */
#include "Engine/Data/Json.h"
#include "Game/Activity/LittleSpider/LittleSpiderItem.h"
#include "Game/Activity/LittleSpider/LittleSpiderLoadBase.h"
#include "Game/Activity/LittleSpider/LittleSpiderProfile.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

constexpr int Chocolate = 12010011;

// The dates are put in quotes and the number is not, so any text can stand for a date while most
// must be valid JSON. Both chances are one, which leaves little to luck.
void LetThemCome(const std::string& start, const std::string& end, const std::string& most) {
    Profile<LittleSpiderProfile>()->SetSpiderData(
        Json::Parse(R"({"startTime":")" + start + R"(","endTime":")" + end +
                    R"(","propId":"12010011","SpiderOccurrenceProbability":1,"ProbabilityOfCarryingItems":"1.0",
                        "MaximumNumberOfSpidersPerLevel":)" +
                    most + R"(,"SpiderAppearanceCooldownTime":1})"));
}

void EnterFirstLevelWithChocolate(GameWindows& game) {
    Profile<RestaurantProfile>()->LevelId = 21001003;  // won
    game.Enter(21001004);
}

TEST(LittleSpider, ComesOnlyInItsDays) {
    GameWindows game;
    Handle<LittleSpiderProfile> profile = Profile<LittleSpiderProfile>();
    EXPECT_TRUE(profile->GetSpiders().empty()) << "nobody has sent for them";
    LetThemCome("01/01/2020 00:00:00", "01/01/2090 00:00:00", "3");
    // One entry for each spider, and all are true because each is certain to carry something.
    EXPECT_EQ(profile->GetSpiders(), std::vector<bool>(3, true));
    LetThemCome("01/01/2020 00:00:00", "01/01/2090 00:00:00", "0");
    EXPECT_TRUE(profile->GetSpiders().empty());
    LetThemCome("01/01/2020 00:00:00", "01/01/2021 00:00:00", "3");
    EXPECT_TRUE(profile->GetSpiders().empty());
    LetThemCome("soon", "whenever", "3");
    EXPECT_TRUE(profile->GetSpiders().empty());
}

TEST(LittleSpider, GivesItsBoosterOnceToWhoeverTapsIt) {
    GameWindows game;
    LetThemCome("01/01/2020 00:00:00", "01/01/2090 00:00:00", "1");
    EnterFirstLevelWithChocolate(game);
    Handle<LittleSpiderItem> spider;
    // Waits up to 60 seconds of game time. Finding the component isn't enough, as it may be there
    // and still inactive.
    for (int i = 0; i < 600 && !(spider && spider->IsActiveAndEnabled()); ++i) {
        game.Pass(0.1);
        spider = SceneObject::FindComponent<LittleSpiderItem>();
    }
    ASSERT_TRUE(spider);
    game.Pass(1.5);
    Photograph("Spider");
    const int before = Profile<ConsumablesProfile>()->GetCount(Chocolate);
    // Two taps with no frame between them must give one booster.
    spider->Touch->Click();
    spider->Touch->Click();
    game.Pass(0.4);
    Photograph("SpiderScared");
    game.Pass(2);
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Chocolate), before + 1);
    EXPECT_FALSE(spider->IsActiveAndEnabled());
}

TEST(LittleSpider, WaitsWhileTheLevelStands) {
    GameWindows game;
    LetThemCome("01/01/2020 00:00:00", "01/01/2090 00:00:00", "20");
    EnterFirstLevelWithChocolate(game);
    for (int i = 0; i < 100 && !Level()->IsRunning(); ++i) game.Pass(0.1);
    game.Pass(4);  // one is due a second later, most likely
    // Paused before the first spider has come, so the ten seconds that follow show that its
    // waiting time stands still too.
    ASSERT_TRUE(Level()->ChangeStatus(LevelStatus::Paused));
    game.Pass(10);
    EXPECT_FALSE(SceneObject::FindComponent<LittleSpiderItem>());
    Level()->ChangeStatus(LevelStatus::Running);
    for (int i = 0; i < 600 && !SceneObject::FindComponent<LittleSpiderItem>(); ++i) game.Pass(0.1);
    EXPECT_TRUE(SceneObject::FindComponent<LittleSpiderItem>());
}

TEST(LittleSpider, StaysAwayFromWhoeverHasNotLearntWhatItBrings) {
    GameWindows game;
    LetThemCome("01/01/2020 00:00:00", "01/01/2090 00:00:00", "20");
    // One level earlier than in the other tests: 21001003 is being played here and not yet won.
    Profile<RestaurantProfile>()->LevelId = 21001002;
    game.Enter(21001003);
    game.Pass(20);
    EXPECT_FALSE(SceneObject::FindComponent<LittleSpiderItem>());
}

}  // namespace
}  // namespace Game
