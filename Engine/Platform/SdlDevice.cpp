#include "Engine/Platform/SdlDevice.h"

#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/file.h>
#include <sys/utsname.h>

#include <chrono>
#include <cstdlib>
#include <random>
#include <stdexcept>
#include <thread>

#include "Engine/Core/Log.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/WebAddress.h"
#include "Engine/Platform/InstallationId.h"
#include "Engine/Platform/Reminders.h"

namespace Engine {
namespace {

namespace fs = std::filesystem;

std::string FirstLine(const fs::path& file) {
    std::string line;
    std::ifstream stream(file);
    std::getline(stream, line);
    return line;
}

std::string TextOf(char* text) {
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

std::string MadeFolder(const fs::path& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (!fs::is_directory(folder))
        throw std::runtime_error("The folder " + folder.string() + " can't be made: " + error.message());
    return folder.string();
}

fs::path CacheFolder(const std::string& name, const fs::path& persistent) {
    if (const char* cache = std::getenv("XDG_CACHE_HOME"); cache && *cache == '/') return fs::path(cache) / name;
    if (const char* home = std::getenv("HOME"); home && *home == '/') return fs::path(home) / ".cache" / name;
    return persistent / "temporary";
}

std::string SystemName() {
    std::ifstream release("/etc/os-release");
    for (std::string line; std::getline(release, line);) {
        if (line.starts_with("PRETTY_NAME=\"") && line.size() > 14) return line.substr(13, line.size() - 14);
    }
    utsname names{};
    return uname(&names) == 0 ? std::string(names.sysname) + " " + names.release : SDL_GetPlatform();
}

std::string TimeZoneName() {
    if (const char* zone = std::getenv("TZ"); zone && *zone) return *zone == ':' ? zone + 1 : zone;
    std::error_code error;
    std::string link = fs::read_symlink("/etc/localtime", error).string();
    size_t at = link.find("zoneinfo/");
    if (at != std::string::npos) return link.substr(at + 9);
    std::string name = FirstLine("/etc/timezone");
    return name.empty() ? "UTC" : name;
}

std::string PreferredCulture() {
    std::string culture = "en-US";
    if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
        if (locales->language) {
            culture = locales->language;
            if (locales->country) culture += std::string("-") + locales->country;
        }
        SDL_free(locales);
    }
    return culture;
}

}  // namespace

SdlDevice::SdlDevice(const ApplicationFacts& facts, bool headless) : _headless(headless) {
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!headless && (driver == "offscreen" || driver == "dummy"))
        throw std::runtime_error("There is no display to play on; --headless needs none");
    ProductName = facts.ProductName;
    Version = facts.Version;
    PlatformName = SDL_GetPlatform();

    if (const char* data = std::getenv("XDG_DATA_HOME"); data && !*data) unsetenv("XDG_DATA_HOME");  // SDL takes it for /
    fs::path persistent = TextOf(SDL_GetPrefPath("", facts.FolderName.c_str()));
    if (persistent.empty())
        throw std::runtime_error(std::string("There is no folder for the player's data: ") + SDL_GetError());
    PersistentFolder = MadeFolder(persistent);
    TemporaryFolder = MadeFolder(CacheFolder(facts.FolderName, persistent));
    ContentFolder = TextOf(SDL_GetBasePath()) + "Content";

    UniqueId = InstallationId(PersistentFolder);
    // Two games would each write over what the other has earned. The lock goes with the process.
    _folderLock = open((persistent / "installation").c_str(), O_RDONLY | O_CLOEXEC);
    auto isTaken = [this] {
        return _folderLock >= 0 && flock(_folderLock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    };
    // One that was just closed may still upload its progress.
    for (int i = 0; i < 30 && !headless && isTaken(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    if (isTaken()) {
        if (!headless) throw std::runtime_error(ProductName + " is running already. Please play on in its window.");
        Log::Warn("Another game plays with " + PersistentFolder, "Platform");
    }
    Model = FirstLine("/sys/class/dmi/id/product_name");
    if (Model.empty()) Model = PlatformName;
    OperatingSystem = SystemName();
    Culture = PreferredCulture();
    Language = LanguageOf(Culture);
    TimeZone = TimeZoneName();
    ProcessorCores = SDL_GetCPUCount();
    MemoryMegabytes = SDL_GetSystemRAM();
}

void SdlDevice::SetScreenSize(Vec2 pixels) {
    if (pixels == ScreenSize) return;
    ScreenSize = pixels;
    const auto& [left, top, right, bottom] = _unsafeEdges;
    SafeArea = {left, top, std::max(pixels.X - left - right, 1.0f), std::max(pixels.Y - top - bottom, 1.0f)};
    ScreenChanged();
}

NetworkKind SdlDevice::Network() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return NetworkKind::None;
    NetworkKind kind = NetworkKind::None;
    for (ifaddrs* each = all; each; each = each->ifa_next) {
        bool connected = (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
        if (!connected || !each->ifa_addr) continue;
        if (each->ifa_addr->sa_family != AF_INET && each->ifa_addr->sa_family != AF_INET6) continue;
        std::string_view name = each->ifa_name;
        bool isMobile = name.starts_with("rmnet") || name.starts_with("wwan") || name.starts_with("ppp");
        if (!isMobile) kind = NetworkKind::Local;
        if (isMobile && kind == NetworkKind::None) kind = NetworkKind::MobileData;
    }
    freeifaddrs(all);
    return kind;
}

void SdlDevice::OpenAddress(const std::string& address) {
    if (_headless) {
        Log::Info("Would open " + address, "Platform");
        return;
    }
    // The browser may outlive the game and must hold none of its files and locks.
    for (int file = 3; file < 64; ++file) fcntl(file, F_SETFD, FD_CLOEXEC);
    if (SDL_OpenURL(address.c_str()) != 0)
        Log::Warn(std::string("An address can't be opened: ") + SDL_GetError(), "Platform");
}

void SdlDevice::KeepAwake(bool awake) {
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void SdlDevice::Vibrate() {
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0 || SDL_NumHaptics() == 0) return;
    static SDL_Haptic* motor = SDL_HapticOpen(0);
    if (motor && SDL_HapticRumbleInit(motor) == 0) SDL_HapticRumblePlay(motor, 0.5f, 50);
}

void SdlDevice::Remind(const std::vector<Reminder>& reminders) {
    if (!_headless) RemindOnDesktop(ProductName, reminders);
}

void SdlDevice::ShowKeyboard(const Rect& field) {
    int width = 1, height = 1;
    if (_window) SDL_GetWindowSize(_window, &width, &height);
    Vec2 scale{static_cast<float>(width) / ScreenSize.X, static_cast<float>(height) / ScreenSize.Y};
    SDL_Rect place{static_cast<int>(field.X * scale.X), static_cast<int>(field.Y * scale.Y),
                   static_cast<int>(field.Width * scale.X), static_cast<int>(field.Height * scale.Y)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

// The picture is kept, for it may be passed on long after the game has thrown its own file away.
bool SdlDevice::Share(const std::string& text, const std::string& picture) {
    if (picture.empty()) {
        CopyText(text);
        return false;
    }
    const fs::path folder = fs::path(PersistentFolder) / "Photos";
    const fs::path kept = folder / DateTime::LocalNow().ToText("'Gastrolume 'yyyy-MM-dd HH.mm.ss'.png'");
    fs::create_directories(folder);
    fs::copy_file(picture, kept, fs::copy_options::overwrite_existing);
    OpenAddress("file://" + EscapeForAddress(kept.string(), "/"));
    return true;
}

// SDL reads what a phone keeps inside the installed package, where no file system reaches.
std::optional<std::string> SdlDevice::ReadContent(const std::string& path) {
    if (!HasContent(path)) return std::nullopt;
    size_t size = 0;
    void* bytes = SDL_LoadFile((ContentFolder + "/" + path).c_str(), &size);
    if (!bytes) return std::nullopt;
    std::string content(static_cast<const char*>(bytes), size);
    SDL_free(bytes);
    return content;
}

bool SdlDevice::HasContent(const std::string& path) {
    SDL_RWops* file = SDL_RWFromFile((ContentFolder + "/" + path).c_str(), "rb");
    if (file) SDL_RWclose(file);
    return file != nullptr;
}

}  // namespace Engine
