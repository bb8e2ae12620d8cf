// The window system on an empty screen, and a finger. Layouts come from a text, or from the game's own content:
//
//     AddContent("CommonTips");
//     auto window = Open<CommonTipsWindow>(CommonTipsWindowData{.Tips = "Hello"});
//     Tap(window->Content()->Need("CompCommonTips/BtnClose"));
//
// SAVE_PICTURES=/tmp TestGame --gtest_filter=... writes what Save was asked for, to be looked at.
#pragma once

#include <filesystem>

#include "Engine/Data/Files.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/OpensWindows.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// Compiles a layout text to a package, adds a row to the window table for each window in it, and
// lets a test open those windows and touch them on a bare root. AddContent follows the needs of a
// package and passes each text to AddLayout, which registers it. The root, the packages, the
// window rows and the located objects are shared by the whole process, so the destructor takes
// them down before the next test. A layout has to be added before its window is opened, since the
// row tells which component to build.
class WindowWorld : public SaveWorld, public OpensWindows {
protected:
    WindowWorld() {
        PersistentObjectLocator::Register(DataObject::Read("UISystem", "Windows"));
        // AddLayout appends to ViewEntries, and growing past the capacity would move the rows from
        // under the windows that refer to them. Up to 200 rows nothing moves.
        Windows().Data().ViewEntries.reserve(200);  // windows keep their row
        Root.SetScreenSize(Phone.ScreenSize);
        if (SavesPictures()) LoadFontsAndTexts();
    }
    ~WindowWorld() override {
        // Windows go first, while the root and the packages they were built from still exist.
        Windows().DestroyAllWindows();
        UITouchController::Reset();
        Root.RemoveAll(true);
        DataObject::EndAll();
        UIPackage::RemoveAll();
        Frame::Step(0);
    }

    // A package with the rows of its windows.
    static void AddLayout(std::string_view text, const UILayoutResources& resources = {}) {
        UICompiledPackage package = CompileLayout(text, "layout", resources);
        // An error in the layout fails the test but does not stop it here; only a package without
        // bytes does.
        for (const std::string& error : package.Errors) ADD_FAILURE() << error;
        if (package.Bytes.empty()) return;
        std::vector<std::shared_ptr<Texture>> atlases;
        for (auto& atlas : package.Atlases) atlases.push_back(Texture::From(std::move(atlas.Content)));
        UIPackage::AddBytes(package.Bytes, std::move(atlases));
        for (const UIWindowEntry& window : package.Windows) {
            // Builds the same text that a table row has, such as "CommonTipsWindow
            // ComponentName=CompCommonTips Package=CommonTips", followed by the settings as
            // key=value, so the ordinary record reader can fill the new entry.
            std::string row = window.Class + " ComponentName=" + window.Component + " Package=" + window.Package;
            for (const auto& [key, value] : window.Settings) row += " " + key + "=" + value;
            TextTree tree = TextTree::Parse(row, "window");
            FromText(tree.Lines()[0], 0, Windows().Data().ViewEntries.emplace_back());
            for (const std::string& error : tree.Errors()) ADD_FAILURE() << error;
        }
    }
    // A package of the game's content with all that it uses.
    static void AddContent(const std::string& package) {
        // Two packages may need the same third one, which is then added once. Needs must not run
        // in a circle, because a package is registered only after those it needs.
        if (UIPackage::Find(package)) return;
        UILayoutResources resources;
        resources.Layout = LayoutOf;
        resources.Series = [](const std::string&) { return std::vector<std::string>(); };  // no icons for whole tables
        resources.File = [](const std::string&) { return Image::Blank(8, 8).EncodePng(); };  // nor drawings
        std::string text = LayoutOf(package).value_or("");
        // This first compilation serves only to learn the needs; AddLayout compiles the text again
        // once they are registered.
        for (const std::string& needed : CompileLayout(text, package, resources).Needs) AddContent(needed);
        AddLayout(text, resources);
    }

    void Tap(const Handle<UIObject>& object) { Tap(object->ToRoot(object->Size() / 2)); }
    void Tap(Vec2 onRoot) {
        // Both phases come at the same place and time with no frame between them, so the touch is
        // a tap and not a drag or a long press.
        for (TouchPhase phase : {TouchPhase::Down, TouchPhase::Up})
            Root.Feed({.Phase = phase, .Position = Root.RootToScreen(onRoot), .Time = Clock::UnscaledTime()});
    }

    // The screen as it is now.
    void Save(const std::string& name) {
        if (!SavesPictures()) return;
        OffscreenDevice device(static_cast<int>(Root.ScreenSize().X), static_cast<int>(Root.ScreenSize().Y));
        OffscreenDevice::Save(CaptureImage(Root, 0.5f), name);
    }

    UIRoot& Root = UIRoot::Get();

private:
    // Being set is enough, whatever the value.
    static bool SavesPictures() { return std::getenv("SAVE_PICTURES") != nullptr; }
    void LoadFontsAndTexts() {
        const std::string folder = "/usr/share/fonts/truetype/";
        Font::Register("Round", Font::Open("Round", folder + "quicksand/Quicksand-Bold.ttf"));
        Font::AddFallback(Font::Open("Sans", folder + "noto/NotoSans-Bold.ttf"));
        LoadEnglish();
    }
    static std::optional<std::string> LayoutOf(const std::string& package) {
        // The path is relative to the working directory, and the first file with a matching name
        // wins.
        for (const auto& file : std::filesystem::recursive_directory_iterator("Content/UI"))
            if (file.path().filename() == package + ".ui") return ReadFile(file.path().string());
        return std::nullopt;
    }
};

}  // namespace Game
