#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/content/Assets.h"
#include "engine/core/Scene.h"

namespace engine {

class HttpRequest;

// Content that can be opened and closed at run time. It is a ZIP file or, during development, a
// folder. The files have the same paths as in a content folder. While the bundle is open, they take
// precedence over those in the content folders. So assets find each other by path, wherever they
// are.
class Bundle {
 public:
  // None if there is no valid bundle, which `problem` then explains.
  static std::shared_ptr<Bundle> Open(const std::string& file, std::string& problem);
  static std::shared_ptr<Bundle> OpenBytes(const std::string& name, std::string bytes,
                                           std::string& problem);
  ~Bundle() { Close(); }
  Bundle(const Bundle&) = delete;

  // The name is that of the file without folder and extension, or its path.
  template <class T>
  Shared<T> Load(std::string_view name) {
    return Shared<T>(std::dynamic_pointer_cast<T>(Load(name, typeid(T))));
  }
  // The callback runs exactly once, in a later frame.
  template <class T>
  std::shared_ptr<AssetRequest<T>> LoadLater(std::string name,
                                             std::function<void(Shared<T>)> done = nullptr) {
    auto request = std::make_shared<AssetRequest<T>>();
    Later([self = m_Self.lock(), request, name = std::move(name), done = std::move(done)] {
      request->Finish(self->template Load<T>(name));
      if (done) done(request->Result());
    });
    return request;
  }
  Ref<Object> LoadTemplate(std::string_view name);
  std::shared_ptr<SceneOperation> LoadScene(std::string_view name, SceneMode mode);

  // Nothing more can be loaded from it. What was loaded before stays in memory, or is removed as
  // well, with its templates.
  void Close(bool dropsAssets = false);

 private:
  explicit Bundle(std::shared_ptr<ContentSource> source);
  static std::shared_ptr<Bundle> Make(std::shared_ptr<ContentSource> source);
  std::shared_ptr<Asset> Load(std::string_view name, const std::type_info& type);
  static void Later(std::function<void()> load);

  Ref<Assets> m_Assets;
  std::shared_ptr<ContentSource> m_Source;  // none after closing
  std::weak_ptr<Bundle> m_Self;
};

// A bundle that is being loaded. Wait for it with co_await. Releasing the request aborts it.
class BundleRequest {
 public:
  // The address starts with "http://", "https://" or "file:///" and an absolute path. The checksum
  // is the CRC-32 of the whole file. With 0 it is not checked.
  static std::shared_ptr<BundleRequest> Get(std::string address, uint32_t checksum = 0);

  const std::string& Address() const { return m_Address; }
  // Never true in the frame of the call.
  bool IsDone();
  float Progress() const;
  // Why the download has failed. Empty if it was successful, even if the file is no valid bundle.
  const std::string& Error() const { return m_Error; }
  // None if the file is no valid bundle.
  const std::shared_ptr<Bundle>& Result() const { return m_Result; }

 private:
  void OpenFile();
  void OpenDownload();

  std::string m_Address;
  std::string m_File;                       // location on this device, if it is a local file
  std::shared_ptr<HttpRequest> m_Download;  // the download, if it is not
  uint32_t m_Checksum = 0;
  int64_t m_StartFrame = 0;
  std::string m_Error;
  std::shared_ptr<Bundle> m_Result;
  bool m_IsDone = false;
};

}  // namespace engine
