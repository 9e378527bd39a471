find_package(SDL2 REQUIRED)
find_package(SDL2_ttf REQUIRED)
find_package(SDL2_image REQUIRED)
find_package(Fontconfig REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(pugixml REQUIRED)
find_package(CURL REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)

find_package(PkgConfig REQUIRED)
pkg_check_modules(system REQUIRED IMPORTED_TARGET glesv2 egl openal vorbisfile libthai libzip)
pkg_check_modules(httplib REQUIRED IMPORTED_TARGET cpp-httplib)
add_library(httplib ALIAS PkgConfig::httplib)

# RakNet, which is included as <raknet/BitStream.h>. ./setup downloads it and applies raknet.patch, our
# only changes. If the patch has changed, the next build runs ./setup again.
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS cmake/raknet.patch)
execute_process(COMMAND ./setup WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND_ERROR_IS_FATAL ANY)
file(GLOB raknetSources .deps/raknet/*.cpp)
list(FILTER raknetSources EXCLUDE REGEX SecureHandshake)  # src/net/tunnel/ replaces it
add_library(raknet STATIC ${raknetSources})
target_include_directories(raknet SYSTEM INTERFACE .deps)
# RakNet casts -1.0 to unsigned numbers. Without the option for that, clang removes the code that
# decides when to send acknowledgements.
target_compile_options(raknet PRIVATE -w -fno-strict-aliasing -fno-strict-float-cast-overflow
  -fno-sanitize=undefined)
set_target_properties(raknet PROPERTIES CXX_STANDARD 14 EXPORT_COMPILE_COMMANDS OFF)

add_library(dependencies INTERFACE)
target_link_libraries(dependencies INTERFACE
  raknet SDL2::SDL2 SDL2_ttf::SDL2_ttf SDL2_image::SDL2_image
  Fontconfig::Fontconfig PkgConfig::system
  Recast Detour DetourCrowd DetourTileCache
  nlohmann_json::nlohmann_json pugixml::pugixml CURL::libcurl OpenSSL::Crypto Threads::Threads)
