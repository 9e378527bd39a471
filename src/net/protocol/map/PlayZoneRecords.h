#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/transport/Message.h"

namespace net {

// Seconds left before the zone starts to shrink.
struct CountdownBroadcast : ZarnIUdpRakNetMessage {
  float CurrentTime = 0;
  FIELDS(CurrentTime)
};

// The next safe circle: centre and size.
struct SpawnNextCircleBroadcast : ZarnIUdpRakNetMessage {
  Shared<Position> NextCirclePosition;
  float NextCircleScale = 0;
  FIELDS(NextCirclePosition, NextCircleScale)
};

// The zone shrinks to the next circle over ShrinkingDuration seconds; IsDisappear marks the final
// shrink to nothing (NextCircleScale 0).
struct ShrinkBroadcast : ZarnIUdpRakNetMessage {
  float ShrinkingDuration = 0;
  float NextCircleScale = 0;
  bool IsDisappear = false;
  Shared<Position> NextCirclePosition;
  FIELDS(ShrinkingDuration, NextCircleScale, IsDisappear, NextCirclePosition)
};

// To one player: it is now outside (or back inside) the safe zone, and the zone's current time.
struct ActorOutsidePlayzoneResponse : EmptyResponse {
  bool IsOutside = false;
  float CurrentTime = 0;
  FIELDS(BASE(EmptyResponse), IsOutside, CurrentTime)
};

// The zone's current time.
struct UpdateCurrentTimePlayzoneBroadcast : ZarnIUdpRakNetMessage {
  float CurrentTime = 0;
  FIELDS(CurrentTime)
};

// Nobody sends it.
struct SpawnFirstCircleBroadcast : ZarnIUdpRakNetMessage {
  Shared<Position> FirstCircleLocalPosition;
  FIELDS(FirstCircleLocalPosition)
};

}  // namespace net
