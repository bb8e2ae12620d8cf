/*
 * Draws the steps of a region's ladder from the states in the map profile and hands out what
 * belongs to them. SetData sets the region and level that all later calls rely on, so it must come
 * first. Each claim changes the profile before anything is shown, and the windows only present
 * what was granted. The free presents follow the growing way, while the golden ones wait for a
 * touch.
 */
#include "Game/MiniMapActivity/LadderNodes.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/MiniMapHelpWindows.h"
#include "Game/MiniMapActivity/MiniMapMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(CompRestaurantLevel);
UI_CLASS(CompRestaurantRewardLevel);

static Handle<MiniMapProfile> Map() {
    return Profile<MiniMapProfile>();
}

void CompRestaurantLevel::SetData(int region, int level) {
    _region = region;
    _level = level;
    const LevelState state = Map()->GetLevelState(region, level);
    auto button = Need<UIComponent>("LevelBtn");
    button->SetText(level > 0 ? std::to_string(level) : "");
    SelectPage("LevelState", EnumName(state));
    button->SelectPage("BtnState", EnumName(state));
    // Only the current level can be started from here; passed and later ones don't react.
    button->SetTouchable(state == LevelState::Current);
    // The way is either full or empty. ShowLevelGrow sets it back to 0 and lets it fill before the
    // player's eyes.
    Need<UIProgressBar>("Progress")->SetValue(state == LevelState::Passed ? 100 : 0);
    if (state == LevelState::Current) PutIcon().Detach();
}

Task<> CompRestaurantLevel::PutIcon() {
    co_await ToolkitUtils::CreateObjectToGGraph("MiniMapCommon/Prefab/LevelBtn_" + IconName() + ".prefab",
                                                Need<UIGraph>("LevelBtn/GraphIcon"), 100);
}

void CompRestaurantLevel::HideProgress() {
    Need("Progress")->SetVisible(false);
}

Task<> CompRestaurantLevel::ShowLevelGrow() {
    constexpr float GrowSeconds = 0.8f;
    // Without a value there is nothing to grow, and the step stays as SetData drew it. A value
    // with no presents in it still lets the way grow but opens no window.
    const std::optional<Granted> presents = Map()->TakeGrowth(_region, _level, "MiniMapFreeReward");
    if (!presents) co_return;
    TouchHold hold;
    auto way = Need<UIProgressBar>("Progress");
    way->SetValue(0);
    co_await way->TweenTo(100, GrowSeconds).WaitForEnd();
    // The hold covers only the growing. It must end before the presents open, because their window
    // waits for the player to close it.
    hold.Release();
    if (!presents->IsEmpty()) co_await ShowUntilClosed(*presents);
}

// With presents

void CompRestaurantRewardLevel::SetData(int region, int level) {
    // The base comes first: it stores the region and level that Refresh reads below.
    CompRestaurantLevel::SetData(region, level);
    Need("KeyLoader")->SetIcon(FeastLook::KeyUrlOf(region));
    Need("GoldText")->SetText(FeastLook::KeyNameOf(region));
    Fill(Need<UIList>("FreeRewardsList"), Map()->GetFreeRewards(region, level), false);
    Fill(Need<UIList>("GoldRewardsList"), Map()->GetGoldRewards(region, level), true);
    Need("FreeClaimed")->SetVisible(Map()->GetLevelState(region, level) == LevelState::Passed);
    Need("BtnClaim")->OnClick.Set(this, [this] { ClaimGold(); });
    Refresh();
}

void CompRestaurantRewardLevel::Refresh() {
    const LevelRewardState state = Map()->GetGoldState(_region, _level);
    SelectPage("RewardState", EnumName(state));
    Need("BtnClaim")->SetVisible(state == LevelRewardState::WaitClaim);
}

// Clothes come first and are shown larger; golden ones can be looked at on the heroine.
void CompRestaurantRewardLevel::Fill(Handle<UIList> list, const std::vector<Reward>& rewards, bool isGold) {
    // SetData may run again on the same step, so the old cells are given back before new ones
    // come.
    list->ReturnAll();
    for (const Reward& reward : rewards) {
        const ClothingEntry* clothes = Config<ClothingConfig>().QueryById(reward.Id);
        const std::string cell = clothes ? "CompSkinRewardItem" : "CompNormalRewardItem";
        // Golden clothes go in at the front, everything else at the end. Gold, dress, hat as
        // golden presents thus become hat, dress, gold.
        auto item = list->InsertItem(clothes && isGold ? 0 : list->ChildCount(), "ui://MiniMapPackage_Common/" + cell)
                        .As<UIComponent>();
        auto icon = item->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(item->Need<UIText>("title"));
        icon->SetData(reward).Detach();
        if (!clothes) continue;
        // Pages count from 0 and rarities from 1: rarity 2 shows page 1, and 5 is held at 3 and
        // shows page 2.
        item->SelectPage("Rarity", std::clamp(clothes->Rarity, 1, 3) - 1);
        // The touch comes long after this loop has ended, so the handler keeps copies of the id
        // and the region.
        if (isGold)
            item->OnClick.Set(this, [id = reward.Id, region = _region] {
                Windows().Open<MiniMapClothingDisplayWindow>({id, region}).Detach();
            });
    }
}

int CompRestaurantRewardLevel::GetClothingRarity() const {
    // The first clothes in the list decide, with their rarity as configured and not held to 1 to
    // 3.
    for (const Reward& reward : Map()->GetGoldRewards(_region, _level))
        if (const ClothingEntry* clothes = Config<ClothingConfig>().QueryById(reward.Id)) return clothes->Rarity;
    return -1;
}

void CompRestaurantRewardLevel::ClaimGold() {
    const Granted presents = Map()->ClaimGold(_region, _level, "MiniMapGoldReward");
    Refresh();
    // Sent after the claim, so that whoever listens finds the profile already changed.
    Messages().DispatchMessage(MessageKey::MiniMap_RefershBtnClaimAll);
    if (!presents.IsEmpty()) ShowUntilClosed(presents).Detach();
}

Task<> CompRestaurantRewardLevel::GiveFirstRewards() {
    co_await Milliseconds(300);
    // The first presents belong to the region and not to a level, so the level of this step plays
    // no part.
    const Granted presents = Map()->TakeFirstRewards(_region, "MiniMapFreeReward");
    if (!presents.IsEmpty()) co_await ShowUntilClosed(presents);
}

}  // namespace Game
