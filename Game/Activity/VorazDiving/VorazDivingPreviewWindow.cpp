/*
 * Offers the event and, once the player confirms, joins it and opens the diving window in place of
 * this one. Opening the preview is enough to stop it from coming up by itself again, whatever the
 * player then decides.
 */
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

UI_CLASS(VorazDivingPreviewWindow);

Task<> VorazDivingPreviewWindow::Initialize() {
    Handle<VorazDivingProfile> profile = Profile<VorazDivingProfile>();
    profile->ChangeAutoOpenWindow(false);
    auto preview = Content()->Need<UIComponent>("PreviewComp");
    CloseWith(preview->Need<UIButton>("BtnClose"));
    preview->Need("BtnConfirm")->OnClick.Set(*this, [this, profile](UIEvent&) {
        // Joining is kept before the windows change, so the event counts as joined whatever
        // becomes of the next window.
        profile->Join();
        Close();
        System().Open<VorazDivingWindow>().Detach();
    });
    ShowCountdown(preview->Need("TimerText"), profile->EndDateTime());
    co_await PutInSea("VozuDiving", preview->Need<UIGraph>("Voraz"));
}

}  // namespace Game
