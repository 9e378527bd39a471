#include "framework/resources/ZarnAssetBundleDownloadOperation.h"

#include <stdexcept>

#include "engine/text/Format.h"

namespace framework {

ZarnAssetBundleDownloadOperation::ZarnAssetBundleDownloadOperation(
    std::string bundleName, std::shared_ptr<engine::BundleRequest> request)
    : m_BundleName(std::move(bundleName)), m_Request(std::move(request)) {
  if (!m_Request) throw std::invalid_argument("www");
}

bool ZarnAssetBundleDownloadOperation::Update() {
  if (m_IsDone || !m_Request->IsDone()) return !m_IsDone;
  m_IsDone = true;
  m_Error = m_Request->Error();
  if (m_Error.empty() && !m_Request->Result()) {
    m_Error = engine::Format("{0} is not a valid asset bundle.", m_BundleName);
  }
  return false;
}

}  // namespace framework
