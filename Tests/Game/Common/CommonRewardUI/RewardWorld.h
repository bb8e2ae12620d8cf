// A player with empty pockets, and the windows that show what he gets.
#pragma once

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {

// Base of the reward tests. It replaces the game's tables by a few rows, and the derived tests
// take their expected numbers from these, so a changed row changes what they must expect.
class RewardWorld : public WindowWorld {
protected:
    // Each id names a row in the tables that the constructor sets up.
    static constexpr int Gem = 1100100, Star = 1100200, Coin = 1100301, Chocolate = 12010011, Cake = 12010021,
                         Hearts = 12040141, CakeHour = 12040401, Piece = 18010011;

    RewardWorld() {
        Start();
        Use<CurrencyConfig>(R"(
            1100100 Type=Gem IsHaveHUD=yes Sort=1
            1100200 Type=DecorateCoin IsHaveHUD=yes Sort=3
            1100300 Type=CityCoin IsHaveHUD=yes
            1100301 Type=CityCoin IsHaveHUD=yes Sort=2)");
        Use<CityConfig>("34001 CityCoinId=1100301");
        // DurationTime counts minutes for one piece, so two Hearts give 60 minutes, shown as "1h".
        // EffectParam of CakeHour is the id of Cake, whose picture it borrows.
        Use<ConsumablesConfig>(R"(
            12010011 Effect=RecoverCustomer Type=ShortcutTool Lv=1
            12010021 Effect=RecoverAllCustomer Type=ShortcutTool Lv=1
            12040141 Effect=InfiniteEnergy Type=TimeEffect DurationTime=30
            12040401 Effect=TimeLimitProp Type=TimeEffect EffectParam=12010021 DurationTime=30)");
        // Twenty Pieces turn into one Chocolate.
        Use<FragmentConfig>("18010011 ConsumablesId=12010011 Quantity=20");
        Localization::LoadTexts("English", "TIME_TIPS_D \"{0}d\"\nTIME_TIPS_H \"{0}h\"\nTIME_TIPS_M \"{0}m\"");
        AddContent("CommonRewardWindowPackage");
    }
    void Own(int currency, int64_t amount) { Profile<CurrencyProfile>()->AddCurrencyNumById(currency, amount); }
    // Creates a part from a package, adds it to Root and places it. An address that yields no T
    // throws with the address in the message, so a test fails here and not later on an empty
    // handle.
    template <class T>
    Handle<T> Show(const std::string& url, Vec2 place = {500, 500}) {
        Handle<T> part = UIPackage::Create<T>(url);
        if (!part) throw std::runtime_error("There is no " + url);
        Root.Add(part);
        part->SetPosition(place);
        return part;
    }
};

}  // namespace Game
