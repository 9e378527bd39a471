#pragma once

#include <deque>

#include "battle/actors/BodyDresser.h"
#include "engine/core/Component.h"

namespace presentation {

class BodyBaker;
class LookCatalogue;
struct Outfit;

// Dresses characters one after another, at most one per frame. Everything is loaded first, and then
// a body gets all its parts at once. An order can therefore be cancelled at any time.
class BodyLoadQueue : public engine::Component {
 public:
  void SetUp(LookCatalogue& catalogue, BodyBaker& baker);
  // Replaces an earlier order with the same group.
  void Add(battle::VornActorBase& actor, engine::Shared<data::VornActorBaseObject> asset,
           battle::ActorLoad order);
  void Drop(const battle::VornActorBase& actor);
  void Clear();
  bool IsLoading() const { return m_Drain.IsRunning(); }

 private:
  struct Command {
    battle::ActorRef Actor;
    engine::Shared<data::VornActorBaseObject> Asset;
    battle::ActorLoad Order;
  };

  template <class Test>
  void DropWhere(Test isMeant);
  engine::Routine OnRunActorLoadCommand();
  engine::Routine DoActorLoadCommand(Command command);
  void Finish(const Command& command, const Outfit& outfit);

  LookCatalogue* m_Catalogue = nullptr;
  BodyBaker* m_Baker = nullptr;
  std::deque<Command> m_Waiting;
  Command m_Running;
  engine::RoutineHandle m_Drain;
  engine::RoutineHandle m_Load;
};

}  // namespace presentation
