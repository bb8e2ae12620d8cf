/*
 * Fills one row of the task list from a stored task and its table entry, and picks the pages that
 * show its state, its steps and its price.
 */
#include "Game/Decoration/DecorationTaskItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(DecorationTaskItem);

// The first answer that fits wins, so a lock or a missing level hides everything after it, and the
// stars are counted last. With UnlockLv 8 a player at level 7 sees LevelLock; at 8 the level is
// enough.
const char* DecorationTaskItem::CheckItemPage() const {
    const DecorationTaskEntry& task = *Entry();
    if (task.Lock) return "Locked";
    if (Profile<RestaurantProfile>()->LevelId < task.UnlockLv) return "LevelLock";
    if (_task->Status == TaskStatus::Completed) return "Completed";
    const bool canPay = Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::DecorateCoin, task.Stars);
    return canPay ? "Activated" : "Condition";
}

void DecorationTaskItem::Init(const TaskRef& task, Callback confirmed) {
    // Must come first, for Entry and CheckItemPage read it. The task needs its row in the table.
    _task = task;
    const DecorationTaskEntry& entry = *Entry();
    Need("Text_Des")->SetText(StringUtils::GetLocalizedText(entry.TextId));
    Need("Icon")->SetIcon(entry.GetTaskIconUrl());
    SelectPage("Status", CheckItemPage());
    SelectPage("Type", entry.IsProgress() ? "Progress" : "Normal");
    // With three pieces and one done the bar stands at 1 of 3; a task with one piece or none
    // leaves it alone.
    if (auto steps = Need<UIProgressBar>("ProgressBar"); entry.IsProgress()) {
        steps->SetMax(entry.ProgressMax());
        steps->SetValue(_task->Progress);
    }
    Need("TextLevelLock")
        ->SetText(
            StringUtils::GetLocalizedString("TIPS_LOCKED_MINI", Config<LevelConfig>().GetCityLvlById(entry.UnlockLv)));
    Need("Text_Value")->SetText(Format("-{0}", entry.Stars));
    auto confirm = Need<UIComponent>("Btn_Confirm");
    confirm->SelectPage("Cost", entry.Stars > 0 ? "Stars" : "None");
    confirm->Need("Text_Value")->SetText(std::to_string(entry.Stars));
    confirm->OnClick.Set(this, std::move(confirmed));
}

}  // namespace Game
