// The base of everything in a kitchen that holds or hands out food.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"

namespace Game {

class AbstractContainer : public Component {
public:
    virtual bool TapToFill() const = 0;  // a tap on an empty place fills it
    virtual bool AutoServe() const = 0;  // what is done moves on by itself
    virtual bool AutoFill() const = 0;   // it fills itself again
    virtual bool ServeAll() const = 0;
    virtual bool NoStorage() const = 0;  // it takes food only when somebody further on will have it
    virtual bool IsEmpty() const { return false; }
    virtual void StartWork() {}  // when the level begins, and after food was thrown away

protected:
    // Bounces, whatever else the part was doing.
    static void Squash(const Handle<SceneObject>& part, Vec3 normalScale);

    CLASS(AbstractContainer, Component)
};

}  // namespace Game
