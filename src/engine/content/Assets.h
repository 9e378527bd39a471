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

// A load that ends in a later frame; wait for it with co_await.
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

// The packed content: files below the content folders by path without ending, letter case ignored,
// earlier folders over later ones. One path and class is one object in memory. A missing or broken
// file, or one of another class, reads as none and says so once in the log.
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
  // The root of a template file, not to be changed: copy it with Object::Copy. Templates stay in
  // memory, for a reference does not hold them.
  Ref<Object> LoadTemplate(std::string_view path);
  // All assets of a class below a folder, in order of path.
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
  // Paths without ending of all files below a folder, sorted.
  std::vector<std::string> List(std::string_view folder) const;
  // The bytes of a file, its ending given; false where there is none.
  bool ReadFile(std::string_view path, std::string& bytes) const;
  // Where the file lies on disk; empty where there is none.
  std::string FindFile(std::string_view path) const;

  // Forgets every asset that nobody holds any more.
  void DropUnused();
  // Looks again at what lies in the content folders.
  void Refresh();

  // For readers, which know the class at run time only and tell the problem together with the place
  // that names the asset. No problem: what is wrong is logged already, or is as it should be.
  std::shared_ptr<Asset> Load(std::string_view path, const std::type_info& type,
                              std::string& problem);
  Ref<Object> LoadTemplate(std::string_view path, std::string& problem);
  // None also while the template is still being read.
  Ref<Object> LoadWholeTemplate(std::string_view path, std::string& problem);

  // For bundles: files that come and go, over those of the folders.
  void AddSource(std::shared_ptr<ContentSource> source);
  // What was loaded from it is forgotten too if asked; templates are then destroyed.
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
  // From the first file that fits. What is wrong goes to the caller, or once into the log.
  std::shared_ptr<Asset> LoadFirst(const std::vector<File>& files, std::string_view path,
                                   const std::type_info& type, std::string* problem);
  std::shared_ptr<Asset> Read(const File& file, const std::type_info& type, std::string& problem);
  Ref<Object> LoadFirstTemplate(const std::vector<File>& files, std::string_view path,
                                std::string* problem);
  void Later(std::function<void()> load);

  std::unique_ptr<Store> m_Store;
};

// Turns a file's bytes into an asset of one class. Registered by the part of the engine that owns
// the class; records need none, they come from XML.
struct AssetImporter {
  const std::type_info* Type = nullptr;
  std::vector<std::string> Endings;  // ".png"
  std::function<std::shared_ptr<Asset>(const std::string& file, const std::string& bytes)> Import;
  // Headless, such an asset is none, whether its file is there or not.
  bool NeedsDevice = false;
  // For a path without a file: the part of that name in the asset at the path above it.
  std::function<std::shared_ptr<Asset>(std::string_view path, std::string_view name)> FindPart = {};
};
// Before main, beside REGISTER_CLASS: static const bool isImported = AddImporter({...});
bool AddImporter(AssetImporter importer);

// Builds the template that stands in for one that has no file; none where it cannot. Also set
// before main, by one part of the engine.
using TemplateMaker = Ref<Object> (*)(std::string_view path);
bool SetTemplateMaker(TemplateMaker maker);

}  // namespace engine
