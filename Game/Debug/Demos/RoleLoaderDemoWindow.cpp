/*
 * Fills a virtual list with fifty cells and dresses a character at random in those that get
 * rendered, to set loading against scrolling. Rendering a cell starts LoadRoleLoader, which makes
 * a loader without clothes and files it in _roles. CreateRole waits until no loader is on its way,
 * then dresses the filed ones one at a time. The two sides meet in _isScroll: the scroll handler
 * sets it, a running pass stops at it, and the next pass clears it.
 */
#include "Game/Debug/Demos/RoleLoaderDemoWindow.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/RoleLoader.h"

namespace Game {

REGISTER_CLASS(RoleLoaderDemoSceneCtrl);
UI_CLASS(RoleLoaderDemoWindow);

namespace {

constexpr float RoleUnits = 36;  // design units to her own unit

// What one piece is drawn from: the rows after the first id, up to as many as said.
struct Drawer {
    // Bound is exclusive: {13020100, 50} tries 13020101 to 13020149, and {14060000, 2} tries
    // 14060001 alone.
    int FirstId, Bound;
    int ColorIndex = -1;
};
constexpr Drawer Clothes[] = {{13020100, 50}, {13030100, 14}, {13060100, 12}, {13070100, 24},
                              {13080100, 11}, {13080200, 14}, {13080600, 9},  {13080700, 3}};
constexpr Drawer Faces[] = {{14010000, 4, 0}, {14020000, 4}, {14030000, 3, 0}, {14040000, 4, 0},
                            {14050000, 4, 0}, {14060000, 2}, {14070000, 2, 0}};

// Collects the ids in the drawer's range that have a row in the table and picks one of them, so
// gaps in the numbering do no harm. With no row at all it still returns the first id of the range.
template <class Table>
int Draw(const Drawer& drawer) {
    std::vector<int> ids;
    for (int id = drawer.FirstId + 1; id < drawer.FirstId + drawer.Bound; ++id)
        if (Config<Table>().QueryById(id)) ids.push_back(id);
    return ids.empty() ? drawer.FirstId + 1 : Random::Shared().Pick(ids);
}

}  // namespace

void RoleLoaderDemoSceneCtrl::Bind() {
    On("BtnOpen", [] { Windows().Open<RoleLoaderDemoWindow>().Detach(); });
}

std::vector<ClothingItem> RoleLoaderDemoWindow::RandomClothingIds() {
    std::vector<ClothingItem> items;
    for (const Drawer& drawer : Clothes) items.push_back({Draw<ClothingConfig>(drawer)});
    return items;
}
std::vector<CustomizationItem> RoleLoaderDemoWindow::RandomCustomizationItems() {
    std::vector<CustomizationItem> items;
    for (const Drawer& drawer : Faces) items.push_back({Draw<CustomizationConfig>(drawer), drawer.ColorIndex});
    return items;
}

Task<> RoleLoaderDemoWindow::Initialize() {
    _list = Content()->Need<UIList>("CompRoleTest/RoleList");
    Content()->Need("BtnStart")->OnClick.Set(*this, [this] { FillList(); });
    CloseWith(Content()->Need<UIButton>("BtnBack"));
    _list->Scroll()->OnScroll.Add(*this, [this] { _isScroll = true; });
    // The end of a scroll and the end of a touch each start a pass, so two passes may be under way
    // together; IsLoaded keeps them off each other's characters.
    _list->Scroll()->OnScrollEnd.Add(*this, [this] { CreateRole().Detach(); });
    _list->OnTouchEnd.Add(*this, [this] { CreateRole().Detach(); });
    return {};
}

void RoleLoaderDemoWindow::FillList() {
    constexpr int Heroines = 50;
    // A second press of the button finds the list filled and changes nothing.
    if (_list->Count() > 0) return;
    _list->SetRenderer([this](int index, const Handle<UIObject>& cell) { LoadRoleLoader(index, cell).Detach(); });
    _list->MakeVirtual();
    _list->SetCount(Heroines);
    CreateRole().Detach();
}

Task<> RoleLoaderDemoWindow::LoadRoleLoader(int index, Handle<UIObject> cell) {
    Logger::Debug(Format("-----> 开始加载角色加载器 index = {0}", index));
    Handle<UIHolder> place = new UIHolder;
    cell.As<UIComponent>()->Need<UIGraph>("GraphRole")->SetContent(place);  // whoever stood there goes
    // Held here as well as in _roles, so it outlives the wait below even if the cell is rendered
    // again meanwhile and its entry replaced.
    auto role = std::make_shared<RoleObjCtrl>(RoleObjCtrl{.Index = index});
    _roles[cell.Life()] = role;
    ++_loadersOnTheirWay;
    role->RoleLoader = co_await RoleLoaderHelper::CreateRoleLoader({.Scale = RoleUnits, .Parent = place});
    --_loadersOnTheirWay;
    // A loader that couldn't be made stays null, and CreateRole passes over it.
    if (role->RoleLoader) role->RoleLoader->ShowLoadingAnimation(false);
}

std::vector<std::shared_ptr<RoleObjCtrl>> RoleLoaderDemoWindow::Roles() const {
    std::vector<std::shared_ptr<RoleObjCtrl>> roles;
    for (const auto& [cell, role] : _roles) roles.push_back(role);
    // The map is ordered by the cells' ids, which say nothing about their places in the list.
    std::ranges::sort(roles, {}, &RoleObjCtrl::Index);
    return roles;
}

// Dresses them one by one until somebody scrolls; when the list rests, another pass goes on with those who are left.
Task<> RoleLoaderDemoWindow::CreateRole() {
    _isScroll = false;
    co_await Until([this] { return _loadersOnTheirWay < 1; });
    co_await Frames(2);
    if (_isScroll) co_return;
    // A copy, because cells rendered during the waits below change _roles while this loop is
    // running.
    const auto roles = Roles();
    Logger::Debug(Format("-------------> RefreshRole 准备加载 count = {0}", roles.size()));
    for (const auto& role : roles) {
        if (_isScroll) co_return;
        if (role->IsLoaded || !role->RoleLoader) continue;
        // Marked before the wait, so that another pass starting meanwhile doesn't dress her a
        // second time.
        role->IsLoaded = true;
        RudRoleLoaderData data;
        data.UserId = "demo";  // not the player, who has none while offline
        data.Scale = RoleUnits;
        data.UseClothingItems = RandomClothingIds();
        data.UseCustomizationItems = RandomCustomizationItems();
        co_await role->RoleLoader->LoadRud(std::move(data));
    }
}

}  // namespace Game
