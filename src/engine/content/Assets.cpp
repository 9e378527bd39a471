#include "engine/content/Assets.h"

#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"

namespace engine {

struct Assets::Store {};

Assets::Assets() = default;
Assets::~Assets() = default;

Assets& Assets::Current() {
  return Local<Assets>();
}

bool Assets::ReadFile(std::string_view, std::string&) const {
  return false;
}

std::vector<Ref<Object>> ReadObjects(std::string_view, std::string_view) {
  return {};
}

}  // namespace engine
