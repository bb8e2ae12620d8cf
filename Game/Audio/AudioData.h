// Which clip each sound and each piece of music is. Effects need a file name of their own: the channel tells copies of
// a sound by it.
#pragma once

#include <string>
#include <vector>

#include "Engine/Stage/DataObject.h"
#include "Game/Audio/Bgm.h"
#include "Game/Audio/SoundEffect.h"

namespace Game {

struct BgmEntry {
    Bgm Id = Bgm::GameStart;
    std::string Path;
    RECORD(BgmEntry, Id, Path)
};

struct SoundEffectEntry {
    SoundEffect Id = SoundEffect::None;
    std::string Path;
    RECORD(SoundEffectEntry, Id, Path)
};

class AudioData : public DataObject {
public:
    std::vector<BgmEntry> BgmEntries;
    std::vector<SoundEffectEntry> SEEntries;

    // The clip's address; empty when the table has none.
    std::string GetBgmAssetPathByEnum(Bgm id) const;
    std::string GetSoundEffectAssetPathByEnum(SoundEffect id) const;

    CLASS(AudioData, DataObject, BgmEntries, SEEntries)
};

}  // namespace Game
