/*
 * Holds the game's tunable values with built-in defaults, and ties each key of the table
 * GameConfig to a member. Construction sets the defaults, Init then passes the rows to Apply, and
 * Apply finds the member through FIELDS and converts the text. A new setting therefore needs both
 * a member with a default and an AS entry. Apply checks only that a value fits the member's type,
 * not its range or its relation to other settings, so rows that belong together must be changed
 * together.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"

namespace data {

// How much players see of a build number or an error code.
ENUM(DisplayMode, int32_t, Hide, Short, Long);
// Counting goes on from -1, so Promotion is 0 and Rental is 6. Inserting a tab in the middle
// shifts the numbers of those after it.
ENUM(ZarnTabShop, int32_t, None = -1, Promotion, Fashion, Cards, Materials, Snacks, Currency,
     Rental);

// The game's settings, with defaults for those that are missing in the table GameConfig. The first
// call of I() fixes the values until the title loads the tables again, so do not call it before
// they are loaded.
class GameConfigModel : public framework::ZarnSingleton<GameConfigModel> {
 public:
  // For code that may run before the tables are loaded.
  static bool IsLoaded();
  // Goes through the table once. A setting without a valid row keeps the default declared below.
  void Init() override;
  // Applies one row of the table. An unknown key or an invalid value is logged and changes
  // nothing.
  void Apply(std::string_view key, const std::string& value);

  // An empty value in the table is read as 0 and replaces the default. To keep 120, leave the row
  // out.
  float SafeZoneStartCountdown = 120;  // s
  float WaitForPlayerTime = 60;        // s
  float MatchCountdownTime = 20;       // s
  // A whole number, so it cannot hold half a second as the float times above can.
  int32_t ParachuteDelayTime = 20;     // s
  int32_t ParachuteDropTime = 3;
  int32_t ParachuteSlowDropTime = 7;
  float FieldOfView = 8;       // metres within which a player sees others
  float AutoTargetTime = 5;    // s
  // Its key in the table is RESCURE_TIME, spelled just so.
  float RescueTime = 2.5F;     // s
  int32_t ReviveHP = 100;      // after a rescue
  int32_t KnockDownHP = 3000;  // spare hit points while knocked down
  float KnockDownSpeed = 3;    // factor of the speed while knocked down
  float AnnouncementDuration = 1;
  float AnnouncementDelay = 0.5F;
  int32_t CircleInMapNumber = 3;
  // A number and not a bool, so the table's value is stored as it is and not reduced to true or
  // false. The key is PLAER_DROP_ITEM_ON_DEAD.
  int32_t PlayerDropItemOnDead = 1;  // 0: players keep their belongings when they die
  // Bools are written as numbers in the table: 0 or an empty text is false, and any other whole
  // number is true. A word such as "true" is logged and ignored.
  bool IsAutoChangeWeapon = true;
  bool IsAutoChangeEquipment = true;
  int32_t BackpackCapacity = 10;
  int32_t MaterialCapacity = 10;
  // With the default MaterialCapacity of 10, the first growth leads to 15 slots.
  int32_t FillMaterialCapacity = 5;  // slots that a full material inventory grows by
  // Set by the key UI_SKILL_SCALE, which does not follow the member's name.
  float UIScale = 0.9F;
  float PickUpDelay = 1;  // s
  // A row replaces the whole list and is written as JSON, such as [1, 0.3, 0]. If one element does
  // not fit, all of the old list stays.
  engine::List<float> ZoomLevelCommunityHallPosition = {1, 0.3F, 0};
  engine::List<float> ZoomLevelCommunityHallRotation = {1, 0.5F, 0};
  engine::List<float> ZoomLevelGameplayPosition = {1, 0.5F, 0};
  engine::List<float> ZoomLevelGameplayRotation = {1, 0.5F, 0};
  float ZoomMaxYBl = 9;  // height and depth of the camera at its farthest
  float ZoomMaxZBl = -8.5F;
  // This and the next flag have no key in FIELDS, so a row cannot set them.
  bool AllowMultipleWeapon = false;
  bool AllowMultipleEquipment = false;
  bool EnableClassSelection = true;
  float KnockdownDamageValue = 20;
  float KnockdownDamageInterval = 2;
  // Lmmr is negative, so a low rank costs rating. With these defaults the largest gain is 2.5
  // times the largest loss: 21.786531 * 2.5 is about 54.46633.
  float Hmmr = 54.46633F;  // highest and lowest change of the rating for a rank
  float Lmmr = -21.786531F;
  float Smc = 0.047658F;  // factor from student score to rating
  float Mwa = 0.003333F;  // correction of the weight
  // The two weights add up to 1 by default. Each has its own key and nothing restores the sum, so
  // a row that changes one should come with a row for the other.
  float Mmrs = 0.6F;      // weight of the result
  float Mmro = 0.4F;      // weight of the student score
  int32_t CurrentSeason = 0;
  engine::List<int32_t> HairStyleIdMaleList = {433, 434, 435, 436};
  engine::List<int32_t> HairStyleIdFemaleList = {437, 438, 439, 440};
  engine::List<int32_t> HairColorIdMaleList = {1, 2, 6, 7};
  engine::List<int32_t> HairColorIdFemaleList = {1, 7, 7, 7};
  int32_t VOIPStatus = 1;
  float DragDropTime = 0.3F;  // s of pressing before a drag
  int32_t DragThreshold = 50;
  bool isSchoolPassEnable = false;
  bool CanInviteCommunityHall = false;
  // The two ends of a range, set by separate keys. Apply does not compare them.
  float DynamicResolutionLow = 0.5F;
  float DynamicResolutionHigh = 1;
  bool IsAchievementEnabled = false;
  bool IsQuestEnabled = false;
  int32_t NameMaxSize = 12;
  // For a text, an empty value in the table is valid and replaces this path with nothing.
  std::string CommunityHallSceneAssetsPath =
      "Scene/CommunityHall/CommunityHall_Lighting01_BakeMesh01";
  int32_t CustomModeMaxObserver = 8;
  bool IsEnableAds = false;
  int32_t DownloadThread = 10;
  int32_t PartyInviteTime = 15;
  float SlideShowDelay = 2.5F;  // s
  // The keys of these two lists are HAIR_MAIL_OBJECT_ID_LIST and HAIR_FEMAIL_OBJECT_ID_LIST. A row
  // with another spelling is reported as unknown.
  engine::List<int32_t> HairMaleObjectIdList = {1, 24, 37, 96, 120};
  engine::List<int32_t> HairFemaleObjectIdList = {48, 90, 141, 248, 262};
  // Set by CHANGE_SUB_QUEST_BY_CURRENCY, without "ID" in the key. The value below has the key
  // CHANGE_SUB_QUEST_CURRENCY_VALUE.
  int32_t ChangeSubQuestByCurrencyId = 3;
  int32_t ChangeSubQuestByCurrencyValue = 5;
  engine::List<int32_t> MiniGameRewardScore = engine::List<int32_t>::New();
  engine::List<int32_t> MiniGameRewardAmount = engine::List<int32_t>::New();
  engine::List<int32_t> MiniGameWeaponList = engine::List<int32_t>::New();
  // These defaults are built during construction, before the rows are applied. A row replaces the
  // whole address, so it must hold a complete one and not just the path.
  std::string BugReportUrl = WebPage("/bugreport");
  std::string NewsUrl = WebPage("/news");
  std::string SupportUrl = WebPage("/support");
  std::string TermOfServicesUrl = WebPage("/term");
  std::string PrivacyPolicyUrl = WebPage("/privacy");
  std::string DeveloperUrl = WebPage("/developer");
  // The tutorial lists are default-constructed, unlike MiniGameRewardScore, which starts with a
  // list from New(). Code that reads them must cope with that state when the table has no row for
  // them.
  engine::List<int32_t> TutorialMonsterIdList;
  engine::List<int32_t> TutorialWeaponIdList;
  engine::List<int32_t> TutorialSkillIdList;
  engine::List<int32_t> TutorialItemIdList;
  engine::List<int32_t> TutorialEquipmentIdList;
  engine::List<int32_t> TutorialRewardIdList;
  bool IsEnableDebugAutoPlay = true;
  bool IsCustomModeActive = false;
  bool IsPlayerStateEnabled = false;
  // The four login flags start as false, so a table without their rows turns none of them on.
  bool IsGuestLoginEnable = false;
  bool IsFacebookLoginEnabled = false;
  bool IsGoogleLoginEnabled = false;
  bool IsPasswordLoginEnabled = false;
  float DelaySpawnTime = 5;  // s
  // The key is IS_ONBOARDING_ENABLE, with the words in another order than here.
  bool IsEnableOnboarding = true;
  int32_t OnboardingCompleteStep = 0;
  // Set by ONBOARDING_REROLL_GACHA_ID, and the ticket below by ONBOARDING_TICKET_GACHA_ID. The
  // default 0 names no usable row, as CatalogAssetManager, for one, treats a row with Id 0 as
  // missing, so the real ids must come from the table.
  int32_t OnboardingRollGachaId = 0;
  int32_t OnboardingRollTicketId = 0;
  int32_t OnboardingMatchRewardStep = 0;  // the step that earns the reward
  engine::List<int32_t> OnboardingMainQuestIdList = engine::List<int32_t>::New();
  int32_t OnboardingQuest01OpenLootboxId = 0;
  int32_t OnboardingQuest02CraftBackpackId = 0;
  int32_t OnboardingQuest03UpgradeSkillId = 0;
  int32_t OnboardingQuest03OpenCardpackId = 0;
  int32_t OnboardingQuest04EquipCardId = 0;
  int32_t OnboardingQuest04UseUtilityId = 0;
  int32_t RankCalibrateCount = 5;  // ranked matches before a tier shows
  int32_t BotLevelUpPeriod = 90;   // s
  // The key is IS_BOT_GENERATE_ENABLE.
  bool IsEnableBotGenerate = true;
  int32_t MaxBotGenerate = 128;
  bool IsEnableLoadingLog = false;
  std::string AdspaceJsonPath;
  float VisibleTriggerDistance = 1.5F;
  // The three numbers have separate keys, and nothing sorts them. Rows should keep them rising, as
  // 10, 30 and 60 do.
  int32_t MinAcademyHallPlayer = 10;  // players shown at the low, middle and high setting
  int32_t MidAcademyHallPlayer = 30;
  int32_t MaxAcademyHallPlayer = 60;
  float LimitConfirmReadyStateDuration = 120;  // s
  float MiniMapSize = 300;
  float FullMapSize = 667;
  float FullMapOpacity = 0.8F;
  // At the default scales, an icon on the full map has half the scale of one on the small map.
  float MiniMapIconScale = 1;
  float FullMapIconScale = 0.5F;
  float RevealMapIconDistance = 14;  // metres
  bool RestartAfterPatch = false;
  float OnboardingFindDelay = 0;      // s
  float BehaviorGoodMatchTime = 300;  // s
  // The defaults rise in steps of 60. Each has its own key, so a row for one of them can break the
  // order of the three.
  float BehaviorResumeMatchTime1 = 60;
  float BehaviorResumeMatchTime2 = 120;
  float BehaviorResumeMatchTime3 = 180;
  float BehaviorIdleTime1 = 50;  // s
  float BehaviorIdleTime2 = 60;
  float BehaviorForceQuitTime = 120;  // s
  float MonsterLockTargetTime = 10;
  float MonsterLockTargetDistance = 10;
  // An empty value in the table is read as 0, which is Hide, and not as this default.
  DisplayMode BuildNumberDisplay = DisplayMode::Short;
  DisplayMode ErrorCodeDisplay = DisplayMode::Hide;
  // Here an empty value in the table gives 0, which is Promotion again. None has to be given
  // explicitly, since it is -1.
  ZarnTabShop DefaultShopTab = ZarnTabShop::Promotion;
  // For each channel status, the range of the free capacity in percent: from the first number to
  // below the second.
  engine::List<engine::List<float>> ChannelStatusTrafficList = {
      {41, 100}, {11, 41}, {1, 11}, {0, 1}};
  float ChannelSelectionCooldown = 60;
  // A row for this key also makes Apply recompute MaxReconnectRetryCount. The default alone does
  // not.
  float ReconnectTimeLimit = 360;
  float DropStackTime = 2;  // s
  // The inner lists differ in length: the first has two entries and the others have four. Loop
  // over each by its own size.
  engine::List<engine::List<int32_t>> QuickSlotPriorityList = {
      {3, 5}, {5, 1, 3, 6}, {1, 6, 3, 5}, {6, 1, 3, 5}, {6, 1, 3, 5}};
  float QuickSlotRefillTime = 0.5F;  // s
  bool EnableShopTicket = false;
  int32_t MarketplaceCreateTradeNormalLimit = 4;
  int32_t MarketplaceCreateTradeFee = 500;
  // Counted in hours, so multiply by 3600 before comparing with the settings in seconds: 24 is
  // 86400 s.
  int32_t MarketplaceCreateTradeNormalTime = 24;   // hours
  int32_t MarketplaceCreateTradePremiumTime = 72;  // hours
  // A percentage and not a fraction: 5 takes 50 from a price of 1000.
  float MarketplaceTax = 5;                        // percent
  float MaxAcademyHallDistance = 41.5F;            // metres
  bool IsGachaGuaranteeEnabled = false;
  bool IsChannelSelectionEnabled = false;
  bool IsCurrencyShopEnabled = false;
  bool IsAutoReconnectEnabled = true;
  bool IsResumeSessionEnabled = false;

  // The table cannot change the following values.
  float Cooldown = 0.5F;           // s, for buttons
  float CooldownDisappear = 2.5F;  // s, for count-down buttons and pings
  int32_t SweepingArea = 40;
  // Not the same as FieldOfView, which has a key and can be tuned by the table.
  float VisibleDistance = 20;            // metres
  // Has no key of its own, but Apply derives it from a row for RECONNECT_TIME_LIMIT: a limit of 60
  // gives 59. Without such a row, 36 stays.
  uint32_t MaxReconnectRetryCount = 36;  // one attempt per second
  // The text in each AS is the key exactly as the table must give it. Several differ from the
  // member's name, so search for the key here before renaming either side. Renaming a member is
  // free, but changing a key makes existing rows unknown: they are logged and the default stays.
  FIELDS(
      AS("SAFE_ZONE_START_COUNTDOWN", SafeZoneStartCountdown),
      AS("WAIT_FOR_PLAYER_TIME", WaitForPlayerTime), AS("MATCH_COUNTDOWN_TIME", MatchCountdownTime),
      AS("PARACHUTE_DELAY_TIME", ParachuteDelayTime), AS("PARACHUTE_DROP_TIME", ParachuteDropTime),
      AS("PARACHUTE_SLOW_DROP_TIME", ParachuteSlowDropTime), AS("FIELD_OF_VIEW", FieldOfView),
      AS("AUTO_TARGET_TIME", AutoTargetTime), AS("RESCURE_TIME", RescueTime),
      AS("REVIVE_HP", ReviveHP), AS("KNOCKDOWN_HP", KnockDownHP),
      AS("KNOCKDOWN_SPEED", KnockDownSpeed), AS("ANNOUNCEMENT_DURATION", AnnouncementDuration),
      AS("ANNOUNCEMENT_DELAY", AnnouncementDelay), AS("CIRCLE_IN_MAP_NUMBER", CircleInMapNumber),
      AS("PLAER_DROP_ITEM_ON_DEAD", PlayerDropItemOnDead),
      AS("IS_AUTO_CHANGE_WEAPON", IsAutoChangeWeapon),
      AS("IS_AUTO_CHANGE_EQUIPMENT", IsAutoChangeEquipment),
      AS("BACKPACK_CAPACITY", BackpackCapacity), AS("MATERIAL_CAPACITY", MaterialCapacity),
      AS("FILL_MATERIAL_CAPACITY", FillMaterialCapacity), AS("UI_SKILL_SCALE", UIScale),
      AS("PICK_UP_DELAY", PickUpDelay),
      AS("ZOOM_LEVEL_COMMUNITY_HALL_POSITION", ZoomLevelCommunityHallPosition),
      AS("ZOOM_LEVEL_COMMUNITY_HALL_ROTATION", ZoomLevelCommunityHallRotation),
      AS("ZOOM_LEVEL_GAMEPLAY_POSITION", ZoomLevelGameplayPosition),
      AS("ZOOM_LEVEL_GAMEPLAY_ROTATION", ZoomLevelGameplayRotation),
      AS("ZOOM_MAX_Y_BL", ZoomMaxYBl), AS("ZOOM_MAX_Z_BL", ZoomMaxZBl),
      AS("ENABLE_CLASS_SELECTION", EnableClassSelection),
      AS("KNOCKDOWN_DAMAGE_VALUE", KnockdownDamageValue),
      AS("KNOCKDOWN_DAMAGE_INTERVAL", KnockdownDamageInterval), AS("HIGHEST_MMR_RANGE", Hmmr),
      AS("LOWEST_MMR_RANGE", Lmmr), AS("STUDENT_SCORE_TO_MMR_RATIO", Smc),
      AS("MMR_WEIGHT_ADJUSTMENT", Mwa), AS("MATCH_ENDING_MMR_WEIGHT", Mmrs),
      AS("STUDENT_SCORE_MMR_WEIGHT", Mmro), AS("CURRENT_SEASON", CurrentSeason),
      AS("HAIR_STYLE_ID_MALE_LIST", HairStyleIdMaleList),
      AS("HAIR_STYLE_ID_FEMALE_LIST", HairStyleIdFemaleList),
      AS("HAIR_COLOR_ID_MALE_LIST", HairColorIdMaleList),
      AS("HAIR_COLOR_ID_FEMALE_LIST", HairColorIdFemaleList), AS("VOIP_STATUS", VOIPStatus),
      AS("DRAG_DROP_TIME", DragDropTime), AS("DRAG_THRESHOLD", DragThreshold),
      AS("IS_SCHOOL_PASS_ENABLE", isSchoolPassEnable),
      AS("CAN_INVITE_COMMUNITYHALL", CanInviteCommunityHall),
      AS("DYNAMIC_RESOLUTION_LOW", DynamicResolutionLow),
      AS("DYNAMIC_RESOLUTION_HIGH", DynamicResolutionHigh),
      AS("IS_ACHIEVEMENT_ENABLED", IsAchievementEnabled), AS("IS_QUEST_ENABLED", IsQuestEnabled),
      AS("NAME_MAX_SIZE", NameMaxSize), AS("COMMUNITYHALL_SCENE", CommunityHallSceneAssetsPath),
      AS("CUSTOMMODE_MAX_OBSERVER", CustomModeMaxObserver), AS("IS_ENABLE_ADS", IsEnableAds),
      AS("DOWNLOAD_THREAD", DownloadThread), AS("PARTY_INVITE_TIME", PartyInviteTime),
      AS("SLIDESHOW_DELAY", SlideShowDelay), AS("HAIR_MAIL_OBJECT_ID_LIST", HairMaleObjectIdList),
      AS("HAIR_FEMAIL_OBJECT_ID_LIST", HairFemaleObjectIdList),
      AS("CHANGE_SUB_QUEST_BY_CURRENCY", ChangeSubQuestByCurrencyId),
      AS("CHANGE_SUB_QUEST_CURRENCY_VALUE", ChangeSubQuestByCurrencyValue),
      AS("MINIGAME_REWARD_SCORE", MiniGameRewardScore),
      AS("MINIGAME_REWARD_AMOUNT", MiniGameRewardAmount),
      AS("MINIGAME_WEAPON_LIST", MiniGameWeaponList), AS("BUG_REPORT_URL", BugReportUrl),
      AS("NEWS_URL", NewsUrl), AS("SUPPORT_URL", SupportUrl),
      AS("TERM_OF_SERVICES_URL", TermOfServicesUrl), AS("PRIVACY_POLICY_URL", PrivacyPolicyUrl),
      AS("DEVELOPER_URL", DeveloperUrl), AS("TUTORIAL_MONSTER_ID_LIST", TutorialMonsterIdList),
      AS("TUTORIAL_WEAPON_ID_LIST", TutorialWeaponIdList),
      AS("TUTORIAL_SKILL_ID_LIST", TutorialSkillIdList),
      AS("TUTORIAL_ITEM_ID_LIST", TutorialItemIdList),
      AS("TUTORIAL_EQUIPMENT_ID_LIST", TutorialEquipmentIdList),
      AS("TUTORIAL_REWARD_ID_LIST", TutorialRewardIdList),
      AS("IS_ENABLE_DEBUG_AUTOPLAY", IsEnableDebugAutoPlay),
      AS("IS_CUSTOM_MODE_ACTIVE", IsCustomModeActive),
      AS("IS_PLAYER_STATE_ENABLED", IsPlayerStateEnabled),
      AS("IS_GUEST_LOGIN_ENABLE", IsGuestLoginEnable),
      AS("IS_FACEBOOK_LOGIN_ENABLED", IsFacebookLoginEnabled),
      AS("IS_GOOGLE_LOGIN_ENABLED", IsGoogleLoginEnabled),
      AS("IS_PASSWORD_LOGIN_ENABLED", IsPasswordLoginEnabled),
      AS("DELAY_SPAWN_TIME", DelaySpawnTime), AS("IS_ONBOARDING_ENABLE", IsEnableOnboarding),
      AS("ONBOARDING_COMPLETE_STEP", OnboardingCompleteStep),
      AS("ONBOARDING_REROLL_GACHA_ID", OnboardingRollGachaId),
      AS("ONBOARDING_TICKET_GACHA_ID", OnboardingRollTicketId),
      AS("ONBOARDING_MATCH_REWARD_STEP", OnboardingMatchRewardStep),
      AS("ONBOARDING_MAIN_QUEST_ID_LIST", OnboardingMainQuestIdList),
      AS("ONBOARDING_QUEST_01_OPEN_LOOTBOX_ID", OnboardingQuest01OpenLootboxId),
      AS("ONBOARDING_QUEST_02_CRAFT_BACKPACK_ID", OnboardingQuest02CraftBackpackId),
      AS("ONBOARDING_QUEST_03_UPGRADE_SKILL_ID", OnboardingQuest03UpgradeSkillId),
      AS("ONBOARDING_QUEST_03_OPEN_CARDPACK_ID", OnboardingQuest03OpenCardpackId),
      AS("ONBOARDING_QUEST_04_EQUIP_CARD_ID", OnboardingQuest04EquipCardId),
      AS("ONBOARDING_QUEST_04_USE_UTILITY_ID", OnboardingQuest04UseUtilityId),
      AS("RANK_CALIBRATE_COUNT", RankCalibrateCount), AS("BOT_LEVEL_UP_PERIOD", BotLevelUpPeriod),
      AS("IS_BOT_GENERATE_ENABLE", IsEnableBotGenerate), AS("MAX_BOT_GENERATE", MaxBotGenerate),
      AS("IS_ENABLE_LOADING_LOG", IsEnableLoadingLog), AS("ADSPACE_JSON_PATH", AdspaceJsonPath),
      AS("VISIBLE_TRIGGER_DISTANCE", VisibleTriggerDistance),
      AS("MIN_ACADEMY_HALL_PLAYER", MinAcademyHallPlayer),
      AS("MID_ACADEMY_HALL_PLAYER", MidAcademyHallPlayer),
      AS("MAX_ACADEMY_HALL_PLAYER", MaxAcademyHallPlayer),
      AS("LIMIT_CONFIRM_READY_STATE_DURATION", LimitConfirmReadyStateDuration),
      AS("MINI_MAP_SIZE", MiniMapSize), AS("FULL_MAP_SIZE", FullMapSize),
      AS("FULL_MAP_OPACITY", FullMapOpacity), AS("MINI_MAP_ICON_SCALE", MiniMapIconScale),
      AS("FULL_MAP_ICON_SCALE", FullMapIconScale),
      AS("REVEAL_MAP_ICON_DISTANCE", RevealMapIconDistance),
      AS("RESTART_AFTER_PATCH", RestartAfterPatch),
      AS("ONBOARDING_FIND_DELAY", OnboardingFindDelay),
      AS("BEHAVIOR_GOOD_MATCH_TIME", BehaviorGoodMatchTime),
      AS("BEHAVIOR_RESUME_MATCH_TIME_1", BehaviorResumeMatchTime1),
      AS("BEHAVIOR_RESUME_MATCH_TIME_2", BehaviorResumeMatchTime2),
      AS("BEHAVIOR_RESUME_MATCH_TIME_3", BehaviorResumeMatchTime3),
      AS("BEHAVIOR_IDLE_TIME_1", BehaviorIdleTime1), AS("BEHAVIOR_IDLE_TIME_2", BehaviorIdleTime2),
      AS("BEHAVIOR_FORCE_QUIT_TIME", BehaviorForceQuitTime),
      AS("MONSTER_LOCK_TARGET_TIME", MonsterLockTargetTime),
      AS("MONSTER_LOCK_TARGET_DISTANCE", MonsterLockTargetDistance),
      AS("BUILD_NUMBER_DISPLAY_MODE", BuildNumberDisplay),
      AS("ERROR_CODE_DISPLAY_MODE", ErrorCodeDisplay), AS("DEFAULT_SHOP_TAB", DefaultShopTab),
      AS("CHANNEL_STATUS_TRAFFIC_LIST", ChannelStatusTrafficList),
      AS("CHANNEL_SELECTION_COOLDOWN", ChannelSelectionCooldown),
      AS("RECONNECT_TIME_LIMIT", ReconnectTimeLimit), AS("DROP_STACK_TIME", DropStackTime),
      AS("QUICK_SLOT_PRIORITY_LIST", QuickSlotPriorityList),
      AS("QUICK_SLOT_REFILL_TIME", QuickSlotRefillTime), AS("ENABLE_SHOP_TICKET", EnableShopTicket),
      AS("MARKETPLACE_CREATE_TRADE_NORMAL_LIMIT", MarketplaceCreateTradeNormalLimit),
      AS("MARKETPLACE_CREATE_TRADE_FEE", MarketplaceCreateTradeFee),
      AS("MARKETPLACE_CREATE_TRADE_NORMAL_TIME", MarketplaceCreateTradeNormalTime),
      AS("MARKETPLACE_CREATE_TRADE_PREMIUM_TIME", MarketplaceCreateTradePremiumTime),
      AS("MARKETPLACE_TAX", MarketplaceTax),
      AS("MAX_ACADEMY_HALL_DISTANCE", MaxAcademyHallDistance),
      AS("IS_GACHA_GUARANTEE_ENABLED", IsGachaGuaranteeEnabled),
      AS("IS_CHANNEL_SELECTION_ENABLED", IsChannelSelectionEnabled),
      AS("IS_CURRENCY_SHOP_ENABLED", IsCurrencyShopEnabled),
      AS("IS_AUTO_RECONNECT_ENABLED", IsAutoReconnectEnabled),
      AS("IS_RESUME_SESSION_ENABLED", IsResumeSessionEnabled))

 private:
  // Can be used by the initialisers above although it is declared last, because they are compiled
  // as if the class were complete. It is static, so it does not depend on members that are not yet
  // constructed.
  static std::string WebPage(std::string_view path);
};

}  // namespace data
