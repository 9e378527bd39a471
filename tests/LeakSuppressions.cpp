#if __has_feature(address_sanitizer)

// The graphics driver keeps a little memory for ever. The leak checker can only leave it out by the
// driver's name, which is gone once the driver is unloaded: so nothing is unloaded.
extern "C" int dlclose(void*) {
  return 0;
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\n"
         "leak:libEGL_mesa.so\n"
         "leak:libgallium\n";
}

#endif
