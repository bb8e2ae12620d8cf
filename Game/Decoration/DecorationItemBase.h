// A piece of furniture in a room of the home, or the rubbish that lies there. How it looks stands in the save; a finger
// that rests on it may change that. On its object stand a collider and the children Look and, where there is some,
// Rubbish.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/MainTown/TouchItem.h"

namespace Engine {
class SpriteRenderer;
}

namespace Game {

struct DecorationEntry;

class DecorationItemBase : public TouchItemBase {
public:
    int Id = 0;

    const DecorationEntry* Entry() const;  // null when the table has lost its row
    int CurSkinIndex() const;
    bool Display() const;  // it stands there already
    bool CanInteract() const override;

    void RefreshDisplay();         // as the save has it
    Task<> ChangeSkin(int index);  // only to look at; Refresh brings the old one back
    void SaveSkin(int index);
    Task<> ShowReplaceEffect();  // dust, and something new
    Task<> ShowClearEffect();    // the rubbish goes

protected:
    void OnCreate() override;

private:
    Task<> PutUp(std::string effect);
    Handle<SceneObject> _look, _rubbish;
    int _changes = 0;  // a picture that loads longer than the next one is too late

    CLASS(DecorationItemBase, TouchItemBase, Id)
};

}  // namespace Game
