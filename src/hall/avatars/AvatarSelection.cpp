/*
 * Turns touches in the hall into selection events. Update() passes each new touch to Tap(), which
 * finds the object under it and treats it as an avatar or a machine. OnSelectActor() then moves
 * the marker and reports the selection. The marker comes from a pool and is attached to the
 * avatar, so it is returned before that avatar is removed.
 */
#include "hall/avatars/AvatarSelection.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Layers.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Pointers.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "hall/HallScene.h"
#include "hall/avatars/Avatars.h"
#include "presentation/camera/MainCameraFollowTarget.h"

namespace hall {
namespace {

using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

constexpr const char* MarkerName = "SelectIndicatorCommunityHall";
constexpr float Reach = 100;

}  // namespace

AvatarSelection::AvatarSelection(const HallScene& scene, Avatars& avatars) : m_Scene(scene) {
  avatars.OnRemoving.Add(this, &AvatarSelection::OnAvatarRemoving);
}

void AvatarSelection::Update() {
  for (const engine::Touch& touch : engine::Input::Current().Touches()) {
    // Only the beginning of a touch counts, so a finger held down selects once.
    if (touch.Phase == engine::TouchPhase::Began && !touch.IsTaken) Tap(touch.Position);
  }
}

void AvatarSelection::Tap(engine::Vector2 point) {
  const auto tapped = FindTapped(point);
  if (!tapped) return;
  if (const auto avatar = tapped->GetComponent<battle::VornActorCharacter>()) {
    OnSelectActor(avatar->UID());
  } else if (tapped->Tag() == "GachaModel") {
    OnTapMachine(*tapped);
  }
}

void AvatarSelection::OnSelectActor(int32_t uid) {
  const auto avatar = battle::FindCharacter(uid);
  const auto* user = data::UserCache()->UserDataDict.Find(uid);
  if (!avatar || user == nullptr) return;
  // Must be read before ReturnMarker() clears the marker. Selecting the same avatar three times
  // shows the marker, removes it and shows it again, and OnSelectOther is raised each time.
  const bool wasMarked = std::exchange(m_SelectedUid, uid) == uid && m_TargetIndicator;
  ReturnMarker();
  // The marker has already been returned here, so the player's own avatar never has one.
  if (uid == data::UserCache()->UserId()) return OnSelectSelf();
  if (!wasMarked) {
    m_TargetIndicator = Pools::Get(ObjectType::UI, MarkerName, &avatar->GetObject());
    if (m_TargetIndicator) m_TargetIndicator->SetLocalPosition({0, 0.05F, 0});
  }
  OnSelectOther(**user);
}

engine::Ref<engine::Object> AvatarSelection::FindTapped(engine::Vector2 point) {
  if (!m_Scene.Camera->IsActiveAndEnabled() || m_Scene.CameraFollow->IsFocus) return nullptr;
  if (engine::Pointers::Current().FindScreenHit(point)) return nullptr;
  const auto hit = engine::Physics::CastRay(m_Scene.Camera->ScreenToRay(point), Reach,
                                            engine::LayerMask({"Actor", "VornObject", "Chest"}));
  return hit ? &hit->Body->GetObject() : nullptr;
}

void AvatarSelection::OnAvatarRemoving(int32_t userId) {
  // m_SelectedUid keeps its value, but without a marker the next selection of this user counts as
  // a new one.
  if (userId == m_SelectedUid) ReturnMarker();
}

void AvatarSelection::ReturnMarker() {
  // The reference is cleared along with the return, so a second call cannot return the same marker
  // twice.
  if (const auto marker = std::exchange(m_TargetIndicator, nullptr)) {
    Pools::Return(ObjectType::UI, marker);
  }
}

}  // namespace hall
