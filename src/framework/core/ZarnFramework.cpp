/*
 * Starts, restores and ends the services, which are components of the application object. Init
 * keeps that object across scenes, copies the settings to ZarnFrameWorkStatic, applies the role
 * from ZarnFrameworkConfig.txt, and creates the services before it initialises them. At the end,
 * OnQuit calls SystemRelease, which runs SystemShutdown as its callback. These passes follow the
 * order of m_Systems, and m_Version tells the cached lookups in GetSystem that the list has
 * changed.
 */
#include "framework/core/ZarnFramework.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/device/Window.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "framework/core/StartOptions.h"
#include "framework/core/ZarnReflectionHelpers.h"

namespace framework {

using engine::Class;
using engine::Ref;
using engine::Shared;

REGISTER_RECORD(ZarnFrameConfig);
REGISTER_CLASS(ZarnFramework, "Zarn.Core.ZarnFramework");

namespace {

constexpr int32_t RunningPlatform =
#if defined(__ANDROID__)
    11;
#elif defined(__APPLE__)
    8;
#elif defined(_WIN32)
    2;
#else
    13;
#endif

}  // namespace

void ZarnFramework::OnCreate() {
  Ref<ZarnFramework> first = engine::FindFirst<ZarnFramework>();
  // A second framework, for example from a newly loaded scene, removes its own object. It returns
  // before the base class could call Init, so the services are not created twice.
  if (first && first != this) {
    GetObject().Destroy();
    return;
  }
  ZarnSingleton::OnCreate();
}

void ZarnFramework::Init() {
  GetObject().KeepAcrossScenes();
  SystemInit();
}

void ZarnFramework::SystemInit() {
  ZarnFrameWorkStatic& state = ZarnFrameWorkStatic::Current();
  state.ModeBuild = FrameConfig.m_BuildMode;
  state.PlatformRuntime = RunningPlatform;
  state.IsServer = FrameConfig.isServer();
  state.IsLocal = FrameConfig.isLocal();
  state.IsStandalone = FrameConfig.StandAloneMode;
  // This must come before the services are created, since they may ask for the role. It also sets
  // IsServer again, which was copied from the scene's settings above.
  ApplyTextOverride();
  state.ScreenWidth = FrameConfig.screenWidth;
  state.ScreenHeight = FrameConfig.screenHeight;
  engine::Window::Current().SetSleepTimeout(FrameConfig.SleepTimeout);

  // Runs parallel to m_Systems: entry i belongs to service i, and a null entry keeps the place of
  // a service without a configuration.
  std::vector<Shared<ZarnBaseConfig>> configs;
  for (const std::string& name : m_SystemNameList) {
    const Class* type = ZarnReflectionHelpers::GetTypeFromAssembly(name, TargetAssembly());
    if (type == nullptr) throw std::runtime_error("there is no service class " + name);
    // The configuration is found by name: Zarn.Core.SoundSystem would load
    // Config/Zarn.Core.SoundConfig.
    const std::string config = engine::Replace(type->FullName(), "System", "Config");
    const std::string path = "Config/" + config;
    configs.push_back(engine::Assets::Current().Exists(path)
                          ? engine::Assets::Current().Load<ZarnBaseConfig>(path)
                          : nullptr);
    Ref<ZarnBaseSystem> system = GetObject().AddComponent(*type).As<ZarnBaseSystem>();
    if (!system) throw std::runtime_error(name + " is not a service");
    m_Systems.push_back(system);
    // Makes GetSystem search again, also for types it has looked for without success.
    ++m_Version;
  }
  for (const Shared<ZarnBaseConfig>& config : configs) {
    if (config) CachedConfig.Add(config);
  }
  // A separate pass, so that Init can reach services that come later in the list.
  for (std::size_t i = 0; i < m_Systems.size(); ++i) {
    try {
      m_Systems[i]->Init(configs[i]);
    } catch (const std::exception& error) {
      throw std::runtime_error(m_SystemNameList[i] + " does not start: " + error.what());
    }
  }
  engine::LogMessage(engine::Format("{0} services are ready", m_Systems.size()));
  state.SystemInit = true;
}

void ZarnFramework::ApplyTextOverride() {
  std::string text;
  if (!engine::Assets::Current().ReadFile("ZarnFrameworkConfig.txt", text)) return;
  const std::optional<ZarnServerMode> mode = ReadServerMode(text);
  if (!mode) return;
  FrameConfig.m_ServerMode = *mode;
  ZarnFrameWorkStatic::Current().IsServer = FrameConfig.isServer();
}

engine::Routine ZarnFramework::SystemRestore(std::function<void()> nextAction) {
  // Iterates over a copy, because the routine is suspended between services and SystemRelease may
  // reverse the list meanwhile.
  for (const Ref<ZarnBaseSystem>& system : std::vector(m_Systems)) {
    co_await engine::EndOfFrame();
    if (system) co_await system->SysRestore();
  }
  ZarnFrameWorkStatic::Current().SystemAvailable = true;
  if (nextAction) nextAction();
}

void ZarnFramework::SystemRelease(std::function<void()> nextAction) {
  ZarnFrameWorkStatic::Current().SystemAvailable = false;
  // The list itself is reversed, so SystemShutdown, which runs after this, also goes from the last
  // service to the first. A further call would turn the order round again.
  std::reverse(m_Systems.begin(), m_Systems.end());
  ++m_Version;
  // A service that throws must not keep the others from saving their state.
  for (const Ref<ZarnBaseSystem>& system : m_Systems) {
    if (!system) continue;
    engine::Guard([&] { system->SysRelease(); });
  }
  if (nextAction) nextAction();
}

void ZarnFramework::SystemShutdown() {
  ZarnFrameWorkStatic::Current().SystemInit = false;
  engine::LogMessage("the services end");
  for (const Ref<ZarnBaseSystem>& system : m_Systems) {
    if (!system) continue;
    engine::Guard([&] { system->Shutdown(); });
    system->Destroy();
  }
}

void ZarnFramework::ApplicationQuit() {
  StartRoutine(QuitInOrder());
}

engine::Routine ZarnFramework::QuitInOrder() {
  for (const Ref<ZarnBaseSystem>& system : std::vector(m_Systems)) {
    // Each service completes its routine before the next one starts, and the program is asked to
    // quit only after the last.
    if (system) co_await system->PrevShutdown();
  }
  engine::Application::Current().Quit();
}

void ZarnFramework::OnQuit() {
  // A duplicate that OnCreate rejected is not the registered instance and must not end the
  // services of the real one.
  if (Existing() != this) return;
  SystemRelease([this] { SystemShutdown(); });
  // The base class clears the instance, so it comes last: GetSystem finds nothing without it, and
  // services may still need each other while they end.
  ZarnSingleton::OnQuit();
}

}  // namespace framework
