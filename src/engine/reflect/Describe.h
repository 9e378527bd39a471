/*
 * Turns a C++ type into a table of function pointers, so that code without templates can read,
 * fill, create and copy a value through a void pointer. TypeOf holds one ValueType for a type;
 * Describe fills it at compile time, choosing the kind and leaving lists, maps, shared records and
 * references to a helper. A description refers to other types by the address of their TypeOf
 * function, which is called later, so a record may contain a list of itself. ClassBuilder objects
 * run during static initialization and store functions that list fields and operations, without
 * calling them.
 */
#pragma once

#include <array>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/core/Component.h"
#include "engine/core/Hooks.h"
#include "engine/core/Ref.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Dict.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "engine/text/DateTime.h"

// Creates the run-time description of a class from its FIELDS and OPERATIONS. Include this only in
// .cpp files.
//   REGISTER_CLASS(VornLayerGacha, "Zarn.Vorn.Layer.VornLayerGacha");  if files use its name
//   REGISTER_RECORD(JoinLobbyResponse);                                if it is only a member's
//   type
#define REGISTER_CLASS(Type, fullName) \
  static const ::engine::ClassBuilder DESCRIBE_NAME(__COUNTER__)((Type*)nullptr, fullName)
#define REGISTER_RECORD(Type) REGISTER_CLASS(Type, "")
// The extra macro step lets __COUNTER__ become a number before ## joins it to the name.
// Registrations then get names such as classRegistration0 and classRegistration1, and one .cpp can
// hold several.
#define DESCRIBE_NAME(counter) DESCRIBE_JOIN(classRegistration, counter)
#define DESCRIBE_JOIN(a, b) DESCRIBE_JOIN_NOW(a, b)
#define DESCRIBE_JOIN_NOW(a, b) a##b

namespace engine {

// Declared early because the helpers below take its address, while its definition needs Describe.
template <class T>
const ValueType& TypeOf();

namespace describe {

// Matches templates whose parameters are all types, such as List<int>. A class derived from one
// does not match.
template <class T, template <class...> class Of>
struct IsSpecialization : std::false_type {};
template <template <class...> class Of, class... Args>
struct IsSpecialization<Of<Args...>, Of> : std::true_type {};
template <class T, template <class...> class Of>
constexpr bool Is = IsSpecialization<T, Of>::value;

// The size in std::array is a number, not a type, so IsSpecialization cannot match it.
template <class T>
struct IsStdArray : std::false_type {};
template <class T, std::size_t N>
struct IsStdArray<std::array<T, N>> : std::true_type {};

template <class T>
constexpr bool IsFloats =
    std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Vector4> ||
    std::is_same_v<T, Quaternion> || std::is_same_v<T, Color> || std::is_same_v<T, Rect> ||
    std::is_same_v<T, Bounds> || std::is_same_v<T, Matrix4>;

// Goes by size and sign, so differently named integer types of the same size share a kind. The
// three tests come first because float is signed and has 4 bytes: the switch would call it Int32.
template <class T>
constexpr ValueKind NumberKind() {
  if constexpr (std::is_same_v<T, bool>) return ValueKind::Bool;
  if constexpr (std::is_same_v<T, float>) return ValueKind::Float;
  if constexpr (std::is_same_v<T, double>) return ValueKind::Double;
  constexpr bool isSigned = std::is_signed_v<T>;
  switch (sizeof(T)) {
    case 1:
      return isSigned ? ValueKind::Int8 : ValueKind::UInt8;
    case 2:
      return isSigned ? ValueKind::Int16 : ValueKind::UInt16;
    case 4:
      return isSigned ? ValueKind::Int32 : ValueKind::UInt32;
    default:
      return isSigned ? ValueKind::Int64 : ValueKind::UInt64;
  }
}

// Nothing is checked here: the pointer must be the address of exactly the T for which the
// description was made.
template <class T>
T& As(void* value) {
  return *static_cast<T*>(value);
}
template <class T>
const T& As(const void* value) {
  return *static_cast<const T*>(value);
}

// List, std::vector and std::array.
template <class T>
constexpr void DescribeList(ValueType& type) {
  using Element = typename std::remove_cvref_t<decltype(*std::declval<T&>().begin())>;
  type.Kind = ValueKind::List;
  type.Element = &TypeOf<Element>;
  // A List is a handle that can be none. Count then gives 0, but At and Append go through Items(),
  // which throws for none.
  if constexpr (Is<T, List>) {
    type.IsNone = [](const void* v) { return !As<T>(v); };
    type.SetNone = [](void* v) { As<T>(v) = nullptr; };
    // Puts a new list into this handle. Other handles that shared the old list keep it.
    type.Make = [](void* v) { As<T>(v) = T::New(); };
    type.Count = [](const void* v) { return As<T>(v) ? As<T>(v).Items().size() : 0; };
    type.At = [](void* v, std::size_t i) -> void* { return &As<T>(v).Items().at(i); };
    // Growing a vector may move its elements, so the pointer holds only until the next Append.
    type.Append = [](void* v) -> void* { return &As<T>(v).Items().emplace_back(); };
  } else {
    type.IsNone = [](const void*) { return false; };
    type.Count = [](const void* v) { return As<T>(v).size(); };
    type.At = [](void* v, std::size_t i) -> void* { return &As<T>(v).at(i); };
    if constexpr (IsStdArray<T>::value) {
      // An array has a fixed size: it is reset to default elements instead of emptied, and Append
      // has no place to offer.
      type.SetNone = type.Make = [](void* v) { As<T>(v) = T(); };
      type.Append = [](void*) -> void* { return nullptr; };
    } else {
      // A vector has no state for none, so setting none empties it, and IsNone still says false
      // afterwards.
      type.SetNone = type.Make = [](void* v) { As<T>(v).clear(); };
      type.Append = [](void* v) -> void* { return &As<T>(v).emplace_back(); };
    }
  }
}

// Entries are reached by position, in the order in which they were added. At and KeyAt do not
// check the index, so it must be below Count.
template <class T>
constexpr void DescribeMap(ValueType& type) {
  using Entry = std::remove_cvref_t<decltype(*std::declval<T&>().begin())>;
  using K = std::remove_cvref_t<typename Entry::first_type>;
  using V = typename Entry::second_type;
  type.Kind = ValueKind::Map;
  type.Key = &TypeOf<K>;
  type.Element = &TypeOf<V>;
  type.At = [](void* v, std::size_t i) -> void* { return &(As<T>(v).begin() + i)->second; };
  type.KeyAt = [](const void* v, std::size_t i) -> const void* {
    return &(As<T>(v).begin() + i)->first;
  };
  if constexpr (Is<T, Dict>) {
    type.IsNone = [](const void* v) { return !As<T>(v); };
    type.SetNone = [](void* v) { As<T>(v) = nullptr; };
    type.Make = [](void* v) { As<T>(v) = T::New(); };
    type.Count = [](const void* v) { return As<T>(v) ? std::size_t(As<T>(v).Count()) : 0; };
    // Adds a default value and returns its address for the caller to fill. If the key exists, Add
    // changes nothing and the address is that of the present value. A later Insert may move the
    // entries.
    type.Insert = [](void* v, const void* key) -> void* {
      As<T>(v).Add(As<K>(key), V());
      return As<T>(v).Find(As<K>(key));
    };
  } else {
    type.IsNone = [](const void*) { return false; };
    type.SetNone = type.Make = [](void* v) { As<T>(v).Clear(); };
    type.Count = [](const void* v) { return std::size_t(As<T>(v).Count()); };
    type.Insert = [](void* v, const void* key) -> void* {
      As<T>(v).Add(As<K>(key), V());
      return As<T>(v).Find(As<K>(key));
    };
  }
}

// Describes a shared record like a list of at most one element: Count is 0 or 1, and At gives the
// record. Assets get neither Element nor At, so a walk over values does not enter them.
template <class T>
constexpr void DescribeShared(ValueType& type) {
  using Record = typename T::Element;
  type.Type = &typeid(Record);
  type.IsNone = [](const void* v) { return !As<T>(v); };
  type.SetNone = [](void* v) { As<T>(v) = nullptr; };
  if constexpr (std::is_base_of_v<Asset, Record>) {
    type.Kind = ValueKind::AssetOf;
    type.GetAsset = [](const void* v) -> std::shared_ptr<Asset> { return As<T>(v).Pointer(); };
    type.SetAsset = [](void* v, const std::shared_ptr<Asset>& asset) {
      // An asset of another class fails the cast, which leaves none and returns false. A null
      // asset also leaves none, but returns true, because none was asked for.
      As<T>(v) = T(std::dynamic_pointer_cast<Record>(asset));
      return As<T>(v) || !asset;
    };
  } else {
    type.Kind = ValueKind::Shared;
    type.Element = &TypeOf<Record>;
    // An abstract record cannot be created from its declared type, so Make stays unset.
    if constexpr (!std::is_abstract_v<Record>) {
      type.Make = [](void* v) { As<T>(v) = T::New(); };
    }
    type.Count = [](const void* v) -> std::size_t { return As<T>(v) ? 1 : 0; };
    type.At = [](void* v, std::size_t) -> void* { return As<T>(v).Get(); };
    // With the pointer to Tracked, a caller can find the real class of the record, which may be
    // derived from the declared one. ValueCopier uses the presence of GetRecord to choose how to
    // copy.
    if constexpr (std::is_base_of_v<Tracked, Record>) {
      type.GetRecord = [](const void* v) -> std::shared_ptr<Tracked> { return As<T>(v).Pointer(); };
      type.SetRecord = [](void* v, const std::shared_ptr<Tracked>& record) {
        As<T>(v) = T(std::dynamic_pointer_cast<Record>(record));
        return As<T>(v) || !record;
      };
    }
  }
}

// Takes the T out of Ref<T>.
template <class T>
struct RefTarget;
template <class T>
struct RefTarget<Ref<T>> {
  using Type = T;
};

template <class T>
constexpr void DescribeReference(ValueType& type) {
  using Target = typename RefTarget<T>::Type;
  type.Kind = ValueKind::Reference;
  type.Type = &typeid(Target);
  type.IsNone = [](const void* v) { return !As<T>(v); };
  type.SetNone = [](void* v) { As<T>(v) = nullptr; };
  type.GetReference = [](const void* v) -> Tracked* { return As<T>(v).Get(); };
  type.SetReference = [](void* v, Tracked* target) {
    // As with assets, a target of the wrong class leaves none and returns false, while a null
    // target returns true.
    As<T>(v) = dynamic_cast<Target*>(target);
    return As<T>(v) || target == nullptr;
  };
}

// Takes a null pointer just to pick the overload, so no event is needed, and a class derived from
// a BoundEvent matches too. Only the first argument counts: BoundEvent<int, float> gives int.
constexpr const std::type_info* EventValueOf(BoundEvent<>*) {
  return nullptr;
}
template <class First, class... Rest>
constexpr const std::type_info* EventValueOf(BoundEvent<First, Rest...>*) {
  return &typeid(First);
}

// Creates all shared pointers in one place. With make_shared, each type would add its own code.
std::shared_ptr<void> Hold(void* value, void (*destroy)(void*));
// The deleter is made where T is known, so the std::shared_ptr<void> still runs the right
// destructor. The parentheses in new T() make plain numbers start at zero.
template <class T>
std::shared_ptr<void> NewValue() {
  return Hold(new T(), [](void* value) { delete static_cast<T*>(value); });
}

// The first matching branch decides the kind. Functions that do not apply keep the defaults of
// ValueType; ValueCopier compares Assign and GetRecord with nullptr for this reason.
template <class T>
constexpr ValueType Describe() {
  ValueType type;
  type.Size = sizeof(T);
  type.Own = &typeid(T);
  if constexpr (std::is_default_constructible_v<T>) type.New = &NewValue<T>;
  // For derived records, assigning would copy only the members of the base.
  if constexpr (std::is_copy_assignable_v<T> && !std::is_polymorphic_v<T>) {
    type.Assign = [](void* to, const void* from) { As<T>(to) = As<T>(from); };
  }
  if constexpr (std::is_enum_v<T>) {
    type.Kind = ValueKind::Enum;
    // The value T() only selects the EnumTableOf overload, which ENUM and MEMBER_ENUM declare
    // beside the enumeration. An enumeration without one does not compile here.
    type.Enum = []() -> const EnumTable& { return EnumTableOf(T()); };
    type.Element = &TypeOf<std::underlying_type_t<T>>;
  } else if constexpr (std::is_arithmetic_v<T>) {
    type.Kind = NumberKind<T>();
  } else if constexpr (std::is_same_v<T, std::string>) {
    type.Kind = ValueKind::Text;
  } else if constexpr (std::is_same_v<T, DateTime>) {
    type.Kind = ValueKind::Date;
  } else if constexpr (IsFloats<T>) {
    type.Kind = ValueKind::Floats;
  } else if constexpr (Is<T, Ref>) {
    DescribeReference<T>(type);
  } else if constexpr (Is<T, Shared>) {
    DescribeShared<T>(type);
  } else if constexpr (Is<T, Dict> || Is<T, OrderedMap>) {
    DescribeMap<T>(type);
  } else if constexpr (Is<T, List> || Is<T, std::vector> || IsStdArray<T>::value) {
    DescribeList<T>(type);
  } else if constexpr (std::is_base_of_v<BindingList, T>) {
    type.Kind = ValueKind::Bindings;
    type.Type = EventValueOf(static_cast<T*>(nullptr));
    type.GetBindings = [](void* v) -> BindingList* { return &As<T>(v); };
  } else if constexpr (requires { T::FieldNames; }) {
    // An inherited FieldNames counts too, so a class without its own FIELDS is listed with those
    // of its base.
    type.Kind = ValueKind::Record;
    type.Type = &typeid(T);
  }
  return type;
}

// Splits the text of a macro's arguments at the commas that are not inside brackets.
std::vector<std::string_view> SplitList(std::string_view list);
// The name of the member in an entry: "Kind" for "AS(Wire::Byte, Kind)", "Accept" for
// "&Popup::Accept".
std::string_view MemberName(std::string_view entry);

// Creates a table from the FIELDS of a class.
struct FieldLister {
  FieldTable Table;
  const void* Start = nullptr;
  std::vector<std::string_view> Entries;
  std::size_t Next = 0;

  // The comma fold runs from left to right, which keeps the members in the order of FIELDS.
  template <class... Members>
  void operator()(Members&&... members) {
    (Add(members), ...);
  }
  // For a plain member: form 0 and no key. The const is removed so that a const member shares the
  // description of its type.
  template <class T>
  void Add(T& member) {
    Put(&member, &TypeOf<std::remove_const_t<T>>, 0, nullptr);
  }
  // AS and BASE produce temporary wrappers. This overload and the next are more specialized than
  // the one above, so wrappers are unpacked rather than described as members.
  template <class T>
  void Add(AsField<T>& field) {
    Put(&field.Member, &TypeOf<T>, field.Form, field.Key);
  }
  template <class T>
  void Add(BaseFields<T>& base) {
    PutBase(&base.Base, typeid(T));
  }
  void Begin(const void* start, std::string_view names);
  void Put(const void* member, const ValueType& (*type)(), int form, const char* key);
  void PutBase(const void* base, const std::type_info& type);
};

template <class T>
__attribute__((no_sanitize("vptr", "null"))) void ListFields(FieldLister& lister) {
  // Only the addresses of members are needed, so no T is constructed: its constructor might need an
  // application.
  alignas(T) static char room[sizeof(T)];
  // The names and the members come from the same FIELDS arguments, so the first name belongs to
  // the first member, and so on.
  lister.Begin(room, T::FieldNames);
  reinterpret_cast<T*>(room)->Fields(lister);
}

struct OperationLister {
  // A reference, because ListOperations passes a temporary lister and keeps the table.
  OperationTable& Table;
  std::vector<std::string_view> Entries;

  // Each Add takes one entry, so the names stay in step with the member pointers.
  std::size_t Next = 0;

  template <class... Members>
  void operator()(Members... members) {
    (Add(members), ...);
  }
  // An operation without an argument has a null argument type and ignores the pointer it gets. A
  // target that is not a C makes the cast throw std::bad_cast.
  template <class C>
  void Add(void (C::*member)()) {
    Table.Operations.push_back(
        {MemberName(Entries[Next++]), nullptr,
         [member](Tracked& target, const void*) { (dynamic_cast<C&>(target).*member)(); }});
  }
  template <class C, class Arg>
  void Add(void (C::*member)(Arg)) {
    using Value = std::remove_cvref_t<Arg>;
    // The argument must point to a Value, the parameter type without reference and const. For a
    // parameter const std::string& that is a std::string.
    Table.Operations.push_back({MemberName(Entries[Next++]), &TypeOf<Value>(),
                                [member](Tracked& target, const void* argument) {
                                  (dynamic_cast<C&>(target).*member)(As<Value>(argument));
                                }});
  }
};

template <class T>
OperationTable ListOperations() {
  OperationTable table;
  T::Operations(OperationLister{table, SplitList(T::OperationNames)});
  return table;
}

}  // namespace describe

template <class T>
const ValueType& TypeOf() {
  // As a compile-time constant it is ready before any registration runs, whatever the order of the
  // .cpp files. There is one object per type, so its address can identify the type, as in the keys
  // of ValueCopier.
  static constexpr ValueType type = describe::Describe<T>();
  return type;
}

// Registers a class before main runs.
struct ClassBuilder {
  // The pointer is null and only tells the compiler T, since template arguments of a constructor
  // cannot be written out.
  template <class T>
  ClassBuilder(T*, const char* fullName) {
    Class& entry = Add(fullName, typeid(T));
    if constexpr (std::is_base_of_v<Component, T>) entry.m_Hooks = HooksOf<T>();
    // Abstract classes and those without a default constructor are registered too, but without a
    // function to create them.
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
      if constexpr (std::is_base_of_v<Tracked, T>) {
        entry.m_New = []() -> Tracked* { return new T(); };
      } else {
        entry.m_NewRecord = &describe::NewValue<T>;
      }
    }
    // Only the address is stored. Listing the fields here would run during static initialization,
    // when other classes may not be registered yet.
    if constexpr (requires { T::FieldNames; }) entry.m_ListFields = &describe::ListFields<T>;
    if constexpr (requires { T::OperationNames; }) {
      entry.m_ListOperations = &describe::ListOperations<T>;
    }
  }

 private:
  static Class& Add(const char* fullName, const std::type_info& type);
};

}  // namespace engine
