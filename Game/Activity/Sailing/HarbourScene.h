// The harbour of the race, behind each of its windows. A graph of the layout whose data names a prefab of the race
// shows it, in its idle animation; so the water, the quay and the sky move by themselves.
#pragma once

#include <map>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

class SkeletalAnimation;

class HarbourScene : public UIComponent {
public:
    void Cheer(bool isEndless = false);  // the whole quay waves its napkins

    // A prefab of the race at a place of the layout. None when the window has closed meanwhile.
    static Task<Handle<SkeletalAnimation>> Put(std::string prefab, Handle<UIGraph> place, float scale = 100);
    static Task<Handle<SkeletalAnimation>> PutBen(Handle<UIGraph> place);  // from the hips up, at the lower edge

protected:
    void Constructed() override;

private:
    Task<> Fill(Handle<UIGraph> place);
    Handle<SkeletalAnimation> _quay;
    bool _isCheering = false;
};

}  // namespace Game
