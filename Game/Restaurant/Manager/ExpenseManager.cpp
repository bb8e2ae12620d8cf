/*
 * Places a payment at a seat when a customer leaves one, keeps the list of those still lying
 * there, and lets thieves and a shared hint follow from it. Each payment gets two callbacks: one
 * may send a thief after it, the other strikes it off the list. Its collection arrives as a
 * message, which removes the hint and drives off the thief of that seat. Initialize has to run
 * first, since payments are refused until it has read the switches.
 */
#include "Game/Restaurant/Manager/ExpenseManager.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

namespace Game {

REGISTER_CLASS(ExpenseManager);

namespace {

constexpr float ClearingSeconds = 1.8f;  // until the last coins have flown
constexpr const char* TipsPlace = "TipsPos/TipsPoint";

}  // namespace

void ExpenseManager::OnCreate() {
    Messages().RegisterMessage(MessageKey::CustomerEntity_LeaveExpense, this, &ExpenseManager::ShowLeaveExpense);
    Messages().RegisterMessage(MessageKey::LevelManager_ClearingExpense, this, &ExpenseManager::ClearingExpense);
    Messages().RegisterMessage(MessageKey::ExpenseEntity_GetExpense, this, &ExpenseManager::GetExpense);
    // The hint is refused while the level does not run, so it is tried again here as soon as it
    // does.
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, this, &ExpenseManager::TryShowExpenseTips);
}

void ExpenseManager::Initialize() {
    const LevelInfo& level = *Level()->LevelInfo();
    _activeExpenses.clear();
    _activeThief.clear();
    _expenseSwitch = level.ExpenseSwitch();
    _thiefSwitch = level.ThiefEnabled();
}

void ExpenseManager::OnUpdateExpenses() {
    // Walks a copy, since an update may end a payment, whose callback then erases from the list.
    for (Handle<Game::Expense> expense : std::vector(_activeExpenses))
        if (expense) expense->OnUpdateExpense();
}

Handle<Game::Expense> ExpenseManager::TryGetExpense() const {
    // The list keeps its order, so the payment left longest ago is offered first.
    for (const auto& expense : _activeExpenses)
        if (expense && expense->IsCanBeThiefTarget()) return expense;
    return nullptr;
}

void ExpenseManager::ShowLeaveExpense(const std::shared_ptr<LeaveExpenseData>& data) {
    Handle<Game::Expense> expense = _expenseSwitch ? CreateExpense(data->Seat->Index) : nullptr;
    if (!expense) {
        data->Seat->IsNoExpense = true;
        return;
    }
    // Before anything else, since whoever hears of it may collect it at once.
    _activeExpenses.push_back(expense);
    expense->Init(
        *data, [this](Handle<Game::Expense> lying) { CheckCreateThief(lying); },
        [this](Handle<Game::Expense> gone) { std::erase(_activeExpenses, gone); });
    Messages().DispatchMessage(MessageKey::ExpenseEntity_CreateExpense, expense);
    if (data->IsGetPetEffect) ShowPetSkillEffect(expense->Center);
    // While the shared hint is on show, a new payment has its own hint switched off.
    if (_isShowingTips) expense->SetTips(false);
    TryShowExpenseTips();
}

Handle<Game::Expense> ExpenseManager::CreateExpense(int seatIndex) const {
    // Seat 1 has place 0. Seat 0 wraps round to the largest size_t and fails the range test just
    // like a seat past the end.
    auto place = static_cast<size_t>(seatIndex) - 1;
    if (place >= ExpensePos.size() || !ExpensePos[place]) {
        Log::Error(Format("ExpenseManager needs a place in ExpensePos for seat {0}; its payments are lost", seatIndex));
        return nullptr;
    }
    Handle<SceneObject> made = Expense ? Expense->Instantiate(ExpensePos[place]) : nullptr;
    Handle<Game::Expense> expense = made ? made->Get<Game::Expense>() : nullptr;
    if (!expense) {
        Log::Error("ExpenseManager needs a template with an Expense; payments are lost");
        return nullptr;
    }
    made->SetLocalPosition({});
    return expense;
}

// The payments take themselves away when their coins have flown.
void ExpenseManager::ClearingExpense() {
    if (_activeExpenses.empty()) return;
    IsClearingExpense = true;
    Tween::Delay(
        ClearingSeconds, [this] { IsClearingExpense = false; }, *this);
    // The list is emptied before the first payment is collected, so the callbacks erase from an
    // empty list and not from the one being walked.
    for (Handle<Game::Expense> expense : std::exchange(_activeExpenses, {}))
        if (expense) expense->GetExpense(false);
}

void ExpenseManager::GetExpense(Handle<Game::Expense> expense) {
    if (_tipsGo) _tipsGo->Destroy();
    _isShowingTips = false;
    auto thief = std::ranges::find_if(
        _activeThief, [&](const auto& each) { return each && each->SeatIndex == expense->SeatIndex(); });
    if (thief == _activeThief.end()) return;
    // Copied before the erase, which invalidates the iterator. The thief is off the list before
    // Leave, whose callback may look for it there again.
    Handle<Game::Thief> chased = *thief;
    _activeThief.erase(thief);
    chased->Leave(true);
    Did(Deed::ChasedThief);
}

bool ExpenseManager::NeedsExpenseTips() const {
    Handle<LevelManager> level = Level();
    // Handles of destroyed payments may still be listed, so only live ones count, and it takes two
    // of them.
    auto lying = std::ranges::count_if(_activeExpenses, [](const auto& expense) { return static_cast<bool>(expense); });
    return !_isShowingTips && !_thiefSwitch && lying > 1 && level && level->IsRunning();
}

Task<> ExpenseManager::ShowExpenseTips() {
    if (!NeedsExpenseTips()) co_return;
    co_await Seconds(0.4);
    // Much may change in 0.4 seconds: payments are collected, the level pauses, or another call
    // waiting here has shown the hint first. Without this second test there could be two hints.
    if (!NeedsExpenseTips()) co_return;
    _isShowingTips = true;
    for (const auto& expense : _activeExpenses)
        if (expense) expense->SetTips(false);
    Handle<SceneObject> place = GetObject().Find(TipsPlace);
    if (!ExpenseTipPrefab || !place) co_return;
    _tipsGo = ExpenseTipPrefab->Instantiate(place);
    _tipsGo->SetLocalPosition({});
    _tipsGo->SetActive(true);
}

void ExpenseManager::CheckCreateThief(Handle<Game::Expense> expense) {
    Handle<LevelManager> level = Level();
    if (!_thiefSwitch || !expense || !level) return;
    float probability = level->LevelInfo()->ThiefProbability();
    // A percentage: 100 or more needs no draw, and with 30 a draw of 30 still brings a thief while
    // 31 does not.
    if (probability < 100 && probability < static_cast<float>(Random::Shared().Range(0, 100))) return;

    Handle<SceneObject> made = Thief ? Thief->Instantiate(Owner()) : nullptr;
    Handle<Game::Thief> thief = made ? made->Get<Game::Thief>() : nullptr;
    if (!thief) return Log::Error("ExpenseManager needs a template with a Thief");
    thief->Initialize(expense, [this](Handle<Game::Thief> gone) { std::erase(_activeThief, gone); });
    expense->TargetedByThief();
    _activeThief.push_back(thief);
    if (level->IsRunning())
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstCreateThief"}, {}, expense->Owner());
}

}  // namespace Game
