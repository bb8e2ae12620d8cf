/*
 * Puts a small picture of the race on the window of a won level. Show loads the package, hangs the
 * wake on that window and hands the race to Sail, which places the pans. It only reads the race,
 * so the last shown scores stay as they are for the race's own window.
 */
#include "Game/Activity/Sailing/SailingWake.h"

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"

namespace Game {

UI_CLASS(SailingWake);

Task<> SailingWake::Show() {
    co_await ToolkitUtils::AddPackage("UI/", "SailingPackage");
    // Looked up after the package has loaded, since the window may have gone in the meantime; then
    // nothing is shown.
    Handle<GameWinWindow> window = Windows().FindUIView<GameWinWindow>();
    Handle<SailingWake> wake = window ? UIPackage::Create<SailingWake>("ui://SailingPackage/SailingWake") : nullptr;
    if (!wake) co_return;
    constexpr float Margin = 50, BelowMoney = 130;  // its bars come when the player goes on
    window->Content()->Add(wake);
    wake->SetPosition({window->Content()->Width() - wake->Width() - Margin, BelowMoney});
    wake->Relations().Add(window->Content(), "right-right");
    Handle<SailingProfile> race = Profile<SailingProfile>();
    wake->Sail(race->EventParameters, race->GetSelfRank());
}

void SailingWake::Sail(const SailingInfo& race, int rank) {
    constexpr float Start = 110, Finish = 600, Seconds = 1.2f;
    // Maps levels to x, with the target above the start: from 40 to 60, a score of 50 gives 110 +
    // 490 * 10 / 20 = 355.
    auto placeOf = [&race](int score) {
        return Start + (Finish - Start) * static_cast<float>(score - race.StartLevel) /
                           static_cast<float>(race.TargetLevel - race.StartLevel);
    };
    Transition("Show").Play();
    Need("TextRank")->SetText(Format("#{0}", rank));
    // Runs from 0 to 4, for the player and four rivals; ships without data are hidden.
    for (size_t i = 0; i <= SailingProfile::Rivals; ++i) {
        Handle<UIObject> ship = Need(Format("Ship{0}", i));
        ship->SetVisible(i < race.PlayerDatas.size());
        if (!ship->IsVisible()) continue;
        const SailingPlayerData& boat = race.PlayerDatas[i];
        ship->SetX(placeOf(boat.CurrentScore));
        if (!boat.IsSelf) continue;
        Need("TextWins")
            ->SetText(Format("{0}/{1}", boat.CurrentScore - race.StartLevel, SailingProfile::NumberOfLevels));
        // Starts one level back: the seventh win moves the pan from 257 to 281.5. Both ends are
        // worked out now, so the tween needs nothing from the race later.
        Tween::FromTo<float>(ship.Life(), placeOf(boat.CurrentScore - 1), placeOf(boat.CurrentScore), Seconds,
                             [ship](float x) { ship->SetX(x); })
            .SetDelay(0.5f)
            .SetEase(Ease::SineInOut);
    }
    PlaySound(SoundEffect::ShipMove, {.Delay = 0.5f});
}

}  // namespace Game
