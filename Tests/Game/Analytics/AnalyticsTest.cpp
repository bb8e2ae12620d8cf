// What the services hear, read from the file that developers read.
#include "Engine/Data/Files.h"
#include "Engine/Data/Format.h"
#include "Engine/Platform/Device.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Ads/AdsMessages.h"
#include "Game/Analytics/AnalyticsEvents.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Analytics/AnalyticsTracking.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Store/Purchases.h"
#include "Game/Store/StoreClient.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Directs the events to a file of the test's own, removed before and after, so that a test doesn't
// read lines left by another. The tests log something and then compare what Heard() returns.
class Analytics : public testing::Test, public GameWindows {
protected:
    Analytics() {
        std::remove(File.c_str());
        Settings::Set("AnalyticsFile", File);
    }
    ~Analytics() override {
        Settings::Forget("AnalyticsFile");
        std::remove(File.c_str());
    }
    // The installer has to be set before Initialize, which chooses the services by it and by the
    // country. Reading once at the end swallows the opening lines, so a test's next Heard() begins
    // with its own events.
    void Start(const char* installer, const char* country) {
        Device::Current().InstallerName = installer;
        AnalyticsTracking::Instance().Initialize("player", country);
        Heard();  // what is known of the player from the start
    }
    // The lines since the last call, without their times.
    std::string Heard() {
        std::string lines;
        const std::string all = ReadFile(File).value_or("");
        for (size_t at = _read; at < all.size();) {
            const size_t end = all.find('\n', at);
            // The first 9 characters of a line are the time and its separator. The length keeps
            // the line break: with five characters of text the break is at at + 14, and 14 - 8
            // gives 6, the text and its break.
            lines += all.substr(at + 9, end - at - 8);
            at = end + 1;
        }
        // Moves on to the end even if nothing was new, so that no line is returned twice.
        _read = all.size();
        return lines;
    }
    // Initialised before the constructor's body runs, which already needs it to remove an old
    // file.
    const std::string File = Device::Current().TemporaryFolder + "/events.txt";

private:
    size_t _read = 0;
};

TEST_F(Analytics, EachServiceHearsItsOwnNames) {
    // Nothing is written for an event that comes before Initialize.
    AnalyticsTracking::Instance().LogEvent(EventSceneEntered{"TooEarly"});
    EXPECT_EQ(Heard(), "");
    Start("com.android.vending", "US");
    // One message makes four lines: the same event for three services, with names beginning in
    // lower case for UGS, and then an event for Adjust alone that has the kind of advert in its
    // name.
    Messages().DispatchMessage(MessageKey::Ads_AdsCompleted, AdType::RewardedVideo,
                               AdPlacement::RewardedVideoMoreHearts);
    EXPECT_EQ(Heard(),
              "Adjust AdCompleted {\"AdType\":\"RewardedVideo\",\"AdPlacement\":\"RewardedVideoMoreHearts\","
              "\"ClientVersion\":\"1.0.0\"}\n"
              "Firebase AdCompleted {\"AdType\":\"RewardedVideo\",\"AdPlacement\":\"RewardedVideoMoreHearts\","
              "\"ClientVersion\":\"1.0.0\"}\n"
              "UGS adCompleted {\"adType\":\"RewardedVideo\",\"adPlacement\":\"RewardedVideoMoreHearts\","
              "\"clientVersion\":\"1.0.0\"}\n"
              "Adjust AdRewardedVideoCompleted {\"AdPlacement\":\"RewardedVideoMoreHearts\","
              "\"ClientVersion\":\"1.0.0\"}\n");
    // This event has no line for UGS, and Adjust knows it by a different name from Firebase.
    AnalyticsTracking::Instance().LogEvent(EventLevel20Completed());
    EXPECT_EQ(Heard(),
              "Adjust Level20CompletedEventToken {\"ClientVersion\":\"1.0.0\"}\n"
              "Firebase Level20Completed {\"ClientVersion\":\"1.0.0\"}\n");
}

TEST_F(Analytics, TheStoreAndTheCountryDecideWhoHears) {
    struct {
        const char *Installer, *Country, *Hear;
    } cases[] = {{"com.android.vending", "US", "Adjust Firebase UGS "},
                 {"com.android.vending", "us", "Adjust Firebase "},
                 {"com.android.vending", "DE", "Adjust Firebase "},
                 {"com.amazon.venezia", "US", "Adjust Firebase "},
                 {"", "US", "Adjust Firebase "},
                 {"com.huawei.appmarket", "US", ""}};
    for (const auto& [installer, country, hear] : cases) {
        Device::Current().InstallerName = installer;
        // An object of its own for each case, so that the services chosen for the case before
        // don't hear this one's event.
        AnalyticsTracking tracking;
        tracking.Initialize("player", country);
        Heard();
        tracking.LogEvent(EventFirstPurchase{"gems"});
        std::string heard;
        const std::string lines = Heard();
        // Takes the first word of each line with its space, then cuts the line off after its
        // break. A service that wrote two lines would be named twice and fail the comparison.
        for (std::string_view rest = lines; !rest.empty(); rest.remove_prefix(rest.find('\n') + 1))
            heard += rest.substr(0, rest.find(' ') + 1);
        EXPECT_EQ(heard, hear) << installer << " " << country;
    }
}

TEST_F(Analytics, AReceiptIsForNobody) {
    Start("com.android.vending", "US");
    AnalyticsTracking::Instance().LogEvent(EventTransaction{"Test", "t1", "gems", 1.99, "EUR", "receipt", "signed", 7});
    const std::string heard = Heard();
    EXPECT_EQ(heard.find("receipt"), std::string::npos);
    EXPECT_EQ(heard.find("signed"), std::string::npos);
    // The closing brace is part of the search, so Adjust gets these three values and nothing more,
    // not even the client version.
    EXPECT_NE(
        heard.find("Adjust TransactionEventToken {\"TransactionId\":\"t1\",\"Revenue\":1.99,\"Currency\":\"EUR\"}"),
        std::string::npos)
        << heard;
    EXPECT_EQ(heard.find("UGS"), std::string::npos);
}

// Takes money for what the game can't hand over yet.
class PatientStore : public StoreClient {
public:
    bool IsReady() const override { return true; }
    std::string PriceText(const std::string&) const override { return "$2"; }
    double Price(const std::string&) const override { return 2; }
    Task<bool> Buy(std::string productId) override {
        // The number is the count before the purchase is added, so the first is t0 and the second
        // t1.
        _paid.push_back({"t" + std::to_string(_paid.size()), productId});
        co_return true;
    }
    // As Finish does nothing, purchases stay in this list for good. On the second purchase both t0
    // and t1 are in it.
    std::vector<StorePurchase> Unfinished() const override { return _paid; }
    void Finish(const std::string&) override {}

private:
    std::vector<StorePurchase> _paid;
};

TEST_F(Analytics, APurchaseThatStillWaitsIsNotReportedWithTheNext) {
    Start("com.android.vending", "US");
    Purchases::UseStore(std::make_shared<PatientStore>());
    for (const char* transaction : {"t0", "t1"}) {
        Task<Purchases::Outcome> buying = Purchases::Buy("unknown.to.the.game");
        Pass(0.1);
        EXPECT_TRUE(buying.IsDone());
        const std::string heard = Heard();
        EXPECT_NE(heard.find(Format("\"TransactionId\":\"{0}\"", transaction)), std::string::npos) << heard;
        // If the first and the last place found are the same, there is no second one. In the
        // second round t0 is still unfinished, and reporting it again would make the two differ.
        EXPECT_EQ(heard.find("Adjust TransactionEventToken"), heard.rfind("Adjust TransactionEventToken")) << heard;
    }
    // The store is shared by the whole program, so later tests must not find this one.
    Purchases::UseStore(nullptr);
}

TEST_F(Analytics, AWatchedAdvertIsPaidOnce) {
    ReportAdRevenue({"Test", "Marlo", "Card", "RewardedVideo", "Hearts", 0.5});
    const std::string heard = Heard();
    // Counts line breaks, and so lines: one report makes three, and a repeated report would make
    // more.
    EXPECT_EQ(std::ranges::count(heard, '\n'), 3) << heard;
    // The caller names no currency; USD is added on the way.
    EXPECT_NE(heard.find("Adjust AdRevenue {\"Source\":\"Test\",\"Revenue\":0.5,\"Currency\":\"USD\""),
              std::string::npos)
        << heard;
}

TEST(AcquisitionChannel, IsWhatStandsBeforeTheSecondUnderscore) {
    // With fewer than two underscores the whole name is the channel, and an empty name counts as
    // Organic.
    for (auto [campaign, channel] : {std::pair{"", "Organic"},
                                     {"Spring", "Spring"},
                                     {"Spring_Video", "Spring_Video"},
                                     {"Spring_Video_2", "Spring_Video"}})
        EXPECT_EQ(AnalyticsServiceAdjust::GetAttributionChannelFromCampaignName(campaign), channel);
}

}  // namespace
}  // namespace Game
