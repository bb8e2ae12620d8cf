/*
 * Checks which story a trigger picks and when its callback runs, using configuration rows written
 * into each test. Begin loads the rows, and Chosen sends one trigger through the DialogueManager,
 * waits for the story to end and returns its id, or 0 when no story was accepted. The remaining
 * tests go past Chosen to look at conditions, at overlapping stories and at the score table. The
 * manager and the profiles are shared, so a story told in one call changes what a later call in
 * the same test can pick.
 */
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueScoreConfig.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

using enum TriggerDialogueType;

// Stories without a script: they begin and are over at once, which is enough to see which one was chosen.
class StoryTrigger : public SaveWorld {
protected:
    // The rows are put in place on both sides of Start, so they stand while it runs and also when
    // Initialize is called, whatever Start does with the configuration.
    void Begin(std::string_view rows) {
        Use<DialogueConfig>(rows);
        Start();
        Use<DialogueConfig>(rows);
        Stories->Initialize();
    }
    // The callback must not run inside CheckDialogueTrigger: isOver is still false straight after
    // the call and true 0.2 seconds later. DialogueId is read after the end, so the manager has to
    // keep the id of a finished story.
    template <TriggerDialogueType Type, class... What>
    int Chosen(What&&... what) {
        bool isOver = false;
        if (!Stories->CheckDialogueTrigger<Type>({std::forward<What>(what)...}, [&] { isOver = true; })) return 0;
        EXPECT_FALSE(isOver);  // first the answer, then the end
        EXPECT_TRUE(Stories->InDialogue());
        Pass(0.2);
        EXPECT_TRUE(isOver);
        return Stories->DialogueId();
    }

    Handle<DialogueManager> Stories = DialogueManager::Instance();
};

TEST_F(StoryTrigger, EachMomentHasItsOwnRule) {
    // Parameters are compared as a whole list. OnClickLevelBtn with 21001001 passes over 3700003,
    // which has none, 3700004, which has two, and 3700005, which fits but has Flag=-1, and ends at
    // 3700006. In the same way a call without parameters skips 3700001 and takes 3700002.
    Begin(R"(
        3700001 Trigger=BeginCGEnd TriggerParams=1
        3700002 Trigger=BeginCGEnd
        3700003 Trigger=OnClickLevelBtn
        3700004 Trigger=OnClickLevelBtn TriggerParams=21001001,21001002
        3700005 Trigger=OnClickLevelBtn TriggerParams=21001001 Flag=-1
        3700006 Trigger=OnClickLevelBtn TriggerParams=21001001
        3700007 Trigger=OnButtonClick TriggerParams=ClickMiniMapButton,ClickAmusementParkButton
        3700008 Trigger=OnButtonClick TriggerParams=ClickMiniMapButton
        3700009 Trigger=EnterDressUpScene TriggerParams=21001002
        3700010 Trigger=EnterDressUpScene
        3700011 Trigger=EnterCityScene TriggerParams=34002
        3700012 Trigger=PassLevelEnterCityScene TriggerParams=21001003
        3700013 Trigger=CustomCondition TriggerParams=DressUpTaskUnlock
    )");
    // PassLevelEnterCityScene is called without a level although its row asks for 21001003, so the
    // level has to come from the profile.
    Profile<RestaurantProfile>()->LevelId = 21001003;
    EXPECT_EQ(Chosen<BeginCGEnd>(), 3700002);
    EXPECT_EQ(Chosen<OnClickLevelBtn>(21001001), 3700006);
    // 21001002 stands in the list of 3700004, but only beside 21001001; alone it picks nothing.
    EXPECT_EQ(Chosen<OnClickLevelBtn>(21001002), 0);
    EXPECT_EQ(Chosen<OnButtonClick>("ClickMiniMapButton"), 3700008);
    EXPECT_EQ(Chosen<EnterDressUpScene>(), 3700010);
    EXPECT_EQ(Chosen<EnterCityScene>(), 0);
    EXPECT_EQ(Chosen<PassLevelEnterCityScene>(), 3700012);
    EXPECT_EQ(Chosen<CustomCondition>("DressUpTaskUnlock"), 3700013);
    EXPECT_EQ(Chosen<UnlockRestaurant>(), 0);
}

TEST_F(StoryTrigger, ConditionsAreReadFromTheirWords) {
    // A condition is a name followed by its values, parted by underscores. Limits are inclusive:
    // with 500 in the profile an amount of 500 holds and 501 does not. A known name whose number
    // is absent or unreadable fails, while an unknown name holds and so does not block its story.
    struct {
        const char* Condition;
        bool Holds;
    } cases[] = {
        {"PassLevel_21001008", true},         {"PassLevel_21001009", false},
        {"CurrencyEnough_1100200_500", true}, {"CurrencyEnough_1100200_501", false},
        {"CompletedDialogue_3700001", true},  {"IncompleteDialogue_3700001", false},
        {"IncompleteDialogue_3700002", true}, {"IncompleteDialogue_soup", false},
        {"CurrencyEnough_1100200", false},    {"TheMoonIsFull", true},
    };
    Begin("3700001 Trigger=BeginCGEnd\n");
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Profile<DialogueProfile>()->Completed(3700001);
    Profile<CurrencyProfile>()->GetCurrencyData(1100200)->Amount = 500;
    for (const auto& [condition, holds] : cases) {
        DialogueEntry story;
        story.Conditions = {condition};
        EXPECT_EQ(Stories->CheckDialogueCondition(&story), holds) << condition;
    }
    // The entries above are built by hand and keep the Id 0, which is why the logged message names
    // 0.
    EXPECT_TRUE(Log.Has("解析剧情条件出错了，请检查配表 Id = 0"));
}

// Level 21001008 leads to 3700069 although that row has the parameter 1 and a condition on level
// 29999999. An exact match still goes its own way: 21001001 gives 3700070.
TEST_F(StoryTrigger, TheKeyComesWhateverIsAskedAndTheHomeStoryOnlyInTheFirstCity) {
    Begin(R"(
        3700069 Trigger=GameWinWindowClose TriggerParams=1 Conditions=PassLevel_29999999
        3700070 Trigger=GameWinWindowClose TriggerParams=21001001
        3700071 Trigger=EnterHome
        3700072 Trigger=EnterHome
    )");
    EXPECT_EQ(Chosen<GameWinWindowClose>(21001001), 3700070);
    EXPECT_EQ(Chosen<GameWinWindowClose>(21001008), 3700069);
    EXPECT_EQ(Chosen<GameWinWindowClose>(21001008), 0);  // seen as soon as it began
    EXPECT_EQ(Chosen<EnterHome>(), 3700071);
    // In city 34002 nothing is chosen, though 3700072 has not been told. Once 3700071 is recorded
    // as completed and the manager has been Reset, the same call in the same city gives 3700072.
    Profile<RestaurantProfile>()->SetCurCityId(34002);
    EXPECT_EQ(Chosen<EnterHome>(), 0);
    Profile<DialogueProfile>()->Completed(3700071);
    Stories->Reset();
    EXPECT_EQ(Chosen<EnterHome>(), 3700072);
}

TEST_F(StoryTrigger, OneStoryAtATimeAndAMissingOneHoldsNobodyUp) {
    // The first story names a script project that cannot be found, and its callback must come all
    // the same, or whoever waits for it would be stuck.
    Begin("3700001 Trigger=BeginCGEnd ScriptProjectFileName=Nowhere FileNode=A\n3700002 Trigger=EnterHome\n");
    auto windowGone = Count(MessageKey::Dialogue_CompleteAndCloseDialogueWindowFinished);
    auto storyEnd = Count(MessageKey::Dialogue_End);
    std::string order;
    // The checks lie on both sides of this 0.5: after 0.3 seconds touches are locked and nothing
    // has been called, after 0.7 the callback has run and touches are back.
    EXPECT_TRUE(Stories->CheckDialogueTrigger<BeginCGEnd>(
        {}, [&] { order += "first "; }, 0.5f));
    // Whatever is asked for during a running story is dropped, not queued: neither "second" nor
    // "third" turns up in the order later.
    EXPECT_FALSE(Stories->CheckDialogueTrigger<EnterHome>({}, [&] { order += "second "; }));
    Stories->PlayDialogue(3700002, [&] { order += "third "; });
    Pass(0.3);
    EXPECT_FALSE(UITouchController::IsEnabled());
    EXPECT_EQ(order, "");
    Pass(0.4);
    EXPECT_EQ(order, "first ");
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_FALSE(Stories->InDialogue());
    EXPECT_EQ(*windowGone, 1);  // what the story has hidden is shown again
    EXPECT_EQ(*storyEnd, 0);    // nobody has seen it
    // An id without a row calls back at once; no time passes before the next check.
    Stories->PlayDialogue(3700099, [&] { order += "unknown"; });
    EXPECT_EQ(order, "first unknown");
}

TEST_F(StoryTrigger, PointsFollowTheStages) {
    Use<DialogueScoreConfig>(
        "38000001 StageScore=100 TotalScore=100\n38000002 StageScore=200 TotalScore=300\n"
        "38000003 StageScore=300 TotalScore=600\n");
    // TotalScore is the running sum of the stages: 100, 300, 600. A query gives the first stage
    // whose total lies above the score, so 99 gives 100 but 100 already gives 300. From 600 on
    // there is none above, and the last stage is kept.
    const auto& stages = Config<DialogueScoreConfig>();
    for (auto [score, total] : {std::pair{0, 100}, {99, 100}, {100, 300}, {599, 600}, {600, 600}, {10000, 600}})
        EXPECT_EQ(stages.QueryByTotalScore(score)->TotalScore, total) << score;
    EXPECT_FALSE(stages.IsMax(599));
    EXPECT_TRUE(stages.IsMax(600));
}

}  // namespace
}  // namespace Game
