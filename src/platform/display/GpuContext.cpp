#include "display/GpuContext.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <string_view>

#include "kernel/Error.h"

namespace poker {

namespace {
int contexts = 0;

// How most windows of X11 come to the GPU. Other desktops needn't have it.
struct Glx {
    void* (*display)();
    unsigned long (*surface)();
    const char* (*extensions)(void* display, int screen);
    void (*query)(void* display, unsigned long surface, int what, unsigned* value);

    bool load() { // anew for each context: the library may have been gone in between
        const auto find = [](auto& function, const char* name) {
            function =
                reinterpret_cast<std::remove_reference_t<decltype(function)>>(SDL_GL_GetProcAddress(name));
            return function != nullptr;
        };
        return find(display, "glXGetCurrentDisplay") && find(surface, "glXGetCurrentDrawable") &&
               find(extensions, "glXQueryExtensionsString") && find(query, "glXQueryDrawable") && display();
    }
} glx;
} // namespace

GpuContext::GpuContext(SDL_Window* window) : window_(window) {
    create();
}

GpuContext::~GpuContext() {
    ++contexts;
    SDL_GL_DeleteContext(context_);
}

void GpuContext::create() {
    // Not every driver can tell of a loss.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
    context_ = SDL_GL_CreateContext(window_);
    if (!context_) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
        context_ = SDL_GL_CreateContext(window_);
    }
    if (!context_) throw Error("The GPU can't be used (" + std::string(SDL_GetError()) + ").");
    ++contexts;
    SDL_GL_SetSwapInterval(1);
    if (SDL_GL_ExtensionSupported("GL_KHR_robustness"))
        status_ = reinterpret_cast<unsigned (*)()>(SDL_GL_GetProcAddress("glGetGraphicsResetStatusKHR"));
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    isSoftware_ = std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "SwiftShader"},
                                      [&](const char* name) { return renderer.find(name) != renderer.npos; });

    keptFrame_ = KeptFrame::UNKNOWN;
    if (const EGLDisplay display = eglGetCurrentDisplay()) {
        if (std::strstr(eglQueryString(display, EGL_EXTENSIONS), "EGL_EXT_buffer_age"))
            keptFrame_ = KeptFrame::EGL_TELLS;
    } else if (glx.load()) {
        if (std::strstr(glx.extensions(glx.display(), 0), "GLX_EXT_buffer_age")) {
            keptFrame_ = KeptFrame::GLX_TELLS;
        } else if (isSoftware_) {
            keptFrame_ = KeptFrame::LAST; // one buffer, which is copied to the window
        }
    }
}

int GpuContext::age() const {
    constexpr int GLX_BACK_BUFFER_AGE = 0x20F4;
    unsigned age = 0;
    EGLint eglAge = 0;
    switch (keptFrame_) {
        case KeptFrame::EGL_TELLS:
            eglQuerySurface(eglGetCurrentDisplay(), eglGetCurrentSurface(EGL_DRAW), EGL_BUFFER_AGE_EXT,
                            &eglAge);
            return eglAge;
        case KeptFrame::GLX_TELLS:
            glx.query(glx.display(), glx.surface(), GLX_BACK_BUFFER_AGE, &age);
            return static_cast<int>(age);
        case KeptFrame::LAST: return 1;
        default: return 0;
    }
}

void GpuContext::present() {
    SDL_GL_SwapWindow(window_);
}

bool GpuContext::isLost() const {
    return !context_ || (status_ && status_() != 0); // none: it could not be renewed
}

void GpuContext::renew() {
    SDL_GL_DeleteContext(context_);
    create();
}

int GpuContext::number() noexcept {
    return contexts;
}

HiddenGpu::HiddenGpu() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw Error("No GPU without a screen: " + std::string(SDL_GetError()));
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window_ = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    if (!window_) throw Error("No GPU without a screen: " + std::string(SDL_GetError()));
    context_ = new GpuContext(window_);
}

HiddenGpu::~HiddenGpu() {
    delete context_;
    // The video system stays: drivers don't like to be loaded twice.
    SDL_DestroyWindow(window_);
}

} // namespace poker
