/*
 * Registers the row types for achievements, scored activities, login calendars, seasons, ranks,
 * level unlocks, behaviour ratings and news events with the reflection system. Each struct from
 * the matching header has one line here that pairs it with its full type name as text. The structs
 * define no methods, so these registrations are the whole content. A row type added to the header
 * needs its own line here to be registered in the same way, and the text has to agree with the
 * name that the data's users expect.
 */
#include "data/tables/ProgressionTables.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(AchievementReward, "Zarn.Vorn.Database.AchievementReward");
REGISTER_CLASS(AchievementCondition, "Zarn.Vorn.Database.AchievementCondition");
REGISTER_CLASS(Achievement, "Zarn.Vorn.Database.Achievement");
REGISTER_CLASS(Activity, "Zarn.Vorn.Database.Activity");
REGISTER_CLASS(ActivityDetail, "Zarn.Vorn.Database.ActivityDetail");
REGISTER_CLASS(ActivityReward, "Zarn.Vorn.Database.ActivityReward");
REGISTER_CLASS(ActivityTargetCondition, "Zarn.Vorn.Database.ActivityTargetCondition");
REGISTER_CLASS(DailyLogin, "Zarn.Vorn.Database.DailyLogin");
REGISTER_CLASS(DailyLoginReward, "Zarn.Vorn.Database.DailyLoginReward");
REGISTER_CLASS(DailyRewardOntop, "Zarn.Vorn.Database.DailyRewardOntop");
REGISTER_CLASS(GameSeason, "Zarn.Vorn.Database.GameSeason");
REGISTER_CLASS(SchoolPassDetail, "Zarn.Vorn.Database.SchoolPassDetail");
REGISTER_CLASS(SchoolPassPackage, "Zarn.Vorn.Database.SchoolPassPackage");
REGISTER_CLASS(SchoolPassBoost, "Zarn.Vorn.Database.SchoolPassBoost");
REGISTER_CLASS(RankTier, "Zarn.Vorn.Database.RankTier");
REGISTER_CLASS(RankTierReward, "Zarn.Vorn.Database.RankTierReward");
REGISTER_CLASS(Grade, "Zarn.Vorn.Database.Grade");
REGISTER_CLASS(ProgressionBenefit, "Zarn.Vorn.Database.ProgressionBenefit");
REGISTER_CLASS(BehaviorPenalty, "Zarn.Vorn.Database.BehaviorPenalty");
REGISTER_CLASS(BehaviorRank, "Zarn.Vorn.Database.BehaviorRank");
REGISTER_CLASS(Event, "Zarn.Vorn.Database.Event");

}  // namespace data
