#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/core/Object.h"

namespace engine {

class ContentSource;

// A load that completes in a later frame. Wait for it with co_await.
template <class T>
class AssetRequest {
 public:
  bool IsDone() const { return m_IsDone; }
  float Progress() const { return m_IsDone ? 1.0f : 0.0f; }
  const Shared<T>& Result() const { return m_Result; }
  void Finish(Shared<T> result) {
    m_Result = std::move(result);
    m_IsDone = true;
  }

 private:
  Shared<T> m_Result;
  bool m_IsDone = false;
};

// Loads content by path. A path is relative to the content folders, has no extension, and ignores
// letter case. If several folders have the file, the first one wins. Each asset exists only once in
// memory. If a file is missing, invalid or of another class, the result is none, which is logged
// once.
class Assets : public Tracked {
 public:
  template <class T>
  Shared<T> Load(std::string_view path) {
    return Shared<T>(std::dynamic_pointer_cast<T>(Load(path, typeid(T))));
  }
  // The callback runs exactly once, in a later frame.
  template <class T>
  std::shared_ptr<AssetRequest<T>> LoadLater(std::string path,
                                             std::function<void(Shared<T>)> done = nullptr) {
    auto request = std::make_shared<AssetRequest<T>>();
    Later([this, request, path = std::move(path), done = std::move(done)] {
      request->Finish(Load<T>(path));
      if (done) done(request->Result());
    });
    return request;
  }
  // The root object of a template file. Do not change it, but copy it with Object::Copy. Templates
  // always stay in memory, because references do not keep objects alive.
  Ref<Object> LoadTemplate(std::string_view path);
  // All assets of one class below a folder, sorted by path.
  template <class T>
  std::vector<Shared<T>> LoadAll(std::string_view folder) {
    std::vector<Shared<T>> all;
    std::string isOther;
    for (const std::string& path : List(folder)) {
      Shared<T> asset(std::dynamic_pointer_cast<T>(Load(path, typeid(T), isOther)));
      if (asset) all.push_back(std::move(asset));
    }
    return all;
  }

  bool Exists(std::string_view path) const;
  // The paths of all files below a folder, without extensions and sorted.
  std::vector<std::string> List(std::string_view folder) const;
  // Reads a file by its path with extension. False if there is no such file.
  bool ReadFile(std::string_view path, std::string& bytes) const;

  // Removes every asset that nobody uses any more.
  void DropUnused();
  // Reads the lists of files in the content folders again.
  void Refresh();

  // For readers, which know the class only at run time. They log the problem together with the line
  // that refers to the asset. If `problem` is empty, there is nothing to log, or it was logged
  // already.
  std::shared_ptr<Asset> Load(std::string_view path, const std::type_info& type,
                              std::string& problem);
  Ref<Object> LoadTemplate(std::string_view path, std::string& problem);
  // Also returns none while the template is still being read.
  Ref<Object> LoadWholeTemplate(std::string_view path, std::string& problem);

  // For bundles: adds files that take precedence over those in the folders.
  void AddSource(std::shared_ptr<ContentSource> source);
  // With dropsAssets, everything that was loaded from the source is forgotten too, and its
  // templates are destroyed.
  void RemoveSource(const ContentSource& source, bool dropsAssets);
  std::shared_ptr<Asset> LoadFrom(const ContentSource& source, std::string_view path,
                                  const std::type_info& type);
  Ref<Object> LoadTemplateFrom(const ContentSource& source, std::string_view path);

  Assets();
  ~Assets() override;
  static Assets& Current();

 private:
  struct File;
  struct Problem;
  struct Store;

  std::shared_ptr<Asset> Load(std::string_view path, const std::type_info& type);
  // Tries the files in order and returns the first asset that fits. Problems are returned to the
  // caller if `problem` is given, and otherwise logged once.
  std::shared_ptr<Asset> LoadFirst(const std::vector<File>& files, std::string_view path,
                                   const std::type_info& type, std::string* problem);
  std::shared_ptr<Asset> Read(const File& file, const std::type_info& type, std::string& problem);
  Ref<Object> LoadFirstTemplate(const std::vector<File>& files, std::string_view path,
                                std::string* problem);
  void Later(std::function<void()> load);

  std::unique_ptr<Store> m_Store;
};

// Converts the bytes of a file to an asset of one class. Data assets need no importer, because all
// of them are read from XML.
struct AssetImporter {
  const std::type_info* Type = nullptr;
  std::vector<std::string> Endings;  // with the dot, such as ".png"
  std::function<std::shared_ptr<Asset>(const std::string& file, const std::string& bytes)> Import;
  // If set, such assets are always none in a headless program.
  bool NeedsDevice = false;
  // Finds an asset inside another one, for a path without a file of its own: `path` is that of the
  // outer asset, and `name` the last part.
  std::function<std::shared_ptr<Asset>(std::string_view path, std::string_view name)> FindPart = {};
};
// Call it before main, next to REGISTER_CLASS: static const bool isImported = AddImporter({...});
bool AddImporter(AssetImporter importer);

}  // namespace engine
