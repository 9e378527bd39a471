#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// Seconds until the zone shrinks.
struct CountdownBroadcast : ZarnIUdpRakNetMessage {
  float CurrentTime = 0;
  FIELDS(CurrentTime)
};

struct SpawnNextCircleBroadcast : ZarnIUdpRakNetMessage {
  Shared<Position> NextCirclePosition;
  float NextCircleScale = 0;
  FIELDS(NextCirclePosition, NextCircleScale)
};

// The zone shrinks to the next circle. In the last step it closes completely.
struct ShrinkBroadcast : ZarnIUdpRakNetMessage {
  float ShrinkingDuration = 0;
  float NextCircleScale = 0;
  bool IsDisappear = false;
  Shared<Position> NextCirclePosition;
  FIELDS(ShrinkingDuration, NextCircleScale, IsDisappear, NextCirclePosition)
};

// The player has left the safe zone or has returned.
struct ActorOutsidePlayzoneResponse : EmptyResponse {
  bool IsOutside = false;
  float CurrentTime = 0;
  FIELDS(BASE(EmptyResponse), IsOutside, CurrentTime)
};

struct UpdateCurrentTimePlayzoneBroadcast : ZarnIUdpRakNetMessage {
  float CurrentTime = 0;
  FIELDS(CurrentTime)
};

// Never sent.
struct SpawnFirstCircleBroadcast : ZarnIUdpRakNetMessage {
  Shared<Position> FirstCircleLocalPosition;
  FIELDS(FirstCircleLocalPosition)
};

}  // namespace net
