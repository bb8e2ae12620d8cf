// What somebody of the heroine's figure wears, as it lies when he sits: the thighs come towards us, and trousers, skirt
// and apron go over the knees with them. The standing clothes are bent for it, so whatever can be worn can be sat in.
// The animations whose names begin with "Sit" expect it.
#pragma once

#include <memory>

namespace Engine {
class Skeleton;
class Skin;
}  // namespace Engine

namespace Game {

std::shared_ptr<Engine::Skin> SeatedSkin(const Engine::Skeleton& figure);

}  // namespace Game
