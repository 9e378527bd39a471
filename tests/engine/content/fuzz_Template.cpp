#include <string_view>

#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"

// Uses the input as a template. It is loaded, copied, updated for one frame and destroyed.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static auto* application = new engine::Application();
  engine::Application::Scope scope(*application);
  engine::Local<engine::Log>().PrintsToConsole = false;
  const std::string_view text(reinterpret_cast<const char*>(data), size);
  for (const engine::Ref<engine::Object>& root : engine::ReadObjects("fuzz", text)) {
    engine::Object::Copy(root)->Destroy();
    root->DestroyNow();
  }
  application->Step(0.02);
  return 0;
}
