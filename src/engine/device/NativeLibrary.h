#pragma once

#include <memory>
#include <string>

namespace engine {

// A library that may be missing, loaded while the program runs. Its functions live as long as this.
class NativeLibrary {
 public:
  // By plain name: "voice" is libvoice.so. None where there is no such library.
  static std::shared_ptr<NativeLibrary> Open(const std::string& name);
  ~NativeLibrary();
  NativeLibrary(const NativeLibrary&) = delete;

  // Find<int(const char*)>("voice_connect"); none where the library has no such function.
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
