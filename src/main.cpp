/*
 * Starts the program: it builds the application from the command line, begins to load the start
 * scene and runs frames until something quits. A step in the Arrivals phase waits for the scene,
 * then ends the program if the framework did not come up or if a signal was noted.
 */
#include <csignal>
#include <cstring>
#include <random>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Graphics.h"
#include "engine/math/Random.h"
#include "framework/core/StartOptions.h"
#include "framework/core/ZarnFramework.h"

namespace {

volatile std::sig_atomic_t signalToEnd = 0;

void AskToEnd(int signal) {
  // Little is allowed inside a signal handler, so it only stores the number; the frame step does
  // the logging and quitting.
  signalToEnd = signal;
}

int Run(std::vector<std::string> arguments) {
  engine::Application application(framework::ReadStartOptions(std::move(arguments)));
  engine::Application::Scope scope(application);
  engine::Local<engine::Random>().Seed(int32_t(std::random_device()()));
  // Without a display there is no refresh rate to follow, so it runs one frame for each physics
  // step.
  if (application.IsHeadless()) application.SetTargetFrameRate(50);
  engine::Graphics::Current().KeepsFrames = false;

  const auto start = engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
  application.AddStep(engine::Phase::Arrivals, [&] {
    // Both ends wait for the scene, so a signal that comes during loading is acted on afterwards.
    if (start->IsDone() && !framework::ZarnFrameWorkStatic::Current().SystemInit) {
      engine::LogError("The program cannot start; the errors above tell why");
      application.Quit(1);
    } else if (start->IsDone() && signalToEnd != 0) {
      // Clearing the number makes one signal start the end only once.
      const int signal = std::exchange(signalToEnd, 0);
      engine::LogMessage(std::string("The program ends on the signal ") + strsignal(signal));
      // A server that is stopped during a match reports a failure.
      if (application.IsHeadless()) return application.Quit(128 + signal);
      framework::ZarnFramework::I().ApplicationQuit();
    }
  });
  return application.Run();
}

}  // namespace

int main(int count, char** arguments) {
  std::signal(SIGINT, &AskToEnd);
  std::signal(SIGTERM, &AskToEnd);
  try {
    return Run({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    engine::LogError(error.what());
    return 1;
  }
}
