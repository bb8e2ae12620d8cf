/*
 * Puts the story window into one state picked by settings and leaves it there. OnStart launches
 * Show as a detached task, which runs from top to bottom: a whole scene or the score window ends
 * it early, while the other states share one stage with two actors, add their own piece to it and
 * finish with the same spoken line. An unknown state name adds nothing and so looks like plain
 * talk.
 */
#include "Game/Debug/Gallery/StoryGallery.h"

#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Dialogue/DialogueScoreWindow.h"
#include "Game/Dialogue/DialogueWindow.h"

namespace Game {

REGISTER_CLASS(StoryGallery);

Task<> StoryGallery::Show() {
    const std::string state = Settings::Get("Story", "Talk");
    co_await Windows().Initialize();
    // Play wins over Story: once a scene is named, the state no longer matters.
    if (std::string scene = Settings::Get("Play", ""); !scene.empty()) {
        DialogueManager::Instance()->DialogueTest(scene);
        co_return;
    }
    if (state == "Score") {
        Profile<DialogueProfile>()->AddScore(130);
        co_await Windows().Open<DialogueScoreWindow>();
        co_return;
    }
    Handle<DialogueWindow> window = co_await Windows().Open<DialogueWindow>();
    if (!window) co_return;
    co_await window->ShowBackground(Settings::Get("Background", "Bg_Street_01"));
    co_await window->ActorEnter("Rud", "Left", Settings::Get("Mood", "surprised"));
    co_await window->ActorEnter(Settings::Get("Actor", "Rosa"), "Right", "laughing");
    if (state == "Crowd") {
        co_await window->ActorEnter("Ann", "Left", "thinking");
        co_await window->ActorEnter("Marlo", "Right", "angry");
    }
    co_await Seconds(0.6);
    if (state == "Gift") co_await window->ShowChooseRewardPanel({13080108, 13080204, 13080504}, false);
    if (state == "Phone") {
        co_await window->ShowPhoneBackground("Bg_Office_01", "Right");
        co_await window->ShowPhone("Marlo", "", "");
    }
    if (state == "Item") co_await window->ShowItemBubble("Item_Key_01");
    if (state == "Picture") co_await window->ShowIllustration(Settings::Get("Picture", "Pic_Book_01"));
    if (state == "Curtain") co_await window->ShowBlackCurtain("STORY_FIRST_MORNING");
    // Photo goes through the animation too unless a Background is set: the default here is empty,
    // unlike the street that ShowBackground falls back to above.
    if (state == "Animation" || (state == "Photo" && Settings::Get("Background", "").empty()))
        co_await window->ShowAnimation("Soup", "idle", true, "", true, true);
    if (state == "Photo") {
        co_await window->AllActorExit();
        co_await window->TakePhotos();
    }
    if (state == "Recaps") window->SetRecapsButtonActive(true);
    co_await window->UpdateHighlightActorAndShowDialogue(Settings::Get("Actor", "Rosa"), "", "", true);
    window->SetDialogueText(
        "In my day, people said good morning to the neighbours first. Then they asked what was burning, and brought "
        "butter.");
    window->SetContinueButtonActive(true);
    // Comes last, so that the options join a line that is already set; the callback is empty, so a
    // choice leads nowhere.
    if (state == "Options")
        window->RunOptions({{1, "Open the window!"},
                            {2, "Save the pan!"},
                            {3,
                             "Blame the stove, which has always been "
                             "a little jealous."}},
                           [](int) {});
}

}  // namespace Game
