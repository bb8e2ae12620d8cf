// What the engine itself can make of an asset's bytes.

#include <stdexcept>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/Data/TextTree.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/DataObject.h"
#include "Engine/Stage/Template.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {
namespace {

// Pictures of scenes count 100 pixels for a unit, and most cameras show about so many hundredths.
constexpr float SceneScreenHeight = 1080;

std::shared_ptr<Texture> ReadTexture(const std::string& address, std::string bytes) {
    std::shared_ptr<Texture> texture;
    // This must come before the lambda below, which moves the bytes away.
    const auto size = Image::SizeOf(bytes);
    // The device may drop a texture's pixels; then they are read again.
    const auto load = [address, first = std::move(bytes)]() mutable {
        // The first call uses up the bytes it was made with, and the exchange leaves an empty
        // string behind. So a later call finds nothing here and goes to the package, and the
        // encoded bytes don't stay in memory next to the pixels.
        if (!first.empty()) return Image::Decode(std::exchange(first, {}));
        auto again = AssetPackage::Default().LoadNow<BytesAsset>(address);
        // When the package has nothing for the address any more, the result is an empty image and
        // not an exception.
        return again ? Image::Decode(again->Bytes) : Image{};
    };
    texture = size ? Texture::Later(size->first, size->second, load) : Texture::From({}, load);
    if (!texture) throw std::runtime_error("it is no picture, or a damaged one");
    texture->SetPaintedFor(SceneScreenHeight);
    return texture;
}

// Each of these constants registers a function for one type through its constructor, while the
// program's static objects are being made.
const AssetReader g_bytes(typeid(BytesAsset), [](const std::string&, std::string bytes) -> std::shared_ptr<Asset> {
    auto asset = std::make_shared<BytesAsset>();
    asset->Bytes = std::move(bytes);
    return asset;
});
const AssetReader g_texture(typeid(Texture), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    return ReadTexture(address, std::move(bytes));
});
// Goes through the same steps as a texture, so a sprite's pixels can be read again from its
// address too.
const AssetReader g_sprite(typeid(Sprite), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    return Sprite::Whole(ReadTexture(address, std::move(bytes)));
});
// One line: "FlowLight ShineWidth=0.2 keywords=MASKED".
const AssetReader g_material(typeid(Material), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    TextTree tree = TextTree::Parse(bytes, address);
    if (tree.Lines().size() != 1) throw std::runtime_error("a material is one line: its shader and the shader's values");
    const TextLine& line = tree.Lines()[0];
    auto material = std::make_shared<Material>(line.Word(0));
    material->Keywords = line["keywords"].AsTexts();
    for (const TextLine::Pair& pair : line.Pairs) {
        // These are words, which were taken over above; the rest of the loop expects numbers.
        if (pair.Key == "keywords") continue;
        std::vector<float> numbers = line[pair.Key].AsFloats();
        // A shader value has four components. Missing ones become 0 and surplus ones are cut off,
        // so ShineWidth=0.2 is stored as {0.2, 0, 0, 0}.
        numbers.resize(4);
        material->Values[pair.Key] = {numbers[0], numbers[1], numbers[2], numbers[3]};
    }
    tree.LogErrors();
    return material;
});
const AssetReader g_clip(typeid(AudioClip), [](const std::string&, std::string bytes) -> std::shared_ptr<Asset> {
    return AudioClip::Decode(bytes);
});
const AssetReader g_font(typeid(Font), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    auto font = Font::Load(address, std::move(bytes));
    if (!font) throw std::runtime_error("it is no font, or a damaged one");
    return font;
});
const AssetReader g_template(typeid(Template), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    return Template::Read(bytes, address);
});
const AssetReader g_data(typeid(DataObject), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    return DataObject::Read(bytes, address);
});
const AssetReader g_skeleton(typeid(SkeletonData), [](const std::string& address, std::string bytes) -> std::shared_ptr<Asset> {
    auto data = SkeletonData::FromBytes(bytes, address);
    // Its pictures lie beside it unless they name a whole address.
    std::string folder = address.substr(0, address.rfind('/') + 1);
    // The pictures are loaded inside this call, because a reader returns its finished asset and
    // can't wait for a task. The function holds the folder by reference, so it may only be used
    // while this reader runs.
    data->BindPictures([&](const std::string& name) {
        AssetPackage& package = AssetPackage::Default();
        // The neighbour wins when both addresses exist. For a skeleton at "Hero/Body.json" the
        // name "Arm.png" is first looked up as "Hero/Arm.png"; an address without a slash gives an
        // empty folder, and the name stays as it is.
        return package.LoadNow<Sprite>(package.Has(folder + name) ? folder + name : name);
    });
    return data;
});

}  // namespace
}  // namespace Engine
