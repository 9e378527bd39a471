# The voice library. The game loads it when a player first uses voice chat. It does not depend on the
# game. The relay and the tests link its classes directly.
pkg_check_modules(voiceNeeds REQUIRED IMPORTED_TARGET opus openal)

file(GLOB sources CONFIGURE_DEPENDS voice/*.cpp)
list(FILTER sources EXCLUDE REGEX /EntryPoints.cpp$)
add_library(voice STATIC ${sources})
target_link_libraries(voice PUBLIC PkgConfig::voiceNeeds)

add_library(tq7client MODULE voice/EntryPoints.cpp)
target_link_libraries(tq7client PRIVATE voice)
set_target_properties(voice tq7client PROPERTIES
  POSITION_INDEPENDENT_CODE ON CXX_VISIBILITY_PRESET hidden)

# Makes programs look for the library in their own folder.
set(CMAKE_BUILD_RPATH "$ORIGIN")
set(CMAKE_INSTALL_RPATH "$ORIGIN")
