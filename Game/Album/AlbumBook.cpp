/*
 * Fits the album's pages into the general book. ShowPage sets the type and the number of pages,
 * and the renderer then fetches each page by type and index. Init has to come before ShowPage and
 * before any turning, as it supplies the album and both callbacks.
 */
#include "Game/Album/AlbumBook.h"

#include "Game/Album/AlbumPage.h"

namespace Game {

UI_CLASS(AlbumBook);

void AlbumBook::Constructed() {
    CommonBook::Constructed();
    _binding = _pagesContainer->Need("CompBookFront");
}

void AlbumBook::Init(const AlbumDataCtrl& album, Callback turnStart, Callback turnEnd) {
    _album = &album;
    _turnStart = std::move(turnStart);
    _turnEnd = std::move(turnEnd);
    PageRenderer = [this](int index, Handle<UIComponent> page) {
        // The index of a filler page at the end yields null data, which the page has to cope with.
        page.As<AlbumPage>()->SetData(_album->QueryAlbumPageDataByPageIndex(_shownType, index), index);
    };
    SetSoftShadowResource("ui://AlbumPackage/shadow");
}

void AlbumBook::ShowPage(const AlbumPageData& page) {
    if (std::exchange(_shownType, page.Type) != page.Type) {
        const int count = static_cast<int>(_album->QueryPageDatasByType(page.Type).size());
        // Rounded up to an even number, as a sheet has two sides: five pages become six.
        SetPageCount(count + count % 2);
    }
    SetCurrentPage(page.PageIndex);
}

bool AlbumBook::IsCanDrag(CornerType corner) const {
    const bool isLeft = corner == CornerType::LeftUp || corner == CornerType::LeftDown;
    return isLeft ? HasPrevious() : HasNext();
}

// Over the pages that lie, but under the side of the sheet that comes over.
void AlbumBook::OnTurnPageStart() {
    _turnStart();
    _pagesContainer->MoveTo(*_binding, 3);
}

void AlbumBook::OnTurnPageComplete() {
    _pagesContainer->MoveToTop(*_binding);
    _turnEnd();
}

}  // namespace Game
