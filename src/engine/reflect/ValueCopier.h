#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/reflect/ValueType.h"

namespace engine {

// Copies values deeply, member by member: lists, maps and records anew, assets shared. What one
// copier copies keeps its shape: a record that two members share is copied once.
class ValueCopier {
 public:
  // References to the original become references to the copy; none where it has no copy.
  void Replace(const Tracked& original, Tracked* copy) { m_Replaced[&original] = copy; }

  void Copy(const ValueType& type, void* to, void* from);
  // All listed members of one record, component or asset.
  void CopyMembers(const Class& recordClass, void* to, void* from);

 private:
  void CopyShared(const ValueType& type, void* to, void* from);
  void CopyBindings(BindingList& to, const BindingList& from);
  Tracked* CopyOf(Tracked* target) const;

  std::unordered_map<const Tracked*, Tracked*> m_Replaced;
  std::unordered_map<const Tracked*, std::shared_ptr<Tracked>> m_TrackedRecords;
  // Holders of records that nobody tracks, by record and type.
  std::map<std::pair<const void*, const ValueType*>, std::shared_ptr<void>> m_Records;
};

}  // namespace engine
