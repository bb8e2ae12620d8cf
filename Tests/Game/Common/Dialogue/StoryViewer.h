// Somebody who watches a story, and finds his way through all that it opens.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

// With the defaults he takes the first choice, never presses skip, and touches only what the story
// offers.
struct Viewer {
    int Choice = 0;        // which of several he takes, the last one if there are fewer
    int SkipsAtLine = -1;  // presses skip when this many lines have been said
    bool IsWild = false;   // taps anywhere instead
};

// Plays a story the way a person does. A test calls Touch again and again and lets time pass
// between the calls; each call looks at what is on the screen now and makes one move, so no script
// of the story is needed.
class StoryViewer : public GameWindows {
public:
    using GameWindows::GameWindows;

    // Goes down the tree depth first. A hidden child cuts off all that lies below it, and a button
    // is searched for further buttons inside it as well.
    static void Collect(const Handle<UIComponent>& parent, std::vector<Handle<UIObject>>& buttons) {
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown()) continue;
            if (child.As<UIButton>() && child->IsTouchable()) buttons.push_back(child);
            if (auto inner = child.As<UIComponent>()) Collect(inner, buttons);
        }
    }

    // The story's window lets touches through while it is empty.
    static Handle<UIWindowView> Reachable() {
        // When the content of the top window is hidden, the window that can be reached is looked
        // up by its name. The result may be empty, and Touch has to allow for that.
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (top && top->Content()->IsVisible()) return top;
        return Windows().FindUIView("TryItDressUpWindow");
    }

    void Touch(const Viewer& viewer) {
        if (!UITouchController::IsEnabled()) return;
        Handle<UIWindowView> top = Reachable();
        // Any window other than the story's own is handled by chance too, as there is no fixed way
        // through it.
        if (viewer.IsWild || (top && !top.As<DialogueWindow>())) {
            Random& luck = Random::Shared();
            std::vector<Handle<UIObject>> buttons;
            if (top) Collect(top->Content(), buttons);
            // BtnSkip stays in the draw only when the number is 0; otherwise most wild runs would
            // soon skip the story and see little of it.
            if (luck.Range(0, 30) > 0) std::erase_if(buttons, [](const auto& one) { return one->Name() == "BtnSkip"; });
            if (!buttons.empty() && luck.Range(0, 4) > 0) return Tap(luck.Pick(buttons));
            return RunningGame::Tap({luck.Ratio() * Phone.ScreenSize.X, luck.Ratio() * Phone.ScreenSize.Y});
        }
        if (!top) return;
        // A part counts as shown only if all its ancestors are visible as well. A path that is not
        // found gives an empty handle, like a hidden part.
        auto shown = [&](const char* path) {
            Handle<UIObject> part = top->Content()->Find(path);
            for (Handle<UIObject> above = part; above; above = above->Parent())
                if (!above->IsVisible()) return Handle<UIObject>();
            return part;
        };
        if (Handle<UIObject> skip = shown("BtnSkip"); skip && viewer.SkipsAtLine >= 0 && Lines > viewer.SkipsAtLine)
            return Tap(skip);
        auto choose = [&](const char* list) {
            auto choices = shown(list).As<UIList>();
            if (!choices || choices->ChildCount() == 0) return false;
            // Choice is cut to the last item: with Choice 1 and a single option, item 0 is tapped.
            Tap(choices->ItemAt(std::min(viewer.Choice, static_cast<int>(choices->ChildCount()) - 1)));
            return true;
        };
        if (choose("CompListOptions/ListOptions")) return;
        // While the reward panel is open, nothing below it is touched, even if its button cannot
        // be pressed yet. The reward is selected first and confirmed afterwards.
        if (Handle<UIObject> take = shown("ComChooseReward/BtnOK")) {
            if (take->IsTouchable() && choose("ComChooseReward/ListRewards")) Tap(take);
            return;
        }
        Handle<UIObject> box = shown("ComDialogueBox");
        if (!box) return;
        // A text is written down once, though the box may be tapped several times while it stands
        // there; Lines grows with each of these taps.
        if (const std::string words = box.As<UIComponent>()->Need("TextDialogue")->Text(); !HasHeard(words)) Heard += words + "\n";
        Tap(box);
        ++Lines;
    }
    bool HasHeard(const std::string& words) const { return Heard.find(words) != std::string::npos; }

    Handle<DialogueManager> Stories = DialogueManager::Instance();
    int Lines = 0;      // said so far
    std::string Heard;  // what they said
};

}  // namespace Game
