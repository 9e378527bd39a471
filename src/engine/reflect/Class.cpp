/*
 * Keeps the register of classes and answers questions about their names, bases, fields and
 * operations. ClassBuilder adds each class under its type, its full name and its short name. The
 * tables of fields and operations are built only when first requested. For the fields, a
 * FieldLister splits the text of the member list and pairs each entry, in order, with the address
 * of a member. Base classes are found through the type information of the C++ ABI, so they need no
 * registration for that.
 */
#include "engine/reflect/Class.h"

#include <cxxabi.h>

#include <algorithm>
#include <map>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Demangle.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// All classes of the program. Filled before main, and never changed afterwards.
struct Registry {
  // Held by pointer, so that a class keeps its address as the list grows. The maps point to it,
  // and the keys of ByName are views of its name.
  std::vector<std::unique_ptr<Class>> Classes;
  std::unordered_map<std::type_index, const Class*> ByType;
  std::map<std::string_view, const Class*> ByName;
  std::map<std::string_view, const Class*> ByShortName;  // none if two classes have this short name
};

Registry& AllClasses() {
  // Created on the first call, so classes can be registered before main in any order of source
  // files.
  static Registry registry;
  return registry;
}

// Calls the function for all direct and indirect base classes, the nearest first.
template <class Visit>
void ForEachBase(const std::type_info& type, const Visit& visit) {
  const auto enter = [&](const std::type_info& base) {
    visit(base);
    ForEachBase(base, visit);
  };
  // The ABI describes a class with a single plain base by one type and other derived classes by
  // the next. A class without bases matches neither, which ends the recursion. A base inherited by
  // two paths is visited twice.
  if (auto* one = dynamic_cast<const abi::__si_class_type_info*>(&type)) enter(*one->__base_type);
  if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
    for (unsigned i = 0; i < several->__base_count; ++i) {
      enter(*several->__base_info[i].__base_type);
    }
  }
}

}  // namespace

Class& ClassBuilder::Add(const char* fullName, const std::type_info& type) {
  Registry& registry = AllClasses();
  Class* added = registry.Classes.emplace_back(std::make_unique<Class>()).get();
  added->m_FullName = *fullName ? fullName : Demangle(type);
  added->m_Type = &type;
  // The name must be final by now, because the map keeps only a view of it.
  if (!registry.ByType.emplace(*added->m_Type, added).second ||
      !registry.ByName.emplace(added->m_FullName, added).second) {
    std::fprintf(stderr, "the class %s is registered twice\n", added->m_FullName.c_str());
    std::abort();
  }
  const auto [found, isFirst] = registry.ByShortName.emplace(added->ShortName(), added);
  // The empty entry stays in the map, so a third class with this short name cannot claim it
  // either.
  if (!isFirst) found->second = nullptr;
  return *added;
}

std::string_view Class::ShortName() const {
  const std::string_view name = m_FullName;
  // Both separators count: "Engine.SphereCollider" gives "SphereCollider", and so would
  // "engine::SphereCollider".
  const std::size_t end = name.find_last_of(".:");
  return end == std::string_view::npos ? name : name.substr(end + 1);
}

const FieldTable& Class::Fields() const {
  // Listing the fields may call Fields of a base class. That works because each class has its own
  // flag.
  std::call_once(m_FieldsOnce, [this] {
    describe::FieldLister lister;
    if (m_ListFields) m_ListFields(lister);
    m_Fields = std::move(lister.Table);
  });
  return m_Fields;
}

const OperationTable& Class::Operations() const {
  std::call_once(m_OperationsOnce, [this] {
    m_Operations = m_ListOperations ? m_ListOperations() : OperationTable();
  });
  return m_Operations;
}

const Operation* Class::FindOperation(std::string_view name) const {
  const Operation* found = Operations().Find(name);
  if (found != nullptr) return found;
  ForEachBase(*m_Type, [&](const std::type_info& base) {
    const Class* baseClass = Of(base);
    // The first match wins, so an operation of the class itself hides one of the same name in a
    // base. An unregistered base is passed over, but its own bases are still searched.
    if (found == nullptr && baseClass != nullptr) found = baseClass->Operations().Find(name);
  });
  return found;
}

std::shared_ptr<Tracked> Class::CreateShared() const {
  // Created as an Asset, because shared_from_this needs that.
  if (IsA<Asset>()) return std::shared_ptr<Asset>(Create<Asset>());
  return Create<Tracked>();
}

bool Class::IsA(const std::type_info& base) const {
  return DerivesFrom(*m_Type, base);
}

const Class* Class::Find(std::string_view name) {
  const Registry& registry = AllClasses();
  // A full name takes precedence over an equal short name of another class.
  if (const auto found = registry.ByName.find(name); found != registry.ByName.end()) {
    return found->second;
  }
  const auto found = registry.ByShortName.find(name);
  return found == registry.ByShortName.end() ? nullptr : found->second;
}

const Class* Class::Of(const std::type_info& type) {
  const Registry& registry = AllClasses();
  const auto found = registry.ByType.find(type);
  return found == registry.ByType.end() ? nullptr : found->second;
}

std::vector<const Class*> Class::Below(const std::type_info& base, bool withBase) {
  std::vector<const Class*> all;
  // The map is sorted by full name, which gives the promised order.
  for (const auto& [name, entry] : AllClasses().ByName) {
    if (entry->IsA(base) && (withBase || entry->Type() != base)) all.push_back(entry);
  }
  return all;
}

bool DerivesFrom(const std::type_info& type, const std::type_info& base) {
  bool derives = type == base;
  // The walk cannot be stopped early, so a match is kept until it ends.
  ForEachBase(type, [&](const std::type_info& other) { derives = derives || other == base; });
  return derives;
}

const Class* ValueType::GetClass() const {
  return Type ? Class::Of(*Type) : nullptr;
}

void* ValueType::Next(void* list, std::size_t index) const {
  // If nothing can be appended, the element already at the index is used, or none beyond the end.
  if (void* added = Append(list)) return added;
  return index < Count(list) ? At(list, index) : nullptr;
}

const Field* FieldTable::Find(std::string_view nameOrKey) const {
  for (const Field& field : Fields) {
    if (field.Name == nameOrKey || field.Key == nameOrKey) return &field;
  }
  return nullptr;
}

const Operation* OperationTable::Find(std::string_view name) const {
  for (const Operation& operation : Operations) {
    if (operation.Name == name) return &operation;
  }
  return nullptr;
}

namespace describe {

// Splits at commas outside quotes and brackets: "BASE(Collider), m_Radius" gives two entries.
// Empty entries are dropped.
std::vector<std::string_view> SplitList(std::string_view list) {
  std::vector<std::string_view> entries;
  int depth = 0;
  bool isQuoted = false;
  std::size_t start = 0;
  for (std::size_t i = 0; i <= list.size(); ++i) {
    // An imagined comma after the text closes the last entry.
    const char c = i < list.size() ? list[i] : ',';
    if (c == '"') isQuoted = !isQuoted;
    if (isQuoted) continue;
    if (c == '(' || c == '{' || c == '<') ++depth;
    if (c == ')' || c == '}' || c == '>') --depth;
    if (c != ',' || (depth > 0 && i < list.size())) continue;
    const std::string_view entry = Trim(list.substr(start, i - start));
    if (!entry.empty()) entries.push_back(entry);
    start = i + 1;
  }
  return entries;
}

std::string_view MemberName(std::string_view entry) {
  // The last word of the last argument.
  while (entry.ends_with(')')) entry.remove_suffix(1);
  // "BASE(Collider)" has lost its bracket here and gives "Collider", while a plain "m_Radius"
  // stays whole.
  const std::size_t end = entry.find_last_of(" ,:&(.");
  return end == std::string_view::npos ? entry : entry.substr(end + 1);
}

std::shared_ptr<void> Hold(void* value, void (*destroy)(void*)) {
  return {value, destroy};
}

void FieldLister::Begin(const void* start, std::string_view names) {
  Start = start;
  // The entries and later the field names are views of this text, so it must live as long as the
  // table.
  Entries = SplitList(names);
}

namespace {

const Class& RegisteredClassOf(const std::type_info& type) {
  if (const Class* known = Class::Of(type)) return *known;
  std::fprintf(stderr, "%s lists members but is not registered\n", Demangle(type).c_str());
  std::abort();
}

// Without this check, readers would silently leave a record without a table at its defaults.
void RequireTable(const ValueType& type) {
  if (type.Kind == ValueKind::Record) RegisteredClassOf(*type.Type);
  // Follows lists down to their elements, so a list of records is checked too.
  if (type.Element != nullptr) RequireTable(type.Element());
}

}  // namespace

void FieldLister::Put(const void* member, const ValueType& (*type)(), int form, const char* key) {
  RequireTable(type());
  // Entries are matched only by position. Put and PutBase must therefore be called once for each
  // entry, in the order of the text.
  const std::string_view name = MemberName(Entries.at(Next++));
  // Stored relative to the start of the object, so one table serves all instances.
  const auto offset = uint32_t(static_cast<const char*>(member) - static_cast<const char*>(Start));
  Table.Fields.push_back({name, key ? std::string_view(key) : name, form, offset, &type()});
}

void FieldLister::PutBase(const void* base, const std::type_info& type) {
  // Skips the entry that names the base.
  ++Next;
  const auto offset = uint32_t(static_cast<const char*>(base) - static_cast<const char*>(Start));
  for (Field field : RegisteredClassOf(type).Fields().Fields) {
    // The offsets of the base count from its own start: with the base at 8, a field at 16 moves to
    // 24. The loop changes a copy, because the base's table is shared.
    field.Offset += offset;
    Table.Fields.push_back(field);
  }
}

}  // namespace describe
}  // namespace engine
