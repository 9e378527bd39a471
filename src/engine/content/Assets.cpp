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
namespace engine {
bool Assets::Exists(std::string_view) const {
  return false;
}
std::shared_ptr<Asset> Assets::Load(std::string_view, const std::type_info&, bool) {
  return nullptr;
}
}  // namespace engine
