// The guild's rules: what it costs and brings, and what a badge can be made of.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct GuildShape {  // of a badge's frame
    int Id = 0;
    int Order = 0;  // where the editor shows it
    RECORD(GuildShape, Id, Order)
};

struct GuildLogo {
    int Id = 0;
    int Order = 0;
    bool CanChangeColor = false;
    RECORD(GuildLogo, Id, Order, CanChangeColor)
};

class GuildConfig : public DataCollection<DataEntry> {
public:
    static constexpr int WeeklyShopGroup = 5, MonthlyShopGroup = 4;  // of ExchangeShopConfig

    int GuildCreateSpend = 0;  // gems

    // A donation, the guild coins and the guild's experience that it brings, and how many a day allows.
    int DonateCostByGem = 0;
    int DonateCostByGold = 0;   // coins of the current city
    int DonateCostByProps = 0;  // boosters of one kind; their rows say what they bring
    int DonateGetCoinByGem = 0;
    int DonateGetCoinByGold = 0;
    int DonateGetExpByGem = 0;
    int DonateGetExpByGold = 0;
    int DonateLimitByGem = 0;
    int DonateLimitByGold = 0;
    int DonateLimitByProps = 0;

    int CheckInCostByGem = 0;  // of the dearest way to check in
    int HelpGetCoin = 0;       // guild coins for a heart that the player gives

    int ChatTimelineInterval = 0;   // seconds without a message after which the chat shows the time
    int HeartRequestCD = 0;         // hours from one request for hearts to the next
    std::vector<int> TaskUnlockLv;  // the guild's level that opens each place in the list of tasks

    std::vector<std::string> GuildNameFirst, GuildNameSecond;  // what a name by chance is made of
    std::vector<Color> BadgeColors;                            // a badge names its colours by their places here
    std::vector<GuildShape> GuildShapes;
    std::vector<GuildLogo> GuildLogos;

    bool CheckLogoImageHasColor(int id) const;
    // The id, or the first one's when there is no such thing any more.
    int CheckLogoValidity(int logoId) const;
    int CheckShapeValidity(int shapeId) const;
    int GetRandomLogo() const;
    int GetRandomShape() const;
    Color GetLogoColorByIndex(int index) const;  // black where there is none

    std::string IdPrefix() const override { return ClassName(); }
    void Check(TableCheck& check) const override;

    CLASS(GuildConfig, DataCollection<DataEntry>, GuildCreateSpend, DonateCostByGem, DonateCostByGold,
          DonateCostByProps, DonateGetCoinByGem, DonateGetCoinByGold, DonateGetExpByGem, DonateGetExpByGold,
          DonateLimitByGem, DonateLimitByGold, DonateLimitByProps, CheckInCostByGem, HelpGetCoin, ChatTimelineInterval,
          HeartRequestCD, TaskUnlockLv, GuildNameFirst, GuildNameSecond, BadgeColors, GuildShapes, GuildLogos)
};

}  // namespace Game
