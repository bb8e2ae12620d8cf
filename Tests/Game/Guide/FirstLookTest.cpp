// The very beginning: a new player makes the heroine his own and gives her a name. Nobody can get stuck in it.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Toolkit/UIList.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class FirstLook : public testing::Test, protected Beginner {
protected:
    static int Hair() { return Profile<CharacterCustomizationProfile>()->QueryUseItemByCategory("hair")->Id; }
    // Until a finger could do something again.
    void Wait(const char* window) {
        for (int i = 0; i < 600 && !(Windows().IsShowingWindow(window) && UITouchController::IsEnabled()); ++i)
            Frame::Step(Step);
        Pass(0.5);
    }
};

TEST_F(FirstLook, IsChosenInLessThanAMinute) {
    ASSERT_TRUE(Start());
    const double begin = Clock::Time();
    const int before = Hair();
    ASSERT_TRUE(GoOn([&] { return !Steps.empty(); }));
    Photograph("FirstLook1");
    Pass(8);
    auto hand = Windows().FindUIView("DressUpWindow")->Content()->Need("GraphHandPlaceHolder");
    EXPECT_TRUE(hand->IsVisible()) << "who doesn't know how to go on is shown";
    Photograph("FirstLook2");
    Tap(Find("DressUpWindow", "CompDressUp/SkinList").As<UIList>()->ItemAt(2));
    Pass(1);
    EXPECT_FALSE(hand->IsVisible());
    Photograph("FirstLook3");
    TouchIn("DressUpWindow", "BtnContinue");
    Pass(1);
    Photograph("FirstLook4");
    Wait("ModifyNameWindow");
    ASSERT_TRUE(GoOn([] { return Scene::Active().Name() == "GameScene"; }));
    EXPECT_LT(Clock::Time() - begin, 60);
    EXPECT_NE(Hair(), before);
    EXPECT_FALSE(Profile<PlayerProfile>()->PlayerName.empty());
    for (const ClothingItem& item : Profile<CharacterDressUpProfile>()->InUseItems)
        EXPECT_NE(item.Id, 13040127) << "the dress was only lent";
}

TEST(FirstWords, FindHerAsSheWasWhenTheGameEndedBeforeSheHadAName) {
    const std::string saves = std::filesystem::temp_directory_path() / ("FirstLook" + std::to_string(getpid()));
    std::filesystem::create_directories(saves);
    auto hair = [] { return Profile<CharacterCustomizationProfile>()->QueryUseItemByCategory("hair")->Id; };
    int chosen = 0;
    for (bool isBack : {false, true}) {
        Beginner player(saves);
        if (isBack) EXPECT_EQ(hair(), chosen);
        ASSERT_TRUE(player.Start());
        if (isBack) break;
        const int before = hair();
        ASSERT_TRUE(player.GoOn([&] { return !player.Steps.empty(); }));
        player.Pass(2);
        player.Tap(player.Find("DressUpWindow", "CompDressUp/SkinList").As<UIList>()->ItemAt(2));
        player.Pass(1);
        player.TouchIn("DressUpWindow", "BtnContinue");
        player.Pass(1);
        chosen = hair();
        EXPECT_NE(chosen, before);
    }
    std::filesystem::remove_all(saves);
}

TEST(FirstWords, HideNothingThatTheyAreAbout) {
    for (Language language : {Language::ChineseSimplified, Language::German, Language::English}) {
        Beginner player;
        player.Phone.Language = language;
        ASSERT_TRUE(player.Start());
        ASSERT_TRUE(player.GoOn([&] { return player.Asks() == Lessons::FirstLook; }));
        auto place = [](const char* window, const char* path) {
            Handle<UIObject> part = Windows().FindUIView(window)->Content()->Need(path);
            return part->ToRoot(Rect{0, 0, part->Width(), part->Height()});
        };
        Rect words = place("GuideView", "DialogueComp/Bubble");
        EXPECT_FALSE(words.Overlaps(place("DressUpWindow", "CompDressUp/SkinList"))) << EnumName(language);
        EXPECT_GE(words.Y, 0);
    }
}

TEST_F(FirstLook, IsOverWithTheFirstTouchOfTheButtonThatSaysSo) {
    ASSERT_TRUE(Start());
    for (int i = 0; i < 600 && Asks() != Lessons::FirstLook; ++i) Frame::Step(Step);
    ASSERT_EQ(Asks(), Lessons::FirstLook);
    Tap(Windows().FindUIView("DressUpWindow")->Content()->Need("BtnContinue"));
    Wait("ModifyNameWindow");
    EXPECT_TRUE(Windows().IsShowingWindow("ModifyNameWindow"));
}

TEST_F(FirstLook, TakesTheNameThatIsTypedWhileTheLessonStillAsksForIt) {
    Phone.PlatformName = "Linux";
    ASSERT_TRUE(Start());
    for (int i = 0; i < 600 && Asks() != Lessons::FirstLook; ++i) Frame::Step(Step);
    Tap(Windows().FindUIView("DressUpWindow")->Content()->Need("BtnContinue"));
    for (int i = 0; i < 600 && !Windows().IsShowingWindow("ModifyNameWindow"); ++i) Frame::Step(Step);
    Pass(0.5);
    ASSERT_TRUE(Guides().IsInGuide());
    RawInput::OfFrame().Keys = {{Key::Text, "Ann"}};
    Frame::Step(Step);
    RawInput::OfFrame().Clear();
    EXPECT_EQ(Windows().FindUIView("ModifyNameWindow")->Content()->Need("CompModifyName/InputTextName")->Text(), "Ann");
}

TEST_F(FirstLook, NeedsNothingButTheBackKey) {
    ASSERT_TRUE(Start());
    for (int i = 0; i < 60 && !Windows().IsShowingWindow("ModifyNameWindow"); ++i) {
        PressBack();
        RunningGame::Tap(Vec2{40, 40});
        Pass(0.5);
    }
    EXPECT_TRUE(Windows().IsShowingWindow("ModifyNameWindow"));
    EXPECT_TRUE(GoOn([] { return Scene::Active().Name() == "GameScene"; }));
}

TEST_F(FirstLook, IsNothingForThoseWhoHavePlayed) {
    Profile<RestaurantProfile>()->LevelId = 21001003;
    Guides().Reset();
    ASSERT_TRUE(Start());
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
}

}  // namespace
}  // namespace Game
