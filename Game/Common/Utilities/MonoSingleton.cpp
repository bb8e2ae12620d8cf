#include "Game/Common/Utilities/MonoSingleton.h"

#include "Engine/Stage/Stage.h"

namespace Game {

Handle<SceneObject> CreateSingletonObject(std::string_view name) {
    if (Stage::IsEnding()) return nullptr;  // a destruction hook asks for it; nothing is made again
    Handle<SceneObject> parent = SceneObject::FindActive("MonoSingleton");
    if (!parent) {
        parent = SceneObject::Create("MonoSingleton");
        parent->KeepAlive();
    }
    return SceneObject::Create(std::string(name), parent);
}

}  // namespace Game
