// Decides which picture a player is shown with; whoever derives from it shows it. The latest request wins, also when an
// earlier picture arrives later.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
class Texture;
}  // namespace Engine

namespace Game {

class AvatarChoice {
public:
    virtual ~AvatarChoice() = default;

    Task<> SetAvatar(std::string userId, std::string avatarUrl);        // anybody's
    Task<> SetAvatar(int avatarId, bool isReplacementMaterial = true);  // the player's own, a built-in one or a pet's
    Task<> SetSelfAvatar(bool isReplacementMaterial = true);
    void SetUnknownAvatar();

protected:
    virtual LifeId Owner() const = 0;
    virtual void Show(std::shared_ptr<Texture> picture) = 0;
    virtual void Show(std::string url) = 0;  // "atlas://" and an address
    virtual bool IsPictureComing() const { return false; }
    virtual Task<Handle<SceneObject>> MakeAnimated(std::string address) = 0;
    virtual void ShowAnimated(Handle<SceneObject> figure) = 0;

    bool IsLacking() const { return _isLacking; }  // somebody else's picture, which hasn't come yet

private:
    bool ShowFile(const std::string& path);  // false when there is none
    Task<> ShowFetched(std::string userId, std::string avatarUrl, int request);
    Task<> ShowBuiltIn(std::string suffix, int request);
    Task<> ShowUntilThere(std::string url);  // so that nobody sees an empty frame
    Task<> ShowAnimated(int id, int request);

    int _request = 0;
    bool _isLacking = false;
};

}  // namespace Game
