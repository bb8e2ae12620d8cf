#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

Handle<SceneObject> CreateSingletonObject(const RecordType& type) {
    Handle<SceneObject> parent = SceneObject::FindActive("MonoSingleton");
    if (!parent) {
        parent = SceneObject::Create("MonoSingleton");
        parent->KeepAlive();
    }
    return SceneObject::Create(type.Name, parent);
}

}  // namespace Game
