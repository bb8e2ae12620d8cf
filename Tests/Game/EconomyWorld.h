// A save store with a few items in the shop's shelves, for tests of what the player owns.
#pragma once

#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// The tables hold a few rows of each kind, enough to follow a reward from its bundle or fragment
// to the balance or count it ends up in. A derived test may put its own table over one of them,
// but has to do so again after Restart, which loads these afresh.
class EconomyWorld : public SaveWorld {
protected:
    // Names for ids from the tables in Restart. HalfHour and FullHour both lend the Chocolate, for
    // a DurationTime of 30 and 60, and ChocolatePiece is the fragment that belongs to it.
    static constexpr int Gem = 1100100, CityCoin = 1100301, Chocolate = 12010011, Herbs = 12020031, Heart = 12040146,
                         HalfHour = 12040401, FullHour = 12040402, ChocolatePiece = 18010011;

    EconomyWorld() {
        // A fixed moment, so that results don't depend on the day of the run. It is set here and
        // not in Restart, so time that has passed in a test is still past after a new start.
        TimeKit::SetServerTimeUtc(DateTime(2026, 3, 2, 12));
        Restart();
    }

    // As after a new start of the program.
    void Restart() {
        // Begin comes first and Store().Initialize last, when the tables have been loaded.
        Begin();
        Use<CurrencyConfig>(R"(
            1100100 Type=Gem
            1100300 Type=CityCoin
            1100301 Type=CityCoin
            1100603 Type=ChallengeCoin
            1100601 Type=ChallengeCoin
            1101400
            1101800)");
        Use<CityConfig>("34001 CityCoinId=1100301");
        // 12020033 carries Flag=-1, unlike the two lower levels of the same tool, so there is an
        // item to test such rows with.
        Use<ConsumablesConfig>(R"(
            12010011 Effect=RecoverCustomer Type=ShortcutTool Lv=1
            12020031 Effect=OrganicFood Type=RestaurantTool Lv=1
            12020032 Effect=OrganicFood Type=RestaurantTool Lv=2
            12020033 Effect=OrganicFood Type=RestaurantTool Lv=3 Flag=-1
            12030111 Effect=AddTime EffectParam=15 Type=OneMoreChance Lv=1
            12040141 Effect=InfiniteEnergy Type=TimeEffect DurationTime=60
            12040146 Effect=InfiniteEnergy
            12040401 Effect=TimeLimitProp Type=TimeEffect EffectParam=12010011 DurationTime=30
            12040402 Effect=TimeLimitProp Type=TimeEffect EffectParam=12010011 DurationTime=60
            12060161 Effect=PetFragment EffectParam=1
            12060171 Effect=RandomPropFragment)");
        Use<PetConfig>(R"(
            26001001 UpgradeConsume=1,2
            26001002 UpgradeConsume=5
            26001003 UpgradeConsume=50 Flag=-1)");
        // ConsumablesId names what the fragments make up, which for the rows with Type=Pet is a
        // pet from the table above. 18020033 and 18901003 lead to entries with Flag=-1.
        Use<FragmentConfig>(R"(
            18010011 ConsumablesId=12010011 CanRandom=1
            18020031 ConsumablesId=12020031 CanRandom=1
            18020033 ConsumablesId=12020033 CanRandom=1
            18901001 ConsumablesId=26001001 Type=Pet Quality=1 CurrencyType=1100300 Exchange=2.5
            18901002 ConsumablesId=26001002 Type=Pet Quality=1 CurrencyType=1100300 Exchange=2.5
            18901003 ConsumablesId=26001003 Type=Pet Quality=1 CurrencyType=1100300 Exchange=2.5)");
        // One bundle with two kinds of content: 20 gems for the balance and one chocolate for the
        // bag.
        Use<RewardBundleConfig>("1700159 BundledRewards=1100100:20,12010011:1");
        Store().Initialize();
    }

    // Moves the server's clock from where it stands, so several calls add up. No frame runs here;
    // a test that needs one has to step it.
    void PassTime(double seconds) { TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(seconds)); }

    int64_t Balance(int currencyId) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currencyId); }
    int Held(int consumableId) { return Profile<ConsumablesProfile>()->GetCount(consumableId); }
};

}  // namespace Game
