// The player chooses his picture, and is shown each new one.
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Avatar/ChangeAvatarWindow.h"
#include "Game/Common/Avatar/NewAvatarWindow.h"
#include "Game/Common/SuitDisplayWindow/SuitDisplayWindow.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

constexpr int Burger = 38000001, Rosa = 38000011;

class AvatarWindows : public testing::Test, protected GameWindows {
protected:
    static int Avatar() { return Profile<PlayerProfile>()->AvatarId; }
    void Touch(const char* part) { TouchIn("ChangeAvatarWindow", std::string("CompChangeAvatar/") + part); }
    // The place is the index in the list, not an avatar's id. The pause lets the window take in
    // the choice before the next touch.
    void Choose(int place) {
        auto list = Find("ChangeAvatarWindow", "CompChangeAvatar/CompAvatarList/AvatarList").As<UIList>();
        Tap(list->ItemAt(place));
        Pass(0.3);
    }
};

TEST_F(AvatarWindows, AChoiceCountsOnceItIsConfirmed) {
    for (int id : {Burger, Rosa, 38000002, 38000012, 38000003, 38000013}) Profile<AvatarProfile>()->AddItem(id);
    Open<ChangeAvatarWindow>();
    Pass(0.5);
    Save("ChangeAvatar");
    // Chosen but closed without BtnOK, so the profile keeps its 0.
    Choose(1);
    Touch("BtnClose");
    EXPECT_EQ(Avatar(), 0);

    Open<ChangeAvatarWindow>();
    // The lock is no choice: it brings up a hint, which is closed before the next tap on the list.
    Choose(7);  // the lock
    Pass(0.5);
    Save("ChangeAvatarLocked");
    Touch("BtnCloseHint");
    // Place 2 is Rosa's; her id reaches the profile only through BtnOK.
    Choose(2);
    Touch("BtnOK");
    EXPECT_EQ(Avatar(), Rosa);
}

TEST_F(AvatarWindows, NewPicturesCameOneAfterTheOther) {
    // The pictures are shown in the order given, Rosa first.
    UIWindowHelper::OpenNewAvatarWindow({Rosa, Burger});
    Find("NewAvatarWindow", "CompNewAvatar/BtnOK");
    Pass(0.5);
    Save("NewAvatar");
    // BtnChange puts the picture on at once, without a further question, and the window stays open
    // for the next one.
    TouchIn("NewAvatarWindow", "CompNewAvatar/BtnChange");
    EXPECT_EQ(Avatar(), Rosa);
    // Goes on to the next picture, so the same BtnChange now stands for Burger.
    TouchIn("NewAvatarWindow", "CompNewAvatar/BtnOK");
    TouchIn("NewAvatarWindow", "CompNewAvatar/BtnChange");
    EXPECT_EQ(Avatar(), Burger);
    TouchIn("NewAvatarWindow", "CompNewAvatar/BtnClose");
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow("NewAvatarWindow"));
}

TEST_F(AvatarWindows, OutfitsAreShownOnHer) {
    // An id that is no outfit. It still gets a card, the fourth, but its graph stays empty.
    constexpr int NoClothes = 1;
    Open<SuitDisplayWindow>(SuitDisplayParamters{{13010104, 13010106, 13010202, NoClothes}});
    Pass(1);
    Save("Suits");
    auto cards = Find("SuitDisplayWindow", "ListSuit").As<UIList>();
    for (int i = 0; i < 4; ++i) {
        auto figure = cards->ItemAt(i).As<UIComponent>()->Need<UIGraph>("GraphExclusiveReward")->Content();
        // Cards 0 to 2 must hold a figure, card 3 none.
        EXPECT_EQ(static_cast<bool>(figure), i < 3) << "card " << i;
    }
}

}  // namespace
}  // namespace Game
