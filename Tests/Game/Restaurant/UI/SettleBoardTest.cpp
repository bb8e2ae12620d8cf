// How the board of a won level counts the coins, in its real window.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "Engine/Toolkit/UIController.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Restaurant/UI/GameWin/GameSettleBoard.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/Restaurant/UI/GameWin/WorldBestPanel.h"
#include "Game/Server/DataModels/LevelRecord.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Letters.h"

namespace Game {
namespace {

// What a won level has earned, by source. PaidPercent lets the payment fall short of that sum, and
// IsPaid decides whether it is credited or merely shown.
struct Coins {
    int Dishes = 0, Tips = 0, Combos = 0, OfPet = 0;
    bool IsPaid = true;
    int PaidPercent = 100;
};

class SettleBoard : public testing::Test, protected GameWindows {
protected:
    SettleBoard() { Enter(21001010); }  // it asks for coins

    // Writes the results into the level and then opens the window, in that order, because the
    // board takes its figures from the level. Dishes already include what organic food added: 125
    // with organicFood 25 means 100 for the dishes themselves.
    void Win(Coins coins, int organicFood = 0) {
        LevelStatistics& level = *Level()->LevelStatistics;
        level.DishGoldsPart = static_cast<float>(coins.Dishes);
        level.TipGoldsPart = static_cast<float>(coins.Tips);
        level.CurComboGolds = coins.Combos;
        // The pet's coins stay out of this sum and go into ExtraGolds, so that the board can count
        // them as a line of their own.
        level.CurGolds = static_cast<float>(coins.Dishes + coins.Tips + coins.Combos);
        level.ExtraGolds = coins.OfPet;
        Level()->LevelScore = 1;
        // Whole-number arithmetic: 120 coins at 50 percent give 120 * 50 / 100 = 60.
        int paid = level.SumGolds() * coins.PaidPercent / 100;
        Level()->CoinRewardCountToShow = paid;
        Level()->CoinRewardCount = coins.IsPaid ? paid : 0;
        LevelBuffData& buffs = Level()->LevelInfo()->LevelBuffs;
        // A test may win several times in the same level, so buffs of the case before are cleared
        // first.
        buffs.Reset();
        if (organicFood > 0) buffs.AddBuff(12020031, static_cast<float>(organicFood), EffectType::OrganicFood, -1);
        Window = Open<GameWinWindow>(RewardHelper::Grant({{1100100, 5}}, "Test"));
        Board = Window->Content()->Need<GameSettleBoard>("CompPanel/CompSettleBoard");
    }
    bool HasButtons() { return Window->Content()->Need<UIComponent>("CompPanel")->Page("ButtonStatusCtr") != "Normal"; }
    // What it shows for a while, until the window goes on.
    std::vector<int> Rests() {
        std::vector<int> rests;
        int shown = 0, steps = 0;
        // Reads the figure once per step until the buttons appear. The limit of 600 keeps a window
        // that never gets there from hanging the test, and the check after the loop reports it.
        for (int i = 0; i < 600 && !HasButtons(); ++i, Pass(Step)) {
            int now = std::stoi(Board->TextGold->Text());
            steps = now == shown ? steps + 1 : 0;
            shown = now;
            // A figure counts as a rest once three further readings have repeated it. Figures that
            // only flash by while counting are left out, as is the 0 at the start.
            if (steps == 3 && now > 0 && (rests.empty() || rests.back() != now)) rests.push_back(now);
        }
        EXPECT_TRUE(HasButtons());
        // The buttons may come before the final figure has stood long enough, so it is added
        // unless it is already the last entry.
        if (int last = std::stoi(Board->TextGold->Text()); rests.empty() || rests.back() != last) rests.push_back(last);
        return rests;
    }
    void Leave() {
        Window->CloseImmediately();
        Pass(0.2);
    }

    Handle<GameWinWindow> Window;
    Handle<GameSettleBoard> Board;
};

TEST_F(SettleBoard, CoinsAreCountedLineByLineUpToWhatWasPaid) {
    struct Case {
        Coins Won;
        int OrganicFood;
        std::vector<int> Rests;
    };
    // Each source adds one stop: 125 dishes with 25 from organic food, 5 tips and 30 from the pet
    // stop at 100, 125, 130 and 160. When only half is paid the lines would not add up to the
    // result, so the figure goes straight to 60.
    for (const Case& one :
         {Case{{.Dishes = 100}, 0, {100}}, Case{{.Dishes = 100, .Tips = 20, .Combos = 6}, 0, {100, 126}},
          Case{{.Dishes = 125}, 25, {100, 125}}, Case{{.Dishes = 100, .OfPet = 30}, 0, {100, 130}},
          Case{{.Dishes = 125, .Tips = 5, .OfPet = 30}, 25, {100, 125, 130, 160}},
          Case{{.Dishes = 100, .Tips = 20, .PaidPercent = 50}, 0, {60}}}) {
        Win(one.Won, one.OrganicFood);
        EXPECT_EQ(Rests(), one.Rests);
        Leave();
    }
}

TEST_F(SettleBoard, ATapAtAnyMomentLeadsToTheFinalFigures) {
    // The moments are spread over the counting, so that the skip lands in different stages of it.
    for (double moment : {0.1, 1.5, 3.0, 3.8, 4.6, 6.0}) {
        SCOPED_TRACE(moment);
        Win({.Dishes = 125, .Tips = 5, .Combos = 2, .OfPet = 30}, 25);
        // Waits for the board itself, so that the moment is measured from when it appears, not
        // from the opening of the window.
        for (int i = 0; i < 300 && !Board->IsVisible(); ++i) Pass(Step);
        Pass(moment);
        Save("SettleBoard" + std::to_string(static_cast<int>(moment * 10)));
        Window->SkipAnimation();
        // 125 + 5 + 2 + 30, whichever stage was cut short.
        EXPECT_EQ(Rests().back(), 162);
        EXPECT_FALSE(Board->Need("GoalNode")->IsVisible()) << "it would be the total once more";
        EXPECT_EQ(Board->Need("EarningNode/Earned/TextValue")->Text(), "125");
        EXPECT_TRUE(Board->Need("EarningNode/NewRecord")->IsVisible());
        EXPECT_EQ(Board->Need("EarningNode/TextTips")->Text(), "5");
        EXPECT_EQ(Board->Need("EarningNode/TextCombos")->Text(), "2");
        Pass(1);
        Save("SettleBoardEnd");
        Leave();
    }
}

// With every line that it can have, in the languages with the longest words.
TEST_F(SettleBoard, WordsAndFiguresKeepTheirDistance) {
    constexpr float Distance = 14;
    struct Line {
        std::string Text;
        Rect Box;
    };
    // A std::function, because the lambda has to call itself by name for nested components. A
    // hidden part is skipped with all that it contains, and the boxes are turned into root
    // coordinates so that texts from different parents can be compared.
    std::function<void(const Handle<UIComponent>&, std::vector<Line>&)> read = [&](const auto& part, auto& lines) {
        for (const Handle<UIObject>& child : part->Children()) {
            if (!child->IsShown()) continue;
            if (auto text = child.template As<UIText>(); text && !text->Text().empty())
                lines.push_back({text->Text(), text->ToRoot(Letters::Box(*text))});
            if (auto inner = child.template As<UIComponent>()) read(inner, lines);
        }
    };
    // Win does not set the combo, so this one value serves all the rounds below.
    Level()->LevelStatistics->CurCombo = 14;
    for (const char* language : {"German", "French", "Spanish", "Italian", "Portuguese"})
        for (bool isPaid : {true, false}) {
            Speak(language);
            Win({.Dishes = 1425, .Tips = 105, .Combos = 112, .IsPaid = isPaid}, 20);
            Rests();
            Save(std::string("SettleBoard") + language + (isPaid ? "" : "Unpaid"));
            std::vector<Line> lines;
            read(Board, lines);
            // Without enough lines the comparison below would pass while checking next to nothing.
            EXPECT_GT(lines.size(), 8u);
            for (size_t i = 0; i < lines.size(); ++i)
                for (size_t other = 0; other < i; ++other) {
                    const Rect a = lines[i].Box, b = lines[other].Box;
                    // Two lines are side by side when their heights overlap; texts above one
                    // another may share the same columns.
                    const bool isBeside = std::min(a.Bottom(), b.Bottom()) > std::max(a.Y, b.Y);
                    // Fails when the gap is under 14. A text that ends at 100 and one that starts
                    // at 110 give 110 < 114 and touch; a start at 114 is just far enough.
                    EXPECT_FALSE(isBeside && std::max(a.X, b.X) < std::min(a.Right(), b.Right()) + Distance)
                        << language << ": " << lines[i].Text << " touches " << lines[other].Text;
                }
            Leave();
        }
    Speak("English");
}

TEST_F(SettleBoard, AnAdvertDoublesTheFigure) {
    Win({.Dishes = 100, .Tips = 20});
    // The counting has to be over first, so that the doubling starts from the final 120.
    Rests();
    Board->ShowAdDoubleGoldAnimation().Detach();
    Pass(0.5);
    Save("SettleBoardDouble");
    Pass(2);
    EXPECT_EQ(Board->TextGold->Text(), "240");
}

TEST_F(SettleBoard, OnlyMoreThanBeforeIsARecord) {
    struct Case {
        int Goal, Combo;
        bool IsNewGoal, IsNewCombo;
    };
    // The level brings 126 coins and a combo of 4. Bests of 120 and 3 are beaten, while 126 and 4
    // are only equalled and earn no mark.
    for (const Case& before : {Case{120, 3, true, true}, Case{126, 4, false, false}}) {
        Level()->HistoryLevelGoal = before.Goal;
        Level()->HistoryLevelMaxCombo = before.Combo;
        Level()->LevelStatistics->CurCombo = 4;
        Win({.Dishes = 100, .Tips = 20, .Combos = 6, .IsPaid = false});
        EXPECT_EQ(Board->Need("GoalNode/NewRecord")->IsVisible(), before.IsNewGoal);
        EXPECT_EQ(Board->Need("ComboNode/NewRecord")->IsVisible(), before.IsNewCombo);
        // What isn't paid is still part of a goal in coins.
        EXPECT_FALSE(Board->Need("EarningNode")->IsVisible());
        EXPECT_TRUE(Board->Need("GoalNode/TextTips")->IsShown());
        EXPECT_EQ(Board->Need("GoalNode/TextTips")->Text(), "20");
        Rests();
        Save("SettleBoardUnpaid");
        Leave();
    }
}

TEST_F(SettleBoard, AWorldRecordCountsUpAndBecomesABadge) {
    for (bool skips : {false, true}) {
        Win({.Dishes = 100});
        // Set before ShowEffect, which then has just half a second to reach the final figure
        // instead of four.
        Window->IsSkipAnimation = skips;
        auto panel = Window->Content()->Need<WorldBestPanel>("WorldBestPanel");
        EXPECT_FALSE(panel->IsVisible());
        // 740 is the new record, and the 700 given below is the one it replaces. The panel must
        // show the old figure until ShowEffect runs.
        panel->Initialize(740, Window);
        GetLevelRecordResult before;
        before.DisplayName = "Ben";
        before.LevelRecord = 700;
        panel->InitWorldBestPlayer(before).Detach();
        Pass(0.5);
        EXPECT_EQ(panel->Need("RootNode/TextRecord")->Text(), "700");
        if (!skips) Save("WorldBestBefore");
        panel->ShowEffect().Detach();
        Pass(skips ? 0.5 : 4);
        EXPECT_EQ(panel->Need("RootNode/TextRecord")->Text(), "740");
        EXPECT_TRUE(panel->IsShowing);
        if (!skips) Save("WorldBest");
        // The click sends the large display away, and IsShowing turns false within the 0.6 seconds
        // that follow.
        panel->FireClick();
        Pass(0.6);
        EXPECT_FALSE(panel->IsShowing);
        if (!skips) Save("WorldBestBadge");
        Leave();
    }
}

}  // namespace
}  // namespace Game
