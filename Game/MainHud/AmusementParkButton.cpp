/*
 * Shows a countdown to the end of the current wave challenges, or a fixed text while their system
 * is locked. Constructed starts the loading by itself, so no owner has to call an Initialize, and
 * RefreshUI chooses between the two faces.
 */
#include "Game/MainHud/AmusementParkButton.h"

#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/TownWindowMessages.h"

namespace Game {

UI_CLASS(AmusementParkButton);

void AmusementParkButton::Constructed() {
    SideMenuButton::Constructed();
    _useLocalTime = true;  // challenges change at the player's own midnight
    Messages().RegisterMessage(MessageKey::MainTown_StartCheckActivityGuide, this, &AmusementParkButton::CheckGuide);
    // Constructed cannot wait, so loading runs detached, and the idle animation follows once
    // InitUI has finished.
    Start().Detach();
}

Task<> AmusementParkButton::Start() {
    co_await InitUI(GetActivityName());
    PlayIcon("idle");
}

void AmusementParkButton::RefreshUI() {
    if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::WaveChallenges)) {
        ShowText(StringUtils::GetLocalizedString("TOWN_FAIR"));
        // While the system is locked, the button looks again every second. The unlocked path
        // registers no timer, so the asking ends there.
        Timer::Register(1, [this] { RefreshUI(); }, {.UsesRealTime = true, .LinkedObject = this});
        return;
    }
    SetEndTime(Profile<AmusementParkProfile>()->GetCurActivityDateTime());
    ShowCountDown();
}

void AmusementParkButton::CheckGuide() {
    Guides().CheckGuideTrigger<TriggerGuideType::ShowEntry>({GetActivityName()});
}

}  // namespace Game
