/*
 * Plays a reminder as a chain of short-lived bubbles. Show creates a new component for each step,
 * and Stay keeps it on the root, placed anew every frame, until it can say whether the target was
 * touched. A touch leads on to the next step only if that one points into a toolkit window that
 * opens in time; otherwise the chain ends. A full lesson that starts meanwhile takes the bubble
 * away.
 */
#include "Game/Guide/LessonReminder.h"

#include <algorithm>
#include <memory>

#include "Engine/Core/Frame.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideTargets.h"
#include "Game/Guide/GuideView.h"

namespace Game {

UI_CLASS(LessonReminder);

// What the lesson says first.
static std::string WordsOf(const GuideEntry* step) {
    while (step && !step->Dialogue.HaveDialogue) step = Config<GuideConfig>().QueryById(std::max(step->NextId, 0));
    // Null means that the chain of steps ran out without dialogue; Stay hides the bubble for empty
    // words.
    return step ? GuideView::WordsOf(*step) : "";
}

static GuidePointer TargetOf(const GuideEntry& step) {
    if (step.HighLights.empty() || step.HighLights[0].TargetPath.empty()) return {};
    const HighLight& light = step.HighLights[0];
    if (light.GUIType == GUIType::Toolkit) return GuideTargets::Find(step, light);
    return SceneObject::FindActive(light.TargetPath);
}

static const GuideEntry* NextInWindow(const GuideEntry& step) {
    const GuideEntry* next = step.NextId > 0 ? Config<GuideConfig>().QueryById(step.NextId) : nullptr;
    bool isInWindow = next && !next->HighLights.empty() && next->HighLights[0].GUIType == GUIType::Toolkit;
    return isInWindow ? next : nullptr;
}

Task<> LessonReminder::Show(const GuideEntry& lesson, GuidePointer at) {
    co_await ToolkitUtils::AddPackage("UI/", "GuidePackage");
    std::string words = WordsOf(&lesson);
    GuidePointer target = at ? at : TargetOf(lesson);
    for (const GuideEntry* step = &lesson; step;) {
        auto reminder = UIPackage::Create<LessonReminder>("ui://GuidePackage/Reminder");
        // The exchange leaves both empty, so the words appear with the first bubble only, while
        // the target is found again for each later step.
        if (!reminder || !co_await reminder->Stay(std::exchange(words, {}), std::exchange(target, {}))) co_return;
        // The touch may have opened the window where it goes on.
        step = NextInWindow(*step);
        if (!step) co_return;
        const std::string& path = step->HighLights[0].TargetPath;
        // "Shop/List/Buy" gives "Shop"; a path without a slash is taken whole.
        const std::string window = path.substr(0, path.find('/'));
        const double end = Clock::UnscaledTime() + 3;
        co_await Until([=] { return Windows().IsShowingWindow(window) || Clock::UnscaledTime() > end; });
        // The wait also ends after three seconds, so the window has to be checked once more.
        if (!Windows().IsShowingWindow(window)) co_return;
        target = TargetOf(*step);
    }
}

// True when the player has touched what is meant.
Task<bool> LessonReminder::Stay(std::string words, GuidePointer target) {
    constexpr double Longest = 7;
    const std::string scene = Scene::Active().Name();
    _target = std::move(target);
    // Remembered because the handle turns false when its target goes; a reminder that never had
    // one must stay.
    const bool hasTarget = static_cast<bool>(_target);
    Need("Bubble")->SetVisible(!words.empty());
    Need<UIText>("Bubble/Text")->SetText(std::move(words));
    Need("Arrow")->SetVisible(hasTarget);
    SetTouchable(false);
    UIRoot::Get().Add(this);
    auto wasTouched = std::make_shared<bool>(false);
    // Only toolkit parts are listened to. Over a scene object the bubble runs its time and Stay
    // returns false.
    if (_target.Part) _target.Part->OnClick.Add(*this, [wasTouched] { *wasTouched = true; });
    for (double end = Clock::UnscaledTime() + Longest; Clock::UnscaledTime() < end && !*wasTouched;) {
        Place();
        co_await NextFrame();
        if (Guides().IsInGuide() || Scene::Active().Name() != scene || (hasTarget && !_target)) break;
    }
    Dispose();
    // A touch still counts when the same frame broke the loop, as when it changed the scene.
    co_return *wasTouched;
}

Vec2 LessonReminder::Target() const {
    if (_target.Part) return _target.Part->ToRoot(_target.Part->Size() / 2);
    if (!_target.Object) return {};
    Vec3 place = _target.Object->Position();
    return UIRoot::Get().FromScene({place.X, place.Y});
}

// The words stand over the finger, or below it where there is no room.
void LessonReminder::Place() {
    constexpr float Edge = 40, Gap = 20;
    const Vec2 room = UIRoot::Get().Size();
    Handle<UIObject> bubble = Need("Bubble"), arrow = Need("Arrow");
    if (!_target) return bubble->SetPosition({(room.X - bubble->Width()) / 2, room.Y - bubble->Height() - Edge});
    const Vec2 target = Target();
    arrow->SetPosition({target.X - arrow->Width() / 2, target.Y - arrow->Height()});
    // With the target at 300, an arrow of 100 and a bubble of 120, this gives 60 and the bubble
    // stands above. At 250 it gives 10, less than Edge, so the bubble goes to 330. The clamp needs
    // a bubble no wider than the room less 80.
    const float above = target.Y - arrow->Height() - Gap - bubble->Height();
    bubble->SetPosition({std::clamp(target.X - bubble->Width() / 2, Edge, room.X - bubble->Width() - Edge),
                         above >= Edge ? above : target.Y + 4 * Gap});
}

}  // namespace Game
