#pragma once

#include <string>

namespace Engine {

class Material;

// What a material asks for and no shader has, as a sentence; empty when all is known. Devices would pass over it.
std::string MistakeIn(const Material& material);

}  // namespace Engine
