// Turns the sources in Content/ into what the game loads: ContentBuilder <sources> <delivered> <server>
// ContentBuilder --language French tells in a second what that language has wrong and what it lacks;
// ContentBuilder --add French FILE puts a translator's texts below the English ones.
//
// A source's place is its address: Content/Font/Title.ttf is "Font/Title.ttf". Tags.txt says which parts of the game
// need which addresses, and what is delivered with the application instead of waiting on the content server. Only what
// has changed is made again; all mistakes of all files are reported at once.

#include <fcntl.h>
#include <malloc.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <stdexcept>
#include <thread>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/Signature.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Graphics/AtlasPacker.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tools/ContentBuilder/ContentCheck.h"
#include "Tools/ContentBuilder/LanguageCheck.h"
#include "Tools/ContentBuilder/Languages.h"
#include "Tools/ContentBuilder/NewTranslations.h"
#include "Tools/ContentBuilder/Recipe.h"

namespace fs = std::filesystem;
using namespace Engine;

namespace {

constexpr int64_t LargestBundle = 8 << 20;  // a download that breaks off has little to repeat

// A new builder may make something else of the same source. The game is linked in as well but changes too often for
// that; its own recipes are for whole folders, which are cooked every time.
std::string BuilderDigest() {
    const std::string program = fs::read_symlink("/proc/self/exe").string();
    if (auto digest = ReadFile(program + ".version")) return *digest;
    return Digest::OfFile(program, Digest::Kind::Sha256).value_or("");
}

// What one source became, kept in a folder so that the next build can skip it.
struct Cooked {
    struct Piece {
        std::string Address, Digest;
        bool IsPicture = false;
        std::vector<float> NineSlice;
        float PixelsPerUnit = 100;
        Vec2 Pivot;
        RECORD(Piece, Address, Digest, IsPicture, NineSlice, PixelsPerUnit, Pivot)
    };
    std::string Source, Builder;
    std::map<std::string, std::string> Read;
    std::vector<Piece> Pieces;
    std::vector<std::string> Notes;
    RECORD(Cooked, Source, Builder, Read, Pieces, Notes)
};

// The same source, cooked with what different copies of the project had beside it; the latest first.
struct Card {
    static constexpr size_t Most = 8;
    std::vector<Cooked> Kept;
    RECORD(Card, Kept)
};

// How the small pictures of one folder lie in atlases.
struct Sheet {
    struct Place {
        int Page = 0;
        Rect Region;
        Vec2 UntrimmedSize, TrimOffset;
        RECORD(Place, Page, Region, UntrimmedSize, TrimOffset)
    };
    std::vector<std::string> Pages;  // digests of what they became
    std::vector<Place> Places;       // in the order of the pictures
    RECORD(Sheet, Pages, Places)
};

class Kitchen {
public:
    Kitchen(std::string root, std::string cache)
        : _root(std::move(root)), _cache(std::move(cache)), _builder(BuilderDigest()) {}

    // What the cache has, if nothing that went into the source has changed.
    std::optional<Cooked> Kept(const std::string& path) const {
        const std::string source = SourceDigest(path);
        for (Cooked& before : ReadKept<Card>(CardOf(path, source)).Kept)
            if (before.Source == source && before.Builder == _builder && IsFresh(before)) return std::move(before);
        return {};
    }

    Cooked Cook(const std::string& path, std::vector<std::string>& errors) {
        if (auto kept = Kept(path)) return *kept;
        std::string source = SourceDigest(path);
        Cooking cooking(_root, path);
        try {
            if (const Recipe::Cook* recipe = Recipe::Find(path))
                (*recipe)(cooking);
            else
                cooking.Add({.Address = path, .Bytes = cooking.Source()});
        } catch (const std::exception& error) {
            cooking.Fail(cooking.ErrorName() + ": can't be made: " + error.what());
        }
        errors = std::move(cooking.Errors);
        Cooked cooked = Keep(cooking);
        cooked.Source = source;
        if (!errors.empty()) return cooked;
        Card card = ReadKept<Card>(CardOf(path, source));
        card.Kept.insert(card.Kept.begin(), cooked);
        card.Kept.resize(std::min(card.Kept.size(), Card::Most));
        WriteFile(CardOf(path, source), ToJsonText(card));
        return cooked;
    }

    Cooked Keep(Cooking& cooking) {
        Cooked cooked{.Builder = _builder, .Notes = cooking.Notes};
        for (auto& [file, digest] : cooking.Read) cooked.Read[file] = digest;
        for (Product& product : cooking.Products) {
            bool isPicture = !product.Picture.IsEmpty();
            std::string bytes = isPicture ? product.Picture.EncodePng() : std::move(product.Bytes);
            Cooked::Piece piece{product.Address, Sha256(bytes), isPicture, {}, product.PixelsPerUnit, product.Pivot};
            if (product.NineSlice[0] + product.NineSlice[1] + product.NineSlice[2] + product.NineSlice[3] > 0)
                piece.NineSlice.assign(product.NineSlice, product.NineSlice + 4);
            WriteFile(_cache + "/" + piece.Digest, bytes);
            cooked.Pieces.push_back(std::move(piece));
        }
        return cooked;
    }

    // Takes a while, so the result is kept as well.
    Sheet Pack(const std::vector<Cooked::Piece>& pieces) const {
        // Another encoder writes other bytes for the same picture.
        static const std::string encoder = [] {
            Image sample = Image::Blank(64, 64, White);
            for (int i = 0; i < 64 * 64; ++i) sample.Pixels[static_cast<size_t>(i) * 4] = static_cast<uint8_t>(i * i / 64);
            return Md5(sample.EncodeWebP());
        }();
        std::string pictures = _builder + encoder;
        for (const Cooked::Piece& piece : pieces) pictures += piece.Digest;
        const std::string path = _cache + "/" + Md5(pictures) + ".sheet";
        Sheet sheet = ReadKept<Sheet>(path);
        if (sheet.Places.size() == pieces.size() && std::ranges::all_of(sheet.Pages, [&](const std::string& page) {
                return fs::exists(_cache + "/" + page);
            }))
            return sheet;

        AtlasPacker packer({.PageSize = 1024, .PageHeight = 512, .AloneFrom = 200 * 200});
        for (const Cooked::Piece& piece : pieces) packer.Add(Image::Decode(BytesOf(piece.Digest, piece.Address)));
        packer.Pack();
        sheet = {};
        for (const Image& page : packer.Pages()) {
            const std::string bytes = page.EncodeWebP();
            sheet.Pages.push_back(Sha256(bytes));
            WriteFile(_cache + "/" + sheet.Pages.back(), bytes);
        }
        for (const AtlasPacker::Place& place : packer.Places())
            sheet.Places.push_back({place.Page, place.Region, place.UntrimmedSize, place.TrimOffset});
        WriteFile(path, ToJsonText(sheet));
        return sheet;
    }

    // Packing nothing in its place would deliver a broken game.
    std::string BytesOf(const std::string& digest, const std::string& address) const {
        if (auto bytes = Take(_cache + "/" + digest)) return *bytes;
        throw std::runtime_error(address + " has gone from " + _cache + "; build the content again");
    }

private:
    std::string CardOf(const std::string& path, const std::string& source) const {
        return _cache + "/" + Md5(path + source + _builder) + ".json";
    }
    template <class T>
    static T ReadKept(const std::string& path) {
        T kept;
        try {
            if (auto text = Take(path)) FromJsonText(*text, kept);
        } catch (const std::exception&) {
            return {};  // a damaged one; what it tells of is made again
        }
        return kept;
    }
    std::string SourceDigest(const std::string& path) const {
        return Digest::OfFile(_root + "/" + path, Digest::Kind::Sha256).value_or("");
    }
    // What is used stays young, so that only what nobody needs grows old and goes.
    static std::optional<std::string> Take(const std::string& path) {
        auto content = ReadFile(path);
        std::error_code ignored;
        if (content) fs::last_write_time(path, fs::file_time_type::clock::now(), ignored);
        return content;
    }
    bool IsFresh(const Cooked& cooked) const {
        for (const auto& [file, digest] : cooked.Read)
            if (DigestOf(file) != digest) return false;
        for (const Cooked::Piece& piece : cooked.Pieces)
            if (!fs::exists(_cache + "/" + piece.Digest)) return false;
        return true;
    }
    std::string _root, _cache, _builder;
};

// Lines of Tags.txt: "Label_City_34001 Assets/Game/MainCity/City_34001/ UI/Town" and "server Label_Restaurant_35002".
class Tags {
public:
    Tags(const std::string& root, std::vector<std::string>& errors) {
        std::string path = root + "/Tags.txt";
        TextTree tree = TextTree::Parse(ReadFile(path).value_or(""), "Content/Tags.txt");
        for (const TextLine& line : tree.Lines()) {
            const auto& words = line.Words;
            if (words.empty()) continue;
            if (words[0] == "server") {
                _onServer.insert(words.begin() + 1, words.end());
                for (size_t i = 1; i < words.size(); ++i) _places.emplace(words[i], line.Place());
            } else {
                for (size_t i = 1; i < words.size(); ++i) {
                    _rules.emplace_back(words[i], words[0]);
                    _places.emplace(words[i], line.Place());
                }
            }
        }
        for (const auto& error : tree.Errors()) errors.push_back(error);
    }

    std::vector<std::string> Of(const std::string& address) const {
        if (std::string language = Languages::DownloadOf(address); !language.empty()) return {language};
        std::set<std::string> tags;
        for (const auto& [start, tag] : _rules)
            if (address.starts_with(start)) tags.insert(tag);
        return {tags.begin(), tags.end()};
    }
    // What nothing begins with is misspelt, and its content would lie in another download.
    std::vector<std::string> Mistakes(const std::vector<Cooked>& content) const {
        std::set<std::string> addresses, tags;
        for (const Cooked& source : content)
            for (const Cooked::Piece& piece : source.Pieces) addresses.insert(piece.Address);
        std::vector<std::string> mistakes;
        for (const auto& [start, tag] : _rules) {
            tags.insert(tag);
            auto first = addresses.lower_bound(start);
            if (first == addresses.end() || !first->starts_with(start))
                mistakes.push_back(_places.at(start) + ": " + tag + " names " + start + ", where nothing lies");
        }
        for (const std::string& tag : _onServer)
            if (!tags.contains(tag)) mistakes.push_back(_places.at(tag) + ": no download is called " + tag);
        return mistakes;
    }
    // A bundle waits on the server only when everyone who needs it can wait.
    bool IsDelivered(const std::vector<std::string>& tags) const {
        for (const std::string& tag : tags)
            if (!_onServer.contains(tag)) return true;
        return tags.empty();
    }

private:
    std::vector<std::pair<std::string, std::string>> _rules;
    std::set<std::string> _onServer;
    std::map<std::string, std::string> _places;  // of both, in Tags.txt
};

class Packing {
public:
    Packing(const Tags& tags, const std::string& delivered, const std::string& server, const std::string& key)
        : _tags(tags), _delivered(delivered), _server(server), _key(key) {}

    void Add(AssetCatalog::Entry entry, std::string bytes) {
        Group& group = _groups[_tags.Of(entry.Address)];
        if (group.Parts.empty() || static_cast<int64_t>(group.Parts.back().Bytes.size()) > LargestBundle)
            group.Parts.emplace_back();
        Part& part = group.Parts.back();
        part.Bytes.resize((part.Bytes.size() + 15) / 16 * 16);
        entry.Offset = static_cast<int64_t>(part.Bytes.size());
        entry.Size = static_cast<int64_t>(bytes.size());
        part.Bytes += bytes;
        part.Entries.push_back(std::move(entry));
    }
    // A part of an atlas lies in the atlas's bundle.
    void AddAtlasPart(AssetCatalog::Entry entry) { _atlasParts.push_back(std::move(entry)); }

    void Write() {
        AssetCatalog catalog;
        std::set<std::string> written;
        for (auto& [tags, group] : _groups) {
            bool isDelivered = _tags.IsDelivered(tags);
            for (Part& part : group.Parts) {
                std::string digest = Sha256(part.Bytes);
                std::string name = (tags.empty() ? "Shared" : tags[0]) + "-" + digest.substr(0, 12) + ".bundle";
                // The server has everything: installed games take what changed from there.
                for (const std::string& folder : {_server, isDelivered ? _delivered : _server}) {
                    std::string path = folder + "/" + name;
                    if (!fs::exists(path)) WriteFile(path, part.Bytes);
                    written.insert(path);
                }
                for (AssetCatalog::Entry& entry : part.Entries) {
                    entry.Bundle = static_cast<int>(catalog.Bundles.size());
                    catalog.Entries.push_back(std::move(entry));
                }
                catalog.Bundles.push_back({name, static_cast<int64_t>(part.Bytes.size()), digest, tags});
            }
        }
        std::map<std::string, int> bundles;
        for (const AssetCatalog::Entry& entry : catalog.Entries) bundles[entry.Address] = entry.Bundle;
        for (AssetCatalog::Entry& entry : _atlasParts) {
            entry.Bundle = bundles[entry.Atlas];
            catalog.Entries.push_back(std::move(entry));
        }
        catalog.Version = Sha256(catalog.ToText()).substr(0, 12);
        std::string text = catalog.ToText();
        std::string named = "catalog-" + catalog.Version + ".json";
        WriteFile(_delivered + "/catalog.json", text);
        WriteFile(_server + "/" + named, text);
        std::string version = catalog.Version + " " + Sha256(text);
        WriteFile(_server + "/version", version + " " + Signature::Sign(version, _key) + "\n");
        WriteFile(_delivered + "/Publisher.key", Signature::PublicKeyOf(_key));
        for (const std::string& folder : {_delivered, _server}) {
            for (const auto& file : fs::directory_iterator(folder)) {
                std::string path = file.path().string();
                bool isOld = path.ends_with(".bundle")
                                 ? !written.contains(path)
                                 : path.find("/catalog-") != std::string::npos && !path.ends_with(named);
                if (isOld) fs::remove(path);
            }
        }
        std::printf("%zu assets in %zu bundles, version %s\n", catalog.Entries.size(), catalog.Bundles.size(),
                    catalog.Version.c_str());
    }

private:
    struct Part {
        std::string Bytes;
        std::vector<AssetCatalog::Entry> Entries;
    };
    struct Group {
        std::vector<Part> Parts;
    };
    const Tags& _tags;
    std::string _delivered, _server, _key;
    std::map<std::vector<std::string>, Group> _groups;
    std::vector<AssetCatalog::Entry> _atlasParts;
};

// "Stove_2" is what the player gets instead of "Stove_1".
int LevelOf(const std::string& address) {
    const size_t end = address.rfind('.'), start = address.rfind('_', end);
    const auto level = start < end ? ReadInt64(address.substr(start + 1, end - start - 1)) : std::nullopt;
    return static_cast<int>(std::clamp<int64_t>(level.value_or(1), 1, 100));
}

// Small pictures of one folder share atlases, so that what stands together on the screen is drawn together.
void PackPictures(const Kitchen& kitchen, const std::string& folder, const std::vector<Cooked::Piece>& pieces,
                  Packing& packing) {
    const Sheet sheet = kitchen.Pack(pieces);
    auto addressOf = [&](int page) { return folder + "Atlas" + std::to_string(page) + ".png"; };
    for (size_t page = 0; page < sheet.Pages.size(); ++page) {
        const std::string address = addressOf(static_cast<int>(page));
        packing.Add({.Address = address}, kitchen.BytesOf(sheet.Pages[page], address));
    }
    for (size_t i = 0; i < pieces.size(); ++i) {
        const Sheet::Place& place = sheet.Places[i];
        AssetCatalog::Entry entry{.Address = pieces[i].Address, .Atlas = addressOf(place.Page), .Region = place.Region};
        entry.UntrimmedSize = place.UntrimmedSize;
        entry.TrimOffset = place.TrimOffset;
        entry.Pivot = pieces[i].Pivot;
        entry.PixelsPerUnit = pieces[i].PixelsPerUnit;
        entry.NineSlice = pieces[i].NineSlice;
        packing.AddAtlasPart(std::move(entry));
    }
}

// What builds everything may be told to leave cores free; that holds here, too.
unsigned ProcessesAtOnce() {
    const char* told = std::getenv("CMAKE_BUILD_PARALLEL_LEVEL");
    const int most = ReadInt(told ? told : "").value_or(0);
    return most > 0 ? static_cast<unsigned>(most) : std::thread::hardware_concurrency();
}

// Does jobs in as many processes as there are cores, so that no recipe has to mind the others. Only what a job leaves in
// the cache comes back; whoever needs the result asks for it again, and hears of mistakes then.
class Workers {
public:
    Workers(size_t jobs, const std::function<void(size_t)>& job) {
        _next = mmap(nullptr, sizeof(std::atomic<size_t>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (jobs < 2 || _next == MAP_FAILED) return;
        auto* next = new (_next) std::atomic<size_t>(0);
        std::fflush(nullptr);
        for (size_t i = 0; i < std::min<size_t>(jobs, ProcessesAtOnce()); ++i) {
            pid_t worker = fork();
            if (worker > 0) _workers.push_back(worker);
            if (worker != 0) continue;
            if (int nowhere = open("/dev/null", O_WRONLY); nowhere >= 0) dup2(nowhere, STDERR_FILENO);
            while (true) {
                size_t mine = (*next)++;
                if (mine >= jobs) _exit(0);
                try {
                    job(mine);
                } catch (const std::exception&) {
                    continue;
                }
            }
        }
    }
    Workers(const Workers&) = delete;
    ~Workers() { Wait(); }
    void Wait() {
        for (pid_t worker : _workers) waitpid(worker, nullptr, 0);
        _workers.clear();
        if (_next != MAP_FAILED) munmap(std::exchange(_next, MAP_FAILED), sizeof(std::atomic<size_t>));
    }

private:
    void* _next;
    std::vector<pid_t> _workers;
};

// All copies of the project share what they have cooked, as ccache does for the compiler. What nobody has used for two
// months goes.
std::string CacheFolder(const std::string& own) {
    const char *caches = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    if (!caches && !home) return own;
    const fs::path folder = (caches ? fs::path(caches) : fs::path(home) / ".cache") / "GastrolumeContent";
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) return own;
    const auto old = fs::file_time_type::clock::now() - std::chrono::hours(24 * 60);
    for (const auto& file : fs::directory_iterator(folder, error))
        if (std::error_code gone; file.last_write_time(gone) < old && !gone) fs::remove(file, gone);
    return folder;
}

// The key by which installed games know that new content is the publisher's. A build that isn't told one has its own.
std::string PublisherKey(const std::string& folder) {
    if (const char* told = std::getenv("CONTENT_KEY")) return told;
    std::string path = folder + "/Publisher.key";
    if (std::optional<std::string> kept = ReadFile(path)) return *kept;
    std::string key = Signature::NewPrivateKey();
    WriteFile(path, key);
    return key;
}

int TellOfLanguage(const std::string& language, const std::string& newTexts) {
    if (!std::ranges::count(Game::Localization::AllLanguages(), language)) {
        std::fprintf(stderr, "No language is called %s; write it as the texts do, such as French.\n", language.c_str());
        return 2;
    }
    const std::string written = newTexts.empty() ? "" : fs::absolute(newTexts).string();
    fs::current_path("Content");
    if (!written.empty()) {
        const std::vector<std::string> mistakes = AddTranslations(language, written);
        for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
        return mistakes.empty() ? 0 : 1;
    }
    const LanguageCheck check;
    std::fputs(check.WorkFor(language).c_str(), stdout);
    for (const std::string& mistake : check.Mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    std::fprintf(stderr, "%zu mistakes in all languages\n", check.Mistakes.size());
    return check.Mistakes.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 3 && arguments[1] == std::string_view("--language")) return TellOfLanguage(arguments[2], "");
    if (count == 4 && arguments[1] == std::string_view("--add")) return TellOfLanguage(arguments[2], arguments[3]);
    if (count < 4) {
        std::fprintf(stderr, "Use: ContentBuilder <sources> <delivered> <server>\n");
        return 2;
    }
    // Large pictures come and go: memory that is kept needn't be cleared by the system each time.
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_TOP_PAD, 64 << 20);
    std::string delivered = fs::absolute(arguments[2]), server = fs::absolute(arguments[3]),
                own = delivered + "/../ContentCache";
    for (const std::string& folder : {delivered, server, own}) fs::create_directories(folder);
    // What was read is remembered from here, so that every copy of the project finds what another has cooked.
    fs::current_path(arguments[1]);
    const std::string root = ".";

    Kitchen kitchen(root, CacheFolder(own));
    std::vector<std::string> sources = SourcesIn(root);
    std::vector<Cooked> cooked(sources.size());
    std::vector<std::vector<std::string>> errors(sources.size() + 1);
    Tags tags(root, errors.back());
    std::vector<size_t> changed;
    for (size_t i = 0; i < sources.size(); ++i) {
        if (FolderRecipe::Takes(sources[i])) continue;
        if (auto kept = kitchen.Kept(sources[i]))
            cooked[i] = std::move(*kept);
        else
            changed.push_back(i);
    }
    // The longest texts take longest: begun last, one would keep all others waiting.
    std::ranges::stable_sort(changed, std::greater(), [&](size_t i) { return fs::file_size(sources[i]); });
    Workers(changed.size(), [&](size_t i) { kitchen.Cook(sources[changed[i]], errors[changed[i]]); }).Wait();
    for (size_t i : changed) cooked[i] = kitchen.Cook(sources[i], errors[i]);
    for (const auto& [folder, recipe] : FolderRecipe::All()) {
        std::vector<size_t> places;
        std::vector<Cooking> files;
        for (size_t i = 0; i < sources.size(); ++i) {
            if (!sources[i].starts_with(folder)) continue;
            places.push_back(i);
            files.emplace_back(root, sources[i]);
        }
        recipe(files);
        for (size_t i = 0; i < files.size(); ++i) {
            cooked[places[i]] = kitchen.Keep(files[i]);
            errors[places[i]] = std::move(files[i].Errors);
        }
    }
    std::map<std::string, std::vector<Cooked::Piece>> pictures;
    for (const Cooked& source : cooked)
        for (const Cooked::Piece& piece : source.Pieces)
            if (piece.IsPicture) pictures[piece.Address.substr(0, piece.Address.rfind('/') + 1)].push_back(piece);
    for (auto& [folder, pieces] : pictures)
        std::ranges::stable_sort(pieces, {}, [](const Cooked::Piece& piece) { return LevelOf(piece.Address); });
    Workers packers(changed.empty() ? 0 : pictures.size(), [&](size_t i) {  // while everything is checked
        kitchen.Pack(std::next(pictures.begin(), static_cast<ptrdiff_t>(i))->second);
    });

    std::string notes;
    for (const Cooked& source : cooked)
        for (const std::string& note : source.Notes) notes += note + "\n";
    // An object that names what couldn't be made would be a second mistake for the same reason.
    if (std::ranges::all_of(errors, [](const auto& list) { return list.empty(); })) {
        ContentCheck check;
        for (const Cooked& source : cooked)
            for (const Cooked::Piece& piece : source.Pieces)
                check.Add(piece.Address, [&] { return kitchen.BytesOf(piece.Digest, piece.Address); });
        errors.push_back(check.Run());
        errors.push_back(tags.Mistakes(cooked));
        for (const std::string& note : check.Notes()) notes += note + "\n";
    }
    std::string left = fs::path(delivered + "/../ContentToDo.txt").lexically_normal();
    WriteFile(left, notes);

    std::set<std::string> mistakes;
    for (const auto& list : errors)
        for (const std::string& error : list)
            if (mistakes.insert(error).second) std::fprintf(stderr, "%s\n", error.c_str());
    if (!mistakes.empty()) {
        std::fprintf(stderr, "The content has %zu mistakes; nothing was packed.\n", mistakes.size());
        return 1;
    }

    Packing packing(tags, delivered, server, PublisherKey(own));
    std::map<std::string, std::string> owners;
    for (size_t i = 0; i < sources.size(); ++i) {
        for (const Cooked::Piece& piece : cooked[i].Pieces) {
            auto [owner, isNew] = owners.emplace(piece.Address, sources[i]);
            if (!isNew) {
                std::fprintf(stderr, "Content/%s: the address %s is taken by Content/%s\n", sources[i].c_str(),
                             piece.Address.c_str(), owner->second.c_str());
                return 1;
            }
            if (piece.Address == "UI/AppIcon/AppIcon.png")  // installers and browsers show it beside the game
                WriteFile(own + "/../AppIcon.png", kitchen.BytesOf(piece.Digest, piece.Address));
            if (!piece.IsPicture) packing.Add({.Address = piece.Address}, kitchen.BytesOf(piece.Digest, piece.Address));
        }
    }
    packers.Wait();
    for (const auto& [folder, pieces] : pictures) PackPictures(kitchen, folder, pieces, packing);
    packing.Write();
    if (auto count = std::ranges::count(notes, '\n'))
        std::printf("%td things are left to do: %s\n", count, left.c_str());
    return 0;
}
