// What a story's script can do, in the words of those who write them. A parameter's name tells the content builder what
// the word must name; "name=…" may be left out.
#include "Engine/Script/ScriptCommand.h"
#include "Game/Common/Dialogue/DialogueManager.h"

namespace Game {

const std::vector<ScriptCommand>& DialogueManager::Commands() {
    using Story = DialogueManager;
    static const auto& commands = *new std::vector<ScriptCommand>{
        // Actors. A side is Left or Right; seat 0 is the outermost, -1 the next free one.
        {"ActorEnterWithMood", &Story::ActorEnter, {"actor", "side", "mood=Default", "seat=-1", "special="}},
        {"ActorEnter", &Story::ActorEnter, {"actor", "side", "mood=Default", "seat=-1", "special="}},
        {"AllActorExit", &Story::AllActorExit, {}},
        {"ActorExit", &Story::ActorExit, {"actor"}},
        {"ChangeActorMood", &Story::ChangeActorMood, {"actor", "mood"}},
        {"ChangeActorOrientation", &Story::ChangeActorOrientation, {"actor", "side"}},  // where he looks
        {"UpdateHighlightActor", &Story::UpdateHighlightActor, {"actor", "mood="}},
        {"ChangeDirection", &Story::ChangeDirection, {"actor", "side"}},  // where he stands

        // The stage.
        {"SetDialogueCanSkip", &Story::SetDialogueCanSkip, {"can"}},
        {"HideDialogueBox", &Story::HideDialogueBox, {}},
        {"HideAll", &Story::HideAll, {"letsTouchesThrough=no"}},
        {"ShowLetterBox", &Story::ShowLetterBox, {}},
        {"HideLetterBox", &Story::HideLetterBox, {}},
        {"ShowBackground", &Story::ShowBackground, {"background", "onlyWhenSeenAgain=no"}},
        {"HideBackground", &Story::HideBackground, {}},
        {"ShowIllustration", &Story::ShowIllustration, {"picture"}},
        {"HideIllustration", &Story::HideIllustration, {}},
        {"ShowAnimation", &Story::ShowAnimation, {"animated", "animation", "loop=yes", "next=", "nextLoops=yes"}},
        {"HideAnimation", &Story::HideAnimation, {}},
        {"ShowItemBubble", &Story::ShowItemBubble, {"picture"}},
        {"HideItemBubble", &Story::HideItemBubble, {}},
        {"ShowPhoneBackground", &Story::ShowPhoneBackground, {"picture", "side=Right"}},
        {"HidePhoneBackground", &Story::HidePhoneBackground, {}},
        {"ShowPhone", &Story::ShowPhone, {"caller", "shownAs=", "special="}},
        {"HidePhone", &Story::HidePhone, {}},
        {"ShowBlackCurtain", &Story::ShowBlackCurtain, {"text="}},
        {"HideBlackCurtain", &Story::HideBlackCurtain, {}},
        {"PlaySound", &Story::PlaySound, {"sound", "loop=no"}},
        {"StopSound", &Story::StopSound, {"sound"}},
        {"ShowTimeLine", &Story::ShowTimeLine, {"timeline", "waits=yes"}},
        {"SkippableWait", &Story::SkippableWait, {"seconds"}},

        // The town's camera.
        {"MoveCameraToTargetById", &Story::MoveCameraToTargetById, {"building"}},
        {"MoveCameraToTargetByName", &Story::MoveCameraToTargetByName, {"object"}},
        {"MoveCameraToPosition", &Story::MoveCameraToPosition, {"x", "y"}},
        {"ChangeCameraSize", &Story::ChangeCameraSize, {"halfHeight"}},

        // What stays.
        {"SaveNode", &Story::SaveNode, {"story=-1"}},
        {"AddDecorationTask", &Story::AddDecorationTask, {"task"}},
        {"ChooseReward", &Story::ChooseReward, {"items", "putsOn=no"}},
        {"RewardScore", &Story::RewardScore, {"points", "isHigh=yes"}},
        {"Award", &Story::Award, {"award", "count=1"}},

        // Clothes and photos.
        {"OpenDressUpTryItWindow", &Story::OpenTryItDressUpWindow, {"showsHer=no", "group="}},
        {"StartTryItDressUp", &Story::StartTryItDressUp, {}},
        {"WaitClickTryItContinue", &Story::WaitClickTryItContinue, {}},
        {"CloseTryItDressUpWindow", &Story::CloseTryItDressUpWindow, {}},
        {"TryItDressUpClickTheContinueButtonToTakePhotos", &Story::TryItDressUpClickTheContinueButtonToTakePhotos, {}},
        {"TryItDressUpTakePhotosNow", &Story::TryItDressUpTakePhotosNow, {}},
        {"TakePhotos", &Story::TakePhotos, {}},
        {"OpenDressUpShopWindow",
         &Story::OpenDressUpShopWindow,
         {"showsHer=no", "group=", "putsOnChosen=no", "waits=yes"}},
        {"DressUpWindowInitDisplay", &Story::DressUpWindowInitDisplay, {"continues=yes", "group=", "evenInStory=no"}},
        {"WaitClickDressUpWindowContinue", &Story::WaitClickDressUpWindowContinue, {}},

        // Other places, at once or at the story's end.
        {"EnterHome", &Story::EnterHome, {"atEnd=no"}},
        {"ExitHome", &Story::ExitHome, {"atEnd=no"}},
        {"DialogueEndOpenWindow", &Story::DialogueEndOpenWindow, {"window"}},
        {"DialogueEndJumpScene", &Story::DialogueEndJumpScene, {"scene"}},
        {"JumpSceneNow", &Story::JumpSceneNow, {"scene"}},
        {"JumpScene", &Story::JumpScene, {"scene", "atEnd=yes"}},
    };
    return commands;
}

}  // namespace Game
