// Lets an int choose what an object does: each value has a clip of the ClipPlayer, or an animation of the Skeleton, on
// the same object.
//
//     Animator Parameter=HandType
//         States Value=0 Play=hide
//         States Value=1 Play=tap Loop=yes
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Stage/Component.h"

namespace Engine {

struct AnimatorState {
    int Value = 0;
    std::string Play;
    bool Loop = false;
    float Speed = 1;
    RECORD(AnimatorState, Value, Play, Loop, Speed)
};

class Animator : public Component {
public:
    std::string Parameter;  // its name, for the code that sets it
    int Value = 0;
    float Speed = 1;
    std::vector<AnimatorState> States;

    // Starts the state of that value, unless it runs already. A value without a state leaves what plays.
    void SetInteger(std::string_view parameter, int value);
    void SetSpeed(float speed);

protected:
    void OnStart() override { Enter(); }
    void OnEnable() override {
        if (_begun) Enter();
    }

private:
    void Enter();
    void ApplySpeed(float stateSpeed);
    bool _begun = false;

    CLASS(Animator, Component, Parameter, Value, Speed, States)
};

}  // namespace Engine
