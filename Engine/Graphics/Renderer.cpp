/*
 * Turns draw lists into OpenGL ES calls, either at once or collected for the end of the frame.
 * After PaintOnlyChanges has opened the window's frame, Draw and Clear on the window just record;
 * WindowFrame::Paint then lets Repaint find the changed areas, clears them and submits the
 * triangles chosen for them. A texture target, or the window with no open frame, goes straight to
 * Submit as one single area. Window drawing outside Paint makes Repaint forget its last picture,
 * because that record no longer matches the window. Window size, statistics and the frame are
 * globals without a lock.
 */
#include "Engine/Core/Frame.h"
#include "Engine/Graphics/GlDevice.h"
#include "Engine/Graphics/Repaint.h"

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

    // Overwrites old names without deleting them, since they belong to a device that is gone. The
    // vertex array remembers the index buffer and the attribute layout but not the GL_ARRAY_BUFFER
    // binding, so Load binds the vertices again and not the indices.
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
    void Load(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indices) {
        glBindVertexArray(Layout);
        glBindBuffer(GL_ARRAY_BUFFER, Vertices);
        Fill(GL_ARRAY_BUFFER, VertexRoom, vertices.data(), vertices.size() * sizeof(Vertex));
        Fill(GL_ELEMENT_ARRAY_BUFFER, IndexRoom, indices.data(), indices.size() * sizeof(uint32_t));
    }

private:
    // Room is counted in bytes and grows to half more than asked: 1000 bytes reserve 1500, 1200
    // then fit, and 1600 reserve 2400.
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

// Makes everything anew when the device number differs from the one the names were made for.
// Without a device that number is 0, like the initial one, and nothing is made, so callers check
// IsPresent first.
Buffers& DeviceBuffers() {
    static Buffers buffers;
    if (buffers.Device == GlDevice::Number()) return buffers;
    buffers.Device = GlDevice::Number();
    for (Mesh& mesh : buffers.Meshes) mesh.Make();

    // The long side runs from (3, -1) to (-1, 3) through (1, 1), so the visible square from -1 to
    // 1 lies inside.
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

// Mask shapes write no colour, only the stencil. Drawing passes where the stencil equals
// MaskDepth: an Add at depth 1 turns 1 into 2 under its shape, content at depth 2 shows there, and
// a Remove at depth 2 turns it back into 1.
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

// Where a picture is painted. Textures are drawn upside down, so that they can be shown like any other, whose top row
// comes first.
struct Canvas {
    const Texture* Target = nullptr;  // the window's picture without one
    int Width = g_windowWidth, Height = g_windowHeight;

    explicit Canvas(const Texture* target) : Target(target) {
        if (target) std::tie(Width, Height) = std::pair(target->Width(), target->Height());
    }
    // Rectangles count rows from the top but glScissor from the bottom. In a window 600 high, rows
    // 0 to 64 begin at 536; in a texture, which is drawn upside down, they begin at 0.
    void Limit(const PixelRect& to) const {
        glEnable(GL_SCISSOR_TEST);
        glScissor(to.Left, Target ? to.Top : Height - to.Bottom, to.Right - to.Left, to.Bottom - to.Top);
    }
    // Gives scale and shift from view units to -1..1. For the window with YDown, size 800 x 600
    // and centre (400, 300), the scale is (0.0025, -0.0033) and the shift (-1, 1), so (0, 0) lands
    // in the top left corner. A texture gets the opposite sign for y.
    Vec4 View(const Engine::View& view) const {
        const float y = view.YDown != (Target != nullptr) ? -1.0f : 1.0f;
        const Vec2 scale{2 / std::max(view.Size.X, 1e-6f), 2 * y / std::max(view.Size.Y, 1e-6f)};
        return {scale.X, scale.Y, -view.Center.X * scale.X, -view.Center.Y * scale.Y};
    }
};

// Draws the parts in their order; a part names a command of the list, one of the areas and a run
// in indices. Most GL state is sent again only when it differs from the part before, so the local
// records of it have to match what was last sent.
void Submit(const DrawnList& list, const std::vector<uint32_t>& indices, const std::vector<DrawnList::Part>& parts,
            const std::vector<PixelRect>& areas, const Canvas& canvas) {
    if (parts.empty()) return;
    const bool usesMasks = std::ranges::any_of(
        parts, [&](const DrawnList::Part& part) { return list.Commands[part.Command].Step != MaskStep::None; });
    GlDevice::BindTarget(canvas.Target, usesMasks);
    Buffers& buffers = DeviceBuffers();
    glViewport(0, 0, canvas.Width, canvas.Height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    if (usesMasks) {
        // glClear obeys the stencil mask and the scissor, so both are set first. Nothing is drawn
        // outside the areas, so nothing needs clearing there.
        glStencilMask(0xff);
        glClearStencil(0);
        for (const PixelRect& area : areas) {
            canvas.Limit(area);
            glClear(GL_STENCIL_BUFFER_BIT);
        }
    }
    Mesh& mesh = buffers.Meshes[buffers.Next++ % buffers.Meshes.size()];
    mesh.Load(list.Vertices, indices);

    static const Material& Plain = *new Material("Plain");
    const Vec4 view = canvas.View(list.Seen);
    const Material* material = nullptr;
    const Texture* picture = nullptr;
    const GlDevice::Program* program = nullptr;
    bool isMaskShape = false;
    Command last;
    UseMaskState(last);
    for (const DrawnList::Part& part : parts) {
        const Command& command = list.Commands[part.Command];
        // A triangle that reaches into two areas is drawn once for each; the scissor keeps the two
        // draws from painting the same pixels.
        const PixelRect visible = list.ClipOf(command, canvas.Width, canvas.Height).Intersect(areas[part.Area]);
        if (visible.IsEmpty()) continue;
        canvas.Limit(visible);
        if (command.MaskDepth != last.MaskDepth || command.Step != last.Step) {
            UseMaskState(command);
            last = command;
        }
        const bool coversAll = command.Step == MaskStep::AddAll || command.Step == MaskStep::RemoveAll;
        const Material* wanted = coversAll      ? Material::Default().get()
                                 : part.IsPlain ? &Plain
                                                : command.Paint;
        const bool wantsMaskShape = command.Step == MaskStep::Add || command.Step == MaskStep::Remove;
        if (wanted != material || wantsMaskShape != isMaskShape || coversAll) {
            program = &GlDevice::Use(*wanted, wantsMaskShape);
            isMaskShape = wantsMaskShape;
            material = wanted;
            picture = nullptr;
            // Colours carry their alpha multiplied in. The multiplying blend gives source * target
            // + target * (1 - alpha) and keeps the target's alpha: an opaque 0.5 over 0.8 gives
            // 0.4, and a fully transparent source changes nothing.
            if (program->Multiplies) glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
            else glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            if (coversAll) glUniform4f(program->View, 1, 1, 0, 0);
            else glUniform4f(program->View, view.X, view.Y, view.Z, view.W);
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
            // The program now holds the View of a full cover, so the next part has to call Use and
            // send its own.
            material = nullptr;
            continue;
        }
        // Such a material is painted regardless of masks. The test goes off for this one draw and
        // on again, so `last` still describes the state.
        const bool escapes = command.MaskDepth > 0 && command.Step == MaskStep::None && IgnoresMasks(*command.Paint);
        if (escapes) glDisable(GL_STENCIL_TEST);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(part.IndexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t{part.FirstIndex} * sizeof(uint32_t)));
        if (escapes) glEnable(GL_STENCIL_TEST);
    }
    glBindVertexArray(0);
    // glClear obeys the colour mask and the scissor: left as a mask step set them, a later
    // ClearTarget would write no colour, or only reach one part.
    glColorMask(true, true, true, true);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
}

// What was drawn onto the window since the frame began.
struct WindowFrame {
    bool IsOpen = false;
    Color Background = Black;
    std::vector<std::unique_ptr<DrawnList>> Lists;  // those after `Count` only keep their memory
    size_t Count = 0;
    Repaint Changes;
    bool HasDisplay = false;

    // Takes a list of an earlier frame again if there is one. Lists are held by pointer, so a
    // returned reference stays valid when the vector grows.
    DrawnList& Next() {
        if (Lists.size() == Count) Lists.push_back(std::make_unique<DrawnList>());
        return *Lists[Count++];
    }
    void Paint();
};

WindowFrame& Window() {
    static auto& frame = *new WindowFrame;
    return frame;
}

void ClearTarget(Color color) {
    glClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
    glClear(GL_COLOR_BUFFER_BIT);
}

void WindowFrame::Paint() {
    if (!IsOpen) return;
    // Closed first, so the hook at the frame's end does nothing when ReadWindow has already
    // painted.
    IsOpen = false;
    if (!GlDevice::IsPresent()) return;

    Changes.Begin(g_windowWidth, g_windowHeight, Background.Packed());
    static std::vector<uint64_t> looks;
    for (size_t i = 0; i < Count; ++i) {
        looks.clear();
        for (const Command& command : Lists[i]->Commands) {
            if (command.Picture) GlDevice::Upload(*command.Picture);  // it must be known where it is opaque
            looks.push_back(GlDevice::LookOf(command));
        }
        Changes.Add(*Lists[i], looks);
    }
    const std::vector<PixelRect>& areas = Changes.Changed();
    const Canvas window(nullptr);
    GlDevice::BindTarget(nullptr, false);
    for (const PixelRect& area : areas) {
        window.Limit(area);
        ClearTarget(Background);
        g_statistics.Painted += static_cast<float>((area.Right - area.Left) * (area.Bottom - area.Top)) /
                                static_cast<float>(g_windowWidth * g_windowHeight);
    }
    glDisable(GL_SCISSOR_TEST);
    static std::vector<uint32_t> indices;
    static std::vector<DrawnList::Part> parts;
    for (size_t i = 0; i < Count; ++i) {
        // i has to be the list's place in the order of Add, by which Repaint looks up its
        // triangles.
        Changes.Choose(*Lists[i], i, indices, parts);
        Submit(*Lists[i], indices, parts, areas, window);
    }
    // What is on the display stands there until something else is shown.
    if (HasDisplay && !areas.empty()) GlDevice::ShowKeptWindow();
}

// Before anything that ends with the frame goes.
[[gnu::init_priority(200)]] const PhaseHook g_paint(Phase::FrameEnd, [] { Window().Paint(); });

}  // namespace

// Counts before anything can return, so the statistics include what is drawn without a device or
// later turns out unchanged.
void Draw(const DrawList& list, const View& view, Texture* target) {
    for (const Command& command : list.Commands()) {
        ++g_statistics.DrawCalls;
        g_statistics.Triangles += static_cast<int>(command.IndexCount / 3);
    }
    if (!GlDevice::IsPresent() || list.Commands().empty()) return;
    if (!target && Window().IsOpen) return Window().Next().Copy(list, view);

    static DrawnList drawn;
    drawn.Copy(list, view);
    std::vector<DrawnList::Part> parts;
    for (uint32_t i = 0; i < drawn.Commands.size(); ++i)
        parts.push_back({i, 0, drawn.Commands[i].FirstIndex, drawn.Commands[i].IndexCount});
    const Canvas canvas(target);
    Submit(drawn, drawn.Indices, parts, {{0, 0, canvas.Width, canvas.Height}}, canvas);
    if (target) GlDevice::BindTarget(nullptr, false);
    else Window().Changes.Forget();
}

// In an open frame a clear covers all that was recorded, so the lists are dropped and just the
// colour is kept for Paint.
void Clear(Color color, Texture* target) {
    if (!GlDevice::IsPresent()) return;
    if (!target && Window().IsOpen) {
        Window().Background = color;
        Window().Count = 0;
        return;
    }
    GlDevice::BindTarget(target, false);
    ClearTarget(color);
    if (target) GlDevice::BindTarget(nullptr, false);
    else Window().Changes.Forget();
}

// The quad from -0.5 to 0.5 fills a view of size 1 around 0. The target is cleared first because
// the quad is blended over it.
void Blit(const Texture& source, Texture& target, const Material* material) {
    static DrawList list;
    list.Clear();
    list.Quad(&source, material, {}, {-0.5f, -0.5f, 1, 1}, {0, 0, 1, 1}, White);
    Clear(Transparent, &target);
    Draw(list, {{0, 0}, {1, 1}, true}, &target);
}

// Paints what is pending, which closes the frame: later drawing in it goes straight to the window.
// GL gives the bottom row first, so row 0 of 600 is taken from row 599. Without a device the
// picture is black.
Image ReadWindow() {
    Window().Paint();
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
    Window().Changes.Forget();
    GlDevice::Connect();
}

Vec2 WindowSize() {
    return {static_cast<float>(g_windowWidth), static_cast<float>(g_windowHeight)};
}

// An open frame is dropped unpainted, and the next one is painted whole, since a new device has
// nothing of the old picture.
void LoseDevice() {
    Window().IsOpen = false;
    Window().Changes.Forget();
    GlDevice::Lose();
}

const Statistics& ThisFrame() {
    return g_statistics;
}

void BeginFrame() {
    g_statistics = {};
    GlDevice::FreeDropped();
    GlDevice::ForgetUnseen();
    GlDevice::RestCompiler();
}

// Has to run again for each frame that should be collected, as Paint closes it. The background is
// black unless a Clear follows. With a kept picture, Paint leaves out ShowKeptWindow.
void PaintOnlyChanges(bool isPictureKept) {
    if (isPictureKept) glFinish();  // no display to wait for: the driver would pile up frames it has not drawn yet
    GlDevice::KeepWindow(g_windowWidth, g_windowHeight);
    Window().HasDisplay = !isPictureKept;
    Window().IsOpen = true;
    Window().Count = 0;
    Window().Background = Black;
}

}  // namespace Engine::Renderer
