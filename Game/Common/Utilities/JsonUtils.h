#pragma once

#include <string>

#include "Engine/Data/Records.h"
#include "Game/Engine.h"

namespace Game {

namespace JsonUtils {
// As the servers expect it: names begin with a small letter.
template <class T>
std::string SerializeObject(const T& value) {
    return ToJsonText(value, FieldNames::Wire);
}
}  // namespace JsonUtils

// Copies that share nothing with the original. Rows of tables must never be changed: change a copy.
namespace CopyUtils {
template <class T>
T DeepCopyByBin(const T& value) {
    return Engine::DeepCopy(value);
}
template <class T>
T DeepCopyByReflect(const T& value) {
    return Engine::DeepCopy(value);
}
}  // namespace CopyUtils

}  // namespace Game
