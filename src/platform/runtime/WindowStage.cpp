#include "runtime/WindowStage.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <climits>

#include "runtime/Capabilities.h"
#include "runtime/InputEvents.h"

namespace poker {

namespace {

Key keyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::BACK;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::ENTER;
        case SDLK_TAB: return Key::TAB;
        case SDLK_BACKSPACE: return Key::BACKSPACE;
        case SDLK_DELETE: return Key::DELETE;
        case SDLK_LEFT: return Key::LEFT;
        case SDLK_RIGHT: return Key::RIGHT;
        case SDLK_UP: return Key::UP;
        case SDLK_DOWN: return Key::DOWN;
        case SDLK_HOME: return Key::HOME;
        case SDLK_END: return Key::END;
        case SDLK_SPACE: return Key::SPACE;
        case SDLK_F12: return Key::F12;
        case SDLK_a: return Key::A;
        case SDLK_b: return Key::B;
        case SDLK_c: return Key::C;
        case SDLK_v: return Key::V;
        case SDLK_x: return Key::X;
        case SDLK_z: return Key::Z;
        default: return Key::OTHER;
    }
}

// This size, or one of the same shape that there is room for.
SDL_Point fitted(SDL_Point size, int width, int height) {
    const double scale =
        std::min({1.0, static_cast<double>(width) / size.x, static_cast<double>(height) / size.y});
    return {static_cast<int>(size.x * scale), static_cast<int>(size.y * scale)};
}

// What of the screen is free for windows.
SDL_Rect roomFor(int display) {
    SDL_Rect room{};
    return SDL_GetDisplayUsableBounds(display, &room) == 0 ? room : SDL_Rect{0, 0, INT_MAX, INT_MAX};
}

// Its borders are known only once the window is there.
void fitWithBorders(SDL_Window* window, SDL_Point size) {
    int top = 0;
    int left = 0;
    int bottom = 0;
    int right = 0;
    SDL_PumpEvents(); // brings them
    if (SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) != 0 || top == 0) return;
    const SDL_Rect room = roomFor(SDL_GetWindowDisplayIndex(window));
    const int width = room.w - left - right;
    const int height = room.h - top - bottom;
    const SDL_Point fitting = fitted(size, width, height);
    SDL_SetWindowSize(window, fitting.x, fitting.y);
    SDL_SetWindowPosition(window, room.x + left + (width - fitting.x) / 2,
                          room.y + top + (height - fitting.y) / 2);
}

} // namespace

WindowStage::WindowStage(const std::string& title, int width, int height, bool isFullScreen) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw Error("There is no display to open a window on (" + std::string(SDL_GetError()) + ").");
    }
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // the desktop keeps its effects
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (isFullScreen ? static_cast<Uint32>(SDL_WINDOW_FULLSCREEN_DESKTOP) : 0);
    const SDL_Rect room = roomFor(0);
    const SDL_Point size = fitted({width, height}, room.w, room.h);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               flags);
    if (!window_) {
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw Error("The window does not open (" + reason + ").");
    }
    if (!isFullScreen) fitWithBorders(window_, size);
    readSize();
    frames_ = make<Timer>(1000.0 / 60);
    frames_->ticked.add(bind(this, &WindowStage::onFrame));
    frames_->start();
}

WindowStage::~WindowStage() {
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool WindowStage::hasDisplay() {
    const bool isAskedFor = SDL_GetHint(SDL_HINT_VIDEODRIVER) != nullptr;
    return isAskedFor || SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") != 0;
}

unsigned long WindowStage::x11Window() const {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    const bool isKnown = SDL_GetWindowWMInfo(window_, &info) == SDL_TRUE;
    return isKnown && info.subsystem == SDL_SYSWM_X11 ? info.info.x11.window : 0;
}

void WindowStage::setIcon(int width, int height, std::vector<std::uint8_t> pixels) {
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        const int alpha = pixels[i | 3];
        if (i % 4 != 3 && alpha > 0) pixels[i] = static_cast<std::uint8_t>(pixels[i] * 255 / alpha);
    }
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, 4 * width,
                                                           SDL_PIXELFORMAT_RGBA32);
    if (!icon) return; // the desktop shows its own
    SDL_SetWindowIcon(window_, icon);
    SDL_FreeSurface(icon);
}

void WindowStage::setTextInput(bool isOn) {
    isOn ? SDL_StartTextInput() : SDL_StopTextInput();
}

std::string WindowStage::clipboard() const {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void WindowStage::setClipboard(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

void WindowStage::readSize() {
    int width = 0;
    int height = 0;
    SDL_GetWindowSizeInPixels(window_, &width, &height);
    width_ = width;
    height_ = height;
    SDL_DisplayMode screen{};
    SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window_), &screen);
    fullScreenWidth_ = screen.w;
    fullScreenHeight_ = screen.h;
    Capabilities& capabilities = Capabilities::current();
    capabilities.screenResolutionX = screen.w;
    capabilities.screenResolutionY = screen.h;
}

void WindowStage::onWindowEvent(int event) {
    switch (event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            readSize();
            raise(StageEvent::RESIZE);
            break;
        case SDL_WINDOWEVENT_EXPOSED: raise(StageEvent::EXPOSE); break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            isVisible_ = false;
            raise(StageEvent::DEACTIVATE);
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            isVisible_ = true;
            raise(StageEvent::ACTIVATE);
            break;
        default: break;
    }
}

void WindowStage::onInput(const SDL_Event& event) {
    // The window counts in points, the stage in pixels.
    int points = 1;
    SDL_GetWindowSize(window_, &points, nullptr);
    const double scale = width_ / std::max(1, points);
    const auto pointer = [&](PointerEvent::Kind kind, int id, double x, double y, double wheel = 0) {
        raise(PointerEvent::POINTER, kind, id, x, y, wheel);
    };
    const auto mouse = [&](PointerEvent::Kind kind, int x, int y) {
        constexpr int SECOND_FINGER = 1001; // after all real ones
        pointer(kind, 0, x * scale, y * scale);
        if (hasSecondFinger_) pointer(kind, SECOND_FINGER, width_ - x * scale, y * scale);
    };
    switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                mouse(PointerEvent::Kind::MOVE, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
                const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
                if (isDown) {
                    const int keys = SDL_GetModState();
                    hasSecondFinger_ = isSecondFingerSimulated && (keys & KMOD_CTRL) && (keys & KMOD_SHIFT);
                }
                mouse(isDown ? PointerEvent::Kind::PRESS : PointerEvent::Kind::RELEASE, event.button.x,
                      event.button.y);
                if (!isDown) hasSecondFinger_ = false;
            }
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0;
            int y = 0;
            SDL_GetMouseState(&x, &y);
            pointer(PointerEvent::Kind::WHEEL, 0, x * scale, y * scale, event.wheel.preciseY);
            break;
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const auto kind = event.type == SDL_FINGERDOWN     ? PointerEvent::Kind::PRESS
                              : event.type == SDL_FINGERMOTION ? PointerEvent::Kind::MOVE
                                                               : PointerEvent::Kind::RELEASE;
            pointer(kind, 1 + static_cast<int>(event.tfinger.fingerId % 1000), event.tfinger.x * width_,
                    event.tfinger.y * height_);
            break;
        }
        case SDL_KEYDOWN:
            raise(KeyEvent::KEY_DOWN, keyOf(event.key.keysym.sym), (event.key.keysym.mod & KMOD_CTRL) != 0,
                  (event.key.keysym.mod & KMOD_SHIFT) != 0);
            break;
        case SDL_TEXTINPUT: raise(TextEvent::TEXT, std::string(event.text.text)); break;
        default: break;
    }
}

void WindowStage::onFrame() {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        Loop::current().guard([&] {
            if (event.type == SDL_QUIT) {
                raise(StageEvent::CLOSE);
            } else if (event.type == SDL_WINDOWEVENT) {
                onWindowEvent(event.window.event);
            } else {
                onInput(event);
            }
        });
    }
    raise(StageEvent::ENTER_FRAME);
}

} // namespace poker
