// Lets spiders down into a level while their event runs; some carry a booster. The level's display holds it.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class LittleSpiderLoadBase : public Component {
public:
    void InitSpider();            // draws those of this level
    void CheckSpiderGenerated();  // each frame of a running level
    void SpiderOnClick(Handle<SceneObject> spider);
    void MoveSpiderItemToPool(Handle<SceneObject> spider);

    CLASS(LittleSpiderLoadBase, Component)
};

}  // namespace Game
