/*
 * Opens an SDL window with an OpenGL ES 3 context and turns SDL's events into calls to the
 * application and WindowInput. The constructor opens it and adds a step that empties the event
 * queue, unless the program is headless. In a headless one m_Surface stays null, and the public
 * methods that need it check for that. SDL counts window sizes in points, while ReadSize fills
 * m_Width and m_Height with pixels.
 */
#include "engine/device/Window.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <stdexcept>
#include <string_view>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/device/WindowInput.h"

namespace engine {
namespace {

constexpr int TitleBar = 48;  // more than desktops add to a window

}  // namespace

struct Window::Surface {
  SDL_Window* Handle = nullptr;
  SDL_GLContext Context = nullptr;
  WindowInput Input;

  ~Surface() {
    // The context belongs to the window and goes first; the video system goes last.
    if (Context) SDL_GL_DeleteContext(Context);
    if (Handle) SDL_DestroyWindow(Handle);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
};

Window& Window::Current() {
  return Local<Window>();
}

Window::Window() {
  const ApplicationOptions& options = Application::Current().Options();
  m_Width = options.WindowWidth;
  m_Height = options.WindowHeight;
  if (options.IsHeadless) return;
  Open();
  Application::Current().AddStep(Phase::Arrivals, [this] { HandleEvents(); });
}

// Defined here, where Surface is complete, because unique_ptr needs that to delete it.
Window::~Window() = default;

void Window::Open() {
  const auto fail = [](const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
  };
#ifdef __GLIBC__
  // Software OpenGL allocates and frees large blocks in every frame. With the default settings, the
  // allocator returns them to the system each time, and a complex frame takes a third longer.
  mallopt(M_MMAP_THRESHOLD, 16 << 20);
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
  // Otherwise SDL would also report touches as mouse events, and WindowInput would feed them
  // twice.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
  // Lets the back button of Android arrive as a key, which WindowInput turns into Key::Back.
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
  // Keeps the usual handling of signals.
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no display");
  // Made right after SDL_InitSubSystem, so that its destructor undoes that even if a later step
  // throws.
  m_Surface = std::make_unique<Surface>();
  const bool hasDisplay = std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
  if (!hasDisplay && SDL_getenv("SDL_VIDEODRIVER") == nullptr) {
    LogWarning("there is no display, so nobody can see the game");
  }
  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  SDL_Rect room;
  // A 1920x1080 window on a desktop with 1920x1040 of usable room is too high (1040 < 1080 + 48),
  // so it opens maximised, with 1920x1040 as its size until then.
  if (hasDisplay && SDL_GetDisplayUsableBounds(0, &room) == 0 &&
      (room.w < m_Width || room.h < m_Height + TitleBar)) {
    m_Width = std::min(m_Width, room.w);
    m_Height = std::min(m_Height, room.h);
    flags |= SDL_WINDOW_MAXIMIZED;  // the desktop knows how large its title bar is
  }
  // SDL uses these attributes when it creates the window and the context, so they must be set
  // before both.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (const SDL_GLattr color : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
    SDL_GL_SetAttribute(color, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  m_Surface->Handle = SDL_CreateWindow("Royale", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       m_Width, m_Height, flags);
  if (!m_Surface->Handle) fail("cannot open a window");
  m_Surface->Context = SDL_GL_CreateContext(m_Surface->Handle);
  if (!m_Surface->Context) fail("cannot draw with OpenGL ES 3");
  SetVerticalSync(m_VerticalSync);
  ReadSize();
}

void Window::ReadSize() {
  SDL_GL_GetDrawableSize(m_Surface->Handle, &m_Width, &m_Height);
}

void Window::SetSize(int width, int height) {
  m_Width = width;
  m_Height = height;
  if (!m_Surface) return;
  SDL_SetWindowSize(m_Surface->Handle, width, height);
  ReadSize();
}

bool Window::IsHidden() const {
  return m_Surface &&
         SDL_GetWindowFlags(m_Surface->Handle) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
}

float Window::PixelsPerMillimetre() const {
  constexpr float MillimetresPerInch = 25.4F;
  float dots = 0;
  if (m_Surface) {
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(m_Surface->Handle), &dots, nullptr, nullptr);
  }
  // With the usual 96 dots per inch this gives 96 / 25.4, about 3.8 pixels.
  return (dots > 0 ? dots : UsualDotsPerInch) / MillimetresPerInch;
}

void Window::SetVerticalSync(int count) {
  m_VerticalSync = count;
  // The swap interval belongs to the current context, so this window's context is selected first.
  if (BeginDrawing()) SDL_GL_SetSwapInterval(count);
}

void Window::SetSleepTimeout(int seconds) {
  if (!m_Surface) return;
  // The system counts the seconds itself; it can only be told whether to.
  if (seconds == -1) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

bool Window::BeginDrawing() {
  if (!m_Surface) return false;
  if (SDL_GL_GetCurrentContext() != m_Surface->Context) {
    SDL_GL_MakeCurrent(m_Surface->Handle, m_Surface->Context);
  }
  return true;
}

void Window::Present() {
  if (m_Surface) SDL_GL_SwapWindow(m_Surface->Handle);
}

void Window::SetTyping(bool isTyping, const Rect& place) {
  if (!m_Surface) return;
  if (!isTyping) return SDL_StopTextInput();
  int width = 0;
  SDL_GetWindowSize(m_Surface->Handle, &width, nullptr);
  // A window 800 points wide with 1600 pixels gives 0.5.
  const float points = float(width) / float(m_Width);  // a pixel
  // Rect counts y from the bottom, SDL from the top. With m_Height 1200, an upper edge at 160 and
  // 0.5 points per pixel, SDL's y is (1200 - 160) * 0.5 = 520.
  const SDL_Rect area{int(place.x * points), int((float(m_Height) - place.Max().y) * points),
                      int(place.width * points), int(place.height * points)};
  SDL_SetTextInputRect(&area);
  SDL_StartTextInput();
}

// Needs no check of m_Surface, because the step that calls it is added only after Open has
// succeeded.
void Window::HandleEvents() {
  Application& application = Application::Current();
  int width = 0, height = 0;
  SDL_GetWindowSize(m_Surface->Handle, &width, &height);
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT:
        application.Quit();
        break;
      case SDL_APP_WILLENTERBACKGROUND:
        application.SetPaused(true);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        application.SetPaused(false);
        break;
      case SDL_WINDOWEVENT:
        // Keeps the pixel size right when the player or the desktop resizes the window.
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) ReadSize();
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) application.SetFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) application.SetFocus(false);
        break;
      default:
        // Mouse positions come in points, so both sizes are passed for the conversion.
        m_Surface->Input.Take(event, {float(width), float(height)}, Size());
    }
  }
}

}  // namespace engine
