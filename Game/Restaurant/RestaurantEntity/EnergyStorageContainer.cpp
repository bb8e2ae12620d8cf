/*
 * Collects several feeds into one dish and serves it by itself when the count reaches CookingNum.
 * OnServed takes a feed and starts Charging, which awaits the animations and timer of
 * WorkThroughFeed and then either waits for more or tries to serve. _customerCookNum holds the
 * feeds so far and survives a failed serve, so a full device keeps its dish. BeginAnew clears the
 * count, the full mark and the timer together.
 */
#include "Game/Restaurant/RestaurantEntity/EnergyStorageContainer.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Utilities/ListExtensions.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(EnergyStorageContainer);

void EnergyStorageContainer::OnCreate() {
    OnLevelPause(this, [this](bool stands) {
        // Resumes at _pace, the speed last worked out by SetPace, so a paused animation keeps its
        // stretched length.
        if (CookAnimation) CookAnimation->SetTimeScale(stands ? 0 : _pace);
    });
}

void EnergyStorageContainer::OnStart() {
    if (CookAnimation) CookAnimation->TryPlaySkeletonAnim("idle", true);
}

int EnergyStorageContainer::CookingNum() const {
    int id = ContainerGroup->LinkedIdForCookerNum();
    return AtLevel(Config<DeviceConfig>().GetPortions(id), Level()->GetEntityLevel(id));
}

bool EnergyStorageContainer::OnServed(Handle<IServeSource> source, bool serveAll) {
    // _working is static, so while one device works through a feed, every device of this class
    // refuses new ones.
    if ((Intake.ServiceTargetSingleAssociation && !IntakeRules::HasRoomInTargets(*this)) || _working) return false;
    // An empty place with a full count means the dish is gone without Charging having reset it;
    // otherwise this feed would count towards the old dish.
    if (IsEmpty() && _customerCookNum >= CookingNum()) {  // the last product was taken by hand
        BeginAnew();
    }
    // Only the first feed lies on the place; the further ones count although it refuses them.
    if (!ProductContainer::OnServed(source, serveAll) && IsEmpty()) return false;
    if (!AcceptIngredientId.empty() && !ListExtensions::IsTrueContainsAll(AcceptIngredientId, source->Ingredients()))
        return false;
    Charging().Detach();
    return true;
}

Task<> EnergyStorageContainer::Charging() {
    // With a CookingNum of 3, the first two feeds end after this step and the third goes on to
    // serve.
    co_await WorkThroughFeed();
    if (_customerCookNum < CookingNum()) co_return;
    if (CookAnimation) CookAnimation->TryPlaySkeletonAnim("idle", true);
    Handle<Game::ProductHolder> plate = ProductHolder;
    // If nobody takes the dish, plate and count stay. A further feed leads here again and makes
    // another attempt.
    if (!Touch.TryServe(*this, false)) co_return;  // nobody has touched it, so it is nobody's mistake
    // Serving may already have cleared or replaced the plate, so it is removed only if it is still
    // the one remembered above.
    if (plate && ProductHolder == plate) RemoveProduct();
    BeginAnew();
}

void EnergyStorageContainer::BeginAnew() {
    _customerCookNum = 0;
    _isFull = false;
    MultistageCookerTimer->Reset();
}

Task<> EnergyStorageContainer::WorkThroughFeed() {
    // Gives the turn back on every way out of the coroutine, including the early return and an
    // exception. It does so only if the turn still belongs to this device.
    struct Turn {
        Handle<EnergyStorageContainer> Device;
        ~Turn() {
            if (_working == Device) _working = nullptr;
        }
    } turn{this};
    _working = this;
    // Capped at CookingNum, so a feed into a full device repeats the last stage instead of asking
    // for an animation beyond it.
    if (_customerCookNum < CookingNum()) ++_customerCookNum;
    const std::string number = std::to_string(_customerCookNum);

    float speed = 1;
    bool isAtOnce = false;
    bool isFlashPot = Level()->LevelInfo()->LevelBuffs.CheckFlashPotEnable(speed, isAtOnce);
    Task<> work;
    const bool isLast = _customerCookNum >= CookingNum();
    Level()->CheckTimeScale(speed);
    // The last feed also plays "work6", so both lengths have to fit into its working time.
    SetPace(speed, "work" + number, isLast ? "work6" : "");
    if (!isFlashPot) {
        PlayAudio();
        // Kept and awaited further down, so that the timer is started without waiting for the
        // animation to end. With a flash pot it stays empty and a single frame is waited instead.
        work = Play("work" + number);
    }
    MultistageCookerTimer->StartStage(CookerTimer::Type::Working, ContainerGroup->LinkedIdForCookerTime(),
                                      ContainerGroup->LinkedIdForCookerNum(), ContainerGroup->_fixWorkTime, false);
    // The timer gets the plain speed and not _pace, which also contains the stretching to
    // _fixWorkTime; the timer was handed that time itself.
    MultistageCookerTimer->FlowRate = speed;
    if (isFlashPot) co_await NextFrame();
    co_await work;
    if (CookAnimation) CookAnimation->TryPlaySkeletonAnim("done" + number, false);
    if (_customerCookNum < CookingNum()) co_return;
    // What comes into a full one makes no other dish.
    if (isAtOnce && !_isFull) Level()->LevelInfo()->LevelBuffs.CostBuff(EffectType::FlashPot, true);
    co_await Play("work6");
    _isFull = true;
}

// Where a piece has a time of its own, the animations take just that.
void EnergyStorageContainer::SetPace(float speed, const std::string& work, const std::string& end) {
    if (!CookAnimation) return;
    const float length =
        CookAnimation->GetAnimationTime(work) + (end.empty() ? 0 : CookAnimation->GetAnimationTime(end));
    const float seconds = ContainerGroup->_fixWorkTime;
    // Animations of 2 and 1 seconds with a fixed time of 6 give 1 * 3 / 6 = 0.5 at speed 1, so
    // they last 6 seconds. Without a fixed time or any length the speed is used as it is, which
    // also avoids dividing by zero.
    _pace = seconds > 0 && length > 0 ? speed * length / seconds : speed;
    CookAnimation->SetTimeScale(_pace);
}

// One that the device lacks counts as ended.
Task<> EnergyStorageContainer::Play(std::string animation) {
    if (CookAnimation && CookAnimation->IsExistAnimation(animation)) co_await PlayAndWait(CookAnimation, animation);
}

}  // namespace Game
