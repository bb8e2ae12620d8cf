/*
 * Serves ingredients from a source that does not run out, either to one fixed target or to one
 * drawn from several. A tap bounces the source and calls the Serve of the concrete class, which
 * offers the food to the target. A target that accepts can have the food handed over through
 * TransferTo, which also makes it hop onto the plate. Extra ingredients chosen beforehand travel
 * along and are dropped after a successful tap.
 */
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Random.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/FoodFlight.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(IngredientContainer);
REGISTER_CLASS(IngredientContainerRandomTarget);

using SoundEffectTypeExtensions::Convert2SoundEffect;

// Keeps the scale at rest, to which each bounce returns first.
void IngredientSource::OnCreate() {
    _initScale = GetObject().LocalScale();
}

Handle<IServeSource> IngredientSource::OnRequestToServe(Handle<IServeTarget>) {
    return this;
}

Task<> IngredientSource::TransferTo(Handle<IServeTarget> target) {
    auto place = target.As<ProductContainer>();
    Handle<ProductHolder> plate = FoodHops && place ? place->ProductHolder : nullptr;
    // The children are counted before the handover, so that only new food hops. If the plate had
    // two children and now has three, just the one at index 2 moves. Without a plate at this point
    // the food arrives without a hop.
    size_t before = plate ? plate->GetObject().Children().size() : 0;
    target->OnReceived(Ingredients());
    if (plate)
        for (size_t i = before; i < plate->GetObject().Children().size(); ++i)
            HopFrom(WhereFoodComesFrom(), plate->GetObject().Children()[i]);
    co_return;
}

void IngredientSource::SquashOnTap() {
    if (!IsNotPlayPlayElasticAnimation) Squash(Owner(), _initScale);
}

// The touch sound is for a failed attempt only, and ClickEvent is for a successful one.
bool IngredientSource::ServeOnTap() {
    if (!Serve()) {
        PlaySound(Convert2SoundEffect(_touchSound));
        return false;
    }
    ClickEvent.Raise();
    return true;
}

bool IngredientSource::OnSingleTapped() {
    SquashOnTap();
    return ServeOnTap();
}

// The box's own ingredients come first, which matters to a device that picks a place for orders,
// as it takes the dish group from the first one.
std::vector<int> IngredientContainer::Ingredients() const {
    std::vector<int> all = _ingredients;
    all.insert(all.end(), _additionalIngredients.begin(), _additionalIngredients.end());
    return all;
}

void IngredientContainer::SetAdditionalIngredients(std::vector<int> ids) {
    _additionalIngredients = std::move(ids);
}

bool IngredientContainer::Serve() {
    if (!_target) return false;
    if (!_target.As<CustomerManager>()) return _target->OnServed(this, ServeAll());
    // Customers look at plates, so there is one for this moment.
    int group = _ingredients.empty() ? -1 : Config<IngredientConfig>().GetDishGroupById(_ingredients[0]);
    // The plate is kept in the member while OnServed runs, since the customers get only this
    // container as their source.
    ProductHolder = Level()->ProductManager->CreateProductHolder(group, Owner(), ContainerIndex);
    ProductHolder->AddIngredients(_ingredients, false, LinkID);
    ProductHolder->AddIngredientsData(_ingredients);
    bool isTaken = _target->OnServed(this, ServeAll());
    // Serving may already have done away with the plate, hence the check. Clearing the handle ends
    // its use with this one attempt.
    if (ProductHolder) ProductHolder->GetObject().Destroy();
    ProductHolder = nullptr;
    return isTaken;
}

bool IngredientContainer::OnSingleTapped() {
    SquashOnTap();
    // Raised before the attempt, so listeners also hear of taps that serve nothing.
    ClickEventAfterServe.Raise();
    if (NeedExteraIngredients && _additionalIngredients.empty()) {
        // Nothing was chosen to go along; a lesson may say so.
        if (auto device = _target.As<ContainerGroup>(); device && !device->ProductContainers.empty())
            Guides().CheckGuideTrigger<TriggerGuideType::CookingStepError>(_ingredients, {},
                                                                           device->ProductContainers[0]->Owner());
        return false;
    }
    if (!ServeOnTap()) return false;
    // Only now may the extras go: Ingredients() includes them during serving, and after a failed
    // tap they stay for the next one.
    _additionalIngredients.clear();
    return true;
}

// Until the lesson is complete the first target is certain, so that the lesson can count on it.
// After that, weights 1 and 3 with a draw of 2.5 leave 1.5 and then -1.5, which picks the second
// target. If the weights don't match the targets in number, all have the same chance.
Handle<IServeTarget> IngredientContainerRandomTarget::Target() const {
    if (_targets.empty()) return nullptr;
    const bool isTaught = GuideId == -1 || DebugProfile::IsSkipAllGuide || Guides().CheckGuideComplete(GuideId);
    if (!isTaught) return _targets[0];
    if (_weights.size() != _targets.size()) return Random::Shared().Pick(_targets);
    float rest = Random::Shared().Range(0.0f, std::accumulate(_weights.begin(), _weights.end(), 0.0f));
    for (size_t i = 0; i < _weights.size(); ++i) {
        rest -= _weights[i];
        if (rest <= 0) return _targets[i];
    }
    return _targets[0];
}

bool IngredientContainerRandomTarget::Serve() {
    // Each call of Target() may draw another one, so the result is kept for both the serving and
    // the animation.
    Handle<IServeTarget> target = Target();
    const bool isTaken = target && target->OnServed(this, ServeAll());
    if (isTaken) PlaySound(ThrowSound, {.Pitch = ThrowPitch});
    if (Thrower) {
        // The animations count from 1: the target at index 1 plays "throw2". Without a target
        // nothing was taken, and the number goes unused.
        const auto number = std::ranges::find(_targets, target) - _targets.begin() + 1;
        Thrower->PlaySkeletonAnim(isTaken ? "throw" + std::to_string(number) : "shrug", false, "idle", true);
    }
    return isTaken;
}

Vec3 IngredientContainerRandomTarget::WhereFoodComesFrom() const {
    return Thrower ? Thrower->GetObject().Position() : IngredientSource::WhereFoodComesFrom();
}

}  // namespace Game
