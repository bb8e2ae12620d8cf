// The sea behind the dive. Rocks, plants, bubbles and those who live there move up while Voraz sinks; the longer he
// does, the darker it is. On the way back everything rushes by.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIGraph;
}

namespace Game {

class SkeletalAnimation;

// An animated thing of the dive at a place of the layout, in its animation "idle". None when the window has closed.
Task<Handle<SkeletalAnimation>> PutInSea(std::string prefab, Handle<UIGraph> place, float scale = 100);

class VorazDivingUICompBg : public UIComponent {
public:
    static constexpr float ScrollSpeed = 2000;  // units a second

    Task<> Init();
    void StartScroll() { _speed = ScrollSpeed; }
    void EndScroll() { _speed = 0; }
    Task<> ScrollToTop();
    void SetDepth(int level);  // as after a dive to there
    void Advance(float seconds) override;

private:
    struct Creature {
        Handle<UIGraph> Place;
        float Wait = 0;  // until it may come in again
        float DirX = 0, DirY = 0, ChangeY = 0;
    };
    Handle<UIGraph> AddPlace();
    Task<> InitBubble();
    Task<> InitCreature(std::string kind);
    void MoveColumns(float way);
    void MoveBubbles(float way);
    void Swim(Creature& creature, float seconds, float way);
    bool IsInView(const UIObject& creature) const;

    struct Column {
        Handle<UIComponent> Strips;
        float Share;  // of the speed; what is far away has less
    };
    std::vector<Column> _columns;
    std::vector<Handle<UIGraph>> _bubbles;
    std::vector<Creature> _creatures;
    float _speed = 0, _gullsY = 0;
    float _downDuration = 0;  // seconds of sinking that lie above
    float _rise = 0;          // how many of them pass in a second of the way up
};

}  // namespace Game
