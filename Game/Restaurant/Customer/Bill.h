// What a customer owes for its dishes, and the tip for the pleasure. What pets add is known apart, because the payment
// shows it.
#pragma once

namespace Game {

class Bill {
public:
    float OrdersPrice = 0;
    float PetIncreasingOrdersPrice = 0;  // part of it
    bool IsIncreaseTipByPet = false;
    float PetIncreasingTipsMultiple = 0;

protected:
    struct Tip {
        float Sum = 0, PetPart = 0;
    };

    void AddDish(int dishId);
    bool AddLikeBonus();            // of a pet; false: there is none
    Tip TipFor(float share) const;  // of what the customer would give at best
    void CloseBill();
};

}  // namespace Game
