#pragma once

#include <string>

#include "engine/core/Tracked.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSerializer.h"

namespace framework {

// A record that is stored on the device under one key. See ZarnLocalCacheOf.
class ZarnBaseLocalCache : public engine::Tracked {
 public:
  virtual void Save() {}
  // False if nothing is stored or if it is damaged. The record is then unchanged.
  virtual bool Load() { return false; }
  // Called after each load, to convert records from older versions.
  virtual void UpdateVersion() {}

 protected:
  // Return true for records with a password or token, which are then encrypted.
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

// The usual base class. Self defines its Key, and has its record in Data.
template <class Self>
class ZarnLocalCacheOf : public ZarnBaseLocalCache {
 public:
  void SetDefault() { Record() = {}; }
  void Save() override { SavePref(Self::Key, Record()); }
  bool Load() override { return LoadPref(Self::Key, Record()); }

 private:
  auto& Record() { return static_cast<Self*>(this)->Data; }
};

// State of the running program that several parts share.
class ZarnCacheMemory : public engine::Tracked {};

}  // namespace framework
