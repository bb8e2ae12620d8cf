// The album: story pictures, things, people and whole stories, each a book of their own. It opens where there is
// something to take or to see, and what a book shows is new no longer.
#pragma once

#include <optional>
#include <string>

#include "Game/Album/AlbumDataCtrl.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class AlbumBook;
class AlbumCollectionInfoPanel;
class AlbumRoleInfoPanel;
struct AlbumEntry;

class AlbumWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // first the panel that lies over the books
    WINDOW(AlbumWindow)

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    struct Tab;
    static const Tab Tabs[4];
    const AlbumPageData* QueryBeginningDisplayAlbumPageData() const;
    Task<> DisplayByAlbumType(AlbumType type);
    Task<> DisplayByAlbumPage(const AlbumPageData* page);
    Task<> ShowInfoPanel(const AlbumEntry* entry, std::string stickerUrl);
    void OnClose();
    void OnTurnPageComplete();

    std::optional<AlbumDataCtrl> _album;
    Handle<UIComponent> _compAlbum;
    Handle<AlbumBook> _book;
    Handle<AlbumRoleInfoPanel> _roleInfoPanel;
    Handle<AlbumCollectionInfoPanel> _collectionInfoPanel;
    AlbumType _wantedType = AlbumType::None, _shownType = AlbumType::None;
    std::optional<TouchHold> _turning;
};

}  // namespace Game
