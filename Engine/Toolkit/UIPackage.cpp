#include "Engine/Toolkit/UIPackage.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILayoutReader.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITheme.h"

namespace Engine {

namespace {

constexpr std::string_view Scheme = "ui://";
constexpr size_t IdLength = 8;  // of a package's id; the item's id follows

Task<std::string> ReadBytes(std::string address) {
    // A file that can't be read gives an empty string, which ReadDescription reports as a missing
    // package.
    co_return Device::Current().ReadContent(address).value_or("");
}

Image DecodeContent(const std::string& address) {
    auto bytes = Device::Current().ReadContent(address);
    return bytes ? Image::Decode(*bytes) : Image();
}

Task<std::shared_ptr<Texture>> ReadPicture(std::string address) {
    // The texture also gets a call that decodes the address anew; it captures a copy, since it may
    // run after this coroutine has ended.
    co_return Texture::From(DecodeContent(address), [address] { return DecodeContent(address); });
}

}  // namespace

struct UIPackage::Registry {
    Source From{ReadBytes, ReadPicture};
    // std::less<> lets the maps be searched by string_view without building a string.
    std::map<std::string, std::unique_ptr<UIPackage, void (*)(UIPackage*)>, std::less<>> Packages;
    std::map<std::string, Task<Handle<UIPackage>>, std::less<>> Loading;
    std::map<std::string, Factory, std::less<>> Bindings;
    std::map<std::string, Factory, std::less<>> Classes;
    bool MakingTheme = false;
};

UIPackage::Registry& UIPackage::All() {
    // Built on first use, so classes registered by static initialisers of other sources find it
    // ready.
    static Registry registry;
    return registry;
}

void UIPackage::SetSource(Source source) {
    // An empty function brings back the built-in reader.
    All().From.Bytes = source.Bytes ? std::move(source.Bytes) : ReadBytes;
    All().From.Picture = source.Picture ? std::move(source.Picture) : ReadPicture;
}

Task<Handle<UIPackage>> UIPackage::Add(std::string folder, std::string name) {
    Handle<UIPackage> package = co_await Describe(std::move(folder), std::move(name));
    if (package) co_await package->ReloadAssets();
    co_return package;
}

Task<> UIPackage::AddItem(std::string folder, std::string name, std::string item) {
    Handle<UIPackage> package = co_await Describe(std::move(folder), std::move(name));
    // An unknown item ends the call quietly, but the package stays registered.
    if (!package || !package->_items.contains(item)) co_return;
    std::set<int> atlases;
    package->FindAtlases(*package->_items.find(item)->second.Block, atlases);
    std::vector<Task<>> loads;
    // Starts all loads before waiting for the first, so they can overlap.
    for (int index : atlases) loads.push_back(package->FetchAtlas(index));
    for (const Task<>& load : loads) co_await load;
}

void UIPackage::FindAtlases(const UIBlock& shown, std::set<int>& found) const {
    if (shown.Tag == UITag::Picture) found.insert(shown.Whole(UIKey::Address));
    const std::string own = std::string(Scheme) + _name + "/";
    for (UIKey key : {UIKey::Icon, UIKey::Url}) {
        const std::string& url = shown.Text(key);
        auto item = url.starts_with(own) ? _items.find(std::string_view(url).substr(own.size())) : _items.end();
        if (item != _items.end() && item->second.Block != &shown) FindAtlases(*item->second.Block, found);
    }
    for (const UIBlock& child : shown.Children) FindAtlases(child, found);
}

Task<Handle<UIPackage>> UIPackage::Describe(std::string folder, std::string name) {
    auto& loading = All().Loading;
    if (auto running = loading.find(name); running != loading.end()) {
        // A copy, because the caller that started the reading erases the map entry when it is
        // done, perhaps while this one still waits.
        auto task = running->second;
        co_return co_await task;
    }
    // A package already present is returned whatever folder is asked for.
    if (Handle<UIPackage> present = Find(name)) co_return present;
    auto task = ReadDescription(folder, name);
    // Only a reading still under way is listed, so that others asking for the name meanwhile join
    // it instead of reading twice.
    if (!task.IsDone()) loading.emplace(name, task);
    Handle<UIPackage> package = co_await task;
    All().Loading.erase(name);
    co_return package;
}

Task<Handle<UIPackage>> UIPackage::ReadDescription(std::string folder, std::string name) {
    // Folder "ui/" and name "Shop" give "ui/Shop_ui.bytes".
    std::string address = folder + name + "_ui.bytes";
    // Failures end as a log entry and a null handle, so those waiting for the package need not
    // catch anything.
    try {
        std::string bytes = co_await All().From.Bytes(address);
        if (!bytes.empty()) co_return AddBytes(bytes, folder + name);
        Log::Error("There is no package at " + address, "UI");
    } catch (const UIBlockError& error) {
        Log::Error("The package " + address + " " + error.what(), "UI");
    } catch (...) {
        LogError("loading the package " + address, std::current_exception());
    }
    co_return nullptr;
}

Handle<UIPackage> UIPackage::AddBytes(std::string_view bytes, const std::string& prefix) {
    Handle<UIPackage> package = AddBytes(bytes, std::vector<std::shared_ptr<Texture>>{});
    // The description holds only the last part of an address: with the prefix "ui/Shop", an atlas
    // "0" becomes "ui/Shop_0". Nothing is fetched yet.
    for (Atlas& atlas : package->_atlases) atlas.Address = prefix + "_" + atlas.Address;
    return package;
}

Handle<UIPackage> UIPackage::AddBytes(std::string_view bytes, std::vector<std::shared_ptr<Texture>> atlases) {
    UIBlock root = ReadBlock(bytes);
    if (root.Tag != UITag::Package || root.Name.empty()) throw UIBlockError("holds no package (at its beginning)");
    // The deleter ends the package's life before freeing it, so handles to a removed package
    // become absent rather than dangling.
    std::unique_ptr<UIPackage, void (*)(UIPackage*)> made(new UIPackage, [](UIPackage* old) {
        old->EndLife();
        delete old;
    });
    // Moved to its final place before the items are made, since they keep pointers to its
    // children; the tree must not change after that.
    made->_root = std::move(root);
    made->_name = made->_root.Name;
    made->_id = made->_root.Text(UIKey::Id);
    for (const UIBlock& block : made->_root.Children) {
        if (block.Tag == UITag::Atlas) made->_atlases.push_back({block.Name, nullptr});
        if (block.Tag != UITag::Picture && block.Tag != UITag::Component) continue;
        Item item{&block, nullptr};
        if (block.Tag == UITag::Picture) {
            item.Picture = std::make_shared<Sprite>();
            Vec4 region = block.Four(UIKey::Region), slice = block.Four(UIKey::Slice);
            item.Picture->Region = {region.X, region.Y, region.Z, region.W};
            item.Picture->UntrimmedSize = block.Pair(UIKey::Size, {region.Z, region.W});
            item.Picture->TrimOffset = block.Pair(UIKey::Offset);
            std::copy_n(&slice.X, 4, item.Picture->NineSlice);
        }
        const std::string& id = block.Text(UIKey::Id);
        // The entries by id and by name are copies that share one sprite, so a texture set through
        // one shows through the other. Of two items with the same key the first is kept.
        if (!id.empty()) made->_itemsById.try_emplace(id, item);
        made->_items.try_emplace(block.Name, std::move(item));
    }
    // Surplus textures are ignored, and atlases without one stay empty until FetchAtlas is asked
    // for them.
    for (size_t i = 0; i < std::min(atlases.size(), made->_atlases.size()); ++i) {
        made->_atlases[i].Content = atlases[i];
        for (auto& [name, item] : made->_items)
            if (item.Picture && item.Block->Whole(UIKey::Address) == static_cast<int>(i))
                item.Picture->Picture = atlases[i];
    }
    Handle<UIPackage> package = made.get();
    auto& packages = All().Packages;
    // A package of the same name is replaced, which ends the older one along with the handles to
    // it.
    packages.erase(made->_name);
    // The key is read through the handle, because made is moved from in this same call.
    packages.emplace(package->_name, std::move(made));
    return package;
}

Task<> UIPackage::FetchAtlas(size_t index) {
    // A negative index from a description turns into a huge one here and is turned away as well.
    if (index >= _atlases.size() || _atlases[index].Content) co_return;
    // The task is kept, so several requests for one atlas lead to a single read.
    if (!_atlases[index].Loading) _atlases[index].Loading = ReadAtlas(index);
    // A local copy, since the package and its atlas list may be gone before the load ends.
    Task<> loading = *_atlases[index].Loading;
    co_await loading;
}

Task<> UIPackage::ReadAtlas(size_t index) {
    std::shared_ptr<Texture> texture;
    try {
        texture = co_await All().From.Picture(_atlases[index].Address);
    } catch (...) {
        LogError("loading " + _atlases[index].Address, std::current_exception());
    }
    if (!texture) {
        Log::Error("The package " + _name + " lacks its atlas " + _atlases[index].Address, "UI");
        texture = Texture::From(Image::Blank(1, 1));  // shows nothing, and is not asked for again
    }
    texture->SetPaintedFor(UIRoot::Get().DesignSize().Y);
    _atlases[index].Content = texture;
    // Sprites handed out earlier are these same objects, so whoever shows them gets the texture
    // without asking again.
    for (auto& [name, item] : _items)
        if (item.Picture && item.Block->Whole(UIKey::Address) == static_cast<int>(index))
            item.Picture->Picture = texture;
}

Handle<UIPackage> UIPackage::Find(std::string_view nameOrId) {
    Registry& all = All();
    if (auto found = all.Packages.find(nameOrId); found != all.Packages.end()) return found->second.get();
    // Names go first; only text of exactly the length of an id is compared with the ids, package
    // by package.
    if (nameOrId.size() == IdLength)
        for (const auto& [name, package] : all.Packages)
            if (package->_id == nameOrId) return package.get();
    // The theme's package is made when first looked for. The flag makes a search for it during the
    // making return null instead of starting another, and it is lowered even if the making throws.
    if (nameOrId != UITheme::PackageName || all.MakingTheme) return nullptr;
    all.MakingTheme = true;
    AtScopeEnd made([&all] { all.MakingTheme = false; });
    return UITheme::MakePackage();
}

void UIPackage::Remove(std::string_view name) {
    auto& packages = All().Packages;
    // Takes the name only; unlike Find, it does not look for ids.
    if (auto found = packages.find(name); found != packages.end()) packages.erase(found);
}

void UIPackage::RemoveAll() {
    All().Packages.clear();
}

std::vector<std::string> UIPackage::ItemNames() const {
    std::vector<std::string> names;
    for (const UIBlock& block : _root.Children)
        if (block.Tag == UITag::Picture || block.Tag == UITag::Component) names.push_back(block.Name);
    return names;
}

void UIPackage::UnloadAssets() {
    for (Atlas& atlas : _atlases)
        if (atlas.Content) atlas.Content->Unload();
}

Task<> UIPackage::ReloadAssets() {
    // The package may be removed during a wait, so the handle is checked before the atlas list is
    // read again.
    Handle<UIPackage> self = this;
    for (size_t i = 0; self && i < _atlases.size(); ++i) co_await FetchAtlas(i);
}

UIPackage::Found UIPackage::Search(std::string_view url) {
    if (!url.starts_with(Scheme)) return {};
    url.remove_prefix(Scheme.size());
    size_t slash = url.find('/');
    bool isReadable = slash != std::string_view::npos;
    Handle<UIPackage> package = Find(url.substr(0, isReadable ? slash : IdLength));
    if (!package) return {};
    // The limit keeps substr from throwing on text shorter than a package id; the item's name is
    // then empty.
    std::string_view name = url.substr(std::min(url.size(), isReadable ? slash + 1 : IdLength));
    auto& items = isReadable ? package->_items : package->_itemsById;
    auto found = items.find(name);
    if (found == items.end()) return {};
    // Plain pointers, valid only until the package is removed or replaced, so they must not be
    // kept across a wait.
    return {package.Get(), &found->second};
}

bool UIPackage::Exists(std::string_view url) {
    return static_cast<bool>(Search(url));
}

std::string UIPackage::UrlOf(std::string_view package, std::string_view item) {
    std::string url = std::string(Scheme) + std::string(package) + "/" + std::string(item);
    return Exists(url) ? url : std::string();
}

std::string UIPackage::NormalUrl(std::string_view url) {
    Found found = Search(url);
    // A URL that leads nowhere comes back unchanged.
    return found ? std::string(Scheme) + found.Package->_name + "/" + found.What->Block->Name : std::string(url);
}

Vec2 UIPackage::SizeOf(std::string_view url) {
    Found found = Search(url);
    // Read from the description, so it is known before the atlas has loaded.
    return found ? found.What->Block->Pair(UIKey::Size) : Vec2{};
}

std::shared_ptr<Sprite> UIPackage::Picture(std::string_view url) {
    Found found = Search(url);
    if (!found) return nullptr;
    // Null for a component, which is how UILoader learns to call Create instead.
    auto sprite = found.What->Picture;
    if (sprite && !sprite->Picture) {
        found.Package->FetchAtlas(found.What->Block->Whole(UIKey::Address)).Detach();
    }
    return sprite;
}

Handle<UIObject> UIPackage::Create(std::string_view url) {
    Found found = Search(url);
    if (!found) return nullptr;
    if (found.What->Picture) {
        auto* image = new UIImage;
        image->SetIcon(NormalUrl(url));
        image->SetSize(found.What->Picture->FullSize());
        return image;
    }
    static int depth = 0;
    // Counts calls nested while components are being filled. Depths 0 to 40 pass, so the 42nd call
    // within one another is refused, which ends a component that contains itself.
    if (depth > 40) {
        Log::Error("The component " + NormalUrl(url) + " contains itself", "UI");
        return nullptr;
    }
    ++depth;
    AtScopeEnd built([] { --depth; });

    std::string name = NormalUrl(url);
    const UIBlock& block = *found.What->Block;
    UIComponent* component = nullptr;
    // A URL with ids may have been bound before the package was there to say its name.
    auto bound = All().Bindings.find(name);
    if (bound == All().Bindings.end())
        bound = All().Bindings.find(std::string(Scheme) + found.Package->_id + block.Text(UIKey::Id));
    // A binding for the URL wins over the class named in the description, and the block's own kind
    // comes last. A factory that returns null falls through to the next choice.
    if (bound != All().Bindings.end()) component = bound->second();
    if (!component && block.Has(UIKey::Class)) {
        if (Factory create = FindClass(block.Text(UIKey::Class))) component = create();
    }
    if (!component) component = UILayoutReader::MakeKind(block);
    try {
        UILayoutReader::Fill(*component, block, name);
    } catch (...) {
        // A component left half filled is disposed before the error goes on to the caller.
        component->Dispose();
        throw;
    }
    return component;
}

Handle<UIObject> UIPackage::Create(std::string_view package, std::string_view item) {
    return Create(std::string(Scheme) + std::string(package) + "/" + std::string(item));
}

bool UIPackage::Fill(UIComponent& component, std::string_view url) {
    Found found = Search(url);
    // Pictures have no layout to fill a component with.
    if (!found || found.What->Picture) return false;
    UILayoutReader::Fill(component, *found.What->Block, NormalUrl(url));
    return true;
}

void UIPackage::Bind(std::string_view url, Factory create) {
    // The key is made uniform, so both forms of a URL share one binding once the package is
    // present. A later binding replaces the earlier one.
    All().Bindings.insert_or_assign(NormalUrl(url), std::move(create));
}

bool UIPackage::Bind(std::string_view url, std::string_view className) {
    if (Factory create = FindClass(className)) {
        Bind(url, std::move(create));
        return true;
    }
    Log::Error("No class " + std::string(className) + " for the component " + std::string(url), "UI");
    return false;
}

void UIPackage::ClearBindings() {
    All().Bindings.clear();
}

bool AddUIClass(std::string_view name, UIComponentFactory create) {
    // Unlike Bind, a second registration under the same name changes nothing and returns false.
    bool isNew = UIPackage::All().Classes.try_emplace(std::string(name), std::move(create)).second;
    if (!isNew) Log::Error("Two UI classes are named " + std::string(name) + "; the first one counts", "UI");
    return isNew;
}

UIPackage::Factory UIPackage::FindClass(std::string_view simpleName) {
    auto found = All().Classes.find(simpleName);
    return found == All().Classes.end() ? nullptr : found->second;
}

}  // namespace Engine
