#include "Game/Common/Community/CommunityWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Community/CommunityProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WebView/WebViewManager.h"

namespace Game {

UI_CLASS(CommunityWindow);

bool CommunityWindow::HasPage() {
    return !WebViewManager::AddressOf(EWebType::EWT_FacebookFollow).empty();
}

void CommunityWindow::Visit(const std::string& channel, Callback afterwards) {
    if (NetworkHelper::TellIfOffline()) return;
    WebViewManager::OpenWebInGame(EWebType::EWT_FacebookFollow, [channel, afterwards] {
        Handle<CommunityProfile> profile = Profile<CommunityProfile>();
        if (profile->HasCommunity) return afterwards();
        profile->SetHasCommunity(true);
        RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_CommunityReward);
        auto window = std::make_shared<CommonRewardWindowData>();
        window->CloseCallBack = afterwards;
        RewardHelper::OnRewarded(Reward{CurrencyConfig::Gem, Gems}, window, channel).Detach();
    });
}

Task<> CommunityWindow::Initialize() {
    Handle<UIComponent> panel = Content()->Need<UIComponent>("CompPanel");
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("DiamondBubble/TextNum")->SetText(std::to_string(Gems));
    panel->Need("BtnCommunity")->OnClick.Add(this, [this] {
        Visit(ClassViewName, [window = Handle<CommunityWindow>(this)] {
            if (window) window->Close();
        });
    });
    Profile<CommunityProfile>()->UpdateLastOpenTime();
    return {};
}

}  // namespace Game
