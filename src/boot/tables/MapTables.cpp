/*
 * Registers the records for modes, maps, spawn points, safe zones, chat, reports, texts, error
 * codes, settings and ads with the reflection system. The quoted names are literals, so renaming a
 * class in C++ leaves its registered name as it was.
 */
#include "boot/tables/MapTables.h"

#include "engine/reflect/Describe.h"

namespace boot {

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
REGISTER_CLASS(AdsSource, "Zarn.Vorn.Database.AdsSource");
REGISTER_CLASS(AdsSystem, "Zarn.Vorn.Database.AdsSystem");

}  // namespace boot
