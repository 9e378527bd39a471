#pragma once

#include <memory>
#include <string>

#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace engine {

// Something loaded by path and shared by all who use it: a picture, a sound, a data record. Held as
// Shared<T>; lives as long as somebody holds it, or until free assets are dropped.
class Asset : public Tracked, public std::enable_shared_from_this<Asset> {
 public:
  const std::string& Path() const { return m_Path; }
  // The file name without folder and ending; of an asset within another's file, its id there.
  std::string Name() const;
  // Once, after all members have been read.
  virtual void OnLoaded() {}
  // By whoever loads it, before anybody else sees it.
  void SetPath(std::string path) { m_Path = std::move(path); }

 private:
  std::string m_Path;
};

}  // namespace engine
