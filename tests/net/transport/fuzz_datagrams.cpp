#include <fuzzer/FuzzedDataProvider.h>

#include "Datagrams.h"

// Passes raw datagrams to RakNet's reliability layer while that is sending messages of its own.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  FuzzedDataProvider input(data, size);
  net::Endpoint victim;
  while (input.remaining_bytes() > 0) {
    const uint8_t what = input.ConsumeIntegral<uint8_t>();
    if (what & 1) victim.SendMessage(std::string(what & 2 ? 4000 : 20, 'm'));
    if (what & 4) victim.Step();
    victim.Take(input.ConsumeRandomLengthString(1492));
  }
  victim.Step();
  return 0;
}
