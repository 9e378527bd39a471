#pragma once

#include <string>

namespace framework {

// A step of loading bundles that takes several frames. The resource service updates it, and callers
// wait for it with co_await.
class ZarnAssetBundleLoadOperation {
 public:
  virtual ~ZarnAssetBundleLoadOperation() = default;
  // Whether it wants to be called again in the next frame.
  virtual bool Update() = 0;
  virtual bool IsDone() const = 0;
  virtual float GetProgress() const = 0;  // from 0 to 1
  virtual std::string Name() const = 0;
};

}  // namespace framework
