/*
 * Turns a typed line into a request for the battle server. The first word selects a Kind, which
 * says what values must follow, and Fill checks those values and stores them in the fields that
 * the kind uses. Whatever depends on the tables or the selected actor comes in through
 * DebugCommandWorld. An unknown command or an unfit value gives a null request.
 */
#include "debug/DebugCommand.h"

#include <unordered_map>
#include <vector>

#include "engine/text/Strings.h"

namespace debug {
namespace {

using engine::TryParseFloat;
using engine::TryParseInt;

// Describes the values that a command takes, not its effect. A new kind needs its own branch in
// Fill, or else the default case refuses it.
enum class Kind {
  Plain,
  Target,
  SelectedTarget,
  Integer,
  Number,
  Switch,
  Monster,
  Count,
  Area,
  Class
};

const std::unordered_map<std::string_view, Kind>& Commands() {
  static const std::unordered_map<std::string_view, Kind> commands = {
      {"spawnbag", Kind::Plain},
      {"knockself", Kind::Plain},
      {"forcestart", Kind::Plain},
      {"restorehp", Kind::Plain},
      {"spawnallequipments", Kind::Plain},
      {"killself", Kind::Plain},
      {"spawnshop", Kind::Plain},
      {"spawnallitems", Kind::Plain},
      {"rescueself", Kind::Plain},
      {"knocktarget", Kind::Target},
      {"killtarget", Kind::SelectedTarget},
      {"spawnitem", Kind::Integer},
      {"setbot", Kind::Integer},
      {"setlevel", Kind::Integer},
      {"addmoney", Kind::Integer},
      {"spawnequipment", Kind::Integer},
      {"damageself", Kind::Integer},
      {"notification", Kind::Integer},
      {"setspeed", Kind::Number},
      {"setaspd", Kind::Number},
      {"shownavmesh", Kind::Switch},
      {"weaponmenu", Kind::Switch},
      {"zerocooldown", Kind::Switch},
      {"ignorezonedamage", Kind::Switch},
      {"setinvincible", Kind::Switch},
      {"debuglog", Kind::Switch},
      {"spawnmonster", Kind::Monster},
      {"spawnbot", Kind::Count},
      {"spawnareaeffect", Kind::Area},
      {"spawnclassally", Kind::Class},
      {"spawnclassenemy", Kind::Class}};
  return commands;
}

std::optional<net::ZarnAreaEffect> ParseArea(std::string_view text) {
  const auto& members = EnumTableOf(net::ZarnAreaEffect()).Members();
  if (const auto number = TryParseInt(text)) {
    // A number is cast straight to the enum, so this bound relies on values that run from 0
    // without gaps. With five members, 0 to 4 pass and 5 is refused.
    if (*number < 0 || *number >= int(members.size())) return std::nullopt;
    return net::ZarnAreaEffect(*number);
  }
  return engine::ParseEnum<net::ZarnAreaEffect>(text);
}

// False if the values do not fit the command.
bool Fill(net::DebugingToolRequest& request, Kind kind, const std::vector<std::string_view>& values,
          const DebugCommandWorld& world) {
  // The kinds handled before the count check ignore further words, so "knockself now" still works.
  if (kind == Kind::Plain) return true;
  if (kind == Kind::Target) {
    // Without a selection this is -1, and the request is sent all the same.
    request.TargetID = world.SelectedUid;
    return true;
  }
  if (kind == Kind::SelectedTarget) {
    request.TargetID = world.SelectedUid;
    request.TargetType = world.SelectedType.value_or(0);
    // Here a selection is required, because the server needs the type to find the actor.
    return world.SelectedType.has_value();
  }
  // Guards the access to values[0] and values[1] below. Both "setlevel" and "setlevel 1 2" are
  // refused.
  if (values.size() != (kind == Kind::Class ? 2u : 1u)) return false;
  const std::optional<int32_t> number = TryParseInt(values[0]);
  switch (kind) {
    case Kind::Integer:
    case Kind::Count:
      request.IntValue = number.value_or(0);
      // Any integer fits Integer, even a negative one, but Count needs at least 1.
      return number && (kind == Kind::Integer || *number > 0);
    case Kind::Number:
      request.FloatValue = TryParseFloat(values[0]).value_or(0);
      return TryParseFloat(values[0]).has_value();
    case Kind::Switch:
      // An empty optional equals neither 0 nor 1, so "on" is refused just like "2".
      request.IsTrue = number == 1;
      return number == 0 || number == 1;
    case Kind::Monster: {
      const auto name = world.FindMonster ? world.FindMonster(values[0]) : std::nullopt;
      // The server compares this text with the lower-case name of each row, so it must be sent in
      // lower case.
      if (name) request.Text = engine::ToLower(*name);
      return name.has_value();
    }
    case Kind::Area: {
      const auto area = ParseArea(values[0]);
      request.AreaEffect = area.value_or(net::ZarnAreaEffect());
      return area.has_value();
    }
    case Kind::Class: {
      const std::optional<int32_t> amount = TryParseInt(values[1]);
      request.CharacterType = request.Command == "spawnclassally"
                                  ? framework::ZarnCharacterType::Ally
                                  : framework::ZarnCharacterType::Enemy;
      // Both commands become the one that the server knows. The side is read from the old name, so
      // this must stay after it.
      request.Command = "spawnclass";
      request.IntValue = number.value_or(0);
      request.IntValue2 = amount.value_or(0);
      // IsWeapon is asked only once the number is known to be valid.
      return number && world.IsWeapon && world.IsWeapon(*number) && amount && *amount >= 1 &&
             *amount <= 10;
    }
    default:
      return false;
  }
}

}  // namespace

engine::Shared<net::DebugingToolRequest> ParseDebugCommand(std::string_view line,
                                                           const DebugCommandWorld& world) {
  std::vector<std::string_view> words = engine::Split(line, " ");
  if (words.empty()) return nullptr;
  const auto command = Commands().find(words[0]);
  if (command == Commands().end()) return nullptr;
  auto request = engine::Shared<net::DebugingToolRequest>::New();
  request->Command = words[0];
  // Leaves only the values, so that values[0] in Fill is the word after the command.
  words.erase(words.begin());
  return Fill(*request, command->second, words, world) ? request : nullptr;
}

}  // namespace debug
