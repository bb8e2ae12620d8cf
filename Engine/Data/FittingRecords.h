// Reads what another version of the program, or an accident, has written: a value of the wrong kind costs only itself.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"

namespace Engine {

// As FromJsonText, but a field that doesn't fit keeps what it has, and a list or map does without its element. Answers
// what didn't fit, in the words of a RecordError.
std::vector<std::string> FromJsonTextWhatFits(std::string_view text, const Type& type, void* value);

}  // namespace Engine
