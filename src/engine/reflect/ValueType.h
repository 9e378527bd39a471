#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Asset;
class BindingList;
class Class;
class EnumTable;
class Tracked;
template <class T>
class Shared;

enum class ValueKind : uint8_t {
  Bool,
  Int8,
  UInt8,
  Int16,
  UInt16,
  Int32,
  UInt32,
  Int64,
  UInt64,
  Float,
  Double,
  Text,       // std::string
  Enum,       // of any size; see Size
  Floats,     // vectors, quaternions, colours, rectangles: Size / 4 floats
  Date,       // DateTime
  Record,     // a record by value
  Shared,     // Shared<record>; may be none
  List,       // List, std::vector, std::array; a List may be none
  Map,        // Dict, OrderedMap; a Dict may be none
  Reference,  // Ref to an object, component or other tracked thing
  AssetOf,    // Shared<asset>
  Bindings,   // the event of a widget
  Opaque,     // known only to its own class; readers and writers skip it
};

// Describes the type of a member for readers and writers. There is one object for each type,
// created on first use, so types are compared by address. Function pointers that do not apply to
// the kind are null.
struct ValueType {
  ValueKind Kind = ValueKind::Opaque;
  uint32_t Size = 0;
  const std::type_info* Own = nullptr;  // the member's type
  // The class of a record, an asset or a reference. For an event, the type of its value, if it has
  // one.
  const std::type_info* Type = nullptr;
  const EnumTable& (*Enum)() = nullptr;
  // The type of the elements of a list or dictionary, of the record in a Shared, or of the number
  // behind an enumeration.
  const ValueType& (*Element)() = nullptr;
  const ValueType& (*Key)() = nullptr;  // only for dictionaries

  // Creates a value with the default constructor.
  std::shared_ptr<void> (*New)() = nullptr;
  void (*Assign)(void* to, const void* from) = nullptr;

  // Only for Shared, List, Map, Reference and AssetOf.
  bool (*IsNone)(const void* value) = nullptr;
  void (*SetNone)(void* value) = nullptr;
  // Shared: creates a record of the declared class. List and Map: makes the value empty instead of
  // none.
  void (*Make)(void* value) = nullptr;

  // Shared: the record. List: an element. Map: a value, by its position.
  std::size_t (*Count)(const void* value) = nullptr;
  void* (*At)(void* value, std::size_t index) = nullptr;
  const void* (*KeyAt)(const void* value, std::size_t index) = nullptr;
  // List: adds an element at the end. None if the list has a fixed size and is full.
  void* (*Append)(void* value) = nullptr;
  // Map: the value for the key, which is added if it is missing.
  void* (*Insert)(void* value, const void* key) = nullptr;

  // For Shared records that derive from Tracked. They may have a derived class. Setting a record of
  // another class returns false and leaves none.
  std::shared_ptr<Tracked> (*GetRecord)(const void* value) = nullptr;
  bool (*SetRecord)(void* value, const std::shared_ptr<Tracked>& record) = nullptr;
  Tracked* (*GetReference)(const void* value) = nullptr;
  bool (*SetReference)(void* value, Tracked* target) = nullptr;
  std::shared_ptr<Asset> (*GetAsset)(const void* value) = nullptr;
  bool (*SetAsset)(void* value, const std::shared_ptr<Asset>& asset) = nullptr;
  BindingList* (*GetBindings)(void* value) = nullptr;

  // The class for Record, Shared, Reference and AssetOf, if it is registered.
  const Class* GetClass() const;
  // List: the element at the index, for filling the list from its start. None if no more elements
  // fit.
  void* Next(void* list, std::size_t index) const;
};

// One member in the FIELDS of a class.
struct Field {
  std::string_view Name;  // as in the declaration
  std::string_view Key;   // set with AS; otherwise the name
  int Form = 0;           // set with AS; otherwise 0
  uint32_t Offset = 0;
  const ValueType* Type = nullptr;

  void* In(void* record) const { return static_cast<char*>(record) + Offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

// The members in the FIELDS of a class, in order. BASE is replaced by the members of the base.
struct FieldTable {
  std::vector<Field> Fields;

  // Finds a member by its name or its key. None if there is no such member.
  const Field* Find(std::string_view nameOrKey) const;
};

// An operation that files can call by name.
struct Operation {
  std::string_view Name;
  const ValueType* Argument = nullptr;  // none if it takes no argument
  std::function<void(Tracked& target, const void* argument)> Call;
};

struct OperationTable {
  std::vector<Operation> Operations;

  const Operation* Find(std::string_view name) const;
};

}  // namespace engine
