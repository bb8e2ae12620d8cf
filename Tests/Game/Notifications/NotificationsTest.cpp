/*
 * Checks which reminders the phone holds while the game is in the background, when they are due,
 * and that they are gone once it returns. Waiting() sends the pause message and collects the
 * texts; the tests then read the same list on the fake phone for the times. A test must therefore
 * call Waiting() before it looks at the reminders. A second pause replaces the list instead of
 * adding to it, which the parcel test relies on.
 */
#include "Game/Notifications/Notifications.h"

#include "Engine/Data/DateTime.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class LeftAlone : public testing::Test, public GameWindows {
protected:
    // The texts that wait, once the game has left the screen.
    static std::vector<std::string> Waiting() {
        Messages().DispatchMessage(MessageKey::Application_Pause, true);
        std::vector<std::string> texts;
        for (const Reminder& reminder : Phone().Reminders) texts.push_back(reminder.Body);
        return texts;
    }
    // The cast is to a reference, so it throws std::bad_cast if the current device is not the fake
    // one.
    static FakeDevice& Phone() { return dynamic_cast<FakeDevice&>(Device::Current()); }
};

TEST_F(LeftAlone, ThePhoneRemindsOfWhatIsGoingOn) {
    EXPECT_EQ(Waiting(),
              (std::vector<std::string>{"The soup asks after you. Come and taste it!",
                                        "Somebody hungry is at your door.", "Somebody hungry is at your door."}));
    const auto& reminders = Phone().Reminders;
    ASSERT_EQ(reminders.size(), 3u);
    EXPECT_DOUBLE_EQ(reminders[0].InSeconds, 2 * 86400.0);
    // The half second keeps a fraction lost in rounding from turning ten o'clock into 9:59:59.
    const DateTime morning = DateTime::LocalNow().AddSeconds(reminders[1].InSeconds + 0.5);
    EXPECT_EQ(morning.Hour(), 10);
    EXPECT_EQ(morning.Date(), DateTime::LocalNow().AddDays(1).Date());
    EXPECT_TRUE(reminders[1].IsDaily);

    Messages().DispatchMessage(MessageKey::Application_Pause, false);
    EXPECT_TRUE(Phone().Reminders.empty());
}

TEST_F(LeftAlone, TheNextParcelAndTheLastHeartAreToldOnce) {
    // A missing heart is what brings the reminder about hearts, the fourth text.
    EnergyManager::Instance().UseEnergy();
    auto restaurants = Profile<RestaurantProfile>();
    // Two parcels are under way, due in 900 and 300 seconds, yet one reminder is expected, for the
    // earlier. Once that one is sped up, the reminder moves to about 900. The tolerance of 2
    // covers the time the test itself takes.
    for (auto [device, seconds] : {std::pair{23000101, 900.0f}, {23000102, 300.0f}}) {
        auto part = restaurants->GetUpgradableEntryById(device);
        part->TryUpdateEntity(seconds);
    }
    const std::vector<std::string> texts = Waiting();
    ASSERT_EQ(texts.size(), 5u);
    EXPECT_EQ(texts[3], "All your hearts are back. Time to cook!");
    EXPECT_EQ(texts[4], "A parcel for your kitchen has arrived.");
    EXPECT_NEAR(Phone().Reminders[4].InSeconds, 300, 2);

    restaurants->GetUpgradableEntryById(23000102)->SpeedUpOverTime();  // that one waits to be unpacked
    ASSERT_EQ(Waiting().size(), 5u);
    EXPECT_NEAR(Phone().Reminders[4].InSeconds, 900, 2);
}

}  // namespace
}  // namespace Game
