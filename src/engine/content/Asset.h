#pragma once

#include <memory>
#include <string>

#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace engine {

// Something that is loaded by its path and shared, such as a picture, a sound or a data record. Use
// it as Shared<T>. Assets that nobody uses are removed by Assets::DropUnused.
class Asset : public Tracked, public std::enable_shared_from_this<Asset> {
 public:
  const std::string& Path() const { return m_Path; }
  // The file name without folder and extension. For an asset that is defined inside another one's
  // file, its id in that file.
  std::string Name() const;
  // Called once, after all members have been read.
  virtual void OnLoaded() {}
  // Call it right after creating the asset, before anybody else gets it.
  void SetPath(std::string path) { m_Path = std::move(path); }

 private:
  std::string m_Path;
};

}  // namespace engine
