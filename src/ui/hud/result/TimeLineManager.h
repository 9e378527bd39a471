#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/actors/BodyDresser.h"
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"

namespace data {
class VornActorBaseObject;
}  // namespace data

namespace engine {
class Animator;
class Camera;
class Director;
class Object;
}  // namespace engine

namespace net {
struct ResultTeam;
struct UserFullDetail;
}  // namespace net

namespace presentation {
class AnimationCallback;
}  // namespace presentation

namespace ui {

class UIField;

// The positions of the slots for a certain number of players.
struct CopyTransform {
  std::vector<engine::Vector3> Positions;
  FIELDS(Positions)
};

// Plays the cinematic in its scene: the warp into the match, or the podium after it. It places the
// party's bodies in slots and starts when all of them are ready.
class TimeLineManager : public framework::ZarnSingleton<TimeLineManager> {
 public:
  engine::Callback<> SpawnPlayerCallback;
  engine::Callback<> EndCinematicCallback;
  engine::Ref<engine::Animator> Animation;  // its trigger "isShow" starts the close-up
  engine::Ref<engine::Object> FocusCamera;
  engine::Ref<presentation::AnimationCallback> AnimationCallback;

  // The first four players, in the order of the list.
  void SyncPlayerResult(const net::ResultTeam& result);
  // Shows the party of the local or the watched player, who gets the first slot. The function must
  // call SpawnActor.
  void SyncPlayerWarp(
      const std::function<void(engine::Ref<engine::Object> slot, int32_t userId)>& spawnActorFunc);
  // Creates a body from the user's weapon or from an asset. A user who is not in the match gets
  // none.
  void SpawnActor(engine::Ref<engine::Object> slot, int32_t userId, bool isRandomAnimation);
  void SpawnActor(engine::Ref<engine::Object> slot, int32_t userId,
                  engine::Shared<data::VornActorBaseObject> asset, bool isRandomAnimation);

  void SpawnPlayerPosition();
  // Call it when the lower part of the view is covered; the share is from 0 to 1. The name plates
  // are hidden. The podium's camera moves back and tilts so that the players are above the covered
  // part.
  void MakeRoomBelow(float coveredShare);
  void DisablePlayer();
  // Moves the user's body to the position for the close-up.
  void MoveActor(int32_t userId);
  void RemoveActor(int32_t skipUserId);
  // Stops the cinematic, and returns all bodies to their pool.
  void Clear();

  void OnStart() override;
  void OnUpdate() override;

  FIELDS(m_Director, m_DefineCinematicCountTime, m_DefineSpawnCountTime, m_ActorTransforms,
         m_CopyTransforms, m_ActorPoint, m_PartyCamera, Animation, FocusCamera, AnimationCallback)

 private:
  enum class State { Idle, Building, Playing };

  battle::ActorLoad OrderFor(const net::UserFullDetail& detail, engine::Ref<engine::Object> slot,
                             int32_t userId, bool isRandomAnimation);
  void OnCharacterLoaded(engine::Ref<engine::Object> slot, int32_t userId, battle::ActorRef body);
  void OnCharacterBaked(bool isRandomAnimation, battle::ActorRef body);
  void Enter(State state);
  void EndCinematic();

  engine::Ref<engine::Director> m_Director;
  float m_DefineCinematicCountTime = 0;  // duration in seconds
  float m_DefineSpawnCountTime = 0;
  std::vector<engine::Ref<engine::Object>> m_ActorTransforms;
  std::vector<CopyTransform> m_CopyTransforms;  // the first entry is for one player
  engine::Ref<engine::Object> m_ActorPoint;
  engine::Ref<engine::Camera> m_PartyCamera;

  engine::Vector3 m_CameraRestPlace;  // position of the camera after its first movement
  State m_State = State::Idle;
  float m_StateTime = 0;
  bool m_IsSpawnCounting = false;
  std::vector<battle::ActorRef> m_Bodies;
  int m_CompletedBaked = 0;
  std::vector<engine::Ref<UIField>> m_UIFields;
};

}  // namespace ui
