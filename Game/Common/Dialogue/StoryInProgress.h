// What DialogueManager notes down while a story plays. Nobody else includes this.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Script/ScriptLine.h"
#include "Engine/Toolkit/UITextTyping.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Dialogue/DialogueTextData.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/DressUpData.h"

namespace Game {

struct ActorEnterData {
    std::string ActorName, LeftOrRight, Mood;
    int SeatIndex = -1;
    std::string SpecialParam;
};

// What the skipped commands would have left on the stage.
struct SkippedStage {
    struct Background {
        std::string Name;
        bool IsOnlyRecapsShow = false;
    };
    struct Animation {
        std::string ObjectName, AnimationName;
        bool IsLoop = true;
    };
    struct PhoneBackground {
        std::string Name, LeftOrRight;
    };
    std::optional<Background> ShowBackground;
    std::optional<Animation> ShowAnimation;
    std::optional<PhoneBackground> ShowPhoneBackground;
    std::string ShowItemBubble, ShowIllustration;  // empty: none
    std::vector<ActorEnterData> ActorEnter;
    std::optional<std::string> UpdateHighlightActor;
    std::optional<ScriptLine> LastLocalizedLine;
};

// What the story's commands want to happen at its end.
struct CurrentDialogueTempData {
    int SelectedRewardId = 0;
    bool IsNeedEnterHome = false, IsNeedExitHome = false;
    std::string OpenOtherPanelName, WaitingJumpSceneName;
};

struct StoryInProgress {
    CurrentDialogueTempData TempData;
    bool IsGetHigherScores = false;
    bool IsEnterHome = false;  // it walked into the home: whoever started it isn't called back
    bool IsComplete = false;   // the script has ended
    bool IsOnBacking = false;  // the player leaves it
    bool IsAutoPlay = false;
    bool IsRunLine = false;  // a line is on its way to the player
    bool InterruptTypewriter = false;
    bool IsWaitingForTap = false;
    double LastClickContinueTime = -1;
    Callback OnDialogueLineFinished;
    TimerRef AutoContinue;
    std::shared_ptr<int> ActorsEntering = std::make_shared<int>(0);
    std::unique_ptr<UITextTyping> Typing;
    SoundLoop TypingAudio;
    std::vector<std::pair<std::string, std::unique_ptr<SoundLoop>>> Sounds;  // the newest last
    std::string CurrentDisplayTextLineId;
    std::vector<std::string> SelectedOptionLineIds;
    std::shared_ptr<DialogueTextData> TextData;
    std::shared_ptr<DressUpData> TryItDressUpData;
};

}  // namespace Game
