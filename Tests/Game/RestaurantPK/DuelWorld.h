// A cook who may duel: ten levels won, a season that runs, and the tables of the duel.
#pragma once

#include "Game/Backend/BackendSession.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {

class DuelWorld : public EconomyWorld {
protected:
    DuelWorld() {
        Use<LevelConfig>(R"(
            21001001 CityId=34001 Region=1 RegionLvl=1 CityLvl=1 TotalLvl=1
            21001002 CityId=34001 Region=1 RegionLvl=2 CityLvl=2 TotalLvl=2
            21002001 CityId=34001 Region=2 RegionLvl=1 CityLvl=3 TotalLvl=3)");
        Use<RestaurantPKCustomizeConfig>(R"(
MaxFreeMatchmakingCount 5
PayMatchmakingConsume 4
ScoreFactor
    1000 32
    2000 16
RankRewardEntries
    1 1 1700159 4
    2 0 1700159 1)");
        Use<RestaurantPKSkillConfig>(R"(
            1001 SkillType=Cuttlefish RandomWeight=1
            1002 SkillType=Tornado RandomWeight=3
            1003 SkillType=Demon RandomWeight=90 Flag=-1
            1004 SkillType=BlackHole)");
        Profile<RestaurantProfile>()->LevelId = 21001002;
        BackendSession::Instance().PlayerId = "ann";
        Announce(7);
    }

    void Announce(int id, EventStatus status = EventStatus::ACTIVE, double daysLeft = 5) {
        const int64_t now = TimeKit::GetServerUnixTime();
        InGameEvent event{.ActivityName = "cooking_pvp",
                          .EventId = id,
                          .StartTime = now - 86400,
                          .EndTime = now + static_cast<int64_t>(daysLeft * 86400),
                          .Config = Json::Parse(R"({"requirement":2})"),
                          .Data = Json::Parse(ToJsonText(GeneralEventData{status}))};
        Season()->OnServerDataFetched(&event);
    }
    static Handle<RestaurantPKProfile> Season() { return Profile<RestaurantPKProfile>(); }
};

}  // namespace Game
