/*
 * Holds one box, shop or item in the scene with its record and asset, and flies it to its owner if
 * it gets one. The object is reused from a pool, so Init resets the place and scale that a flight
 * has changed, and Dispose ends the routines and drops the callbacks.
 */
#include "battle/client/spawns/VornSpawnObject.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace battle::client {

REGISTER_CLASS(VornSpawnObject, "Zarn.Vorn.Controller.Spawn.Client.VornSpawnObject");

namespace {

constexpr float FlightDelay = 0.5F;  // Unscaled seconds.
constexpr float FlightTime = 0.5F;
constexpr float ScaleOnArrival = 0.2F;

}  // namespace

void VornSpawnObject::Init(Shared<net::SpawnData> data,
                           Shared<data::VornActorItemObject> itemObject) {
  m_Data = std::move(data);
  m_ItemObject = std::move(itemObject);
  GetObject().SetPlacement(m_Data->Position->ToVector3(),
                           engine::Quaternion::Euler({0, m_Data->Rotation, 0}));
  GetObject().SetLocalScale(Vector3::One);
}

void VornSpawnObject::Dispose() {
  // Raised while its handlers are still there. m_Data is kept, because the caller reads it
  // afterwards to choose the pool.
  OnDisposed();
  StopAllRoutines();
  MoveToBoxCallback = nullptr;
  OnEndMoveToOwner = nullptr;
  OnOpenRewardBox.Clear();
  OnDisposed.Clear();
}

void VornSpawnObject::ActiveBox() {
  // Only the call that changes the flag raises the event; a box that came already open raises
  // none.
  if (!std::exchange(m_Data->IsOpened, true)) OnOpenRewardBox(UID(), DropItemType());
}

void VornSpawnObject::SetOwner(ActorRef owner) {
  StartRoutine(MoveToOwner(owner));
}

engine::Routine VornSpawnObject::MoveToOwner(ActorRef owner) {
  co_await engine::UnscaledSeconds(FlightDelay);
  const Vector3 start = GetObject().Position();
  // The owner's place is read in each frame, so the item follows a moving one. After 0.25 of the
  // 0.5 seconds it is halfway, at a scale of 0.6. If the owner goes away, the loop ends early and
  // OnEndMoveToOwner is still called.
  for (float time = 0; time < FlightTime && owner; time += engine::Time::UnscaledDelta()) {
    const Vector3 chest = owner->Position() + Vector3::Up * (owner->AsCharacter()->SizeY / 2);
    GetObject().SetPosition(engine::Lerp(start, chest, time / FlightTime));
    GetObject().SetLocalScale(Vector3::One * engine::Lerp(1, ScaleOnArrival, time / FlightTime));
    co_await engine::NextFrame();
  }
  OnEndMoveToOwner();
}

void VornSpawnObject::OnPointerDown(engine::PointerEvent&) {
  MoveToBoxCallback(*this);
}

}  // namespace battle::client
