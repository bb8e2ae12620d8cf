/*
 * Shows the state of the restaurant duel as one page and one line of text, and passes a click on
 * to the duel's profile. The card keeps no state of the duel itself: RefreshUI asks the profile
 * anew each time, so a change of status shows with the next tick of the base class.
 */
#include "Game/Activity/AmusementPark/CompRestaurantPKItem.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"

namespace Game {

UI_CLASS(CompRestaurantPKItem);

void CompRestaurantPKItem::Initialize() {
    Handle<UIButton> play = Need<UIButton>("BtnPlay");
    play->OnClick.Set(this, [this] { OnPlayButtonClick(); });
    _redPoint =
        RedPointEventSystem::Instance().Init(RedPointEventType::RestaurantPK, play, RedPointType::Normal, -100, -45);
    Begin();
}

void CompRestaurantPKItem::RefreshUI() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    // The page comes with the name of its text field, since closed states write to
    // TextUnopenedReason and the others to TextTimer.
    auto show = [this](const char* page, const char* text, const std::string& words) {
        SelectPage("EventState", page);
        Need(text)->SetText(words);
    };
    const std::string results = StringUtils::GetLocalizedString("ICON_TIPS_RESULTS");
    switch (duel->GetStatus()) {
        case ActivityStatus::WaitingActive:
            return show("WaitingActive", "TextUnopenedReason",
                        Countdown("EVENT_TIPS_OPEN_IN", duel->GetStartRemainTime()));
        case ActivityStatus::NoQualifyJoin:
            return show("NoQualifyJoin", "TextUnopenedReason",
                        StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE", duel->RequirementToJoin));
        case ActivityStatus::IsActive:
            return show("Active", "TextTimer", Countdown("EVENT_TIPS_ENDS_IN", duel->GetEndRemainTime()));
        // Counting the results and waiting for the rewards to be taken look the same on the card.
        case ActivityStatus::InSettle:
        case ActivityStatus::SettledAndWaitReceiveRewards: return show("Settle", "TextTimer", results);
        case ActivityStatus::IsJustShow: return show("JustShow", "TextTimer", results);
        // Catches each status without a case of its own, so a new one reads as coming soon until
        // it gets one.
        default: return show("Unavailable", "TextUnopenedReason", StringUtils::GetLocalizedString("COMING_SOON"));
    }
}

void CompRestaurantPKItem::OnPlayButtonClick() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    duel->OnClick(nullptr);
    // Set and saved before the red point is notified, so that whatever it works out anew already
    // finds the button checked.
    duel->PlayerCheckedEnterButton = true;
    duel->SaveToCache();
    if (_redPoint) _redPoint->Notify();
}

void CompRestaurantPKItem::CheckGuide() {
    if (Profile<RestaurantPKProfile>()->GetStatus() == ActivityStatus::IsActive)
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
            {ActivityCenterWindow::ClassViewName, "RestaurantPK"}, {}, Need("BtnPlay"));
}

}  // namespace Game
