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
  Enum,       // of any size, see Size
  Floats,     // vectors, quaternions, colours, rectangles: Size / 4 floats
  Date,       // DateTime
  Record,     // a record by value
  Shared,     // Shared<record>; may be none
  List,       // List, std::vector, std::array; a List may be none
  Map,        // Dict, OrderedMap; a Dict may be none
  Reference,  // Ref to an object, component or other tracked thing
  AssetOf,    // Shared<asset>
  Bindings,   // a widget's event with what templates bind to it
  Opaque,     // known to its own class only: readers and writers pass it over
};

// What a reader or writer must know of a member's type. One for each type, made at first use;
// compare by address. Pointers that do not fit the kind are null.
struct ValueType {
  ValueKind Kind = ValueKind::Opaque;
  uint32_t Size = 0;
  const std::type_info* Own = nullptr;  // the member's type
  // The record's, asset's or referred class's; of the value that an event hands over, if any.
  const std::type_info* Type = nullptr;
  const EnumTable& (*Enum)() = nullptr;
  // Of a list or map; a Shared's record; the number behind an enumeration.
  const ValueType& (*Element)() = nullptr;
  const ValueType& (*Key)() = nullptr;  // Only maps have one.

  // A new value of this type, as default construction leaves it.
  std::shared_ptr<void> (*New)() = nullptr;
  void (*Assign)(void* to, const void* from) = nullptr;

  // Shared, List, Map, Reference, AssetOf
  bool (*IsNone)(const void* value) = nullptr;
  void (*SetNone)(void* value) = nullptr;
  // Shared: a new record of the declared class. List and Map: emptied, and no longer none.
  void (*Make)(void* value) = nullptr;

  // Shared: the record. List: an element; Map: a value, by place in order.
  std::size_t (*Count)(const void* value) = nullptr;
  void* (*At)(void* value, std::size_t index) = nullptr;
  const void* (*KeyAt)(const void* value, std::size_t index) = nullptr;
  // List: a new last element; none where the list has a fixed size and is full.
  void* (*Append)(void* value) = nullptr;
  // Map: the value under the key, made where there was none.
  void* (*Insert)(void* value, const void* key) = nullptr;

  // Shared records that are tracked, which may be of a derived class. Setting is false, and leaves
  // none, if the record is of another class.
  std::shared_ptr<Tracked> (*GetRecord)(const void* value) = nullptr;
  bool (*SetRecord)(void* value, const std::shared_ptr<Tracked>& record) = nullptr;
  Tracked* (*GetReference)(const void* value) = nullptr;
  bool (*SetReference)(void* value, Tracked* target) = nullptr;
  std::shared_ptr<Asset> (*GetAsset)(const void* value) = nullptr;
  bool (*SetAsset)(void* value, const std::shared_ptr<Asset>& asset) = nullptr;
  BindingList* (*GetBindings)(void* value) = nullptr;

  // The class behind Record, Shared, Reference and AssetOf, if it is registered.
  const Class* GetClass() const;
  // List: the next element while one is filled from its start; none where no more fit.
  void* Next(void* list, std::size_t index) const;
};

// One listed member.
struct Field {
  std::string_view Name;  // as declared
  std::string_view Key;   // as AS gives it, else the name
  int Form = 0;           // as AS gives it, else 0
  uint32_t Offset = 0;
  const ValueType* Type = nullptr;

  void* In(void* record) const { return static_cast<char*>(record) + Offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

// The members of a class in the order of its list, its base's where the list names the base.
struct FieldTable {
  std::vector<Field> Fields;

  // By name or key; none where there is no such member.
  const Field* Find(std::string_view nameOrKey) const;
};

// One operation that files may call by name.
struct Operation {
  std::string_view Name;
  const ValueType* Argument = nullptr;  // none: it takes nothing
  std::function<void(Tracked& target, const void* argument)> Call;
};

struct OperationTable {
  std::vector<Operation> Operations;

  const Operation* Find(std::string_view name) const;
};

}  // namespace engine
