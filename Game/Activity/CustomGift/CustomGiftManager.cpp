/*
 * Turns the offers of the remote configuration into gifts that can be shown and bought. TakeOver
 * joins each offer with its saved history and enters it as not ready; DownloadGiftImage makes it
 * ready once its picture loads, and the lookups pass only gifts that are ready and not past their
 * end. Shows and finished levels change the entry and are saved at once under its title. A
 * purchase comes back with a product only, so BeginPurchase notes the title for it beforehand.
 */
#include "Game/Activity/CustomGift/CustomGiftManager.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Http.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Records.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DataSaver.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

static constexpr const char* File = "CustomGifts";

// With secondsLater the date is moved on first: 12:00:00 and 3600 seconds count as passed from
// 13:00:00.
static bool HasPassed(const std::string& date, double secondsLater = 0) {
    return TimeKit::CheckDateExceededUtcTime(DateTimeUtils::Convert2DateTime(date).AddSeconds(secondsLater));
}

bool CustomGiftData::CheckActive() const {
    return IsReady && !HasPassed(EndTime);
}

// A OneOffGift shows itself if it never did or if Duration has gone by since. A WeekendGift does
// so at a PopInterval of 0, 4 or 8, but not at 1 to 3. Whether the picture is there isn't asked
// here; GiftAfterLevel gets its gift from a lookup that has checked it.
bool CustomGiftData::CheckNeedPopWindow() const {
    constexpr int WinsBetween = 4;
    if (HasPassed(EndTime)) return false;
    if (Type == CustomGiftType::OneOffGift) return LastShowTime.empty() || HasPassed(LastShowTime, Duration);
    return Type == CustomGiftType::WeekendGift && PopInterval % WinsBetween == 0;
}

// For a OneOffGift this is the other half of CheckNeedPopWindow: it stays in the menu for Duration
// seconds after it was shown, and then leaves until it shows itself again.
bool CustomGiftData::CheckIconActive() const {
    if (!CheckActive()) return false;
    if (Type == CustomGiftType::OneOffGift) return !LastShowTime.empty() && !HasPassed(LastShowTime, Duration);
    return Type == CustomGiftType::WeekendGift;
}

// A title comes from outside; only a plain one may name a file.
std::string CustomGiftData::ImagePath() const {
    // The letter is taken as unsigned because std::isalnum is undefined for negative values, which
    // bytes beyond ASCII can have.
    const bool isPlain = !Title.empty() && Title.size() <= 60 && std::ranges::all_of(Title, [](unsigned char letter) {
        return std::isalnum(letter) || letter == '_' || letter == '-' || letter == ' ';
    });
    return Device::Current().PersistentFolder + "/CustomGift_" + (isPlain ? Title : Sha256(Title)) + ".png";
}

// What the player has done with a gift outlives the run; the gifts themselves come anew in each.

struct GiftHistory {
    std::string LastShowTime;
    int PopInterval = 0;
    bool IsBought = false;
    RECORD(GiftHistory, LastShowTime, PopInterval, IsBought)
};
static GiftHistory HistoryOf(const std::string& title) {
    return DataSaver::Load("Gift_" + title, GiftHistory{}, File);
}
// Writes the whole record, so a call without isBought stores false. That can't undo a purchase
// made from the entries, since a bought gift is taken out of them.
static void Remember(const CustomGiftData& gift, bool isBought = false) {
    DataSaver::Save("Gift_" + gift.Title, GiftHistory{gift.LastShowTime, gift.PopInterval, isBought}, File);
}

void CustomGiftManager::Init() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, LifeId(this),
                               [this](const auto&, const auto&) { LevelComplete(); });
    RequestGiftData();
}

struct GiftFeed {
    std::vector<CustomGiftData> Gifts;
    RECORD(GiftFeed, Gifts)
};

void CustomGiftManager::TakeOver(const Json& value) {
    GiftFeed feed;
    FromJson(value, feed);
    for (CustomGiftData& sent : feed.Gifts) {
        const GiftHistory history = HistoryOf(sent.Title);
        if (history.IsBought || sent.Title.empty()) continue;
        // These three fields can be read from the feed too, so what the device knows replaces
        // whatever was sent.
        sent.IsReady = false;
        sent.LastShowTime = history.LastShowTime;
        sent.PopInterval = history.PopInterval;
        _entries[sent.Title] = std::make_shared<CustomGiftData>(sent);
    }
    RequestGiftData();
}
REGISTER(RemoteRule{"CustomGifts", [](const Json& value) { CustomGiftManager::Instance().TakeOver(value); }});

void CustomGiftManager::RequestGiftData() {
    // The downloads change the gifts but not the map, so they may start while it is being walked.
    for (const auto& [title, gift] : _entries)
        if (!gift->IsReady) DownloadGiftImage(gift).Detach();
}

// The gift is passed by value: the coroutine's own share keeps it alive during the download, even
// if its entry is erased or replaced.
Task<> CustomGiftManager::DownloadGiftImage(Gift gift) {
    const std::string path = gift->ImagePath();
    if (!std::filesystem::exists(path)) {
        const HttpReply reply = co_await Http::Fetch(Http::Download(gift->ImgUrl, path));
        if (!reply.IsDone()) {
            Log::Error("The picture of the offer " + gift->Title + " didn't come: " + reply.Error);
            co_return;
        }
    }
    gift->IsReady = FileUtils::LoadTexture(path) != nullptr;
    if (!gift->IsReady) std::filesystem::remove(path);  // the next scene asks again
}

static Task<> AskForGifts() {
    CustomGiftManager::Instance().RequestGiftData();
    return {};
}
REGISTER(SceneChange{SceneChange::Leaving, AskForGifts});

CustomGiftManager::Gift CustomGiftManager::TryGetGiftData(CustomGiftType type) const {
    // The map is sorted by title, so of several active gifts of one type the first in that order
    // is taken.
    auto found = std::ranges::find_if(
        _entries, [type](const auto& entry) { return entry.second->Type == type && entry.second->CheckActive(); });
    return found == _entries.end() ? nullptr : found->second;
}
CustomGiftManager::Gift CustomGiftManager::TryGetGiftData(const std::string& title) const {
    auto found = _entries.find(title);
    return found == _entries.end() || !found->second->CheckActive() ? nullptr : found->second;
}

CustomGiftManager::Gift CustomGiftManager::GiftAfterLevel() const {
    Gift gift;
    switch (ChosenLevel().GameResult) {
        case GameResult::Win: gift = TryGetGiftData(CustomGiftType::WeekendGift); break;
        case GameResult::Failed:
        case GameResult::Exit: gift = TryGetGiftData(CustomGiftType::OneOffGift); break;
        default: break;
    }
    return gift && gift->CheckNeedPopWindow() ? gift : nullptr;
}

void CustomGiftManager::LevelComplete() {
    for (const auto& [title, gift] : _entries) {
        if (gift->Type != CustomGiftType::WeekendGift || !gift->CheckActive()) continue;
        ++gift->PopInterval;
        Remember(*gift);
    }
}

void CustomGiftManager::CustomGiftShopOpen(const std::string& title) {
    Gift gift = TryGetGiftData(title);
    // Opened from the menu while Duration still runs, a OneOffGift stops here; otherwise each look
    // at it would start its time again.
    if (!gift || gift->Type != CustomGiftType::OneOffGift || !gift->CheckNeedPopWindow()) return;
    gift->LastShowTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    Remember(*gift);
}

// The store knows products only, and may take the money in another run, before the gifts have come.
void CustomGiftManager::BeginPurchase(const CustomGiftData& gift) {
    DataSaver::Save("Sold_" + gift.ProductId, gift.Title, File);
}
void CustomGiftManager::GiftPurchased(const std::string& productId) {
    CustomGiftData gift;
    gift.Title = DataSaver::Load("Sold_" + productId, std::string(), File);
    // The record holds just the title and the mark, with the show time and count reset; TakeOver
    // skips a bought title before it reads them. An open window keeps its own share of the erased
    // gift.
    Remember(gift, true);
    _entries.erase(gift.Title);
}

}  // namespace Game
