/*
 * Shows the player what happens in the match, from events of the map, the play zone, the spawn
 * manager and the followed character. The constructor subscribes to the sources that last for the
 * match, the bind methods connect each screen to its data and its visibility, and Follow moves the
 * personal tints and log lines to another character. The tints and screens must be bound before
 * Follow, which uses the blood and blind screens untested. Toast, Notify, OnChatLog and SetBusy do
 * test theirs, and do nothing while the screen is absent.
 */
#include "battleground/hud/NoticesHud.h"

#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battleground/MatchView.h"
#include "battleground/hud/HudVisibility.h"
#include "data/tables/MapTables.h"
#include "framework/layers/RequestScreen.h"
#include "framework/layers/ScreenSet.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "framework/sound/VornSoundObject.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/common/VornLayerBuildVersion.h"
#include "ui/common/VornLayerLoadingInGame.h"
#include "ui/common/VornLayerPopup.h"
#include "ui/hud/controls/VornLayerMainSystemButton.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/hud/notices/VornLayerAirdropWarning.h"
#include "ui/hud/notices/VornLayerAnnouncementMVP.h"
#include "ui/hud/notices/VornLayerBlindScreen.h"
#include "ui/hud/notices/VornLayerBloodScreen.h"
#include "ui/hud/notices/VornLayerChat.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace battleground {

using battle::client::VornSpawnManager;
using framework::Hidden;
using framework::Stays;
using framework::UniversalSoundName;
using ui::VoiceAnnouncementManager;

namespace {

// The limit for the overlay of SetBusy.
constexpr float LongestBusySeconds = 10;

}  // namespace

NoticesHud::NoticesHud(HudVisibility& visibility, MatchView& view)
    : m_Visibility(visibility), m_View(view) {
  view.OnMapLoaded.Add(this, [this](const data::WorldMap& row, const auto&) {
    // The match bar must be bound before the map is loaded, because MatchBar() does not test its
    // reference.
    MatchBar().SetMaxSurvivorCount(row.MaxPlayer);
  });
  view.PlayZone().OnDangerZone.Add(
      this, [] { VoiceAnnouncementManager::I().Play(UniversalSoundName::DangerZone); });
  VornSpawnManager::I().OnMonsterSpawned.Add(this, [this](battle::VornActorMonster& monster) {
    // The same monster object can be announced again, so the former handler is removed first.
    // Otherwise each of its lines would appear twice in the log.
    monster.OnLogCallback.RemoveAll(this);
    monster.OnLogCallback.Add(this, &NoticesHud::OnChatLog);
  });
}

void NoticesHud::AddTints(framework::ScreenSet& screens) {
  // One rule serves all three tints. The one for zone damage is stored in the play zone and not
  // here, but ClearTints fades it as well.
  const auto tint = [this](framework::ZarnBaseDialog& screen) {
    m_Visibility.ShowUnless(screen, OutOfMatch | Dead);
  };
  screens.Add("BattleGround/VornLayerBloodScreen", Hidden, m_LayerBloodScreen, tint);
  screens.Add("BattleGround/VornLayerBlindScreen", Hidden, m_VornLayerBlindScreen, tint);
  screens.Add("BattleGround/VornLayerZoneDamage", Hidden, m_View.PlayZone().ZoneDamageLayer, tint);
}

void NoticesHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerMatchInformation", Hidden, *this, &NoticesHud::BindMatchBar);
  screens.Add("BattleGround/VornLayerAirdropWarning", Hidden, *this,
              &NoticesHud::BindAirdropWarning);
  screens.Add("Announcement/VornLayerNotiMVPBoss", Hidden, *this, &NoticesHud::BindBossBanner);
  screens.Add("BattleGround/VornLayerChat", Hidden, m_LayerChat, [this](ui::VornLayerChat& log) {
    log.ClearChatObject();
    m_Visibility.ShowUnless(log, OutOfMatch | Practising | HudHidden);
    // The log stays visible beside the full map, so its window is moved and not hidden.
    m_Visibility.MoveOn(*log.GetObject().Find("Window"), FullMapOpen, {-210, 68});
  });
  screens.Add("BattleGround/VornLayerKillAnnouncement", Hidden, m_LayerKillAnnouncement,
              [this](auto& feed) { m_Visibility.ShowUnless(feed, Loading | Dropping); });
  screens.Add("BattleGround/VornLayerMainSystemButton", Hidden, *this, &NoticesHud::BindMenu);
  screens.Add("Common/VornLayerPopup", Hidden | Stays, m_LayerPopup);
  screens.Add("Common/VornLayerLoadingInGame", Hidden, m_LayerLoadingInGame,
              [this](auto& overlay) { m_Visibility.HideOn(overlay, Ended); });
}

void NoticesHud::BindMatchBar(ui::VornLayerMatchInformation& bar) {
  m_LayerMatchInformation = &bar;
  // The menu is looked up at the click and not now, because AddScreens adds it after the match
  // bar.
  bar.OnClickMenu = [self = engine::Ref(this)] { self->Menu().DialogShow(); };
  bar.Init();
  bar.SetActiveGameSessionInformation(true);
  m_Visibility.ShowUnless(bar, OutOfMatch | HudHidden);
}

void NoticesHud::BindMenu(ui::VornLayerMainSystemButton& menu) {
  m_LayerMainSystemButton = &menu;
  // The choice is only passed on as an event; leaving the match is up to the subscribers of
  // OnQuit.
  menu.OnClickQuitGame = [self = engine::Ref(this)] { self->OnQuit(); };
  menu.Init();
  m_Visibility.HideOn(menu, OutOfMatch);
}

void NoticesHud::BindAirdropWarning(ui::VornLayerAirdropWarning& warning) {
  VornSpawnManager::I().OnNotificationAirdrop.Add(
      &warning,
      [&warning](int32_t, const auto&, float seconds) { warning.SetAirdropTime(seconds); });
  m_Visibility.ShowUnless(warning, OutOfMatch);
  m_Visibility.MoveOn(*warning.GetObject().Find("AirdropAnimator"), FullMapOpen, {-752, -78});
}

void NoticesHud::BindBossBanner(ui::VornLayerAnnouncementMVP& banner) {
  VornSpawnManager::I().OnMVPMonsterAppear.Add(
      this, [this, banner = engine::Ref(&banner)](const auto& icon) {
        // HideOn below deals only with the banner. Without this test, the voice would still
        // announce a boss outside the match.
        if (m_Visibility.IsAny(OutOfMatch)) return;
        VoiceAnnouncementManager::I().Play(UniversalSoundName::BossSummon);
        banner->Play(icon);
      });
  m_Visibility.HideOn(banner, OutOfMatch);
}

void NoticesHud::Follow(battle::VornActorCharacter& actor) {
  // Replacing the owner drops the handlers on the former character, whose wounds would otherwise
  // go on colouring the view. The pointer for the new handlers must therefore be taken afterwards.
  m_Following = std::make_unique<engine::Tracked>();
  engine::Tracked* owner = m_Following.get();
  actor.OnHitPoint.Add(owner, [this](float ratio) { m_LayerBloodScreen->OnUpdateHp(ratio); });
  actor.OnIncapacitated.Add(owner, [this](battle::ActorRef self, bool isDown) {
    m_LayerBloodScreen->OnUpdateIncapacitated(self, isDown);
  });
  actor.OnBlind.Add(
      owner, [this](battle::ActorRef, bool isBlind) { m_VornLayerBlindScreen->OnBlind(isBlind); });
  actor.OnLogCallback.Add(owner, [this](const std::string& line) { OnChatLog(line); });
  // The events report only later changes, so the present state is applied once by hand. Otherwise
  // the tints of the character followed before would remain until the next change.
  m_VornLayerBlindScreen->OnBlind(actor.Dynamic().IsBlind);
  m_LayerBloodScreen->OnUpdateIncapacitated(&actor, actor.GetIsIncapacitated());
  m_LayerBloodScreen->OnUpdateHp(actor.ActorStatistics().HitPointRatio());
  // This comes last because it overwrites the values just set: the blood screen gets a ratio of 1,
  // whatever the dead character's hit points are.
  if (actor.GetIsDead()) ClearTints();
}

// Sets the blood screen to an unhurt state, with nobody knocked down and a full ratio of 1, and
// lets the zone tint fade out. The blind screen is not touched.
void NoticesHud::ClearTints() {
  m_LayerBloodScreen->OnUpdateIncapacitated(nullptr, false);
  m_LayerBloodScreen->OnUpdateHp(1);
  m_View.PlayZone().ZoneDamageLayer->FadeOut();
}

void NoticesHud::Toast(const std::string& text) {
  if (m_LayerPopup) m_LayerPopup->Show(text, false);
}

void NoticesHud::Notify(const std::string& key, const engine::Shared<engine::Sprite>& sender,
                        const engine::Shared<engine::Sprite>& subject) {
  if (m_LayerPopup) m_LayerPopup->ShowNotification(key, sender, subject, engine::Color::White);
}

void NoticesHud::OnChatLog(const std::string& text) {
  // Lines that arrive before the log is bound are dropped, not kept for later.
  if (m_LayerChat && !text.empty()) m_LayerChat->Log(text);
}

void NoticesHud::SetBusy(bool isBusy) {
  if (!m_LayerLoadingInGame) return;
  // Both cases begin by hiding the overlay, so a repeated call with true shows it afresh.
  m_LayerLoadingInGame->DialogHide();
  if (!isBusy) return;
  m_LayerLoadingInGame->DialogShow();
  // If no call with false follows, the overlay hides itself after this time, so a lost answer
  // cannot cover the HUD for good. The handler holds the overlay itself and does not need this
  // object.
  m_LayerLoadingInGame->CallAfter(LongestBusySeconds,
                                  [overlay = m_LayerLoadingInGame] { overlay->DialogHide(); });
}

// The match bar and the announcer get the same number, so that what is shown and what is said
// agree.
void NoticesHud::UpdatePlayerCount(int remaining) {
  MatchBar().SetSurvivorCount(remaining);
  VoiceAnnouncementManager::I().UpdateRemainingPlayerCount(remaining);
}

void NoticesHud::ShowGameId(const std::string& gameId) {
  // This overlay is requested by itself and not through a ScreenSet, so the method can be static
  // and needs no bound HUD. The id is captured by value, because the caller's string may be gone
  // when the screen arrives.
  framework::RequestScreen<ui::VornLayerBuildVersion>(
      "Common/VornLayerBuildVersion", framework::Shown,
      [gameId](engine::Ref<ui::VornLayerBuildVersion> overlay) {
        // The reference can be empty when the screen could not be provided; the id is then not
        // shown.
        if (overlay) overlay->SetGameId(gameId);
      });
}

// This accessor and the two below are valid only after AddScreens has bound their screens, since
// they dereference without a test.
ui::VornLayerMatchInformation& NoticesHud::MatchBar() const {
  return *m_LayerMatchInformation;
}

ui::VornLayerKillAnnouncement& NoticesHud::KillAnnouncement() const {
  return *m_LayerKillAnnouncement;
}

ui::VornLayerMainSystemButton& NoticesHud::Menu() const {
  return *m_LayerMainSystemButton;
}

}  // namespace battleground
