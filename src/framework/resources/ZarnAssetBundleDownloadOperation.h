#pragma once

#include <memory>

#include "engine/content/Bundle.h"
#include "framework/resources/ZarnAssetBundleLoadOperation.h"

namespace framework {

// Fetches one bundle, from a server or from this device.
class ZarnAssetBundleDownloadOperation : public ZarnAssetBundleLoadOperation {
 public:
  // Throws std::invalid_argument without a request.
  ZarnAssetBundleDownloadOperation(std::string bundleName,
                                   std::shared_ptr<engine::BundleRequest> request);

  bool Update() override;
  bool IsDone() const override { return m_IsDone; }
  float GetProgress() const override { return m_IsDone ? 1.0f : m_Request->Progress(); }
  std::string Name() const override { return GetSourceURL(); }

  const std::string& BundleName() const { return m_BundleName; }
  const std::string& GetSourceURL() const { return m_Request->Address(); }
  // Once the operation is done, these give the bundle or the error.
  const std::shared_ptr<engine::Bundle>& Result() const { return m_Request->Result(); }
  const std::string& Error() const { return m_Error; }

 private:
  std::string m_BundleName;
  std::shared_ptr<engine::BundleRequest> m_Request;
  std::string m_Error;
  bool m_IsDone = false;
};

}  // namespace framework
