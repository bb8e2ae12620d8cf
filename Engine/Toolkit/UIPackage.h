// A package of authored components and pictures, compiled from a layout text (see UILayout.h) into "<name>_ui.bytes"
// and its atlases. What it holds is named by URL: "ui://Common/Coin".
//
//     Handle<UIPackage> package = co_await UIPackage::Add("UI/", "Mailbox");
//     Handle<UIComponent> row = UIPackage::Create<UIComponent>("ui://Mailbox/MailItem");
//
// The package "Theme", the common look of everything, is always there.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIBlock.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

class UIPackage final : public Object {
public:
    // Where files come from, by address; either answer may come later or be none.
    struct Source {
        std::function<Task<std::string>(std::string address)> Bytes;
        std::function<Task<std::shared_ptr<Texture>>(std::string address)> Picture;
    };
    static void SetSource(Source source);  // unless set, files are read from the device's content folder

    // Loads "<folder><name>_ui.bytes" and its atlases. A package that is there already is answered at once, and two
    // requests at the same time load once. None, and logged, when it cannot be had.
    static Task<Handle<UIPackage>> Add(std::string folder, std::string name);
    // The same for a large collection: waits only for what this item shows; other pictures load when somebody shows them.
    static Task<> AddItem(std::string folder, std::string name, std::string item);
    // From its description, with the atlases or with what comes before their names ("UI/Mailbox"): then they load when
    // they are first needed. Replaces a package of the same name. Throws UIBlockError for damaged bytes.
    static Handle<UIPackage> AddBytes(std::string_view bytes, std::vector<std::shared_ptr<Texture>> atlases);
    static Handle<UIPackage> AddBytes(std::string_view bytes, const std::string& prefix);
    static Handle<UIPackage> Find(std::string_view nameOrId);
    static void Remove(std::string_view name);
    static void RemoveAll();

    const std::string& Name() const { return _name; }
    const std::string& Id() const { return _id; }
    std::vector<std::string> ItemNames() const;  // in written order

    // Frees the atlases' memory; what still shows one brings it back when it is next drawn.
    void UnloadAssets();
    Task<> ReloadAssets();

    // By URL, "ui://Package/Item" or "ui://" with both ids. What is not loaded does not exist.
    static bool Exists(std::string_view url);
    static std::string UrlOf(std::string_view package, std::string_view item);  // empty when there is none
    static std::string NormalUrl(std::string_view url);                         // the readable form of an id URL
    static Vec2 SizeOf(std::string_view url);                                   // as authored, without creating it
    static std::shared_ptr<Sprite> Picture(std::string_view url);               // none when it is no picture

    // Absent when there is no such item, or it is of another class.
    static Handle<UIObject> Create(std::string_view url);
    static Handle<UIObject> Create(std::string_view package, std::string_view item);
    template <class T>
    static Handle<T> Create(std::string_view url) {
        Handle<UIObject> made = Create(url);
        if (Handle<T> fitting = made.template As<T>()) return fitting;
        if (made) made->Dispose();
        return nullptr;
    }
    // Builds an item's content into an object that the caller made.
    static bool Fill(UIComponent& component, std::string_view url);

    // From now on the component of this URL is built as T; the last binding wins. Built objects stay as they are.
    using Factory = UIComponentFactory;
    static void Bind(std::string_view url, Factory create);
    template <class T>
    static void Bind(std::string_view url) {
        Bind(url, [] { return new T; });
    }
    // By simple class name, for classes with UI_CLASS; false and logged when there is no such class.
    static bool Bind(std::string_view url, std::string_view className);
    static void ClearBindings();
    static Factory FindClass(std::string_view simpleName);

private:
    friend class UILayoutReader;
    friend bool AddUIClass(std::string_view name, UIComponentFactory create);
    struct Item {
        const UIBlock* Block = nullptr;
        std::shared_ptr<Sprite> Picture;  // of pictures; shared by all who show it
    };
    struct Atlas {
        std::string Address;
        std::shared_ptr<Texture> Content;
        std::optional<Task<>> Loading;
    };
    struct Found {
        UIPackage* Package = nullptr;
        Item* What = nullptr;
        explicit operator bool() const { return What != nullptr; }
    };
    struct Registry;
    static Registry& All();
    UIPackage() = default;
    ~UIPackage() override = default;
    static Found Search(std::string_view url);
    static Task<Handle<UIPackage>> Describe(std::string folder, std::string name);  // once, without its atlases
    static Task<Handle<UIPackage>> ReadDescription(std::string folder, std::string name);
    void FindAtlases(const UIBlock& shown, std::set<int>& found) const;
    Task<> FetchAtlas(size_t index);
    Task<> ReadAtlas(size_t index);

    std::string _name, _id;
    UIBlock _root;
    std::map<std::string, Item, std::less<>> _items, _itemsById;
    std::vector<Atlas> _atlases;
};

}  // namespace Engine
