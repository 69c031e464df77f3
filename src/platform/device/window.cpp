/*
 * Runs the desktop window through SDL. Open makes the window and its OpenGL ES context and sets
 * Ask as the source of Input; Ask then empties SDL's event queue and passes on keys, text,
 * pointers and changes of the window. NextFrame holds the loop to the frame rate, and Show copies
 * the finished picture into the window. They share g_window, which is null while nothing is open.
 * Places change between the window's points and the picture's pixels in ToPixels and ToPoints.
 */
#include "platform/device/window.h"

#include <SDL.h>

#include <thread>

#include "platform/device/input.h"
#include "platform/device/sound.h"
#include "platform/draw/graphics.h"
#include "platform/objects/loop.h"
#include "platform/widgets/input_field.h"
#include "platform/world/camera.h"

namespace {

SDL_Window* g_window = nullptr;
SDL_GLContext g_context = nullptr;
int32_t g_frameRate = 30;
SDL_FingerID g_fingers[Input::kFingers];  // finger 0 is the mouse's until a screen is touched
// Whether the entry of g_fingers with the same index belongs to a finger that is down now.
bool g_isUsed[Input::kFingers];

// The interface needs a screen at least as wide as 16:9; a narrower window shows the picture in its middle.
void FitScreen() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(g_window, &width, &height);
    // A window of 1600 by 1000 pixels gets a picture of 1600 by 900; one of 2000 by 900 is filled,
    // as 1125 is more than it has. A size of zero leaves the screen as it was.
    if (width > 0 && height > 0) Screen::SetSize(width, std::min(height, width * 9 / 16));
}

int DrawableHeight() {
    int height = 0;
    SDL_GL_GetDrawableSize(g_window, nullptr, &height);
    return height;
}
float PointsToPixels() {
    int width = 1;
    // The window's size is in points, of which a dense display has fewer than pixels; the quotient
    // is 2 where 800 points cover 1600 pixels.
    SDL_GetWindowSize(g_window, &width, nullptr);
    return static_cast<float>(Screen::Width()) / static_cast<float>(std::max(width, 1));
}

// From the window's points, y down, to the picture's pixels, y up; and back.
Vector2 ToPixels(float x, float y) {
    // The rim is the bar above and below the picture. With 1600 by 1000 pixels, a picture 900 high
    // and a scale of 2, the point at y = 25 becomes 1000 - 50 - 50 = 900, the picture's upper
    // edge.
    const float scale = PointsToPixels(), rim = static_cast<float>(DrawableHeight() - Screen::Height()) / 2;
    return {x * scale, static_cast<float>(DrawableHeight()) - y * scale - rim};
}
SDL_Point ToPoints(float x, float y) {
    const float scale = PointsToPixels(), rim = static_cast<float>(DrawableHeight() - Screen::Height()) / 2;
    return {static_cast<int>(x / scale), static_cast<int>((static_cast<float>(DrawableHeight()) - rim - y) / scale)};
}

Key ToKey(SDL_Keycode code) {
    // Counts on from the first key of a row, so SDLK_c becomes Key::A + 2. This needs letters,
    // digits and function keys to stand in Key without gaps and in SDL's order.
    const auto from = [&](SDL_Keycode first, Key key) {
        return static_cast<Key>(static_cast<int>(key) + code - first);
    };
    if (code >= SDLK_a && code <= SDLK_z) return from(SDLK_a, Key::A);
    if (code >= SDLK_0 && code <= SDLK_9) return from(SDLK_0, Key::Digit0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return from(SDLK_F1, Key::F1);
    switch (code) {
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_SPACE: return Key::Space;
        case SDLK_RETURN: return Key::Return;
        case SDLK_KP_ENTER: return Key::KeypadEnter;
        case SDLK_ESCAPE: return Key::Escape;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return Key::Control;
        default: return Key::None;
    }
}

// The place of a finger among the ten; -1 when there are too many.
int32_t FingerOf(SDL_FingerID id, bool isNew) {
    for (int32_t i = 0; i < Input::kFingers; ++i) {
        if (g_isUsed[i] && g_fingers[i] == id) return i;
    }
    // Only a finger just put down may take a free place. One that found none stays unknown while
    // it moves and lifts, and its events are dropped.
    for (int32_t i = 0; isNew && i < Input::kFingers; ++i) {
        if (g_isUsed[i]) continue;
        g_isUsed[i] = true;
        g_fingers[i] = id;
        return i;
    }
    return -1;
}

void OnFinger(const SDL_TouchFingerEvent& event) {
    const int32_t finger = FingerOf(event.fingerId, event.type == SDL_FINGERDOWN);
    if (finger < 0) return;
    int width = 1, height = 1;  // fingers come as shares of the window
    SDL_GetWindowSize(g_window, &width, &height);
    const Vector2 place = ToPixels(event.x * static_cast<float>(width), event.y * static_cast<float>(height));
    Input::Put(finger, place, event.type != SDL_FINGERUP);
    // Given back after Put, so that the release is still reported under the finger's own number.
    if (event.type == SDL_FINGERUP) g_isUsed[finger] = false;
}

void OnWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: FitScreen(); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: Loop::Get().Focus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::Release();
            Loop::Get().Focus(false);
            break;
        case SDL_WINDOWEVENT_MINIMIZED: Loop::Get().Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED: Loop::Get().Pause(false); break;
        default: break;
    }
}

// Opens the keyboard and the input method for a selected field, and shows the latter's choices below it.
void FollowTyping() {
    const InputField* field = InputField::Selected();
    // Calls SDL only when its state and the selection differ, not in each frame.
    if ((SDL_IsTextInputActive() == SDL_TRUE) != (field != nullptr)) field ? SDL_StartTextInput() : SDL_StopTextInput();
    if (!field) return;
    // Where several cameras see the field, the last one drawn decides, since each call replaces
    // the area before it.
    for (const Camera* camera : Camera::InDrawingOrder()) {
        if (!camera->Sees(field->Object().Layer())) continue;
        const Vector3 place = camera->WorldToScreen(field->Object().Position());
        const SDL_Point corner = ToPoints(place.x, place.y);
        const SDL_Rect area{corner.x, corner.y, 1, 20};
        SDL_SetTextInputRect(&area);
    }
}

void OnKey(const SDL_KeyboardEvent& event) {
    const bool isDown = event.type == SDL_KEYDOWN;
    Input::Press(ToKey(event.keysym.sym), isDown);
    // Control with V pastes. The key itself has been reported above all the same.
    if (!isDown || event.keysym.sym != SDLK_v || !(event.keysym.mod & KMOD_CTRL)) return;
    char* copied = SDL_GetClipboardText();
    if (copied) Input::Type(copied);
    // SDL hands over a copy of the text, which has to be given back through SDL_free.
    SDL_free(copied);
}

void Ask() {
    // Comes before the events, so that text input is already on or off as the selection demands
    // when they are read.
    FollowTyping();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        const auto place = [](int x, int y) { return ToPixels(static_cast<float>(x), static_cast<float>(y)); };
        switch (event.type) {
            case SDL_QUIT: Loop::Get().Quit(); break;
            case SDL_WINDOWEVENT: OnWindow(event.window); break;
            case SDL_MOUSEMOTION:
                // With the left button held the mouse is finger 0 dragging; without it, it merely
                // hovers.
                if (event.motion.state & SDL_BUTTON_LMASK)
                    Input::Put(0, place(event.motion.x, event.motion.y), true);
                else
                    Input::Hover(place(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT) break;
                Input::Put(0, place(event.button.x, event.button.y), event.type == SDL_MOUSEBUTTONDOWN);
                break;
            case SDL_MOUSEWHEEL: Input::Wheel(event.wheel.preciseY); break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP: OnFinger(event.tfinger); break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: OnKey(event.key); break;
            case SDL_TEXTINPUT: Input::Type(event.text.text); break;
            case SDL_TEXTEDITING: Input::Compose(event.edit.text); break;
            default: break;
        }
    }
}

}  // namespace

bool Window::Open(const std::string& title, int32_t width, int32_t height) {
    // A second call keeps the window that is there and ignores the new title and size.
    if (g_window) return true;
    const auto fail = [&](const char* what) {
        // Logged before Close, whose calls to SDL could replace the error text. Close copes with a
        // window or context that has not been made yet.
        PlatformLog(LogKind::Warning, Format("no window: {0}: {1}", what, SDL_GetError()));
        Close();
        return false;
    };
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    // Otherwise SDL would report a touch a second time as a mouse event, and it would reach Input
    // both from OnFinger and as finger 0.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    // Leaves the interrupt and terminate signals to the process; SDL would turn them into
    // SDL_QUIT.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return fail("no display");
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // These drivers start without any display, so success above proves nothing. The error is set
    // by hand to give the log line a reason.
    if (driver == "offscreen" || driver == "dummy") {
        SDL_SetError("nobody would see it");
        return fail("no display");
    }
    // SDL reads these attributes when it makes the window and the context, so they have to be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    g_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!g_window) return fail("it can't be made");
    g_context = SDL_GL_CreateContext(g_window);
    if (!g_context) return fail("OpenGL ES 3 is missing");
    SDL_GL_SetSwapInterval(0);  // NextFrame paces
    SDL_DisableScreenSaver();
    // SDL may begin with text input switched on; from here on FollowTyping starts it when a field
    // is selected.
    SDL_StopTextInput();
    Graphics::Adopt();
    FitScreen();
    Input::SetSource(Ask);
    // The answer is not looked at: a window without sound is still a window.
    Sound::OpenDevice();
    return true;
}

void Window::Close() {
    // Taken away first, so that Ask is no longer the source once the window is gone. The context
    // then goes before the window it was made for.
    Input::SetSource(nullptr);
    if (g_context) {
        SDL_GL_DeleteContext(g_context);
        Graphics::Leave();
    }
    if (g_window) SDL_DestroyWindow(g_window);
    g_context = nullptr;
    g_window = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::IsOpen() { return g_window != nullptr; }
// At least 1, because NextFrame divides by it.
void Window::SetFrameRate(int32_t framesPerSecond) { g_frameRate = std::clamp(framesPerSecond, 1, 240); }

float Window::NextFrame() {
    using Time = std::chrono::steady_clock;
    static Time::time_point last = Time::now();
    // At 30 frames a second the step is 33.3 ms. Waking at 35 ms keeps 33.3 as the base, so the
    // next frame is due at 66.7; waking at 50 is over 10 ms late and starts anew from there,
    // without a burst of frames to catch up.
    const auto due = last + std::chrono::nanoseconds(1'000'000'000 / g_frameRate);
    std::this_thread::sleep_until(due);
    const Time::time_point now = Time::now();
    const float passed = std::chrono::duration<float>(now - last).count();
    // A frame that came a little late doesn't delay the next ones.
    last = now - due < std::chrono::milliseconds(10) ? due : now;
    return passed;
}

void Window::Show(uint32_t frameBuffer, int32_t width, int32_t height) {
    if (!g_window || SDL_GetWindowFlags(g_window) & SDL_WINDOW_MINIMIZED) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frameBuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // In a window 1000 pixels high a picture of 900 leaves 50 below and 50 above. The clearing
    // blackens the whole window, and the picture then covers the middle.
    const int rim = (DrawableHeight() - height) / 2;
    if (rim > 0) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    // Source and target have the same size, so pixels are copied one to one. Frame buffer 0, bound
    // for drawing above, is the window's own.
    glBlitFramebuffer(0, 0, width, height, 0, rim, width, rim + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(g_window);
}
