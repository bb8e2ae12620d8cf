#include "Game/DialogueRecaps/DialogueRecapsNavigationWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(DialogueRecapsNavigationWindow);

// In the order in which they are told; a null at the end for those that the player hasn't reached.
static std::vector<const DialogueEntry*> ReachedDialogues(int cityId) {
    const int wonLevel = Profile<RestaurantProfile>()->LevelId;
    auto isReached = [&](const DialogueEntry* story) {
        return Profile<DialogueProfile>()->IsCompleted(story->Id) ||
               (story->TriggerLevelId >= 1 && story->TriggerLevelId < wonLevel);
    };
    std::vector<const DialogueEntry*> stories = Config<DialogueConfig>().QueryRecapsDialogueByCityId(cityId);
    const bool hasMore = std::erase_if(stories, std::not_fn(isReached)) > 0;
    std::ranges::stable_sort(stories, {}, &DialogueEntry::DisplayOrder);
    if (hasMore) stories.push_back(nullptr);
    return stories;
}

static bool IsOpen(const RestaurantDataEntry& restaurant) {
    return restaurant.Region <= Profile<RestaurantProfile>()->MaxPassRegionId() ||
           Profile<BuildingProfile>()->CheckRestaurantBuildingUnlockByRegionId(restaurant.Region);
}

Task<> DialogueRecapsNavigationWindow::Initialize(DialogueRecapsNavigationWindowData data) {
    _dialogueEntries = ReachedDialogues(data.CityId);
    _restaurants = Config<RestaurantConfig>().GetRestaurantsByCityId(data.CityId);
    auto panel = Content()->Need<UIComponent>("CompPanel");
    panel->Need("TextTitle")->SetText(Config<CityConfig>().GetCityNameById(data.CityId));
    CloseWith(panel->Need<UIButton>("BtnClose"));

    _listRestaurant = panel->Need<UIList>("ListRestaurant");
    _listRestaurant->SetRenderer(
        [this](int index, Handle<UIObject> item) { ShowRestaurant(index, *item.As<UIComponent>()); });
    _listDialogue = panel->Need<UIList>("ListDialogue");
    _listDialogue->MakeVirtual();
    _listDialogue->SetRenderer(
        [this](int index, Handle<UIObject> item) { ShowDialogue(index, *item.As<UIComponent>()); });
    _listDialogue->SetCount(static_cast<int>(_dialogueEntries.size()));
    _listDialogue->Scroll()->OnScroll.Add(this, [this] { FollowScrolling(); });
    if (!_restaurants.empty()) SelectRestaurant(_restaurants.front()->Id);
    return {};
}

void DialogueRecapsNavigationWindow::ShowRestaurant(int index, UIComponent& item) {
    const RestaurantDataEntry& restaurant = *_restaurants[static_cast<size_t>(index)];
    const bool isOpen = IsOpen(restaurant);
    item.SetTouchable(isOpen);
    item.SelectPage("ShowStatus", !isOpen                                         ? "Lock"
                                  : restaurant.Id == _currentSelectedRestaurantId ? "Selected"
                                                                                  : "Unselected");
    item.Need("TextTitle")->SetText(StringUtils::GetLocalizedText(isOpen ? restaurant.TextId : "ALBUM_UNKNOW"));
    if (!isOpen) return;
    item.Need("LoaderReataurant")->SetIcon(Format("ui://DialogueRecapsPackage/icon_{0}", restaurant.Id));
    item.OnClick.Set(this, [this, id = restaurant.Id] { GoToRestaurant(id); });
}

void DialogueRecapsNavigationWindow::ShowDialogue(int index, UIComponent& item) {
    const DialogueEntry* story = _dialogueEntries[static_cast<size_t>(index)];
    item.SetTouchable(story != nullptr);
    item.SelectPage("ShowStatus", story ? "Unlock" : "Lock");
    if (!story) return;
    item.Need("TextTitle")->SetText(StringUtils::GetLocalizedText(story->RecapsTitle));
    item.Need("TextChapter")
        ->SetText(StringUtils::GetLocalizedString("ALBUM_CHAPTER_0_0", story->CityId % 1000, index + 1));
    item.OnClick.Set(this, [id = story->Id] { DialogueManager::Instance()->DialogueRecaps(id); });
}

void DialogueRecapsNavigationWindow::SelectRestaurant(int restaurantId) {
    if (std::exchange(_currentSelectedRestaurantId, restaurantId) != restaurantId)
        _listRestaurant->SetCount(static_cast<int>(_restaurants.size()));
}

// To its first story, or to those that are still to come.
void DialogueRecapsNavigationWindow::GoToRestaurant(int restaurantId) {
    auto isOfIt = [&](const DialogueEntry* story) { return story && story->RestaurantId == restaurantId; };
    const auto first = std::ranges::find_if(_dialogueEntries, isOfIt);
    const int last = static_cast<int>(_dialogueEntries.size()) - 1;
    if (last >= 0)
        _listDialogue->ScrollToItem(std::min(static_cast<int>(first - _dialogueEntries.begin()), last), true, true);
    SelectRestaurant(restaurantId);
}

void DialogueRecapsNavigationWindow::FollowScrolling() {
    const int count = static_cast<int>(_dialogueEntries.size());
    if (count == 0) return;
    const int first = std::min(_listDialogue->ChildToItem(0), count - 1);
    if (const DialogueEntry* story = _dialogueEntries[static_cast<size_t>(std::max(first, 0))])
        SelectRestaurant(story->RestaurantId);
}

}  // namespace Game
