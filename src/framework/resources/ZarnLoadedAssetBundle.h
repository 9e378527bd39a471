#pragma once

#include <cstdint>
#include <memory>

#include "engine/content/Bundle.h"
#include "engine/core/Event.h"

namespace framework {

// A bundle that somebody has asked for and not released yet, whether it has come or not.
struct ZarnLoadedAssetBundle {
  std::shared_ptr<engine::Bundle> m_AssetBundle;  // none until it is open
  int32_t m_ReferencedCount = 0;
  engine::Event<> unload;  // after it has been closed

  // What was taken out of the bundle stays.
  void OnUnload() {
    if (m_AssetBundle) m_AssetBundle->Close();
    unload();
  }
};

}  // namespace framework
