#pragma once

#include <memory>
#include <utility>

#include "engine/core/Application.h"

namespace online {

// Base class for the wrappers of third-party SDKs. T itself is the fallback where the SDK is
// missing; a build that has it derives from T and calls Use before the services start.
template <class T>
class OutsideService {
 public:
  virtual ~OutsideService() = default;
  static T& Current() { return *engine::Local<Holder>().Service; }
  static void Use(std::unique_ptr<T> service) {
    engine::Local<Holder>().Service = std::move(service);
  }

 private:
  struct Holder {
    std::unique_ptr<T> Service = std::make_unique<T>();
  };
};

}  // namespace online
