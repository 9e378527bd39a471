#pragma once

#include <cstdint>
#include <memory>

#include "engine/content/Bundle.h"
#include "engine/core/Event.h"

namespace framework {

// A bundle that has been requested and not yet released. It may still be loading.
struct ZarnLoadedAssetBundle {
  std::shared_ptr<engine::Bundle> m_AssetBundle;  // none until it is open
  int32_t m_ReferencedCount = 0;
  engine::Event<> unload;  // after it has been closed

  // Closes the bundle. Assets that were loaded from it stay valid.
  void OnUnload() {
    if (m_AssetBundle) m_AssetBundle->Close();
    unload();
  }
};

}  // namespace framework
