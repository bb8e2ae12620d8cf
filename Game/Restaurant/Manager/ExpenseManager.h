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

private:
    std::vector<Handle<Game::Expense>> _activeExpenses;
    std::vector<Handle<Game::Thief>> _activeThief;

    CLASS(ExpenseManager, Component, Expense, Thief, ExpenseTipPrefab, ExpensePos)
};

}  // namespace Game
