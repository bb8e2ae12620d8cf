/*
 * Answers the game's questions about its device and passes its wishes on to the page's script.
 * Fixed facts are read once from environment variables, with defaults for missing ones; the
 * network and the offset from UTC are asked for at each call. Texts go out as a pointer and a
 * size.
 */
#include "Phone/Engine/Platform/PageDevice.h"

#include <algorithm>
#include <ctime>

#include "Engine/Platform/InstallationId.h"
#include "Phone/Engine/Platform/Page.h"

FROM_PAGE(networkKind) int PageNetworkKind();
FROM_PAGE(openAddress) void PageOpenAddress(const char* address, size_t size);
FROM_PAGE(keepAwake) void PageKeepAwake(bool awake);
FROM_PAGE(vibrate) void PageVibrate();
FROM_PAGE(remind) void PageRemind(const char* lines, size_t size);
FROM_PAGE(showKeyboard) void PageShowKeyboard(float x, float y, float width, float height, bool isForDigits);
FROM_PAGE(hideKeyboard) void PageHideKeyboard();
FROM_PAGE(copyText) void PageCopyText(const char* text, size_t size);
FROM_PAGE(share) void PageShare(const char* text, size_t textSize, const char* picture, size_t pictureSize);
FROM_PAGE(minutesFromUtc) int PageMinutesFromUtc(double unixSeconds);

// There is nothing to prepare: localtime_r asks the page for the offset each time.
extern "C" void tzset() {}
// Moves the time by the offset for that very moment, then splits it as if it were UTC. With 120
// minutes, 10:00 UTC becomes 12:00.
extern "C" tm* localtime_r(const time_t* time, tm* parts) {
    const int minutes = PageMinutesFromUtc(static_cast<double>(*time));
    const time_t there = *time + minutes * 60;
    gmtime_r(&there, parts);
    // gmtime_r has filled this in for UTC, so the true offset must come after it.
    parts->__tm_gmtoff = minutes * 60;
    return parts;
}

namespace Engine {
namespace {

// An empty variable counts as a missing one.
std::string Told(const char* name, const char* other) {
    const char* value = std::getenv(name);
    return value && *value ? value : other;
}

}  // namespace

PageDevice::PageDevice(const ApplicationFacts& facts) {
    ProductName = facts.ProductName;
    Version = facts.Version;
    PlatformName = Told("PLATFORM", "Web");
    InstallerName = Told("INSTALLER", "");
    PersistentFolder = "/data";
    TemporaryFolder = "/temporary";
    ContentFolder = "/Content";
    // Needs PersistentFolder, just as LanguageOf below needs Culture, so these lines can't move
    // up.
    UniqueId = InstallationId(PersistentFolder);
    Model = Told("MODEL", "Browser");
    OperatingSystem = Told("SYSTEM", "Web");
    Culture = Told("CULTURE", "en-US");
    Language = LanguageOf(Culture);
    TimeZone = Told("TIME_ZONE", "UTC");
    // The defaults stand in for missing values only; atoi makes 0 of a text that is no number.
    ProcessorCores = std::atoi(Told("CORES", "8").c_str());
    MemoryMegabytes = std::atoi(Told("MEMORY", "8000").c_str());
}

void PageDevice::SetScreen(Vec2 pixels, const Rect& safeArea) {
    // The page may report the same size again, as it does on resuming; that must not count as a
    // change.
    if (pixels == ScreenSize && safeArea == SafeArea) return;
    ScreenSize = pixels;
    SafeArea = safeArea;
    ScreenChanged();
}

NetworkKind PageDevice::Network() {
    return static_cast<NetworkKind>(PageNetworkKind());
}
void PageDevice::OpenAddress(const std::string& address) {
    PageOpenAddress(address.data(), address.size());
}
void PageDevice::KeepAwake(bool awake) {
    PageKeepAwake(awake);
}
void PageDevice::Vibrate() {
    PageVibrate();
}
// Writes a line for each reminder, with tabs between seconds, daily mark, title and body: "3600",
// "0", "Tea", "It is ready". No reminders make an empty text.
void PageDevice::Remind(const std::vector<Reminder>& reminders) {
    std::string lines;
    const auto add = [&](std::string text, char end) {
        // A tab or line break within a title would shift the fields after it, so it becomes a
        // space. The separator is added afterwards and stays.
        std::ranges::replace_if(text, [](char c) { return c == '\t' || c == '\n'; }, ' ');
        lines += text + end;
    };
    for (const Reminder& reminder : reminders) {
        add(std::to_string(static_cast<int64_t>(reminder.InSeconds)), '\t');
        add(reminder.IsDaily ? "1" : "0", '\t');
        add(reminder.Title, '\t');
        add(reminder.Body, '\n');
    }
    PageRemind(lines.data(), lines.size());
}
void PageDevice::ShowKeyboard(const Rect& field) {
    PageShowKeyboard(field.X, field.Y, field.Width, field.Height, false);
}
void PageDevice::ShowDigits(const Rect& field) {
    PageShowKeyboard(field.X, field.Y, field.Width, field.Height, true);
}
void PageDevice::HideKeyboard() {
    PageHideKeyboard();
}
void PageDevice::CopyText(const std::string& text) {
    PageCopyText(text.data(), text.size());
}

bool PageDevice::Share(const std::string& text, const std::string& picture) {
    PageShare(text.data(), text.size(), picture.data(), picture.size());
    // The page gives no answer, so this isn't the outcome: it is true with a picture, and for text
    // alone when SHARES is set.
    return !picture.empty() || !Told("SHARES", "").empty();
}

}  // namespace Engine
