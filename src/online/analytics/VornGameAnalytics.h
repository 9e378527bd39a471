/*
 * Declares the static functions through which the game reports what the player does, so callers
 * need no instance. Their arguments become parts of event names, numeric values or dimensions,
 * which are passed to the current AnalyticPlatform. Call Initialize to start the platform and the
 * automatic reports, and again after each logout.
 */
#pragma once

#include <cstdint>
#include <string>

namespace online {

// Sends the game's analytics events, with one function per player action. Existing reports depend
// on the event names, so do not change them.
class VornGameAnalytics {
 public:
  // Also starts reporting the duration of layer changes and the graphics settings.
  static void Initialize();
  static void Environment(const std::string& environment);  // the server's title
  // Initialize subscribes this to the settings' OnApplied event. The two texts are joined into one
  // dimension value.
  static void Setting(const std::string& quality, const std::string& fps);

  static void RegisterSuccess(const std::string& method);
  static void LoginStart();
  static void LoginSuccess(const std::string& userName);
  static void LoginFail(const std::string& error);
  static void LogoutStart();
  static void LogoutSuccess();
  static void LogoutFail(const std::string& error);

  // Besides sending a view event, this changes the scene dimension. Several functions below call
  // it, among them CombatWarp and CombatEnd.
  static void Scene(const std::string& scene);
  static void Dialog(const std::string& dialog);
  static void DialogSection(const std::string& dialog, const std::string& section);
  static void SectionDetail(const std::string& dialog, const std::string& section,
                            const std::string& detail);
  static void CommunityHall();
  static void PracticeRoom();
  static void MiniGame();

  // Handles the LoadMeasured event of the layer system once Initialize has subscribed it.
  static void Loading(const std::string& from, const std::string& to, float time);
  // The code that starts a patch download sets these two.
  static bool& IsPatchFirstTime();
  // Use the same clock as for the endTime of Patch.
  static float& PatchStartTime();
  // Reports the time since PatchStartTime, under a name that depends on IsPatchFirstTime.
  static void Patch(float endTime);

  static void AdsView(const std::string& section);
  static void Share(const std::string& description, const std::string& platform);
  static void TutorialStart(int32_t step);
  static void TutorialEnd(int32_t step, const std::string& content);
  // Reported as a failed tutorial, unlike TutorialEnd.
  static void TutorialSkip(int32_t step, const std::string& content);
  static void AccountLevel(int32_t level);

  static void GachaponStart(int32_t id, int32_t ticketId, int32_t count);
  static void GachaponSuccess(int32_t id, int32_t ticketId, int32_t itemId);
  static void GachaponFail(int32_t id, int32_t ticketId, const std::string& error);
  static void GameBuyItem(const std::string& objectType, int32_t itemId, int32_t amount);
  static void GameRentItem(int32_t itemId, int32_t duration);
  static void GameUseItem(const std::string& objectType, int32_t itemId);
  static void GameEquipItem(int32_t itemId, int32_t classId);
  static void GameCraftItem(int32_t itemId);

  // Opens the progression that CombatEnd completes, so pass both the same mode and id.
  static void CombatJoinBattleLobby(const std::string& gameMode, int32_t id);
  static void CombatWarp();
  static void CombatStartBattle();
  static void CombatEnd(const std::string& gameMode, int32_t id, int32_t score);
  // The mode, id and score are used only if isFromAfterLife is true.
  static void CombatQuit(const std::string& gameMode, int32_t id, int32_t score,
                         bool isFromAfterLife);
  static void CombatDown();
  static void CombatDie();
  static void CombatUseItem(int32_t id);
  static void CombatDropItem(int32_t id);
  static void CombatEquipItem(int32_t id);
  static void CombatSellItem(int32_t id, int32_t count);
  static void CombatBuyItem(int32_t id, int32_t count);
  static void CombatOpenInventory();
  static void CombatOpenMiniMap();
  static void CombatPing(const std::string& pingType);

  static void Uninstall(const std::string& token);  // Takes the token for push messages.
  static void OpenedFromPushNotification();
};

}  // namespace online
