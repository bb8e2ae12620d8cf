// Compiler-made type names, for messages to developers only. Names that content or saves rely on are written as text.
#pragma once

#include <string>
#include <typeinfo>

namespace Engine {

std::string ReadableName(const std::type_info& type);

}  // namespace Engine
