/*
 * Gives testers direct access to the duel's state. Constructed ties each button to an action that
 * sets values in RestaurantPKManager or the profile, opens a window, or works out a rating from
 * typed numbers. The values live in those shared objects and not in the panel, so they outlast its
 * closing. Only the place in the row of sample results belongs to the panel, and Show sets it
 * back.
 */
#include "Game/RestaurantPK/Lobby/ResPKDebugPanel.h"

#include "Engine/Data/Decimal.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Rating/EloRating.h"
#include "Game/RestaurantPK/DuelRating.h"
#include "Game/RestaurantPK/Lobby/ResPKDebugMatchmakingPanel.h"
#include "Game/RestaurantPK/Match/RestaurantPKCookWindow.h"
#include "Game/RestaurantPK/Match/RestaurantPKResultWindow.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"

namespace Game {

UI_CLASS(ResPKDebugPanel);

static RestaurantPKManager& Duel() {
    return RestaurantPKManager::Instance();
}

void ResPKDebugPanel::Constructed() {
    UIComponent::Constructed();
    // Wraps an action without arguments as a click handler. The action is moved into the handler,
    // since it has to outlive this method.
    auto on = [this](const char* button, Callback action) {
        Need(button)->OnClick.Add(*this, [action = std::move(action)](UIEvent&) { action(); });
    };
    // The buttons below capture this by copy, because the local is gone by the time they are
    // clicked.
    auto charge = [this](RestaurantSkillTriggerType type) {
        Duel().RestaurantSkillTriggerType = type;
        ShowSkillTrigger();
    };
    on("BtnClose", [this] { SetVisible(false); });
    on("BtnDebugMatchmaking", [this] { Need<ResPKDebugMatchmakingPanel>("CompMatchmakingPanel")->SetVisible(true); });
    on("BtnDebugResultWindow", [this] { OpenResult(); });
    on("BtnDebugCookWindow", [] { Windows().Open<RestaurantPKCookWindow>().Detach(); });
    on("BtnDebugSettleGameScore", [this] { SettleGameScore(); });
    on("BtnSkillTriggerByCombo", [charge] { charge(RestaurantSkillTriggerType::Combo); });
    on("BtnSkillTriggerByCustomer", [charge] { charge(RestaurantSkillTriggerType::Customer); });
    on("BtnResetFreeMatchmakingCount", [] { Profile<RestaurantPKProfile>()->CurrentMatchmakingCount = 0; });
    on("BtnLocalRegionData", [this] { TakeLocalRegion(); });
    // Starts with the region in force, so confirming it unchanged changes nothing.
    Need("InputRegionId")->SetText(std::to_string(Duel().RegionTestId));
}

void ResPKDebugPanel::Show() {
    _results = 0;
    // The trigger is held by the manager and can change while the panel is closed, so its text is
    // read anew.
    ShowSkillTrigger();
    SetVisible(true);
}

void ResPKDebugPanel::ShowSkillTrigger() {
    const bool isByCombo = Duel().RestaurantSkillTriggerType == RestaurantSkillTriggerType::Combo;
    Need("TextSkillTriggerResult")->SetText(isByCombo ? "餐厅技能为Combo触发" : "餐厅技能为顾客触发");
}

void ResPKDebugPanel::OpenResult() {
    // The player's score comes first: a win, a loss and a tie, then the same three with zeros. The
    // seventh click shows 550 to 350 again.
    constexpr std::pair<int, int> Scores[] = {{550, 350}, {350, 550}, {550, 550}, {550, 0}, {0, 550}, {0, 0}};
    const auto [own, other] = Scores[static_cast<size_t>(_results++) % std::size(Scores)];
    Duel().ResPKEvent().InitResultTestData(own, other);
    Windows().Open<RestaurantPKResultWindow>().Detach();
}

void ResPKDebugPanel::SettleGameScore() {
    struct {
        const char *Input, *Complaint;
        // Filled in by the loop below once the text has proved to be a number.
        int Value = 0;
    } fields[] = {{"InputSelfActivityScore", "请输入正确的自己活动分数"},
                  {"InputOpponentActivityScore", "请输入正确的对方活动分数"},
                  {"InputResult", "请输入正确的结果"},
                  {"InputKFactor", "请输入正确的KFactor参数"}};
    for (auto& field : fields) {
        const auto number = ReadInt(Need(field.Input)->Text());
        // Stops at the first field that isn't a number and names it, so nothing is worked out from
        // half the input.
        if (!number) return Tell(field.Complaint);
        field.Value = *number;
    }
    // Read by position, so the order of the table above must stay the same.
    const int own = fields[0].Value, other = fields[1].Value, outcome = fields[2].Value, factor = fields[3].Value;
    using enum RestaurantPKResult;
    // 0 is a win, 1 a loss, and every other number a tie.
    const RestaurantPKResult result = outcome == 0 ? Win : outcome == 1 ? Fail : Tie;
    auto rating = result == Win ? EloRating::WinRating : result == Fail ? EloRating::LoseRating : EloRating::DrawRating;
    // Puts the whole-point change beside the rating before rounding: from 1000, a rise of 15.2 is
    // told as 16, while the new rating is 1015.2.
    Tell(Format("自己增加分数：{0} 自己比赛前的分数：{1}，自己算出的新分数：{2}",
                DuelRatingChange(own, other, factor, result), own, rating(own, other, factor).ToText()));
}

void ResPKDebugPanel::TakeLocalRegion() {
    const auto region = ReadInt(Need("InputRegionId")->Text());
    // Unreadable text leaves the recorded region as it was.
    if (!region) return Tell("请输入正确的餐厅id 2~24、或-1");
    Duel().RegionTestId = *region;
    Tell(Format("已记录测试餐厅 {0}，再次匹配起效", *region));
}

}  // namespace Game
