#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Time.h"

namespace engine {

struct ApplicationOptions {
  // No display, sound or input: widgets, drawing and sound exist and do nothing.
  bool IsHeadless = true;
  // Folders that content is read from; earlier ones lie over later ones.
  std::vector<std::string> ContentFolders;
  // Where this process keeps its files; empty: a folder of its own that goes with the application.
  std::string PersistentFolder;
  std::vector<std::string> Arguments;
  std::string Version = "1.0";  // The program's version as players read it.
  int WindowWidth = 1280;
  int WindowHeight = 720;
};

// The phases of a frame, always in this order. What the application does itself in a phase comes
// first, then the steps that were added to it.
enum class Phase {
  Arrivals,   // posted calls; pointer events, finished loads, downloads, worker results
  FixedStep,  // fixed hooks; repeated with Triggers and the waiting routines for each 0.02 s
  Triggers,
  Update,      // start hooks, update hooks, routines
  Animation,   // animators, tweens, timelines
  LateUpdate,  // late update hooks
  Layout,
  Draw,
  EndOfFrame,  // waiting routines; after the steps, what was marked as destroyed ends
  Count
};

// One running program: clock, objects, routines, content and everything else that has state.
// Several can live in one process (a test's server and clients); each is current while it steps.
class Application {
 public:
  explicit Application(ApplicationOptions options = {});
  ~Application();
  Application(const Application&) = delete;

  // The application that is running now on this thread.
  static Application& Current() { return *s_Current; }
  static bool HasCurrent() { return s_Current != nullptr; }

  void Step(double seconds);
  // Steps by the real clock until somebody quits; returns the exit code.
  int Run();
  void Quit(int exitCode = 0);
  bool IsQuitting() const { return m_IsQuitting; }
  int ExitCode() const { return m_ExitCode; }

  const ApplicationOptions& Options() const { return m_Options; }
  bool IsHeadless() const { return m_Options.IsHeadless; }
  const std::string& PersistentFolder() const { return m_Options.PersistentFolder; }
  // -1: as fast as the display allows; on a server, as often as this says.
  void SetTargetFrameRate(int framesPerSecond) { m_TargetFrameRate = framesPerSecond; }
  int TargetFrameRate() const { return m_TargetFrameRate; }
  void SetFocus(bool hasFocus);
  void SetPaused(bool isPaused);

  // Runs work in a phase of every frame, in order of adding. Parts of the engine hook themselves in
  // here when they are first used.
  void AddStep(Phase phase, std::function<void()> step);
  // Any thread: runs the call on the main thread at the next frame's Arrivals.
  void Post(std::function<void()> call);

  // Makes an application current for a while, between steps.
  class Scope {
   public:
    explicit Scope(Application& application) : m_Previous(s_Current) { s_Current = &application; }
    ~Scope() { s_Current = m_Previous; }
    Scope(const Scope&) = delete;

   private:
    Application* m_Previous;
  };

 private:
  template <class T>
  friend T& Local();
  friend class Time;

  struct LocalSlot {
    void* Value = nullptr;
    void (*Delete)(void*) = nullptr;
  };
  static constexpr std::size_t MaxLocals = 4096;
  void* KeepLocal(std::size_t index, void* value, void (*destroy)(void*));
  static std::size_t NextLocalIndex();
  void RunPosted();
  void TellQuit();
  void RunFixedSteps();
  void RunSteps(Phase phase);

  static constinit thread_local Application* s_Current;

  ApplicationOptions m_Options;
  Time m_Time;
  std::unique_ptr<LocalSlot[]> m_Locals;
  std::vector<std::size_t> m_LocalOrder;
  std::vector<std::function<void()>> m_Steps[std::size_t(Phase::Count)];
  struct Inbox;
  std::unique_ptr<Inbox> m_Inbox;
  bool m_OwnsPersistentFolder = false;
  bool m_IsQuitting = false;
  bool m_HasToldQuit = false;
  int m_ExitCode = 0;
  int m_TargetFrameRate = -1;
};

// The current application's one T, made at first use and deleted with the application, the last
// made first. This is where state lives that elsewhere would be static.
template <class T>
T& Local() {
  static const std::size_t index = Application::NextLocalIndex();
  Application& application = Application::Current();
  if (void* value = application.m_Locals[index].Value) return *static_cast<T*>(value);
  return *static_cast<T*>(
      application.KeepLocal(index, new T(), [](void* value) { delete static_cast<T*>(value); }));
}

}  // namespace engine
