// Which level opens which feature of the game. An id that the table lacks is logged and names a feature that never
// opens.
#pragma once

#include <string>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct SystemUnlockEntry : DataEntry {
    int Type = 0;
    int Flag = 0;  // -1: switched off
    std::string TextId;
    int Level = -1;          // id of the level that must be passed; -1: none
    std::string Conditions;  // "DialogueFinished_{id}": that story must be over too

    CLASS(SystemUnlockEntry, DataEntry, Type, Flag, TextId, Level, Conditions)
};

class SystemUnlockConfig : public DataCollection<SystemUnlockEntry> {
public:
    bool CheckUnlock(int systemId) const;  // by the level alone
    void TellWhenItOpens(int systemId) const;
    int GetUnlockLevelUId(int systemId) const;
    std::string GetUnlockConditions(int systemId) const;
    bool GetFlag(int systemId) const;  // whether it is switched on
    std::string GetSystemName(int systemId) const;

    void Check(TableCheck& check) const override;

    CLASS(SystemUnlockConfig, DataCollection<SystemUnlockEntry>)

private:
    const SystemUnlockEntry* Find(int systemId) const;
};

}  // namespace Game
