// What opens over the album when the player taps a card: more about a person, or the thing itself, large.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct AlbumEntry;
struct Relationship;

class AlbumInfoPanel : public UIComponent {
public:
    bool IsShow() const { return _isShow; }
    void Hide();

protected:
    void Constructed() override;
    void Appear();

private:
    Task<> Play(std::string transition);  // nothing can be touched meanwhile
    bool _isShow = false;
};

class AlbumRoleInfoPanel : public AlbumInfoPanel {
public:
    void Show(const AlbumEntry& entry, const std::string& stickerUrl);

private:
    void ShowOther(const Relationship& relationship, int index, UIComponent& item);
};

class AlbumCollectionInfoPanel : public AlbumInfoPanel {
public:
    void Show(const AlbumEntry& entry);

protected:
    void Constructed() override;
};

}  // namespace Game
