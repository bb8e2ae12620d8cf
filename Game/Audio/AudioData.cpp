/*
 * Turns the ids of music and sound effects into clip addresses, and registers the reader that
 * builds the table from an asset's bytes. Both lookups share PathOf.
 */
#include "Game/Audio/AudioData.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Log.h"

namespace Game {

REGISTER_CLASS(AudioData);

namespace {

const AssetReader g_reader(typeid(AudioData),
                           [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
                               return DataObject::Read(bytes, address);
                           });

template <class Entry, class Id>
std::string PathOf(const std::vector<Entry>& entries, Id id) {
    // The search runs from the front, so of two entries with the same id the first counts. A
    // missing id is logged and gives an empty path, for which AudioManager::LoadClip returns no
    // clip without trying to load one.
    auto found = std::ranges::find(entries, id, &Entry::Id);
    if (found != entries.end()) return found->Path;
    Log::Error("The audio table has no clip for " + EnumName(id), "Audio");
    return "";
}

}  // namespace

std::string AudioData::GetBgmAssetPathByEnum(Bgm id) const {
    return PathOf(BgmEntries, id);
}
std::string AudioData::GetSoundEffectAssetPathByEnum(SoundEffect id) const {
    return PathOf(SEEntries, id);
}

}  // namespace Game
