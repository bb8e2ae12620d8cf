/*
 * Runs one chosen power through a cycle of states: it charges while orders are completed, stands
 * by when full, acts when the button is clicked and then charges again. Messages drive it:
 * ChooseProp sets _propEntry, which must be there before the later steps read it, AddEnergy fills
 * _curEnergy, and TriggerSkill lets Fire start the matching show as a detached coroutine. Powers
 * with a duration are ended by _activeTimer through SettlementActivation, while the dining car
 * returns to Charge by itself. Since the shows outlive the call that started them, they test their
 * handles again after waiting.
 */
#include "Game/Restaurant/Manager/ExclusivePropManager.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Stage/Template.h"
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/ExclusivePropConfig.h"

namespace Game {

REGISTER_CLASS(ExclusivePropManager);

static void TellGuide(const std::string& what) {
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"ExclusiveProp", what});
}
static void Scale(const Handle<SceneObject>& object, float to, float seconds) {
    if (!object) return;
    Tween::FromTo<float>(object.Life(), object->LocalScale().X, to, seconds,
                         [object](float scale) { object->SetLocalScale(scale); });
}

void ExclusivePropManager::Initialize(int eventId) {
    _eventId = eventId;
    if (ClickBtn) ClickBtn->OnClick.Add(LifeId(this), [this](const Value&) { TriggerSkill(); });
    using namespace MessageKey;
    LifeId self(this);
    Messages().RegisterMessage(Challenge_ChooseExclusiveProps, self, [this](int skill) { ChooseProp(skill).Detach(); });
    Messages().RegisterMessage(OrderEntity_CompleteOrder, this, &ExclusivePropManager::AddEnergy);
    // The active timer runs on real time, so these messages have to stop and restart it along with
    // the level.
    Messages().RegisterMessage(LevelManager_GamePause, self, [this] { Timer::Pause(_activeTimer); });
    Messages().RegisterMessage(Challenge_WaveFinish, self, [this] { Timer::Pause(_activeTimer); });
    Messages().RegisterMessage(LevelManager_GameRunning, self, [this] { Timer::Resume(_activeTimer); });
}

Task<Handle<SceneObject>> ExclusivePropManager::ShowEffect(std::string name, Handle<SceneObject> parent) {
    return AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Restaurants/Common/Prefabs/ExclusiveProp/" + name + ".txt", parent);
}

Task<> ExclusivePropManager::ChooseProp(int skillId) {
    // The skill's type and the power are matched by the spelling of their enum names, so the same
    // name must stand in both enums. The power must also have an entry for this event, or nothing
    // is chosen.
    BuffType power = Config<AmusementParkSkillConfig>().GetSkillType(skillId);
    auto kind = EnumValue<ExclusiveProp>(EnumName(power));
    _propEntry = kind ? Config<ExclusivePropConfig>().QueryByName(*kind, _eventId) : nullptr;
    if (!_propEntry) {
        Log::Error(Format("The skill {0} is no great power of the challenge {1}", skillId, _eventId));
        co_return;
    }
    ChangeState(State::Charge);
    RefreshEnergy();
    TrySetActive(IconNode, true);
    DestroyAllChild(IconNode);
    co_await ShowEffect("ExclusiveProp_" + EnumName(*kind), IconNode);
    ShakeIcon();
}

void ExclusivePropManager::ShakeIcon() {
    if (!IconNode) return;
    Shake(IconNode.Life(), 0.4f, 1, 10, 90, [icon = IconNode](Vec3 by) {
        icon->SetLocalScale(Vec3{1, 1, 1} + by);
    }).OnComplete([icon = IconNode] { icon->SetLocalScale(1); });
}

void ExclusivePropManager::ChangeState(State state) {
    _state = state;
    // The old breathing is stopped before anything else; killed halfway it could leave the icon at
    // 1.07, hence the reset to 1 below.
    _breatheTweener.Kill();
    if (IconNode) {
        IconNode->SetLocalScale(1);
        if (state == State::Standby)
            _breatheTweener = Tween::FromTo<float>(IconNode.Life(), 1, 1.1f, 0.4f, [icon = IconNode](float scale) {
                                  icon->SetLocalScale(scale);
                              }).SetLoops(-1, true);
    }
    TrySetActive(ActiveEffect, state == State::Standby);
}

void ExclusivePropManager::AddEnergy(Vec3 from) {
    // While this power is active, a completed order sends the hp message instead of charging; the
    // state test below then leaves the energy alone.
    if (_state == State::Activation && _propEntry->Type == ExclusiveProp::EnergyHormones)
        Messages().DispatchMessage(MessageKey::Challenge_AddHpByEnergyHormones, _propEntry->Param1, from);
    if (_state != State::Charge) return;
    if (float points = CalculatePoints(); points > 0) {
        // Capped, so a surplus is lost: at 95 of 100, 8 points give 100, and the change to Standby
        // stops further charging.
        _curEnergy = std::min(_curEnergy + points, _propEntry->MaxEnergy);
        TellGuide("FirstGetEnergy");
        if (_curEnergy >= _propEntry->MaxEnergy) {
            ChangeState(State::Standby);
            TellGuide("FirstGetFullEnergy");
        }
    }
    RefreshEnergy();
}

float ExclusivePropManager::CalculatePoints() const {
    const auto& table = Config<ExclusivePropConfig>();
    if (table.ComboRate.empty()) return table.AddValue;
    int combo = Level() ? Level()->CurComboLv() : 0;
    int last = static_cast<int>(table.ComboRate.size()) - 1;
    // Combo 1 takes the first rate, and 0 does too; beyond the table the last one holds. With
    // rates 1, 1.5 and 2 and an AddValue of 4, combo 2 gives 6 and combo 9 gives 8.
    return table.AddValue * table.ComboRate[static_cast<size_t>(std::clamp(combo - 1, 0, last))];
}

bool ExclusivePropManager::ShowTrigger() const {
    // With 100 needed, this is true from 90 on, and also when full.
    return _propEntry && _propEntry->MaxEnergy - _curEnergy <= ShowTriggerValue;
}

void ExclusivePropManager::RefreshEnergy() {
    // During activation the slider shows the time left, written by the timer, so energy must not
    // overwrite it. The divisor of at least 1 keeps a MaxEnergy of 0 from dividing by zero.
    if (EnergySlider && _state != State::Activation)
        EnergySlider->FillAmount = std::min(1.0f, _curEnergy / std::max(1.0f, _propEntry->MaxEnergy));
    if (TextEnergy) TextEnergy->Text = Format("{0}/{1}", _curEnergy, _propEntry->MaxEnergy);
    if (TriggerNode) TriggerNode->Alpha = ShowTrigger() ? 1 : 0;
}

void ExclusivePropManager::TriggerSkill() {
    if (_state != State::Standby || !Level()) return;
    _breatheTweener.Kill();
    ShakeIcon();
    // When Fire finds no customer who would gain by it, the energy stays and the button can be
    // tried again.
    if (!Fire()) return;
    _curEnergy = 0;
    // Fire has to come first: its show pauses the level at once, and ChangeToActivation looks at
    // that to hold the new timer.
    if (_propEntry->Duration > 0) ChangeToActivation();
    RefreshEnergy();
}

// Customers are picked now, before the show, and the list is moved into the coroutine by value,
// since it must outlive this call. EnergyHormones uses its customers only as a test and passes
// none on.
bool ExclusivePropManager::Fire() {
    Handle<CustomerManager> customers = Level()->CustomerManager;
    switch (_propEntry->Type) {
        case ExclusiveProp::SuperDiningCar: {
            Customers hungry = customers->GetAllCanCompleteCustomer();
            if (hungry.empty()) return false;
            ShowSuperDiningCar(std::move(hungry)).Detach();
            return true;
        }
        case ExclusiveProp::EnergyHormones:
            if (customers->GetCanCompleteCustomers().empty()) return false;
            ShowEnergyHormones().Detach();
            return true;
        case ExclusiveProp::PeaceOfMind: {
            Customers waiting = customers->GetCanRoleCustomer();
            if (waiting.empty()) return false;
            ShowPeaceOfMind(std::move(waiting)).Detach();
            return true;
        }
        case ExclusiveProp::None: break;
    }
    return false;
}

void ExclusivePropManager::ChangeToActivation() {
    ChangeState(State::Activation);
    // A timer left from an earlier activation would otherwise end this one too soon.
    Timer::Cancel(_activeTimer);
    float duration = _propEntry->Duration;
    auto showLeft = [this, duration](float left) {
        if (EnergySlider) EnergySlider->FillAmount = std::min(1.0f, left / duration);
    };
    _activeTimer = Timer::Register(duration, [this] { SettlementActivation(); },
                                   {.OnUpdate = showLeft, .UsesRealTime = true, .LinkedObject = this});
    if (!Level()->IsRunning()) Timer::Pause(_activeTimer);  // the show has begun already
}

void ExclusivePropManager::SettlementActivation() {
    // Dropping the holds ends the calm that PeaceOfMind brought; the other powers add nothing to
    // this list.
    _calmed.clear();
    if (_propEntry->Type == ExclusiveProp::EnergyHormones) {
        if (_tempEffect) _tempEffect->DestroyAfter(0.3f);
        Scale(_tempEffect, 0, 0.3f);
        Messages().DispatchMessage(MessageKey::Challenge_CloseEnergyHormones);
    }
    ChangeState(State::Charge);
    RefreshEnergy();
}

// The shows pause the level themselves. One that has ended meanwhile stays so.

Task<> ExclusivePropManager::ShowPower() {
    // Must stand before the first wait, so that the level is already paused when TriggerSkill goes
    // on.
    Level()->ChangeStatus(LevelStatus::Paused);
    Handle<SceneObject> effect = co_await ShowEffect("Effect_EP_" + EnumName(_propEntry->Type), nullptr);
    co_await Milliseconds(1300);
    if (effect) Scale(effect->Child(0), 0, 0.2f);
    co_await Milliseconds(200);
    if (effect) effect->Destroy();
}

Task<> ExclusivePropManager::ShowSuperDiningCar(Customers customers) {
    Handle<LevelManager> level = Level();
    level->ChangeStatus(LevelStatus::Paused);
    // Activation keeps AddEnergy from charging with the orders completed below; the state returns
    // to Charge at the end.
    ChangeState(State::Activation);
    auto sparkle = co_await AssetsManager::Instance().LoadAssetAsync<Template>(
        "Assets/Game/Effect/RestaurantEffect/prefab/Effect_UI_HudFeiRu.txt");
    Handle<SceneObject> effect = co_await ShowEffect("Effect_EP_" + EnumName(_propEntry->Type), nullptr);
    if (Handle<SceneObject> car = effect ? effect->Child(0) : nullptr) {
        car->SetLocalScale(0.6f);
        Tween::FromTo<float>(car.Life(), -9.1f, 16, 0.8f, [car](float x) {
            car->SetPosition({x, 3.29f, 0});
        }).SetEase(Ease::Linear);
    }
    co_await Milliseconds(800);
    if (effect) effect->Destroy();
    Messages().DispatchMessage(MessageKey::Challenge_TriggerSuperDiningCar, _propEntry->Param1);
    for (const Handle<CustomerEntity>& customer : customers) {
        if (!customer) continue;
        for (const OrderRef& order : customer->GetAllCanCompleteOrders()) {
            if (sparkle && order->Go) sparkle->Instantiate(order->Go)->DestroyAfter(1);
            customer->ForceCompleteOrder(order);
        }
    }
    co_await Milliseconds(600);
    if (level) level->ChangeStatus(LevelStatus::Running);
    ChangeState(State::Charge);
    RefreshEnergy();
}

Task<> ExclusivePropManager::ShowEnergyHormones() {
    co_await ShowPower();
    // Kept until SettlementActivation removes it. The level is still paused while this loads, so
    // the power's time is not used up by it.
    _tempEffect =
        co_await ShowEffect("Effect_EP_" + EnumName(_propEntry->Type) + "2", SceneObject::FindActive("Canvas/Top"));
    if (auto level = Level()) level->ChangeStatus(LevelStatus::Running);
}

Task<> ExclusivePropManager::ShowPeaceOfMind(Customers customers) {
    co_await ShowPower();
    for (const Handle<CustomerEntity>& customer : customers) {
        // Customers picked before the show may have left or stopped waiting since; only those who
        // still wait are calmed. Their holds stay in _calmed until SettlementActivation.
        if (!customer || !customer->IsWaiting()) continue;
        customer->RecoverMood(IconNode ? IconNode->Position() : Vec3{}, 0);
        _calmed.emplace_back(customer);
    }
    co_await Milliseconds(400);
    if (auto level = Level()) level->ChangeStatus(LevelStatus::Running);
}

}  // namespace Game
