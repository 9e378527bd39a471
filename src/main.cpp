#include "engine/core/Application.h"
#include "engine/core/Scene.h"

int main() {
  engine::Application application({.IsHeadless = false, .ContentFolders = {"content"}});
  engine::Application::Scope scope(application);
  engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
  return application.Run();
}
