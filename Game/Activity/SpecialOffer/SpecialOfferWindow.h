// The windows of the packs that the event server offers for some days.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class SpecialOfferActivity;

class SpecialOfferWindow : public PackWindow {
protected:
    virtual Handle<SpecialOfferActivity> Offer() const = 0;
    OfferedPack Pack() const override;
    void OnShown() override;
};

class WeekendGiftWindow : public SpecialOfferWindow {
public:
    static constexpr const char* OfferName = "campaign_weekly";
    WINDOW(WeekendGiftWindow)

private:
    Handle<SpecialOfferActivity> Offer() const override;
};

class NewYearGiftWindow : public SpecialOfferWindow {
public:
    static constexpr const char* OfferName = "campaign_new_year";
    WINDOW(NewYearGiftWindow)

private:
    Handle<SpecialOfferActivity> Offer() const override;
};

}  // namespace Game
