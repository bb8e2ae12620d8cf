// What the window system knows of its windows: a row for each window class, the packages that are always loaded, and
// the design resolution. A window's row stands beside its layout, in Content/UI/<Package>.ui; the rest in
// Content/Assets/Game/UI/UIData.txt.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/DataObject.h"
#include "Game/PersistentScene/PersistentObjectsLoader.h"

namespace Game {

ENUM(ScreenMatchMode, MatchWidthOrHeight, MatchWidth, MatchHeight)
ENUM(UIMode, None, Modal, All)  // which showing windows a window hides: none, the modal ones, all that can be hidden
ENUM(UIHideAction, Hide, Customize)
ENUM(FitSafeAreaMode, None, Both, Left)

struct UIPackageEntry {
    std::string Name;
    std::string Path = "UI/";
    RECORD(UIPackageEntry, Name, Path)
};

struct UIViewEntry {
    std::string ViewClass;  // the simple class name of the window, and its name in messages
    UIMode Mode = UIMode::None;
    bool CanHide = true;
    UIHideAction HideAction = UIHideAction::Hide;
    bool Singleton = true;
    bool Center = true;
    bool Modal = true;
    bool FullScreen = true;
    Game::FitSafeAreaMode FitSafeAreaMode = Game::FitSafeAreaMode::None;
    std::string ComponentName;
    UIPackageEntry Package;
    std::vector<UIPackageEntry> DependPackages;
    RECORD(UIViewEntry, ViewClass, Mode, CanHide, HideAction, Singleton, Center, Modal, FullScreen, FitSafeAreaMode,
           ComponentName, Package, DependPackages)
};

// The component "ui://PackageName/ComponentName" is built as the class of that simple name.
struct UIBindingEntry {
    std::string PackageName, ComponentName, ExtensionClass;
    RECORD(UIBindingEntry, PackageName, ComponentName, ExtensionClass)
};

class UIData : public DataObject, public ILoadsContent {
public:
    int DesignResolutionWidth = 3326;
    int DesignResolutionHeight = 1536;
    Game::ScreenMatchMode ScreenMatchMode = Game::ScreenMatchMode::MatchWidthOrHeight;
    std::vector<UIPackageEntry> CommonPackages;
    std::vector<UIPackageEntry> CommonExtendPackages;  // of the extended asset group
    std::vector<UIBindingEntry> UIBindingEntries;
    std::vector<UIViewEntry> ViewEntries;

    Task<> LoadContent() override;  // adds the rows that stand beside the layouts
    // The first row of that window class, or null. Rows stay at their place once the content is loaded.
    const UIViewEntry* QueryByName(std::string_view name) const;

    CLASS(UIData, DataObject, DesignResolutionWidth, DesignResolutionHeight, ScreenMatchMode, CommonPackages,
          CommonExtendPackages, UIBindingEntries, ViewEntries)
};

}  // namespace Game
