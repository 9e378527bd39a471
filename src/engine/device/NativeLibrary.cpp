/*
 * Wraps dlopen, dlsym and dlclose so that the handle lives as long as its object.
 */
#include "engine/device/NativeLibrary.h"

#include <dlfcn.h>

namespace engine {

std::shared_ptr<NativeLibrary> NativeLibrary::Open(const std::string& name) {
  // RTLD_NOW makes unresolved functions fail here, not at a later call.
  void* handle = dlopen(("lib" + name + ".so").c_str(), RTLD_NOW | RTLD_LOCAL);
  return handle ? std::shared_ptr<NativeLibrary>(new NativeLibrary(handle)) : nullptr;
}

NativeLibrary::~NativeLibrary() {
  dlclose(m_Handle);
}

void* NativeLibrary::FindSymbol(const char* name) const {
  return dlsym(m_Handle, name);
}

}  // namespace engine
