// Everything that is drawn goes through a DrawList: triangles with a texture and a material, in painter's order or by
// sort key. What shares both ends up in one draw call, also when something else was drawn between that it doesn't
// touch: the icons of a list in one, its texts in another. Windows, scenes, skeletons, particles and texts only know
// this; a Renderer brings the list to the screen or into a texture.
//
// A list is filled anew for each frame and keeps its memory. It refers to textures and materials without sharing them:
// they must live until it was drawn.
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
// ("Default", "Grey", "Additive", "FlowLight", "Text" …), their values, and how a new one is added.
class Material : public Asset {
public:
    explicit Material(std::string shader = "Default") : Shader(std::move(shader)) {}
    std::string Shader;
    int Pass = 0;                        // of a shader that works in several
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

    // A textured rectangle; uv as Sprite::Uv gives it. The top of the picture comes to rect.Y.
    void Quad(const Texture* texture, const Material* material, const Affine& place, const Rect& rect, const Rect& uv,
              Color tint);
    // A sprite around its pivot, y up, in world units.
    void Draw(const Sprite& sprite, const Material* material, const Affine& place, Color tint, Vec2 size = {});
    // A sprite that fills a rectangle, y down, as windows show it. Transparent edges that were cut off stay free;
    // nine-slice edges keep their size in pixels times `edgeScale`.
    void Fill(const Sprite& sprite, const Material* material, const Affine& place, const Rect& rect, Color tint,
              float edgeScale = 1);
    void Triangles(const Texture* texture, const Material* material, const Affine& place,
                   std::span<const Vertex> vertices, std::span<const uint16_t> indices, Color tint = White);
    // Four vertices for each, around its edge. A transparent edge of known width may lie over others without harm.
    void Quads(const Texture* texture, const Material* material, const Affine& place, std::span<const Vertex> vertices,
               Color tint = White, float transparentEdge = 0);

    // What follows is sorted by its keys until the end; used for scenes and for scene objects inside windows. A sorted
    // part inside another one, such as a sorting group, stands as a whole at the key that was set around it.
    void BeginSorted();
    void SetKey(const SortKey& key);
    void EndSorted();

    // Clips what follows to a rectangle in the list's own units, inside the clip that holds already.
    void PushClip(const Rect& rect);
    void PushClip(const Rect& rect, const Affine& place);  // a turned one becomes a mask
    void PopClip();
    // Shapes drawn between BeginMask and UseMask let through (or, reversed, hold back) what follows until EndMask.
    // Where a shape's picture is less than half opaque, it has no effect. In a sorted part a mask belongs to one key.
    void BeginMask(bool reversed = false);
    void UseMask();
    void EndMask();

    enum class MaskStep : uint8_t { None, Add, Remove, AddAll, RemoveAll };
    struct Command {
        const Texture* Picture = nullptr;
        const Material* Paint = nullptr;
        int Clip = -1;  // in Clips(); -1: none
        uint8_t MaskDepth = 0;
        MaskStep Step = MaskStep::None;  // all others change the mask and paint nothing
        uint32_t FirstIndex = 0, IndexCount = 0;
    };
    const std::vector<Command>& Commands() const;
    std::span<const Vertex> Vertices() const { return {_vertices.data(), _vertexCount}; }
    std::span<const uint32_t> Indices() const;  // of all commands, one after the other
    std::span<const Rect> Clips() const { return _clips; }
    DrawList();
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

private:
    struct Sorting;
    // Room for one more piece of geometry, and the number of its first vertex.
    struct Room {
        Vertex* Vertices;
        uint32_t* Indices;
        uint32_t First;
        uint32_t IndexCount;
    };
    struct Piece {
        uint32_t Command;
        uint32_t FirstIndex, IndexCount;
    };
    struct Bounds {
        float Left, Top, Right, Bottom;
        void Include(const Bounds& o) {
            *this = {std::min(Left, o.Left), std::min(Top, o.Top), std::max(Right, o.Right),
                     std::max(Bottom, o.Bottom)};
        }
    };
    static Bounds BoundsOf(const Affine& place, const Rect& rect);
    Room Reserve(size_t vertexCount, size_t indexCount);
    void Add(const Room& room, const Texture* texture, const Material* material, const Bounds& bounds);
    void Append(const Command& command, const Bounds* bounds);
    void Slices(const Sprite& sprite, const Material* material, const Affine& place, const Rect& rect, Color tint,
                float edgeScale);
    void ChangeMask(MaskStep step);
    void Assemble() const;

    std::vector<Vertex> _vertices;  // these two only grow; the counts tell what is used
    std::vector<uint32_t> _drawn;   // indices as they came
    size_t _vertexCount = 0, _drawnCount = 0;
    std::vector<Piece> _pieces;
    std::vector<Bounds> _bounds;  // of each command
    // Put in order when someone asks for them.
    mutable std::vector<Command> _commands;
    mutable std::vector<uint32_t> _indices;
    mutable bool _isAssembled = false;
    std::vector<Rect> _clips;
    struct OpenClip {
        int Outer;
        bool IsMask;
    };
    std::vector<OpenClip> _openClips;
    int _clip = -1;
    uint8_t _maskDepth = 0;
    MaskStep _maskStep = MaskStep::None;
    const Material* _plain;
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
    float Painted = 0;  // how much of the window was painted anew, when only changes are
};
// Draws onto the window, or into a texture made by Texture::Target. Without a device it only counts.
void Draw(const DrawList& list, const View& view, Texture* target = nullptr);
void Clear(Color color, Texture* target = nullptr);
// Paints a picture over the whole target, for filters that work in passes; a scaling copy without a material.
void Blit(const Texture& source, Texture& target, const Material* material = nullptr);
Image ReadWindow();
// In pixels. The first call after the OpenGL context became current also brings the device into use.
void SetWindowSize(int width, int height);
Vec2 WindowSize();
void LoseDevice();  // before the context goes; pictures upload again once there is a new one
const Statistics& ThisFrame();
void BeginFrame();  // resets the statistics
// Until the frame ends, what is drawn onto the window is only noted; then the parts that differ from the last frame are
// painted. A window with a display doesn't keep its picture; then a copy is kept for it.
void PaintOnlyChanges(bool isPictureKept = true);
}  // namespace Renderer

}  // namespace Engine
