/*
 * Waits in coroutine tasks that are detached, so the caller keeps nothing of them. The public
 * forms choose between counting frames, one wait in whole seconds, and a wait second by second
 * with updates between. An empty update or action is skipped, and the action comes after the last
 * update.
 */
#include "Game/Common/TimeCore/DelayCallUtils.h"

#include "Engine/Core/Task.h"
#include "Engine/Data/Numbers.h"

namespace Game {
namespace {

void Call(const Callback& action) {
    if (action) action();
}

Task<> CallAfterFrames(int frames, Callback update, Callback action) {
    for (; frames > 0; --frames) {
        co_await NextFrame();
        Call(update);
    }
    Call(action);
}
Task<> CallAfter(int seconds, Callback action) {
    co_await Seconds(seconds);
    Call(action);
}
Task<> CallEachSecond(float time, Callback update, Callback action) {
    // A time of 2.5 passes the test at 2.5, 1.5 and 0.5, so the action runs after three seconds.
    for (; time > 0; --time) {
        co_await Seconds(1);
        Call(update);
    }
    Call(action);
}

}  // namespace

void DelayCallUtils::DelayFrameCall(int frames, Callback action) {
    DelayFrameCall(frames, nullptr, std::move(action));
}
void DelayCallUtils::DelayFrameCall(int frames, Callback update, Callback action) {
    CallAfterFrames(frames, std::move(update), std::move(action)).Detach();
}
void DelayCallUtils::DelaySecondCall(float time, Callback action) {
    CallAfter(TowardZero(time), std::move(action)).Detach();
}
void DelayCallUtils::DelaySecondCall(float time, Callback update, Callback action) {
    if (time < 1) return DelaySecondCall(time, std::move(action));
    CallEachSecond(time, std::move(update), std::move(action)).Detach();
}

}  // namespace Game
