/*
 * Names a key by its position: the table and the enum are built from one list, so unused numbers
 * need their entries too.
 */
#include "Game/Common/Message/MessageKey.h"

namespace Game {

std::string_view NameOf(MessageKey key) {
    static constexpr std::string_view names[] = {
#define MESSAGE(name, ...) #name,
#define UNUSED(number) "Unused" #number,
#include "Game/Common/Message/MessageKeys.inc"
#undef MESSAGE
#undef UNUSED
    };
    auto number = static_cast<size_t>(key);
    return number < std::size(names) ? names[number] : "unknown message";
}

}  // namespace Game
