// A button that can be touched answers: something opens, closes, moves, is said, written or given.
#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "Engine/Data/Http.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/EveryWindow.h"

namespace Game {
namespace {

// Everything that the player could notice, by where it is.
using Sight = std::map<std::string, std::string>;

// Hidden children are skipped but still counted, so hiding one doesn't rename those after it. The
// number also keeps children of the same name apart. Since a hidden child leaves no entry, opening
// and closing show up as keys that come and go.
void Look(const UIComponent& parent, const std::string& path, Sight& sight) {
    int index = 0;
    for (const Handle<UIObject>& child : parent.Children()) {
        const std::string name = path + "/" + child->Name() + std::to_string(index++);
        if (!child->IsShown()) continue;
        const Vec2 place = child->ToRoot(Vec2{});
        sight[name] = child->Text() + "|" + child->Icon() + (child->IsGreyed() ? "|grey" : "");
        // Rounded to steps of four units, so that a tremble is mostly no move: 100 and 101 both
        // give 25, 104 gives 26.
        sight[name + "@"] = std::to_string(std::lround(place.X / 4)) + "," + std::to_string(std::lround(place.Y / 4));
        sight[name + "%"] = std::to_string(std::lround(child->Alpha() * 8));
        if (auto inner = child.As<UIComponent>()) Look(*inner, name, sight);
        if (auto loader = child.As<UILoader>(); loader && loader->Component()) Look(*loader->Component(), name, sight);
        // The address is enough to notice that the content was exchanged, even if it looks the
        // same.
        if (auto graph = child.As<UIGraph>())
            sight[name + "#"] = std::to_string(reinterpret_cast<uintptr_t>(graph->Content().Get()));
    }
}

// Judges a touch by two Sights, one from before and one from after it, leaving out whatever
// changes by itself. NextOf chooses the button, Answers touches it and compares.
class LiveButton : public EveryWindow {
protected:
    LiveButton() { Profile<RestaurantProfile>()->LevelId = 21002005; }  // most features have opened

    Sight See() {
        Sight sight;
        Look(Root, "", sight);
        sight["scene"] = Scene::Active().Name();
        // Figures of the same name share an entry, and adding to it lets a change in any of them
        // be seen.
        for (const Handle<SkeletalAnimation>& figure : SceneObject::FindComponents<SkeletalAnimation>())
            sight["figure " + figure->GetObject().Name()] += figure->PlayingAnimation();
        // A touch that only writes to the save counts too, even if the screen stays as it was.
        sight["save"] = DataSaver::LoadRawBytesFromCache("Save");
        sight["phone"] = std::to_string(Phone.OpenedAddresses.size() + Phone.Shared.size()) + Phone.Clipboard +
                         (Phone.HasKeyboard ? "keyboard" : "") + (Phone.HasQuit ? "quit" : "");
        return sight;
    }
    using Named = std::pair<std::string, Handle<UIObject>>;
    // Names carry no number here, unlike in Look, so the rows of a list share one name and one
    // entry in the Story. An untouchable parent takes its children out with it.
    static void Collect(const Handle<UIComponent>& parent, const std::string& path, std::vector<Named>& buttons) {
        for (const Handle<UIObject>& child : parent->Children()) {
            if (!child->IsShown() || !child->IsTouchable()) continue;
            const std::string name = path + "/" + child->Name();
            auto button = child.As<UIButton>();
            if (button && !button->IsSelected()) buttons.emplace_back(name, child);  // not the page that shows already
            if (auto inner = child.As<UIComponent>()) Collect(inner, name, buttons);
        }
    }
    // Of a list's rows the first that answers speaks for all: one may be chosen already.
    struct Touched {
        int Count = 0;
        bool HasAnswered = false;
    };
    using Story = std::map<std::string, Touched>;
    // A new name goes first; a name that stayed silent gets its next row, up to three. No name is
    // returned again once it has answered, so the touching comes to an end.
    std::optional<Named> NextOf(const Handle<UIWindowView>& window, const Story& touched) {
        constexpr int Rows = 3;
        std::vector<Named> buttons;
        Collect(window->Content(), "", buttons);
        std::map<std::string, int> rows;
        for (const Named& each : buttons) {
            if (!CanBeTouched(each.second)) continue;
            auto before = touched.find(each.first);
            if (before == touched.end()) return each;
            // Count is also the index of the next row. After one silent touch it is 1: the first
            // row compares 0 with 1 and is passed over, the second compares 1 with 1 and is taken.
            if (!before->second.HasAnswered && before->second.Count < Rows && rows[each.first]++ == before->second.Count)
                return each;
        }
        return std::nullopt;
    }
    // Tests the middle of the button as a finger would. What is hit may be a label inside it, so
    // the search climbs to the nearest button; if something else lies on top, the result is
    // another button or none.
    bool CanBeTouched(const Handle<UIObject>& button) {
        Handle<UIObject> hit = Root.ObjectAt(button->ToRoot(button->Size() / 2));
        while (hit && !hit.As<UIButton>()) hit = hit->Host();
        return hit == button;
    }
    // What moves by itself. What the last touch brought, such as a tip, goes first.
    std::set<std::string> Restless() {
        std::set<std::string> restless;
        // Up to six rounds of one second, each starting afresh. The first calm round ends the
        // search; otherwise only what moved in the last round is returned.
        for (int second = 0; second < 6; ++second) {
            restless.clear();
            const Sight calm = See();
            for (int i = 0; i < 4; ++i) {
                Pass(0.25);
                const Sight now = See();
                for (const Sight* one : {&calm, &now})
                    for (const auto& [where, what] : *one)
                        if (!IsSame(calm, now, where)) restless.insert(where);
            }
            if (restless.empty()) break;
        }
        return restless;
    }
    // A place missing from either side counts as changed, so things that appear or vanish are
    // answers.
    static bool IsSame(const Sight& one, const Sight& other, const std::string& where) {
        auto here = one.find(where), there = other.find(where);
        return here != one.end() && there != other.end() && here->second == there->second;
    }
    bool Answers(const Handle<UIObject>& button) {
        const std::set<std::string> restless = Restless();
        // Restless has let time pass, in which the button may have gone or been covered. Then it
        // can't be judged and isn't blamed.
        if (!button || !CanBeTouched(button)) return true;
        const Sight calm = See();
        Tap(button);
        if (!Http::IsQuiet()) return true;  // the answer may be what is there already
        // Looks three times, since an answer may take up to a second and a half to show. Each look
        // is compared with the moment before the tap, not with the look before.
        for (int i = 0; i < 3; ++i) {
            Pass(0.5);  // the button itself has sprung back
            const Sight now = See();
            for (const Sight* one : {&calm, &now})
                for (const auto& [where, what] : *one)
                    if (!restless.contains(where) && !IsSame(calm, now, where)) return true;
        }
        return false;
    }
};

TEST_P(LiveButton, DoesSomething) {
    // Lives through all openings of the window, so each one goes on where the last had to stop.
    Story touched;
    for (bool isMore = true; isMore;) {
        Handle<UIWindowView> window = OpenIt();
        ASSERT_TRUE(window || !touched.empty());
        Pass(2);
        if (!window && !touched.empty()) break;  // what it told of is over since somebody touched it
        isMore = false;
        while (auto next = NextOf(window, touched)) {
            Touched& button = touched[next->first];
            ++button.Count;
            button.HasAnswered = Answers(next->second);
            Pass(1);
            // The touch has closed or covered the window. The buttons that are left need it on
            // top, so it is opened once more.
            isMore = !window || window->IsClosing() || Windows().GetTopWindow() != window;
            if (isMore) break;
        }
        EXPECT_TRUE(GetsOut());
    }
    // Judged only at the end, when each name has had its tries, so that one run names all silent
    // buttons.
    for (const auto& [name, button] : touched)
        EXPECT_TRUE(button.HasAnswered) << GetParam().Name << GetParam().Page << name << " does nothing";
}

INSTANTIATE_TEST_SUITE_P(All, LiveButton, testing::ValuesIn(EveryWindow::OfPlayers()), EveryWindow::NameOf);

}  // namespace
}  // namespace Game
