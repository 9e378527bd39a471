/*
 * Measures how long it takes to write one small movement record to a bit stream and to read it
 * back.
 */
#include <benchmark/benchmark.h>

#include "engine/reflect/Describe.h"
#include "net/transport/Message.h"

namespace {

struct Movement : net::ZarnIUdpRakNetMessage {
  int32_t UserId = 1;
  uint8_t UserType = 1;
  int16_t X = 100, Z = -100;
  float Angle = 90;
  bool IsMoving = true;
  uint8_t Speed = 3;
  FIELDS(UserId, UserType, X, Z, Angle, IsMoving, Speed)
};
REGISTER_RECORD(Movement);

void EncodeMovement(benchmark::State& state) {
  Movement movement;
  net::BitStream stream;
  for (auto _ : state) {
    // Each pass starts on a reset stream, so it writes one record and not a growing row of them.
    stream.Reset();
    movement.WriteToBitStream(stream);
    benchmark::DoNotOptimize(stream.Bytes().data());
  }
}
BENCHMARK(EncodeMovement);

void DecodeMovement(benchmark::State& state) {
  // The record is encoded once outside the timed loop, so only loading and decoding count.
  net::BitStream written;
  Movement().WriteToBitStream(written);
  net::BitStream stream;
  Movement movement;
  for (auto _ : state) {
    stream.Load(written.Bytes());
    movement.ReadBitStream(stream);
    benchmark::DoNotOptimize(movement);
  }
}
BENCHMARK(DecodeMovement);

}  // namespace
