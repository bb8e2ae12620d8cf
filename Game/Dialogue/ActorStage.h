// Who stands where in a story. Each side has seats from 0 at the edge inwards; whoever goes leaves no gap, and whoever
// comes at a taken seat moves the others on. At most one actor is the speaker: he is bright, in front, and the speech
// bubble points at him.
#pragma once

#include <string>
#include <vector>

#include "Game/Dialogue/DialogueWindowActorItem.h"

namespace Game {

class DialogueBoxCtrl;

class ActorStage : public Object {
public:
    ActorStage(Handle<UIComponent> space, Handle<DialogueBoxCtrl> box);

    Task<> Enter(std::string name, std::string leftOrRight, std::string mood, int seatIndex, std::string specialParam,
                 Callback complete);
    Task<> Exit(std::string name);
    Task<> AllExit();
    Task<> Highlight(std::string name);
    Task<> Speak(std::string name, std::string mood, std::string displayName, bool playAnimation);
    Task<> ChangeMood(std::string name, std::string mood);
    Task<> ChangeDirection(std::string name, std::string leftOrRight);
    void SetOrientation(const std::string& name, const std::string& leftOrRight);

    Handle<DialogueWindowActorItem> Find(const std::string& name) const;

private:
    using Item = Handle<DialogueWindowActorItem>;
    struct Place {
        int Seat = 0;
        int ChildIndex = 0;
    };
    std::vector<Item> OnSide(const std::string& leftOrRight) const;  // by seat
    Place MakeRoom(const std::string& leftOrRight, int seatIndex);
    float SeatPosX(bool isLeft, int seat) const;
    Task<Item> GetOrCreate(std::string name, std::string leftOrRight, int seatIndex, std::string specialParam);
    Task<> CloseRanks(float delayTime);
    Task<> FollowScreen();
    Task<> ShowDialogueBox(Item item, std::string name, bool playAnimation);

    Handle<UIComponent> _space;
    Handle<DialogueBoxCtrl> _box;
    std::vector<Item> _actors;
    Item _highlighted;
};

}  // namespace Game
