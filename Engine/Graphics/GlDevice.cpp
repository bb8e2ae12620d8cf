/*
 * Moves pictures from textures into OpenGL and back, and keeps their memory small on both sides.
 * Upload is the centre: it makes or refreshes a texture's device copy, reading the pixels again
 * where they were given up, and BindTarget and Read go through it to draw into textures. Names are
 * tied to the life of one context, so that after Lose and Connect old ones count as missing and
 * are made anew. Dropping a texture only queues its names; FreeDropped deletes them later and
 * needs the context to be current.
 */
#include "Engine/Graphics/GlDevice.h"

#include <deque>
#include <mutex>
#include <unordered_map>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/DevicePixels.h"

namespace Engine {
namespace {

struct Dropped {
    GLuint Name, FrameBuffer, Stencil;
};
std::mutex g_droppedMutex;
std::vector<Dropped>& DroppedNames() {
    static auto& names = *new std::vector<Dropped>;  // textures of static objects end late
    return names;
}

// The framebuffer that stands in for the window when its picture must be kept. While FrameBuffer
// is 0, binding it means the real window, so BindTarget needs no case for it.
struct KeptWindow {
    GLuint FrameBuffer = 0, Color = 0, Stencil = 0;
    int Width = 0, Height = 0;
} g_kept;

// One flag for each block of 8 by 8 pixels, true only if all its pixels have alpha 255. Sizes
// round up: a picture 20 pixels wide has 3 columns, the last covering 4 pixels. Blocks are counted
// in the picture's own pixels, even if a smaller copy is uploaded.
struct OpaqueBlocks {
    static constexpr int Side = 8;
    int Columns = 0;
    std::vector<bool> Are;

    explicit OpaqueBlocks(const Image& picture) : Columns((picture.Width + Side - 1) / Side) {
        Are.assign(static_cast<size_t>(Columns) * ((picture.Height + Side - 1) / Side), true);
        const uint8_t* pixels = picture.Pixels.data();
        for (int y = 0; y < picture.Height; ++y) {
            for (int x = 0; x < picture.Width; ++x, pixels += 4)
                if (pixels[3] != 255) Are[static_cast<size_t>(y / Side) * Columns + x / Side] = false;
        }
    }
};
// Exists for textures of the kind Picture only. Source isn't owned, so the entry must be erased
// through Free before the texture ends.
struct UploadedPicture {
    const Texture* Source;
    OpaqueBlocks Opaque;
    uint64_t LastFrame;  // in which it was drawn
};
std::mutex g_uploadedMutex;
std::unordered_map<uint32_t, UploadedPicture>& Uploaded() {
    static auto& pictures = *new std::unordered_map<uint32_t, UploadedPicture>;  // by the texture's number
    return pictures;
}

// After this many frames, pixels that were announced through Expect are given up.
constexpr uint64_t FramesUntilUnseen = 90;
// Loading a window's pictures anew takes longer than a frame may: who opens it again a little later must not wait.
constexpr uint64_t FramesUntilForgotten = 3600;
// Held weakly, so that waiting for a picture doesn't keep it alive.
struct Expected {
    std::weak_ptr<Texture> Picture;
    uint64_t Frame;
};
// Where several locks are needed, this one is taken first, then g_uploadedMutex, then
// g_droppedMutex. Another order could block two threads for good.
std::mutex g_expectedMutex;
std::deque<Expected> g_expected;

// Divides the colours by alpha, rounded: 64 at alpha 128 becomes (64 * 255 + 64) / 128 = 128.
// Colours brighter than their alpha stop at 255. Alpha 0 is left out, as it can't be divided by,
// and 255 would change nothing.
void MakeStraight(Image& image) {
    for (size_t i = 0; i < image.Pixels.size(); i += 4) {
        uint8_t* pixel = &image.Pixels[i];
        const int alpha = pixel[3];
        if (alpha == 0 || alpha == 255) continue;
        for (int c = 0; c < 3; ++c)
            pixel[c] = static_cast<uint8_t>(std::min(255, (pixel[c] * 255 + alpha / 2) / alpha));
    }
}

// Walls, floors and landscapes, for whose soft colours half the memory does.
constexpr int BackgroundPixels = 500'000;

// By how much a window may grow until its pictures load again for it.
constexpr float SharpEnough = 0.9f;

// The scale at which a picture is uploaded: painted for a height of 1080 and shown in a window of
// 720, two thirds. It never exceeds 1, since enlarging would add no detail; without a known height
// the picture stays whole.
float ShareOnScreen(float paintedFor) {
    return paintedFor > 0 ? std::min(Renderer::WindowSize().Y / paintedFor, 1.0f) : 1;
}

// Fills one level of the bound texture in strips of 64 rows, so that the converted picture never
// lies in memory as a whole; 150 rows go as 64, 64 and 22. Rows follow each other without gaps,
// which relies on the unpack alignment of 1 that Upload sets: 5 short pixels take 10 bytes, where
// the default would expect 12.
void UploadLevel(const Image& picture, int level, int width, int height, bool isShort) {
    constexpr int StripHeight = 64;
    const GLenum form = isShort ? GL_RGB : GL_RGBA, unit = isShort ? GL_UNSIGNED_SHORT_5_6_5 : GL_UNSIGNED_BYTE;
    glTexImage2D(GL_TEXTURE_2D, level, isShort ? GL_RGB565 : GL_RGBA8, width, height, 0, form, unit, nullptr);
    DevicePixels pixels(picture, width, height);
    const size_t row = static_cast<size_t>(width) * (isShort ? 2 : 4);
    std::vector<uint8_t> strip(row * StripHeight);
    for (int top = 0; top < height; top += StripHeight) {
        const int rows = std::min(StripHeight, height - top);
        for (int y = 0; y < rows; ++y) {
            uint8_t* to = &strip[static_cast<size_t>(y) * row];
            if (isShort) pixels.ShortRow(top + y, reinterpret_cast<uint16_t*>(to));
            else pixels.Row(top + y, to);
        }
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, top, width, rows, form, unit, strip.data());
    }
}

}  // namespace

uint32_t& GlDevice::Life() {
    static uint32_t life = 0;
    return life;
}

// Without a current context glGetString gives null, nothing happens, and a later call can try
// again. The counter outlives Lose, so no two contexts share a number.
void GlDevice::Connect() {
    static uint32_t last = 0;
    if (IsPresent() || !glGetString(GL_VERSION)) return;
    Life() = ++last;
    GLint largest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    Log::Info("Drawing with " + std::string(reinterpret_cast<const char*>(glGetString(GL_RENDERER))) +
                  ", textures up to " + std::to_string(largest),
              "Graphics");
}

// Queued names are forgotten, not deleted: they end with the context, and in the next one the same
// numbers may belong to other textures. Textures themselves aren't visited; their Life no longer
// matches, and that is enough.
void GlDevice::Lose() {
    DropPrograms();
    std::lock_guard lock(g_droppedMutex);
    DroppedNames().clear();
    g_kept = {};
    Life() = 0;
}

void GlDevice::FreeDropped() {
    if (!IsPresent()) return;
    std::lock_guard lock(g_droppedMutex);
    for (const Dropped& each : DroppedNames()) {
        glDeleteTextures(1, &each.Name);
        if (each.FrameBuffer) glDeleteFramebuffers(1, &each.FrameBuffer);
        if (each.Stencil) glDeleteRenderbuffers(1, &each.Stencil);
    }
    DroppedNames().clear();
}

void GlDevice::Expect(const std::shared_ptr<Texture>& picture) {
    std::lock_guard lock(g_expectedMutex);
    g_expected.push_back({picture, Frame::Number()});
}

// Gives up memory in two steps: first pixels that were loaded ahead, then device copies that
// weren't drawn for long. Both only touch textures with _reload, because Upload can read those
// again.
void GlDevice::ForgetUnseen() {
    std::lock_guard lock(g_expectedMutex);
    // Expect takes the frame number under the lock, so the oldest entry is in front and the search
    // may stop at the first young one. What was expected in frame 100 goes in frame 191.
    for (; !g_expected.empty() && g_expected.front().Frame + FramesUntilUnseen < Frame::Number();
         g_expected.pop_front()) {
        const std::shared_ptr<Texture> picture = g_expected.front().Picture.lock();
        if (picture && picture->_reload) picture->_image = {};
    }
    // Going through all uploaded pictures is done every 60th frame only. One last drawn in frame
    // 100 is due after 3700 and therefore goes in 3720.
    if (Frame::Number() % 60 != 0) return;
    std::lock_guard uploadedLock(g_uploadedMutex);
    // Drop erases from the table, which would break the loop over it, so they are collected first.
    std::vector<const Texture*> forgotten;
    for (const auto& [number, picture] : Uploaded())
        if (picture.Source->_reload && picture.LastFrame + FramesUntilForgotten < Frame::Number())
            forgotten.push_back(picture.Source);
    for (const Texture* texture : forgotten) Drop(*texture);
}

// For callers that don't hold g_uploadedMutex; it can't be locked twice by the same thread.
void GlDevice::Free(const Texture& texture) {
    std::lock_guard lock(g_uploadedMutex);
    Drop(texture);
}

// The caller must hold g_uploadedMutex. No OpenGL is called here, so no context is needed. Names
// from an earlier life aren't queued, as they could hit a newer texture. With the device part
// reset, the next Upload starts from nothing.
void GlDevice::Drop(const Texture& texture) {
    Texture::OnDevice& device = texture._device;
    if (device.Name && device.Life == Life()) {
        std::lock_guard lock(g_droppedMutex);
        DroppedNames().push_back({device.Name, device.FrameBuffer, device.Stencil});
    }
    device = {};
    Uploaded().erase(texture._number);
}

// Tells whether a part, in pixels of the full-size picture, surely has no transparency. It errs
// towards false: for textures without an entry, and where a block is only touched by the part but
// has a transparent pixel elsewhere.
bool GlDevice::IsOpaque(const Texture& picture, const Rect& part) {
    std::lock_guard lock(g_uploadedMutex);
    const auto found = Uploaded().find(picture._number);
    if (found == Uploaded().end()) return false;
    const OpaqueBlocks& blocks = found->second.Opaque;
    const auto block = [](float pixel, int size) {
        return std::clamp(static_cast<int>(pixel), 0, size - 1) / OpaqueBlocks::Side;
    };
    // The small step back keeps an edge that ends on a block's border out of the next block: a
    // part from 0 to 16 ends at pixel 15, in block 1 and not 2.
    const int right = block(part.X + part.Width - 0.01f, picture._width);
    const int bottom = block(part.Y + part.Height - 0.01f, picture._height);
    for (int y = block(part.Y, picture._height); y <= bottom; ++y) {
        for (int x = block(part.X, picture._width); x <= right; ++x)
            if (!blocks.Are[static_cast<size_t>(y) * blocks.Columns + x]) return false;
    }
    return true;
}

void GlDevice::UploadPicture(const Texture& texture) {
    const Image& picture = texture._image;
    OpaqueBlocks opaque(picture);
    const float share = texture._device.Share = ShareOnScreen(texture._paintedFor);
    const auto size = [&](int whole) { return std::max(static_cast<int>(std::ceil(static_cast<float>(whole) * share)), 1); };
    const int width = size(picture.Width), height = size(picture.Height);
    // Judged by the full size: 800 by 600 is too small, 1024 by 512 is enough. The short format
    // has no alpha, so a single transparent pixel rules it out.
    const bool isBackground =
        picture.Width * picture.Height >= BackgroundPixels && std::ranges::all_of(opaque.Are, std::identity());
    const bool hasSmallerCopies = std::min(width, height) >= 16 && std::max(width, height) <= 2048;
    {
        // Comes after the test above, because the blocks are moved away here. The lock ends before
        // the slow upload begins.
        std::lock_guard lock(g_uploadedMutex);
        Uploaded().insert_or_assign(texture._number, UploadedPicture{&texture, std::move(opaque), Frame::Number()});
    }
    // Known before there are pixels, it saves the driver from making room twice.
    if (hasSmallerCopies) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    if (!isBackground) {
        UploadLevel(picture, 0, width, height, false);
        if (hasSmallerCopies) glGenerateMipmap(GL_TEXTURE_2D);
        return;
    }
    // Levels 0 to 2 are made from the picture itself, each half as wide and high as the one
    // before. The highest level must be declared, or the texture would count as incomplete without
    // the remaining ones.
    const int smallest = hasSmallerCopies ? 2 : 0;  // the driver's own would show steps between colours
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, smallest);
    for (int level = 0; level <= smallest; ++level) UploadLevel(picture, level, width >> level, height >> level, true);
}

// Returns the name of an up-to-date device copy. If nothing had to be done the texture isn't
// bound; otherwise it stays bound to unit 0.
GLuint GlDevice::Upload(const Texture& texture) {
    Texture::OnDevice& device = texture._device;
    // Loads again only when the window has grown clearly: a copy made at 0.67 stays while the
    // wanted share is 0.72 (0.65 after the factor) and goes when it is 1. A shrinking window keeps
    // the larger copy.
    if (device.Share < ShareOnScreen(texture._paintedFor) * SharpEnough) Free(texture);
    const bool isNew = !device.Name || device.Life != Life();
    const bool isChanged = device.ChangedRight > device.ChangedLeft;
    if (!isNew && !isChanged) {
        // Being drawn keeps the picture from being forgotten.
        std::lock_guard lock(g_uploadedMutex);
        if (const auto found = Uploaded().find(texture._number); found != Uploaded().end())
            found->second.LastFrame = Frame::Number();
        return device.Name;
    }

    const bool isPicture = texture._kind == Texture::Kind::Picture;
    if (isPicture && texture._image.IsEmpty()) {
        texture._image = texture.Read();
        if (texture._image.Width != texture._width || texture._image.Height != texture._height) {
            // Its source changed or vanished meanwhile: keep the size that everyone reckons with.
            Image fitting = Image::Blank(texture._width, texture._height);
            fitting.Paste(texture._image, 0, 0);
            texture._image = std::move(fitting);
        }
    }
    glActiveTexture(GL_TEXTURE0);
    if (isNew) {
        // Also clears a framebuffer and stencil of a lost context, so that they are made again.
        device = {};
        device.Life = Life();
        glGenTextures(1, &device.Name);
    }
    glBindTexture(GL_TEXTURE_2D, device.Name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (isNew) {
        // OpenGL's own default expects smaller copies, and a texture without them couldn't be
        // sampled. UploadPicture changes this where it makes some.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    const int left = isNew ? 0 : device.ChangedLeft, top = isNew ? 0 : device.ChangedTop;
    const int width = isNew ? texture._width : device.ChangedRight - left;
    const int height = isNew ? texture._height : device.ChangedBottom - top;
    // Taken only now, since reading the picture above may have replaced its memory.
    const uint8_t* pixels = texture._image.Pixels.data();
    switch (texture._kind) {
        case Texture::Kind::Picture: UploadPicture(texture); break;
        case Texture::Kind::Values:
            if (isNew) {
                glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, pixels);
            } else {
                // The row length lets OpenGL step through the whole image while taking only the
                // changed part. It must return to 0, or later uploads would step through their
                // rows wrongly.
                glPixelStorei(GL_UNPACK_ROW_LENGTH, texture._width);
                glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, width, height, GL_RED, GL_UNSIGNED_BYTE,
                                pixels + static_cast<size_t>(top) * texture._width + left);
                glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
            }
            break;
        case Texture::Kind::Target: {
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
            GLint drawn = 0;  // it may be shown before anything is drawn into it
            // An upload can happen in the middle of drawing, so the framebuffer in use is
            // remembered and bound again.
            glGetIntegerv(GL_FRAMEBUFFER_BINDING, &drawn);
            glGenFramebuffers(1, &device.FrameBuffer);
            glBindFramebuffer(GL_FRAMEBUFFER, device.FrameBuffer);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, device.Name, 0);
            const GLfloat nothing[4] = {};
            // Clearing obeys the scissor, which would leave undefined pixels outside the current
            // clip.
            const bool isLimited = glIsEnabled(GL_SCISSOR_TEST);
            if (isLimited) glDisable(GL_SCISSOR_TEST);
            glClearBufferfv(GL_COLOR, 0, nothing);
            if (isLimited) glEnable(GL_SCISSOR_TEST);
            glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(drawn));
            break;
        }
    }
    device.ChangedLeft = device.ChangedTop = device.ChangedRight = device.ChangedBottom = 0;
    // The device has the pixels now; they are kept only where they couldn't be read again.
    if (texture._reload) texture._image = {};
    return device.Name;
}

// Without a target, drawing goes to the window or its kept copy. A stencil is added when a mask
// first needs one and then stays with the texture.
void GlDevice::BindTarget(const Texture* target, bool needsMask) {
    if (!target) {
        glBindFramebuffer(GL_FRAMEBUFFER, g_kept.FrameBuffer);
        return;
    }
    Upload(*target);
    ++target->_version;
    Texture::OnDevice& device = target->_device;
    glBindFramebuffer(GL_FRAMEBUFFER, device.FrameBuffer);
    if (needsMask && !device.Stencil) {
        glGenRenderbuffers(1, &device.Stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, device.Stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, target->_width, target->_height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, device.Stencil);
    }
}

// Does nothing while the size stays the same. New storage has no defined content, so after a
// change of size everything must be painted again. The kept framebuffer stays bound.
void GlDevice::KeepWindow(int width, int height) {
    if (!IsPresent() || (g_kept.Width == width && g_kept.Height == height)) return;
    if (!g_kept.FrameBuffer) {
        glGenFramebuffers(1, &g_kept.FrameBuffer);
        glGenRenderbuffers(1, &g_kept.Color);
        glGenRenderbuffers(1, &g_kept.Stencil);
    }
    g_kept.Width = width;
    g_kept.Height = height;
    glBindFramebuffer(GL_FRAMEBUFFER, g_kept.FrameBuffer);
    const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(g_kept.Color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(g_kept.Stencil, GL_STENCIL_INDEX8, GL_STENCIL_ATTACHMENT);
    // Some devices know masks only together with a depth, which takes four times the memory.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        attach(g_kept.Stencil, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
}

// Copies the kept picture to the real window, then binds the copy again, so that further drawing
// goes there.
void GlDevice::ShowKeptWindow() {
    if (!g_kept.FrameBuffer) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, g_kept.FrameBuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, g_kept.Width, g_kept.Height, 0, 0, g_kept.Width, g_kept.Height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    BindTarget(nullptr, false);
}

// Only for textures of the kind Target, as others have no framebuffer of their own. One that was
// never drawn into is made first and comes back transparent. Afterwards the window is bound,
// whatever was bound before.
Image GlDevice::Read(const Texture& texture) {
    Image image = Image::Blank(texture._width, texture._height);
    BindTarget(&texture, false);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, image.Width, image.Height, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
    BindTarget(nullptr, false);
    MakeStraight(image);
    return image;
}

}  // namespace Engine
