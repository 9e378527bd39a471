/*
 * Carries out dressing orders one after another. Add puts an order in line and starts the drain
 * routine if it is not running. The drain moves each command to m_Running and waits for its load,
 * which works out the outfit, fills the pool with its models and only then dresses the actor. An
 * order can be waiting or running, so dropping one looks in both places. SetUp must come before
 * the first order.
 */
#include "presentation/actors/dressing/BodyLoadQueue.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Guard.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "presentation/actors/baking/BodyBaker.h"
#include "presentation/actors/dressing/Outfit.h"
#include "presentation/actors/parts/BodyParts.h"

namespace presentation {

using battle::VornActorBase;
using engine::Routine;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

void BodyLoadQueue::SetUp(LookCatalogue& catalogue, BodyBaker& baker) {
  m_Catalogue = &catalogue;
  m_Baker = &baker;
}

template <class Test>
void BodyLoadQueue::DropWhere(Test isMeant) {
  std::erase_if(m_Waiting, isMeant);
  // m_Running keeps its command after the load has ended, so the handle tells whether there is
  // anything to stop.
  if (m_Load.IsRunning() && isMeant(m_Running)) m_Load.Stop();
}

void BodyLoadQueue::Add(VornActorBase& actor, engine::Shared<data::VornActorBaseObject> asset,
                        battle::ActorLoad order) {
  // Only the latest order counts for a group and for an actor. The new one goes to the end of the
  // line, even if the old one was about to start.
  DropWhere([&](const Command& each) {
    return each.Order.Group == order.Group || each.Actor.Get() == &actor;
  });
  m_Waiting.push_back({&actor, std::move(asset), std::move(order)});
  if (!IsLoading()) m_Drain = StartRoutine(OnRunActorLoadCommand());
}

void BodyLoadQueue::Drop(const VornActorBase& actor) {
  DropWhere([&](const Command& each) { return each.Actor.Get() == &actor; });
}

void BodyLoadQueue::Clear() {
  // Stopped before the load, so that the drain cannot go on to the next command when the load
  // ends.
  m_Drain.Stop();
  m_Drain = {};
  DropWhere([](const Command&) { return true; });
  m_Running = {};
}

Routine BodyLoadQueue::OnRunActorLoadCommand() {
  while (!m_Waiting.empty()) {
    m_Running = std::move(m_Waiting.front());
    m_Waiting.pop_front();
    m_Load = StartRoutine(DoActorLoadCommand(m_Running));
    co_await m_Load;
  }
  m_Running = {};
}

Routine BodyLoadQueue::DoActorLoadCommand(Command command) {
  // Refers to the routine's own copy of the command, which lives as long as the routine and so
  // survives the waits.
  const battle::ActorLoad& order = command.Order;
  const auto outfit = engine::New<Outfit>(*command.Asset, order);
  if (order.Appearance) co_await Personalise(outfit, order.Appearance, order.GenderId, m_Catalogue);
  // Each model that is not in the pool yet is loaded in a frame of its own.
  for (const std::string& model : outfit->Models()) {
    if (Pools::Contain(ObjectType::Character, model)) continue;
    co_await engine::NextFrame();
    // Taking an object and giving it straight back leaves it in the pool for Finish. A model that
    // is named twice is loaded once, because the pool is asked before each.
    Pools::Return(ObjectType::Character, Pools::Get(ObjectType::Character, model, nullptr, false));
  }
  co_await engine::NextFrame();
  // The actor may have gone during the waits. The order then ends without any callback.
  if (command.Actor) Finish(command, *outfit);
}

void BodyLoadQueue::Finish(const Command& command, const Outfit& outfit) {
  VornActorBase& actor = *command.Actor;
  outfit.PutOn(actor);
  const bool hasBody = bool(actor.Shape().GetShapeObject(uint32_t(eAttachDummy::C_Root_Jnt)));
  // If merging fails, the actor is hidden and no callback runs. Without a body there is nothing to
  // merge, but onDone still runs.
  if (hasBody && !engine::Guard([&] { m_Baker->BakeTexture(actor); })) return actor.SetMesh(false);
  actor.SetInvisibility(actor.Dynamic().IsInvisibility);  // hides the new parts too
  // The callbacks may dress the actor again or return it to its pool.
  const auto onDone = std::exchange(actor.OnDoneActorLoaded, {});
  if (hasBody && command.Order.OnBaked) command.Order.OnBaked(command.Actor);
  onDone();
}

}  // namespace presentation
