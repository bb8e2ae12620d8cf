// The OpenGL ES 3 side of textures and materials. Only the .cpp files of this folder include it.
#pragma once

#include <GLES3/gl3.h>

#include <cstdint>

#include "Engine/Graphics/DrawList.h"

namespace Engine {

class GlDevice {
public:
    static bool IsPresent() { return Life() != 0; }
    static uint32_t Number() { return Life(); }  // what belongs to a device of another number is gone
    static void Connect();  // takes the current context into use if there is one
    static void Lose();
    static void FreeDropped();  // names whose textures are gone; these may end on any thread
    // Whole packages are loaded ahead, and much of them is never shown: pixels that can be read again go soon.
    static void Expect(const std::shared_ptr<Texture>& picture);
    static void ForgetUnseen();

    static GLuint Upload(const Texture& texture);
    static void UploadPicture(const Texture& texture);  // the whole one, to the texture that is bound
    static void Free(const Texture& texture);
    static Image Read(const Texture& texture);
    // Nothing shines through this part of a picture, in its pixels. Known once it was uploaded, in steps of 8 pixels.
    static bool IsOpaque(const Texture& picture, const Rect& part);
    // Directs drawing to the target, or to the window.
    static void BindTarget(const Texture* target, bool needsMask);
    // A window that forgets its picture when it is shown: from now on "the window" is a copy that stays.
    static void KeepWindow(int width, int height);
    static void ShowKeptWindow();

    // What a material's shader and keywords ask for, compiled at the first use.
    struct Program {
        GLuint Name = 0;
        GLint View = -1, PictureSize = -1;
        bool Multiplies = false;
    };
    // Makes the material's program current with its values; other textures go to the units from 1 on.
    static const Program& Use(const Material& material, bool asMaskShape);
    // Another number whenever a command would look different with the same triangles.
    static uint64_t LookOf(const DrawList::Command& command);
    static void DropPrograms();
    // Once it has had nothing to do for a while, the compiler gives its own memory back.
    static void RestCompiler();

private:
    static void Drop(const Texture& texture);
    static uint32_t& Life();  // counts the devices there were; 0: there is none
};

}  // namespace Engine
