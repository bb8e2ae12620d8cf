/*
 * Acts as an advert network without a real one: loading is a short pause, showing opens a card and
 * waits until it is gone. The setting is read afresh on each call and picks the failure to play.
 */
#include "Game/Ads/TestAdverts.h"

#include "Game/Ads/TestAdvertWindow.h"
#include "Game/Analytics/AnalyticsServices.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

static std::string Behaviour() {
    return Settings::Get("Adverts", "test");
}

Task<bool> TestAdverts::Load(AdType) {
    co_await UnscaledSeconds(0.5);
    co_return Behaviour() != "none" && NetworkHelper::CheckConnections();
}

Task<AdOutcome> TestAdverts::Show(AdType type, AdPlacement placement) {
    if (Behaviour() == "fail") co_return AdOutcome::Failed;
    // Shared with the window, since it is read after the window has gone.
    auto isWatched = std::make_shared<bool>(false);
    auto window = co_await Windows().Open<TestAdvertWindow>(
        {.Type = type, .BreaksOff = Behaviour() == "break", .IsWatched = isWatched});
    if (!window) co_return AdOutcome::Failed;
    // Reported as soon as the card is up, so a skipped advert counts as paid too.
    Paid({"Test", "Marlo", "Card", EnumName(type), EnumName(placement), 0.01});  // play money
    while (window) co_await NextFrame();  // a change of the scene takes it away, too
    co_return *isWatched ? AdOutcome::Watched : AdOutcome::Skipped;
}

}  // namespace Game
