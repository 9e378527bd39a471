/*
 * Turns player actions into events for the current AnalyticPlatform. Game events go through Design
 * under colon-separated names, the af_ events through Attribution, and the tutorial and matches
 * through SendProgression with a start, completion or failure. Environment, Setting and Scene also
 * set dimensions 1, 2 and 3. Initialize subscribes Loading and Setting to the framework's events,
 * so layer changes and applied settings are reported without a direct call. The only state kept
 * here is PatchDownload, which must be filled before Patch is called.
 */
#include "online/analytics/VornGameAnalytics.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/text/Format.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "online/analytics/AnalyticPlatform.h"

namespace online {

using engine::Format;
using std::string;

namespace {

// The instance from engine::Local carries both values from the start of a patch download to Patch.
// Its address is also the owner key of the event handlers in Initialize.
struct PatchDownload {
  bool IsFirstTime = false;
  // Patch subtracts this from its endTime, so both must be readings of the same clock.
  float StartTime = 0;
};

// Without a value the platform gets nullopt, which differs from a value of 0. Integer arguments
// such as counts become float here, so whole numbers above 16777216 may be rounded.
void Design(const string& name, std::optional<float> value = std::nullopt) {
  AnalyticPlatform::Current().SendDesign(name, value);
}
void Attribution(const string& name, const std::map<string, string>& parameters = {}) {
  AnalyticPlatform::Current().SendAttribution(name, parameters);
}
// Step 3 is sent as Tutorial, Main, Step-3, and never with a score.
void TutorialProgress(ProgressionStatus status, int32_t step) {
  AnalyticPlatform::Current().SendProgression(status, "Tutorial", "Main", Format("Step-{0}", step),
                                              std::nullopt);
}
// Reports the same ending twice, once for attribution and once as progression. With isSuccess
// false and step 5, attribution gets the text "false" and the id "5", and the progression Step-5
// is marked Fail.
void TutorialOver(bool isSuccess, int32_t step, const string& content) {
  Attribution("af_tutorial_completion", {{"af_success", isSuccess ? "true" : "false"},
                                         {"af_tutorial_id", std::to_string(step)},
                                         {"af_tutorial_content", content}});
  TutorialProgress(isSuccess ? ProgressionStatus::Complete : ProgressionStatus::Fail, step);
}
// A match is identified by the mode and the map, so map 4 becomes Map-4 under its mode. The start
// and the end must pass the same two values to name the same progression.
void CombatProgress(ProgressionStatus status, const string& gameMode, int32_t map,
                    std::optional<int32_t> score = std::nullopt) {
  AnalyticPlatform::Current().SendProgression(status, "Combat", gameMode, Format("Map-{0}", map),
                                              score);
}

}  // namespace

void VornGameAnalytics::Initialize() {
  AnalyticPlatform::Current().Initialize();
  // This runs again after each logout, so the earlier handlers are removed first.
  const void* owner = &engine::Local<PatchDownload>();
  // If the system does not exist yet, this subscription is skipped until Initialize runs again.
  if (const auto layers = framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()) {
    layers->LoadMeasured.RemoveAll(owner);
    layers->LoadMeasured.Add(owner, &Loading);
  }
  if (auto* settings = framework::Settings()) {
    settings->OnApplied.RemoveAll(owner);
    settings->OnApplied.Add(owner, &Setting);
  }
}
void VornGameAnalytics::Environment(const string& environment) {
  static const string known[] = {"Staging", "Pre-Staging", "Dev", "OfficialDevelop",
                                 "Sandbox", "VOD",         "AWS", "Design"};
  // The match is exact and case-sensitive: "Dev" is kept, while "dev" is sent as "Unknown". This
  // limits the dimension to nine values, whatever title a server has.
  const bool isKnown = std::ranges::find(known, environment) != std::end(known);
  AnalyticPlatform::Current().SetDimension(1, isKnown ? environment : "Unknown");
}
void VornGameAnalytics::Setting(const string& quality, const string& fps) {
  // Quality "High" with fps "60" becomes the single value "High-60".
  AnalyticPlatform::Current().SetDimension(2, quality + "-" + fps);
}

void VornGameAnalytics::RegisterSuccess(const string& method) {
  Attribution("af_complete_registration", {{"af_registration_method", method}});
}
void VornGameAnalytics::LoginStart() {
  Design("Authen:Login:Start");
}
void VornGameAnalytics::LoginSuccess(const string& userName) {
  // Both login events are sent before the platform learns the user id.
  Attribution("af_login");
  Design("Authen:Login:Success");
  AnalyticPlatform::Current().SetUserId(userName);
}
void VornGameAnalytics::LoginFail(const string& error) {
  // The error text becomes part of the event name, so each different text makes a different event,
  // and a colon in it reads like one more separator.
  Design("Authen:Login:Fail:" + error);
}
void VornGameAnalytics::LogoutStart() {
  Design("Authen:Logout:Start");
}
void VornGameAnalytics::LogoutSuccess() {
  Design("Authen:Logout:Success");
}
void VornGameAnalytics::LogoutFail(const string& error) {
  Design("Authen:Logout:Fail:" + error);
}

void VornGameAnalytics::Scene(const string& scene) {
  // The view event goes out before dimension 3 changes. The new scene is therefore set only for
  // what is sent after it.
  Design("View:Scene:" + scene);
  AnalyticPlatform::Current().SetDimension(3, scene);
}
void VornGameAnalytics::Dialog(const string& dialog) {
  Design("View:Dialog:" + dialog);
}
void VornGameAnalytics::DialogSection(const string& dialog, const string& section) {
  Design("View:Section:" + dialog + "-" + section);
}
void VornGameAnalytics::SectionDetail(const string& dialog, const string& section,
                                      const string& detail) {
  Design("View:Tab:" + dialog + "-" + section + "-" + detail);
}
void VornGameAnalytics::CommunityHall() {
  Scene("Community Hall");
}
void VornGameAnalytics::PracticeRoom() {
  Scene("Practice Room");
}
void VornGameAnalytics::MiniGame() {
  Scene("Mini Game");
}

void VornGameAnalytics::Loading(const string& from, const string& to, float time) {
  // A change from "Lobby" to "Map" that took 2.5 is sent as Load:Lobby:Map with the value 2.5.
  Design("Load:" + from + ":" + to, time);
}
bool& VornGameAnalytics::IsPatchFirstTime() {
  // Returns a reference into the shared PatchDownload, so that the caller can assign to it.
  return engine::Local<PatchDownload>().IsFirstTime;
}
float& VornGameAnalytics::PatchStartTime() {
  return engine::Local<PatchDownload>().StartTime;
}
void VornGameAnalytics::Patch(float endTime) {
  // With a start time of 10 and an end time of 25, the value is 15. Neither stored value is reset
  // here, so both must be set again before the next download.
  Design(IsPatchFirstTime() ? "Load:Patch:First Time" : "Load:Patch:Update",
         endTime - PatchStartTime());
}

void VornGameAnalytics::AdsView(const string& section) {
  Attribution("af_ad_view", {{"af_adrev_ad_type", section}});
}
void VornGameAnalytics::Share(const string& description, const string& platform) {
  Attribution("af_share", {{"af_description", description}, {"platform", platform}});
}
void VornGameAnalytics::TutorialStart(int32_t step) {
  TutorialProgress(ProgressionStatus::Start, step);
}
void VornGameAnalytics::TutorialEnd(int32_t step, const string& content) {
  TutorialOver(true, step, content);
}
void VornGameAnalytics::TutorialSkip(int32_t step, const string& content) {
  // A skipped tutorial counts as failed, with the step at which the player left it.
  TutorialOver(false, step, content);
}
void VornGameAnalytics::AccountLevel(int32_t level) {
  Attribution("af_level_achieved", {{"af_level", std::to_string(level)}});
}

void VornGameAnalytics::GachaponStart(int32_t id, int32_t ticketId, int32_t count) {
  // Id 7 with ticket 2 and a count of 10 gives Game:Gacha-7-2:Start with the value 10.
  Design(Format("Game:Gacha-{0}-{1}:Start", id, ticketId), count);
}
void VornGameAnalytics::GachaponSuccess(int32_t id, int32_t ticketId, int32_t itemId) {
  Design(Format("Game:Gacha-{0}-{1}:Success:Item{2}", id, ticketId, itemId));
}
void VornGameAnalytics::GachaponFail(int32_t id, int32_t ticketId, const string& error) {
  Design(Format("Game:Gacha-{0}:Fail:{1}", id, error));
}
void VornGameAnalytics::GameBuyItem(const string& objectType, int32_t itemId, int32_t amount) {
  // The amount is the event's value and not part of its name, so purchases of one item share a
  // name whatever their size.
  Design(Format("Game:Item:Buy:{0}:{1}", objectType, itemId), amount);
}
void VornGameAnalytics::GameRentItem(int32_t itemId, int32_t duration) {
  Design(Format("Game:Item:Rent:{0}", itemId), duration);
}
void VornGameAnalytics::GameUseItem(const string& objectType, int32_t itemId) {
  Design(Format("Game:Item:Use:{0}:{1}", objectType, itemId));
}
void VornGameAnalytics::GameEquipItem(int32_t itemId, int32_t classId) {
  // Here the value is the class id, an identifier and not a quantity, so a sum or average of it
  // means nothing.
  Design(Format("Game:Item:Equip:{0}", itemId), classId);
}
void VornGameAnalytics::GameCraftItem(int32_t itemId) {
  Design(Format("Game:Item:Craft:Item-{0}", itemId));
}

void VornGameAnalytics::CombatJoinBattleLobby(const string& gameMode, int32_t id) {
  // The start is sent before the scene changes, so dimension 3 still holds the previous scene at
  // that moment.
  CombatProgress(ProgressionStatus::Start, gameMode, id);
  Scene("Battle Lobby");
}
void VornGameAnalytics::CombatWarp() {
  Scene("Warp");
}
void VornGameAnalytics::CombatStartBattle() {
  Scene("Map");
}
void VornGameAnalytics::CombatEnd(const string& gameMode, int32_t id, int32_t score) {
  // Unlike at the start of a match, the scene changes first, so the completion and its score are
  // sent with dimension 3 already at "Result".
  Scene("Result");
  CombatProgress(ProgressionStatus::Complete, gameMode, id, score);
}
void VornGameAnalytics::CombatQuit(const string& gameMode, int32_t id, int32_t score,
                                   bool isFromAfterLife) {
  // Only a player who quits from the after-life marks the match as failed, with the score so far.
  // Other quits send just the design event below.
  if (isFromAfterLife) CombatProgress(ProgressionStatus::Fail, gameMode, id, score);
  Design("Combat:Quit Game");
}
void VornGameAnalytics::CombatDown() {
  Design("Combat:Status:Down");
}
void VornGameAnalytics::CombatDie() {
  Design("Combat:Status:Die");
}
void VornGameAnalytics::CombatUseItem(int32_t id) {
  Design(Format("Combat:Item:Use:Item-{0}", id));
}
void VornGameAnalytics::CombatDropItem(int32_t id) {
  Design(Format("Combat:Item:Drop:Item-{0}", id));
}
void VornGameAnalytics::CombatEquipItem(int32_t id) {
  Design(Format("Combat:Item:Equip:Item-{0}", id));
}
void VornGameAnalytics::CombatSellItem(int32_t id, int32_t count) {
  // The count is the value, so selling 3 of item 12 gives Combat:Item:Sell:Item-12 with the value
  // 3.
  Design(Format("Combat:Item:Sell:Item-{0}", id), count);
}
void VornGameAnalytics::CombatBuyItem(int32_t id, int32_t count) {
  Design(Format("Combat:Item:Buy:Item-{0}", id), count);
}
void VornGameAnalytics::CombatOpenInventory() {
  Design("Combat:Inventory:Open");
}
void VornGameAnalytics::CombatOpenMiniMap() {
  Design("Combat:Map:Open");
}
void VornGameAnalytics::CombatPing(const string& pingType) {
  Design("Combat:Map:Ping:" + pingType);
}

void VornGameAnalytics::Uninstall(const string& token) {
  AnalyticPlatform::Current().SetUninstallToken(token);
}
void VornGameAnalytics::OpenedFromPushNotification() {
  Attribution("af_opened_from_push_notification");
}

}  // namespace online
