#pragma once

#include "battle/actors/VornActorBase.h"

// Id and type of an actor that may be none, as network records write them.
namespace battle {

inline int32_t IdOrNobody(ActorRef actor) {
  return actor ? actor->UID() : -1;
}

inline uint8_t TypeOrNobody(ActorRef actor) {
  return actor ? uint8_t(actor->ActorType()) : 0;
}

}  // namespace battle
