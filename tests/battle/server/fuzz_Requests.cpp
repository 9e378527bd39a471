#include "RequestFuzzer.h"

// All inputs go to the same match, because starting one for each would be far too slow. To repeat a
// failure, the previous inputs may be needed as well.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, std::size_t size) {
  static battle::RequestFuzzer* const fuzzer = new battle::RequestFuzzer();
  fuzzer->Send({bytes, size});
  return 0;
}
