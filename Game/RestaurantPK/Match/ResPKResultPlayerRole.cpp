/*
 * Shows a cook with a neutral face first and the outcome later. InitializeUI puts the page on Tie
 * and keeps the real result in _result; PlayAnimation or SetSkip then reveals it through
 * ShowResultStatus, so InitializeUI has to come before them.
 */
#include "Game/RestaurantPK/Match/ResPKResultPlayerRole.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

UI_CLASS(ResPKResultPlayerRole);

Task<> ResPKResultPlayerRole::InitializeUI(bool isSelf) {
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    SelectPage("Result", "Tie");
    SelectPage("Type", isSelf ? "Self" : "Opponent");
    // Without a match the result stays at Tie, its default, and the rival's figure becomes the
    // unknown one.
    if (match) _result = isSelf ? match->PKResult : match->QueryOpponentResult();
    Task<> lightComes = InitializeLight();
    const MatchmakingPlayer* opponent = match ? match->QueryOpponentData() : nullptr;
    co_await (isSelf     ? ShowSelf(RestaurantPKManager::Instance().PlayerSelectedPetId)
              : opponent ? ShowRival(*opponent)
                         : ShowUnknown());
    co_await lightComes;
}

Task<> ResPKResultPlayerRole::InitializeLight() {
    if (_result == RestaurantPKResult::Win)
        co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_PetQuality_3.prefab",
                                                    Need<UIGraph>("GraphLightEffect"), 100);
}

void ResPKResultPlayerRole::SetSkip() {
    // Once the result has been revealed a skip changes nothing here, so a light that is coming up
    // is not started anew.
    if (!_isShowResultStatusEnd) ShowResultStatus(true);
}

void ResPKResultPlayerRole::ShowResultStatus(bool isSkip) {
    Transition("ShowLight").Stop();
    SelectPage("Result", EnumName(_result));
    if (_result == RestaurantPKResult::Fail) Play("GameFail");
    if (_result == RestaurantPKResult::Win) {
        Play("GameWin");
        Transition(isSkip ? "ImmediatelyShowLight" : "ShowLight").Play();
    }
    _isShowResultStatusEnd = true;
}

}  // namespace Game
