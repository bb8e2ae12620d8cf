// What lessons in a restaurant need: guests who order just what is explained, and a finger that reaches the stove.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/Touch/ContainerTapResponder.h"

namespace Game {
namespace {

Handle<ProductContainer> Place(const std::string& path) {
    Handle<LevelManager> level = LevelManager::Instance();
    Handle<SceneObject> found = level && level->WorkTable ? level->WorkTable->Find(path) : nullptr;
    if (!found) Log::Warn("This kitchen has no " + path + " for the lesson");
    return found ? found->Get<ProductContainer>() : nullptr;
}

// Until somebody has sat down and ordered, so that what is explained can be seen, and the level can stand still for it.
Task<> WaitForOrder() {
    constexpr double Patience = 6;
    double end = Clock::Time() + Patience;
    co_await Until([end] {
        Handle<LevelManager> level = LevelManager::Instance();
        return !level || !level->CustomerManager->GetWaitingCustomers().empty() || Clock::Time() > end;
    });
}

// The food that the step points at may still need a moment, by the device's level.
Task<> WaitForFood(const GuideEntry& step) {
    constexpr double Patience = 12;
    double end = Clock::Time() + Patience;
    Handle<SceneObject> found = SceneObject::FindActive(step.HighLights.at(0).TargetPath);
    Handle<ProductContainer> place = found ? found->Get<ProductContainer>() : nullptr;
    if (place) co_await Until([=] { return !place || place->IsReadyToServe() || Clock::Time() > end; });
}

// Guests who order just what is explained, and what lies ready for them.
Task<> SetStage(const GuideEntry& step) {
    Handle<LevelManager> level = LevelManager::Instance();
    if (level && step.AwaitsFood) return WaitForFood(step);
    if (!level || !step.SeatsGuests()) return {};
    for (const GuideGuest& guest : step.Guests.empty() ? std::vector<GuideGuest>(1) : step.Guests)
        level->CustomerManager->ForceCreateCustomer(step.ExtendIds(), guest.Mood, guest.Seat, guest.Customer);
    for (const GuideServing& ready : step.Served)
        if (auto place = Place(ready.Place)) place->ForceReceivedDish(ready.Dish);
    return WaitForOrder();
}
REGISTER(GuidePreparation{{}, SetStage});

// The first pet: it must have come along, and shows its skill when the player touches it.
REGISTER(GuideCondition{{Lessons::FirstPet}, [] { return PersistentObjectLocator::Get<LevelInfo>().PetId > 0; }});
REGISTER(GuidePreparation{{Lessons::FirstPet}, [](const GuideEntry&) -> Task<> {
                              if (auto level = LevelManager::Instance()) level->ForceChangePetLeftEnergy(2);
                              return {};
                          }});
REGISTER(GuideText{{Lessons::FirstPet, Lessons::PetSkill}, [](int, const std::string& key) {
                       return StringUtils::GetLocalizedString(
                           key,
                           Profile<PetProfile>()->QueryPetNameById(PersistentObjectLocator::Get<LevelInfo>().PetId));
                   }});
REGISTER(GuideDeed{{Lessons::PetSkill}, [] { Messages().DispatchMessage(MessageKey::Guide_ForceShowPetSkill); }});

// Nobody wants to be taught over his victory.
REGISTER(GuideCondition{{}, [] { return !Windows().IsShowingWindow("GameWinWindow"); }});

// A crate answers while its device has room for what lies in it. When all of the griddle is in use, the meat that a
// lesson misses is on its way already.
REGISTER(GuideAnswer{GUIType::Cooking, [](const Handle<SceneObject>& target) {
                         auto crate = target->Get<IngredientContainer>();
                         auto device = crate ? crate->_target.As<ContainerGroup>() : nullptr;
                         return !device || !device->IsFull() ||
                                std::ranges::any_of(device->ProductContainers, [&](const auto& place) {
                                    return place->IsActiveAndEnabled() && place->CanAccept(crate);
                                });
                     }});

void TouchKitchen(const Handle<SceneObject>& target, const GuideEntry& step) {
    if (auto payment = target->Get<Expense>()) return payment->GetExpense(true);
    Handle<ContainerTapResponder> responder = target->Get<ContainerTapResponder>();
    if (!responder) return Log::Warn("The lesson's finger finds nothing to touch on " + target->Name());
    bool isTwice =
        step.TriggerType == TriggerGuideType::FoodBurned || step.ActionType == GuideActionType::DoubleClickButton;
    isTwice ? responder->OnDoubleTapped() : responder->OnSingleTapped();
}
REGISTER(GuideTouch{GUIType::Cooking, TouchKitchen});

}  // namespace
}  // namespace Game
