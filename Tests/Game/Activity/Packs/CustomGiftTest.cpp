// Offers whose pictures come from afar.
#include <filesystem>

#include "Engine/Data/Json.h"
#include "Engine/Data/Records.h"
#include "Engine/Graphics/Texture.h"
#include "Game/Activity/CustomGift/CustomGiftActivity.h"
#include "Game/Activity/CustomGift/CustomGiftShopWindow.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Restaurant/LevelOutcome.h"

namespace Game {
namespace {

class CustomGifts : public testing::Test, public GameWindows {
protected:
    // Picture and Gifts are initialised before this body runs, although they are declared further
    // down. The picture holds four bytes for each of its 4 by 4 pixels, and it is on the disk
    // before any offer names it.
    CustomGifts() {
        Phone.NetworkNow = NetworkKind::Local;
        Image picture{.Width = 4, .Height = 4};
        picture.Pixels.assign(4 * 4 * 4, 200);
        WriteFile(Picture, picture.EncodePng());
        Gifts.Init();
    }
    // As the makers would send it.
    void Send(const std::string& title, CustomGiftType type, const std::string& picture) {
        // Two clocks matter here: the offer as a whole ends in five hours, while Duration gives
        // 3600 seconds, which the last test sees running from the moment the shop is shown.
        const CustomGiftData gift{.Discount = 25,
                                  .Duration = 3600,
                                  .EndTime = TimeKit::GetServerTimeUtc().AddHours(5).ToText(),
                                  .ImgUrl = picture,
                                  .ProductId = "campaign_weekly",
                                  .Rewards = {{1100100, 30}},
                                  .Title = title,
                                  .Type = type};
        Gifts.TakeOver(Json::Parse("{\"flag\": 1, \"Gifts\": [" + ToJsonText(gift) + "]}"));
        // The picture is fetched while the game runs on, so each round gives it both real time and
        // a game step. After 100 rounds this gives up without a word: an offer that never becomes
        // available costs all of them, and the caller has to check whether it came.
        for (int i = 0; i < 100 && !Gifts.TryGetGiftData(title); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Pass(Step);
        }
    }
    // Only sets the result of the chosen level and asks. It doesn't count a win; TellWon does
    // that.
    static bool IsDueAfter(GameResult result) {
        ChosenLevel().GameResult = result;
        return CustomGiftManager::Instance().GiftAfterLevel() != nullptr;
    }

    const std::string Picture = Phone.TemporaryFolder + "/Sent.png";
    CustomGiftManager& Gifts = CustomGiftManager::Instance();
};

TEST_F(CustomGifts, OfTheWeekendComeEveryFourWinsUntilTheyAreBought) {
    Send("Nothing to see", CustomGiftType::WeekendGift, "file:///nowhere.png");
    EXPECT_FALSE(Gifts.TryGetGiftData(CustomGiftType::WeekendGift)) << "without its picture it isn't offered";
    Send("Picnic", CustomGiftType::WeekendGift, "file://" + Picture);
    ASSERT_TRUE(Gifts.TryGetGiftData("Picnic"));
    EXPECT_FALSE(IsDueAfter(GameResult::Failed));
    auto level = std::make_shared<LevelInfo>();
    level->SetLevelId(21001001);
    // The question comes before the win is counted, so it is due at 0, 4 and 8 wins and at none
    // between. Asking after TellWon would shift the whole row by one.
    for (int wins = 0; wins <= 8; ++wins) {
        EXPECT_EQ(IsDueAfter(GameResult::Win), wins % 4 == 0) << wins;
        TellWon(std::make_shared<LevelStatistics>(), level);
    }
    CustomGiftActivity entry(CustomGiftType::WeekendGift);
    EXPECT_TRUE(entry.CanDisplayMenu());
    Open<CustomGiftShopWindow>(Gifts.TryGetGiftData("Picnic"));
    Pass(1);
    Save("CustomGiftShopWindow");
    const int64_t before = Profile<CurrencyProfile>()->GetCurrencyNumById(1100100);
    TouchIn("CustomGiftShopWindow", "Root/ButtonBuy");
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    Pass(1);
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(1100100), before + 30);
    EXPECT_FALSE(entry.CanDisplayMenu());
    // The same title comes again after the purchase, and must stay away although its picture can
    // be fetched.
    Send("Picnic", CustomGiftType::WeekendGift, "file://" + Picture);
    EXPECT_FALSE(Gifts.TryGetGiftData("Picnic")) << "bought is bought, also after a new start";
}

TEST_F(CustomGifts, OfTheOtherKindWaitInTheMenuOnceShown) {
    Send("../../Soup", CustomGiftType::OneOffGift, "file://" + Picture);
    auto gift = Gifts.TryGetGiftData("../../Soup");
    ASSERT_TRUE(gift);
    // The title has path parts in it, yet the picture must lie directly in the persistent folder.
    EXPECT_EQ(std::filesystem::path(gift->ImagePath()).parent_path(), Phone.PersistentFolder);
    // This kind goes the other way round from the weekend one: a win doesn't bring it, leaving or
    // failing the level does.
    EXPECT_FALSE(IsDueAfter(GameResult::Win));
    EXPECT_TRUE(IsDueAfter(GameResult::Exit));
    EXPECT_FALSE(gift->CheckIconActive());
    // Showing the shop starts the hour. While it runs the offer waits behind its icon and doesn't
    // come up by itself.
    Gifts.CustomGiftShopOpen(gift->Title);
    EXPECT_FALSE(IsDueAfter(GameResult::Failed));
    EXPECT_TRUE(gift->CheckIconActive());
    // One second past the 3600. The icon goes, but the offer as a whole has almost four hours
    // left, so it may come up again.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(3601));
    EXPECT_TRUE(IsDueAfter(GameResult::Failed));
    EXPECT_FALSE(gift->CheckIconActive());
    // Now the end of the whole offer has passed too, and nothing brings it back.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(5));
    EXPECT_FALSE(IsDueAfter(GameResult::Failed));
}

}  // namespace
}  // namespace Game
