#if __has_feature(address_sanitizer)

// The graphics driver and fontconfig never free some of their memory. The leak checker can only
// ignore that while it knows the library's name, which it loses when the library is unloaded.
// Therefore no library is ever unloaded.
extern "C" int dlclose(void*) {
  return 0;
}

// Threads of the graphics driver and the sound library still run when the leak checker starts. To
// find their thread-local memory, it reads a header that the C library no longer writes, and
// sometimes crashes. Without that, it finds the memory like any other that the C library holds.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\n"
         "leak:libEGL_mesa.so\n"
         "leak:libfontconfig.so\n"
         "leak:libgallium\n";
}

#endif
