// What stands on the album's pages. A tap on what the player has shows more of it.
#pragma once

#include <string>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

struct AlbumEntry;

class AlbumItemBase : public UIButton {
public:
    void SetData(const AlbumEntry& entry, int index, bool isLast);

protected:
    virtual void InitUI(bool isOwned, int index, bool isLast) = 0;
    std::string GetStickerUrl() const;  // six of them, in turn

    const AlbumEntry* _entry = nullptr;

private:
    void OnItemClick();
    int _index = 0;
};

class AlbumPictureItem : public AlbumItemBase {
    void InitUI(bool isOwned, int index, bool isLast) override;
};

class AlbumCollectionItem : public AlbumItemBase {
    void InitUI(bool isOwned, int index, bool isLast) override;
};

class AlbumRoleItem : public AlbumItemBase {
    void InitUI(bool isOwned, int index, bool isLast) override;
};

class AlbumDialogueRecapsItem : public UIButton {
public:
    void SetData(int cityId);  // or AlbumPageData::CitiesToCome
};

}  // namespace Game
