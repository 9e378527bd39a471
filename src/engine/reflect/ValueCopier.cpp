/*
 * Copies values deeply by following their descriptions. Copy chooses by kind and calls itself for
 * members and elements, while CopyShared remembers finished and unfinished copies, so a record
 * that is shared in the source is shared in the result and cycles end. References and binding
 * targets are redirected if their target has a replacement in m_Replaced.
 */
#include "engine/reflect/ValueCopier.h"

#include "engine/reflect/Binding.h"
#include "engine/reflect/Class.h"

namespace engine {

void ValueCopier::CopyMembers(const Class& recordClass, void* to, void* from) {
  for (const Field& field : recordClass.Fields().Fields) {
    Copy(*field.Type, field.In(to), field.In(from));
  }
}

void ValueCopier::Copy(const ValueType& type, void* to, void* from) {
  switch (type.Kind) {
    case ValueKind::Record:
      if (const Class* recordClass = type.GetClass()) return CopyMembers(*recordClass, to, from);
      break;
    case ValueKind::Shared:
      return CopyShared(type, to, from);
    case ValueKind::Reference:
      // Replacements must be known before this point, or the reference keeps its old target.
      type.SetReference(to, CopyOf(type.GetReference(from)));
      return;
    case ValueKind::Bindings:
      return CopyBindings(*type.GetBindings(to), *type.GetBindings(from));
    case ValueKind::List:
    case ValueKind::Map: {
      if (type.IsNone(from)) return type.SetNone(to);
      // Gives a List or Dict handle a new container, so the copy no longer shares that of the
      // source.
      type.Make(to);
      const bool isMap = type.Kind == ValueKind::Map;
      const std::size_t count = type.Count(from);
      for (std::size_t i = 0; i < count; ++i) {
        void* element = isMap ? type.Insert(to, type.KeyAt(from, i)) : type.Next(to, i);
        Copy(type.Element(), element, type.At(from, i));
      }
      return;
    }
    default:
      break;
  }
  // Reached by plain values, by assets, which stay shared, and by records without a registered
  // class.
  if (type.Assign != nullptr) type.Assign(to, from);
}

void ValueCopier::CopyShared(const ValueType& type, void* to, void* from) {
  if (type.IsNone(from)) return type.SetNone(to);
  if (type.GetRecord == nullptr) {
    void* record = type.At(from, 0);
    // The type is part of the key because the holder is a Shared of exactly that type. The
    // reference must stay valid while nested copies add to m_Records.
    std::shared_ptr<void>& holder = m_Records[{record, &type}];
    if (!holder) {
      holder = type.New();
      type.Make(holder.get());
      // The holder is already filled here, so a record that refers back to itself finds its copy.
      Copy(type.Element(), type.At(holder.get(), 0), record);
    }
    type.Assign(to, holder.get());
    return;
  }
  Tracked& record = *type.GetRecord(from);
  const auto known = m_TrackedRecords.find(&record);
  if (known != m_TrackedRecords.end()) {
    type.SetRecord(to, known->second);
    return;
  }
  // The record is polymorphic, so typeid gives its real class and members of derived classes are
  // copied too.
  const Class* recordClass = Class::Of(typeid(record));
  const std::shared_ptr<Tracked> copy = recordClass ? recordClass->CreateShared() : nullptr;
  if (!copy) {  // the class has no copy constructor
    // Without a new record, the target shares the original.
    type.Assign(to, from);
    return;
  }
  // Stored before the members are copied, because they may refer back to it.
  m_TrackedRecords.emplace(&record, copy);
  Replace(record, copy.get());
  type.SetRecord(to, copy);
  // The cast to void* gives the start of the whole object, from which its fields are found.
  CopyMembers(*recordClass, dynamic_cast<void*>(copy.get()), dynamic_cast<void*>(&record));
}

void ValueCopier::CopyBindings(BindingList& to, const BindingList& from) {
  to.Bindings.clear();
  for (const Binding& binding : from.Bindings) {
    Binding copy = binding;
    copy.Target = CopyOf(binding.Target.Get());
    if (binding.Argument) {
      const ValueType& type = *binding.Call->Argument;
      // The copied binding still shares the argument of the source, so it gets its own.
      copy.Argument = type.New();
      Copy(type, copy.Argument.get(), binding.Argument.get());
    }
    to.Bindings.push_back(std::move(copy));
  }
}

Tracked* ValueCopier::CopyOf(Tracked* target) const {
  const auto found = m_Replaced.find(target);
  return found == m_Replaced.end() ? target : found->second;
}

}  // namespace engine
