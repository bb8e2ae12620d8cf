/*
 * Reports deeds through Did and checks what reaches the counters and the daily and puzzle tasks.
 * The fixture listens to both task messages and writes them into Book as text, so one string shows
 * which tasks were told, in which order and by how much. Two counters are registered beside them
 * for the whole program, and g_isFull makes one of them throw.
 */
#include "Game/Common/Message/Deed.h"

#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/Restaurant/LevelWorld.h"

namespace Game {
namespace {

std::vector<int> g_counted;
bool g_isFull = false;

void FailToCount(Deed deed, const DeedDetails&) {
    if (g_isFull && deed == Deed::FedPet) throw std::runtime_error("the book is full");
}
void CountMeals(Deed deed, const DeedDetails& details) {
    if (deed == Deed::FedPet) g_counted.push_back(details.Count);
}
REGISTER(DeedCounter{101, CountMeals});
REGISTER(DeedCounter{100, FailToCount});

class Deeds : public LevelWorld {
protected:
    Deeds() {
        Messages().RegisterMessage(
            MessageKey::DailyTaskWindow_CheckTask, LifeId(*Level),
            [this](DailyTaskType task, int count, SetValueMethod method) { Write(EnumName(task), count, method); });
        Messages().RegisterMessage(
            MessageKey::Puzzle_CheckTasks, LifeId(*Level),
            [this](PuzzleTaskType task, int count, SetValueMethod method) { Write(EnumName(task), count, method); });
    }
    void Write(const std::string& task, int count, SetValueMethod method) {
        // An added count is written with a plus and any other method with an equals sign, as in
        // "ETT_Wins=0 ".
        Book += task + (method == SetValueMethod::Add ? "+" : "=") + std::to_string(count) + " ";
    }
    std::string Of(Deed deed, const DeedDetails& details = {}) {
        // Emptied first, so the result holds the messages of this deed alone; they have to arrive
        // before Did returns.
        Book.clear();
        Did(deed, details);
        return Book;
    }
    std::string Book;
};

TEST_F(Deeds, AreCountedByEveryoneWhoRegisteredThoughOneFails) {
    g_counted.clear();
    g_isFull = true;
    // Three meals at once are one feeding for both tasks, while CountMeals gets the 3.
    EXPECT_EQ(Of(Deed::FedPet, {.Count = 3}), "ETT_FeedPets+1 FeedPets+1 ");
    EXPECT_EQ(g_counted, std::vector{3});
    // The flag is global and would make later meals throw too; EXPECT, unlike ASSERT, lets a
    // failed check still get here.
    g_isFull = false;
}

TEST_F(Deeds, TellTasksWhatAndHowMuch) {
    EXPECT_EQ(Of(Deed::SpentHearts, {.Count = 2}), "ETT_ConsumeHeart+2 ");
    EXPECT_EQ(Of(Deed::UsedBooster), "ETT_UseProps+1 ");
    EXPECT_EQ(Of(Deed::UsedBoosterInLevel), "ETT_UseProps+1 UsingPropsInLevels+1 ");
    EXPECT_EQ(Of(Deed::UsedPetSkill, {.Which = 26002001}), "ETT_TriggerPetSkill+1 ETT_TriggerSkillOfSiamese+1 ");
    EXPECT_EQ(Of(Deed::LostLevel), "") << "the player may still pay to go on";
    for (Deed end : {Deed::GaveUpLevel, Deed::LeftLevel})
        EXPECT_EQ(Of(end), "ETT_Wins=0 ") << "wins are counted in a row";
}

TEST_F(Deeds, AWinIsWorthWhatTheLevelCounted) {
    LevelEntry row;
    row.Goal = {LevelGoal::Like, {1, 2, 3}};
    row.Diff = 2;
    Info->SetLevelEntry(std::make_shared<LevelEntry>(row));
    // Three different numbers, so that a count that lands in the wrong task shows up in the text.
    Record().CurLikeCount = 4;
    Record().HeartCount = 5;
    Record().CurDishCount = 6;
    EXPECT_EQ(Of(Deed::WonLevel),
              "ETT_Wins+1 ETT_GetLikes+4 ETT_GetHeart+5 ETT_CompleteDish+6 ETT_PassDifficultLevel+1 ");
}

}  // namespace
}  // namespace Game
