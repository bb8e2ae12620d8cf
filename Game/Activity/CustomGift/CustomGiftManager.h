// Offers whose pictures come from a server.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

ENUM(CustomGiftType, WeekendGift, OneOffGift)

struct CustomGiftData {
    std::string Title;    // no two offers have the same
    std::string EndTime;  // a date as saves have it
    CustomGiftType Type = CustomGiftType::WeekendGift;
};

class CustomGiftManager : public Singleton<CustomGiftManager> {
public:
    void Init();             // at the boot
    void RequestGiftData();  // fetches the pictures that are missing

    std::shared_ptr<CustomGiftData> TryGetGiftData(CustomGiftType type);  // the first that can be had now, or none
};

}  // namespace Game
