/*
 * Plays the sounds of a level's end and runs its windows as coroutines, so that a caller can wait
 * for one step before it begins the next. An advert holds its caller until it has closed. A window
 * that can't be opened has a way out instead: a loss is given up, a win leads to the town.
 */
#include "Game/Restaurant/Manager/LevelEnding.h"

#include "Engine/Core/Frame.h"
#include "Engine/Stage/Scene.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/UI/GameFail/GameFailReasonWindow.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"

namespace Game {

void LevelEnding::FadeOutSounds() {
    if (SEManager::IsPlaced()) SEManager::Instance()->FadeOutLevel(0.4f);
}
void LevelEnding::HoldSounds() {
    if (SEManager::IsPlaced()) SEManager::Instance()->Pause();
}
void LevelEnding::PlayVictory() {
    // The music stays at 0.4 of its base volume until the fanfare completes and RestoreMusic sets
    // it back to 1.
    if (BGMManager::IsPlaced()) BGMManager::Instance()->ChangeBaseVolume(0.4f);
    PlaySound(SoundEffect::Victory, {.AutoPause = false, .OnComplete = RestoreMusic});
}
void LevelEnding::RestoreMusic() {
    if (BGMManager::IsPlaced()) BGMManager::Instance()->ChangeBaseVolume(1);
}

Task<> LevelEnding::ShowAdvert(AdPlacement placement) {
    Profile<AdProfile>()->CheckShowInterstitial(placement);
    co_await While([] { return AdsProvider::Instance().IsShowing(); });
}

Task<> LevelEnding::OfferToContinue() {
    auto offer = co_await TryOpen<GameFailReasonWindow>();
    // The level may be gone by the time the attempt to open returns; then there is nothing left to
    // give up.
    if (!offer && Level()) GameFailReasonWindow::GiveUp();
}

Task<> LevelEnding::ShowWin(Granted rewards) {
    auto window = co_await TryOpen<GameWinWindow>(std::move(rewards));
    if (!window) co_await GoToTown();
}

// The way there is closed while the loading screen still stands.
Task<> LevelEnding::GoToTown() {
    co_await While([] { return Scene::FindLoaded(SharedConsts::SceneNameLoading) != nullptr; });
    GoToScene(SharedConsts::SceneNameMainTown);
}

}  // namespace Game
