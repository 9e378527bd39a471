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
  // Without display, sound and input. Widgets, renderers and sounds exist but do nothing.
  bool IsHeadless = true;
  // The folders from which content is loaded. Earlier ones take precedence.
  std::vector<std::string> ContentFolders;
  // Where this process stores its files. If empty, it uses a temporary folder, which is deleted
  // with the application.
  std::string PersistentFolder;
  std::vector<std::string> Arguments;
  std::string Version = "1.0";  // as shown to players
  int WindowWidth = 1280;
  int WindowHeight = 720;
};

// The phases of a frame, in this order. In each phase the application does its own work first, and
// then runs the steps added with AddStep.
enum class Phase {
  Arrivals,   // posted calls, pointer events, finished loads, downloads and worker tasks
  FixedStep,  // fixed-update hooks; repeated, with Triggers and waiting routines, for each 0.02 s
  Triggers,
  Update,      // start hooks, update hooks, routines
  Animation,   // animators, tweens, timelines
  LateUpdate,  // late update hooks
  Layout,
  Draw,
  EndOfFrame,  // waiting routines, then all steps; finally destroyed objects are removed
  Count
};

// One running program with all its state: clock, objects, routines, content. Several can exist in
// one process, such as a server and clients in a test. Each one is the current application while it
// runs a frame.
class Application {
 public:
  explicit Application(ApplicationOptions options = {});
  ~Application();
  Application(const Application&) = delete;

  // The application that is current on this thread.
  static Application& Current() { return *s_Current; }
  static bool HasCurrent() { return s_Current != nullptr; }

  void Step(double seconds);
  // Runs frames in real time until Quit is called. Returns the exit code.
  int Run();
  void Quit(int exitCode = 0);
  bool IsQuitting() const { return m_IsQuitting; }
  int ExitCode() const { return m_ExitCode; }

  const ApplicationOptions& Options() const { return m_Options; }
  bool IsHeadless() const { return m_Options.IsHeadless; }
  const std::string& PersistentFolder() const { return m_Options.PersistentFolder; }
  // -1 means as fast as the display allows. A server has no display and always needs a value.
  void SetTargetFrameRate(int framesPerSecond) { m_TargetFrameRate = framesPerSecond; }
  int TargetFrameRate() const { return m_TargetFrameRate; }
  void SetFocus(bool hasFocus);
  void SetPaused(bool isPaused);

  // Runs a function in one phase of every frame, in the order in which they were added. Parts of
  // the engine add theirs when they are first used.
  void AddStep(Phase phase, std::function<void()> step);
  // May be called on any thread. The function runs on the main thread in the next Arrivals phase.
  void Post(std::function<void()> call);

  // Makes an application the current one for a while, outside of its frames.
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

// The only T of the current application. It is created on first use and deleted with the
// application, in reverse order of creation. Use it instead of static variables.
template <class T>
T& Local() {
  static const std::size_t index = Application::NextLocalIndex();
  Application& application = Application::Current();
  if (void* value = application.m_Locals[index].Value) return *static_cast<T*>(value);
  return *static_cast<T*>(
      application.KeepLocal(index, new T(), [](void* value) { delete static_cast<T*>(value); }));
}

}  // namespace engine
