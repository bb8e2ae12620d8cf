/*
 * Charges the active skill of the level's pet, fires it when the bar is full, and puts the passive
 * skills to work. Initialize reads the pet and its skills and registers the handlers; ChangePet
 * replaces them during play. Energy comes from completed orders or from frame time, and both go
 * through AddEnergy, which calls ShowSkill and empties the bar. ShowSkill either helps the waiting
 * customers directly or sends a message with the skill's numbers. The avatar is loaded apart from
 * this, so LoadIcon has to check that its pet is still the current one.
 */
#include "Game/Restaurant/UI/Pet/PetManager.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/LevelExtensionMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"
#include "Game/Restaurant/UI/Pet/ReservedPetSkillMessages.h"

namespace Game {

REGISTER_CLASS(PetManager);

namespace {

constexpr float ShownSeconds = 3;  // before the skill of a pet that waits for time
constexpr float EffectSeconds = 1;
const std::string Avatars = "Assets/Game/Restaurants/Common/Prefabs/PetAvatar/PetAvatar_";

void MoveFill(const Handle<CanvasImage>& bar, float share, float seconds) {
    // Two tweens on one bar would both write its fill, and an old one would overwrite a value set
    // at once.
    Tween::KillAllOf(bar.Life());
    if (seconds <= 0) {
        bar->FillAmount = share;
        return;
    }
    Tween::FromTo<float>(bar.Life(), bar->FillAmount, share, seconds, [bar](float now) { bar->FillAmount = now; });
}

// A skill's row may have been written with too few numbers.
float At(const std::vector<float>& values, size_t index) {
    // With {5} as values, index 0 gives 5, while index 1 is logged and gives 0, so the callers go
    // on with a harmless number instead of reading past the end.
    if (index < values.size()) return values[index];
    Log::Error(Format("A pet skill in this level lacks the number {0} of its EffectParams", index));
    return 0;
}

}  // namespace

void PetManager::Initialize() {
    // A negative id becomes 0, which stands for no pet throughout this class.
    _petId = std::max(Level()->LevelInfo()->PetId, 0);
    _isActiveSkillUnlock = false;
    if (_petId != 0) {
        if (const PetSkillEntry* skill = Config<PetConfig>().QueryActiveSkillByPetId(_petId, false)) {
            // The skill is taken even when it is not unlocked; _isActiveSkillUnlock then keeps
            // CanCharge false, so no energy is gathered for it.
            TakeActiveSkill(*skill);
            _isActiveSkillUnlock = skill->IsUnlock();
        }
        _passiveSkills = GetPetActivePassiveSkill(false);
        CheckReservePassiveSkill();
    }
    if (_isActiveSkillUnlock) {
        ShowBar("bg_bar", 0);
        TextEnergyType->Text = StringUtils::FirstToUpper(Config<PetConfig>().QueryById(_petId)->GetTriggerDes());
    } else {
        // Without a usable skill the bar is drawn full in its other look, and nothing in AddEnergy
        // moves it.
        ShowBar("bg_bar_unable", 1);
    }
    TriggerNode->Alpha = 0;
    // The lock picture stays until LevelManager_FlyPetEnd arrives and FlyPetEndHandler loads the
    // avatar.
    ShowLock();

    Messages().RegisterMessage(MessageKey::OrderEntity_CompleteOrder, this, &PetManager::AddOrderEnergy);
    Messages().RegisterMessage(MessageKey::Guide_ForceShowPetSkill, this, &PetManager::ForceShowPetSkill);
    Messages().RegisterMessage(MessageKey::LevelStatistics_AutoServeTimeChange, this,
                               &PetManager::RefreshAutoServerTime);
    Messages().RegisterMessage(MessageKey::LevelStatistics_IncreaseComboGoldTimeChange, this,
                               &PetManager::RefreshIncreaseComboGoldTime);
    Messages().RegisterMessage(MessageKey::LevelManager_FlyPetEnd, this, &PetManager::FlyPetEndHandler);
}

// Reads the trigger by _petId, so the id must be set before this is called. TriggerParam becomes
// the amount of energy that fills the bar.
void PetManager::TakeActiveSkill(const PetSkillEntry& skill) {
    _petTrigger = Config<PetConfig>().QueryTriggerById(_petId);
    _maxEnergy = skill.TriggerParam;
    _skillType = skill.Effect;
    _skillParams = skill.EffectParams;
    Messages().DispatchMessage(MessageKey::PetManager_AddReservePetSkill, _skillType, _skillParams);
}

// Keeps a passive skill if it has no level limit, or if its limit names the level's side goal or
// its main goal; one match is enough. The pointers lead to the config's own rows and are not owned
// here.
std::vector<const PetSkillEntry*> PetManager::GetPetActivePassiveSkill(bool forceMaxLevel) const {
    std::vector<const PetSkillEntry*> skills =
        Config<PetConfig>().QueryActivePassiveSkillByPetId(_petId, forceMaxLevel);
    std::erase_if(skills, [](const PetSkillEntry* skill) {
        const std::vector<std::string>& goals = skill->LevelLimit;
        return !goals.empty() &&
               std::ranges::find(goals, EnumName(Level()->LevelInfo()->SideGoalType())) == goals.end() &&
               std::ranges::find(goals, EnumName(Level()->LevelGoal())) == goals.end();
    });
    return skills;
}

void PetManager::CheckReservePassiveSkill() {
    for (const PetSkillEntry* skill : _passiveSkills)
        Messages().DispatchMessage(MessageKey::PetManager_AddReservePetSkill, skill->Effect, skill->EffectParams);
}

// Announces the passive skills again and then starts those that work from the beginning of the
// level. Types without a case here are only announced.
void PetManager::CheckPrePetEffect() {
    CheckReservePassiveSkill();
    for (const PetSkillEntry* skill : _passiveSkills) switch (skill->Effect) {
            case PetSkillType::CustomerSlowDown:
                // The part after the point is cut off, not rounded: 12.7 adds 12.
                Level()->LevelStatistics->AddExtraCustomerRate(std::trunc(At(skill->EffectParams, 0)));
                break;
            case PetSkillType::AllDevicesSpeedUp:
                for (const Handle<ProductContainer>& place : Level()->Kitchen().GetAllFlashPotContainer()) {
                    // The place is tested when the callback runs, since it may be gone by then.
                    Callback show = [place] {
                        if (place) place->ShowSpeedUpEffect();
                    };
                    ShowPetSkillEffect(place->EffectHitTrans, show);
                }
                break;
            case PetSkillType::GetCoinWhenServing:
                Messages().DispatchMessage(MessageKey::PetSkill_AddGetCoinWhenServing);
                break;
            case PetSkillType::AddOrganicFoodEffectiveness:
                Messages().DispatchMessage(MessageKey::PetSkill_AddOrganicFoodEffectiveness);
                break;
            default: break;
        }
}

// The numbers come from the level's reserved skills, not from _passiveSkills; without such a skill
// no time is added.
void PetManager::CheckAddLimitTime() {
    std::vector<float> values;
    if (Level()->CheckReservePetSkill(PetSkillType::AddLimitTime, values))
        Messages().DispatchMessage(MessageKey::ConsumablesData_AddTime, At(values, 0));
}

void PetManager::ChangePet(int petId) {
    PlaySound(SoundEffect::PetSkill_1);
    // Everything below looks the pet up by this id, including the trigger, the passive skills and
    // the avatar, so it is set first.
    _petId = petId;
    if (const PetSkillEntry* skill = Config<PetConfig>().QueryActiveSkillByPetId(petId, true)) TakeActiveSkill(*skill);
    ShowBar("bg_bar", 0);
    _passiveSkills = GetPetActivePassiveSkill(true);
    LoadIcon().Detach();
    // Set without asking IsUnlock, unlike in Initialize: a pet that comes in during the level may
    // charge at once.
    _isActiveSkillUnlock = true;
    HudParts::ShakeScale(PetIcon->Owner(), 0.4f);
    CheckReservePassiveSkill();
    const PetEntry* pet = Config<PetConfig>().QueryById(petId);
    TextEnergyType->Text = pet ? StringUtils::FirstToUpper(pet->GetTriggerDes()) : "";
}

// Charging.

void PetManager::AddOrderEnergy(Vec3) {
    if (!CanCharge()) return;
    if (_petTrigger == PetTrigger::Dish) AddEnergy(1);
    ShowTriggerNode();
}

void PetManager::OnUpdatePet() {
    if (_petTrigger == PetTrigger::Second) AddEnergy(static_cast<float>(Clock::DeltaTime()));
}

void PetManager::AddEnergy(float value) {
    if (!CanCharge()) return;
    float full = static_cast<float>(_maxEnergy);
    // Energy never passes the full amount: 19.5 and 1 more with a full of 20 give 20, and the rest
    // is lost.
    _curEnergy = std::min(_curEnergy + value, full);
    MoveFill(EnergySlider, _curEnergy / full, 0.2f);
    UpdateTriggerNode();
    TrySetActive(SliderAnim, true);
    // Time adds energy on each update, and starting the clip each time would hold it at its
    // beginning; so it waits for the clip to end. A dish starts it anew.
    if (_petTrigger != PetTrigger::Second || !SliderAnim->IsPlaying()) SliderAnim->Play("Show");
    // When kept back, the energy stays full, and the next call tries again: on the next update for
    // Second, at the next order for Dish.
    if (_curEnergy < full || IsKeptBack()) return;
    ShowSkill();
    EmptyBar();
    // The label was written above with the full amount, so it is written again after the bar is
    // emptied.
    UpdateTriggerNode();
}

// Holds automatic serving while a prop already serves, so that the two do not overlap, and holds
// any skill while the lesson on pet skills plays.
bool PetManager::IsKeptBack() const {
    return (_skillType == PetSkillType::AutomaticServing && Level()->LevelStatistics->IsAutoServerByProp()) ||
           Guides().CheckGuideIsPlayingById(Lessons::PetSkill);
}

void PetManager::EmptyBar() {
    _curEnergy = 0;
    MoveFill(EnergySlider, 0, 0);
}

// Fires at the guide's request, past the checks in AddEnergy; IsKeptBack would hold the skill
// while the lesson plays.
void PetManager::ForceShowPetSkill() {
    ShowSkill();
    EmptyBar();
}

// The value is what is still lacking, not what has been gathered: with a full of 30, a value of 5
// sets the energy to 25.
void PetManager::ForceChangePetLeftEnergy(int value) {
    _curEnergy = static_cast<float>(_maxEnergy - value);
    MoveFill(EnergySlider, _curEnergy / static_cast<float>(_maxEnergy), 0);
}

void PetManager::RestPetEnergy() {
    if (_petId != 0) EmptyBar();
}

// The skill.

void PetManager::ShowSkill() {
    ShowPetShake(_skillType);
    switch (_skillType) {
        case PetSkillType::RecoverCustomerMood:
        case PetSkillType::RecoverCustomerHeart:
        case PetSkillType::PauseCustomerMood:
        case PetSkillType::AddTips: HelpCustomers(); break;
        case PetSkillType::AutomaticServing:
            Messages().DispatchMessage(MessageKey::LevelManager_ActiveAutoServer, At(_skillParams, 0));
            TrySetActive(AutoServeNode, true);
            break;
        case PetSkillType::CookingDevicesSpeedUp:
            Messages().DispatchMessage(MessageKey::PetSkill_CookingDevicesSpeedUp, PetIcon->Owner(),
                                       At(_skillParams, 0), At(_skillParams, 1));
            break;
        case PetSkillType::IncreaseComboGold:
            Messages().DispatchMessage(MessageKey::LevelManager_ActiveIncreaseComboGoldTime, At(_skillParams, 0));
            TrySetActive(IncreaseComboGoldNode, true);
            break;
        default: break;
    }
    Did(Deed::UsedPetSkill, {.Which = _petId});
}

void PetManager::HelpCustomers() {
    std::vector<Handle<CustomerEntity>> waiting = Level()->CustomerManager->GetCanCompleteCustomers();
    // Raised to 0 before the cast, since turning a negative float into an unsigned number is
    // undefined. A count of 2.9 becomes 2.
    size_t count = static_cast<size_t>(std::max(At(_skillParams, 0), 0.0f));
    float strength = At(_skillParams, 1);
    // Only ever shortens the list, as resize would otherwise add empty handles. With five waiting
    // and a count of 3, the first three are helped.
    if (waiting.size() > count) waiting.resize(count);
    for (const Handle<CustomerEntity>& customer : waiting) switch (_skillType) {
            case PetSkillType::RecoverCustomerMood: customer->RecoverMoodEffectByPet(PetRoot, strength); break;
            case PetSkillType::RecoverCustomerHeart: customer->RecoverHeartEffectByPet(PetRoot, strength); break;
            case PetSkillType::PauseCustomerMood: customer->PauseMoodEffectByPet(PetRoot, strength); break;
            // Of the types that ShowSkill sends here, only AddTips is left for this branch.
            default: customer->IncreaseTipByPet(PetRoot, strength);
        }
}

// What is seen of it.

void PetManager::ShowBar(const char* look, float share) {
    // If the picture is not found, the bar keeps its former one, but its fill is still set.
    if (std::shared_ptr<Sprite> picture = HudParts::PictureIn(BgSa, look)) EnergySlider->Sprite = std::move(picture);
    MoveFill(EnergySlider, share, 0);
}

void PetManager::ShowLock() {
    // The difficulty counts from 0 and the pictures from 1: Diff 0 gives "pet_skill_lock_01".
    std::string name = Format("pet_skill_lock_0{0}", Level()->LevelInfo()->Diff() + 1);
    std::shared_ptr<Sprite> picture = HudParts::PictureIn(BgSa, name);
    // LoadIcon switches the icon off for the avatar, so it is switched on again even when no lock
    // picture is found.
    PetIcon->SetEnabled(true);
    if (!picture) return;
    PetIcon->Sprite = std::move(picture);
    PetIcon->SetNativeSize();
}

Task<> PetManager::LoadIcon() {
    if (_avatar) _avatar->Destroy();
    if (_petId == 0) {
        ShowLock();
        co_return;
    }
    PetIcon->SetEnabled(false);
    // A copy from before the wait. If pet 3 is loading when ChangePet sets 5, the check below
    // finds 3 against 5 and destroys the late avatar, which would otherwise stand beside the right
    // one.
    int petId = _petId;
    const PetEntry* pet = Config<PetConfig>().QueryById(petId);
    if (!pet) co_return;
    Handle<SceneObject> avatar =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(Avatars + pet->ArtResources, PetIcon->Owner());
    if (!avatar) co_return;
    if (petId != _petId) {  // another one has taken its place meanwhile
        avatar->Destroy();
        co_return;
    }
    avatar->SetLocalPosition({});
    avatar->SetLocalScale(1);
    _avatar = avatar;
}

void PetManager::FlyPetEndHandler() {
    LoadIcon().Detach();
    ShowPetShake(PetSkillType::None);
}

void PetManager::ShowPetShake(PetSkillType type) {
    HudParts::ShakeScale(PetIcon->Owner(), 0.4f);
    PlaySound(SoundEffect::PetSkill_1);
    ShowEffect(type);
}

void PetManager::ShowAddLimitTimeEffect() {
    ShowEffect(PetSkillType::AddLimitTime);
}

void PetManager::ShowEffect(PetSkillType type) {
    // An entry may exist without a template, so both are checked before anything is created.
    const PetSkillEffect* found = GetPetSkillEffectByType(type);
    if (!found || !found->SkillEffect) return;
    if (Handle<SceneObject> effect = found->SkillEffect->Instantiate(PetRoot)) effect->DestroyAfter(EffectSeconds);
}

// Looks for the type itself first and then falls back on the entry for RecoverCustomerMood, so a
// type without its own entry still has a light. The result points into PetSkillEffects and holds
// only as long as that list is unchanged.
const PetSkillEffect* PetManager::GetPetSkillEffectByType(PetSkillType type) const {
    for (PetSkillType wanted : {type, PetSkillType::RecoverCustomerMood}) {
        auto found = std::ranges::find(PetSkillEffects, wanted, &PetSkillEffect::SkillType);
        if (found != PetSkillEffects.end()) return &*found;
    }
    return nullptr;
}

bool PetManager::StaysShown() const {
    // With 20 to reach, an energy of 17.5 leaves 2.5 seconds and shows the label; 16 leaves 4 and
    // does not.
    return _petTrigger == PetTrigger::Second && static_cast<float>(_maxEnergy) - _curEnergy <= ShownSeconds;
}

// Second counts down what is left, such as 2.5, while Dish shows what is gathered against the full
// amount.
void PetManager::UpdateTriggerNode() {
    TextEnergy->Text = _petTrigger == PetTrigger::Second
                           ? Localization::NumberText(static_cast<float>(_maxEnergy) - _curEnergy, "0.0")
                           : Format("{0}/{1}", _curEnergy, _maxEnergy);
    TriggerNode->Alpha = StaysShown() ? 1 : 0;
}

void PetManager::ShowTriggerNode() {
    // A second order within the fade starts it over; without this the older tween would go on
    // dimming the label. It stays for 1 second and then fades in 1.5.
    _triggerShowTweener.Kill();
    TriggerNode->Alpha = 1;
    _triggerShowTweener = Tween::FromTo<float>(TriggerNode.Life(), 1, 0, 1.5f, [label = TriggerNode](float alpha) {
                              label->Alpha = alpha;
                          }).SetDelay(1);
}

void PetManager::RefreshAutoServerTime(float seconds) {
    // The share of the skill's time that is left: 4 of 10 seconds fill 0.4. The lower limit of 1
    // avoids a division by zero when the number is lacking.
    ImgAutoServe->FillAmount = seconds / std::max(At(_skillParams, 0), 1.0f);
    if (seconds <= 0) AutoServeNode->SetActive(false);
}

void PetManager::RefreshIncreaseComboGoldTime(float seconds) {
    ImgIncreaseComboGold->FillAmount = seconds / std::max(At(_skillParams, 0), 1.0f);
    if (seconds <= 0) IncreaseComboGoldNode->SetActive(false);
}

}  // namespace Game
