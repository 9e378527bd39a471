/*
 * Loads the cinematic scenes on demand, fills the hall with figures taken from the actor system,
 * and removes both again. OpenHall and PlayWarp first wait for their scene; PlayWarp then takes
 * the hall down itself and plays the warp's timeline to its end. Strike clears whatever is there
 * at any moment. Both loads pass through Load, whose m_LoadCount tells Strike when it can start to
 * unload.
 */
#include "tutorial/match/TutorialStage.h"

#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Scene.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "ui/hud/result/TimeLineManager.h"

namespace tutorial {

using battle::ActorRef;
using engine::Routine;
using engine::Scenes;
using ui::TimeLineManager;

REGISTER_CLASS(TutorialStage, "Zarn.Vorn.Controller.Tutorial.TutorialStage");

namespace {

battle::VornActorSystem& Actors() {
  return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

void Unload(const std::string& scene) {
  if (Scenes::Current().IsLoaded(scene)) Scenes::Current().Unload(scene);
}

}  // namespace

Routine TutorialStage::OpenHall(std::vector<int32_t> userIds, data::AnimationType gesture) {
  co_await StartRoutine(Load(m_HallScene));
  // The shorter list decides: with five users and four places, the fifth user gets no figure.
  for (std::size_t i = 0; i < std::min(userIds.size(), m_Places.size()); ++i) {
    PlaceFigure(userIds[i], m_Places[i], gesture);
  }
  m_HallView->SetActive(true);
}

Routine TutorialStage::PlayWarp() {
  co_await StartRoutine(Load(m_WarpScene));
  CloseHall();
  const auto warp = TimeLineManager::Existing();
  if (!warp) co_return;
  // Shared with the callback, so the flag stays valid for the timeline even if this routine is
  // stopped before the cinematic ends.
  const auto isOver = std::make_shared<bool>();
  warp->EndCinematicCallback = [isOver] { *isOver = true; };
  warp->SyncPlayerWarp([warp](const auto& slot, int32_t id) { warp->SpawnActor(slot, id, false); });
  while (!*isOver) co_await engine::NextFrame();
}

// Unload skips a scene that isn't loaded yet. Without the wait, a scene still on its way would be
// passed over here and appear afterwards.
Routine TutorialStage::Strike() {
  while (m_LoadCount > 0) co_await engine::NextFrame();
  CloseHall();
  if (const auto warp = TimeLineManager::Existing()) warp->Clear();
  Unload(m_WarpScene);
}

// The routine runs on the stage, so that it finishes even if its caller is stopped.
Routine TutorialStage::Load(std::string scene) {
  ++m_LoadCount;
  co_await Scenes::Current().Load(scene);
  --m_LoadCount;
}

void TutorialStage::PlaceFigure(int32_t userId, engine::Ref<engine::Object> place,
                                data::AnimationType gesture) {
  // The user's full detail has to be in the cache before the hall opens.
  const net::UserFullDetail& detail = *data::UserCache()->UserDetailDict.At(userId);
  const auto stand = [place](ActorRef figure) {
    if (figure->Agent()) figure->Agent()->SetEnabled(false);
    figure->GetObject().SetPosition(place->Position());
    figure->GetObject().SetRotation(place->Rotation());
    figure->GetObject().SetActive(true);
  };
  m_Figures.push_back(Actors().LoadActorFromWeaponId(
      detail.WeaponId,
      {.Group = -userId,  // the character in the match has the user's id
       .GenderId = detail.Data->GenderId,
       .Appearance = detail.UserAppearance,
       .IsHideWeapon = true,
       .IsHideCart = true,
       .OnLoaded = stand,
       .OnBaked = [gesture](ActorRef figure) { figure->AC->SetTrigger(gesture); }}));
}

void TutorialStage::CloseHall() {
  m_HallView->SetActive(false);
  // The exchange leaves m_Figures empty, so a second call, as when Strike follows PlayWarp,
  // returns no figure twice.
  for (const ActorRef& figure : std::exchange(m_Figures, {})) {
    if (figure) Actors().ReturnShapeToPool(figure);
  }
  Unload(m_HallScene);
}

}  // namespace tutorial
