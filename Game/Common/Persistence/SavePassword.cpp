#include "Game/Common/Persistence/SavePassword.h"

#include <sys/stat.h>

#include <vector>

#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/KeyValueFile.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Engine.h"

namespace Game {
namespace {

constexpr const char* Setting = "SavePassword";

std::vector<std::string> KeyFiles() {
    std::string file = Device::Current().PersistentFolder + "/Save.key";
    return {file, file + ".copy"};
}

bool Opens(const std::string& password, const std::string& file) {
    return KeyValueFile(file, password).Load() == KeyValueFile::Result::Done;
}

bool WriteForUserOnly(const std::string& path, const std::string& text) {
    mode_t before = umask(077);
    bool isWritten = WriteFile(path, text);
    umask(before);
    return isWritten && chmod(path.c_str(), 0600) == 0;
}

}  // namespace

SavePassword::SavePassword(const std::string& saveFile) {
    std::vector<std::string> known;
    for (const std::string& file : KeyFiles()) known.push_back(ReadFile(file).value_or(""));
    known.push_back(Settings::Get(Setting));
    std::erase(known, "");
    for (const std::string& file : {saveFile, KeyValueFile(saveFile, "").BackupPath()})
        for (const std::string& password : known)
            if (_text.empty() && Opens(password, file)) _text = password;
    if (_text.empty()) _text = known.empty() ? ToHex(RandomBytes(16)) : known.front();
}

bool SavePassword::Keep() const {
    bool isKept = false;
    for (const std::string& file : KeyFiles()) isKept |= ReadFile(file) == _text || WriteForUserOnly(file, _text);
    if (isKept) Settings::Forget(Setting);
    return isKept || Settings::Get(Setting) == _text;
}

}  // namespace Game
