#include "Engine/Graphics/GlDevice.h"

namespace Engine::Renderer {
namespace {

using Command = DrawList::Command;
using MaskStep = DrawList::MaskStep;

Statistics g_statistics;
int g_windowWidth = 0, g_windowHeight = 0;

// Room for one list's vertices and indices on the device.
struct Mesh {
    GLuint Layout = 0, Vertices = 0, Indices = 0;
    size_t VertexRoom = 0, IndexRoom = 0;

    void Make() {
        *this = {};
        glGenVertexArrays(1, &Layout);
        glGenBuffers(1, &Vertices);
        glGenBuffers(1, &Indices);
        glBindVertexArray(Layout);
        glBindBuffer(GL_ARRAY_BUFFER, Vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, Indices);
        const auto offset = [](size_t bytes) { return reinterpret_cast<const void*>(bytes); };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, Position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, Uv)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, Tint)));
        for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    }
    void Load(const DrawList& list) {
        glBindVertexArray(Layout);
        glBindBuffer(GL_ARRAY_BUFFER, Vertices);
        Fill(GL_ARRAY_BUFFER, VertexRoom, list.Vertices().data(), list.Vertices().size_bytes());
        Fill(GL_ELEMENT_ARRAY_BUFFER, IndexRoom, list.Indices().data(), list.Indices().size_bytes());
    }

private:
    static void Fill(GLenum kind, size_t& room, const void* data, size_t size) {
        if (size > room) {
            room = size + size / 2;
            glBufferData(kind, static_cast<GLsizeiptr>(room), nullptr, GL_DYNAMIC_DRAW);
        }
        glBufferSubData(kind, 0, static_cast<GLsizeiptr>(size), data);
    }
};

struct Buffers {
    uint32_t Device = 0;
    std::array<Mesh, 8> Meshes;  // by turns, so that none is written while the device still reads it
    size_t Next = 0;
    GLuint Everywhere = 0, Corners = 0;  // one triangle that covers the whole target
};

Buffers& DeviceBuffers() {
    static Buffers buffers;
    if (buffers.Device == GlDevice::Number()) return buffers;
    buffers.Device = GlDevice::Number();
    for (Mesh& mesh : buffers.Meshes) mesh.Make();

    const Vec2 corners[] = {{-1, -1}, {3, -1}, {-1, 3}};
    glGenVertexArrays(1, &buffers.Everywhere);
    glGenBuffers(1, &buffers.Corners);
    glBindVertexArray(buffers.Everywhere);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.Corners);
    glBufferData(GL_ARRAY_BUFFER, sizeof(corners), corners, GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vec2), nullptr);
    glEnableVertexAttribArray(0);
    glVertexAttrib4f(2, 1, 1, 1, 1);
    return buffers;
}

// From the list's units to the target's pixels. Targets are drawn upside down, so that they can be shown like any other
// texture, whose top row comes first.
struct Projection {
    Vec2 Scale, Offset;
    int Width, Height;

    Projection(const View& view, int width, int height, bool isFlipped) : Width(width), Height(height) {
        const float y = view.YDown != isFlipped ? -1.0f : 1.0f;
        Scale = {2 / std::max(view.Size.X, 1e-6f), 2 * y / std::max(view.Size.Y, 1e-6f)};
        Offset = -(view.Center * Scale);
    }
    // False when nothing of it is on the target.
    bool UseClip(const Rect& clip) const {
        const Vec2 a = clip.Position() * Scale + Offset, b = (clip.Position() + clip.Size()) * Scale + Offset;
        const auto pixel = [](float place, int size) {
            return static_cast<int>(std::lround(std::clamp((place + 1) / 2, 0.0f, 1.0f) * static_cast<float>(size)));
        };
        const int left = pixel(a.X, Width), right = pixel(b.X, Width);
        const int low = pixel(std::min(a.Y, b.Y), Height), high = pixel(std::max(a.Y, b.Y), Height);
        glEnable(GL_SCISSOR_TEST);
        glScissor(left, low, right - left, high - low);
        return right > left && high > low;
    }
};

void UseMaskState(const Command& command) {
    const bool paints = command.Step == MaskStep::None;
    glColorMask(paints, paints, paints, paints);
    if (paints && command.MaskDepth == 0) return glDisable(GL_STENCIL_TEST);
    // Every open mask raises the places that stay visible by one.
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, command.MaskDepth, 0xff);
    const bool raises = command.Step == MaskStep::Add || command.Step == MaskStep::AddAll;
    glStencilOp(GL_KEEP, GL_KEEP, paints ? GL_KEEP : raises ? GL_INCR : GL_DECR);
}

bool IgnoresMasks(const Material& material) {
    const auto comparison = material.Values.find("_StencilComp");
    return comparison != material.Values.end() && comparison->second.X == 8;  // "always"
}

void Submit(const DrawList& list, const Projection& projection, bool usesMasks) {
    Buffers& buffers = DeviceBuffers();
    glViewport(0, 0, projection.Width, projection.Height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    if (usesMasks) {
        glStencilMask(0xff);
        glClearStencil(0);
        glClear(GL_STENCIL_BUFFER_BIT);
    }
    Mesh& mesh = buffers.Meshes[buffers.Next++ % buffers.Meshes.size()];
    mesh.Load(list);

    const Material* material = nullptr;
    const Texture* picture = nullptr;
    const GlDevice::Program* program = nullptr;
    int clip = -1;
    bool isVisible = true, isMaskShape = false;
    Command last;
    UseMaskState(last);
    for (const Command& command : list.Commands()) {
        if (command.Clip != clip) {
            clip = command.Clip;
            isVisible = true;
            if (clip < 0) glDisable(GL_SCISSOR_TEST);
            else isVisible = projection.UseClip(list.Clips()[static_cast<size_t>(clip)]);
        }
        if (!isVisible) continue;
        if (command.MaskDepth != last.MaskDepth || command.Step != last.Step) {
            UseMaskState(command);
            last = command;
        }
        const bool coversAll = command.Step == MaskStep::AddAll || command.Step == MaskStep::RemoveAll;
        const Material* wanted = coversAll ? Material::Default().get() : command.Paint;
        const bool wantsMaskShape = command.Step == MaskStep::Add || command.Step == MaskStep::Remove;
        if (wanted != material || wantsMaskShape != isMaskShape || coversAll) {
            program = &GlDevice::Use(*wanted, wantsMaskShape);
            isMaskShape = wantsMaskShape;
            material = wanted;
            picture = nullptr;
            if (program->Multiplies) glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
            else glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            if (coversAll) glUniform4f(program->View, 1, 1, 0, 0);
            else glUniform4f(program->View, projection.Scale.X, projection.Scale.Y, projection.Offset.X,
                             projection.Offset.Y);
        }
        const Texture* shown = command.Picture ? command.Picture : Texture::Solid().get();
        if (shown != picture) {
            picture = shown;
            const GLuint name = GlDevice::Upload(*shown);
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, name);
            glUniform2f(program->PictureSize, shown->Size().X, shown->Size().Y);
        }
        if (coversAll) {
            glBindVertexArray(buffers.Everywhere);
            glDrawArrays(GL_TRIANGLES, 0, 3);
            glBindVertexArray(mesh.Layout);
            material = nullptr;
            continue;
        }
        const bool escapes = command.MaskDepth > 0 && command.Step == MaskStep::None && IgnoresMasks(*command.Paint);
        if (escapes) glDisable(GL_STENCIL_TEST);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.IndexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t{command.FirstIndex} * sizeof(uint32_t)));
        if (escapes) glEnable(GL_STENCIL_TEST);
    }
    glBindVertexArray(0);
    glColorMask(true, true, true, true);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace

void Draw(const DrawList& list, const View& view, Texture* target) {
    bool usesMasks = false;
    for (const Command& command : list.Commands()) {
        ++g_statistics.DrawCalls;
        g_statistics.Triangles += static_cast<int>(command.IndexCount / 3);
        usesMasks |= command.Step != MaskStep::None;
    }
    if (!GlDevice::IsPresent() || list.Commands().empty()) return;
    GlDevice::BindTarget(target, usesMasks);
    const int width = target ? target->Width() : g_windowWidth, height = target ? target->Height() : g_windowHeight;
    Submit(list, Projection(view, width, height, target != nullptr), usesMasks);
    if (target) GlDevice::BindTarget(nullptr, false);
}

void Clear(Color color, Texture* target) {
    if (!GlDevice::IsPresent()) return;
    GlDevice::BindTarget(target, false);
    glClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
    glClear(GL_COLOR_BUFFER_BIT);
    if (target) GlDevice::BindTarget(nullptr, false);
}

void Blit(const Texture& source, Texture& target, const Material* material) {
    static DrawList list;
    list.Clear();
    list.Quad(&source, material, {}, {-0.5f, -0.5f, 1, 1}, {0, 0, 1, 1}, White);
    Clear(Transparent, &target);
    Draw(list, {{0, 0}, {1, 1}, true}, &target);
}

Image ReadWindow() {
    Image image = Image::Blank(g_windowWidth, g_windowHeight, Black);
    if (!GlDevice::IsPresent() || image.IsEmpty()) return image;
    GlDevice::BindTarget(nullptr, false);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    std::vector<uint8_t> pixels(image.Pixels.size());
    glReadPixels(0, 0, image.Width, image.Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    const size_t row = static_cast<size_t>(image.Width) * 4;
    for (int y = 0; y < image.Height; ++y)
        std::memcpy(image.At(0, y), &pixels[static_cast<size_t>(image.Height - 1 - y) * row], row);
    for (size_t i = 3; i < image.Pixels.size(); i += 4) image.Pixels[i] = 255;
    return image;
}

void SetWindowSize(int width, int height) {
    g_windowWidth = width;
    g_windowHeight = height;
    GlDevice::Connect();
}

Vec2 WindowSize() {
    return {static_cast<float>(g_windowWidth), static_cast<float>(g_windowHeight)};
}

void LoseDevice() {
    GlDevice::Lose();
}

const Statistics& ThisFrame() {
    return g_statistics;
}

void BeginFrame() {
    g_statistics = {};
    glFinish();  // without a display nothing else waits, and the driver would pile up frames it has not drawn yet
    GlDevice::FreeDropped();
}

}  // namespace Engine::Renderer
