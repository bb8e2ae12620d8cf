// The word filter for what players write and others read. Whoever asks it waits for its lists first:
//
//     co_await BWFObjectManager::Instance().CreateBWFObject();
//     if (BWFObjectManager::Instance().HasBadWord(name)) …
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

// One list for all languages, since players of all languages meet. A word stands for itself, "word*" also for what
// begins with it. Scripts that don't put blanks between words find theirs anywhere.
class BadWords : public DataObject {
public:
    std::vector<std::string> Words;
    std::string Mask(std::string_view text) const;  // with a star for each letter
    CLASS(BadWords, DataObject, Words)
};

class BWFObjectManager : public Singleton<BWFObjectManager>, public Object {
public:
    // Any number of windows may use the lists; they are small, and stay.
    Task<> CreateBWFObject();
    void DestroyBWFObject() {}

    static bool HasPunctuation(std::string_view text);  // anything but letters, digits and blanks
    bool HasBadWord(std::string_view text) const { return MaskBadWords(text) != text; }
    std::string MaskBadWords(std::string_view text) const { return _words ? _words->Mask(text) : std::string(text); }

private:
    std::shared_ptr<BadWords> _words;
};

bool IsLetterOrDigit(char32_t character);  // of any script

}  // namespace Game
