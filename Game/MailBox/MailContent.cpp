#include "Game/MailBox/MailContent.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MailBox/MailManager.h"

namespace Game {

UI_CLASS(MailContent);
UI_CLASS(MailRewardsList);
UI_CLASS(MailReward);

void MailReward::Init(const Reward& reward) {
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("text_count"));
    icon->SetData(reward, Format("[color=#fffb21,#ffcc45]x{0}[/color]", RewardHelper::GetDisplayAmount(reward)))
        .Detach();
}

Task<> MailRewardsList::Init(std::shared_ptr<Letter> mail) {
    auto list = Need<UIList>("list_rewards");
    TouchHold hold;
    _mail = mail;
    list->ReturnAll();
    co_await IconLoadHelper::LoadPackage(mail->Rewards);
    if (_mail != mail) co_return;
    list->ReturnAll();
    for (const Reward& reward : mail->Rewards) {
        auto cell = list->AddItem().As<MailReward>();
        cell->Init(reward);
        cell->SetGreyed(mail->IsClaimed);
    }
}

static std::string TimeLeft(DateTime expires) {
    const int hours = std::max(0, static_cast<int>((expires - TimeKit::GetServerTimeUtc()) / 3600));
    return hours < 24 ? StringUtils::GetLocalizedString("MAIL_EXPIRES_IN_H", hours)
                      : StringUtils::GetLocalizedString("MAIL_EXPIRES_IN_D", hours / 24);
}

Task<> MailContent::Init(std::shared_ptr<Letter> mail) {
    if (!mail) {
        SelectPage("content_status", "empty");
        co_return;
    }
    Need("text_title")->SetText(mail->Subject);
    Need("text_expire_time")->SetText(TimeLeft(mail->ExpireTime));
    auto page = Need<UIComponent>("text_content");
    page->Need("text")->SetText(mail->Body);
    if (page->Scroll()) page->Scroll()->ScrollToTop();
    Need("button_claim")->SetVisible(mail->HoldsPresents());
    SelectPage("content_status", mail->IsClaimed ? "claimed" : "normal");
    co_await Need<MailRewardsList>("list_rewards")->Init(mail);
}

}  // namespace Game
