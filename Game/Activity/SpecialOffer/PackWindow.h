// The window of a pack that costs real money. Offers differ in picture and words, which stand in their layouts, and in
// what they sell:
//
//     class WeekendGiftWindow : public PackWindow {
//         OfferedPack Pack() const override;
//         WINDOW(WeekendGiftWindow)
//     };
//
// Its layout is like OfferWindow in CommonOfferPackage. PurchaseSuccess is the picture that tells what was bought.
#pragma once

#include <optional>

#include "Engine/Data/DateTime.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/Store/PackSale.h"

namespace Game {

struct OfferedPack {
    PackOrder Order;
    float Discount = 0;           // the part of the price that is taken off
    std::optional<DateTime> End;  // in game time; an open window may still sell afterwards
};

class PackWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

protected:
    // Asked once: the player gets what he saw, whatever the server says while the window is open.
    virtual OfferedPack Pack() const = 0;
    virtual void OnPaid();

    // Before an offer goes that doesn't come back; the window closes if the player means it. He is asked once.
    void AskToGiveUp();

private:
    void ShowThings();
    void ShowTimeLeft();
    Task<> Buy();

    OfferedPack _pack;
    bool _isBuying = false, _hasAsked = false;
};

// What a bundle holds, with the gems last.
std::vector<Reward> GoodsOf(int bundleId);

// The parts of a button that names the price: what it is now, what it was, and how much less that makes.
void ShowPrice(const Handle<UIComponent>& button, const std::string& productId, float discount);

}  // namespace Game
