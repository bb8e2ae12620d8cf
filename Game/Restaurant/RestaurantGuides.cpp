// What lessons in a restaurant need: guests who order just what is explained, and a finger that reaches the stove.
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/Guide/GuideRules.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/Touch/ContainerTapResponder.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {
namespace {

constexpr float SameMood = -1;
constexpr int AnySeat = -1;
constexpr const char *FirstPlate = "BurgerBoard/Place1", *SecondPlate = "BurgerBoard/Place2",
                     *ThirdPlate = "Cups/Place1", *FirstDevice = "WaffleIrons/Place1";

void Seat(const std::vector<int>& order, float mood = SameMood, int seat = 0) {
    if (auto level = LevelManager::Instance()) level->CustomerManager->ForceCreateCustomer(order, mood, seat);
}

Handle<ProductContainer> Place(const char* path) {
    Handle<LevelManager> level = LevelManager::Instance();
    Handle<SceneObject> found = level && level->WorkTable ? level->WorkTable->Find(path) : nullptr;
    if (!found) Log::Warn(std::string("This kitchen has no ") + path + " for the lesson");
    return found ? found->Get<ProductContainer>() : nullptr;
}
void Serve(int dish, const char* path) {
    if (auto place = Place(path)) place->ForceReceivedDish(dish);
}

// A lesson that was broken off comes again; then there is enough to try it with, but no second gift.
bool GiveOnce(int step, int booster, int count) {
    Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
    bool isFirst = Profile<GuideProfile>()->TryGrant(step);
    if (isFirst || boosters->GetCount(booster) < 1) boosters->AddConsumable(booster, isFirst ? count : 1);
    Messages().DispatchMessage(MessageKey::ShortcutTool_CountChanged);
    return isFirst;
}

// The number there, or 0 in a row that is too short.
int At(const std::vector<int>& ids, size_t index) {
    return index < ids.size() ? ids[index] : 0;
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

using Step = const GuideEntry&;
Task<> SeatWithOrder(Step step) {
    Seat(step.ExtendIds());
    return WaitForOrder();
}
Task<> SeatFreely(Step) {
    Seat({});
    return WaitForOrder();
}

REGISTER(GuidePreparation{
    {3210014, 3220110, 3220116, 3220120, 3220127, 3220140, 3220180, 3220185, 3220195, 3220201, 3220206,
     3220212, 3220218, 3220315, 3220329, 3220345, 3220376, 3220381, 3220387, 3220392, 3220403, 3220407,
     3220412, 3220417, 3220544, 3220548, 3220552, 3220577, 3220593, 3220600, 3220606, 3220611, 3220617,
     3220624, 3220630, 3220649, 3220655, 3220662, 3220668, 3220672, 3220679, 3220707, 3220716, 3220718,
     3220725, 3220735, 3220740, 3220749, 3220777, 3220781, 3220791, 3220792, 3220798, 3220803, 3220808,
     3220812, 3220817, 3220822, 3220834, 3220839, 3220846, 3220851, 3220854, 3220859, 3220870, 3220882,
     3220888, 3220896, 3220901, 3220909, 3220914, 3220919, 3220926, 3220939, 3220946, 3220949, 3220957},
    SeatWithOrder});
REGISTER(GuidePreparation{{3220033, 3220289, 3220305}, SeatFreely});
REGISTER(GuidePreparation{{3220001}, [](Step step) -> Task<> {
                              Seat(step.ExtendIds(), 0.5f);
                              Serve(At(step.ExtendIds(), 0), FirstPlate);
                              return {};
                          }});
REGISTER(GuidePreparation{{3220010}, [](Step step) -> Task<> {
                              std::vector<int> dishes = step.ExtendIds();
                              Seat({At(dishes, 0), At(dishes, 1)});
                              Seat({At(dishes, 2)}, SameMood, 1);
                              Serve(At(dishes, 0), FirstPlate);
                              Serve(At(dishes, 1), SecondPlate);
                              Serve(At(dishes, 2), ThirdPlate);
                              return {};
                          }});
REGISTER(GuidePreparation{{3220015}, [](Step step) -> Task<> {
                              Seat(step.ExtendIds());
                              Serve(24001002, FirstPlate);
                              if (auto place = Place(SecondPlate)) place->ForceReceivedIngredients({23000101});
                              return {};
                          }});
REGISTER(GuidePreparation{{3220029}, [](Step step) -> Task<> {
                              std::vector<int> dishes = step.ExtendIds();
                              Seat(dishes, 0.55f, 3);
                              Seat(dishes, 0.1f, 0);
                              LevelManager::Instance()->ForceChangePetLeftEnergy(2);
                              Serve(At(dishes, 0), FirstPlate);
                              Serve(At(dishes, 1), SecondPlate);
                              return WaitForOrder();
                          }});
// The first pet: it must have come along, and shows its skill when the player touches it.
REGISTER(GuideCondition{{3220029}, [] { return PersistentObjectLocator::Get<LevelInfo>().PetId > 0; }});
REGISTER(GuideText{{3220029, 3220093}, [](int, const std::string& key) {
                       return StringUtils::GetLocalizedString(
                           key,
                           Profile<PetProfile>()->QueryPetNameById(PersistentObjectLocator::Get<LevelInfo>().PetId));
                   }});
REGISTER(GuideDeed{{3220093}, [] { Messages().DispatchMessage(MessageKey::Guide_ForceShowPetSkill); }});
REGISTER(GuidePreparation{{3220036}, [](Step step) -> Task<> {
                              Seat(step.ExtendIds(), 0.5f);
                              return WaitForOrder();
                          }});
REGISTER(GuidePreparation{{3220063}, [](Step) -> Task<> {
                              for (int i = 0; i < 4; ++i) Seat({}, 0.5f, AnySeat);
                              return {};
                          }});
REGISTER(GuidePreparation{{3220155}, [](Step step) -> Task<> {
                              Seat(step.ExtendIds());
                              Serve(24001002, FirstPlate);
                              return {};
                          }});
REGISTER(GuidePreparation{{3220221, 3220223}, [](Step step) -> Task<> {
                              std::vector<int> dishes = step.ExtendIds();
                              Seat({At(dishes, 1)}, 0.5f);
                              Serve(At(dishes, 0), FirstDevice);
                              return {};
                          }});
REGISTER(GuidePreparation{{3210031, 3220588}, [](Step step) -> Task<> {
                              Seat(step.ExtendIds());
                              Serve(24001001, FirstPlate);
                              return WaitForOrder();
                          }});

// The food that the step points at may still need a moment, by the device's level.
Task<> WaitForFood(Step step) {
    constexpr double Patience = 12;
    double end = Clock::Time() + Patience;
    Handle<SceneObject> found = SceneObject::FindActive(step.HighLights.at(0).TargetPath);
    Handle<ProductContainer> place = found ? found->Get<ProductContainer>() : nullptr;
    if (place) co_await Until([=] { return !place || place->IsReadyToServe() || Clock::Time() > end; });
}
REGISTER(GuidePreparation{
    {3210018, 3210019, 3220112, 3220119, 3220121, 3220184, 3220186, 3220198, 3220203, 3220204, 3220209}, WaitForFood});

// Gifts to try a booster with.
struct Gift {
    int Step, Booster;
};
constexpr Gift Gifts[] = {{3220062, 12010011}, {3220064, 12010021}, {3220423, 12010241}, {3220234, 12050151}};
REGISTER(GuidePreparation{{3220062, 3220064, 3220423, 3220234}, [](Step step) -> Task<> {
                              for (const Gift& gift : Gifts)
                                  if (gift.Step == step.Id) GiveOnce(step.Id, gift.Booster, 3);
                              return {};
                          }});
REGISTER(GuidePreparation{{3220147}, [](Step) -> Task<> {
                              if (GiveOnce(3220147, 12020031, 3))
                                  Profile<CurrencyProfile>()->AddCityCoin(100, "GuideView");
                              return {};
                          }});

void TouchKitchen(const Handle<SceneObject>& target, Step step) {
    if (step.Id == 3220226 || step.Id == 3210021) {
        if (auto payment = target->Get<Expense>()) return payment->GetExpense(true);
    }
    Handle<ContainerTapResponder> responder = target->Get<ContainerTapResponder>();
    if (!responder) return Log::Warn("The lesson's finger finds nothing to touch on " + target->Name());
    bool isTwice =
        step.TriggerType == TriggerGuideType::FoodBurned || step.ActionType == GuideActionType::DoubleClickButton;
    isTwice ? responder->OnDoubleTapped() : responder->OnSingleTapped();
}
REGISTER(GuideTouch{GUIType::Cooking, TouchKitchen});

}  // namespace
}  // namespace Game
