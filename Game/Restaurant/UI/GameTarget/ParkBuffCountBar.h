// The temporary skills of a wave challenge's run.
#pragma once

#include <map>
#include <string>

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Restaurant/UI/GameTarget/ParkBuffItem.h"

namespace Game {

class AmusementParkManager;

class ParkBuffCountBar : public Component {
public:
    std::string ToolSA;         // the folder of the skills' pictures
    Handle<ParkBuffItem> Item;  // copied for each skill

    void Initialize();
    Handle<ParkBuffItem> CreateBuffItem(std::shared_ptr<BuffEntity> data);
    Handle<ParkBuffItem> GetBuffItem(BuffType type) const;
    // A new one is hidden. Absent when the run doesn't hold the skill.
    Handle<ParkBuffItem> GetOrCreateBuffItem(BuffType type);
    int GetBuffCount(BuffType type) const;

private:
    static Handle<AmusementParkManager> Run();
    void CostBuff(BuffType type, int left);
    std::map<BuffType, Handle<ParkBuffItem>> _buffItems;

    CLASS(ParkBuffCountBar, Component, ToolSA, Item)
};

}  // namespace Game
