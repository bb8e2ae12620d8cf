/*
 * Takes one special offer through its whole life: unknown, announced, bought, announced again,
 * replaced and run out. Each activity object is built from the same name, so a later one starts
 * from what an earlier one stored, and that is how a restart is tested. Run() makes the
 * announcements, and its event id decides whether an offer counts as new.
 */
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Offers : public EconomyWorld {
protected:
    Offers() { Use<ActivityConfig>("410901 campaign_soup DeadTime=60"); }
    static InGameEvent Run(int id, const std::string& config = R"({"productId":"soup","discount":0.5})") {
        // The start lies a minute back so the offer runs at once; the end is 7200 seconds ahead,
        // which is why 7201 passed seconds are enough to close it.
        const int64_t now = TimeKit::GetServerUnixTime();
        return {.ActivityName = "campaign_soup",
                .EventId = id,
                .StartTime = now - 60,
                .EndTime = now + 7200,
                .Config = Json::Parse(config)};
    }
};

TEST_F(Offers, WhatWasBoughtStaysBoughtUntilAnotherOfferComes) {
    {
        SpecialOfferActivity offer("campaign_soup");
        EXPECT_TRUE(offer.NeedUpdateData());
        EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
        InGameEvent event = Run(1);
        offer.OnServerDataFetched(&event);
        EXPECT_FALSE(offer.NeedUpdateData());
        EXPECT_EQ(offer.GetStatus(), ActivityStatus::IsActive);
        EXPECT_EQ(offer.Config()->ProductId, "soup");
    }
    SpecialOfferActivity offer("campaign_soup");  // after a new start, without a server
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::IsActive);
    offer.OnConverted();
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);

    InGameEvent again = Run(1), damaged = Run(2, R"({"discount":"half"})"), next = Run(3);
    offer.OnServerDataFetched(&again);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
    // The damaged event has a new id, so an id stored before its config was read would put the
    // bought offer back on sale.
    EXPECT_ANY_THROW(offer.OnServerDataFetched(&damaged));
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable) << "it isn't sold twice";
    EXPECT_EQ(SpecialOfferActivity("campaign_soup").GetStatus(), ActivityStatus::Unavailable);
    offer.OnServerDataFetched(&next);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::IsActive);
    PassTime(7201);
    EXPECT_EQ(offer.GetStatus(), ActivityStatus::Unavailable);
}

}  // namespace
}  // namespace Game
