#pragma once

#include <string>

#include "engine/core/Tracked.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSerializer.h"

namespace framework {

// A record that outlives the program, kept under one key. See ZarnLocalCacheOf.
class ZarnBaseLocalCache : public engine::Tracked {
 public:
  virtual void Save() {}
  // False, and everything as it was, where nothing is stored or what is stored is damaged.
  virtual bool Load() { return false; }
  // After each load: repairs what an older version has written.
  virtual void UpdateVersion() {}

 protected:
  // Records with a password or a token answer true and are kept encrypted.
  virtual bool IsSecret() const { return false; }

  bool HasKey(const std::string& key) const;
  template <class T>
  bool SavePref(const std::string& key, const T& data) const {
    Store(key, ZarnSerializer::ObjectToStringSerialize(data));
    return true;
  }
  template <class T>
  bool LoadPref(const std::string& key, T& data) const {
    if (!HasKey(key)) return false;
    try {
      return ZarnSerializer::Deserialize(Stored(key), data);
    } catch (const std::runtime_error& error) {
      ReportDamage(key, error.what());
      return false;
    }
  }

 private:
  void Store(const std::string& key, const std::string& text) const;
  std::string Stored(const std::string& key) const;
  static void ReportDamage(const std::string& key, const std::string& why);
};

// The usual one: Self names its Key and holds its record in Data.
template <class Self>
class ZarnLocalCacheOf : public ZarnBaseLocalCache {
 public:
  void SetDefault() { Record() = {}; }
  void Save() override { SavePref(Self::Key, Record()); }
  bool Load() override { return LoadPref(Self::Key, Record()); }

 private:
  auto& Record() { return static_cast<Self*>(this)->Data; }
};

// State of the running program that many parts share.
class ZarnCacheMemory : public engine::Tracked {};

}  // namespace framework
