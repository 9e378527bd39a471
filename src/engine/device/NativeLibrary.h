#pragma once

#include <memory>
#include <string>

namespace engine {

// An optional shared library that is loaded at run time. Its functions are valid as long as this
// object exists.
class NativeLibrary {
 public:
  // Opens a library by its plain name: "voice" is libvoice.so. None if there is no such library.
  static std::shared_ptr<NativeLibrary> Open(const std::string& name);
  ~NativeLibrary();
  NativeLibrary(const NativeLibrary&) = delete;

  // For example Find<int(const char*)>("voice_connect"). None if the library has no such function.
  template <class Function>
  Function* Find(const char* name) const {
    return reinterpret_cast<Function*>(FindSymbol(name));
  }

 private:
  explicit NativeLibrary(void* handle) : m_Handle(handle) {}
  void* FindSymbol(const char* name) const;

  void* m_Handle;
};

}  // namespace engine
