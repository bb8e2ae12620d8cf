// Lets spiders down into a level while their event runs; some carry a booster, which a tap sends to its place on the
// bar. The level's display holds it.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Stage/Component.h"
#include "Engine/Stage/Template.h"
#include "Game/Engine.h"

namespace Game {

class ShortcutToolBar;

class LittleSpiderLoadBase : public Component {
public:
    Handle<ShortcutToolBar> PropBase;
    std::shared_ptr<Template> Spider;

    void InitSpider();            // draws those of this level
    void CheckSpiderGenerated();  // each frame of a running level
    void SpiderOnClick(Handle<SceneObject> prop);
    void MoveSpiderItemToPool(Handle<SceneObject> spider);

    CLASS(LittleSpiderLoadBase, Component, PropBase, Spider)

private:
    Task<> GeneratedSpider(bool hasProp);
    Task<> FlyProp(Handle<SceneObject> icon, Vec3 target);

    std::vector<bool> _spiders;  // still to come
    double _nextGenerateTime = 0;
    std::vector<Handle<SceneObject>> _spiderItemPool;
};

}  // namespace Game
