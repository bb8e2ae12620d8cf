/*
 * Keeps three maps: from controller type to scene name, from scene name to controller type, and
 * from scene name to the arguments that wait for it. SCENE_CONTROLLER fills the first during
 * static initialization, the controllers fill the second as they are created, and the third holds
 * a record until it is taken.
 */
#include "Game/Common/SceneManagement/SceneManagerUtility.h"

#include <map>
#include <stdexcept>
#include <utility>

namespace Game {
namespace {

// Made on first use, because static attributes in other .cpp files write to it in no fixed order.
// It is never deleted, so it outlasts other statics at exit.
auto& SceneNames() {
    static auto& names = *new std::map<const RecordType*, std::string>;
    return names;
}
auto& Controllers() {
    static auto& controllers = *new std::map<std::string, const RecordType*, std::less<>>;
    return controllers;
}
auto& PendingArgs() {
    static auto& args = *new std::map<std::string, std::shared_ptr<SceneArgs>>;
    return args;
}

}  // namespace

SceneControllerAttribute::SceneControllerAttribute(const RecordType& controller, std::string sceneName) {
    SceneNames()[&controller] = std::move(sceneName);
}

const std::string& SceneManagerUtility::GetSceneNameFromAttribute(const RecordType& controller) {
    // Goes from the type up to its bases, so the nearest name wins.
    for (const RecordType* type = &controller; type; type = type->Base)
        if (auto found = SceneNames().find(type); found != SceneNames().end()) return found->second;
    throw std::logic_error("场景控制器缺少SceneController标记SceneControllerAttribute");
}

void SceneManagerUtility::RegisterSceneControllerType(const RecordType& controller) {
    Controllers().emplace(GetSceneNameFromAttribute(controller), &controller);
}

const RecordType& SceneManagerUtility::GetSceneControllerType(std::string_view sceneName) {
    auto found = Controllers().find(sceneName);
    if (found == Controllers().end())
        throw std::out_of_range("The scene " + std::string(sceneName) + " has no controller");
    return *found->second;
}

void SceneManagerUtility::LeaveArgs(const std::string& sceneName, std::shared_ptr<SceneArgs> args) {
    PendingArgs()[sceneName] = std::move(args);
}

std::shared_ptr<SceneArgs> SceneManagerUtility::TakeArgs(const RecordType& controller) {
    // Takes the record out of the map, so it serves one entry; the next one finds nothing unless a
    // new record was left.
    auto pending = PendingArgs().extract(GetSceneNameFromAttribute(controller));
    return pending ? pending.mapped() : nullptr;
}

}  // namespace Game
