// Opens windows for a test, which gets them once they are there.
#pragma once

#include "Engine/Core/Frame.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

struct OpensWindows {
    // Waits until the window has opened; it may still be on its way in.
    template <class T>
    static Handle<T> Open(typename T::OpenedWith record) {
        return WaitFor(Windows().Open<T>(std::move(record)));
    }
    template <class T>
    static Handle<T> Open() {
        return WaitFor(Windows().Open<T>());
    }
    template <class T>
    static Handle<T> WaitFor(Task<Handle<T>> opening) {
        for (int i = 0; i < 300 && !opening.IsDone(); ++i) Frame::Step(0.02);
        return opening.IsDone() ? opening.await_resume() : nullptr;
    }
};

}  // namespace Game
