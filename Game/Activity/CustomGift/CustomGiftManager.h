// Offers that the game's makers send out with a picture of their own, as part of the remote configuration:
//
//     "CustomGifts": {"flag": 1, "TriggerType": "GameStart", "Gifts": [{"Title": "Picnic", "Type": 0,
//         "ProductId": "special_offer_10", "Discount": 50, "ImgUrl": "https://…", "EndTime": "12/31/2026 20:00:00",
//         "Rewards": [{"Id": 1100100, "Amount": 200}], "Layout": {"PayButtonPos": [900, 1000], …}}]}
//
// One is offered when its picture is on the device. The weekend's comes after won levels, the other kind after lost
// ones, and once shown it waits in the town's menu.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Engine {
class Json;
}

namespace Game {

ENUM(CustomGiftType, None = -1, WeekendGift, OneOffGift)

struct CustomGiftLayout {  // in the window's part "Root"
    std::vector<float> CloseButtonPos, CountDownPos, PayButtonPos;
    RECORD(CustomGiftLayout, CloseButtonPos, CountDownPos, PayButtonPos)
};

struct CustomGiftData {
    float Discount = 0;  // percent
    int Duration = 0;    // seconds until one of the other kind may show itself again
    std::string EndTime;
    std::vector<float> ImgScale;
    std::string ImgUrl;
    bool IsReady = false;      // its picture is there
    std::string LastShowTime;  // empty: never
    CustomGiftLayout Layout;
    int PopInterval = 0;  // levels won while the weekend's was on
    std::string ProductId;
    std::vector<Reward> Rewards;
    std::string StartTime;
    std::string Title;  // no two have the same
    CustomGiftType Type = CustomGiftType::None;
    RECORD(CustomGiftData, Discount, Duration, EndTime, ImgScale, ImgUrl, IsReady, LastShowTime, Layout, PopInterval,
           ProductId, Rewards, StartTime, Title, Type)

    bool CheckActive() const;         // it can be bought
    bool CheckNeedPopWindow() const;  // and shows itself now
    bool CheckIconActive() const;     // and waits in the menu
    std::string ImagePath() const;
};

class CustomGiftManager : public Singleton<CustomGiftManager>, public Object {
public:
    void Init();  // at the boot
    void TakeOver(const Json& value);
    void RequestGiftData();  // fetches the pictures that are missing

    using Gift = std::shared_ptr<CustomGiftData>;
    Gift TryGetGiftData(CustomGiftType type) const;  // the first that can be had now, or none
    Gift TryGetGiftData(const std::string& title) const;
    Gift GiftAfterLevel() const;  // that shows itself after the last one

    void CustomGiftShopOpen(const std::string& title);
    void BeginPurchase(const CustomGiftData& gift);
    void GiftPurchased(const std::string& productId);

private:
    static Task<> DownloadGiftImage(Gift gift);
    void LevelComplete();
    std::map<std::string, Gift> _entries;  // by title
};

}  // namespace Game
