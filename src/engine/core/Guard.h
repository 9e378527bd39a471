#pragma once

namespace engine {

// Logs the current exception as an error, with its class and message.
void LogCurrentException();

// Runs a function and logs its exceptions. Returns whether it has succeeded.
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
