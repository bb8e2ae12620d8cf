/*
 * Keeps the game's assets at hand: it chooses a catalog, finds and checks the bundles it lists,
 * downloads those that are absent and reads single assets out of them. Start comes before
 * everything else, since it sets the settings, the catalog and the version that names the
 * downloaded catalogs. Loading, tag queries and downloads then go by _places, which has one place
 * for each bundle of _catalog, in the same order. UpdateCatalog only prepares new content on the
 * disk; the next Start changes over to it. A finished AssetDownload makes the default package look
 * for its bundles again.
 */
#include "Engine/Assets/AssetPackage.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <set>
#include <typeindex>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Http.h"
#include "Engine/Data/KeptFile.h"
#include "Engine/Data/Signature.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Device.h"

namespace Engine {
namespace {

constexpr const char* Channel = "Assets";
constexpr const char* CatalogName = "catalog.json";

// Made at the first call and never destroyed, so a reader may register during static
// initialization, whatever the order of the source files.
std::unordered_map<std::type_index, AssetReader::Read>& Readers() {
    static auto& readers = *new std::unordered_map<std::type_index, AssetReader::Read>;
    return readers;
}

// Only differences between two calls mean anything; setting the device's clock doesn't disturb
// them.
double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// A file that is absent or can't be asked has size -1, which equals no bundle's size, because
// AssetCatalog::Read refuses negative ones.
int64_t SizeOfFile(const std::string& path) {
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    return error ? -1 : static_cast<int64_t>(size);
}

bool HasTag(const AssetCatalog::Bundle& bundle, std::string_view tag) {
    return std::find(bundle.Tags.begin(), bundle.Tags.end(), tag) != bundle.Tags.end();
}

// Empty when there is none that can be read.
AssetCatalog ReadCatalog(const std::string& path) {
    AssetCatalog catalog;
    std::optional<std::string> text = ReadFile(path);
    // The assignment inside the condition empties text when the checksum is wrong, so the next
    // line skips it too. A file that is simply absent causes no warning.
    if (text && !(text = CheckedText(std::move(*text)))) Log::Warn("A downloaded catalog is damaged: " + path, Channel);
    if (text) Guarded("reading a downloaded catalog", [&] { catalog = AssetCatalog::Read(*text); });
    return catalog;
}

// "content" and "version" become "content/version", and so do "content/" and "version"; an empty
// address leaves the file's name alone.
std::string Joined(const std::string& address, const std::string& file) {
    return address.empty() || address.back() == '/' ? address + file : address + "/" + file;
}

}  // namespace

// A second reader for the same type replaces the first.
AssetReader::AssetReader(const std::type_info& type, Read read) {
    Readers()[type] = read;
}

AssetReader::Read AssetReader::Find(const std::type_info& type) {
    auto found = Readers().find(type);
    return found == Readers().end() ? nullptr : found->second;
}

AssetPackage& AssetPackage::Default() {
    static AssetPackage& package = *new AssetPackage;
    return package;
}

Task<bool> AssetPackage::Start(Settings settings) {
    _settings = std::move(settings);
    if (_settings.DownloadFolder.empty()) _settings.DownloadFolder = Device::Current().PersistentFolder + "/Downloads";
    // Forgets what earlier checks found, so each start looks at the files anew; Repair relies on
    // that.
    _checked.clear();
    AssetCatalog delivered;
    if (std::optional<std::string> text = Device::Current().ReadContent(CatalogName))
        Guarded("reading the delivered catalog", [&] { delivered = AssetCatalog::Read(*text); });
    // Must be set before the first call of UpdatePath or ComingPath, whose file names contain it.
    _deliveredVersion = delivered.Version;
    AssetCatalog update = ReadCatalog(UpdatePath());
    // The update is asked first, and the delivered bundles are checked only if it isn't complete.
    // An update that lacks a single needed bundle is passed over as a whole.
    const bool isUpdated = IsComplete(update), isComplete = isUpdated || IsComplete(delivered);
    _catalog = std::move(isUpdated ? update : delivered);
    if (!isComplete) Log::Error("Content that every player needs is missing or damaged; was it built?", Channel);
    FindBundles();
    AssetCatalog coming = ReadCatalog(ComingPath());
    // If the delivered catalog was chosen, its contents have moved into _catalog, so both are
    // named here. The coming catalog protects bundles of an update that is still half downloaded.
    // While needed content is missing, nothing is deleted.
    if (isComplete) DeleteUnused({&delivered, &_catalog, &coming});
    co_return isComplete;
}

// If Start finds everything whole, the update itself is blamed: its catalog is put aside as
// refused and the second Start falls back to the delivered content. If Start fails, what is
// missing is downloaded first. In both cases the last Start decides the result.
Task<bool> AssetPackage::Repair() {
    if (co_await Start(_settings)) {
        std::error_code isDelivered;
        std::filesystem::rename(UpdatePath(), RefusedPath(), isDelivered);
        // A rename that fails is taken to mean that there was no update, so the delivered content
        // is already in use.
        if (isDelivered) co_return true;
        co_return co_await Start(_settings);
    }
    // Without any catalog there is no list of what to load, so the server's catalog is fetched
    // first. The 15 seconds limit each of the two small requests, not the bundles' download.
    if (_catalog.Bundles.empty()) {
        std::string error = co_await UpdateCatalog(co_await FetchVersion(15), 15);
        if (!error.empty()) Log::Warn(error, Channel);
    } else {
        auto download = std::make_shared<AssetDownload>(MissingForUpdate(_catalog));
        download->Begin();
        co_await download->WaitUntilDone();
    }
    co_return co_await Start(_settings);
}

// A bundle without tags is needed by everybody.
bool AssetPackage::IsNeeded(const AssetCatalog::Bundle& bundle) const {
    return bundle.Tags.empty() || HasTag(bundle, _settings.NeededTag);
}

// What every player needs is here, and undamaged. An absent catalog is empty, and never complete.
bool AssetPackage::IsComplete(const AssetCatalog& catalog) {
    // all_of is true for an empty list, hence the separate test. It stops at the first bundle that
    // is missing, so later ones may remain unchecked.
    return !catalog.Bundles.empty() && std::ranges::all_of(catalog.Bundles, [&](const AssetCatalog::Bundle& bundle) {
        return !IsNeeded(bundle) || !CheckedPathOf(bundle).empty();
    });
}

// Downloads of earlier versions, and the remains of some that broke off.
void AssetPackage::DeleteUnused(const std::vector<const AssetCatalog*>& used) const {
    // Paths are compared as text with those of the directory iterator, so they must be joined in
    // the same way: DownloadFolder has to come without a slash at its end. What isn't listed here
    // goes, files ending in ".arriving" included.
    std::set<std::string> kept{UpdatePath(), ComingPath(), RefusedPath()};
    for (const AssetCatalog* catalog : used)
        for (const AssetCatalog::Bundle& bundle : catalog->Bundles) kept.insert(DownloadPathOf(bundle));
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(_settings.DownloadFolder, ignored))
        if (!kept.contains(file.path().string())) std::filesystem::remove(file.path(), ignored);
}

Task<AssetPackage::ServerVersion> AssetPackage::FetchVersion(double secondsLimit) {
    // The time in the address keeps caches on the way from answering with an old version.
    std::string address = Joined(_settings.ServerAddress, "version");
    if (address.starts_with("http"))
        address += "?time=" + std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
    HttpRequest request = Http::Get(std::move(address));
    request.SecondsLimit = secondsLimit;
    HttpReply reply = co_await Http::Fetch(std::move(request));
    ServerVersion version;
    if (!reply.IsDone()) {
        version.Error = "the content server did not tell its version: " +
                        (reply.Error.empty() ? "status " + std::to_string(reply.Code) : reply.Error);
        co_return version;
    }
    // The reply is three words: version, digest, signature. Words that are absent stay empty and
    // fail the tests below.
    std::istringstream words(reply.Body);
    words >> version.Version >> version.CatalogDigest >> version.Signature;
    // A SHA-256 digest has 64 hexadecimal digits. The signature covers version and digest
    // together, joined by one space, so neither can be exchanged alone; the words themselves can't
    // contain a space.
    if (version.CatalogDigest.size() != 64)
        version.Error = "the content server's version can't be read";
    else if (!Signature::IsValid(version.Version + " " + version.CatalogDigest, version.Signature,
                                 _settings.PublisherKey))
        version.Error = "the content server offers content that the publisher has not signed";
    co_return version;
}

// Returns what went wrong, or an empty text if the update is ready or there is nothing new.
// _catalog stays as it is until the next Start.
Task<std::string> AssetPackage::UpdateCatalog(ServerVersion version, double secondsLimit) {
    if (!version.Error.empty()) co_return version.Error;
    if (version.Version == _catalog.Version) co_return "";
    // Digests are those of the bare catalog text, while the stored files carry a checksum as well,
    // so CheckedText must take that off before hashing.
    if (Sha256(CheckedText(ReadFile(RefusedPath()).value_or("")).value_or("")) == version.CatalogDigest)
        co_return "the game doesn't start with the new content; the old one serves on";
    // It may have come before, and its content not yet.
    std::string text = CheckedText(ReadFile(ComingPath()).value_or("")).value_or("");
    if (Sha256(text) != version.CatalogDigest) {
        HttpRequest request = Http::Get(Joined(_settings.ServerAddress, "catalog-" + version.Version + ".json"));
        request.SecondsLimit = secondsLimit;
        HttpReply reply = co_await Http::Fetch(std::move(request));
        if (!reply.IsDone()) co_return "the content server did not send its catalog: " + reply.Error;
        text = std::move(reply.Body);
        // The digest was signed, and the catalog holds the digests of its bundles, so this
        // comparison extends the signature to all the content.
        if (Sha256(text) != version.CatalogDigest) co_return "the content server's catalog arrived damaged";
        // Stored before its bundles are loaded: if the game ends in between, Start finds the
        // catalog, keeps the bundles that have come, and the next call goes on from there.
        if (!WriteFile(ComingPath(), WithChecksum(text))) co_return "the new catalog can't be stored";
    }
    AssetCatalog update;
    try {
        update = AssetCatalog::Read(text);
    } catch (const std::exception& error) {
        co_return error.what();
    }
    auto download = std::make_shared<AssetDownload>(MissingForUpdate(update));
    download->Begin();
    co_await download->WaitUntilDone();
    // IsComplete looks at the files themselves, not only at what the download reports.
    if (download->HasFailed() || !IsComplete(update))
        co_return "the new content has not arrived whole; the old one serves on";
    std::error_code error;
    // Comes last, because a catalog under UpdatePath is what Start tries first. Breaking off at
    // any earlier step leaves the old content in use.
    std::filesystem::rename(ComingPath(), UpdatePath(), error);
    co_return error ? "the new catalog can't be stored" : "";
}

// Nothing that the player has now may be missing afterwards.
std::vector<AssetCatalog::Bundle> AssetPackage::MissingForUpdate(const AssetCatalog& update) {
    // Collects the tags of all bundles that are here now. If one bundle tagged "desserts" is
    // present, every bundle of the update with that tag is wanted, even if no player needs it at
    // the start.
    std::set<std::string> present;
    for (size_t i = 0; i < _catalog.Bundles.size(); ++i)
        if (!_places[i].Path.empty()) present.insert(_catalog.Bundles[i].Tags.begin(), _catalog.Bundles[i].Tags.end());
    std::vector<AssetCatalog::Bundle> missing;
    for (const AssetCatalog::Bundle& bundle : update.Bundles) {
        bool isWanted = IsNeeded(bundle) || std::any_of(bundle.Tags.begin(), bundle.Tags.end(),
                                                        [&](const std::string& tag) { return present.contains(tag); });
        // A bundle whose content didn't change keeps its digest, and so its download path, and
        // isn't loaded again.
        if (isWanted && CheckedPathOf(bundle).empty()) missing.push_back(bundle);
    }
    return missing;
}

std::string AssetPackage::UpdatePath() const {
    // An update belongs to the content that it updated: a newer application brings newer content along.
    return _settings.DownloadFolder + "/update-of-" + _deliveredVersion + ".json";
}

// Bound to the delivered version like the update, so a refusal ends when a newer application
// brings other content.
std::string AssetPackage::RefusedPath() const {
    return _settings.DownloadFolder + "/refused-for-" + _deliveredVersion + ".json";
}

std::string AssetPackage::ComingPath() const {
    return _settings.DownloadFolder + "/coming-for-" + _deliveredVersion + ".json";
}

std::string AssetPackage::DownloadPathOf(const AssetCatalog::Bundle& bundle) const {
    return _settings.DownloadFolder + "/" + bundle.Digest;  // a changed bundle is another file
}

// Prefers the delivered file to the downloaded one and returns an empty path if neither will do.
// It compares only sizes and passes over files already found damaged; hashing is left to
// CheckedPathOf.
std::string AssetPackage::PathOf(const AssetCatalog::Bundle& bundle) const {
    for (const std::string& path : {Device::Current().ContentFolder + "/" + bundle.Name, DownloadPathOf(bundle)}) {
        auto checked = _checked.find(path);
        bool isDamaged = checked != _checked.end() && !checked->second;
        if (!isDamaged && SizeOfFile(path) == bundle.Size) return path;
    }
    return "";
}

// A bundle may have been damaged on the disk since it came, the delivered ones too. Looks once at each start.
std::string AssetPackage::CheckedPathOf(const AssetCatalog::Bundle& bundle) {
    // Each damaged file leads to another round. A delivered one stays on the disk but is marked,
    // so PathOf goes on to the download; a damaged download is removed.
    while (true) {
        std::string path = PathOf(bundle);
        // A path that is already in _checked was found undamaged, since PathOf doesn't return the
        // others.
        if (path.empty() || _checked.contains(path)) return path;
        // Delivered files are hashed only on devices where they can decay; downloads are hashed in
        // any case.
        const bool isTrusted = path != DownloadPathOf(bundle) && !Device::Current().CanContentDecay();
        bool isUndamaged = isTrusted || Digest::OfFile(path, Digest::Kind::Sha256) == bundle.Digest;
        _checked[path] = isUndamaged;
        if (isUndamaged) return path;
        Log::Warn("The bundle " + bundle.Name + " is damaged and must be loaded again", Channel);
        if (path != DownloadPathOf(bundle)) continue;
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
        _checked.erase(path);  // the next download brings another one
    }
}

// Must follow every change of _catalog, since places are found by the bundle's index, and every
// download, since the new files are noticed only here.
void AssetPackage::FindBundles() {
    _places.clear();
    for (const AssetCatalog::Bundle& bundle : _catalog.Bundles) _places.push_back({PathOf(bundle)});
}

// Puts off hashing a bundle until something is first read from it. The check may change the path
// to the other copy, or empty it, after which the bundle counts as one to download.
bool AssetPackage::Verify(size_t index) {
    Place& place = _places[index];
    if (!place.IsVerified && !place.Path.empty()) place = {CheckedPathOf(_catalog.Bundles[index]), true};
    return !place.Path.empty();
}

// Compares only the beginning: "Food" also finds "Foodstuff/Pan.png", while "Food/" doesn't.
std::vector<std::string> AssetPackage::AddressesBelow(std::string_view folder) const {
    std::vector<std::string> addresses;
    for (const AssetCatalog::Entry& entry : _catalog.Entries)
        if (entry.Address.starts_with(folder)) addresses.push_back(entry.Address);
    return addresses;
}

// Throws when the bytes can't be had; LoadNow turns that into a warning. AssetCatalog::Read has
// already made sure that the range lies within the bundle.
std::string AssetPackage::ReadBytes(const AssetCatalog::Entry& entry) {
    auto index = static_cast<size_t>(entry.Bundle);
    if (!Verify(index))
        throw std::runtime_error("its bundle " + _catalog.Bundles[index].Name + " is not on the device");
    std::string bytes(static_cast<size_t>(entry.Size), '\0');
    // Without a buffer, which would also ask for what comes after it: that may not have arrived yet.
    std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(_places[index].Path.c_str(), "rb"), std::fclose);
    // setvbuf has to come before any other operation on the file. A read that ends early counts as
    // a failure, so no asset is made from half its bytes.
    if (!file || std::setvbuf(file.get(), nullptr, _IONBF, 0) != 0 ||
        std::fseek(file.get(), static_cast<long>(entry.Offset), SEEK_SET) != 0 ||
        std::fread(bytes.data(), 1, bytes.size(), file.get()) != bytes.size())
        throw std::runtime_error("its bundle can't be read");
    return bytes;
}

std::shared_ptr<Asset> AssetPackage::ReadAtlasPart(const AssetCatalog::Entry& entry) {
    // Sprites of one atlas share its texture as long as one of them lives; the weak pointer
    // doesn't hold it, and it is read again when needed later.
    std::weak_ptr<Asset>& shared = _atlases[entry.Atlas];
    std::shared_ptr<Asset> atlas = shared.lock();
    if (!atlas) {
        // Asking for a Texture keeps Read from coming back here, since only sprites take this way.
        atlas = Read(entry.Atlas, typeid(Texture));
        shared = atlas;
    }
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = std::dynamic_pointer_cast<Texture>(atlas);
    if (!sprite->Picture) throw std::runtime_error("its atlas " + entry.Atlas + " is missing");
    sprite->Region = entry.Region;
    sprite->UntrimmedSize = entry.UntrimmedSize;
    sprite->TrimOffset = entry.TrimOffset;
    sprite->Pivot = entry.Pivot;
    sprite->PixelsPerUnit = entry.PixelsPerUnit;
    // Holds no value or exactly four, as AssetCatalog::Read demands; with none, the sprite's own
    // frame stays.
    std::copy(entry.NineSlice.begin(), entry.NineSlice.end(), sprite->NineSlice);
    return sprite;
}

std::shared_ptr<Asset> AssetPackage::Read(const std::string& address, const std::type_info& type) {
    const AssetCatalog::Entry* entry = _catalog.Find(address);
    if (!entry) throw std::runtime_error("no content has this address");
    std::shared_ptr<Asset> asset;
    if (!entry->Atlas.empty() && type == typeid(Sprite)) {
        asset = ReadAtlasPart(*entry);
    } else {
        AssetReader::Read read = AssetReader::Find(type);
        if (!read) throw std::runtime_error("nothing can read a " + ReadableName(type));
        asset = read(entry->Address, ReadBytes(*entry));
    }
    // The address is the catalog's full one: what was asked for as "Carrot" is called
    // "Carrot.png". An address that the reader has set itself stays.
    if (asset && asset->Address.empty()) asset->Address = entry->Address;
    return asset;
}

// Returns null after a failure, with a warning. The time is counted in either case, because
// LoadInTurn measures the frame's budget by it.
std::shared_ptr<Asset> AssetPackage::LoadNow(const std::string& address, const std::type_info& type) {
    double start = Now();
    std::shared_ptr<Asset> asset;
    try {
        asset = Read(address, type);
    } catch (const std::exception& error) {
        Log::Warn("Can't load " + address + ": " + error.what(), Channel);
    }
    // The first load in a new frame starts the sum again.
    if (_spentFrame != Frame::Number()) _spent = 0;
    _spentFrame = Frame::Number();
    _spent += Now() - start;
    return asset;
}

// Waits for another frame once the loads of this one have used up the budget. With a budget of 4
// ms and loads of 3 ms, two run in a frame, because 3 is not above 4, and the third waits at 6.
// The first load of a frame always runs, so even an asset that takes longer than the budget gets
// its turn.
Task<std::shared_ptr<Asset>> AssetPackage::LoadInTurn(std::string address, const std::type_info& type) {
    while (_spentFrame == Frame::Number() && _spent > _frameBudget) co_await NextFrame();
    co_return LoadNow(address, type);
}

Task<std::shared_ptr<Asset>> AssetPackage::Load(std::string address, const std::type_info& type) {
    // Only loads still under way are shared. Finished ones are dropped, so this list keeps no
    // asset alive, and asking again later reads again.
    std::erase_if(_loading, [](const Loading& loading) { return loading.Result.IsDone(); });
    for (const Loading& loading : _loading)
        if (loading.Address == address && *loading.Type == type) return loading.Result;
    Task<std::shared_ptr<Asset>> result = LoadInTurn(address, type);
    // Keeping the type's address is fine, since type_info objects live until the program ends.
    if (!result.IsDone()) _loading.push_back({std::move(address), &type, result});
    return result;
}

// The second value tells that the asset's bundle must still be downloaded.
std::vector<AssetPackage::TaggedAsset> AssetPackage::AssetsOf(std::string_view tag) const {
    std::vector<TaggedAsset> assets;
    for (const AssetCatalog::Entry& entry : _catalog.Entries) {
        auto bundle = static_cast<size_t>(entry.Bundle);
        if (HasTag(_catalog.Bundles[bundle], tag)) assets.push_back({entry.Address, _places[bundle].Path.empty()});
    }
    return assets;
}

bool AssetPackage::NeedsDownload(std::string_view tag) const {
    for (size_t i = 0; i < _catalog.Bundles.size(); ++i) {
        if (_places[i].Path.empty() && HasTag(_catalog.Bundles[i], tag)) return true;
    }
    return false;
}

// Only prepares the download; the caller has to Begin it. A bundle that has several of the tags is
// listed once.
std::shared_ptr<AssetDownload> AssetPackage::Download(const std::vector<std::string>& tags) {
    std::vector<AssetCatalog::Bundle> missing;
    for (size_t i = 0; i < _catalog.Bundles.size(); ++i) {
        const AssetCatalog::Bundle& bundle = _catalog.Bundles[i];
        bool isWanted =
            std::any_of(tags.begin(), tags.end(), [&](const std::string& tag) { return HasTag(bundle, tag); });
        if (isWanted && _places[i].Path.empty()) missing.push_back(bundle);
    }
    return std::make_shared<AssetDownload>(missing);
}

AssetDownload::AssetDownload(const std::vector<AssetCatalog::Bundle>& bundles) {
    for (const AssetCatalog::Bundle& bundle : bundles) {
        _files.push_back({bundle});
        _total += bundle.Size;
    }
}

// Ends after a failure as well, so ask HasFailed afterwards. Before Begin it just waits. The copy
// of the pointer keeps the download alive meanwhile.
Task<> AssetDownload::WaitUntilDone() {
    auto self = shared_from_this();
    co_await Until([self] { return self->IsDone(); });
}

// Can fall again, since a file that finally fails goes back to 0.
int64_t AssetDownload::ReceivedBytes() const {
    int64_t received = 0;
    for (const File& file : _files) received += file.Received;
    return received;
}

// A second call does nothing, and its limits are ignored. The download must be owned by a
// shared_ptr, which Run holds on to after the caller has let go.
void AssetDownload::Begin(Limits limits) {
    if (std::exchange(_begun, true)) return;
    Run(shared_from_this(), limits).Detach();
}

Task<> AssetDownload::Run(std::shared_ptr<AssetDownload> self, Limits limits) {
    std::vector<Task<>> lanes;
    for (int i = 0; i < limits.FilesAtOnce; ++i) lanes.push_back(FetchFiles(self, limits));
    // Runs when the scope is left, by an exception too, so nobody waits forever. On the normal way
    // that is after FindBundles, so whoever waited finds the new bundles in their places.
    AtScopeEnd finish([self] { self->_done = true; });
    co_await All(std::move(lanes));
    AssetPackage::Default().FindBundles();
}

// One lane: takes the next file until none is left. Nothing is awaited between testing _next and
// raising it, so lanes taking turns on one thread can't get the same file.
Task<> AssetDownload::FetchFiles(std::shared_ptr<AssetDownload> self, Limits limits) {
    const AssetPackage& package = AssetPackage::Default();
    while (self->_next < self->_files.size()) {
        size_t index = self->_next++;
        AssetCatalog::Bundle bundle = self->_files[index].Bundle;
        if (self->OnFileStart) self->OnFileStart(bundle.Name, bundle.Size);
        // The final name appears only after the check. PathOf goes by size alone and might
        // otherwise accept a file that is still being written or is wrong.
        std::string path = package.DownloadPathOf(bundle), arriving = path + ".arriving";
        bool arrived = false;
        // Retries come on top of the first attempt: 2 allow three.
        for (int attempt = 0; attempt <= limits.Retries && !arrived; ++attempt) {
            HttpRequest request = Http::Download(Joined(package._settings.ServerAddress, bundle.Name), arriving);
            request.StallLimit = limits.StallSeconds;
            request.Progress = [self, index](int64_t received, int64_t) {
                File& file = self->_files[index];
                // Capped, so a server that sends too much can't push the sum above the total.
                file.Received = std::min(received, file.Bundle.Size);
            };
            HttpReply reply = co_await Http::Fetch(std::move(request));
            std::error_code error;
            // The size is compared first, which spares hashing a file that is too short or too
            // long.
            if (reply.IsDone() && SizeOfFile(arriving) == bundle.Size &&
                Digest::OfFile(arriving, Digest::Kind::Sha256) == bundle.Digest) {
                std::filesystem::rename(arriving, path, error);
                arrived = !error;
            }
            if (!arrived) {
                std::filesystem::remove(arriving, error);
                Log::Warn("The bundle " + bundle.Name + " did not arrive whole: " +
                              (reply.Error.empty() ? "its content is not what the catalog says" : reply.Error),
                          Channel);
            }
        }
        self->_files[index].Received = arrived ? bundle.Size : 0;
        // One lost file marks the whole download as failed, but the lane goes on with the rest, so
        // a later download has less to fetch.
        if (!arrived) self->_failed = true;
    }
}

}  // namespace Engine
