// What the game may know about the device and the application, and the few things it can ask of them. There is always
// one: the application's own while it runs, else a FakeDevice, so a test sets facts and reads what was asked for.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"

namespace Engine {

ENUM(Language, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English,
     Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese,
     Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian,
     Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Unknown)
// The language of "de" or "zh-TW"; Unknown for one that has no name here.
Language LanguageOf(const std::string& culture);

enum class NetworkKind { None, MobileData, Local };
enum class PerformanceClass { Low, Mid, High };

// What the system tells the player while he is somewhere else.
struct Reminder {
    std::string Title, Body;
    double InSeconds = 0;
    bool IsDaily = false;  // again each day at the same time
};

class Device {
public:
    virtual ~Device() = default;

    static Device& Current();
    // Makes this the current one; null brings the fake back.
    static void Use(Device* device) { Chosen() = device; }

    std::string ProductName, Version;
    std::string PlatformName;      // "Linux", "Android"
    std::string InstallerName;     // package name of the store that installed the game; empty when unknown
    std::string PersistentFolder;  // saves and downloads; exists
    std::string TemporaryFolder;   // may be emptied between two starts; exists
    std::string ContentFolder;     // what was delivered with the game; read it through ReadContent

    std::string UniqueId;  // may be empty
    std::string Model, OperatingSystem;
    Engine::Language Language = Engine::Language::English;
    std::string Culture = "en-US";
    std::string TimeZone = "UTC";  // a name as in "Europe/Berlin"
    int ProcessorCores = 8;
    int MemoryMegabytes = 8000;
    Engine::PerformanceClass PerformanceClass() const {
        if (ProcessorCores < 5 || MemoryMegabytes < 2000) return PerformanceClass::Low;
        return MemoryMegabytes < 4000 ? PerformanceClass::Mid : PerformanceClass::High;
    }

    Vec2 ScreenSize{3326, 1536};      // of the window, in pixels
    Rect SafeArea{0, 0, 3326, 1536};  // free of notches and round corners; pixels from the top left
    Event<> ScreenChanged;

    // The process may be stopped as soon as these calls return, so saving happens inside them.
    Event<bool> Paused;   // true: into the background
    Event<bool> Focused;  // false: another window has the keyboard
    Event<> Quitting;

    virtual NetworkKind Network() = 0;                         // answered at once, without asking a server
    virtual void OpenAddress(const std::string& address) = 0;  // a web page or "mailto:"; escaped by the caller
    virtual void Quit() = 0;                                   // at the end of this frame
    virtual void KeepAwake(bool awake) = 0;
    virtual void SetFrameRate(int framesPerSecond) = 0;  // 0 or less: as the screen refreshes
    virtual void Vibrate() = 0;
    virtual void Remind(const std::vector<Reminder>&) {}  // these and no others from now on; none where it can't
    // Text arrives as key presses from then on. The field, in pixels, stays visible above the on-screen keyboard.
    virtual void ShowKeyboard(const Rect& field) = 0;
    virtual void HideKeyboard() = 0;
    virtual void CopyText(const std::string& text) = 0;
    // Lets the player pass it on to others: a text, or the file of a picture with words to it. False where the system
    // has no way for texts: then it has been copied.
    virtual bool Share(const std::string& text, const std::string& picture = {}) = 0;

    // Files that were delivered with the game, which a phone keeps packed. Paths are relative to the content folder.
    // Whether they can be damaged without anyone noticing: then each start reads all that every player needs.
    virtual bool CanContentDecay() { return true; }
    virtual bool HasContent(const std::string& path) { return std::filesystem::is_regular_file(ContentPath(path)); }
    virtual std::optional<std::string> ReadContent(const std::string& path) {
        std::ifstream file(ContentPath(path), std::ios::binary);
        if (!HasContent(path) || !file) return std::nullopt;
        return std::string(std::istreambuf_iterator<char>(file), {});
    }

private:
    std::filesystem::path ContentPath(const std::string& path) const {
        return std::filesystem::path(ContentFolder) / path;
    }
    static Device*& Chosen() {
        static Device* device = nullptr;
        return device;
    }
};

// Answers with what its fields say and remembers what was asked of it. Its folders are its own and go with it.
class FakeDevice final : public Device {
public:
    FakeDevice() {
        static int count = 0;
        _folder = std::filesystem::temp_directory_path() /
                  ("device-" + std::to_string(getpid()) + "-" + std::to_string(++count));
        ProductName = "Test";
        Version = "1.0.0";
        PlatformName = "Fake";
        UniqueId = "fake-device";
        Model = "Fake Phone";
        OperatingSystem = "Fake OS 1";
        std::filesystem::remove_all(_folder);  // a killed process may have left its own
        for (auto [path, name] :
             {std::pair{&PersistentFolder, "data"}, {&TemporaryFolder, "temporary"}, {&ContentFolder, "content"}}) {
            *path = (_folder / name).string();
            std::filesystem::create_directories(*path);
        }
    }
    ~FakeDevice() override {
        std::error_code ignored;
        std::filesystem::remove_all(_folder, ignored);
    }

    NetworkKind NetworkNow = NetworkKind::Local;
    std::vector<std::string> OpenedAddresses;
    std::string Clipboard;
    std::vector<std::string> Shared;  // texts, and the bytes of pictures
    bool IsAwake = false, HasQuit = false, HasKeyboard = false;
    int FrameRate = 0;
    int Vibrations = 0;
    std::vector<Reminder> Reminders;

    NetworkKind Network() override { return NetworkNow; }
    void OpenAddress(const std::string& address) override { OpenedAddresses.push_back(address); }
    void Quit() override { HasQuit = true; }
    void KeepAwake(bool awake) override { IsAwake = awake; }
    void SetFrameRate(int framesPerSecond) override { FrameRate = framesPerSecond; }
    void Vibrate() override { ++Vibrations; }
    void Remind(const std::vector<Reminder>& reminders) override { Reminders = reminders; }
    void ShowKeyboard(const Rect&) override { HasKeyboard = true; }
    void HideKeyboard() override { HasKeyboard = false; }
    void CopyText(const std::string& text) override { Clipboard = text; }
    bool Share(const std::string& text, const std::string& picture) override {
        std::ifstream file(picture, std::ios::binary);
        Shared.push_back(picture.empty() ? text : std::string(std::istreambuf_iterator<char>(file), {}));
        return true;
    }

private:
    std::filesystem::path _folder;
};

inline Device& Device::Current() {
    if (Device* device = Chosen()) return *device;
    static FakeDevice fake;
    return fake;
}

}  // namespace Engine
