/*
 * Defines the rows behind player progress: achievements, scored activities, login calendars,
 * seasons with their pass, ranked tiers, match grades, level unlocks, behaviour ratings and news
 * events. Achievement and AchievementReward hold their child rows in lists, while the other rows
 * are joined through ids. For scoring, an ActivityDetail points to its Activity, and
 * ActivityReward and ActivityTargetCondition point to the ActivityDetail. Rewards are the Reward
 * rows of ItemTables.h, mostly referred to by RewardId. The structs hold data without evaluating
 * it, so limits, conditions and dates are applied by the code that reads them.
 */
#pragma once

#include <string>

#include "data/tables/ItemTables.h"
#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "engine/text/DateTime.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace data {

ENUM(AchievementType, int32_t, Achievement, Quest);
// One list serves achievements and quests alike, and the type does not tie a sub-type to either.
// Values follow the order, from Normal as 0 to Sub as 13, so new names belong at the end.
ENUM(AchievementSubType, int32_t, Normal, Daily, Weekly, VIP, Bonus, General, Collection,
     CollectionMonster, CollectionCard, CollectionMaterial, Story, Main, Limited, Sub);
ENUM(AchievementOperation, int32_t, And, Or);
ENUM(ActivityGroup, int32_t, None, TeamRank, LevelUp, Support, Revive, KillPVE, AssistPVE, KillPVP,
     AssistPVP, ChangeJob, OpenChest, CollectChampionBox, CollectItem, CollectMaterial,
     CollectCurrency, PartyFriends);
ENUM(ActivityType, int32_t, None, Unlimit, LimitPerUser);
ENUM(ActionKey, int32_t, None, Kill, Assist, Collect, Open, InviteFriend, AddFriend, Like, GetLike,
     Heal, Buff, Debuff, EndGame);
ENUM(ActionTarget, int32_t, None, Self, TeamMember, EnemyPlayer, Monster);
// Separate from AchievementOperation although the names match. In both, And is 0 and therefore the
// value of a row that was not filled in.
ENUM(ActivityOperation, int32_t, And, Or);
ENUM(RewardKey, int32_t, Point, EXP);
ENUM(TargetObject, int32_t, None, Player, TeamPlayer, EnemyPlayer, Monster, Equipment, Reward, Item,
     VirtaulCurrency, Friend);
ENUM(TargetKey, int32_t, None, Rank, Level, Rarity, MVP, id, SubType, ItemGroup);
// Equal is 0. A condition that was not filled in therefore reads as "equal to 0", because
// TargetValue also starts at 0.
ENUM(ComparisonType, int32_t, Equal, More, Less, MoreOrEqual, LessOrEqual, Not);
ENUM(DailyLoginType, int32_t, Continue, Actual);
ENUM(RankTierRewardType, int32_t, Normal, Special);
ENUM(ProgressionBenefitObject, int32_t, SkillPoint, CardSlot, Quest, Class, SkillUpgrade, Feature);
// Unknown takes 0, so a missing code does not pass for a real behaviour. The three ResumeMatch
// codes are distinct, which lets BehaviorPenalty rows give each its own PointChange.
ENUM(BehaviorCode, int32_t, Unknown, GoodMatch, ResumeMatch1, ResumeMatch2, ResumeMatch3,
     Disconnect, QuitMatch, Idle, ForceQuit);
ENUM(BehaviorReportSource, int32_t, AutoDetected, ReportPlayer);

// One reward of an achievement.
struct AchievementReward : ZarnDataModel {
  int32_t AchievementId = 0;
  // Stands beside the Rewards list, and setting one does not fill the other. Code that builds a
  // row by hand has to supply whichever its reader uses.
  int32_t RewardId = 0;
  engine::List<engine::Shared<Reward>> Rewards = engine::List<engine::Shared<Reward>>::New();
  FIELDS(BASE(ZarnDataModel), AS("achievement_id", AchievementId), AS("reward_id", RewardId),
         AS("rewards", Rewards))
};

// One condition of an achievement.
struct AchievementCondition : ZarnDataModel {
  int32_t AchievementId = 0;
  std::string ConditionObject;
  std::string ObjectKey;
  // Text, unlike ActivityTargetCondition::TargetValue, which is an int32_t. Convert it before
  // comparing amounts: as text, "10" sorts before "9".
  std::string ObjectValue;
  FIELDS(BASE(ZarnDataModel), AS("achievement_id", AchievementId),
         AS("condition_object", ConditionObject), AS("object_key", ObjectKey),
         AS("object_value", ObjectValue))
};

// An achievement or a quest.
struct Achievement : ZarnDataModel {
  AchievementType Type = {};
  AchievementSubType SubType = {};
  std::string Topic;
  std::string Name;
  std::string Description;
  int32_t ConditionAmount = 0;
  // A string, not the ActionKey enum declared above. Inside this struct the plain name means this
  // member, and the type does not limit the text to the enum's names. ActivityDetail::Key is the
  // one that uses the enum.
  std::string ActionKey;
  bool IsAutoAccept = false;
  bool IsRepeat = false;
  int32_t DurationTime = 0;
  // One operator for the whole row, so a mix such as "A and B, or C" cannot be expressed by a
  // single achievement.
  AchievementOperation Operation = {};
  std::string AssetPath;
  engine::List<engine::Shared<AchievementReward>> AchievementRewards =
      engine::List<engine::Shared<AchievementReward>>::New();
  engine::List<engine::Shared<AchievementCondition>> AchievementConditions =
      engine::List<engine::Shared<AchievementCondition>>::New();
  FIELDS(BASE(ZarnDataModel), AS("type", Type), AS("sub_type", SubType), AS("topic", Topic),
         AS("name", Name), AS("description", Description), AS("condition_amount", ConditionAmount),
         AS("action_key", ActionKey), AS("is_auto_accept", IsAutoAccept), AS("is_repeat", IsRepeat),
         AS("duration_time", DurationTime), AS("operation", Operation), AS("asset_path", AssetPath),
         AS("achievement_rewards", AchievementRewards),
         AS("achievement_conditions", AchievementConditions))
};

// A scored activity of a match.
struct Activity : ZarnDataModel {
  std::string Name;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description))
};

// One scoring entry of an activity.
struct ActivityDetail : ZarnDataModel {
  std::string Description;
  int32_t ActivityId = 0;
  ActivityGroup Group = {};
  ActivityType Type = {};
  // ActivityType has its own Unlimit value, so a 0 here need not mean that there is no limit. Read
  // it together with Type.
  int32_t LimitAmount = 0;
  ActionKey Key = {};
  int32_t ActionValue = 0;
  ActionTarget Target = {};
  ActivityOperation Operation = {};
  FIELDS(BASE(ZarnDataModel), AS("description", Description), AS("activity_id", ActivityId),
         AS("activity_group", Group), AS("activity_type", Type), AS("limit_amount", LimitAmount),
         AS("action_key", Key), AS("action_value", ActionValue), AS("target", Target),
         AS("activity_operation", Operation))
};

// The reward for one count of a scoring entry.
struct ActivityReward : ZarnDataModel {
  // Points to an ActivityDetail, not to the Activity above it. Reaching the activity takes two
  // steps: this id to the detail, then the detail's ActivityId.
  int32_t ActivityDetailId = 0;
  RewardKey Key = {};
  int32_t RewardValue = 0;
  FIELDS(BASE(ZarnDataModel), AS("activity_detail_id", ActivityDetailId), AS("reward_key", Key),
         AS("reward_value", RewardValue))
};

// A condition that compares a measured amount.
struct ActivityTargetCondition : ZarnDataModel {
  int32_t ActivityDetailId = 0;
  TargetObject Target = {};
  TargetKey Key = {};
  ComparisonType CompareType = {};
  int32_t TargetValue = 0;
  FIELDS(BASE(ZarnDataModel), AS("activity_detail_id", ActivityDetailId),
         AS("target_object", Target), AS("target_key", Key), AS("comparison_type", CompareType),
         AS("target_value", TargetValue))
};

// A daily-login calendar.
struct DailyLogin : ZarnDataModel {
  std::string Name;
  std::string Description;
  DailyLoginType Type = {};
  int32_t DayAmount = 0;
  // Independent of IsRepeat, so the four combinations of the two flags are possible and code
  // should not infer one from the other.
  bool IsResetProgress = false;
  bool IsRepeat = false;
  engine::DateTime StartDate;
  engine::DateTime EndDate;
  std::string AssetPath;
  bool IsActive = false;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description), AS("type", Type),
         AS("day_amount", DayAmount), AS("is_reset_progress", IsResetProgress),
         AS("is_repeat", IsRepeat), AS("start_date", StartDate), AS("end_date", EndDate),
         AS("asset_path", AssetPath), AS("is_active", IsActive))
};

// The reward of one calendar day.
struct DailyLoginReward : ZarnDataModel {
  int32_t DailyLoginId = 0;
  int32_t RewardId = 0;
  int32_t RewardAmount = 0;
  // The day this reward belongs to. DailyLogin::DayAmount is stored separately and is not computed
  // from these rows, so a calendar can have days without a row.
  int32_t DayCount = 0;
  engine::DateTime ExpiryDate;
  // A second pair beside RewardId and RewardAmount. One day can carry both a bundle and a currency
  // amount, so handling one pair does not make the other redundant.
  int32_t CurrencyId = 0;
  int32_t CurrencyValue = 0;
  FIELDS(BASE(ZarnDataModel), AS("daily_login_id", DailyLoginId), AS("reward_id", RewardId),
         AS("reward_amount", RewardAmount), AS("day_count", DayCount),
         AS("expiry_date", ExpiryDate), AS("currency_id", CurrencyId),
         AS("currency_value", CurrencyValue))
};

// A bonus for a number of login days.
struct DailyRewardOntop : ZarnDataModel {
  int32_t DailyLoginId = 0;
  int32_t DailyLoginAmount = 0;
  int32_t RewardId = 0;
  int32_t RewardAmount = 0;
  engine::DateTime ExpiryDate;
  FIELDS(BASE(ZarnDataModel), AS("daily_login_id", DailyLoginId),
         AS("daily_login_amount", DailyLoginAmount), AS("reward_id", RewardId),
         AS("reward_amount", RewardAmount), AS("expiry_date", ExpiryDate))
};

// A season, to which the pass levels, packages and boosts below refer through GameSeasonId. Its
// dates are text, while DailyLogin uses engine::DateTime, so they have to be parsed before they
// can be compared with a time.
struct GameSeason : ZarnDataModel {
  std::string Name;
  std::string Description;
  std::string StartDate;
  std::string EndDate;
  bool IsActive = false;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description),
         AS("start_date", StartDate), AS("end_date", EndDate), AS("is_active", IsActive))
};

// One level of the season pass.
struct SchoolPassDetail : ZarnDataModel {
  int32_t GameSeasonId = 0;
  int32_t Level = 0;
  int32_t Xp = 0;
  // Read as stored, not computed from Xp here. Code that changes the Xp of a level has to keep
  // this column in agreement by itself.
  int32_t XpDiff = 0;
  // Mapped to "free_reward_id": the data says "free" where the code says "Standard". The amount
  // below follows the same pattern.
  int32_t StandardRewardId = 0;
  int32_t StandardRewardAmount = 0;
  int32_t PremiumRewardId = 0;
  int32_t PremiumRewardAmount = 0;
  FIELDS(BASE(ZarnDataModel), AS("game_season_id", GameSeasonId), AS("level", Level), AS("xp", Xp),
         AS("xp_diff", XpDiff), AS("free_reward_id", StandardRewardId),
         AS("free_reward_amount", StandardRewardAmount), AS("premium_reward_id", PremiumRewardId),
         AS("premium_reward_amount", PremiumRewardAmount))
};

// A premium package of the season pass.
struct SchoolPassPackage : ZarnDataModel {
  int32_t GameSeasonId = 0;
  std::string Name;
  std::string Description;
  int32_t RewardXp = 0;
  int32_t RewardId = 0;
  int32_t RewardAmount = 0;
  int32_t Price = 0;
  int32_t CurrencyId = 0;
  FIELDS(BASE(ZarnDataModel), AS("game_season_id", GameSeasonId), AS("name", Name),
         AS("description", Description), AS("reward_xp", RewardXp), AS("reward_id", RewardId),
         AS("reward_amount", RewardAmount), AS("price", Price), AS("currency_id", CurrencyId))
};

// A boost of pass experience.
struct SchoolPassBoost : ZarnDataModel {
  int32_t GameSeasonId = 0;
  std::string Name;
  std::string Description;
  // Text here, although SchoolPassPackage::RewardXp is an int32_t. The two share a column name, so
  // code that handles both has to convert this one first.
  std::string RewardXp;
  int32_t Price = 0;
  int32_t CurrencyId = 0;
  FIELDS(BASE(ZarnDataModel), AS("game_season_id", GameSeasonId), AS("name", Name),
         AS("description", Description), AS("reward_xp", RewardXp), AS("price", Price),
         AS("currency_id", CurrencyId))
};

// A ranked tier.
struct RankTier : ZarnDataModel {
  std::string Name;
  int32_t Tier = 0;
  // Mapped to "parent_id", while Tier is mapped to "tier". The two names do not promise the same
  // numbering, so check the data before comparing them.
  int32_t ParentTier = 0;
  int32_t MinPoint = 0;
  int32_t MaxPoint = 0;
  std::string AssetPath;
  std::string Description;
  // A tier can name a bundle here and also have RankTierReward rows pointing to it. These are
  // separate sources, and neither is filled from the other.
  int32_t RewardId = 0;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("tier", Tier), AS("parent_id", ParentTier),
         AS("min", MinPoint), AS("max", MaxPoint), AS("asset_path", AssetPath),
         AS("description", Description), AS("reward_id", RewardId))
};

// A reward of a ranked tier.
struct RankTierReward : ZarnDataModel {
  int32_t RankTierId = 0;
  int32_t RewardId = 0;
  int32_t RewardAmount = 0;
  RankTierRewardType Type = {};
  FIELDS(BASE(ZarnDataModel), AS("rank_tier_id", RankTierId), AS("reward_id", RewardId),
         AS("reward_amount", RewardAmount), AS("type", Type))
};

// A grade of a match result.
struct Grade : ZarnDataModel {
  // Mapped to "grade", without the "Name" of the member.
  std::string GradeName;
  std::string Description;
  int32_t MinPoint = 0;
  int32_t MaxPoint = 0;
  int32_t MinPlaytime = 0;
  FIELDS(BASE(ZarnDataModel), AS("grade", GradeName), AS("description", Description),
         AS("min_point", MinPoint), AS("max_point", MaxPoint), AS("min_playtime", MinPlaytime))
};

// What an account level unlocks.
struct ProgressionBenefit : ZarnDataModel {
  // The member and its column "account_progression_id" are spelled differently, so a search for
  // one misses the other.
  int32_t AccountProgrssionId = 0;
  ProgressionBenefitObject UnlockObject = {};
  // Typed as an equipment sub-type whatever UnlockObject says. Its zero default is present even in
  // rows that unlock a skill point or a feature, so look at UnlockObject first.
  net::EquipmentSubType UnlockObjectType = {};
  int32_t UnlockObjectValue = 0;
  FIELDS(BASE(ZarnDataModel), AS("account_progression_id", AccountProgrssionId),
         AS("unlock_object", UnlockObject), AS("unlock_object_type", UnlockObjectType),
         AS("unlock_object_value", UnlockObjectValue))
};

// The change of the behaviour rating for one kind of behaviour.
struct BehaviorPenalty : ZarnDataModel {
  BehaviorCode Code = {};
  std::string Name;
  BehaviorReportSource Source = {};
  // Signed, so one column serves gains as well as losses.
  int32_t PointChange = 0;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("code", Code), AS("name", Name), AS("source", Source),
         AS("point_change", PointChange), AS("description", Description))
};

// A rank of the behaviour rating.
struct BehaviorRank : ZarnDataModel {
  std::string Name;
  // Only the lower bound is stored, whereas RankTier has a minimum and a maximum. With rows
  // starting at 0, 50 and 80, a rating of 60 belongs to the row at 50 if the highest start not
  // above the rating is taken, which does not depend on the row order.
  int32_t RatingFrom = 0;
  int32_t DailyRecoveryRate = 0;
  std::string Description;
  bool IsGetReward = false;
  bool IsPlayRankMode = false;
  // A whole number, so a fraction such as 0.5 cannot be stored directly.
  int32_t XpCalculateRate = 0;
  int32_t BanDay = 0;
  // Mapped to "recover_point", whereas DailyRecoveryRate keeps "recovery" in its column name.
  int32_t RecoveryPoint = 0;
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("rating_from", RatingFrom),
         AS("daily_recovery_rate", DailyRecoveryRate), AS("description", Description),
         AS("is_get_reward", IsGetReward), AS("is_play_rank_mode", IsPlayRankMode),
         AS("xp_calculate_rate", XpCalculateRate), AS("ban_day", BanDay),
         AS("recover_point", RecoveryPoint), AS("asset_path", AssetPath))
};

// A news event shown in the hall.
struct Event : ZarnDataModel {
  std::string Title;
  std::string Description;
  std::string Destination;
  std::string AssetPath1;
  std::string AssetPath2;
  // EffectiveFrom and EffectiveTo are text like the dates of GameSeason. IsActive is a separate
  // column, so a set flag says nothing about whether the period has begun or ended.
  std::string EffectiveFrom;
  std::string EffectiveTo;
  int8_t IsActive = 0;
  FIELDS(BASE(ZarnDataModel), AS("title", Title), AS("description", Description),
         AS("destination", Destination), AS("asset_path_1", AssetPath1),
         AS("asset_path_2", AssetPath2), AS("effective_from", EffectiveFrom),
         AS("effective_to", EffectiveTo), AS("is_active", IsActive))
};

}  // namespace data
