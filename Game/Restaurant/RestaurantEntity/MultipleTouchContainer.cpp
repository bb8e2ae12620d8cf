/*
 * Counts the taps and the portions of one product, and both counters drive the skeleton and the
 * touch events. New food sets the portions and clears the taps; early taps only prepare, later
 * ones go on to the base class to serve. Taking the last portion empties the container and clears
 * both counters.
 */
#include "Game/Restaurant/RestaurantEntity/MultipleTouchContainer.h"

#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

REGISTER_CLASS(MultipleTouchContainer);

void MultipleTouchContainer::OnStart() {
    SkeletonAnim->PlaySkeletonAnim(_saveNum > 0 ? "done" : "idle", true);
}

bool MultipleTouchContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    if (!ProductContainer::OnServed(source, serveAll)) return false;
    BeginPortions();
    return true;
}

void MultipleTouchContainer::OnReceived(const std::vector<int>& ingredients) {
    ProductContainer::OnReceived(ingredients);
    // Portions already being counted are kept, so taps and servings made so far aren't undone.
    if (_saveNum < 1) BeginPortions();  // a lesson has put it there
}

void MultipleTouchContainer::BeginPortions() {
    _saveNum = IsFixedAmount ? FixedAmount : Level()->GetEntityLevel(AmountLinkId);
    _touchNum = 0;
    SkeletonAnim->PlaySkeletonAnim("done", true);
}

void MultipleTouchContainer::RaiseTouchEvent() {
    if (ListExtensions::IsInvalidIndex(TouchEvents, _touchNum))
        TouchEvents[static_cast<size_t>(_touchNum)].TouchAction.Raise(_touchNum);
    ++_touchNum;
}

void MultipleTouchContainer::ShowPortionsLeft() {
    SkeletonAnim->TryPlaySkeletonAnim("left" + std::to_string(_saveNum), true);
}

bool MultipleTouchContainer::OnSingleTapped() {
    SquashPart(ElasticTrans);
    if (_saveNum < 1) return false;
    // With PrevTouchNum 2 and three portions, the first two taps raise events 0 and 1 and the
    // second shows "left3"; the third goes on to the base class.
    if (_touchNum >= PrevTouchNum) return ProductContainer::OnSingleTapped();
    RaiseTouchEvent();
    if (_touchNum == PrevTouchNum) ShowPortionsLeft();
    return true;
}

bool MultipleTouchContainer::Serve() {
    if (_saveNum < 1 || !OfferPlate()) {
        FailServeResponse.Raise();
        return false;
    }
    TakePortion();
    if (IsEmpty() && AutoFill()) Refill();
    SuccessfulServeResponse.Raise();
    return true;
}

void MultipleTouchContainer::TakePortion() {
    while (_touchNum < PrevTouchNum) RaiseTouchEvent();  // whoever takes it without a tap prepares it, too
    // The last portion returns before another event is raised, because RemoveProduct has just set
    // _touchNum back to 0 and the next food must start from there.
    if (--_saveNum < 1) return RemoveProduct();
    RaiseTouchEvent();
    ShowPortionsLeft();
}

void MultipleTouchContainer::RemoveProduct() {
    ProductContainer::RemoveProduct();
    _saveNum = _touchNum = 0;
    SkeletonAnim->PlaySkeletonAnim("idle", true);
}

bool MultipleTouchContainer::OnDoubleTapped() {
    if (_saveNum < 1 || ListExtensions::IsInvalidIndex(TouchEvents, _touchNum)) return false;
    return ProductContainer::OnDoubleTapped();
}

}  // namespace Game
