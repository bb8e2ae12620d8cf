// The work table with its real content, for a player who has won some levels and has some money.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItem.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

// Adds to the game's windows short ways to set up a player and to work the table by ids and paths.
// The setters write straight into the profile, so nothing is earned or paid on the way.
class UpgradeWorld : public GameWindows {
public:
    static constexpr int Coin = 1100301, Gem = CurrencyConfig::Gem;
    static constexpr int Griddle = 22000101, CoffeeMaker = 22000103, WaffleIron = 22000105, Juicer = 22000107,
                         Bun = 23000101;
    static constexpr const char* Table = "WorkTableUpgradeWindow";
    static constexpr const char* Panel = "CompWorkTableUpgrade/CompBasicInfo/";

    explicit UpgradeWorld(const std::string& saves = {}) : GameWindows(saves) {
        // An earlier game in this process has left its save object, which loads only once by itself.
        if (!saves.empty()) PersistentObjectLocator::Get<GameSave>().Load();
    }

    void HaveWon(int levelId) { Profile<RestaurantProfile>()->LevelId = levelId; }
    // Replaces the amount rather than adding to it; Have(Coin, price - 11) leaves exactly that
    // many.
    void Have(int currency, int amount) { Profile<CurrencyProfile>()->GetCurrencyData(currency)->Amount = amount; }
    int64_t Owned(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    // Shares the profile's own entry: a test can watch it or, as with its Level, write to it.
    std::shared_ptr<UpgradableEntityEntry> Thing(int id) {
        return Profile<RestaurantProfile>()->GetUpgradableEntryById(id);
    }

    // Waits 1.5 s, so the window has settled when a test goes on. To see something during the
    // opening, open the window directly.
    Handle<WorkTableUpgradeWindow> OpenTable(SlotType page = SlotType::Device, int restaurant = 1) {
        auto window = Open<WorkTableUpgradeWindow>(
            {.RegionId = restaurant, .PageIndex = static_cast<int>(page), .IsFromLevelSelectWindow = true});
        Pass(1.5);
        return window;
    }
    // Taps the thing and gives the panel half a second to show it. A missing thing throws, for
    // otherwise the test would go on with whatever was chosen before.
    void Choose(int thing) {
        Handle<UIObject> list = Find(Table, "CompWorkTableUpgrade/CompLeftPanel/EntityList/Entities");
        for (const auto& item : list.As<UIList>()->ChildrenOf<WorkTableItem>())
            if (item->Id() == thing) {
                Tap(Handle<UIObject>(item));
                Pass(0.5);
                return;
            }
        throw std::runtime_error("it is not in the list");
    }
    void ChoosePage(int index) {
        Handle<UIObject> pages = Find(Table, "CompWorkTableUpgrade/CompLeftPanel/PageButtonList");
        Tap(pages.As<UIList>()->ChildAt(index));
        Pass(1);
    }
    // Works only while the table is open, since the view is looked up anew on each call.
    std::string TextIn(const std::string& path) { return Windows().FindUIView(Table)->Content()->Need(path)->Text(); }
};

}  // namespace Game
