// The developers' window and the panel of a level's numbers, touched as a developer would.
#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Debug/LevelDebugDialog.h"
#include "Game/Debug/NewDebugWindow.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class DebugWindow : public GameWindows, public testing::Test {
protected:
    // The setting has to be there before a scene loads, as the tools button comes only with it.
    // The destructor empties it again, since settings outlive a single test.
    DebugWindow() { Settings::Set("Debug", "yes"); }
    ~DebugWindow() override { Settings::Set("Debug", ""); }

    // Waits for the tools button, then two more seconds for windows that open on arrival, and
    // destroys those. Without this they could lie over the button that a test taps first.
    void GoTo(const char* scene) {
        Scene::Load(scene, false);
        for (int i = 0; i < 300 && !ToolsButton(); ++i) Pass(Step);
        Pass(2);
        Windows().DestroyAllWindows();
        Pass(0.1);
    }
    Handle<UIObject> ToolsButton() {
        for (const Handle<UIObject>& part : Root.Children())
            if (part->Url() == "ui://DebugWindowPackage/BtnDebug") return part;
        return nullptr;
    }
    void OpenTools() {
        Tap(ToolsButton());
        Pass(1);
    }
    // Opens the tools only if they are closed, so it can be called before each step, also after a
    // command that closed them. Parts found earlier are gone with the window then and have to be
    // looked up again.
    Handle<UIComponent> Page(const std::string& name) {
        if (!IsOpen()) OpenTools();
        auto content = Windows().FindUIView(NewDebugWindow::ClassViewName)->Content();
        // The number is the button's place in the page list. Spelling out the first pair gives the
        // list its type, which the other braces then follow.
        for (auto [page, button] :
             {std::pair{"GameInfoPage", 0}, {"Restaurant", 1}, {"ExtraPage", 2}, {"ActivityPage", 3}})
            if (name == page) Tap(content->Need<UIComponent>("SelectPage/PageList")->ChildAt(button));
        Pass(0.1);
        EXPECT_TRUE(content->Need(name)->IsShown());
        return content->Need<UIComponent>(name);
    }
    static bool IsOpen() { return Windows().IsShowingWindow(NewDebugWindow::ClassViewName); }

    // Goes from the part outwards and scrolls each container that can scroll, since panes may lie
    // within panes and a tap needs the part to be on the screen.
    static void BringIntoView(const Handle<UIObject>& part) {
        for (Handle<UIComponent> outer = part->Parent(); outer; outer = outer->Parent())
            if (outer->Scroll()) outer->Scroll()->ScrollToView(*part);
    }
    void Touch(const Handle<UIObject>& part) {
        BringIntoView(part);
        Tap(part);
        Pass(0.1);
    }
    // The touch gives the field the focus, and with everything selected, Delete removes the old
    // text before the new one arrives; otherwise 25 typed over 10 would end up as a mixture. The
    // keys are cleared after one step so that later frames don't type them again. An empty text
    // just empties the field.
    void Write(const Handle<UIObject>& field, const std::string& text) {
        Touch(field);
        field.As<UIInput>()->SelectAll();
        RawInput::OfFrame().Keys = {{.Key = Key::Delete}, {.Key = Key::Text, .Text = text}};
        Pass(Step);
        RawInput::OfFrame().Clear();
        EXPECT_EQ(field->Text(), text);
    }
};

// One row of the table below: paths of fields with the text for each, the button to press, a check
// of the result, and whether the tools should be closed afterwards.
struct Command {
    std::vector<std::pair<const char*, const char*>> Typed;
    const char* Button;
    std::function<bool()> HasWorked;
    bool Closes = false;
};

TEST_F(DebugWindow, EachCommandDoesWhatWasTypedAndNothingElse) {
    constexpr int Home = 34001, Gems = 1100100;
    GoTo("MainTown");
    auto gems = [] { return Profile<CurrencyProfile>()->GetCurrencyNumById(Gems); };
    const int64_t before = gems();
    const DateTime begin = TimeKit::GetServerTimeUtc();
    auto returnDay = [] { return Profile<ReturnTaskProfile>()->DebugDay.value_or(0); };
    // The order counts, as rows build on what earlier ones left. Day 8 is refused, so the 3 from
    // the row before remains, until 0 ends it. A reward without a number gives nothing; the last
    // row gives 25, and its sum also shows that no command in between changed the gems. Blanks
    // around the 50 don't matter. Where the check is simply true, the row tests that the window
    // stays or closes as stated.
    const Command commands[] = {
        {{{"RewardInput/Input", "1100100"}}, "RewardConfirm", [&] { return gems() == before; }},
        {{{"DialogueInput/Input", "abc"}},
         "DialogueConfirm",
         [] { return !DialogueManager::Instance()->InDialogue(); }},
        {{{"DialogueInput/Input", ""}, {"DialogueScoreInput/Input", " 50 "}},
         "DialogueConfirm",
         [] { return Profile<DialogueProfile>()->Score == 50; },
         true},
        {{{"BattlePassScoreInput/Input", "10"}}, "BattlePassConfirm", [] { return true; }, true},
        {{{"DecorationRoom/Input", "20001"}},
         "DecorationButton",
         [] { return Profile<DecorationTaskProfile>()->GetFinishedTaskCountOnCity() > 0; }},
        {{{"CompAddPiggyBankDaimond/InputTextDiamondNum", "40"}},
         "CompAddPiggyBankDaimond/BtnAddDIamond",
         [] { return Profile<PiggyBankProfile>()->CurrentDiamondCount == 40; }},
        {{{"ActivityEventIdInput/Input", "1"}}, "BtnJoin", [] { return true; }},
        {{{"ActivityEventIdInput/Input", "1"}}, "BtnSettlement", [] { return true; }},
        {{{"ReturnTaskInput/Input", "3"}}, "ReturnTaskConfirm", [&] { return returnDay() == 3; }},
        {{{"ReturnTaskInput/Input", "8"}}, "ReturnTaskConfirm", [&] { return returnDay() == 3; }},
        {{{"ReturnTaskInput/Input", "0"}}, "ReturnTaskConfirm", [&] { return returnDay() == 0; }},
        {{{"ClockInput/Input", "30"}}, "ClockConfirm", [&] { return TimeKit::GetServerTimeUtc() - begin > 30 * 3600; }},
        {{{"DressUpTaskLabel_Input/Input", "3"}},
         "DressUpTask_PK_Confirm",
         [] { return Profile<DressUpTaskProfile>()->DailyTasks.empty(); }},
        {{{"DressUpTaskLabel_Input/Input", "1"}},
         "DressUpTask_Single_Confirm",
         [] { return Profile<DressUpTaskProfile>()->DailyTasks.size() == 1; }},
        {{}, "ButtonAdsDebug", [] { return true; }},
        {{}, "ButtonFinishedAllAchievement", [] { return Profile<AchievementProfile>()->CountClaimable() > 20; }, true},
        {{},
         "ButtonGetAllOutfit",
         [] { return Profile<ClosetProfile>()->ClothingDictionaryByGroup().size() > 3; },
         true},
        {{{"RewardInput/Input", "1100100"}, {"RewardCountInput/Input", "25"}},
         "RewardConfirm",
         [&] { return gems() == before + 25; }},
    };
    EXPECT_EQ(Profile<RestaurantProfile>()->CurCityId(), Home);
    // One command moves the clock by 30 hours. This puts it back however the test ends, so that
    // later tests don't start in the future.
    AtScopeEnd clock([begin] { TimeKit::SetServerTimeUtc(begin); });
    for (const Command& command : commands) {
        SCOPED_TRACE(command.Button);
        auto base = Page("GameInfoPage")->Need<UIComponent>("CompGameInfoBase");
        for (auto [field, text] : command.Typed) Write(base->Need(field), text);
        Touch(base->Need(command.Button));
        Pass(1);
        EXPECT_TRUE(command.HasWorked());
        EXPECT_EQ(IsOpen(), !command.Closes);
        // The texts are removed so that the next command finds only its own input. When the
        // command has closed the window, the handle is empty and there is nothing to clear.
        for (auto [field, text] : command.Typed)
            if (base && base->Need(field)) base->Need(field)->SetText("");
    }
}

TEST_F(DebugWindow, SomeCommandsLeadElsewhere) {
    GoTo("MainTown");
    Touch(Page("GameInfoPage")->Need("CompGameInfoBase/CompAddPiggyBankDaimond/intoActivityPanel"));
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("PiggyBankWindow"));
    Windows().DestroyAllWindows();
    Pass(0.5);

    Touch(Page("GameInfoPage")->Need<UIComponent>("CityList")->ChildAt(0));
    EXPECT_TRUE(IsOpen()) << "the player is there already";
    Touch(Page("GameInfoPage")->Need<UIComponent>("CityList")->ChildAt(1));
    Pass(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(Log.Has("资源不足")) << "that city isn't on the device";
    EXPECT_EQ(Scene::Active().Name(), "MainTown");

    const Handle<UIObject> prompt = Page("GameInfoPage")->Need("CompGameInfoBase/DialogueInput/Input");
    EXPECT_EQ(prompt.As<UIInput>()->Prompt(), "Id or name") << "whoever reads no Chinese";
    // A name that isn't known leaves the tools open, so the right one can be typed over it at
    // once.
    Write(prompt, "TheKeyy");
    Touch(Page("GameInfoPage")->Need("CompGameInfoBase/DialogueConfirm"));
    EXPECT_TRUE(IsOpen()) << "there is no such story";
    Write(Page("GameInfoPage")->Need("CompGameInfoBase/DialogueInput/Input"), "FirstMorning");
    Touch(Page("GameInfoPage")->Need("CompGameInfoBase/DialogueConfirm"));
    Pass(1);
    EXPECT_TRUE(DialogueManager::Instance()->InDialogue());
}

TEST_F(DebugWindow, ASaveIsClearedAfterAQuestion) {
    GoTo("MainTown");
    // The argument is the level to be played next, while LevelId holds the last one passed:
    // 21001006 here gives 21001005.
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21001006);
    // The first answer declines. That it left the save alone is seen at the start of the second
    // round, where the level must still be the same before the clearing is confirmed.
    for (const char* answer : {"BtnQuit", "BtnConfirm"}) {
        EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001005);
        Touch(Page("GameInfoPage")->Need("CompGameInfoBase/ClearButton"));
        TouchIn("CommonTipsWindow", std::string("CompCommonTips/") + answer);
    }
    // The name of the scene alone isn't enough: the profile is read through the save, which has to
    // be registered again first.
    for (int i = 0; i < 900 && !(Scene::Active().Name() == "GameStart" && PersistentObjectLocator::Has<GameSave>());
         ++i)
        Pass(Step);
    Pass(3);
    EXPECT_EQ(Scene::Active().Name(), "GameStart");
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 0);
}

TEST_F(DebugWindow, AKitchenIsRaisedAndALevelOfTheCityChosen) {
    GoTo("MainTown");
    auto page = Page("Restaurant");
    Write(page->Need("InputRegion/Input"), "2");
    Touch(page->Need("BtnUpgrade"));
    auto kitchen = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(2);
    ASSERT_FALSE(kitchen->Devices.empty());
    EXPECT_EQ(kitchen->Devices[0]->Level, 2);
    // One step down leads from 2 back to 1. The other two show that the level goes no lower.
    for (int i = 0; i < 3; ++i) Touch(page->Need("BtnDowngrade"));
    EXPECT_EQ(kitchen->Devices[0]->Level, 1);
    // Switching twice tests both directions and leaves the static flag off for later tests.
    Touch(page->Need("EasilyPlay/BtnSwitch"));
    EXPECT_TRUE(DebugProfile::IsEasilyPlay);
    Touch(page->Need("EasilyPlay/BtnSwitch"));
    EXPECT_FALSE(DebugProfile::IsEasilyPlay);

    // Onwards, and back again.
    for (int number : {14, 5}) {
        page = Page("Restaurant");
        Write(page->Need("JumpLevel/InputText"), std::to_string(number));
        Touch(page->Need("JumpLevel/BtnOk"));
        Pass(2);
        EXPECT_FALSE(IsOpen());
        EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow"));
        EXPECT_EQ(ChosenLevel().Row().CityLvl, number);
        // The same button that opens the developers' window elsewhere brings the panel of numbers
        // while a level is being chosen.
        OpenTools();
        EXPECT_TRUE(LevelDebugDialog::IsOpen()) << "before a level they are about its numbers";
        LevelDebugDialog::CloseNow();
        Windows().DestroyAllWindows();
        Pass(0.5);
    }
}

TEST_F(DebugWindow, ListedLevelsOpenAndTheirRestaurantIsRemembered) {
    GoTo("MainTown");
    struct {
        const char* Page;
        // A reference, so that the check reads the value after the button was pressed and not a
        // copy made with the table.
        int& Region;
        LevelType Type;
    } pages[] = {{"ExtraPage", DebugProfile::TempExtraRegion, LevelType::Extra},
                 {"ActivityPage", DebugProfile::TempActivityRegion, LevelType::Activity}};
    for (auto& [name, region, type] : pages) {
        auto page = Page(name);
        Write(page->Need("InputRegion/InputText"), "2");
        Touch(page->Need("InputRegion/BtnOk"));
        EXPECT_EQ(region, 2);
        auto list = page->Need<UIList>("LevelList");
        if (list->ChildCount() == 0) continue;  // no event is cooked there
        // Copied before the touch, because the row disappears with the window once the level
        // opens.
        const std::string id = list->ChildAt(0).As<UIComponent>()->Need("LevelId")->Text();
        Touch(list->ChildAt(0));
        Pass(2);
        EXPECT_EQ(std::to_string(ChosenLevel().LevelId()), id);
        EXPECT_EQ(ChosenLevel().LevelType, type);
        Windows().DestroyAllWindows();
        Pass(0.5);
        EXPECT_TRUE(Page(name)->Need("CurRegion")->Text().ends_with(" 2"));
        Windows().DestroyAllWindows();
        Pass(0.5);
    }
    // Both are static and outlive the test; without this the 2 typed above would remain for the
    // tests that follow.
    DebugProfile::TempExtraRegion = 1;
    DebugProfile::TempActivityRegion = -1;
}

TEST_F(DebugWindow, TheCommandLineGoesStraightToALevel) {
    Settings::Set("LevelSelect", "21001006");
    // Loaded directly and not through GoTo, which would destroy the very window that is awaited
    // here.
    Scene::Load("MainTown", false);
    for (int i = 0; i < 600 && !Windows().IsShowingWindow("LevelSelectWindow"); ++i) Pass(Step);
    EXPECT_TRUE(Windows().IsShowingWindow("LevelSelectWindow"));
    EXPECT_EQ(ChosenLevel().LevelId(), 21001006);
    Settings::Set("LevelSelect", "");
}

TEST_F(DebugWindow, TheCommandLineSaysHowFarThePlayerHasCome) {
    Settings::Set("Progress", "21006003");
    Scene::Load("MainTown", false);
    // A level other than 0 is the sign that the setting was taken over. Asking for 21006003 means
    // that 21006002 is passed, and the second city is open along with it.
    for (int i = 0; i < 600 && Profile<RestaurantProfile>()->LevelId == 0; ++i) Pass(Step);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21006002);
    EXPECT_EQ(Profile<CityProfile>()->GetCityStateById(34002), CityState::Unlock);
    EXPECT_EQ(Settings::Get("Progress"), "") << "what is played from there counts";
}

TEST_F(DebugWindow, WithoutTheSettingThereIsNoWayIn) {
    Settings::Set("Debug", "");
    Scene::Load("MainTown", false);
    Pass(3);
    EXPECT_FALSE(ToolsButton());
    // Besides the button there is a key for the tools. It is held for a single frame and must do
    // nothing without the setting either.
    RawInput::OfFrame().Keys = {{.Key = Key::DeveloperPanel}};
    Frame::Step(Step);
    RawInput::OfFrame().Clear();
    Pass(1);
    EXPECT_FALSE(IsOpen());
}

class LevelDebugPanel : public DebugWindow {
protected:
    // Looks for the panel anew on each call and returns its body, or null while it is closed, so
    // the result also tells whether it is open.
    Handle<UIComponent> Panel() {
        for (const Handle<UIObject>& part : Root.Children())
            if (auto panel = part.As<LevelDebugDialog>()) return panel->Need<UIComponent>("Body");
        return nullptr;
    }
};

TEST_F(LevelDebugPanel, ALevelThatRunsGoesOnWithOthers) {
    Enter(21001005);
    OpenTools();
    ASSERT_TRUE(Panel());
    const float time = Level()->IntervalTime();
    Pass(2);
    // Exact equality is meant, though these are floats: a clock that stands still gives the very
    // same number two seconds later.
    EXPECT_EQ(Level()->IntervalTime(), time) << "it stands still meanwhile";

    // The input is taken over as a whole or not at all. The 12.5 is valid, but the x in the goals
    // holds it back too, and the panel stays open. It isn't typed again below, so the second try
    // also shows that the panel has kept it.
    Write(Panel()->Need("MinWaitInput"), "12.5");
    Write(Panel()->Need("GoalInput"), "1,2,x");
    Touch(Panel()->Need("BtnOk"));
    ASSERT_TRUE(Panel()) << "one can't be read";
    EXPECT_NE(ChosenLevel().Row().Orders.MinWait, 12.5) << "so none is taken over";
    Write(Panel()->Need("GoalInput"), "1,2,7");
    Write(Panel()->Need("Time"), "90");
    Touch(Panel()->Need("BtnOk"));
    EXPECT_FALSE(Panel());
    EXPECT_EQ(ChosenLevel().Row().Orders.MinWait, 12.5);
    EXPECT_EQ(Level()->LevelInfo()->LevelGoalValue(), (std::vector{1, 2, 7}));
    Pass(1);
    EXPECT_TRUE(Level()->IsRunning());
    // The new limit of 90 applies to the whole level, so the time already played is taken off. The
    // margin covers the second that has passed since.
    EXPECT_NEAR(Level()->RemainingTime(), 90 - time, 2);

    OpenTools();
    Write(Panel()->Need("LevelIdInput"), "21001008");
    Touch(Panel()->Need("BtnImport"));
    // There may be no level at all while the next one loads, so that is asked first. The id is
    // checked as well, since the old level could still be running.
    for (int i = 0; i < 900 && !(Level() && Level()->IsRunning() && ChosenLevel().LevelId() == 21001008); ++i)
        Pass(Step);
    EXPECT_EQ(Level()->LevelInfo()->LevelId(), 21001008);
    EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, 21001007);
}

TEST_F(LevelDebugPanel, InAQuietSceneTheyStayAndProgressCanBeCleared) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002003);
    Scene::Load("LevelDebug", false);
    Pass(1);
    ASSERT_TRUE(Panel());
    EXPECT_EQ(Panel()->Need("LevelIdInput")->Text(), "21002003");
    // No level is running in this scene, so confirming leaves the panel open, whereas during a
    // level it closes and the game goes on.
    Touch(Panel()->Need("BtnOk"));
    ASSERT_TRUE(Panel());
    Touch(Panel()->Need("BtnClearInfo"));
    EXPECT_EQ(Panel()->Need("LevelIdInput")->Text(), "21001001");
    Touch(Panel()->Need("BtnClose"));
    EXPECT_FALSE(Panel());
}

}  // namespace
}  // namespace Game
