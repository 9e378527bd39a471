#pragma once

#include <string>

#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/ShopEnums.h"

namespace data {

ENUM(SpawnType, int32_t, Random, RandomInArea);
ENUM(ZarnMapSize, int32_t, Small = 1, Medium, Large);
ENUM(ZarnMessageType, int32_t, Empty, Emoticon, Text, Emote);

struct Mode : ZarnDataModel {
  std::string Name;
  std::string Description;
  int32_t FreePlayLimit = 0;
  int32_t ChargePlayLimit = 0;
  int32_t ChargeCurrencyId = 0;
  int32_t ChargeValue = 0;
  int8_t ResetPlayCount = 0;
  int32_t WaitPeopleTime = 0;
  int32_t MatchCountdownTime = 0;
  int8_t IsActive = 0;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description),
         AS("free_play_limit", FreePlayLimit), AS("charge_play_limit", ChargePlayLimit),
         AS("charge_currency_id", ChargeCurrencyId), AS("charge_value", ChargeValue),
         AS("reset_play_count", ResetPlayCount), AS("wait_people_time", WaitPeopleTime),
         AS("match_countdown_time", MatchCountdownTime), AS("is_active", IsActive))
};

// A pairing of a mode with a map.
struct ModeMap : ZarnDataModel {
  int32_t ModeId = 0;
  int32_t MapId = 0;
  int32_t DifficultyLevel = 0;
  int8_t MinPlayer = 0;
  int8_t MaxPlayer = 0;
  int8_t IsActive = 0;
  FIELDS(BASE(ZarnDataModel), AS("mode_id", ModeId), AS("map_id", MapId),
         AS("difficulty_level", DifficultyLevel), AS("min_player", MinPlayer),
         AS("max_player", MaxPlayer), AS("is_active", IsActive))
};

// A place where something spawns on a map.
struct SpawnPoint : ZarnDataModel {
  int32_t MapId = 0;
  int32_t RefId = 0;
  float Chance = 0;
  float PositionX = 0;
  float PositionY = 0;
  float Rotation = 0;
  float Distance = 0;
  SpawnType SpawnType = {};
  framework::ObjectType ObjectType = {};
  std::string SpawnKey;
  int32_t SpawnKeyValue = 0;
  int32_t SpawnAmount = 0;
  float RespawnTime = 0;
  float ElapseTime = 0;
  bool AlwaysActive = false;
  bool IsAlert = false;
  FIELDS(BASE(ZarnDataModel), AS("map_id", MapId), AS("ref_id", RefId), AS("chance", Chance),
         AS("position_x", PositionX), AS("position_y", PositionY), AS("rotation_y", Rotation),
         AS("distance", Distance), AS("spawn_type", SpawnType), AS("spawn_object", ObjectType),
         AS("spawn_key", SpawnKey), AS("spawn_key_value", SpawnKeyValue),
         AS("spawn_amount", SpawnAmount), AS("respawn_time", RespawnTime),
         AS("elapse_time", ElapseTime), AS("always_active", AlwaysActive), AS("is_alert", IsAlert))

  // The position as a network record. All calls return the same record until SetPosition.
  engine::Shared<net::Position> GetPosition() const;
  // With none, the next GetPosition reads the columns again.
  void SetPosition(engine::Shared<net::Position> position);
  // How the thing at this point can be taken. None for things that cannot be picked up or opened.
  net::ZarnDropItemType GetDropItemType() const;

 private:
  mutable engine::Shared<net::Position> m_Position;
};

// One step of the shrinking safe zone. ZoneSequence identifies it.
struct SafeZone : ZarnDataModel {
  int32_t ZoneSequence = 0;
  float Diameter = 0;
  float CountdownDuration = 0;
  float ShrinkingDuration = 0;
  int32_t Damage = 0;
  float DamageInterval = 0;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("zone_sequence", ZoneSequence), AS("diameter", Diameter),
         AS("countdown_duration", CountdownDuration), AS("shrinking_duration", ShrinkingDuration),
         AS("damage", Damage), AS("damage_interval", DamageInterval),
         AS("description", Description))
};

struct WorldMap : ZarnDataModel {
  std::string Name;
  std::string Description;
  std::string AssetPath;
  float SpawnPointX = 0;
  float SpawnPointZ = 0;
  int32_t SizeX = 0;
  int32_t SizeZ = 0;
  int32_t MinPlayer = 0;
  int32_t MaxPlayer = 0;
  ZarnMapSize MapSize = {};
  engine::List<engine::Shared<SpawnPoint>> SpawnPoints =
      engine::List<engine::Shared<SpawnPoint>>::New();
  engine::List<engine::Shared<SafeZone>> SafeZones = engine::List<engine::Shared<SafeZone>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description),
         AS("asset_path", AssetPath), AS("spawnpoint_x", SpawnPointX),
         AS("spawnpoint_z", SpawnPointZ), AS("size_x", SizeX), AS("size_z", SizeZ),
         AS("min_player", MinPlayer), AS("max_player", MaxPlayer), AS("map_size", MapSize),
         AS("spawn_points", SpawnPoints), AS("safe_zones", SafeZones))
};

// A quick-chat message or expression.
struct QuickChatMessage : ZarnDataModel {
  ZarnMessageType ChatType = {};
  std::string Message;
  std::string AssetPath;
  int32_t SortNumber = 0;
  FIELDS(BASE(ZarnDataModel), AS("type", ChatType), AS("message", Message),
         AS("asset_path", AssetPath), AS("sort_number", SortNumber))
};

// A category offered when reporting a player.
struct ReportPlayerCategory : ZarnDataModel {
  std::string Name;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description))
};

// One text of the game in the table's language.
struct Localization : ZarnDataModel {
  std::string LocalizeKey;
  std::string LocalizeValue;
  FIELDS(BASE(ZarnDataModel), AS("localize_key", LocalizeKey), AS("localize_value", LocalizeValue))
};

// The message for players when a server returns this status.
struct ErrorCode : ZarnDataModel {
  int32_t ResponseCode = 0;
  std::string LocalizeValue;
  FIELDS(BASE(ZarnDataModel), AS("error_code", ResponseCode), AS("localize_value", LocalizeValue))
};

// One setting of the game, which GameConfigModel reads.
struct GameConfig : ZarnDataModel {
  std::string ConfigKey;
  std::string ConfigValue;
  FIELDS(BASE(ZarnDataModel), AS("config_key", ConfigKey), AS("config_value", ConfigValue))
};

}  // namespace data
