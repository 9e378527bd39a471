#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/reflect/ValueType.h"

namespace engine {

// Copies values with all contained lists, dictionaries and records. Assets stay shared. If two
// members share a record, their copies share one as well, as long as the same copier is used.
class ValueCopier {
 public:
  // In the copies, references to `original` become references to `copy`, which may be none.
  void Replace(const Tracked& original, Tracked* copy) { m_Replaced[&original] = copy; }

  void Copy(const ValueType& type, void* to, void* from);
  // Copies all listed members of a record, component or asset.
  void CopyMembers(const Class& recordClass, void* to, void* from);

 private:
  void CopyShared(const ValueType& type, void* to, void* from);
  void CopyBindings(BindingList& to, const BindingList& from);
  Tracked* CopyOf(Tracked* target) const;

  std::unordered_map<const Tracked*, Tracked*> m_Replaced;
  std::unordered_map<const Tracked*, std::shared_ptr<Tracked>> m_TrackedRecords;
  // The copies of records that do not derive from Tracked, by original and type.
  std::map<std::pair<const void*, const ValueType*>, std::shared_ptr<void>> m_Records;
};

}  // namespace engine
