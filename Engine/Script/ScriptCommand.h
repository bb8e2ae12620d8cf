// What a story can do beside talking: an operation of the game by name, with typed arguments.
//
//     const std::vector<ScriptCommand> commands{
//         {"ShowPhone", &Theatre::ShowPhone, {"caller", "name=", "special="}},  // "name=…" may be left out
//     };
//
// The story waits for an operation that returns a task. The builder refuses what the runner would refuse.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "Engine/Core/Task.h"

namespace Engine {

class ScriptCommand {
public:
    enum class Kind { Text, WholeNumber, Number, YesNo };
    struct Parameter {
        std::string Name;
        Kind Type = Kind::Text;
        std::optional<std::string> Default;
    };
    using Words = std::vector<std::string>;

    template <class Owner, class Result, class... Arguments>
    ScriptCommand(std::string name, Result (Owner::*operation)(Arguments...), std::vector<std::string_view> parameters)
        : Name(std::move(name)), Waits(!std::is_void_v<Result>) {
        static_assert((!std::is_reference_v<Arguments> && ...), "the words are gone when a waiting operation goes on");
        (AddParameter(KindOf<Arguments>(), parameters), ...);
        _run = [operation]([[maybe_unused]] Object& owner, const Words& words) -> Task<> {
            [[maybe_unused]] size_t next = 0;
            std::tuple<Arguments...> values{Read<Arguments>(words[next++])...};  // braces keep the order
            return std::apply(
                [&](auto&... value) -> Task<> {
                    if constexpr (std::is_void_v<Result>) {
                        (static_cast<Owner&>(owner).*operation)(std::move(value)...);
                        return {};
                    } else {
                        return (static_cast<Owner&>(owner).*operation)(std::move(value)...);
                    }
                },
                values);
        };
    }

    std::string Name;
    bool Waits;
    std::vector<Parameter> Parameters;

    // Why these arguments don't do, as the end of a sentence; empty when they do.
    std::string Refusal(const Words& arguments) const;
    Task<> Run(Object& owner, Words arguments) const;  // they do

    static const ScriptCommand* Find(const std::vector<ScriptCommand>& commands, std::string_view name);

private:
    void AddParameter(Kind type, const std::vector<std::string_view>& parameters);

    template <class T>
    static constexpr Kind KindOf() {
        if constexpr (std::is_same_v<T, std::string>)
            return Kind::Text;
        else if constexpr (std::is_same_v<T, bool>)
            return Kind::YesNo;
        else if constexpr (std::is_same_v<T, int>)
            return Kind::WholeNumber;
        else
            return Kind::Number;
    }
    template <class T>
    static T Read(const std::string& word) {
        if constexpr (std::is_same_v<T, std::string>)
            return word;
        else if constexpr (std::is_same_v<T, bool>)
            return IsYes(word);
        else
            return static_cast<T>(NumberOf(word));
    }
    static bool IsYes(std::string_view word);
    static double NumberOf(std::string_view word);

    std::function<Task<>(Object& owner, const Words& words)> _run;
};

}  // namespace Engine
