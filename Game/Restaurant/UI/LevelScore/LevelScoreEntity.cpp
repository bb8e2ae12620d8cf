/*
 * Fills one entry of the level list with its difficulty, number, lock state and stars, and marks
 * the unearned stars whose rewards include a restaurant key.
 */
#include "Game/Restaurant/UI/LevelScore/LevelScoreEntity.h"

#include <algorithm>

#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(LevelScoreEntity);

void LevelScoreEntity::Init(const LevelEntry& level, int score, bool unLock) {
    SelectPage("Difficulty", level.Diff);
    auto button = Need<UIComponent>("BtnLevel");
    button->SelectPage("status", unLock ? 1 : 0);
    button->Need("Text")->SetText(std::to_string(level.CityLvl));
    // Stars are numbered from 1 in the layout, and the first missing number ends the loop.
    for (int i = 1; auto star = Find<UIComponent>("Star_" + std::to_string(i)); ++i) {
        star->SelectPage("status", i <= score ? 1 : 0);
        size_t place = static_cast<size_t>(i) - 1;
        // Rewards count from 0: with a score of 1, Star_2 looks into Rewards[1].
        bool hasKey = i > score && place < level.Rewards.size() &&
                      std::ranges::count(level.Rewards[place].Ids, CurrencyConfig::RestaurantKey) > 0;
        MarkKey(star, hasKey);
    }
}

void LevelScoreEntity::MarkKey(const Handle<UIComponent>& star, bool hasKey) {
    auto key = star->Need<UIComponent>("CompRestaurantKey");
    key->SetVisible(hasKey);
    // Stops the animation as well, so it does not run on behind a hidden key.
    if (!hasKey) return key->Transition("Show").Stop();
    key->SetScale(1.3f);
    key->Transition("Show").Play({}, -1, 0.5f);
}

}  // namespace Game
