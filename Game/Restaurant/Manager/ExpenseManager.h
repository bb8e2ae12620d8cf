// Payments at the seats, the thieves who want them, and the hints how to collect them.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Stage/Template.h"
#include "Game/Restaurant/Customer/Expense.h"

namespace Game {

class ExpenseManager : public Component {
public:
    std::shared_ptr<Template> Expense, Thief, ExpenseTipPrefab;
    std::vector<Handle<SceneObject>> ExpensePos;  // by the seat's Index, from 1

    // While all payments are collected at the end of a level. Ends by itself: nobody updates the manager then.
    bool IsClearingExpense = false;

    void Initialize();
    void OnUpdateExpenses();                      // each frame of a running level, by the level manager
    Handle<Game::Expense> TryGetExpense() const;  // one that a thief may want

protected:
    void OnCreate() override;

private:
    void ShowLeaveExpense(const std::shared_ptr<LeaveExpenseData>& data);
    Handle<Game::Expense> CreateExpense(int seatIndex) const;
    void ClearingExpense();
    void GetExpense(Handle<Game::Expense> expense);
    void TryShowExpenseTips() { ShowExpenseTips().Detach(); }
    Task<> ShowExpenseTips();
    bool NeedsExpenseTips() const;
    void CheckCreateThief(Handle<Game::Expense> expense);

    std::vector<Handle<Game::Expense>> _activeExpenses;
    std::vector<Handle<Game::Thief>> _activeThief;
    bool _expenseSwitch = false;  // payments wait at the seats
    bool _thiefSwitch = false;
    bool _isShowingTips = false;  // the hint that speaks of all payments
    Handle<SceneObject> _tipsGo;

    CLASS(ExpenseManager, Component, Expense, Thief, ExpenseTipPrefab, ExpensePos)
};

}  // namespace Game
