// The base of everything about the player that survives a restart. Change its fields, then say SaveToCache: the change
// is in the save the next time that reaches the disk. That happens when the player leaves the game, and when a frame
// ends in which somebody said StoreAtFrameEnd(), as whoever gives or takes something of value does. The save store owns
// one live object per class; it is never replaced, so handles to it stay good.
//
//     class AlbumProfile : public PersistentScriptableObject {
//     public:
//         std::vector<int> Entries;
//         CLASS(AlbumProfile, PersistentScriptableObject, Entries)  // what is listed is saved
//     };
//     REGISTER_CLASS(AlbumProfile);  // in the .cpp file
//
// A new player begins with the initial values of the fields, or with those in
// Content/Assets/Game/Save/AlbumProfile.txt.
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Engine {
class Version;
}

namespace Game {

class PersistentScriptableObject : public DataObject, public Object {
public:
    // The name of its entry in the save: the class's name unless set.
    const std::string& Key() const { return _key.empty() ? ClassName() : _key; }
    void SetKey(std::string key) { _key = std::move(key); }
    bool CanRecover = true;  // an entry that the save lacks begins with a new player's values; else the load fails

    void LoadIntoFromCache();
    void LoadIntoFromServerCache();
    void Save(bool toFile);
    void SaveToCache() { Save(false); }
    void SaveToFile() { Save(true); }
    void SaveToServerCache();

    virtual void FixErrorData() {}  // after every load: repairs what a load can leave invalid
    // Once after the application was updated: what this profile must make good for players of that earlier version.
    virtual void OnUpdated(const Version& /*before*/) {}

private:
    friend class GameSave;
    std::string _key;
    bool _isServerCopy = false;  // what it saves stays in the cloud's copy
    CLASS(PersistentScriptableObject, DataObject)
};

// A profile that listens to messages. The save store calls RegisterMessages once, right after the save is loaded.
class IMessageReceiver {
public:
    virtual ~IMessageReceiver() = default;
    virtual void RegisterMessages() = 0;
    virtual void RemoveMessages() = 0;
};

}  // namespace Game
