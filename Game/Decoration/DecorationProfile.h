// How the homes look: what each piece of furniture wears and has worn, what was cleared away, which rooms are open.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct DecorationItem : DataEntry {
    int SkinIndex = -1;
    bool IsCanClick = false;    // the player may change it
    std::vector<int> SkinList;  // all that it has worn, in that order; these cost nothing any more

    CLASS(DecorationItem, DataEntry, SkinIndex, IsCanClick, SkinList)
};

class DecorationProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<DecorationItem>> Profile;
    std::vector<int> HasClearDecoration;  // whose rubbish is gone
    std::vector<int> HasUnlockedRoom;
    int SelectRoom = 0;  // that he has gone into last; 0: none yet

    std::shared_ptr<DecorationItem> GetDecorationItemById(int id) const;  // null until a task has reached it
    std::shared_ptr<DecorationItem> GetOrCreateItem(int id);
    bool CheckHasSkin(int id, int skinIndex) const;
    int LastWholeSkin(int id) const;  // before something happened to it
    void UpdateDecorationItem(int id, int skinIndex, bool isCanClick);
    void Open(int id);  // from now on the player may change it

    void ClearDecoration(int id);
    bool CheckHasClearDecorationById(int id) const;

    // The first room of a home is always open.
    void TryUnlockRoom(int roomId);
    bool CheckRoomUnlock(int roomId) const;
    int GetMaxUnlockedRoom() const;  // of the player's home

    int GetSelectRoom() const;  // one of them
    void SetSelectRoom(int roomId);

    void ResetProfile();  // all furniture as in the beginning; rooms stay open

    CLASS(DecorationProfile, PersistentScriptableObject, Profile, HasClearDecoration, HasUnlockedRoom, SelectRoom)
};

}  // namespace Game
