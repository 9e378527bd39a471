#pragma once

#include <string>

#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

// Loads at once, from the path's bundle or else from the built-in content. None if the path is
// empty or there is no such asset.
template <class T>
Loaded<T> LoadAsset(const std::string& path) {
  if (path.empty()) return nullptr;
  return ZarnFramework::GetSystem<ZarnResourceSystem>()->Loader()->LoadAssetBundleAsset<T>(path,
                                                                                           true);
}

}  // namespace framework
