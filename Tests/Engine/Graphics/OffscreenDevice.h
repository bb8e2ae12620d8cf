// A device that draws without a window, on Mesa's software renderer. Make one in a test that looks at pixels.
#pragma once

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include <cstdlib>
#include <fstream>
#include <stdexcept>

#include "Engine/Graphics/DrawList.h"

namespace Engine {

class OffscreenDevice {
public:
    OffscreenDevice(int width, int height) {
        setenv("LP_NUM_THREADS", "0", 0);  // see Application.cpp
        _display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (!eglInitialize(_display, nullptr, nullptr)) throw std::runtime_error("EGL does not start");
        eglBindAPI(EGL_OPENGL_ES_API);
        const EGLint wanted[] = {EGL_SURFACE_TYPE,
                                 EGL_PBUFFER_BIT,
                                 EGL_RENDERABLE_TYPE,
                                 EGL_OPENGL_ES3_BIT,
                                 EGL_RED_SIZE,
                                 8,
                                 EGL_ALPHA_SIZE,
                                 8,
                                 EGL_STENCIL_SIZE,
                                 8,
                                 EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        eglChooseConfig(_display, wanted, &config, 1, &count);
        const EGLint size[] = {EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE};
        _surface = eglCreatePbufferSurface(_display, config, size);
        const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
        _context = eglCreateContext(_display, config, EGL_NO_CONTEXT, version);
        if (!count || !eglMakeCurrent(_display, _surface, _surface, _context))
            throw std::runtime_error("no OpenGL ES 3 without a window");
        _before = Renderer::WindowSize();
        Renderer::SetWindowSize(width, height);
        Renderer::BeginFrame();
        Renderer::Clear(White);
    }
    ~OffscreenDevice() {
        Renderer::SetWindowSize(static_cast<int>(_before.X), static_cast<int>(_before.Y));
        Renderer::LoseDevice();
        eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(_display, _context);
        eglDestroySurface(_display, _surface);
    }
    OffscreenDevice(const OffscreenDevice&) = delete;
    OffscreenDevice& operator=(const OffscreenDevice&) = delete;

    // For looking at: writes the picture when the environment names a folder in SAVE_PICTURES.
    static void Save(const Image& image, const std::string& name) {
        if (const char* folder = std::getenv("SAVE_PICTURES"))
            std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary) << image.EncodePng();
    }

private:
    EGLDisplay _display;
    EGLSurface _surface;
    EGLContext _context;
    Vec2 _before;  // the size of the window that others go by
};

}  // namespace Engine
