/*
 * Registers the row types for modes, maps, chat, texts and settings under their full type names,
 * and implements the position and drop-type methods of SpawnPoint. The position exists twice, as
 * the columns PositionX and PositionY and as a shared network record built on first use, and the
 * methods copy between the two.
 */
#include "data/tables/MapTables.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(Mode, "Zarn.Vorn.Database.Mode");
REGISTER_CLASS(ModeMap, "Zarn.Vorn.Database.ModeMap");
REGISTER_CLASS(SpawnPoint, "Zarn.Vorn.Database.SpawnPoint");
REGISTER_CLASS(SafeZone, "Zarn.Vorn.Database.SafeZone");
REGISTER_CLASS(WorldMap, "Zarn.Vorn.Database.WorldMap");
REGISTER_CLASS(QuickChatMessage, "Zarn.Vorn.Database.QuickChatMessage");
REGISTER_CLASS(ReportPlayerCategory, "Zarn.Vorn.Database.ReportPlayerCategory");
REGISTER_CLASS(Localization, "Zarn.Vorn.Database.Localization");
REGISTER_CLASS(ErrorCode, "Zarn.Vorn.Database.ErrorCode");
REGISTER_CLASS(GameConfig, "Zarn.Vorn.Database.GameConfig");

// Builds the record once and keeps it, so later changes to the columns do not show until
// SetPosition clears it. Callers share the record, and changing it does not update the columns.
engine::Shared<net::Position> SpawnPoint::GetPosition() const {
  if (!m_Position) {
    m_Position = std::make_shared<net::Position>();
    m_Position->X = PositionX;
    // The table's second coordinate is Z in the record: columns 12 and 30 become X 12 and Z 30.
    m_Position->Z = PositionY;
  }
  return m_Position;
}

void SpawnPoint::SetPosition(engine::Shared<net::Position> position) {
  m_Position = std::move(position);
  // Null clears the kept record but leaves the columns as they were.
  if (!m_Position) return;
  PositionX = m_Position->X;
  PositionY = m_Position->Z;
}

net::ZarnDropItemType SpawnPoint::GetDropItemType() const {
  switch (ObjectType) {
    case framework::ObjectType::Reward:
      return net::ZarnDropItemType::RewardBox;
    case framework::ObjectType::Shop:
      return net::ZarnDropItemType::Shop;
    // Three kinds share one result, so the caller cannot tell them apart from it and needs
    // ObjectType for that.
    case framework::ObjectType::Item:
    case framework::ObjectType::Equipment:
    case framework::ObjectType::Currency:
      return net::ZarnDropItemType::Item;
    case framework::ObjectType::AlertDrop:
      return net::ZarnDropItemType::AirDropBox;
    case framework::ObjectType::Trap:
      return net::ZarnDropItemType::Trap;
    default:
      return net::ZarnDropItemType::None;
  }
}

}  // namespace data
