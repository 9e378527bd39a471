/*
 * Shows the local character close up, without the scene, while at least one of the followed
 * screens is open. OnScreen counts them and calls Begin for the first and End after the last. The
 * camera stops drawing the scene's layers, which include Actor, so the character is moved to layer
 * 0 to stay visible; End reverses this.
 */
#include "hall/CloseUp.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Camera.h"
#include "framework/layers/ScreenSet.h"
#include "hall/HallScene.h"
#include "hall/PartyStage.h"
#include "presentation/actors/VornActorAnimation.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"

namespace hall {
namespace {

constexpr float Pitch = 2;             // degrees
constexpr float ScreenOffset = 0.25F;  // A fraction of the screen's width.

uint32_t SceneLayers() {
  return engine::LayerMask({"Actor", "MapObject", "VornObject"});
}

// Body, shadow and equipment are moved separately; a body or shadow that is not found is skipped.
void SetOwnLayer(int layer) {
  const auto own = battle::LocalCharacter();
  if (!own) return;
  if (const auto body = own->GetObject().Find("BakedSkinnedMesh")) body->SetLayer(layer);
  const auto look = own->GetObject().GetComponentInChildren<presentation::VornActorAnimation>();
  const auto shadow = look ? look->GetObject().Find("ShadowProjector") : nullptr;
  if (shadow) shadow->SetLayer(layer);
  for (const auto& item : own->Equip().GetEquipItems()) item->SetLayer(layer, true);
}

}  // namespace

void CloseUp::ShowWith(framework::ZarnBaseDialog& screen) {
  m_Screens.Follow(screen, {this, &CloseUp::OnScreen});
}

void CloseUp::Renew() const {
  // Repeats the steps without changing the count.
  if (m_OpenCount > 0) Begin();
}

void CloseUp::OnDressed(battle::VornActorCharacter& avatar) {
  // Equipment put on during the close-up needs layer 0 too, or the camera would leave it out if it
  // is on a scene layer.
  if (m_OpenCount > 0 && battle::IsLocalCharacter(avatar)) ChangeToDefaultLayer();
}

void CloseUp::OnScreen(bool isOpen) {
  // Opening two screens and closing both counts 1, 2, 1, 0: Begin runs at the first step, End at
  // the last.
  const int before = std::exchange(m_OpenCount, m_OpenCount + (isOpen ? 1 : -1));
  if (before == 0) Begin();
  if (m_OpenCount == 0) End();
}

void CloseUp::Begin() const {
  if (m_Stage.IsOpen()) m_Stage.UseStageCamera(false);
  ChangeToDefaultLayer();
  HideSceneObject();
  m_Scene.WorldSpaceUISystem->SetIsShowUI(false);
  m_Scene.CameraFollow->Focus(Pitch, ScreenOffset);
}

void CloseUp::End() const {
  ChangeToActorLayer();
  ShowSceneObject();
  m_Scene.WorldSpaceUISystem->SetIsShowUI(true);
  m_Scene.CameraFollow->Unfocus();
  if (m_Stage.IsOpen()) m_Stage.UseStageCamera(true);
}

void CloseUp::HideSceneObject() const {
  SetCameraMask(m_Scene.Camera->CullingMask & ~SceneLayers());
}

void CloseUp::ShowSceneObject() const {
  // Sets all three layers, even one that the mask lacked before the close-up.
  SetCameraMask(m_Scene.Camera->CullingMask | SceneLayers());
}

void CloseUp::SetCameraMask(uint32_t mask) const {
  m_Scene.Camera->CullingMask = mask;
}

void CloseUp::ChangeToDefaultLayer() {
  SetOwnLayer(0);
}

void CloseUp::ChangeToActorLayer() {
  SetOwnLayer(engine::LayerIndex("Actor"));
}

}  // namespace hall
