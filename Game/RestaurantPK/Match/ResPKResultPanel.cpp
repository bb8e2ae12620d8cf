/*
 * Shows how the duel ended. InitializeUI works out the lead from the scores, and its sign then
 * picks the title's package, the light and the reveal. It has to run first, because PlayAnimation
 * and SetSkip both use the light it stores. PlayAnimation plays the reveal, and SetSkip jumps to
 * its final picture.
 */
#include "Game/RestaurantPK/Match/ResPKResultPanel.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/RestaurantPK/Match/DuelTitle.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(ResPKResultPanel);

Task<> ResPKResultPanel::InitializeUI(Handle<UIComponent> light) {
    _compResultLight = light;
    // A score of 120 against 95 gives a lead of 25, a win. Without runtime data the lead stays 0
    // and the panel shows a tie.
    if (const auto match = RestaurantPKManager::Instance().RuntimeData())
        _lead = match->SelfRestaurantScore() - match->OpponentRestaurantScore();
    light->SetVisible(_lead > 0);
    Task<> titleComes = InitializeResult();
    if (_lead > 0)
        co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/RestaurantPK/Effects/Effect_PVP_dian.prefab",
                                                    light->Need<UIGraph>("GraphLightEffect"), 100);
    co_await titleComes;
}

Task<> ResPKResultPanel::InitializeResult() {
    const char* kind = _lead > 0 ? "Win" : _lead < 0 ? "Fail" : "Tie";
    const char* word = _lead > 0 ? "victory" : _lead < 0 ? "fail" : "tie";
    const std::string package = Format("RestaurantPKResult{0}Package", kind);
    // If the package fails to load, both loaders stay as they are and the panel goes on without a
    // title.
    if (!co_await ToolkitUtils::AddPackage("UI/RestaurantPK/", package)) co_return;
    const std::string title = DuelTitle(package, word);
    Need<UILoader>("LoaderResult")->SetUrl(title);
    Handle<UILoader> shine = Need<UILoader>("LoaderFlowLight");
    // The same title lies in a second loader for the shine, hidden until the reveal is over.
    shine->SetUrl(title);
    shine->SetVisible(false);
    if (Handle<UIComponent> copy = shine->Component())
        for (const Handle<UIImage>& picture : copy->ChildrenOf<UIImage>()) ToolkitUtils::SetFlowLightMaterial(picture);
}

Task<> ResPKResultPanel::PlayAnimation() {
    // A tie and a loss share one reveal, with a shorter wait and no sound.
    if (_lead <= 0) {
        Transition("ShowNotWinResult").Play();
        _compResultLight->Transition("ShowNotWinLight").Play();
        co_return co_await Seconds(0.2);
    }
    PlaySound(SoundEffect::ResPKVictory);
    Transition("ShowWinResult").Play();
    _compResultLight->Transition("ShowWinLight").Play();
    // Detached, because the shine waits for the transition's end while this method returns after
    // one second.
    RevealShine().Detach();
    co_await Seconds(1);
}

Task<> ResPKResultPanel::RevealShine() {
    co_await Transition("ShowWinResult").WaitForEnd();
    CheckShowFlowLight();
}
void ResPKResultPanel::CheckShowFlowLight() {
    // SetSkip calls this for every result, so the lead is checked here. A second call changes
    // nothing.
    if (_lead > 0) Need("LoaderFlowLight")->SetVisible(true);
}

void ResPKResultPanel::SetSkip() {
    // Both reveals are stopped without asking which one is running, and before the final picture
    // is set, so that neither plays on over it.
    for (const char* reveal : {"ShowWinResult", "ShowNotWinResult"}) Transition(reveal).Stop();
    Transition("ImmediatelyShow").Play();
    for (const char* reveal : {"ShowWinLight", "ShowNotWinLight"}) _compResultLight->Transition(reveal).Stop();
    _compResultLight->Transition("ImmediatelyShow").Play();
    CheckShowFlowLight();
}

}  // namespace Game
