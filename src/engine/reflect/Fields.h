#pragma once

#include <string_view>
#include <type_traits>

namespace engine {

// A class lists its members once, and all readers and writers follow that list:
//   struct JoinLobbyResponse : EmptyResponse {
//     int32_t RoomId = 0;
//     RoomKind Kind = RoomKind::None;
//     int32_t Charge = 0;
//     FIELDS(BASE(EmptyResponse), RoomId, AS(Wire::Byte, Kind), AS("ammo_charge", Charge))
//   };
// Members are sent in the order of the list; BASE stands for those of the base class. AS sets a
// special format or key for a member, or both: AS("charge", AS(Wire::Byte, Charge)). The .cpp of
// the class must have one line with REGISTER_CLASS or REGISTER_RECORD.
#define FIELDS(...)                                            \
  static constexpr std::string_view FieldNames = #__VA_ARGS__; \
  template <class Each>                                        \
  void Fields(Each&& each) {                                   \
    each(__VA_ARGS__);                                         \
  }
#define BASE(Class)             \
  ::engine::BaseFields<Class> { \
    static_cast<Class&>(*this)  \
  }
#define AS(how, member) ::engine::MakeAs(how, member)

// The operations of a component that templates and animation clips can call by name. Each takes no
// argument or one. For example OPERATIONS(&Popup::Accept, &Popup::SwitchTab)
#define OPERATIONS(...)                                            \
  static constexpr std::string_view OperationNames = #__VA_ARGS__; \
  template <class Each>                                            \
  static void Operations(Each&& each) {                            \
    each(__VA_ARGS__);                                             \
  }

template <class T>
struct BaseFields {
  T& Base;
};

// A member with the format and the key from its list. The format is the value of an enumeration.
template <class T>
struct AsField {
  T& Member;
  int Form = 0;
  const char* Key = nullptr;
};

template <class T>
struct IsAsField : std::false_type {};
template <class T>
struct IsAsField<AsField<T>> : std::true_type {};

template <class How, class Member>
auto MakeAs(How how, Member&& member) {
  using Plain = std::remove_cvref_t<Member>;
  auto field = [&] {
    if constexpr (IsAsField<Plain>::value) {
      return member;
    } else {
      return AsField<std::remove_reference_t<Member>>{member};
    }
  }();
  if constexpr (std::is_enum_v<How>) {
    field.Form = int(how);
  } else {
    field.Key = how;
  }
  return field;
}

}  // namespace engine
