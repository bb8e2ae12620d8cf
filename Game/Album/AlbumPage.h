// A page of the album: pictures, things or people with a gift for having all of them, or cities whose stories can be
// seen again. The book has four of them at most and fills them again and again.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIList;
}

namespace Game {

struct AlbumPageData;

class AlbumPage : public UIComponent {
public:
    // Without data: a page for what is still to come.
    void SetData(const AlbumPageData* page, int pageIndex);

protected:
    void Constructed() override;

private:
    void ShowItem(int index, Handle<UIObject> item);
    void ShowProgress();
    void ShowGift();

    const AlbumPageData* _page = nullptr;
    Handle<UIList> _listItem;
};

}  // namespace Game
