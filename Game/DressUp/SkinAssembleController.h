// Dresses a figure: one skin, put together from what it wears. For each thing the skeleton has a skin of its own, which
// says where its pieces lie; the pieces are pictures that are loaded when somebody puts them on. Who wears what is
// decided by the dress-up controllers.
//
// A piece's number stands at the end of its attachment's name: top_2.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Engine {
class Skeleton;
class Skin;
}  // namespace Engine

namespace Game {

struct SkinEntry;
struct TargetSlot;

struct SkinAssembleData {
    const SkinEntry* Entry = nullptr;
    Color CustomColor = White;  // for the pieces whose colour the row leaves open
};

class SkinAssembleController : public Component {
public:
    std::string SkinAssetPath;  // where the pictures of the pieces begin

    void Initialize();
    // Loads everything, then takes off, then puts on: what is in both lists ends up worn, and the figure changes in one
    // frame. A change begins when the one before has ended. What couldn't be loaded comes with the next change.
    Task<> ChangeSkin(std::vector<SkinAssembleData> addEntries, std::vector<const SkinEntry*> removeEntries,
                      Color bodyColor = White);
    void ChangeSkinColor(const SkinEntry& entry, const std::vector<TargetSlot>& targetSlots, Color color);

    void ActiveDressUpOperationCompleted() { CheckUnloadUnusedAssets(false).Detach(); }
    Task<> CheckUnloadUnusedAssets(bool force);  // when many pictures have come together, or at once
    void OptimizeSkin();                         // all pieces on one picture, so that the figure is drawn in one go

    void SetAtlasSize(int atlasSize) { _atlasSize = atlasSize; }  // its longest side
    void SetAutoUnload(bool autoUnload) { _autoUnload = autoUnload; }

private:
    struct Piece;
    Task<> Change(Task<> before, std::vector<SkinAssembleData> add, std::vector<const SkinEntry*> remove, Color body);
    Task<> LoadPiece(std::shared_ptr<Piece> piece);
    std::shared_ptr<Skin> FindSkin(const SkinEntry& entry) const;
    std::string SpriteName(const SkinEntry& entry, int number, const std::string& color) const;

    Handle<Skeleton> _skeleton;
    std::shared_ptr<Skin> _skin;
    Task<> _lastChange;
    std::vector<SkinAssembleData> _missing;  // worn, but some of its pictures couldn't be loaded
    int _atlasSize = 2048;
    bool _autoUnload = true;

    CLASS(SkinAssembleController, Component, SkinAssetPath)
};

}  // namespace Game
