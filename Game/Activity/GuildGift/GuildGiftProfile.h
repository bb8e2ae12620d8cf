// After a guild tournament each member can buy three packs for a day. What he buys brings his guild something too: the
// server tells the guild, whose members take their gifts from its chat.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

ENUM(CardColor, Blue, Purple, Golden)

struct GuildPack {
    CardColor Color;
    const char* Product;  // as the server knows it
    const char* ProductId;
    float Discount;
    int BuyersBundle, PartnersBundle;
};

class GuildGiftProfile : public Singleton<GuildGiftProfile>, public Object, public IActivity, public ISideMenuTime {
public:
    static constexpr const char* Name = "campaign_guild_gift";
    static constexpr int TotalPurchasableNumber = 3;
    static constexpr std::array<GuildPack, 3> Packs{{
        {CardColor::Blue, "GUILD_SALE_1", "guild_pack_5", 0.5f, 1700180, 1700183},
        {CardColor::Purple, "GUILD_SALE_2", "guild_pack_13", 0.55f, 1700181, 1700184},
        {CardColor::Golden, "GUILD_SALE_3", "guild_pack_20", 0.6f, 1700182, 1700185},
    }};

    void TryStartNewActivity();  // the tournament's prize has been taken
    void TryOpenWindow();        // right after that
    void SetOpened() { _haveOpened = true; }
    static void TellMenus();

    std::vector<int> PurchasableNumbers() const;  // left of each pack
    void SetPurchasableNumber(int rank, int purchasableNumber);
    std::vector<Reward> GetPartnerRewardsByRank(std::string_view product) const;

    // The guild hears of each purchase, even if the network fails at first.
    void Report(const std::string& product);
    Task<> SendReports();

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override;
    std::string GetActivityName() const override { return Name; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_Guild"}; }
    DateTime StartDateTime() const override;
    DateTime EndDateTime() const override { return StartDateTime().AddDays(1); }

private:
    bool _haveOpened = false, _haveClaimedTournamentReward = false;  // in this run
    bool _isReporting = false;
};

}  // namespace Game
