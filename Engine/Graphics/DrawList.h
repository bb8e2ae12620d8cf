// Everything that is drawn goes through a DrawList: triangles with a texture and a material, in painter's order or by
// sort key. Neighbours that share both end up in one draw call. Windows, scenes, skeletons, particles and texts only
// know this; a Renderer brings the list to the screen or into a texture.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "Engine/Graphics/Texture.h"

namespace Engine {

struct Vertex {
    Vec2 Position;
    Vec2 Uv;
    uint32_t Tint = 0xffffffff;  // Color::Packed
};

// How triangles are painted. Shared: change a copy. Shaders are named; see Graphics/Shaders.cpp for the list
// ("Default", "Grey", "Additive", "FlowLight", "Text" …) and how a new one is added.
class Material : public Asset {
public:
    explicit Material(std::string shader = "Default") : Shader(std::move(shader)) {}
    std::string Shader;
    std::map<std::string, Vec4> Values;  // floats and colours by name
    std::map<std::string, std::shared_ptr<Texture>> Textures;
    std::vector<std::string> Keywords;
    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }
    static const std::shared_ptr<Material>& Default();
};

// Where a renderer stands among others: sorting layer, then order, then depth (nearer on top), then hierarchy.
struct SortKey {
    int Layer = 0;
    int Order = 0;
    float Depth = 0;  // greater is farther away and drawn earlier
    uint32_t Sequence = 0;
};

class DrawList {
public:
    void Clear();

    // A textured rectangle; uv as Sprite::Uv gives it.
    void Quad(const Texture* texture, const Material* material, const Affine& place, const Rect& rect, const Rect& uv,
              Color tint);
    // A sprite around its pivot, y up, in world units.
    void Draw(const Sprite& sprite, const Material* material, const Affine& place, Color tint, Vec2 size = {});
    void Triangles(const Texture* texture, const Material* material, const Affine& place,
                   std::span<const Vertex> vertices, std::span<const uint16_t> indices, Color tint = White);

    // What follows is sorted by its keys until the end; used for scenes and for scene objects inside windows.
    void BeginSorted();
    void SetKey(const SortKey& key);
    void EndSorted();

    // Clips what follows to a rectangle in the list's own units, inside the clip that holds already.
    void PushClip(const Rect& rect);
    void PopClip();
    // Shapes drawn between BeginMask and UseMask let through (or, reversed, hold back) what follows until EndMask.
    void BeginMask(bool reversed = false);
    void UseMask();
    void EndMask();

    struct Command;
    const std::vector<Command>& Commands() const { return _commands; }
    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const uint32_t> Indices() const { return _indices; }
    DrawList();
    ~DrawList();

private:
    Command& CommandFor(const Texture* texture, const Material* material);
    std::vector<Command> _commands;
    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    struct Sorting;
    std::unique_ptr<Sorting> _sorting;
};

// The visible part of the list's units and how it lies on the target; y up for scenes, y down for windows.
struct View {
    Vec2 Center;
    Vec2 Size;
    bool YDown = false;
};

namespace Renderer {
struct Statistics {
    int DrawCalls = 0;
    int Triangles = 0;
};
// Draws onto the window, or into a texture made by Texture::Target. Without a device it only counts.
void Draw(const DrawList& list, const View& view, Texture* target = nullptr);
void Clear(Color color, Texture* target = nullptr);
Image ReadWindow();
void SetWindowSize(int width, int height);  // in pixels
Vec2 WindowSize();
const Statistics& ThisFrame();
void BeginFrame();  // resets the statistics
}  // namespace Renderer

}  // namespace Engine
