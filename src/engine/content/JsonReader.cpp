/*
 * Parses JSON straight into described values, event by event. An opening bracket pushes a Level
 * and a closing one pops it, while Next turns the top level into the place of the coming value:
 * the member named by the last key, the entry of a map or the next element of a list. Next
 * advances the list, so it must be called just once per value. A value without a place is skipped
 * together with its contents. Misfits are reported and do not stop the parse, but broken JSON and
 * too deep nesting do.
 */
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/content/Json.h"
#include "engine/content/ValueText.h"
#include "engine/core/Log.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Integers.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// Counts the brackets open at once, including those of skipped values. The 201st ends the parse
// with an error.
constexpr std::size_t MaxDepth = 200;

// A number, boolean or string from the file.
struct Scalar {
  std::string_view Text;
  double Number = 0;
  int64_t Whole = 0;
  bool IsNumber = false;
  bool IsWhole = false;

  // The boolean false counts as the number 0, but the string "0" does not, so that string still
  // overwrites a default.
  bool IsZero() const { return IsNumber && Number == 0; }
};

std::optional<int64_t> ReadWhole(const ValueType& type, const Scalar& scalar) {
  if (type.Kind == ValueKind::Enum && !scalar.IsNumber) {
    // A string must match the name of a member exactly. The text "3" is not taken as the number 3
    // here.
    for (const auto& [name, value] : type.Enum().Members()) {
      if (name == scalar.Text) return value;
    }
    return std::nullopt;
  }
  if (scalar.IsNumber) {
    // Only an unsigned member can take a number beyond the signed range.
    const bool isTooBig = scalar.Whole < 0 && scalar.Number > 0 && type.Kind != ValueKind::UInt64;
    // The number 18446744073709551615 arrives with Whole at -1 and a positive Number. These
    // opposite signs reveal the wrap, and only UInt64 may take such a value. A fraction such as
    // 2.5 is not whole and gives nothing.
    return scalar.IsWhole && !isTooBig ? std::optional(scalar.Whole) : std::nullopt;
  }
  if (type.Kind == ValueKind::Bool) {
    if (EqualsIgnoreCase(Trim(scalar.Text), "true")) return 1;
    if (EqualsIgnoreCase(Trim(scalar.Text), "false")) return 0;
  }
  return TryParseInt64(scalar.Text);
}

template <class T>
bool StoreOrClear(void* value, const std::optional<T>& read) {
  *static_cast<T*>(value) = read.value_or(T());
  return read.has_value();
}

// A value that does not fit becomes zero. Returns whether it fits.
bool ReadScalar(const ValueType& type, void* value, const Scalar& scalar) {
  const auto number = [&]<class T>(T most) {
    const auto read = scalar.IsNumber ? std::optional(scalar.Number) : TryParseDouble(scalar.Text);
    // The type of `most` decides the type of the result. For a float, 1e39 lies beyond the limit
    // and gives nothing, which avoids an undefined conversion. NaN fails the comparison too.
    return read && std::fabs(*read) <= most ? std::optional(T(*read)) : std::nullopt;
  };
  switch (type.Kind) {
    case ValueKind::Text:
      static_cast<std::string*>(value)->assign(scalar.Text);
      return true;
    case ValueKind::Float:
      return StoreOrClear(value, number(std::numeric_limits<float>::max()));
    case ValueKind::Double:
      return StoreOrClear(value, number(std::numeric_limits<double>::max()));
    case ValueKind::Date:
      return StoreOrClear(value, DateTime::TryParse(scalar.Text));
    default:
      break;
  }
  // A kind that holds no integer keeps what it has, and the value counts as a misfit.
  if (!HoldsInteger(type)) return false;
  const std::optional<int64_t> whole = ReadWhole(type, scalar);
  if (whole && SetInteger(type, value, *whole)) return true;
  // For a bool, a whole number that SetInteger refuses still becomes true, and anything unreadable
  // becomes false. Both are misfits.
  SetInteger(type, value, whole && type.Kind == ValueKind::Bool ? 1 : 0);
  return false;
}

// Finds a member by its key. The rows of a table always have the same order, so the search starts
// after the last member found.
const Field* FindMember(const FieldTable& table, std::string_view key, std::size_t& start) {
  const std::vector<Field>& fields = table.Fields;
  for (std::size_t i = 0; i < fields.size(); ++i) {
    // With 3 members and the last one found at place 2, `start` is 3, and 3 % 3 wraps round to 0.
    // All members are tried before giving up, so keys in another order are found too, just more
    // slowly.
    const std::size_t place = (start + i) % fields.size();
    if (fields[place].Key != key) continue;
    start = place + 1;
    return &fields[place];
  }
  return nullptr;
}

// Sets the members while the text is parsed, without building a tree first.
class JsonReader : public nlohmann::json_sax<nlohmann::json> {
 public:
  JsonReader(const ValueType& type, void* value, const JsonOptions& options)
      : m_Root{&type, value}, m_Options(options) {}

  std::string Problem;

  bool null() override {
    // Next has to run even if the null is then ignored, or the following elements of a list would
    // land one place too early.
    const Place place = Next();
    if (place.Value == nullptr || m_Options.KeepsDefaults) return true;
    if (place.Type->SetNone != nullptr) place.Type->SetNone(place.Value);
    if (place.Type->Kind == ValueKind::Text) static_cast<std::string*>(place.Value)->clear();
    Report(*place.Type, "null");
    return true;
  }
  bool boolean(bool isTrue) override {
    // A boolean is passed on as the number 1 or 0 with a text, so it fits numeric and text members
    // as well.
    return Take({isTrue ? "true" : "false", double(isTrue), isTrue, true, true});
  }
  bool number_integer(int64_t number) override { return TakeWhole(number, double(number)); }
  bool number_unsigned(uint64_t number) override {
    return TakeWhole(int64_t(number), double(number));
  }
  bool number_float(double number, const std::string& text) override {
    // Below 9e18 a number surely fits into int64_t, so the conversion is defined. This lets 3.0 or
    // 1e3 fill an integer member.
    const bool isWhole = std::fabs(number) < 9e18 && std::trunc(number) == number;
    return Take({text, number, isWhole ? int64_t(number) : 0, true, isWhole});
  }
  bool string(std::string& text) override { return Take({text}); }
  bool binary(nlohmann::json::binary_t&) override { return true; }

  bool start_object(std::size_t) override {
    Place place = Next();
    // Steps through the pointer, so that the braces fill the object behind it, be it a map or a
    // record.
    if (place.Value != nullptr && place.Type->Kind == ValueKind::Shared && place.Type->Make) {
      place.Type->Make(place.Value);
      place = {&place.Type->Element(), place.Type->At(place.Value, 0)};
    }
    if (place.Value != nullptr && place.Type->Kind == ValueKind::Map) {
      place.Type->Make(place.Value);
      // One key object serves the whole map: key() overwrites it, and Next then inserts an entry
      // with it.
      return Enter(place, place.Type->Key().New());
    }
    const Class* record = place.Value != nullptr && place.Type->Kind == ValueKind::Record
                              ? place.Type->GetClass()
                              : nullptr;
    if (record != nullptr) return Enter(place, nullptr, &record->Fields());
    if (place.Value != nullptr) Report(*place.Type, "{...}");
    // A skipped object needs a level as well, because end_object pops one in any case. Having no
    // place, it makes Next skip all that is inside.
    return Enter({});
  }
  bool key(std::string& key) override {
    Level& level = m_Levels.back();
    if (level.Fields != nullptr) {
      // For an unknown key this sets Member to null, so Next finds no place and the value is
      // passed over.
      level.Member = FindMember(*level.Fields, key, level.Index);
      if (level.Member == nullptr) Report(key);
    } else if (level.MapKey) {
      ReadScalar(level.Here.Type->Key(), level.MapKey.get(), {key});
    }
    return true;
  }
  bool end_object() override { return Leave(); }

  bool start_array(std::size_t) override {
    const Place place = Next();
    if (place.Value == nullptr) return Enter({});
    if (place.Type->Kind == ValueKind::Floats) return Enter(place);
    if (place.Type->Kind != ValueKind::List) {
      Report(*place.Type, "[...]");
      return Enter({});
    }
    place.Type->Make(place.Value);
    return Enter(place);
  }
  bool end_array() override { return Leave(); }

  bool parse_error(std::size_t, const std::string&,
                   const nlohmann::json::exception& error) override {
    Problem = error.what();
    return false;
  }

 private:
  // The target of a value. Without one, the value is skipped.
  struct Place {
    const ValueType* Type = nullptr;
    void* Value = nullptr;
  };
  struct Level {
    Place Here;
    std::shared_ptr<void> MapKey;
    const FieldTable* Fields = nullptr;
    const Field* Member = nullptr;
    std::size_t Index = 0;
  };

  Place Next() {
    if (m_Levels.empty()) return m_Root;
    Level& level = m_Levels.back();
    const auto [type, value] = level.Here;
    if (value == nullptr) return {};
    if (level.Fields != nullptr) {
      return level.Member ? Place{level.Member->Type, level.Member->In(value)} : Place();
    }
    if (level.MapKey) return {&type->Element(), type->Insert(value, level.MapKey.get())};
    if (type->Kind == ValueKind::Floats) {
      // A Size of 12 has room for three floats. A fourth would need 16 bytes, so it gets no place
      // and is dropped without a report.
      const bool fits = (level.Index + 1) * sizeof(float) <= type->Size;
      return {&m_Float, fits ? static_cast<float*>(value) + level.Index++ : nullptr};
    }
    return {&type->Element(), type->Next(value, level.Index++)};
  }
  bool TakeWhole(int64_t number, double value) {
    char digits[24];
    const auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
    return Take({{digits, std::size_t(end - digits)}, value, number, true, true});
  }
  bool Take(const Scalar& scalar) {
    const Place place = Next();
    if (place.Value == nullptr) return true;
    const Field* member = m_Levels.empty() ? nullptr : m_Levels.back().Member;
    // Member is null inside lists and maps, so a zero is stored there even if defaults are kept.
    // In a record the zero is dropped before Convert could see it.
    if (m_Options.KeepsDefaults && member != nullptr && scalar.IsZero()) return true;
    const bool hasForm = member != nullptr && member->Form != 0 && m_Options.Convert;
    if (hasForm && m_Options.Convert(*member, place.Value, scalar.Text)) return true;
    if (!ReadScalar(*place.Type, place.Value, scalar)) Report(*place.Type, scalar.Text);
    return true;
  }

  // Tells of a value that its place cannot hold.
  void Report(const ValueType& type, std::string_view value) const {
    if (m_Options.OnMisfit) m_Options.OnMisfit(Misfit({}, value, DescribeKind(type)));
  }
  // Tells of a key without a member.
  void Report(const std::string& key) const {
    if (m_Options.OnMisfit) m_Options.OnMisfit(Misfit(key, {}, {}));
  }
  JsonMisfit Misfit(std::string_view key, std::string_view value, std::string_view kind) const {
    JsonMisfit misfit{.Value = std::string(value), .Kind = kind};
    for (const Level& level : m_Levels) {
      // The level whose key was not found has no Member, so the key itself stands in for it.
      const std::string_view member = level.Member ? level.Member->Key : key;
      if (level.Fields != nullptr) {
        misfit.Column += misfit.Column.empty() ? "" : ".";
        misfit.Column += member;
      } else if (&level == &m_Levels.front()) {
        // Next has already advanced the index, hence the - 1. For the third number of "range" in
        // the fifth row, the outer Index is 5 and gives Row 4, the record adds "range", and the
        // inner Index of 3 adds "[2]".
        misfit.Row = level.Index - 1;
      } else if (level.Index > 0) {
        misfit.Column += "[" + std::to_string(level.Index - 1) + "]";
      }
    }
    return misfit;
  }

  bool Enter(Place place, std::shared_ptr<void> mapKey = nullptr,
             const FieldTable* fields = nullptr) {
    if (m_Levels.size() >= MaxDepth) {
      Problem = "it is nested too deeply";
      return false;
    }
    m_Levels.push_back({place, std::move(mapKey), fields});
    return true;
  }
  bool Leave() {
    m_Levels.pop_back();
    return true;
  }

  Place m_Root;
  const JsonOptions& m_Options;
  std::vector<Level> m_Levels;
  // Floats have no element type of their own. Next hands out a pointer to this one, so it must
  // live as long as the reader.
  ValueType m_Float{.Kind = ValueKind::Float, .Size = sizeof(float)};
};

}  // namespace

std::string JsonMisfit::Describe() const {
  if (Kind.empty()) return "there is no column " + Column;
  return Format("{0} is \"{1}\", which is not {2}", Column, Value, Kind);
}

bool ReadJson(std::string_view text, const ValueType& type, void* value,
              const JsonOptions& options) {
  JsonReader reader(type, value, options);
  // Text behind the end of the value is an error too, and by then the value has already been
  // filled.
  if (nlohmann::json::sax_parse(text.begin(), text.end(), &reader)) return true;
  LogError("a JSON text cannot be read: " + reader.Problem);
  return false;
}

}  // namespace engine
