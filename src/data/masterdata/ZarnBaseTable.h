#pragma once

#include <cstdint>
#include <string>

#include "engine/content/TextAsset.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Dict.h"

namespace data {

// A table that builds its records from text files.
class ZarnBaseTable : public engine::Tracked {
 public:
  // Adds the file with the table's own name, or any other file. `bundle` means that the file is in
  // an asset bundle.
  virtual ZarnBaseTable& FileAdd(bool bundle) { return FileAdd(_type, bundle); }
  virtual ZarnBaseTable& FileAdd(const std::string& file, bool bundle) {
    _files.Set(file, bundle);
    return *this;
  }
  virtual void FileClear() { _files.Clear(); }
  virtual void Build(const engine::Shared<engine::TextAsset>& /*asset*/) {}
  virtual void DataClear() {}
  virtual std::string DataDescription(uint32_t /*index*/) { return {}; }

  const std::string& TableType() const { return _type; }
  const engine::Dict<std::string, bool>& Files() const { return _files; }

 protected:
  std::string _type;
  engine::Dict<std::string, bool> _files = engine::Dict<std::string, bool>::New();
};

// A record of such a table.
class ZarnTableRecord {};

}  // namespace data
