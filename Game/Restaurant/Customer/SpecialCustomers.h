// Customers with a will of their own.
#pragma once

#include "Game/Restaurant/Customer/CustomerEntity.h"

namespace Game {

struct ContinuousOrderTimes {
    int Times = 1;
    int Weight = 1;
    RECORD(ContinuousOrderTimes, Times, Weight)
};

// Orders several times in a row and pays once.
class DeliveryMan : public CustomerEntity {
public:
    std::vector<ContinuousOrderTimes> DeliveryManConfig;
    std::vector<int> LastOrderTypes;  // kinds of dishes of the last order

    void Initialize(CustomerArrival arrival) override;
    bool IsCanRole() const override;

protected:
    void GenerateOrder() override;
    void LeaveExpense() override;
    void FailToLeave() override;
    void FinishOrder() override;

private:
    int GetTimes() const;
    void RecordExpense();
    Task<> TakeNextOrder();
    int _times = 0;  // orders still to come
    LeaveExpenseData _finished;

    CLASS(DeliveryMan, CustomerEntity, DeliveryManConfig, LastOrderTypes)
};

// Makes finished dishes vanish from the kitchen when it has waited too long.
class MagicThief : public CustomerEntity {
public:
    int MinHeartNum = 0;

    void UpdateMood() override;

protected:
    void OnStart() override;
    void FailToLeave() override;

private:
    Task<> ShowSkill();
    void OnSkeletonEvent(const SkeletonEvent& event);
    CLASS(MagicThief, CustomerEntity, MinHeartNum)
};

// Transforms at half its patience, and its scream halves that of the others.
class Werewolf : public CustomerEntity {
public:
    void Rest() override;
    void ChangeMoodStatus(EmotionStatus status, bool isForce) override;

protected:
    void OnStart() override;
    std::string AnimationOf(EmotionStatus status) const override;

private:
    Task<> ShowTransform();
    void OnSkeletonEvent(const SkeletonEvent& event);
    bool _isTransformed = false;

    CLASS(Werewolf, CustomerEntity)
};

class SpecifiedOrderTypeCustomer : public CustomerEntity {
public:
    int SpecifiedOrderType = 0;

protected:
    void GenerateOrder() override;
    CLASS(SpecifiedOrderTypeCustomer, CustomerEntity, SpecifiedOrderType)
};

}  // namespace Game
