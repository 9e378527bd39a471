/*
 * Runs the drop-in screen from the choice of a landing point to the end of the warp. Presses on
 * the map go out as commands, and the server's messages come back as markers. CallDropoutResponse
 * stores the response and callbacks, then goes through CountDownToWarp if the screen is visible or
 * PlayCinematic if it is not. Both lead into Warp, and m_StartDropout keeps a second call from
 * starting it again. Warp hands over to the cinematic, which calls SpawnPlayer and CloseDialog.
 */
#include "ui/hud/map/VornLayerDropout.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Guard.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/sound/AlertManager.h"
#include "framework/sound/VornSoundObject.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/player/UserFullDetail.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "ui/hud/map/DropoutMap.h"
#include "ui/hud/result/TimeLineManager.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::NextFrame;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Seconds;
using engine::Shared;
using engine::Sprite;
using engine::Time;
using engine::ToText;

using data::LocalizeSystem;
using framework::ZarnCharacterType;

REGISTER_CLASS(LayerPlayerInfoDropout, "Zarn.Vorn.Widget.LayerPlayerInfoDropout");
REGISTER_CLASS(VornLayerDropout, "Zarn.Vorn.Layer.BattleGround.VornLayerDropout");

namespace {

constexpr float WARP_OPEN_IN_5_SEC = 5;
constexpr const char* WarpScene = "Scene/Cinematic/DovelOpenWarp";

// Does nothing when the scene is not loaded, which lets Abort call it before a warp has begun.
void UnloadWarp() {
  if (!engine::Scenes::Current().IsLoaded(WarpScene)) return;
  if (const Ref<TimeLineManager> cinematic = TimeLineManager::Existing()) cinematic->Clear();
  engine::Scenes::Current().Unload(WarpScene);
}

}  // namespace

// Reads member.Data without a check, so the caller has to make sure that it is set, as SetTeam
// does.
void LayerPlayerInfoDropout::Show(const net::UserFullDetail& member, const Shared<Sprite>& marker) {
  ShowSprite(m_PlayerIcon, marker);
  ShowSprite(m_PlayerClass, WeaponClassIcon(member.WeaponId));
  m_PlayerName->SetPlainText(member.Data->UserName);
  GetObject().SetActive(true);
}

void VornLayerDropout::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // Read before any countdown, because CountDownToDrop divides by it to fill the slider.
  m_ForceDropTime = data::GameConfigModel::I().ParachuteDelayTime;
  m_DropArea->OnDropoutPress = {this, &VornLayerDropout::InformDropout};
  m_CountdownLabelText->Text = LocalizeSystem::Get("WARP_POINT_IN");
  m_InstructionText->Text = LocalizeSystem::Get("SELECT_WARP_POINT");
}

void VornLayerDropout::DialogShow(bool showMap) {
  DialogShow();
  m_MapContainer->SetActive(showMap);
}

// Has to run before SetTeam, which looks up the party by this id and shows again only the rows it
// fills.
void VornLayerDropout::SetUserId(int32_t id) {
  m_UserId = id;
  m_DropArea->ClearMarkers();
  // Shows the full time until the countdown starts: 90 seconds give "1:30" followed by the
  // localized unit.
  m_CountdownText->Text = Format("{0}:{1:00}{2}", m_ForceDropTime / 60, m_ForceDropTime % 60,
                                 LocalizeSystem::Get("SECOND"));
  for (const auto& row : m_LayerPlayerInfoes) SetShown(row, false);
  ShowWarpCountdown(false);
}

void VornLayerDropout::SetTeam() {
  const auto map = framework::ZarnFramework::GetSystem<battle::VornMapSystem>();
  int next = 0;
  for (const int32_t userId : map->GetPartyMember(m_UserId)) {
    const auto* detail = data::UserCache()->UserDetailDict.Find(userId);
    const auto row = ElementAt(m_LayerPlayerInfoes, next);
    // A skipped member does not advance the row index, so the visible rows stay together at the
    // top of the list.
    if (detail == nullptr || !(*detail)->Data || !row) continue;
    // Member orders start at 1 and sprites at 0: order 3 takes sprite 2, and an order of 0 or less
    // falls back to the first sprite.
    row->Show(**detail, ElementAt(m_MemberSprites, std::max((*detail)->Data->MemberOrder, 1) - 1));
    ++next;
  }
}

void VornLayerDropout::SetMap(const Shared<Sprite>& sprite) {
  m_DropArea->SetMap(sprite);
}

void VornLayerDropout::SetupDropoutCountdown(float secondsLeft) {
  // Without this, an earlier countdown would go on writing to the same text and slider.
  m_Countdown.Stop();
  m_Countdown = StartRoutine(CountDownToDrop(secondsLeft));
}

Routine VornLayerDropout::CountDownToDrop(float secondsLeft) {
  for (float left = secondsLeft; left > 0; left -= Time::Delta()) {
    // Rounding up and taking one off shows the whole seconds that remain after the current one: 90
    // gives "1 : 29", and 0.4 gives "0 : 00".
    const int seconds = int(std::ceil(left)) - 1;
    m_CountdownText->Text = Format("{0} : {1:00}", seconds / 60, seconds % 60);
    m_CountdownSlider->SetFillAmount(left / float(m_ForceDropTime));
    co_await NextFrame();
  }
  // The last pass of the loop still had some time left, so the slider has to be emptied here.
  m_CountdownSlider->SetFillAmount(0);
}

void VornLayerDropout::InformDropout(const net::Position& position) {
  const auto& commands = battle::PlayerCommands::Current();
  // Observers can press the map too, but their presses are not sent.
  if (commands && !battle::IsObserving()) commands->ChooseDropPosition(position.ToVector3());
}

void VornLayerDropout::CallDropoutInformResponse(const net::DropoutInformResponse& response) {
  if (response.DropPosition) m_DropArea->PlaceAlly(response.MemberOrder, *response.DropPosition);
}

void VornLayerDropout::CallDropoutInformBroadcast(const net::DropoutInformBroadcast& broadcast,
                                                  ZarnCharacterType type) {
  // Only the choices of allies are drawn; an enemy's position appears no earlier than its actual
  // drop, in CallDropoutBroadcast.
  if (type != ZarnCharacterType::Ally || !broadcast.DropPosition) return;
  m_DropArea->PlaceAlly(broadcast.MemberOrder, *broadcast.DropPosition);
}

void VornLayerDropout::CallDropoutBroadcast(const net::DropoutBroadcast& broadcast,
                                            ZarnCharacterType type) {
  if (!broadcast.DropPosition) return;
  if (type == ZarnCharacterType::Enemy) m_DropArea->PlaceEnemy(*broadcast.DropPosition);
  if (type == ZarnCharacterType::Ally)
    m_DropArea->PlaceAlly(broadcast.MemberOrder, *broadcast.DropPosition);
}

void VornLayerDropout::CallDropoutResponse(const net::DropoutResponse& response,
                                           SpawnCallback spawnPlayer, EndCallback endCinematic,
                                           int32_t targetUserId) {
  // A copy is kept because SpawnPlayer needs the response long after this call has returned.
  m_Response = engine::New<net::DropoutResponse>(response);
  m_SpawnPlayer = std::move(spawnPlayer);
  if (response.DropPosition) m_DropArea->PlaceAlly(response.MemberOrder, *response.DropPosition);
  // If the screen was never shown, there is no map on which to count down.
  if (!GetObject().IsActiveInScene()) return PlayCinematic(std::move(endCinematic), targetUserId);
  m_EndCinematicCallback = std::move(endCinematic);
  m_TargetUserId = targetUserId;
  // The exchange returns the old flag, so a repeated response replaces the stored data and
  // callbacks but does not start a second countdown.
  if (!std::exchange(m_StartDropout, true)) StartRoutine(CountDownToWarp());
}

void VornLayerDropout::PlayCinematic(EndCallback endCinematic, int32_t targetUserId) {
  m_EndCinematicCallback = std::move(endCinematic);
  m_TargetUserId = targetUserId;
  if (std::exchange(m_StartDropout, true)) return;
  // The screen has to be shown even without its map, because hiding it stops its routines.
  DialogShow(false);
  StartRoutine(Warp());
}

// Switches between two exclusive displays: the slider, time and instruction for choosing a point,
// or the large digits before the warp. Observers do not get the instruction in either case.
void VornLayerDropout::ShowWarpCountdown(bool isShown) {
  SetShown(m_CountdownSlider->GetObject().Parent(), !isShown);
  SetShown(m_CountdownText, !isShown);
  SetShown(m_InstructionText, !isShown && !battle::IsObserving());
  SetShown(m_CountdownLast5SecObject, isShown);
}

Routine VornLayerDropout::CountDownToWarp() {
  m_Countdown.Stop();
  m_CountdownLabelText->Text = LocalizeSystem::Get("WARP_OPEN_IN");
  // Cleared before the digits are shown, so that no old number is visible during the wait for the
  // sound.
  m_WarpOpen5SecText->Text.clear();
  ShowWarpCountdown(true);
  framework::AlertManager::I().PlayAlertEffect(framework::UniversalSoundName::CountDownEnterArea,
                                               true);
  co_await Seconds(m_DelayCountDownEnterAreaSound);
  // The fraction is cut off, so 1.5 shows 1, and the loop ends below 1 without showing 0. Unscaled
  // time keeps the pace independent of the game's time scale.
  for (float left = WARP_OPEN_IN_5_SEC; left >= 1; left -= Time::UnscaledDelta()) {
    m_WarpOpen5SecText->Text = ToText(int(left));
    co_await NextFrame();
  }
  co_await Warp();
}

Routine VornLayerDropout::Warp() {
  co_await engine::Scenes::Current().Load(WarpScene);
  // This also hides this screen, which stops the routine at its next wait.
  m_System->DialogHideWithoutInputType("");
  m_System->RemoveDialogInVisibleDialogs(DialogType());
  // The routine is already hidden from here on, so the remaining steps must not wait for anything.
  const Ref<TimeLineManager> cinematic = TimeLineManager::Existing();
  // Without a cinematic nobody would call back, so the player is spawned and the screen closed
  // right here.
  if (!cinematic) {
    SpawnPlayer();
    CloseDialog();
    co_return;
  }
  cinematic->SpawnPlayerCallback = {this, &VornLayerDropout::SpawnPlayer};
  cinematic->EndCinematicCallback = {this, &VornLayerDropout::CloseDialog};
  cinematic->SyncPlayerWarp([cinematic](Ref<Object> slot, int32_t userId) {
    cinematic->SpawnActor(slot, userId, false);
  });
}

void VornLayerDropout::SpawnPlayer() {
  // There is no response when PlayCinematic was called on its own, and then there is nothing to
  // spawn.
  if (m_Response) m_SpawnPlayer(*m_Response);
}

void VornLayerDropout::Abort() {
  // Comes first, so that a running countdown cannot go on to load the warp scene afterwards.
  StopAllRoutines();
  UnloadWarp();
  DialogHide();
}

void VornLayerDropout::CloseDialog() {
  UnloadWarp();
  // Gets the user id stored with the latest callback, after the warp has been told to unload and
  // before this screen is hidden.
  engine::Guard([this] { m_EndCinematicCallback(m_TargetUserId); });
  DialogHide();
  m_System->ShowDialogInVisibleDialogs();
}

}  // namespace ui
