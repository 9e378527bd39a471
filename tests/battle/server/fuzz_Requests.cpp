#include "RequestFuzzer.h"

// Starting a match for each input would be far too slow, so all inputs go into the same one. A
// failure may therefore need the inputs before it as well.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, std::size_t size) {
  static battle::RequestFuzzer* const fuzzer = new battle::RequestFuzzer();
  fuzzer->Send({bytes, size});
  return 0;
}
