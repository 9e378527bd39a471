#include "RequestFuzzer.h"

// All inputs go to the same match, because starting one for each would be far too slow. To repeat a
// failure, the previous inputs may be needed as well.
static battle::RequestFuzzer* s_Fuzzer = nullptr;

// Starts the match here, because each input has a time limit.
extern "C" int LLVMFuzzerInitialize(int*, char***) {
  s_Fuzzer = new battle::RequestFuzzer();
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, std::size_t size) {
  s_Fuzzer->Send({bytes, size});
  return 0;
}
