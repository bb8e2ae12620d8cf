/*
 * Plays at random and counts what goes wrong. Wander repeats one cycle until its time is up: a
 * random action, a random pause, a look at whether touches have been held back too long, and a
 * harvest of the log. All findings end up in Errors, keyed by their text, which the caller reads
 * afterwards. The choices come from a generator with the caller's seed, so a run can be repeated
 * with the same one.
 */
#pragma once

#include <map>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

// Touches whatever there is, on a screen that changes its shape, and plays levels in between.
class Wanderer : public ScriptedPlayer {
public:
    Wanderer(const std::string& saves, uint64_t seed) : ScriptedPlayer(saves), _chance(seed) {
        Scene::Load("MainTown", false);
    }
    std::map<std::string, int> Errors;

    void Wander(double seconds) {
        // Measured by the unscaled clock, so that a game that slows or stops its own time can't
        // keep the loop from ending.
        for (double end = Clock::UnscaledTime() + seconds; Clock::UnscaledTime() < end;) {
            DoSomething(_chance.Range(0, 100));
            Pass(_chance.Range(0.03f, 1.5f));
            NoteTraps();
            NoteErrors();
        }
    }

private:
    // The number runs from 0 to 99. In a running level 50 of 100 go to playing, 25 to a button, 20
    // to any point, 2 to back, 2 to a new screen size and 1 to a pause; elsewhere the first 75 all
    // go to buttons. When no button is found, the call falls through to the touch at any point.
    void DoSomething(int what) {
        if (Level() && Level()->IsRunning() && what < 50) return PlayOn(_chance.Range(1, 20));
        if (what < 75) {
            std::vector<Handle<UIObject>> buttons;
            Collect(Root, buttons);
            if (!buttons.empty()) return Tap(_chance.Pick(buttons));
        }
        if (what < 95) {
            Vec2 screen = Root.ScreenSize();
            return RunningGame::Tap(Vec2{_chance.Ratio() * screen.X, _chance.Ratio() * screen.Y});
        }
        if (what < 97) return PressBack();
        if (what < 99) {
            Phone.ScreenSize = {static_cast<float>(_chance.Range(600, 3400)),
                                static_cast<float>(_chance.Range(500, 1600))};
            Renderer::SetWindowSize(static_cast<int>(Phone.ScreenSize.X), static_cast<int>(Phone.ScreenSize.Y));
            return Phone.ScreenChanged();
        }
        Phone.Paused(true);
        Phone.Paused(false);
    }
    // A hidden parent ends the search of its whole branch. One that is off the screen or not a
    // button is still searched, as its children may qualify.
    static void Collect(const UIComponent& parent, std::vector<Handle<UIObject>>& buttons) {
        for (const Handle<UIObject>& child : parent.Children()) {
            if (!child->IsShown()) continue;
            if (child.As<UIButton>() && child->IsTouchable() && IsOnScreen(*child)) buttons.push_back(child);
            if (auto inner = child.As<UIComponent>()) Collect(*inner, buttons);
        }
    }
    static bool IsOnScreen(const UIObject& object) {
        // Only the middle counts, because that is where Tap touches: a button that is half outside
        // is fine while its middle is inside.
        Vec2 middle = object.ToRoot(object.Size() / 2), size = UIRoot::Get().Size();
        return middle.X > 0 && middle.Y > 0 && middle.X < size.X && middle.Y < size.Y;
    }
    // Nothing may keep the player's fingers away for longer than anyone waits.
    void NoteTraps() {
        // _freeAt is the last moment at which the player could do something. A dialogue without
        // its window counts as held even though touches are enabled, since there is nothing to
        // answer.
        auto stories = DialogueManager::Instance();
        const bool isToldNothing = stories && stories->InDialogue() && !Windows().FindUIView<DialogueWindow>();
        if (UITouchController::IsEnabled() && !Scene::FindLoaded("Loading") && !isToldNothing)
            _freeAt = Clock::UnscaledTime();
        if (Clock::UnscaledTime() - _freeAt < 40) return;
        auto top = Windows().GetTopWindow();
        // Noted before the windows are destroyed, as the name of the top one is needed. Then the
        // game is brought back to town and the 40 seconds begin anew, so one trap is counted once
        // and not at each later check.
        ++Errors["HELD in " + Scene::Active().Name() + " by " + (top ? top->ViewName() : "nobody")];
        UITouchController::Reset();
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        _freeAt = Clock::UnscaledTime();
    }
    void NoteErrors() {
        for (const std::string& error : Log.Texts(LogLevel::Error))
            if (error.find("PhotoSharing.png") == std::string::npos) ++Errors[error];  // nothing is painted here
        for (const std::string& warning : Log.Texts(LogLevel::Warn)) ++Errors["warning: " + warning];
        // Without this, the next harvest would count the same messages again.
        Log.Clear();
    }

    Random _chance;
    double _freeAt = Clock::UnscaledTime();
};

}  // namespace Game
