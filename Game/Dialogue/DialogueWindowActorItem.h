// An actor's place on the stage. It slides in from the edge of his side, stands grey and a little smaller while others
// speak, and slides out again.
#pragma once

#include <memory>
#include <string>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Engine.h"

namespace Engine {
class UIImage;
}

namespace Game {

class DialogueActorBase;

struct ActorItemData {
    std::string Name;
    std::string LeftOrRight;
    int Seat = 0;        // on his side; 0 is nearest to the edge
    float SeatPosX = 0;  // of his left edge there
    std::string SpecialParam;
};

class DialogueWindowActorItem : public UIComponent {
public:
    static constexpr std::string_view LeftString = "Left";
    static constexpr const char* Url = "ui://DialoguePackage/ComActor";

    DialogueWindowActorItem();
    ~DialogueWindowActorItem() override;

    // Puts him behind the edge of the stage, where he already is a child.
    Task<> Init(ActorItemData data);

    const std::string& ActorName() const { return _actorItemData.Name; }
    const std::string& LeftOrRight() const { return _actorItemData.LeftOrRight; }
    int CurrentSeat() const { return _actorItemData.Seat; }
    float SeatPosX() const { return _actorItemData.SeatPosX; }
    bool OnLeft() const { return LeftOrRight() == LeftString; }
    float ActorWidth() const { return static_cast<float>(_actorEntry.ActorInterval); }

    void SetSeat(int seat) { _actorItemData.Seat = seat; }
    void SetSeatData(std::string leftOrRight, int seat, float seatPosX);
    void MoveToSeat(int seat, float seatPosX);

    // Complete is called once, when he has arrived, also if his seat has changed on the way or he went.
    void FadeIn(Callback complete);
    void FadeOut(Callback complete);
    Task<> ChangeMood(std::string mood);
    Task<> Redress();  // shows what has become of him since he came
    void Highlight();
    void GreyOut();
    Task<> UpdateDirection();  // walks over to his new side and turns
    void SetOrientation(const std::string& leftOrRight);

protected:
    void Constructed() override;
    void OnDispose() override;

private:
    Task<> CreateActor();
    void FadeFrom(std::shared_ptr<Texture> before);
    Handle<UIImage> Host(const Handle<UIGraph>& graph, std::shared_ptr<Texture> picture) const;
    void Show(UIImage& image, const Handle<UIGraph>& graph, std::shared_ptr<Texture> picture) const;
    float EnterPosition() const;
    void SlideTo(float x, float seconds);
    void Arrived();
    void Change(Color tint, float scale);

    Handle<UIGraph> _graphActor, _copyGraphActor;
    Handle<UIImage> _mainImage, _copyImage;
    std::unique_ptr<DialogueActorBase> _actor;
    ActorEntry _actorEntry;
    ActorItemData _actorItemData;
    int _originChildIndex = 0;
    Tween _slide, _fade, _tint, _size;
    Callback _arrived;
};

}  // namespace Game
