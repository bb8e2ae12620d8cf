// What clothes are worth for a task, how tasks follow one another, and what the daily ones ask for.
#include <cmath>
#include <functional>
#include <limits>

#include "Engine/Core/Random.h"
#include "Engine/Data/Files.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUpTask/DailyContest.h"
#include "Game/DressUpTask/DressUpDailyTaskController.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

constexpr SkinStyle Sexy = SkinStyle::Sexy;
constexpr SkinLable Evening = SkinLable::Evening, Office = SkinLable::Office;

// A small shop and five tasks whose numbers are low enough to work out scores by hand. The base
// constructor has already set the clock and begun a world, and this class puts its own tables over
// the ones it finds there. DailyStyling builds on it in turn and swaps these tables for the
// delivered ones.
class Styling : public EconomyWorld {
protected:
    Styling() {
        // Two currencies are enough here, since prices are in coins or in gems. The type matters
        // to the scores: a gem weighs as much as 15 coins, so the hat at 4 gems counts like a
        // piece for 60.
        Use<CurrencyConfig>("1100100 Type=Gem\n1100400 Type=DressCoin");
        // The row that begins with "each" gives the others their defaults, and the hat overrides
        // its currency. Some rows leave a value out, and the score test relies on it: 13020002 has
        // no Rarity, 13020004 no AttributeValues. The outfit 13010001 has no worth of its own in
        // the table, it just names the first top and the shoes.
        Use<ClothingConfig>(R"(
            each CurrencyId=1100400 ObtainSource=Sale
            13020001 Category=top Price=100 Rarity=2 AttributeValues=8,3 Labels=Evening
            13020002 Category=top Price=50 AttributeValues=7,2
            13020003 Category=top Price=50 Rarity=7 AttributeValues=7
            13020004 Category=top Price=50
            13070001 Category=shoes Price=100 Rarity=2 AttributeValues=8
            13080001 Category=hat CurrencyId=1100100 Price=4 Rarity=3 AttributeValues=5
            13080002 Category=handbag Price=100 Rarity=2 AttributeValues=8
            13010001 Category=outfit Collection=13020001,13070001
            13020135 Category=top Price=999 AttributeValues=90)");
        Use<DressUpTaskNpcConfig>("59001 Mina\n59002 Tom");
        // 5900001 stands at the start and has three goals, with one entry of GoalRewards for each.
        // 5900002 and 5900003 both wait for it, but only the first of them is shown immediately.
        // 5900004 needs a later level and 5900005 carries Flag=-1, so neither may turn up in the
        // lists that the tests compare.
        Use<DressUpTaskConfig>(R"(
            5900001 UnlockLv=21001001 NpcId=59001 GoalValue=100,200,300 FirstPassRewards=1100100:5
                GoalRewards
                    1100400 10
                    1100400 20
                    1100400,1100100 30,1
            5900002 UnlockLv=21001001 NpcId=59002 Type=PK Predecessors=5900001 ShowImmediately=yes
            5900003 UnlockLv=21001001 NpcId=59002 Predecessors=5900001 GoalValue=10
            5900004 UnlockLv=21001009 NpcId=59002 GoalValue=10
            5900005 UnlockLv=21001001 NpcId=59002 GoalValue=10 Flag=-1)");
        // Exactly the UnlockLv of four of the five tasks. A higher level than 21001008 here would
        // let 5900004 in and change the expected lists.
        Profile<RestaurantProfile>()->LevelId = 21001001;
    }
    // Cuts rewards down to id and amount, so that whole lists can be compared with == and a
    // failure prints plain numbers. The order is kept, so it is part of what is compared.
    static std::vector<std::pair<int, int>> Pairs(const std::vector<Reward>& rewards) {
        std::vector<std::pair<int, int>> pairs;
        for (const Reward& reward : rewards) pairs.emplace_back(reward.Id, reward.Amount);
        return pairs;
    }
    // The ids in the order in which the tasks were received, which the tests check along with the
    // ids themselves.
    std::vector<int> Received() const {
        std::vector<int> ids;
        for (const auto& task : Tasks->SystemTasks) ids.push_back(task->Id);
        return ids;
    }
    // Initialized after the base class has begun its world, but before the body of the constructor
    // above fills in the tables.
    Handle<DressUpTaskProfile> Tasks = Profile<DressUpTaskProfile>();
};

TEST_F(Styling, APieceScoresByStyleLabelsRarityAndPrice) {
    struct Case {
        int Id;
        std::vector<SkinStyle> Styles;
        std::vector<SkinLable> Labels;
        int Score;
    };
    // The results fit price times quality times value over 8, with the fraction dropped. For the
    // hat that is 60 * 1.05 * 5 / 8 = 39.375, so 39. No Rarity fits a quality of 0.65: 50 * 0.65 *
    // 7 / 8 = 28.4. Rarity 7 fits 1.05, the same as rarity 3: 45.9 becomes 45. The first top is
    // worth 90 by style alone, and the one label that matches, Evening, lifts it to 104. An
    // unknown id, a style of None and a piece without values give 0.
    for (const auto& [id, styles, labels, score] :
         {Case{13020001, {Sexy}, {Evening, Office}, 104}, Case{13020002, {}, {}, 28}, Case{13080001, {Sexy}, {}, 39},
          Case{13020001, {SkinStyle::None}, {}, 0}, Case{13020135, {Sexy}, {}, 0}, Case{1, {}, {}, 0},
          Case{13020003, {}, {}, 45}, Case{13020004, {}, {}, 0}})
        EXPECT_EQ(DressUpTaskHelper::QueryScore(id, styles, labels), score) << id;
}

TEST_F(Styling, AnOutfitIsScoredPartByPartAndEachPieceOnce) {
    using enum ScoreExhibitionPartType;
    // The outfit brings the top 13020001 and the shoes, and the top is listed once more by itself.
    // If it were counted twice, Clothing would be 180 instead of 90. The sum for All has to equal
    // the parts: 90 + 90 + 39 + 90 = 309.
    const std::vector<int> worn = {13010001, 13020001, 13080002, 13080001};
    auto score = [&](ScoreExhibitionPartType part) { return DressUpTaskHelper::QueryScore(worn, part, {Sexy}, {}); };
    EXPECT_EQ(score(Clothing), 90);
    EXPECT_EQ(score(Shoes), 90);
    EXPECT_EQ(score(Head), 39);
    EXPECT_EQ(score(Other), 90);
    EXPECT_EQ(score(All), 309);
}

TEST_F(Styling, WhoLosesHearsWhichPieceWouldHelpMost) {
    constexpr int Top = 13020001, Shoes = 13070001, Bag = 13080002;
    DressUpDailyTaskData task;
    task.StyleRequirements = {Sexy};
    // Turns the piece into its id, with 0 for the null that comes back when no piece would raise
    // the score.
    auto advice = [&](const std::vector<int>& worn) {
        const ClothingEntry* piece = DressUpTaskHelper::QueryMostHelpfulPiece(worn, task);
        return piece ? piece->Id : 0;
    };
    // Top, shoes and bag are worth 90 each for this style, so these lines also fix which of equals
    // is named first: the top, then the shoes.
    EXPECT_EQ(advice({}), Top);
    EXPECT_EQ(advice({Top}), Shoes);
    // The hat fills its place with 39 and nothing else in the shop goes there, so no change is
    // left that would add points.
    EXPECT_EQ(advice({Top, Shoes, Bag, 13080001}), 0) << "better can't be had";
    // Makes the bag hers. It is still worth the same 90 as the top, so ownership alone moves it to
    // the front.
    Config<ClothingConfig>().QueryById(Bag)->OnRewarded();
    EXPECT_EQ(advice({}), Bag) << "what hangs in her closet comes before what as much money buys";
    task.StyleRequirements = {SkinStyle::Cool};
    EXPECT_EQ(advice({}), 0) << "nobody has anything cool";
}

TEST_F(Styling, EachGoalIsPaidOnceAndTheNextTaskFollows) {
    Tasks->CheckNewSystemTask();
    ASSERT_EQ(Received(), (std::vector{5900001}));
    EXPECT_TRUE(Tasks->IsNeedShowNewTaskTips);
    // A reference to the task itself, not to its slot in the list. It stays good when the list
    // grows in the loop below.
    DressUpTaskData& task = *Tasks->SystemTasks.front();
    struct Win {
        int Score;
        std::vector<std::pair<int, int>> Paid;
        DressUpTaskStatus Status;
        int Best;
    };
    // 150 passes the goal of 100 and pays the first pass and the first reward. 120 is below the
    // best so far and pays nothing. 320 passes 200 and 300 in one go, so their coins come as one
    // sum, 20 + 30 = 50, along with one gem. 999 pays nothing, as no goal is left, but it still
    // counts as the best score.
    for (const auto& [score, paid, status, best] :
         {Win{150, {{1100100, 5}, {1100400, 10}}, DressUpTaskStatus::Pass, 150},
          Win{120, {}, DressUpTaskStatus::Pass, 150},
          Win{320, {{1100400, 50}, {1100100, 1}}, DressUpTaskStatus::Finished, 320},
          Win{999, {}, DressUpTaskStatus::Finished, 999}}) {
        // The reward has to be asked for before UpdateScore, because it depends on the step from
        // the old best to the new score. Afterwards both would be the same and no goal would lie
        // between them.
        EXPECT_EQ(Pairs(task.QueryWinReward(task.Score, score)), paid) << score;
        task.UpdateScore(score, true);
        EXPECT_EQ(task.TaskStatus, status) << score;
        EXPECT_EQ(task.Score, best) << score;
    }
    // The contest arrived from within UpdateScore, thanks to ShowImmediately. 5900003 has the same
    // predecessor without that mark and needs the call of CheckNewSystemTask.
    EXPECT_EQ(Received(), (std::vector{5900001, 5900002})) << "the third comes with the next look into the town";
    Tasks->CheckNewSystemTask();
    EXPECT_EQ(Received(), (std::vector{5900001, 5900002, 5900003}));

    DressUpTaskData& contest = *Tasks->SystemTasks[1];
    // A contest goes by who won and not by points. A lost one with 50 leaves it New, a won one
    // with 1 finishes it, and the best score stays 50 although it came from the defeat.
    contest.UpdateScore(50, false);
    EXPECT_EQ(contest.TaskStatus, DressUpTaskStatus::New);
    contest.UpdateScore(1, true);
    EXPECT_EQ(contest.TaskStatus, DressUpTaskStatus::Finished);
    EXPECT_EQ(contest.Score, 50);
    EXPECT_FALSE(Tasks->IsCanShowDailyPKTask);
    // The contest is finished by now but the flag is still off. FixErrorData has to bring the two
    // into line.
    Tasks->FixErrorData();
    EXPECT_TRUE(Tasks->IsCanShowDailyPKTask) << "players from before this was noted get it too";
}

// The clothes of the shop as they are delivered, with everything unlocked.
class DailyStyling : public Styling {
protected:
    // Runs after the constructor of Styling, so the delivered tables take the place of the small
    // ones. Profile values set here, such as the level, replace those set there.
    DailyStyling() {
        // Each entry is a pointer to one instance of the member template Real, so a further table
        // is loaded by adding a line to this list.
        for (const auto& use :
             {&DailyStyling::Real<CurrencyConfig>, &DailyStyling::Real<ClothingConfig>,
              &DailyStyling::Real<ClothingCategoryConfig>, &DailyStyling::Real<DressUpTaskConfig>,
              &DailyStyling::Real<DressUpTaskNpcConfig>, &DailyStyling::Real<DressUpTaskCustomizeConfig>})
            (this->*use)();
        // Read by its full path because the file name has an extra part, which Real can't put
        // together from the class name.
        Use<RewardBundleConfig>(*ReadFile("Content/Assets/Game/Config/RewardBundleConfig.Styling.txt"));
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Tasks->IsCanShowDailyTask = Tasks->IsCanShowDailyPKTask = true;
        EnergyManager::Instance().PlayerCurrentEnergy = 5;
        Messages().RemoveMessage();  // the others would want a real level
        // Has to come after RemoveMessage, which would otherwise throw these handlers out as well.
        // The test about three tasks a day depends on them when it reports failed levels.
        Tasks->RegisterMessages();
        // A fixed seed gives the same draws in each run, so the counts and limits in the tests
        // below don't waver.
        Random::Shared().Seed(7);
    }
    // The file is named after the table's class, so an empty table is made just to ask for its
    // name.
    template <class Table>
    void Real() {
        Use<Table>(*ReadFile("Content/Assets/Game/Config/" + Table().ClassName() + ".txt"));
    }
    DressUpDailyTaskController& Daily() { return Tasks->DailyTaskController(); }
    // Moves the clock to an hour after the coming midnight, lets a frame run and then asks for the
    // reset. The clock has to go first, or the check would still see the old day.
    void NextDay() {
        TimeKit::SetServerTimeUtc(TimeKit::GetStartTimeOfNextDay().AddHours(1));
        Frame::Step(0.1);
        Tasks->CheckResetDailyTasksData();
    }
    // There has to be a daily task when this is called, since it takes the front of the list. The
    // tests make sure of that with ASSERT_EQ on the size.
    void WinToday() {
        Tasks->UpdateTaskNewStatusToNotActiveStatus();
        Tasks->DailyTasks.front()->UpdateScore(100000, true);
    }
    using Choice = std::function<bool(const ClothingEntry&)>;
    // The best that somebody gets out of the shop who looks only at some pieces, in the colours that are asked for.
    static int BestScore(const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels,
                         const std::vector<MandatoryPart>& parts, const Choice& isChosen) {
        // Both names go through CategoryConversion, so a part is found even if the task and the
        // clothes write the category differently. Without such a part the result is parts.end().
        auto partOf = [&](const std::string& category) {
            return std::ranges::find(parts, DressUpTaskHelper::CategoryConversion(category), [](const auto& part) {
                return DressUpTaskHelper::CategoryConversion(part.Category);
            });
        };
        auto best = [&](const std::string& category) {
            // Starting from 0 means that a category in which the chosen pieces all cost points is
            // simply left off.
            int most = 0;
            const auto part = partOf(category);
            const SkinColor color = part == parts.end() ? SkinColor::Any : part->Value;
            for (const ClothingEntry* piece : Config<ClothingConfig>().QueryUnlockSaleSingleClothingEntries())
                if (piece->Category == category && isChosen(*piece) &&
                    (color == SkinColor::Any ||
                     std::ranges::find(piece->ColorLabels, color) != piece->ColorLabels.end()))
                    most = std::max(most, DressUpTaskHelper::QueryScore(piece->Id, styles, labels));
            return most;
        };
        auto needs = [&](const char* category) { return partOf(category) != parts.end(); };
        const int pair = best("top") + best("pants"), dress = best("dress");
        // A dress takes the place of top and pants, so one or the other counts. With 90 + 60 for
        // the pair and 120 for the dress the result is 150, but if a dress is demanded it is 120
        // however good the pair is.
        int sum = needs("dress") ? dress : needs("top") || needs("pants") ? pair : std::max(pair, dress);
        for (const char* category : {"coat", "socks", "shoes", "hat", "earrings", "eyeglasses", "facepaint", "necklace",
                                     "handwear", "handbag", "flap", "backpart", "floating"})
            sum += best(category);
        return sum;
    }
    static int BestScore(const DressUpDailyTaskData& task, const Choice& isChosen) {
        return BestScore(task.StyleRequirements, task.LabelRequirements, task.MandatoryParts, isChosen);
    }
};

TEST_F(DailyStyling, ThreeTasksADayEachWhenThereIsTime) {
    NextDay();
    Tasks->CheckNewDailyTask();
    ASSERT_EQ(Tasks->DailyTasks.size(), 1u);
    EXPECT_EQ(Tasks->DailyTasks.front()->Difficulty, DailyTaskDifficulty::Easy);
    // A won task stays in the list until the next check, which takes it out. That is why the list
    // is empty afterwards and not still of size one.
    WinToday();
    Tasks->CheckNewDailyTask();
    EXPECT_TRUE(Tasks->DailyTasks.empty()) << "ten minutes have not passed";

    // Failed levels open a second way to a task: the clock hasn't moved since the last check, yet
    // the next one comes.
    for (int i = 0; i < 3; ++i) Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, nullptr, nullptr);
    Tasks->CheckNewDailyTask();
    ASSERT_EQ(Tasks->DailyTasks.size(), 1u) << "who fails three times gets something else to do";
    EXPECT_EQ(Tasks->DailyTasks.front()->Difficulty, DailyTaskDifficulty::Ordinary);
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, nullptr, nullptr);

    WinToday();
    Tasks->MainWindowOnCloseHandler();
    // One minute more than the ten that have to pass between two tasks.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddMinutes(11));
    Frame::Step(0.1);
    Tasks->CheckNewDailyTask();
    ASSERT_EQ(Tasks->DailyTasks.size(), 1u);
    EXPECT_EQ(Tasks->DailyTasks.front()->Difficulty, DailyTaskDifficulty::Difficult);
    WinToday();
    // The same wait brought the third task, so what holds back a fourth here is the limit for the
    // day.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddMinutes(11));
    Frame::Step(0.1);
    Tasks->CheckNewDailyTask();
    EXPECT_TRUE(Tasks->DailyTasks.empty()) << "there is no fourth";
    NextDay();
    Tasks->CheckNewDailyTask();
    EXPECT_EQ(Tasks->DailyTasks.size(), 1u);
}

TEST_F(DailyStyling, EveryTaskCanBeWonWithClothesFromTheShop) {
    std::set<int> clients, styles;
    int contests = 0;
    for (int day = 0; day < 1000; ++day) {
        // Runs through the three places in a day. The first task is easy, the second ordinary and
        // the third difficult, so each difficulty gets about 333 of the 1000 days.
        Tasks->DailyTaskCount = day % 3;
        auto task = Daily().CreateNewTask();
        ASSERT_TRUE(task);
        ASSERT_EQ(task->StyleRequirements.size(), 1u);
        ASSERT_FALSE(task->MandatoryParts.empty());
        EXPECT_FALSE(task->FirstPassRewards.empty());
        EXPECT_GT(task->GoalValue, 0);
        // Strictly more than the goal, so that there is a little room even for somebody who finds
        // the best of everything.
        EXPECT_GT(BestScore(*task, [](const auto&) { return true; }), task->GoalValue)
            << "day " << day << ": " << EnumName(task->Type()) << ", " << EnumName(task->Difficulty) << ", "
            << EnumName(task->StyleRequirements.front());
        contests += task->IsDailyPKTask();
        clients.insert(task->NpcId);
        styles.insert(task->FirstStyle());
    }
    // For an even chance the spread over 1000 days is about 16, so 80 either way is some five
    // times that. It catches a shifted chance without being upset by another seed.
    EXPECT_NEAR(contests, 500, 80);
    EXPECT_GT(clients.size(), 3u) << "clients of the stories wait until they have been met there";
    EXPECT_GT(styles.size(), 5u);
}

// At the progress at which it is dealt, in its colour.
TEST_F(DailyStyling, WhatMustBeWornIsSoldByThen) {
    std::vector<int> levels;
    // Three levels in each of 16 regions make 48, from 21002003 to 21017012.
    for (int region = 2; region <= 17; ++region)
        for (int level : {3, 8, 12}) levels.push_back(21000000 + region * 1000 + level);
    for (int i = 0; i < 3000; ++i) {
        Profile<RestaurantProfile>()->LevelId = levels[static_cast<size_t>(i) % levels.size()];
        Tasks->DailyTaskCount = i % 3;
        const auto task = Daily().CreateNewTask();
        // Asked for after the level was set, because the list holds what is unlocked at that
        // progress.
        const auto sold = Config<ClothingConfig>().QueryUnlockSaleSingleClothingEntries();
        for (const MandatoryPart& part : task->MandatoryParts)
            EXPECT_TRUE(std::ranges::any_of(
                sold,
                [&](const ClothingEntry* piece) {
                    // A part without a colour is content with any piece of its category, otherwise
                    // one piece on sale must carry the colour among its labels.
                    return DressUpTaskHelper::CategoryConversion(piece->Category) == part.Category &&
                           (part.IsAny() || std::ranges::count(piece->ColorLabels, part.Value) > 0);
                }))
                << EnumName(part.Value) << ' ' << part.Category << " after level "
                << Profile<RestaurantProfile>()->LevelId;
    }
}

// Shoes and the finest ornament are not enough for anybody, whatever they fit; fitting clothes are.
TEST_F(DailyStyling, TheMainPieceDecides) {
    using enum ScoreExhibitionPartType;
    for (const DressUpTaskEntry& task : Config<DressUpTaskConfig>().AllEntries()) {
        // A contest is measured against the rival's clothes and not against goals, so the
        // comparison with GoalValue below would say nothing about it.
        if (task.Type != DressUpTaskType::Single) continue;
        Profile<RestaurantProfile>()->LevelId = task.UnlockLv;  // what the shop has when she comes
        std::map<std::string, int> best;
        // A category starts at 0 when it is first looked up, so pieces that cost points don't pull
        // it below that.
        for (const ClothingEntry* piece : Config<ClothingConfig>().QueryUnlockSaleSingleClothingEntries())
            best[piece->Category] =
                std::max(best[piece->Category],
                         DressUpTaskHelper::QueryScore(piece->Id, task.StyleRequirements, task.LabelRequirements));
        // The single finest ornament and not the sum of them.
        int ornament = 0;
        for (ScoreExhibitionPartType part : {Head, Other})
            for (const std::string& category : DressUpTaskHelper::QueryCategoriesByExhibitionPart(part))
                ornament = std::max(ornament, best[category]);
        const int clothes = std::max(best["top"] + best["pants"], best["dress"]) + best["coat"];
        // With shoes, socks and one ornament even the first goal stays out of reach, while the
        // clothes alone get to the second. Both have to hold at the level at which the task
        // unlocks, so new stock or changed prices in the shop can upset either.
        EXPECT_LT(best["shoes"] + best["socks"] + ornament, task.GoalValue[0]) << task.Id;
        EXPECT_GE(clothes, task.GoalValue[1]) << task.Id;
        for (const MandatoryPart& part : task.MandatoryParts)
            EXPECT_TRUE(best.contains(part.Category)) << task.Id << " must wear a " << part.Category;
    }
}

// What the cards of the clothes say is what counts: the wanted sign wins, everything else together doesn't, and what is
// the opposite takes points away. No price makes up for it.
TEST_F(DailyStyling, TheWantedSignWinsAndNothingElseDoes) {
    std::map<std::string, std::pair<float, float>> worth;
    for (const ClothingEntry& piece : Config<ClothingConfig>().AllEntries()) {
        if (piece.IsOutfit() || piece.IsBlankDefaultClothing()) continue;
        const bool isForGems = Config<CurrencyConfig>().GetCurrencyType(piece.CurrencyId) == CurrencyType::Gem;
        // Indexed by rarity, so the delivered single pieces have to keep to 0 through 3. A piece
        // for 4 gems with rarity 3 gives 1.05 * 60 = 63.
        constexpr float Quality[] = {0.65f, 0.75f, 0.9f, 1.05f};
        const float value = Quality[piece.Rarity] * static_cast<float>(piece.Price * (isForGems ? 15 : 1));
        // The first piece of a category sets both ends of the range, later ones widen it. The
        // names refer to the pair within the map, so the two lines below change it there.
        auto& [least, most] = worth.try_emplace(piece.Category, value, value).first->second;
        least = std::min(least, value);
        most = std::max(most, value);
    }
    // The dearest piece of a category may be worth twice the cheapest, and the small extra is for
    // rounding in float. A wider range would let price make up for a missing sign.
    for (const auto& [category, range] : worth) EXPECT_LE(range.second, range.first * 2.001f) << category;

    constexpr double Applause = 1.1;  // the audience may add a little
    for (const DressUpTaskEntry& task : Config<DressUpTaskConfig>().AllEntries()) {
        Profile<RestaurantProfile>()->LevelId = task.UnlockLv;
        auto hasSign = [&](const ClothingEntry& piece) {
            return std::ranges::find(task.StyleRequirements, piece.MainStyle()) != task.StyleRequirements.end();
        };
        auto best = [&](const Choice& isChosen) {
            return BestScore(task.StyleRequirements, task.LabelRequirements, task.MandatoryParts, isChosen);
        };
        const bool isContest = task.Type == DressUpTaskType::PK;
        // What the rival wears, judged by the same styles and labels as the player. It is used for
        // contests alone, the other tasks take their goals.
        const int rival = DressUpTaskHelper::QueryScore(task.NpcClothing, ScoreExhibitionPartType::All,
                                                        task.StyleRequirements, task.LabelRequirements);
        // The right sign has to beat the rival or the second goal, while everything without it,
        // raised by a tenth, must still fall short of the rival or the first goal.
        EXPECT_GT(best(hasSign), isContest ? rival : task.GoalValue[1]) << task.Id;
        EXPECT_LT(best(std::not_fn(hasSign)) * Applause, isContest ? rival : task.GoalValue[0]) << task.Id;

        int worst = 0;
        for (const ClothingEntry* piece : Config<ClothingConfig>().QueryUnlockSaleSingleClothingEntries())
            worst = std::min(worst, DressUpTaskHelper::QueryScore(piece->Id, task.StyleRequirements, {}));
        // The worst piece has a negative score. With a goal of 200 it has to cost more than 10
        // points: -11 * 20 = -220 is below -200. Labels are left out above, so the clash comes
        // from the style alone.
        EXPECT_LT(worst * 20, -(isContest ? rival : task.GoalValue[0])) << task.Id << ": a clash costs a twentieth";
    }

    // Those of the day ask for what some pieces drawn by chance are worth, which now and then is little.
    constexpr int Days = 600;
    int wonWithout = 0;
    for (int day = 0; day < Days; ++day) {
        Tasks->DailyTaskCount = day % 3;
        auto task = Daily().CreateNewTask();
        auto hasSign = [&](const ClothingEntry& piece) { return piece.MainStyle() == task->StyleRequirements.front(); };
        EXPECT_GE(BestScore(*task, hasSign), task->GoalValue) << day;
        // Adds one for a day that could have been won without the wanted sign. Fewer than 30 such
        // days among the 600 are put up with.
        wonWithout += BestScore(*task, std::not_fn(hasSign)) > task->GoalValue;
    }
    EXPECT_LT(wonWithout, Days / 20);
}

// Putting on what is advised, one after the other, until she has won.
TEST_F(DailyStyling, AdviceLeadsToAWinWithWhatCanBeHad) {
    for (const DressUpTaskEntry& entry : Config<DressUpTaskConfig>().AllEntries()) {
        if (entry.Type != DressUpTaskType::Single) continue;
        Profile<RestaurantProfile>()->LevelId = entry.UnlockLv;
        const DressUpTaskData task(entry.Id);
        std::vector<int> worn;
        auto score = [&] {
            return DressUpTaskHelper::QueryScore(worn, ScoreExhibitionPartType::All, task.Styles(), task.Labels());
        };
        int pieces = 0;
        // Ends at the first goal or after six pieces, whichever comes first. The count isn't
        // touched once the score is enough.
        while (score() < entry.GoalValue[0] && ++pieces < 7) {
            const ClothingEntry* piece = DressUpTaskHelper::QueryMostHelpfulPiece(worn, task);
            ASSERT_TRUE(piece) << entry.Id << " after " << pieces;
            EXPECT_TRUE(piece->CheckIsOwned() || (piece->IsSaleObtain() && piece->UnlockLvAtShop <= entry.UnlockLv));
            const int before = score();
            const std::vector<std::string> exclusive = piece->ExclusiveCategories();
            // Takes off what can't be worn together with the new piece: whatever is of its
            // category or of one that it excludes. Without this the old and the new piece would
            // both be scored.
            std::erase_if(worn, [&](int id) {
                const std::string& category = Config<ClothingConfig>().QueryById(id)->Category;
                return category == piece->Category || std::ranges::find(exclusive, category) != exclusive.end();
            });
            worn.push_back(piece->Id);
            // What came off has lost its points by now, so the advice must have reckoned with that
            // loss. This also keeps the loop from swapping the same pieces back and forth.
            EXPECT_GT(score(), before) << entry.Id << ": " << piece->Id;
        }
        EXPECT_GE(score(), entry.GoalValue[0]) << entry.Id;
    }
}

// Whoever has never dressed anybody meets one client for each town, and the next one when she was pleased.
TEST_F(DailyStyling, EachTownSendsItsOwnClients) {
    Profile<RestaurantProfile>()->LevelId = 21010003;
    Tasks->CheckNewSystemTask();
    EXPECT_EQ(Received(), (std::vector{5900001, 5900011, 5900014}));
    // 400 is enough to please her but not for her last goal, hence Pass below. That already brings
    // 5900012, without another call of CheckNewSystemTask.
    Tasks->SystemTasks[1]->UpdateScore(400, true);
    EXPECT_EQ(Received(), (std::vector{5900001, 5900011, 5900014, 5900012}));
    EXPECT_EQ(Tasks->SystemTasks[1]->TaskStatus, DressUpTaskStatus::Pass);
}

TEST_F(DailyStyling, WithoutClientsOrClothesNobodyIsLeftWaiting) {
    Use<ClothingConfig>("");
    // A task still has to come out, of the single kind and with a goal of 100, when there is
    // nothing in the shop to reckon a goal from. Without clients there is nobody to give it to,
    // and the list stays empty.
    auto task = Daily().CreateNewTask();
    ASSERT_TRUE(task);
    EXPECT_EQ(task->Type(), DressUpTaskType::DailySingle);
    EXPECT_EQ(task->GoalValue, 100);
    Use<DressUpTaskNpcConfig>("");
    Tasks->CheckNewDailyTask();
    EXPECT_TRUE(Tasks->DailyTasks.empty());
}

TEST_F(DailyStyling, AnAudienceIsAsLargeAsItWasAskedFor) {
    const auto& audience = Config<DressUpTaskCustomizeConfig>();
    for (int show = 0; show < 50; ++show)
        for (bool isSelf : {true, false}) {
            auto bubbles = audience.QueryLikesBubbleData(isSelf);
            ASSERT_EQ(static_cast<int>(bubbles.size()), audience.LikesBubbleMaxAmount);
            auto likes = std::ranges::count(bubbles, DUTaskLikesType::Like, &DUTaskLikesEntry::Type);
            // For the player's own show more than half of the bubbles are likes, for the rival's
            // at most half. With ten bubbles that means at least six against at most five.
            EXPECT_EQ(likes > audience.LikesBubbleMaxAmount / 2, isSelf);
        }
}

TEST_F(Styling, DevelopersEditClients) {
    // Config hands out a const table, but the developers' tools change the loaded one in place,
    // and so does this test. Mina and Tom from the fixture are in it already.
    auto clients = const_cast<DressUpTaskNpcConfig*>(&Config<DressUpTaskNpcConfig>());
    auto client = [](int id, const char* name) {
        DressUpTaskNpcEntry entry;
        entry.Id = id;
        entry.Name = name;
        return entry;
    };
    // The answer is a message, and an empty one means success. 59000 is turned down for its id and
    // 59005 for its missing name.
    EXPECT_NE(clients->AddNpcData(client(59000, "Eva")), "");
    EXPECT_NE(clients->AddNpcData(client(59005, "")), "");
    EXPECT_EQ(clients->AddNpcData(client(59009, "Eva")), "");
    EXPECT_EQ(clients->AddNpcData(client(59004, "Ida")), "");
    // 59002 is taken by Tom. Adding it again replaces him and is no error, so the list below
    // doesn't get longer.
    EXPECT_EQ(clients->AddNpcData(client(59002, "Tim")), "");
    // Sorted by id, although 59009 was added before 59004. The first gap is then 59003, which is
    // the next free id.
    EXPECT_EQ(clients->QueryAllNpcId(), (std::vector{59001, 59002, 59004, 59009}));
    EXPECT_EQ(clients->QueryNpcIdWithName("Tim"), 59002);
    EXPECT_EQ(clients->QueryAvailableNewNpcId(), 59003);
    // The walk through the clients is a ring: after the last comes the first, and before the first
    // the last.
    EXPECT_EQ(clients->QueryNextNpcData(59009)->Id, 59001);
    EXPECT_EQ(clients->QueryLastNpcData(59001)->Id, 59009);
    EXPECT_EQ(clients->RemoveNpcData(59001), "");
    EXPECT_NE(clients->RemoveNpcData(59001), "");
}

}  // namespace
}  // namespace Game
