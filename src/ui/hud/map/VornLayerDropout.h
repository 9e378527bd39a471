#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct DropoutBroadcast;
struct DropoutInformBroadcast;
struct DropoutInformResponse;
struct DropoutResponse;
struct Position;
struct UserFullDetail;
}  // namespace net

namespace ui {

class DropoutMap;

// One member of the party beside the drop-in map.
class LayerPlayerInfoDropout : public engine::Component {
 public:
  void Show(const net::UserFullDetail& member, const engine::Shared<engine::Sprite>& marker);

  FIELDS(m_PlayerIcon, m_PlayerClass, m_PlayerName)

 private:
  engine::Ref<engine::Image> m_PlayerIcon;
  engine::Ref<engine::Image> m_PlayerClass;
  engine::Ref<engine::Label> m_PlayerName;
};

// The map on which players choose where to land. It sends their choice to the battle server. After
// the drop it counts down and plays the warp, and then closes itself.
class VornLayerDropout : public framework::ZarnBaseDialog {
 public:
  using SpawnCallback = engine::Callback<const net::DropoutResponse&>;
  using EndCallback = engine::Callback<int32_t>;  // gets the id of the target user

  using ZarnBaseDialog::DialogShow;
  void DialogShow(bool showMap);
  // Call these four after showing the screen, in this order.
  void SetUserId(int32_t id);
  void SetTeam();
  void SetMap(const engine::Shared<engine::Sprite>& sprite);
  void SetupDropoutCountdown(float secondsLeft);

  void CallDropoutInformResponse(const net::DropoutInformResponse& response);
  void CallDropoutInformBroadcast(const net::DropoutInformBroadcast& broadcast,
                                  framework::ZarnCharacterType type);
  void CallDropoutBroadcast(const net::DropoutBroadcast& broadcast,
                            framework::ZarnCharacterType type);
  // Starts the player's drop. The callbacks run in the middle of the warp and at its end.
  void CallDropoutResponse(const net::DropoutResponse& response, SpawnCallback spawnPlayer,
                           EndCallback endCinematic, int32_t targetUserId);
  // Plays the warp at once and without the map, for a player who was dropped while disconnected.
  void PlayCinematic(EndCallback endCinematic, int32_t targetUserId);
  // Ends the map, the countdown or the warp at once, without calling back.
  void Abort();

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_LayerPlayerInfoes, m_MemberSprites, m_DropArea,
         m_CountdownLabelText, m_CountdownText, m_InstructionText, m_CountdownLast5SecObject,
         m_CountdownSlider, m_WarpOpen5SecText, m_MapContainer, m_DelayCountDownEnterAreaSound)

 private:
  void InformDropout(const net::Position& position);
  engine::Routine CountDownToDrop(float secondsLeft);
  engine::Routine CountDownToWarp();
  engine::Routine Warp();
  void SpawnPlayer();
  void CloseDialog();
  void ShowWarpCountdown(bool isShown);

  std::vector<engine::Ref<LayerPlayerInfoDropout>> m_LayerPlayerInfoes;
  std::vector<engine::Shared<engine::Sprite>> m_MemberSprites;  // one for each party slot
  engine::Ref<DropoutMap> m_DropArea;
  engine::Ref<engine::Label> m_CountdownLabelText;
  engine::Ref<engine::Label> m_CountdownText;
  engine::Ref<engine::Label> m_InstructionText;
  engine::Ref<engine::Object> m_CountdownLast5SecObject;
  engine::Ref<engine::Image> m_CountdownSlider;
  engine::Ref<engine::Label> m_WarpOpen5SecText;
  engine::Ref<engine::Object> m_MapContainer;
  float m_DelayCountDownEnterAreaSound = 0;

  int32_t m_UserId = 0;
  int32_t m_ForceDropTime = 0;  // seconds
  engine::Shared<net::DropoutResponse> m_Response;
  SpawnCallback m_SpawnPlayer;
  EndCallback m_EndCinematicCallback;
  int32_t m_TargetUserId = 0;
  bool m_StartDropout = false;
  engine::RoutineHandle m_Countdown;
};

}  // namespace ui
