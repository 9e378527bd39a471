#pragma once

namespace engine {

// Logs the exception that is being handled as an error, with its class and text.
void LogCurrentException();

// Runs one hook, handler or step so that its failure costs that step and nothing else.
template <class Step>
bool Guard(Step&& step) {
  try {
    step();
    return true;
  } catch (...) {
    LogCurrentException();
    return false;
  }
}

}  // namespace engine
