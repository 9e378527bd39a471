/*
 * Turns the server's zone messages into circle sizes, positions and events. OnStart registers the
 * handlers; a spawn message places the marker of the next circle, and a shrink message starts
 * Shrink, which changes the current circle frame by frame. CurrentTime is shared: Shrink advances
 * it, and CatchUp pushes it forward when the server is ahead. SetCircle and each accepted shrink
 * message stop the running routine first, so that two animations do not compete for the circle.
 */
#include "presentation/map/VornPlayzoneSystemClient.h"

#include <algorithm>

#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace presentation {

using engine::Shared;
using engine::Vector3;

REGISTER_CLASS(VornPlayzoneSystemClient, "Zarn.Vorn.Playzone.VornPlayzoneSystemClient");

void VornPlayzoneSystemClient::OnStart() {
  using net::Playzone::MessageId;
  const auto client = engine::FindFirst<net::ZarnUdpRakNetClientModule>();
  const auto manager = client ? client->GetManager<net::Playzone::Manager>() : nullptr;
  if (!manager) return;
  manager->SetCallBack(MessageId::CountdownBroadcast, this,
                       &VornPlayzoneSystemClient::OnCountdownBroadcast);
  manager->SetCallBack(MessageId::SpawnNextCircleBroadcast, this,
                       &VornPlayzoneSystemClient::OnSpawnNextCircleBroadcast);
  manager->SetCallBack(MessageId::ShrinkBroadcast, this,
                       &VornPlayzoneSystemClient::OnShrinkBroadcast);
  manager->SetCallBack(MessageId::UpdateCurrentTimePlayzoneBroadcast, this,
                       &VornPlayzoneSystemClient::OnUpdateCurrentTimePlayzoneBroadcast);
  manager->SetCallBack(MessageId::ActorOutsidePlayzoneResponse, this,
                       &VornPlayzoneSystemClient::OnActorOutsidePlayzoneResponse);
}

void VornPlayzoneSystemClient::SetDiameter(engine::Object& circle, float diameter) const {
  // The height comes from the current circle even when the marker is resized, so both have the
  // same one.
  circle.SetLocalScale({diameter, CurrentCircle->LocalScale().y, diameter});
}

void VornPlayzoneSystemClient::SetCircle(float size, float positionX, float positionZ) {
  StopAllRoutines();
  SetDiameter(*CurrentCircle, size);
  GetObject().SetPosition({positionX, 0, positionZ});
  // Shrink moves the circle itself and not this object, so the offset left by an earlier phase has
  // to be cleared.
  CurrentCircle->SetLocalPosition(Vector3::Zero);
}

void VornPlayzoneSystemClient::Hide() {
  if (CurrentCircle) SetDiameter(*CurrentCircle, 0);
  // OnShrinkBroadcast ignores its messages while the object is inactive.
  GetObject().SetActive(false);
}

void VornPlayzoneSystemClient::OnCountdownBroadcast(const Shared<net::CountdownBroadcast>& record) {
  OnCountdown(record->CurrentTime);
}

void VornPlayzoneSystemClient::OnSpawnNextCircleBroadcast(
    const Shared<net::SpawnNextCircleBroadcast>& record) {
  // Without a position the previous marker and the cached values stay as they are.
  if (!record->NextCirclePosition) return;
  if (m_NextCircle) m_NextCircle->Destroy();
  m_NextCircle = engine::Object::Copy(BaseCircle, record->NextCirclePosition->ToVector3(),
                                      BaseCircle->Rotation(), NextCircleParent);
  SetDiameter(*m_NextCircle, record->NextCircleScale);
  m_NextCircle->SetActive(true);
  data::UserCache()->NextCirclePosition = record->NextCirclePosition;
  data::UserCache()->NextCircleScale = record->NextCircleScale;
  OnSpawnNextCircle(*m_NextCircle);
}

void VornPlayzoneSystemClient::OnShrinkBroadcast(const Shared<net::ShrinkBroadcast>& record) {
  // Only a record that makes the zone disappear may lack a position, as the other branch below
  // reads it.
  if (!GetObject().IsActiveInScene() || (!record->IsDisappear && !record->NextCirclePosition))
    return;
  OnDangerZone();
  StopAllRoutines();
  // The animation starts together with the server's phase here, so there is no offset between
  // their clocks.
  MissedTime = 0;
  if (record->IsDisappear) {
    if (m_NextCircle) m_NextCircle->Destroy();
    // The zone closes on the spot: the target is the circle's own position with a diameter of 0.
    StartRoutine(Shrink(record->ShrinkingDuration, CurrentCircle->Position(), 0));
  } else {
    const Vector3 center = record->NextCirclePosition->ToVector3();
    // Listeners learn the target before the animation starts.
    OnStartShirnk(center, record->NextCircleScale);
    StartRoutine(Shrink(record->ShrinkingDuration, center, record->NextCircleScale));
  }
  OnShrinkDuration(record->ShrinkingDuration);
}

// The last step sets the exact final size, so that the visible edge matches the one that causes
// damage.
engine::Routine VornPlayzoneSystemClient::Shrink(float duration, Vector3 center, float diameter) {
  // Starts from the present state, so that a shrink which replaces an unfinished one continues
  // without a jump.
  const Vector3 firstCenter = CurrentCircle->Position();
  const float firstDiameter = CurrentCircle->LocalScale().x;
  // The counter is the member and not a local variable, so that CatchUp can move a running
  // animation forward. Unscaled time keeps it independent of the game's time scale.
  for (CurrentTime = 0;; CurrentTime += engine::Time::UnscaledDelta()) {
    // A duration of 0 finishes in the first step. With 60 s and diameters from 400 to 200, the
    // share after 15 s is 0.25 and the diameter 350.
    const float share = duration > 0 ? CurrentTime / duration : 1;
    SetDiameter(*CurrentCircle, engine::Lerp(firstDiameter, diameter, share));
    CurrentCircle->SetPosition(Lerp(firstCenter, center, share));
    OnShrinkOvertime(*CurrentCircle);
    if (!(share < 1)) co_return;
    co_await engine::NextFrame();
  }
}

// Only forwards, because the record may have been on its way for longer than the announcement.
void VornPlayzoneSystemClient::CatchUp(float serverTime) {
  // With a MissedTime of 20, a server time of 32 means 12 s of animation: 11.5 jumps to 12, while
  // 12.3 stays.
  CurrentTime = std::max(CurrentTime, serverTime - MissedTime);
  OnUpdateCurrentTimePlayzone(serverTime);
}

void VornPlayzoneSystemClient::OnUpdateCurrentTimePlayzoneBroadcast(
    const Shared<net::UpdateCurrentTimePlayzoneBroadcast>& record) {
  CatchUp(record->CurrentTime);
}

void VornPlayzoneSystemClient::OnActorOutsidePlayzoneResponse(
    const Shared<net::ActorOutsidePlayzoneResponse>& record) {
  if (ZoneDamageLayer) record->IsOutside ? ZoneDamageLayer->FadeIn() : ZoneDamageLayer->FadeOut();
  // This reply carries the server's time too, so it also corrects the animation.
  CatchUp(record->CurrentTime);
}

}  // namespace presentation
