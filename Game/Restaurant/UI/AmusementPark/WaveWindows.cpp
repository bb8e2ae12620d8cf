/*
 * Announces the end of a wave and covers the change to the next one with a curtain. Both windows
 * take their number from the running challenge as they open.
 */
#include "Game/Restaurant/UI/AmusementPark/WaveWindows.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"

namespace Game {

UI_CLASS(AmusementParkCompleteWindow);
UI_CLASS(AmusementParkLoadingWindow);

static void ShowWave(const Handle<UIText>& text, const char* key, int wave) {
    text->SetVar("Des", StringUtils::GetLocalizedString(key, wave)).ApplyVars();
}
static int WavesDone() {
    auto run = Level().As<AmusementParkManager>();
    // Outside a challenge run this is 0.
    return run ? run->CurWave() : 0;
}

Task<> AmusementParkCompleteWindow::Initialize() {
    ShowWave(Content()->Need<UIText>("Title/Text"), "EVENT_TIPS_WAVE_NUMBER_COMPLETE", WavesDone());
    return {};
}

Task<> AmusementParkLoadingWindow::Initialize() {
    // If the finished wave was 3, the complete window says 3 and this one 4.
    ShowWave(Content()->Need<UIText>("LoadingNode/TextWave"), "EVENT_TIPS_WAVE_NUMBER", WavesDone() + 1);
    Handle<SceneObject> curtain = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/AmusementPark/Prefab/AmusementParkLoadingSkeleton", Content()->Need<UIGraph>("SkeletonNode"), 100);
    // The curtain may be missing; the window then works with its text alone.
    _curtain = curtain ? curtain->GetInChildren<SkeletalAnimation>() : nullptr;
    if (_curtain) _curtain->PlaySkeletonAnim("Close", false, "Idle", false);
}

void AmusementParkLoadingWindow::DoHideAnimation() {
    Content()->Need("LoadingNode")->SetVisible(false);
    // The animation can outlast the window, hence the handle.
    auto hide = [window = Handle<AmusementParkLoadingWindow>(this)] {
        if (window) window->HideImmediately();
    };
    // Without an opening animation nothing would call `hide` later, so the window hides at once.
    if (!_curtain || !_curtain->IsExistAnimation("Open")) return hide();
    _curtain->PlaySkeletonAnim("Open", false, 1.5f, hide);
}

}  // namespace Game
