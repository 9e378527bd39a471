/*
 * Lets the player fight waves of monsters while a patch is downloaded. Initialize begins a
 * session, loads it, and then runs the download and the fight side by side. Each death raises the
 * score, and the last one of a wave schedules the next wave. The score is reported on shutdown if
 * it is high enough for a reward.
 */
#include "tutorial/offline/VornControllerMiniGame.h"

#include "battle/actors/VornActorMonster.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/patches/ZarnPatcherDownload.h"
#include "online/presence/LobbyPresence.h"
#include "tutorial/offline/OfflineSession.h"
#include "tutorial/offline/PatchWatch.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerDownload.h"
#include "ui/common/VornLayerMiniGame.h"
#include "ui/hud/controls/VornLayerClassPreview.h"

namespace tutorial {

using data::GameConfigModel;
using engine::Routine;

REGISTER_CLASS(VornControllerMiniGame, "Zarn.Vorn.Controller.OfflineBattle.VornControllerMiniGame");

Routine VornControllerMiniGame::Initialize() {
  Begin();
  online::VornGameAnalytics::MiniGame();
  m_Session->Notices.OnQuit.Add(this, &VornControllerMiniGame::GoToControllerPatcher);
  // The screens must be added before loading, because the session waits there until its screens
  // are ready.
  AddScreens();
  co_await Load(ItemsOf(GameConfigModel::I().MiniGameWeaponList));
  if (!m_Session->IsLoaded()) co_return;
  // Not awaited, so the fight starts while the download is still running.
  StartRoutine(DoDownloadPatch());
  // If the settings name no weapon, only the download is shown.
  if (!m_Session->Actors.WeaponIds.empty()) co_await StartRoutine(StartFight());
}

void VornControllerMiniGame::AddScreens() {
  m_Session->Screens.Add("MiniGame/VornLayerMiniGame", framework::Shown, m_LayerMiniGame,
                         [this](ui::VornLayerMiniGame& screen) {
                           const GameConfigModel& config = GameConfigModel::I();
                           screen.Init(ItemsOf(config.MiniGameRewardScore),
                                       ItemsOf(config.MiniGameRewardAmount), m_Score,
                                       {this, &VornControllerMiniGame::GoToControllerPatcher});
                         });
  m_Session->Screens.Add("MiniGame/VornLayerMiniGameDownload", framework::Shown,
                         m_LayerPatchDownload);
}

// Needs at least one weapon, because the first one in the list is put into the player's hands. The
// reference points into the session, which must outlive this routine.
Routine VornControllerMiniGame::StartFight() {
  const std::vector<int32_t>& weaponIds = m_Session->Actors.WeaponIds;
  const auto picker = m_Session->Controls.LayerClassPreviewLayer();
  picker->SetChangeCallback({this, &VornControllerMiniGame::OnChangeClassCallback});
  m_Session->Controls.OfferClasses(weaponIds);
  picker->SetShowHeader(false);
  co_await SpawnCharacter(weaponIds.front(), false);
  // Uses the layout of the time before a match, in which the class picker is at the bottom.
  m_Session->Visibility.Set(battleground::Sparring, true);
  m_Session->Visibility.Set(battleground::Playing, false);
  SpawnWave();
}

void VornControllerMiniGame::SpawnWave() {
  for (const OfflineMonsterSpawnData& entry : m_MonsterOfflineSpawnDataList) {
    engine::Vector3 position = entry.SpawnPoint;
    if (m_IsRandomSpawnPoint) {
      // The disc lies flat on the ground, so its y becomes the map's z. With the centre at x 10, z
      // 20 and a radius of 5, the point (0.6, -0.2) gives x 13, z 19. The entry's own spawn point
      // is not used then.
      const engine::Vector2 offset = engine::Local<engine::Random>().NextInDisc() * m_RadiusSpawn;
      position = {m_SpawnPointCenter.x + offset.x, 0, m_SpawnPointCenter.z + offset.y};
    }
    SpawnMonster(entry, position, [this](battle::VornActorMonster& monster) {
      // A monster is counted when it is really there, not when it is requested.
      ++m_MonsterCount;
      // The same monster object may come back with its old listener, and a second one would count
      // its death twice.
      monster.OnDead.RemoveAll(this);
      monster.OnDead.Add(this, [this](auto&&...) { OnMonsterDead(); });
    });
  }
}

void VornControllerMiniGame::OnMonsterDead() {
  // Deaths after the session has ended neither score nor start a wave.
  if (!m_Session) return;
  m_LayerMiniGame->UpdateScore(++m_Score);
  // In a wave of three, the count goes 2, 1, 0, and only the third death starts the timer.
  if (--m_MonsterCount == 0) CallAfter(m_RespawnTime, [this] { SpawnWave(); });
}

Routine VornControllerMiniGame::DoDownloadPatch() {
  co_await DownloadPatch([screen = m_LayerPatchDownload](const online::ZarnPatcherDownload& info) {
    screen->SetCurrentPercent(info.DownloadedPercent);
    // The percentage is cut off, not rounded: 0.427 is shown as 42%.
    screen->SetDownLoadText(engine::Format("{0} - {1}%", data::LocalizeSystem::Get("LOADING"),
                                           int(info.DownloadedPercent * 100)));
  });
  co_await m_LayerMiniGame->OnFinishDownloading(m_LayerPatchDownload);
}

// The first entry of the score list is the lowest score that is reported: if it is 10, a score of
// 9 sends nothing.
void VornControllerMiniGame::SendingScore() const {
  const GameConfigModel& config = GameConfigModel::I();
  if (config.MiniGameRewardScore.IsNoneOrEmpty() || config.MiniGameRewardAmount.IsNoneOrEmpty() ||
      m_Score < config.MiniGameRewardScore[0]) {
    return;
  }
  online::LobbyPresence::I().Report<net::Lobby::Manager>(
      net::Lobby::MessageId::MiniGameReportRequest, [score = m_Score] {
        net::MiniGameReportRequest report;
        report.Token = data::UserCache()->AccessToken;
        report.Score = score;
        return report;
      });
}

void VornControllerMiniGame::GoToControllerPatcher() {
  // Both the quit notice and the game's own screen lead here, and only the first call opens the
  // layer.
  if (!std::exchange(m_IsLeaving, true)) ui::OpenLayer(ui::PatcherLayer);
}

Routine VornControllerMiniGame::Shutdown() {
  // The score goes out before the base class takes the game down.
  SendingScore();
  co_await VornControllerOfflineBattle::Shutdown();
}

}  // namespace tutorial
