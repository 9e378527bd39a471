/*
 * Derives an asset's short name from its path: "ui/ok" and "ui/set#ok" both give "ok".
 */
#include "engine/content/Asset.h"

namespace engine {

std::string Asset::Name() const {
  const std::size_t slash = m_Path.find_last_of("/#");
  return slash == std::string::npos ? m_Path : m_Path.substr(slash + 1);
}

}  // namespace engine
