// The offers that the game asks for when the player has lost, or wins and wins.
#include "Game/Server/DataModels/Campaign.h"

#include "Game/Activity/FailGift/FailGiftProfile.h"
#include "Game/Activity/FailGift/FailGiftWindow.h"
#include "Game/Activity/_30SecondGift/ThirtySecondsSpecialOfferActivity.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Store/Purchases.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

class Campaigns : public OnlineTest {};

// Each turn asks the server for one pack by name and checks the answer against the game's own
// store list, which is why a GameWindows is needed beside the server.
TEST_F(Campaigns, SellWhatTheStoreHas) {
    GameWindows game;  // the store's list
    const std::string player = LogIn("Ann's phone").PlayerId;
    for (const char* name : {"cheer_up_special_offer", ThirtySecondsSpecialOfferActivity::Name}) {
        // Built anew in each turn, because the refusal check at the end of the turn overwrites
        // CampaignName.
        GetCampaignProductRequest request = As<GetCampaignProductRequest>(player);
        request.CampaignName = name;
        auto pack = Ask(ServerHttpApi::GetCampaignProduct, request);
        ASSERT_TRUE(pack) << name;
        // The price comes from the game and the product from the server, so a price above 0 shows
        // that the two agree on the product.
        EXPECT_GT(Purchases::Price(pack->ProductId), 0) << name;
        EXPECT_GE(pack->Rewards.size(), 2u);
        // Nothing but the name differs from the request that was just answered, so a refusal can
        // only be due to the name.
        request.CampaignName = "nobody's";
        EXPECT_FALSE(Ask(ServerHttpApi::GetCampaignProduct, request));
    }
}

// With the game: only whoever has lost is consoled, and once.
TEST(Consolation, ComesOnceAfterALostLevel) {
    Server online;
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    Task<> login = UserLogin::Instance()->Login();
    WaitUntil([&] { return login.IsDone(); });
    PersistentObjectLocator::Get<GameConfig>().SetTable(
        AuthoredTables::FromText<SystemUnlockConfig>("402014 Level=-1"));
    auto gift = Profile<FailGiftProfile>();
    // The level counts as lost before the server is asked, so the refusal below can't come from
    // the result.
    ChosenLevel().GameResult = GameResult::Failed;
    EXPECT_FALSE(gift->CanAutoOpenWindow()) << "the server hasn't said what is in it";
    Task<> asking = gift->CheckRewardFormRemote();
    WaitUntil([&] { return asking.IsDone(); });
    // Failed stands last, so the level is still a lost one when the window opens below.
    for (auto [result, isDue] :
         {std::pair{GameResult::Win, false}, {GameResult::Exit, false}, {GameResult::Failed, true}}) {
        ChosenLevel().GameResult = result;
        EXPECT_EQ(gift->CanAutoOpenWindow(), isDue) << EnumName(result);
    }
    auto window = game.Open<FailGiftWindow>();
    game.Pass(1);
    game.Save("FailGiftWindow");
    EXPECT_EQ(window->Content()->Need("RootNode/GemRewardCount")->Text(), "x100");
    // The result is still Failed here and the same check passed a moment ago; having shown the
    // window is what makes the difference.
    EXPECT_FALSE(gift->CanAutoOpenWindow());
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace GameServer
