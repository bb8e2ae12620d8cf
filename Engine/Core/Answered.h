// Asks somebody who calls back, and waits for the answer:
//
//     co_await Answered([&](TaskSource<> shaken) { Shake(node, 0.3f, [shaken] { shaken.Set(); }); });
//
// When all who could answer are gone, the task ends empty. For that the waiting flow must hold no share of the source
// itself, which is why nobody awaits a TaskSource of his own.
#pragma once

#include "Engine/Core/Task.h"

namespace Engine {

template <class T = void, class Ask>
requires std::is_void_v<std::invoke_result_t<Ask&, TaskSource<T>>> Task<T> Answered(Ask&& ask) {
    TaskSource<T> source;
    Task<T> answer = source.GetTask();
    ask(std::move(source));
    return answer;
}

}  // namespace Engine
