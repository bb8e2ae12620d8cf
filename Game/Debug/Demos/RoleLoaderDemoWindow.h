// Fifty heroines in clothes that chance has chosen, dressed one after the other while the list rests. It shows how the
// role loader bears scrolling.
//
//     ./play --scene RoleLoaderDemo
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Debug/Demos/DemoPanel.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Engine {
class UIList;
}

namespace Game {

class RoleLoader;

class RoleLoaderDemoSceneCtrl : public DemoPanel {
protected:
    void Bind() override;
    CLASS(RoleLoaderDemoSceneCtrl, DemoPanel)
};

struct RoleObjCtrl {
    bool IsLoaded = false;  // or is about to be
    Handle<Game::RoleLoader> RoleLoader;
    int Index = 0;
};

class RoleLoaderDemoWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

    static std::vector<ClothingItem> RandomClothingIds();
    static std::vector<CustomizationItem> RandomCustomizationItems();
    std::vector<std::shared_ptr<RoleObjCtrl>> Roles() const;  // by their places in the list

private:
    void FillList();
    Task<> LoadRoleLoader(int index, Handle<UIObject> cell);
    Task<> CreateRole();

    Handle<UIList> _list;
    std::map<LifeId, std::shared_ptr<RoleObjCtrl>> _roles;  // of each cell, which the list uses again and again
    bool _isScroll = false;                                 // since the last pass began
    int _loadersOnTheirWay = 0;

    WINDOW(RoleLoaderDemoWindow)
};

}  // namespace Game
