#include "Engine/Core/Handle.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Names.h"

namespace Engine {
namespace {

// Objects live and die on the main thread, so the table needs no lock. Generations of freed slots only grow: an old
// handle never fits a new life. Never freed: objects in statics may end after any other static.
struct Lives {
    std::vector<uint32_t> Generations{0};
    std::vector<uint32_t> Free;
};
Lives& Table() {
    static Lives& lives = *new Lives;
    return lives;
}
const uint32_t* g_generations = Table().Generations.data();

}  // namespace

std::string ReadableName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : type.name();
}

AbsentObject::AbsentObject(const std::type_info& type)
    : std::runtime_error("Used a " + ReadableName(type) + " that is absent or destroyed; test the handle first") {}

const uint32_t* LifeId::Generations() {
    return g_generations;
}

Object::Object() {
    Lives& lives = Table();
    if (lives.Free.empty()) {
        _slot = static_cast<uint32_t>(lives.Generations.size());
        lives.Generations.push_back(1);
        g_generations = lives.Generations.data();
    } else {
        _slot = lives.Free.back();
        lives.Free.pop_back();
    }
    _generation = lives.Generations[_slot];
}

Object::~Object() {
    EndLife();
}

void Object::EndLife() {
    if (_slot == 0) return;
    Lives& lives = Table();
    ++lives.Generations[_slot];
    lives.Free.push_back(_slot);
    _slot = 0;
}

}  // namespace Engine
