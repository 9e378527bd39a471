#pragma once

#include "battle/actors/VornActorBase.h"

// How records name an actor that may be missing.
namespace battle {

inline int32_t IdOrNobody(ActorRef actor) {
  return actor ? actor->UID() : -1;
}

inline uint8_t TypeOrNobody(ActorRef actor) {
  return actor ? uint8_t(actor->ActorType()) : 0;
}

}  // namespace battle
