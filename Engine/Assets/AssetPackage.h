// All content of the game, by address. Part of it is delivered with the application, the rest comes from a content
// server, bundle by bundle; what is here can be loaded, and a tag tells whether something of it is still missing.
//
//     AssetPackage& package = AssetPackage::Default();
//     co_await package.Start({.ServerAddress = address});
//     std::shared_ptr<Sprite> carrot = co_await package.Load<Sprite>("Assets/Game/Food/Carrot.png");
//
// The package shares nothing out twice: two loads at the same time are one. It keeps nothing alive either; caching is
// the business of whoever asks.
//
// New content can't hurt the content that is there: its catalog serves from the next start on, and only if all that
// every player needs has arrived by then. Whatever is missing or damaged at a start, the delivered content takes its
// place.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Core/Handle.h"
#include "Engine/Core/Task.h"

namespace Engine {

// Bytes or text as they are.
class BytesAsset : public Asset {
public:
    std::string Bytes;
};

// Turns an asset's bytes into an object of a class. Engine and game register what they can read; a failure is thrown.
class AssetReader {
public:
    using Read = std::shared_ptr<Asset> (*)(const std::string& address, std::string bytes);
    AssetReader(const std::type_info& type, Read read);
    static Read Find(const std::type_info& type);
};

class AssetDownload;

class AssetPackage final : public Object {
public:
    struct Settings {
        std::string ServerAddress;   // of the folder with "version" and the bundles; http, https or file
        std::string DownloadFolder;  // empty: "Downloads" in the device's folder for lasting files
        std::string NeededTag;       // of what every player needs, beside all that has no tag
        std::string PublisherKey;    // the public one; new content that this key doesn't vouch for is refused
    };

    static AssetPackage& Default();

    // Reads the catalog: the newest one whose content has arrived, else the delivered one. False when something that
    // every player needs is missing or damaged.
    Task<bool> Start(Settings settings);
    // Starts again with the same settings, and fetches from the server what every player needs and is not there. Who
    // asks for it although nothing is missing can't play what was downloaded: the delivered content takes its place.
    Task<bool> Repair();

    // Asks the server which content is current; empty and an error text when it can't be had.
    struct ServerVersion {
        std::string Version, CatalogDigest, Signature, Error;
    };
    Task<ServerVersion> FetchVersion(double secondsLimit = 60);
    // Fetches the server's catalog and what it changes of the content on this device; the next start takes it over. An
    // update that breaks off goes on where it was. The text says what went wrong.
    Task<std::string> UpdateCatalog(ServerVersion version, double secondsLimit = 60);
    const std::string& Version() const { return _catalog.Version; }

    bool Has(std::string_view address) const { return _catalog.Find(address) != nullptr; }
    std::vector<std::string> AddressesBelow(std::string_view folder) const;  // in the catalog's order

    // None, with the reason in the log, when the asset is unknown, not on the device, damaged or of another class.
    template <class T>
    Task<std::shared_ptr<T>> Load(std::string address) {
        std::shared_ptr<Asset> asset = co_await Load(std::move(address), typeid(T));
        co_return std::dynamic_pointer_cast<T>(asset);
    }
    Task<std::shared_ptr<Asset>> Load(std::string address, const std::type_info& type);
    // The same inside the call, for what is needed while an object is being made.
    std::shared_ptr<Asset> LoadNow(const std::string& address, const std::type_info& type);
    template <class T>
    std::shared_ptr<T> LoadNow(const std::string& address) {
        return std::dynamic_pointer_cast<T>(LoadNow(address, typeid(T)));
    }
    // How long loading may hold up one frame; loads beyond that go on in the next one.
    void SetFrameBudget(double seconds) { _frameBudget = seconds; }

    struct TaggedAsset {
        std::string Address;
        bool NeedsDownload;
    };
    std::vector<TaggedAsset> AssetsOf(std::string_view tag) const;  // in the catalog's order
    bool NeedsDownload(std::string_view tag) const;                 // false for an unknown tag
    // Measures at once; begins when told.
    std::shared_ptr<AssetDownload> Download(const std::vector<std::string>& tags);

private:
    friend class AssetDownload;
    AssetPackage() = default;
    std::string PathOf(const AssetCatalog::Bundle& bundle) const;  // empty when it isn't on the device
    std::string UpdatePath() const;                                // of the catalog for the next start
    std::string RefusedPath() const;                               // of the one with which the game didn't start
    std::string ComingPath() const;                                // of the one whose content is still on its way
    bool IsNeeded(const AssetCatalog::Bundle& bundle) const;
    bool IsComplete(const AssetCatalog& catalog);
    std::string CheckedPathOf(const AssetCatalog::Bundle& bundle);  // empty when it isn't there or damaged
    std::vector<AssetCatalog::Bundle> MissingForUpdate(const AssetCatalog& update);
    void DeleteUnused(const std::vector<const AssetCatalog*>& used) const;
    std::string DownloadPathOf(const AssetCatalog::Bundle& bundle) const;
    void FindBundles();
    bool Verify(size_t bundle);
    std::string ReadBytes(const AssetCatalog::Entry& entry);
    std::shared_ptr<Asset> ReadAtlasPart(const AssetCatalog::Entry& entry);
    std::shared_ptr<Asset> Read(const std::string& address, const std::type_info& type);

    struct Place {
        std::string Path;  // empty: not on the device
        bool IsVerified = false;
    };
    struct Loading {
        std::string Address;
        const std::type_info* Type;
        Task<std::shared_ptr<Asset>> Result;
    };
    Task<std::shared_ptr<Asset>> LoadInTurn(std::string address, const std::type_info& type);

    Settings _settings;
    AssetCatalog _catalog;
    std::string _deliveredVersion;
    std::vector<Place> _places;            // of the catalog's bundles
    std::map<std::string, bool> _checked;  // whether the file of a bundle is undamaged
    std::vector<Loading> _loading;
    std::unordered_map<std::string, std::weak_ptr<Asset>> _atlases;  // parts of one atlas share its texture
    double _frameBudget = 0.03, _spent = 0;
    uint64_t _spentFrame = 0;
};

// The missing files of some tags on their way to the device. It goes on when nobody holds it.
class AssetDownload : public std::enable_shared_from_this<AssetDownload> {
public:
    struct Limits {
        int FilesAtOnce = 10;
        int Retries = 1;
        double StallSeconds = 20;  // without a byte
    };

    explicit AssetDownload(const std::vector<AssetCatalog::Bundle>& bundles);
    int64_t TotalBytes() const { return _total; }
    int64_t ReceivedBytes() const;
    bool IsDone() const { return _done; }
    bool HasFailed() const { return _failed; }  // some file is still missing
    std::function<void(const std::string& file, int64_t bytes)> OnFileStart;

    void Begin(Limits limits);
    void Begin() { Begin(Limits{}); }
    Task<> WaitUntilDone();

private:
    struct File {
        AssetCatalog::Bundle Bundle;
        int64_t Received = 0;
    };
    Task<> Run(std::shared_ptr<AssetDownload> self, Limits limits);
    static Task<> FetchFiles(std::shared_ptr<AssetDownload> self, Limits limits);

    std::vector<File> _files;
    size_t _next = 0;
    int64_t _total = 0;
    bool _begun = false, _done = false, _failed = false;
};

}  // namespace Engine
