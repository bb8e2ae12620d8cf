// The album's book: it shows the pages of one type after the other's.
#pragma once

#include "Game/Album/AlbumDataCtrl.h"
#include "Game/Book/CommonBook.h"

namespace Game {

class AlbumBook : public CommonBook {
public:
    // The album must outlive it. The calls also come when code turns or sets the page.
    void Init(const AlbumDataCtrl& album, Callback turnStart, Callback turnEnd);
    void ShowPage(const AlbumPageData& page);

    bool HasPrevious() const { return CurrentPage() >= 2; }
    bool HasNext() const { return (CurrentPage() | 1) < PageCount() - 1; }
    bool IsCanDrag(CornerType corner) const override;

protected:
    void Constructed() override;
    void OnTurnPageStart() override;
    void OnTurnPageComplete() override;

private:
    const AlbumDataCtrl* _album = nullptr;
    AlbumType _shownType = AlbumType::None;
    Handle<UIObject> _binding;
    Callback _turnStart, _turnEnd;
};

}  // namespace Game
