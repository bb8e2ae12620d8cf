// Windows of the whole game with its real content, opened and touched by a finger.
//
//     auto window = Open<LevelScoreWindow>(LevelScoreWindowData{.RegionId = 1});
//     Tap(window->Content()->Need("Root/BtnClose"));
//
// SAVE_PICTURES=/tmp TestGame --gtest_filter=... writes what Save was asked for, in all shapes that a screen may have.
#pragma once

#include <stdexcept>

#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/OpensWindows.h"
#include "Tests/Game/RunningGame.h"

namespace Game {

class GameWindows : public RunningGame, public OpensWindows {
public:
    using RunningGame::Tap;

    explicit GameWindows(const std::string& saves = {}) : RunningGame(saves) {
        Task<> texts = LoadTexts("English");
        while (!texts.IsDone()) Pass(Step);
    }

    UIRoot& Root = UIRoot::Get();

    // In the middle, or where it is told.
    void Tap(const Handle<UIObject>& object) {
        RunningGame::Tap(Root.RootToScreen(object->ToRoot(object->Size() / 2)));
    }

    // A part of the window that can be touched now; looks for it as long as a player would, and taps gifts away.
    Handle<UIObject> Find(const std::string& window, const std::string& path) {
        for (int i = 0; i < 900; ++i) {
            if (Windows().IsShowingWindow("CommonRewardWindow")) {
                RunningGame::Tap(Phone.ScreenSize / 2);
                Pass(0.5);
                continue;
            }
            Handle<UIWindowView> view = Windows().FindUIView(window);
            Handle<UIObject> part = view ? view->Content()->Find(path) : nullptr;
            if (part && part->IsShown() && part->IsTouchable() && UITouchController::IsEnabled()) return part;
            Frame::Step(Step);
        }
        throw std::runtime_error(window + " has no " + path + " to touch");
    }
    void TouchIn(const std::string& window, const std::string& path) {
        Tap(Find(window, path));
        Pass(0.5);
    }

    void TapInBag(int index) {
        Handle<UIObject> bag = Find("ConsumableBagWindow", "CompConsumableBag/ConsumableBagList/List");
        Tap(bag.As<UIList>()->ItemAt(index));
    }

    void Save(const std::string& name) {
        if (!std::getenv("SAVE_PICTURES")) return;
        Vec2 before = Root.ScreenSize();
        for (auto [shape, size] :
             {std::pair{"16x9", Vec2{1920, 1080}}, {"19x9", Vec2{2340, 1080}}, {"4x3", Vec2{1440, 1080}}}) {
            Renderer::SetWindowSize(static_cast<int>(size.X), static_cast<int>(size.Y));
            Pass(0.1);
            OffscreenDevice device(static_cast<int>(size.X), static_cast<int>(size.Y));
            OffscreenDevice::Save(CaptureImage(Root, 0.5f), name + "_" + shape);
        }
        Renderer::SetWindowSize(static_cast<int>(before.X), static_cast<int>(before.Y));
        Pass(0.1);
    }

protected:
    static Task<> LoadTexts(std::string language) {
        for (std::string address : AssetPackage::Default().AddressesBelow("Assets/Game/Localisation/" + language))
            if (auto texts = co_await AssetPackage::Default().Load<BytesAsset>(address))
                Localization::LoadTexts(language, texts->Bytes);
    }
};

}  // namespace Game
