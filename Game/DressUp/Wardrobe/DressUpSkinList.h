// The wardrobe's list: tabs of groups, what the player has of each, and the colours of what is chosen. What it lists is
// told by its controller.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/DressUp/DressUpTargetType.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
class UILoader;
}  // namespace Engine

namespace Game {

class IDressUp;
class IDressUpListController;
struct SkinEntry;

// What the player has done in the list; later ones lead further through the first customization.
ENUM(DressUpClickType, None, ColorItem, SkinItem, GroupItem, RandomFace)

// Something listed, and whoever knows whether she wears it.
struct SkinItemData {
    const Game::SkinEntry* SkinEntry = nullptr;
    std::shared_ptr<IDressUp> Owner;
    bool IsPutOn() const;
    bool IsShowRedPoint() const;
};

class DressUpGroupItem : public UIButton {
public:
    void Init(int group, const std::string& icon);
    void SetHandler(std::function<void(int group)> handler);
    void CheckRedPoint(const IDressUpListController& controller);
    int Group() const { return _group; }

private:
    int _group = 0;
    std::function<void(int)> _onClickHandler;
};

class DressUpWindowSkinItem : public UIButton {
public:
    using ClickHandler = std::function<void(const SkinEntry& entry, bool putOn)>;
    void SetData(SkinItemData data, ClickHandler onClick);
    const Game::SkinEntry* SkinEntry() const { return _data.SkinEntry; }

protected:
    void Constructed() override;
    virtual void ShowSkin(const Game::SkinEntry& skin);  // what never changes about it

private:
    void RefreshState();
    void OnTap();
    SkinItemData _data;
    ClickHandler _onClick;
};

class DressUpSkinList : public UIComponent {
public:
    void Init(std::function<void(DressUpClickType)> playerDid) { _playerDid = std::move(playerDid); }
    // With the group and the item to begin with, or -1.
    Task<> SetDressUpTargetType(std::shared_ptr<IDressUpListController> controller, int selectedGroup = -1,
                                int selectedSkinId = -1);
    void RefreshSkinList(
        std::shared_ptr<IDressUpListController> controller);  // the same group, after the closet changed
    void RefreshSkinItemStatus();                             // after she changed her clothes
    std::vector<const SkinEntry*> CurrentDisplayedSkinEntries() const;
    Handle<UIList> GroupLabelList() const { return _groups; }
    Handle<UIList> ColorList() const { return _colors; }
    bool IsLoadingSkinGList() const { return _isLoading; }

protected:
    void Constructed() override;
    void OnGroupItemButtonClick(int group);

    // Other wardrobes have other cells, and others who want to know.
    virtual std::string CellUrl(bool isOutfit) const;
    virtual std::string GroupIcon(int group) const;
    virtual void BeforePutOn(const SkinEntry& entry);
    virtual void AfterChange() {}
    virtual bool IsPlayersOwnLook() const { return true; }

private:
    Task<> RefreshGroupLabelListUI(int selectedGroup);
    Task<> RefreshSkinListUI(int group, bool isReleaseSkinPackage);
    Task<> OnSkinItemClicked(const SkinEntry& entry, bool isPutOn);
    void ShowPalette(bool isShown);
    void RefreshColorListUI();
    Task<> OnColorButtonClick(const SkinEntry& entry, int colorIndex);
    void Did(DressUpClickType what) {
        if (_playerDid) _playerDid(what);
    }

    Handle<UIList> _groups, _skins, _colors;
    std::shared_ptr<IDressUpListController> _controller;
    std::function<void(DressUpClickType)> _playerDid;
    std::vector<SkinItemData> _items;
    int _currentSelectedGroup = -1, _defaultSelectedSkinId = -1;
    bool _isPlayerClickGroupBtn = true;
    float _listHeight = 0, _listX = 0;
    int _loads = 0;
    bool _isLoading = false;
};

}  // namespace Game
