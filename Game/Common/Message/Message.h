// A message that features may tell each other: its name, and the types of what it carries. A feature declares its own
// beside its code; nothing else lists them.
//
//     namespace MessageKey {
//     MESSAGE(SoupFestival_Cooked, int)  // how many bowls
//     }
//
// Records travel as shared pointers, rows of tables as pointers (they live as long as the program), scene and window
// objects as handles.
#pragma once

#include <cstdint>
#include <string_view>

#include "Game/Engine.h"

namespace Game {

template <class... Types>
struct Message {
    uint64_t Number;
};

namespace MessageParts {
// Far beyond the numbers that were given away by hand.
constexpr uint64_t NumberOf(std::string_view name) {
    uint64_t hash = 0xcbf29ce484222325;
    for (char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 0x100000001b3;
    return hash | 1ull << 63;
}
}  // namespace MessageParts

#define MESSAGE(name, ...) inline constexpr Message<__VA_ARGS__> name{MessageParts::NumberOf(#name)};
#define NUMBERED_MESSAGE(number, name, ...) inline constexpr Message<__VA_ARGS__> name{number};

}  // namespace Game
