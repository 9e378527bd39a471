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

// Content that is opened and closed while the program runs: a ZIP file, or a folder during
// development, with files at the same paths as in a content folder. While it is open they lie over
// those of the folders, so that assets find each other by path wherever they come from.
class Bundle {
 public:
  // None, and the problem told, where there is no bundle.
  static std::shared_ptr<Bundle> Open(const std::string& file, std::string& problem);
  static std::shared_ptr<Bundle> OpenBytes(const std::string& name, std::string bytes,
                                           std::string& problem);
  ~Bundle() { Close(); }
  Bundle(const Bundle&) = delete;

  // By the file's name without folder and ending, or by its path.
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

  // Nothing more can be loaded from it. What was loaded stays, or goes too: then references to its
  // templates read as none.
  void Close(bool dropsAssets = false);

 private:
  explicit Bundle(std::shared_ptr<ContentSource> source);
  static std::shared_ptr<Bundle> Make(std::shared_ptr<ContentSource> source);
  std::shared_ptr<Asset> Load(std::string_view name, const std::type_info& type);
  static void Later(std::function<void()> load);

  Ref<Assets> m_Assets;
  std::shared_ptr<ContentSource> m_Source;  // none once it is closed
  std::weak_ptr<Bundle> m_Self;
};

// A bundle on its way; wait for it with co_await. Whoever lets go of it aborts it.
class BundleRequest {
 public:
  // From "http://...", "https://..." or "file:///" followed by an absolute path. The checksum is
  // the CRC-32 of the whole file; 0 is unchecked.
  static std::shared_ptr<BundleRequest> Get(std::string address, uint32_t checksum = 0);

  const std::string& Address() const { return m_Address; }
  // Never in the frame of the call.
  bool IsDone();
  float Progress() const;
  // Why nothing came; empty if something did, bundle or not.
  const std::string& Error() const { return m_Error; }
  // None where what came is no bundle.
  const std::shared_ptr<Bundle>& Result() const { return m_Result; }

 private:
  void OpenFile();
  void OpenDownload();

  std::string m_Address;
  std::string m_File;                       // where it lies on this device
  std::shared_ptr<HttpRequest> m_Download;  // else
  uint32_t m_Checksum = 0;
  int64_t m_StartFrame = 0;
  std::string m_Error;
  std::shared_ptr<Bundle> m_Result;
  bool m_IsDone = false;
};

}  // namespace engine
