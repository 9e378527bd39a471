/*
 * Chooses the names shown for both sides of a kill. A monster's name comes from the local table by
 * its id; without a matching row, the name in the record is used.
 */
#include "ui/hud/notices/KillNames.h"

#include "data/localize/LocalizeSystem.h"
#include "data/tables/CharacterTables.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "ui/widgets/Catalogue.h"

namespace ui {
namespace {

// The server leaves a monster's name to each player's own tables.
std::string NameOf(net::eActorType type, int32_t id, const std::string& name) {
  const auto monster =
      type == net::eActorType::Monster ? FindRow<data::CharacterMonster>(id) : nullptr;
  return monster ? monster->Name : name;
}

}  // namespace

std::string KillerOf(const net::KillBroadcast& record) {
  using enum net::ZarnExtendedDeadByEnvironment;
  // The environment is checked first, so a zone or swamp death ignores the killer fields of the
  // record.
  switch (record.ExtendedDeadByEnvironment) {
    case AreaZone:
      return data::LocalizeSystem::Get("KILLER_ZONE");
    case AreaEffect:
      return data::LocalizeSystem::Get("KILLER_SWAMP");
    default:
      return NameOf(record.KillerType, record.KillerId, record.KillerName);
  }
}

std::string VictimOf(const net::KillBroadcast& record) {
  return NameOf(record.VictimType, record.VictimId, record.VictimName);
}

}  // namespace ui
