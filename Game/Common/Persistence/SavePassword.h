// The password of this installation's saves. It stands in a file of its own that only its user can read, and in a copy
// beside it: whoever loses it loses all progress. Before, it stood among the settings, which people edit; it moves out
// of them by itself.
//
// A deployment may set "SavePassword" for new saves. A save that is there keeps the password that opens it.
#pragma once

#include <string>

namespace Game {

class SavePassword {
public:
    explicit SavePassword(const std::string& saveFile);  // the one that opens this save, or else its backup

    const std::string& Text() const { return _text; }
    // False when the disk refuses it. What is encrypted with it then can't be read after the next start.
    bool Keep() const;

private:
    std::string _text;
};

}  // namespace Game
