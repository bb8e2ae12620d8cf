#include "Game/Common/Prop/PropsIntroduceWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/Prop/ConsumablesConfig.h"

namespace Game {

UI_CLASS(PropsIntroduceWindow);

Task<> PropsIntroduceWindow::Initialize(PropsIntroduceWindowParamter data) {
    auto panel = Content()->Need<UIComponent>("CompBase");
    panel->Need<UIButton>("BtnOK")->OnClick.Add(this, &PropsIntroduceWindow::CloseWindow);

    Reward reward = data.Data;
    const ItemEntry* item = reward.ItemEntry();
    if (!item) co_return;
    // A pass tells for how long all of them last together.
    const auto* consumable = dynamic_cast<const ConsumablesEntry*>(item);
    panel->Need<UIText>("TextTitle")->SetText(item->NameText());
    panel->Need<UIText>("TextIntroduce")
        ->SetText(consumable ? consumable->GetDescribe(reward.Amount) : item->Describe());
    auto icon = panel->Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(panel->Need<UIText>("TextCount"));
    co_await icon->SetData(reward);
}

}  // namespace Game
