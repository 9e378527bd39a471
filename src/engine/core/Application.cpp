#include "engine/core/Application.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <filesystem>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/core/Glide.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/ObjectWorld.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/WorkerPool.h"
#include "engine/device/Window.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/ui/Gui.h"

namespace engine {
namespace {

// After a long frame, at most this many seconds of fixed steps are made up for.
constexpr double MaxFixedDebt = 0.34;

// The least seconds that a frame lasts.
double LeastFrame(const Application& application) {
  // Nobody can see the window, and the connection needs no more.
  if (Window::Current().IsHidden()) return 0.1;
  // This keeps a loading screen from taking the whole processor when there is nothing to load.
  if (!Graphics::Current().IsShowing()) return 0.001;
  return application.TargetFrameRate() > 0 ? 1.0 / application.TargetFrameRate() : 0;
}

int64_t Milliseconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return int64_t(time.tv_sec) * 1000 + time.tv_nsec / 1000000;
}

// The date at the start of the program, counted on by a clock that also runs while the device
// sleeps. Users can change the system's date meanwhile, which must not end a countdown.
int64_t ClockMilliseconds() {
  static const int64_t startOfDevice = Milliseconds(CLOCK_REALTIME) - Milliseconds(CLOCK_BOOTTIME);
  return startOfDevice + Milliseconds(CLOCK_BOOTTIME);
}

// Frames don't count the time in which the device has slept, but the date does.
void FollowClock(Time& time, double secondsOfStep) {
  const int64_t clock = ClockMilliseconds();
  const int64_t expected = Time::UnixMilliseconds() + int64_t(secondsOfStep * 1000);
  if (std::abs(clock - expected) < 1000) return;
  time.SetStart(clock - int64_t((Time::UnscaledNow() + secondsOfStep) * 1000));
}

std::string MakeOwnFolder() {
  std::string name = (std::filesystem::temp_directory_path() / "royale-XXXXXX").string();
  if (mkdtemp(name.data()) == nullptr) throw std::runtime_error("cannot make the folder " + name);
  return name;
}

}  // namespace

constinit thread_local Application* Application::s_Current = nullptr;

// The calls from other threads for the main thread.
struct Application::Inbox {
  std::mutex Lock;
  std::vector<std::function<void()>> Calls;
};

Application::Application(ApplicationOptions options)
    : m_Options(std::move(options)),
      m_Locals(new LocalSlot[MaxLocals]),
      m_Inbox(std::make_unique<Inbox>()) {
  if (m_Options.PersistentFolder.empty()) {
    m_Options.PersistentFolder = MakeOwnFolder();
    m_OwnsPersistentFolder = true;
  } else {
    std::error_code ignored;  // Without a place for its files, the game can still be played.
    std::filesystem::create_directories(m_Options.PersistentFolder, ignored);
  }
  m_Time.SetStart(ClockMilliseconds());
  Scope scope(*this);
  Local<Log>();
  Local<RoutineRunner>();
  Local<ObjectWorld>();
  if (m_Options.IsHeadless) return;
  Local<Graphics>();
  Local<Gui>();
}

Application::~Application() {
  {
    Scope scope(*this);
    TellQuit();
    Local<ObjectWorld>().EndAll();
    Local<WorkerPool>().End();  // its tasks use the rest, such as the log
    while (!m_LocalOrder.empty()) {
      LocalSlot& slot = m_Locals[m_LocalOrder.back()];
      m_LocalOrder.pop_back();  // removed first, because its destructor may create another one
      slot.Delete(std::exchange(slot.Value, nullptr));
    }
  }
  std::error_code ignored;
  if (m_OwnsPersistentFolder) std::filesystem::remove_all(m_Options.PersistentFolder, ignored);
}

void Application::Step(double seconds) {
  Scope scope(*this);
  m_Time.m_Frame++;
  m_Time.m_UnscaledDelta = seconds;
  m_Time.m_UnscaledNow += seconds;
  m_Time.m_Delta = seconds * m_Time.m_Scale;
  m_Time.m_Now += m_Time.m_Delta;
  ObjectWorld& world = Local<ObjectWorld>();
  RoutineRunner& routines = Local<RoutineRunner>();

  routines.BeginFrame();
  RunPosted();
  RunSteps(Phase::Arrivals);
  RunFixedSteps();
  world.RunStartHooks();
  world.RunUpdateHooks();
  routines.RunFrame();
  RunSteps(Phase::Update);
  RunSteps(Phase::Animation);
  Glide& glide = Local<Glide>();
  glide.Show(float(m_Time.m_FixedDebt / Time::FixedSeconds));
  world.RunLateUpdateHooks();
  RunSteps(Phase::LateUpdate);
  RunSteps(Phase::Layout);
  RunSteps(Phase::Draw);
  glide.Hide();
  routines.RunEndOfFrame();
  RunSteps(Phase::EndOfFrame);
  world.EndDestroyed();
}

void Application::RunFixedSteps() {
  Glide& glide = Local<Glide>();
  const double delta = std::exchange(m_Time.m_Delta, Time::FixedSeconds);
  m_Time.m_FixedDebt = std::min(m_Time.m_FixedDebt + delta, MaxFixedDebt);
  while (m_Time.m_FixedDebt >= Time::FixedSeconds - 1e-9) {
    m_Time.m_FixedDebt -= Time::FixedSeconds;
    glide.BeginStep();
    Local<ObjectWorld>().RunFixedHooks();
    RunSteps(Phase::FixedStep);
    RunSteps(Phase::Triggers);
    Local<RoutineRunner>().RunFixedStep();
    glide.EndStep();
  }
  m_Time.m_Delta = delta;
}

int Application::Run() {
  using Clock = std::chrono::steady_clock;
  Scope scope(*this);
  auto last = Clock::now();
  while (!m_IsQuitting) {
    const auto now = Clock::now();
    const double seconds = std::chrono::duration<double>(now - std::exchange(last, now)).count();
    FollowClock(m_Time, seconds);
    Step(seconds);
    std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(
                                            std::chrono::duration<double>(LeastFrame(*this))));
  }
  TellQuit();
  return m_ExitCode;
}

void Application::Quit(int exitCode) {
  if (m_IsQuitting) return;
  m_ExitCode = exitCode;
  m_IsQuitting = true;
}

void Application::TellQuit() {
  if (std::exchange(m_HasToldQuit, true)) return;
  m_IsQuitting = true;
  Local<ObjectWorld>().TellQuit();
}

void Application::SetFocus(bool hasFocus) {
  Scope scope(*this);
  if (!hasFocus) Input::Current().ReleaseAll();
  Local<ObjectWorld>().TellFocus(hasFocus);
}

void Application::SetPaused(bool isPaused) {
  Scope scope(*this);
  Local<ObjectWorld>().TellPause(isPaused);
}

void Application::AddStep(Phase phase, std::function<void()> step) {
  m_Steps[std::size_t(phase)].push_back(std::move(step));
}

void Application::Post(std::function<void()> call) {
  std::lock_guard lock(m_Inbox->Lock);
  m_Inbox->Calls.push_back(std::move(call));
}

void Application::RunPosted() {
  std::vector<std::function<void()>> calls;
  {
    std::lock_guard lock(m_Inbox->Lock);
    calls.swap(m_Inbox->Calls);
  }
  for (const auto& call : calls) Guard(call);
}

void Application::RunSteps(Phase phase) {
  std::vector<std::function<void()>>& steps = m_Steps[std::size_t(phase)];
  // Uses an index, because a step may add further steps.
  for (std::size_t i = 0; i < steps.size(); ++i) {
    const std::function<void()> step = steps[i];
    Guard(step);
  }
}

std::size_t Application::NextLocalIndex() {
  static std::atomic<std::size_t> next = 0;
  const std::size_t index = next++;
  if (index >= MaxLocals) throw std::length_error("too many kinds of application state");
  return index;
}

void* Application::KeepLocal(std::size_t index, void* value, void (*destroy)(void*)) {
  m_Locals[index] = {value, destroy};
  m_LocalOrder.push_back(index);
  return value;
}

}  // namespace engine
