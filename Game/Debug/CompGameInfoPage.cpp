/*
 * Lets developers change their own game from a debug page: give rewards, play stories, finish
 * tasks, pass time, travel, or start over. Initialize ties each button to an action, and the
 * actions read the input fields only when pressed, so nothing typed is kept in the page. Fields
 * that need a number yield an empty optional without one, and most actions then do nothing.
 * Effects go through the profiles, Developers or the server.
 */
#include "Game/Debug/CompGameInfoPage.h"

#include <algorithm>
#include <sstream>

#include "Engine/Toolkit/UIList.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/Developers.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/PiggyBank/PiggyBankWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(CompGameInfoPage);

using DebugPart::CloseWindow;
using DebugPart::NumberIn;

void CompGameInfoPage::Initialize() {
    // Must come first: the prompts, the toggles and the buttons are all looked up beneath it.
    _base = Need<UIComponent>("CompGameInfoBase");
    InitPrompts();
    DebugPart::Bind(*_base, "SkipGuideToggle", DebugProfile::IsSkipAllGuide);
    DebugPart::Bind(*_base, "VisualMemoryToggle", DebugProfile::ShowMemoryLog);
    auto on = [this](const char* button, Callback action) { DebugPart::On(*_base, button, std::move(action)); };

    on("RewardConfirm", [this] {
        const auto id = NumberIn(*_base, "RewardInput/Input"), amount = NumberIn(*_base, "RewardCountInput/Input");
        // Both fields are needed; with only one filled in, nothing is given.
        if (id && amount) Developers::Give(*id, *amount);
    });
    on("DialogueConfirm", [this] { PlayStory(); });
    on("BattlePassConfirm", [this] {
        const auto score = NumberIn(*_base, "BattlePassScoreInput/Input");
        if (!score) return;
        Profile<BattlePassProfile>()->AddScore(*score, false);
        CloseWindow();
    });
    on("DecorationButton", [this] { FinishDecorations(); });
    on("ClearButton", [this] { AskToClear(); });
    // The paths repeat the names of the UI objects letter by letter, odd spelling included.
    // Correcting them only here would break the lookup.
    on("CompAddPiggyBankDaimond/BtnAddDIamond", [this] {
        auto input = _base->Need<UIInput>("CompAddPiggyBankDaimond/InputTextDiamondNum");
        const auto gems = NumberIn(*_base, "CompAddPiggyBankDaimond/InputTextDiamondNum");
        if (!gems) return;
        // The typed number is passed as it stands, not added to the current amount. The page stays
        // open and the field is emptied for the next entry.
        Profile<PiggyBankProfile>()->SetCurrentDiamond(*gems);
        input->SetText("");
    });
    on("CompAddPiggyBankDaimond/intoActivityPanel", [] {
        if (Profile<PiggyBankProfile>()->IsAssetExists()) Windows().Open<PiggyBankWindow>().Detach();
    });
    on("BtnSettlement", [this] { SettleEvent(); });
    on("BtnJoin", [this] { JoinEvent(); });
    on("ReturnTaskConfirm", [this] { SkipReturnDays(); });
    on("ClockConfirm", [this] {
        if (const auto hours = NumberIn(*_base, "ClockInput/Input")) Developers::PassTime(*hours);
    });
    // Both styling buttons share one method and differ only in the member function of the profile
    // that they hand to it.
    on("DressUpTask_Single_Confirm", [this] { CreateStylingTask(&DressUpTaskProfile::DebugCreateDailySingleTask); });
    on("DressUpTask_PK_Confirm", [this] { CreateStylingTask(&DressUpTaskProfile::DebugCreateDailyPKTask); });
    on("ButtonGetAllOutfit", [] {
        Profile<ClosetProfile>()->DebugAddAllAvailablelothing();
        CloseWindow();
    });
    on("ButtonFinishedAllAchievement", [] {
        Profile<AchievementProfile>()->FinishedAll();
        CloseWindow();
    });
    on("ButtonAdsDebug", [] { AdsProvider::Instance().ShowDebugger(); });
    InitCityList();
}

void CompGameInfoPage::InitPrompts() {
    // The first pair spells out its type so that the bare braces after it can take the same one.
    // Each name is the parent of an object called Input.
    for (auto [field, prompt] : {std::pair{"RewardInput", "Id"},
                                 {"RewardCountInput", "数量"},
                                 {"DialogueInput", "Id或节点名"},
                                 {"DialogueScoreInput", "分数"},
                                 {"BattlePassScoreInput", "分数"},
                                 {"DecorationCity", "默认为当前城市"},
                                 {"DecorationRoom", "房间ID"},
                                 {"DecorationTask", "任务ID"},
                                 {"ActivityInput", "活动名"},
                                 {"ActivityEventIdInput", "活动ID"},
                                 {"ReturnTaskInput", "天 0-7"},
                                 {"ClockInput", "小时"},
                                 {"DressUpTaskLabel_Input", "难度 0-2"}})
        _base->Need<UIInput>(std::string(field) + "/Input")->SetPrompt(prompt);
}

void CompGameInfoPage::InitCityList() {
    const auto& cities = Config<CityConfig>();
    std::vector<int> ids;
    // Cities with a Flag of -1 get no button.
    for (const CityEntry& city : cities.AllEntries())
        if (city.Flag != -1) ids.push_back(city.Id);
    // Sorted so that the buttons follow the city numbers, whatever the order of the table.
    std::ranges::sort(ids);
    auto list = Need<UIList>("CityList");
    for (int id : ids) {
        Handle<UIObject> button = list->AddItem();
        button->SetText(cities.GetCityNameById(id));
        // The id is captured by value, since the button is pressed long after the loop has ended.
        button->OnClick.Set(*this, [id] {
            // Asked on each press, as the current city may have changed since the list was built.
            // For the city the player is already in, nothing happens and the page stays open.
            if (Profile<RestaurantProfile>()->CurCityId() == id) return;
            CloseWindow();
            Developers::TravelTo(id);
        });
    }
}

// A story by its number, or by the name of the scene that it begins with, such as TheKey; without either, the score alone.
void CompGameInfoPage::PlayStory() {
    // The field is tried in a fixed order: empty means the score, then a number means a story's
    // id, and only then is it taken as a scene's name. A scene whose name reads as a number could
    // therefore not be reached by name.
    const std::string name = _base->Need<UIInput>("DialogueInput/Input")->Text();
    if (name.empty()) {
        const auto score = NumberIn(*_base, "DialogueScoreInput/Input");
        if (!score) return;
        // In each branch the window closes only once the entry has proved usable, so after a
        // mistake the page is still there to correct it.
        CloseWindow();
        Profile<DialogueProfile>()->DebugSetScore(*score);
    } else if (const auto id = NumberIn(*_base, "DialogueInput/Input")) {
        CloseWindow();
        DialogueManager::Instance()->DialogueTest(*id);
    } else if (Config<DialogueConfig>().QueryByFileNode(name)) {
        CloseWindow();
        DialogueManager::Instance()->DialogueTest(name);
    } else {
        UIWindowHelper::ShowTips(DebugPart::Say("没有这个剧情"));
    }
}

void CompGameInfoPage::FinishDecorations() {
    // Without a number the city is the current one, while room and task fall back to 0.
    const int city = NumberIn(*_base, "DecorationCity/Input").value_or(Profile<RestaurantProfile>()->CurCityId());
    Profile<DecorationTaskProfile>()->DebugFinishedTask(city, NumberIn(*_base, "DecorationRoom/Input").value_or(0),
                                                        NumberIn(*_base, "DecorationTask/Input").value_or(0));
}

// Pressing the button clears nothing by itself. Only the confirm callback does, and it closes the
// debug window before starting anew.
void CompGameInfoPage::AskToClear() {
    Windows()
        .Open<CommonTipsWindow>({.Title = "⚠⚠⚠",
                                 .Tips = DebugPart::Say("当前操作会清除你的存档，是否继续？"),
                                 .ShowConfirmButton = true,
                                 .ConfirmCallback =
                                     [] {
                                         CloseWindow();
                                         Developers::BeginAnew();
                                     },
                                 .ShowQuitButton = true})
        .Detach();
}

void CompGameInfoPage::SettleEvent() {
    const auto event = NumberIn(*_base, "ActivityEventIdInput/Input");
    // The id must be a number, but the event's name goes to the server just as typed.
    if (!event) return;
    SettleRankEventRequest request;
    request.EventName = _base->Need<UIInput>("ActivityInput/Input")->Text();
    request.EventId = *event;
    // Sent without waiting, and the answer is not looked at here.
    ServerHttpApi::SettleRankEvent(request).Detach();
}

// The players are a developer's own test accounts: --setting TestPlayers=id,id.
void CompGameInfoPage::JoinEvent() {
    const auto event = NumberIn(*_base, "ActivityEventIdInput/Input");
    if (!event) return;
    GetRankEventLeaderboardRequest request;
    request.EventName = _base->Need<UIInput>("ActivityInput/Input")->Text();
    request.EventId = *event;
    // One request object serves all players: getline writes each id straight into UserId. With
    // TestPlayers=11,12 two leaderboard requests go out, one for 11 and one for 12, both for the
    // same event.
    std::istringstream players(Settings::Get("TestPlayers"));
    while (std::getline(players, request.UserId, ',')) ServerHttpApi::GetRankEventLeaderboard(request).Detach();
}

void CompGameInfoPage::SkipReturnDays() {
    const auto day = NumberIn(*_base, "ReturnTaskInput/Input");
    // Both ends of the range are allowed; anything outside is ignored without a message.
    if (!day || *day < 0 || *day > ReturnTaskProfile::MaxDay) return;
    // 0 removes the debug day, while 3 sets it to 3.
    Profile<ReturnTaskProfile>()->DebugDay = *day == 0 ? std::nullopt : day;
}

template <class Create>
void CompGameInfoPage::CreateStylingTask(Create create) {
    // The number is checked before the cast to the enum, so only 0, 1 and 2 reach the profile. For
    // 3, or for no number, the error text is written into the input itself and replaces what was
    // typed.
    const auto difficulty = NumberIn(*_base, "DressUpTaskLabel_Input/Input");
    if (difficulty && *difficulty >= 0 && *difficulty <= 2)
        (*Profile<DressUpTaskProfile>().*create)(static_cast<DailyTaskDifficulty>(*difficulty));
    else
        _base->Need<UIInput>("DressUpTaskLabel_Input/Input")->SetText(DebugPart::Say("难度错误"));
}

}  // namespace Game
