/*
 * Checks a travelling merchant from two sides: the calendar that says when he is there, and his
 * figure in the running town. Both tests start by putting a one-row activity table in place
 * through Comes, because his hours are read from it. The first then asks the profile about chosen
 * moments and needs no town. The second brings up the town, follows him from spot to spot, buys
 * from him and waits for his return; its steps build on each other, so their order matters.
 */
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Camera.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantProfile.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantRole.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Restaurant/Model/Places.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

class Merchant : public testing::Test, public TownWithDisplay {
protected:
    Merchant() { Phone.NetworkNow = NetworkKind::Local; }

    // Replaces the whole activity table by this one row, so a later call puts new hours in place
    // of the earlier ones.
    static void Comes(const std::string& hours) {
        PersistentObjectLocator::Get<GameConfig>().SetTable(
            AuthoredTables::FromText<ActivityConfig>("1 campaign_mystery_merchant " + hours));
    }
    // Gives null both when no spot is active and when the active spot has no merchant among its
    // children; the caller has to check.
    static Handle<MysteryMerchantRole> InTown() {
        Handle<SceneObject> spots = SceneObject::FindActive("MysteryMerchantPosNode");
        return spots ? spots->GetInChildren<MysteryMerchantRole>(true) : nullptr;
    }
};

TEST_F(Merchant, IsThereInHisHours) {
    struct Case {
        const char* Hours;
        DateTime Now;
        double MinutesLeft;  // -1: he isn't there
    };
    const DateTime monday(2026, 3, 2), tuesday(2026, 3, 3), friday(2026, 3, 6), sunday(2026, 3, 8);
    // Friday 20:00 plus 48 hours ends on Sunday at 20:00. The last minute still belongs to him: 0
    // minutes left means he is there, one minute later he is gone. Days 0 and 7 both mean Sunday,
    // and twelve hours from Sunday 20:00 run over the end of the week to Monday 08:00. In the last
    // row he stays until 22:00, which is 7 hours and 23 minutes after 14:37.
    const Case cases[] = {
        {"StartDate=5 StartTime=20 TimeLength=48", friday.AddHours(19.9), -1},
        {"StartDate=5 StartTime=20 TimeLength=48", friday.AddHours(20), 48 * 60},
        {"StartDate=5 StartTime=20 TimeLength=48", sunday.AddHours(20), 0},
        {"StartDate=5 StartTime=20 TimeLength=48", sunday.AddHours(20).AddMinutes(1), -1},
        {"StartDate=7 StartTime=20 TimeLength=12", sunday.AddHours(19).AddMinutes(59), -1},
        {"StartDate=0 StartTime=20 TimeLength=12", sunday.AddHours(21), 11 * 60},
        {"StartDate=7 StartTime=20 TimeLength=12", monday.AddHours(8), 0},
        {"StartDate=7 StartTime=20 TimeLength=12", monday.AddHours(8).AddMinutes(1), -1},
        {"StartDate=2 StartTime=10 TimeLength=12", tuesday.AddHours(14).AddMinutes(37), 7 * 60 + 23},
    };
    for (const auto& [hours, now, minutesLeft] : cases) {
        Comes(hours);
        // The end is empty while he is away. The difference of two moments is in seconds, so it is
        // divided by 60 to compare with the minutes in the table.
        auto end = MysteryMerchantProfile::Instance().EndDateTime(now);
        EXPECT_DOUBLE_EQ(end ? (*end - now) / 60 : -1, minutesLeft) << hours << " at " << now.ToText();
    }
    // What he sells changes by the week, and Monday the 2nd and Sunday the 8th fall into the same
    // one.
    EXPECT_NE(MysteryMerchantProfile::Thing(monday), MysteryMerchantProfile::Thing(monday.AddDays(7)));
    EXPECT_EQ(MysteryMerchantProfile::Thing(monday), MysteryMerchantProfile::Thing(sunday));
}

TEST_F(Merchant, WalksThroughTheTownAndGoesForAWhileWhenHeHasSold) {
    // All seven days around the clock, so the test doesn't depend on the moment at which it runs.
    Comes("StartDate=1,2,3,4,5,6,7 StartTime=0 TimeLength=24");
    Win(21002006, 1);
    Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    EXPECT_TRUE(MysteryMerchantProfile::Instance().CanAutoOpenWindow());
    Come();
    Handle<MysteryMerchantRole> merchant = InTown();
    ASSERT_TRUE(merchant);
    std::set<std::string> spots;
    std::string last;
    for (int i = 0; i < 4; ++i) {
        // The exchange hands back the former spot while it stores the present one, so each round
        // compares two neighbouring stays. The first round compares with an empty name.
        EXPECT_NE(std::exchange(last, merchant->Spot()->Name()), merchant->Spot()->Name());
        spots.insert(last);
        Pass(MysteryMerchantRole::StaySeconds);
    }
    EXPECT_GT(spots.size(), 1u);

    TouchIn("MysteryMerchantPreviewWindow", "RootNode/BtnOk");
    EXPECT_FALSE(MysteryMerchantProfile::Instance().CanAutoOpenWindow());
    for (int i = 0; i < 16; ++i) {  // praise comes first
        Pass(0.5);
        if (Windows().GetTopWindow() != Display) PressBack();
    }
    const Vec2 sand = Phone.ScreenSize * Vec2{0.3f, 0.75f};  // with no house behind him
    // The spot he stands at is moved, so that the place to tap is known in screen coordinates.
    merchant->Spot()->SetPosition(Vec3(Camera::Main()->ToWorld(sand)));
    Photograph("Merchant");
    // One finger goes down, the merchant is tapped while it is still held, and only then does it
    // go up. Each phase is put in for a single frame and cleared before the tap.
    for (TouchPhase phase : {TouchPhase::Down, TouchPhase::Up}) {
        RawInput::OfFrame().Touches = {{.Id = 7, .Phase = phase, .Position = {1900, 1450}}};  // on the lawn
        Frame::Step(Step);
        RawInput::OfFrame().Clear();
        if (phase == TouchPhase::Down) Tap(sand - Vec2{0, 40});
    }
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow("MysteryMerchantWindow")) << "with another finger on the glass";
    Tap(sand - Vec2{0, 40});
    Pass(1);
    ASSERT_TRUE(Windows().IsShowingWindow("MysteryMerchantWindow"));
    Save("MysteryMerchantWindow");
    TouchIn("MysteryMerchantWindow", "RootNode/BtnBuy");
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_FALSE(merchant->GetObject().IsActive());
    // Brackets his absence: five seconds short of StaySeconds he is still away, five seconds past
    // it he is back.
    Pass(MysteryMerchantRole::StaySeconds - 5);
    EXPECT_FALSE(merchant->GetObject().IsActive());
    Pass(10);
    EXPECT_TRUE(merchant->GetObject().IsActive());
}

}  // namespace
}  // namespace Game
