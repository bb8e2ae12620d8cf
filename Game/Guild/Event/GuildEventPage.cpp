/*
 * Shows one shared reward bubble over whichever box asks for it by message, and puts it away again
 * through HideTips or, at once, through Leave.
 */
#include "Game/Guild/Event/GuildEventPage.h"

#include <algorithm>

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"

namespace Game {

void GuildEventPage::ShowBubblesFor(const Message<std::vector<Reward>, Handle<UIObject>, Vec2>& question) {
    Messages().RegisterMessage(question, this, &GuildEventPage::ShowRewardTips);
}

void GuildEventPage::ShowRewardTips(const std::vector<Reward>& rewards, const Handle<UIObject>& box, Vec2 offset) {
    auto tip = Need<CommonRewardTip>("CompRewardTip");
    tip->SetRewardList(rewards);
    // The top middle of the box in the page's coordinates, less the asker's offset. The bubble is
    // centred there but kept inside the page: 200 wide over X 50, it starts at 0 and not at -50.
    const Vec2 above = box->ToOther(Vec2{box->Width() / 2, 0}, *this) - offset;
    tip->SetPosition({std::clamp(above.X - tip->Width() / 2, 0.0f, Width() - tip->Width()),
                      std::max(0.0f, above.Y - tip->Height())});
    tip->Show(rewards);
}

void GuildEventPage::Leave() {
    Need<CommonRewardTip>("CompRewardTip")->ImmediatelyHide();
}
void GuildEventPage::HideTips(UIEvent&) {
    auto tip = Need<CommonRewardTip>("CompRewardTip");
    if (!tip->IsHide()) tip->Hide();
}

}  // namespace Game
