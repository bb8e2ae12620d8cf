// Plates that leave the counter without a tap: a booster serves them, a close call saves a guest, or they are stolen.
// While one is on its way its place is locked, and every way in which the flight can end frees both the place and the
// guest again. A place adds this to itself when guests are all that it serves.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class CustomerEntity;
class ProductContainer;

class SpecialServes : public Component {
protected:
    void OnCreate() override;

private:
    void CheckAutoServe();
    void CheckCloseCall();
    void MagicThief(Handle<CustomerEntity> thief);
    void TriggerTornadoSkill();
    Task<> ServeCloseCall();
    Task<> LoseProduct();
    Task<> ShowSmoke(Vec3 place);

    Handle<ProductContainer> _place;

    CLASS(SpecialServes, Component)
};

}  // namespace Game
