/*
 * Runs a carousel of pets and settles which of them enters the level. Initialize builds the row,
 * with an empty place at either end, and jumps to the remembered pet. From then on the scroll
 * position leads: a scroll event restyles the figures and derives the centred index, and a changed
 * index refreshes the info panel, light and arrows. CheckSelectPet acts on the pet that was
 * centred last, writes it to LevelInfo and spends its energy. InitData must run before InitUI,
 * which needs its controller.
 */
#include "Game/Restaurant/UI/LevelSelect/PetSelectComponent.h"

#include <algorithm>
#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/PetHome/PetPurchaseWindow.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectInfo.h"
#include "Game/Restaurant/UI/LevelSelect/PetSelectItem.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(PetSelectComponent);

namespace {

constexpr float ScrollDeceleration = 0.7f;
// The pets differ in size: the largest at the side must look smaller than the smallest in the middle.
constexpr float SideScale = 0.7f, CentreScale = 1.24f;
constexpr float SideBrightness = 0.6f, CentreBrightness = 1.08f;
constexpr float EffectScale = 100;
// In widths of an item from the middle
constexpr float Reach = 2;                    // figures further away don't live
constexpr float FadeStart = 1, Fade = 0.25f;  // before the list would cut them off

constexpr std::string_view LightEffectPath = "Assets/Game/Effects/Effect_UI_PetQuality_{0}.prefab";

}  // namespace

void PetSelectComponent::Constructed() {
    UIComponent::Constructed();
    for (size_t i = 0; i < _graphEffectArray.size(); ++i)
        _graphEffectArray[i] = Need<UIGraph>("GraphEffect" + std::to_string(i + 1));
    _loaderLight = Need<UILoader>("LoaderLight");
    _petList = Need<UIList>("CompPetList/PetList");
    _petSelectInfo = Need<PetSelectInfo>("CompPetInfo");
    _btnArrowRight = Need("BtnArrowRight");
    _btnArrowLeft = Need("BtnArrowLeft");
    PetCenter = Need("PetCenter");
    _eating.Init(Need<UIGraph>("GraphPetEatEffectDown"), Need<UIGraph>("GraphPetEatEffectUp"),
                 EffectScaleCoefficient());

    Scroll().SetDeceleration(ScrollDeceleration);
    // One step is one item, so an arrow click, which scrolls by 1, moves to the neighbouring pet.
    Scroll().SetStep(static_cast<float>(ItemWidth()));
    Scroll().OnScroll.Add(this, &PetSelectComponent::DoSpecialEffect);
    Scroll().OnScrollEnd.Add(this, &PetSelectComponent::OnScrollEnd);
    _btnArrowRight->OnClick.Add(this, &PetSelectComponent::OnArrowRightButtonClick);
    _btnArrowLeft->OnClick.Add(this, &PetSelectComponent::OnArrowLeftButtonClick);
}

Task<> PetSelectComponent::Initialize() {
    InitData();
    InitUI();
    return {};
}

void PetSelectComponent::InitData() {
    _petInfoController = std::make_shared<PetInfoController>();
    _petSelectInfo->Init(_petInfoController);
    // The baseline with which CheckPlayPetUnlockEffect compares to notice new unlocks.
    _currentUnlockPetIds = Profile<PetProfile>()->QueryUnlockPetIds();
    InitPos = Position();
    Messages().RegisterMessage(MessageKey::LevelSelectedWindow_UsePetFeed, this, &PetSelectComponent::UseFeedProp);
    Messages().RegisterMessage(MessageKey::PetPurchaseWindow_OnClose, this,
                               &PetSelectComponent::CheckAutoSelectedCanUsePet);
}
void PetSelectComponent::RemoveMessage() {
    // Drops both registrations from InitData at once; the component doesn't call this itself.
    Messages().RemoveMessage(this);
}

void PetSelectComponent::InitUI() {
    BuildItems();
    for (const auto& effect : _graphEffectArray) effect->SetVisible(false);
    LoadQualityEffects().Detach();
    int start = LastIndexWhere([id = GetDefaultSelectedPetId()](const PetRef& pet) { return pet->Id == id; });
    // LastIndexWhere gives -1 when the remembered pet isn't in the row; the last pet is shown
    // then.
    SelectedPetByIndex(start < 1 ? LastPetIndex() : start, false);
    // Styles the row and fills the info panel even if the jump left the scroll position as it was
    // and raised no scroll event.
    DoSpecialEffect();
}

void PetSelectComponent::BuildItems() {
    _petList->ReturnAll();
    _listPetSelectItem.clear();
    for (const PetEntry* row : _petInfoController->QueryLevelSelectPanelPetInfo()) {
        PetRef pet;
        // A null row marks an empty place, which lets the first and last pet reach the middle.
        if (row) {
            pet = _petInfoController->QueryPetItemById(row->Id);
        } else {
            pet = std::make_shared<PetItem>();
            pet->Id = PetSelectItem::Placeholder;
        }
        auto item = _petList->AddItem().As<PetSelectItem>();
        // The Handle, unlike a raw this, lets an item that outlives the panel skip the call.
        item->SetHandler([panel = Handle<PetSelectComponent>(this)](int petId) {
            if (panel) panel->PlayPetDepressedAnimSound(petId);
        });
        item->SetData(pet);
        _listPetSelectItem.push_back(item);
    }
}

Task<> PetSelectComponent::LoadQualityEffects() {
    co_await NextFrame();  // the window shows first
    // Loaded one after another, into graphs whose visibility RefreshPetInfo may already have set;
    // it matches index + 1 with the rarity.
    for (size_t i = 0; i < _graphEffectArray.size(); ++i)
        co_await ToolkitUtils::CreateObjectToGGraph(Format(LightEffectPath, i + 1), _graphEffectArray[i],
                                                    EffectScale * EffectScaleCoefficient());
}

int PetSelectComponent::GetDefaultSelectedPetId() const {
    return Profile<PlayerProfile>()->LevelPetId;
}
int PetSelectComponent::LastPetIndex() const {
    return static_cast<int>(_listPetSelectItem.size()) - 2;  // behind it is the last empty place
}
// Searches from the last pet down to index 1, so of several matches the highest index wins, and
// gives -1 for none; index 0 is the empty place. Pets are queried anew by id, so an unlock since
// BuildItems counts.
template <class Accepts>
int PetSelectComponent::LastIndexWhere(Accepts accepts) const {
    for (int i = LastPetIndex(); i > 0; --i)
        if (accepts(_petInfoController->QueryPetItemById(_listPetSelectItem[static_cast<size_t>(i)]->PetItem()->Id)))
            return i;
    return -1;
}
// Null over an empty place or outside the row; a negative index turns into a huge size_t and fails
// the same bound check.
Handle<PetSelectItem> PetSelectComponent::CentredItem() const {
    auto index = static_cast<size_t>(_currentSelectIndex);
    bool isPet = index < _listPetSelectItem.size() && _listPetSelectItem[index]->IsPet();
    return isPet ? _listPetSelectItem[index] : nullptr;
}
bool PetSelectComponent::CanBeTaken(int petId) const {
    return _petInfoController->QueryIsUnLockById(petId);
}

// The carousel

UIScrollPane& PetSelectComponent::Scroll() const {
    return *_petList->Scroll();
}

void PetSelectComponent::SelectedPetByIndex(int index, bool ani) {
    if (index < 0 || index >= static_cast<int>(_listPetSelectItem.size())) return;
    const PetSelectItem& item = *_listPetSelectItem[static_cast<size_t>(index)];
    // Puts the item's middle at the view's middle. With items 436 wide laid edge to edge and a
    // view of 1308, item 3 starts at 1308 and gives 1308 + (436 - 1308) / 2 = 872.
    Scroll().SetX(item.X() + (item.Width() - Scroll().ViewSize().X) / 2, ani);
}

// The nearer to the middle, the larger and brighter.
void PetSelectComponent::DoSpecialEffect() {
    float centre = Scroll().Position().X + Scroll().ViewSize().X / 2;
    for (const Handle<PetSelectItem>& item : _listPetSelectItem) {
        float distance = std::abs(centre - (item->X() + item->Width() / 2)) / item->Width();
        // In the middle the distance is 0 and the scale 1.24; half an item away nearness is 0.5,
        // so scale 0.97 and brightness 0.84; from one item on both stay at the side values.
        float nearness = std::max(0.0f, 1 - distance);
        item->SetItemEffect(std::lerp(SideScale, CentreScale, nearness),
                            std::lerp(SideBrightness, CentreBrightness, nearness));
        // Opaque up to one item away, half faded at 1.125, gone from 1.25.
        item->SetAlpha(std::clamp(1 - (distance - FadeStart) / Fade, 0.0f, 1.0f));
        item->SetPetActiveStatus(distance < Reach);
    }
    RefreshPetList();
    _petSelectInfo->HideFeed(true);
}

// The middle item is one place to the right of the rounded scroll position, as about three fit
// into view: 872 / 436 = 2, so index 3; 650 / 436 rounds to 1, so index 2. This runs on each
// scroll event, and the early return spares the refresh while the index stays the same.
void PetSelectComponent::RefreshPetList() {
    int index = static_cast<int>(std::nearbyint(Scroll().Position().X / static_cast<float>(ItemWidth()))) + 1;
    if (index == _currentSelectIndex) return;
    _currentSelectIndex = index;
    _btnArrowLeft->SetVisible(index != 1);
    _btnArrowRight->SetVisible(index != LastPetIndex());
    RefreshPetInfo();
}

void PetSelectComponent::RefreshPetInfo() {
    Handle<PetSelectItem> item = CentredItem();
    // Over an empty place the former pet's id, light and info stay.
    if (!item) return;
    _currentSelectedPetId = item->PetItem()->Id;
    int rarity = Config<PetConfig>().QueryRarityById(_currentSelectedPetId);
    _loaderLight->SetUrl(Format("ui://CommonResUIPackage/lightBg_{0}", rarity));
    for (size_t i = 0; i < _graphEffectArray.size(); ++i)
        _graphEffectArray[i]->SetVisible(static_cast<int>(i) + 1 == rarity);
    _petSelectInfo->SetPetData(item->PetItem());
}

void PetSelectComponent::OnScrollEnd() {
    RefreshPetList();
    PlayPetInteractAnim();
    CheckReplenishEnergyGuide();
}
void PetSelectComponent::OnArrowRightButtonClick() {
    Scroll().ScrollRight(1, true);
}
void PetSelectComponent::OnArrowLeftButtonClick() {
    Scroll().ScrollLeft(1, true);
}

// What the window tells

void PetSelectComponent::SetShowingStatus(bool isShowing) {
    // The order of the && matters: a call with false leaves the first-show flag unspent.
    if (isShowing && std::exchange(_isFirstShow, false)) PlayPetInteractAnim();
}
void PetSelectComponent::UpdateProp() {
    _petSelectInfo->UpdateProp();
}
void PetSelectComponent::OnTouchBegin() {
    _petSelectInfo->OnTouchBegin();
}

void PetSelectComponent::CheckReplenishEnergyGuide() {
    Handle<PetSelectItem> item = CentredItem();
    // The guide is for a pet that is unlocked but lacks the energy for one outing.
    if (!item || !item->PetItem()->Unlocked || item->PetItem()->CheckEnergyEnoughOneTimeConsumption()) return;
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"LevelSelectWindow", "ReplenishEnergy"});
}

Task<> PetSelectComponent::CheckPlayPetUnlockEffect() {
    std::vector<int> unlocked = Profile<PetProfile>()->QueryUnlockPetIds();
    // Only a longer list counts as an unlock; the ids themselves aren't compared.
    if (unlocked.size() <= _currentUnlockPetIds.size()) co_return;
    _currentUnlockPetIds = std::move(unlocked);
    TouchHold hold;
    for (const Handle<PetSelectItem>& item : _listPetSelectItem) {
        if (!item->IsPet()) continue;
        item->RefreshPetUnlockStatus(_petInfoController->QueryPetItemById(item->PetItem()->Id));
        if (item == CentredItem()) _petSelectInfo->RefreshUI(item->PetItem());
    }
    co_await Milliseconds(100);
}

// What the pet does

void PetSelectComponent::PlayPetInteractAnim() {
    Handle<PetSelectItem> item = CentredItem();
    if (item && item->PetItem()->Unlocked && item->PetItem()->CheckEnergyEnoughOneTimeConsumption())
        item->PlayInteractAnim();
}
void PetSelectComponent::PlayPetDepressedAnimSound(int petId) {
    const PetEntry* row = _petInfoController->QueryPetEntryById(petId);
    if (row && petId == _currentSelectedPetId) PlaySound(row->HungerSount());
}

void PetSelectComponent::UseFeedProp() {
    if (Handle<PetSelectItem> item = CentredItem()) item->PlayFeedAnim();
    _eating.Play(_petInfoController->QueryPetSizeById(_currentSelectedPetId)).Detach();
}

// Which pet comes along

// Whoever has left a hungry pet at home isn't asked again before each level.
static std::pair<LifeId, int> g_leftHungry;  // a player's pets, and which of them

// A locked pet opens the purchase offer and returns false; one with enough energy comes along. A
// hungry one first opens its food panel and returns false, and stays at home, with id 0, if Play
// is pressed again while the panel is open. Without pets, id 0 goes in at once. True means that
// SetSelectedPet has run and energy may be spent, so call this once per start.
bool PetSelectComponent::CheckSelectPet() {
    // Who has none yet wants to cook, not to buy one.
    bool hasPets = Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Pets) &&
                   !Profile<PetProfile>()->QueryUnlockPetIds().empty();
    if (hasPets && _currentSelectedPetId != 0) {
        PetRef pet = _petInfoController->QueryPetItemById(_currentSelectedPetId);
        if (!pet->Unlocked) {
            PetPurchaseWindow::Offer(pet->Id, PetPurchaseWindowOpenSource::LevelSelectWindowPlayButton).Detach();
            return false;
        }
        if (pet->CheckEnergyEnoughOneTimeConsumption()) {
            Logger::Info(Format("Pet {0} at {1} comes along", pet->Id, _currentSelectIndex));
            SetSelectedPet(pet->Id);
            // Going with a fed pet clears the memory, so a hungry one is asked about again later.
            g_leftHungry = std::pair<LifeId, int>();
            return true;
        }
        const std::pair hungry(Profile<PetProfile>().Life(), pet->Id);
        if (!_petSelectInfo->IsShowPetFeedPanel() && g_leftHungry != hungry) {
            _petSelectInfo->ShowFeed(true);
            UIWindowHelper::ShowTips(
                StringUtils::GetLocalizedString("TIPS_PET_HUNGRY", _petInfoController->QueryPetNameById(pet->Id)));
            return false;
        }
        g_leftHungry = hungry;
    }
    SetSelectedPet(0);
    return true;
}

void PetSelectComponent::SetSelectedPet(int petId) {
    PersistentObjectLocator::Get<LevelInfo>().PetId = petId;
    Profile<PlayerProfile>()->SetLevelPetId(_currentSelectedPetId);  // the one that was looked at, taken or not
    if (petId != 0) _petInfoController->ConsumePetEnergy(petId);
}

static bool IsAutoSelectedCanUsePet(PetPurchaseWindowOpenSource openSource) {
    return openSource == PetPurchaseWindowOpenSource::LevelSelectWindowPlayButton ||
           openSource == PetPurchaseWindowOpenSource::RestaurantPKMatchmakingButton;
}

// When the purchase window closes and the centred pet is still locked, moves to another. Tried in
// turn: the remembered pet if unlocked, the last unlocked one with enough energy, the last
// unlocked one, the last of the row. With pets at 1 to 5, the remembered one locked, 2 and 4
// unlocked and only 2 fed, it is 2.
void PetSelectComponent::CheckAutoSelectedCanUsePet(PetPurchaseWindowOpenSource openSource) {
    if (!IsAutoSelectedCanUsePet(openSource) || CanBeTaken(_currentSelectedPetId)) return;
    int best =
        LastIndexWhere([id = GetDefaultSelectedPetId()](const PetRef& pet) { return pet->Id == id && pet->Unlocked; });
    if (best < 0)
        best = LastIndexWhere(
            [](const PetRef& pet) { return pet->Unlocked && pet->CheckEnergyEnoughOneTimeConsumption(); });
    if (best < 0) best = LastIndexWhere([](const PetRef& pet) { return pet->Unlocked; });
    SelectedPetByIndex(best < 0 ? LastPetIndex() : best, false);
}

}  // namespace Game
