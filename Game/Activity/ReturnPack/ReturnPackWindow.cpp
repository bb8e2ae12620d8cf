#include "Game/Activity/ReturnPack/ReturnPackWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ReturnPack/ReturnPackProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(ReturnPackWindow);

Task<> ReturnPackWindow::Initialize() {
    auto pack = Profile<ReturnPackProfile>();
    auto root = Content()->Need<UIComponent>("RootNode");
    root->Need<UIText>("TextTitle")->SetVar("Des", StringUtils::GetLocalizedString("RETURN_GIFT_TITLE")).ApplyVars();
    const std::string& name = Profile<PlayerProfile>()->GetPlayerName();
    root->Need("TextDes")->SetText(StringUtils::GetLocalizedString(
        "RETURN_GIFT_LETTER", name.empty() ? StringUtils::GetLocalizedString("RETURN_GIFT_CHILD") : name, pack->DaysOfLeft));
    auto list = root->Need<UIList>("Rewards");
    list->ReturnAll();
    for (const Reward& reward : pack->GetPackRewards()) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("Amount"));
        icon->SetData(reward).Detach();
    }
    root->Need("BtnClaim")->OnClick.Add(*this, [this] { CloseWindow(); });
    return InitRole();
}

Task<> ReturnPackWindow::InitRole() {
    auto rosa = co_await ToolkitUtils::CreateObjectToGGraph("Dialogue/Prefabs/Roles/Rosa.prefab",
                                                            Content()->Need<UIGraph>("RootNode/RoleNode"), 200);
    if (auto figure = rosa ? rosa->GetInChildren<SkeletalAnimation>(true) : nullptr)
        figure->PlaySkeletonAnim("happy", true);
}

void ReturnPackWindow::CloseWindow() {
    if (IsClosing()) return;
    auto pack = Profile<ReturnPackProfile>();
    AutoCheckWindowQueue = false;  // the presents come first
    const std::string channel = Format("{0}_{1}", ClassViewName, pack->DaysOfLeft);
    RewardHelper::OnRewarded(pack->ClaimPack(), nullptr, channel).Detach();
    Close();
}

REGISTER(TownPopup::When<ReturnPackWindow>(
             [] {
                 auto pack = Profile<ReturnPackProfile>();
                 return pack->CanAutoOpenWindow() && pack->IsAssetExists();
             },
             24)
             .Owed());

}  // namespace Game
