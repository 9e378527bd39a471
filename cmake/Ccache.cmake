# Work trees in different folders share what the compiler cache holds, so no path may be absolute:
# ccache hands relative ones to the compiler, and debuggers find the sources from the top folder.
find_program(CCACHE ccache REQUIRED)
set(launcher env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
  CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
set(CMAKE_C_COMPILER_LAUNCHER ${launcher})
set(CMAKE_CXX_COMPILER_LAUNCHER ${launcher})
add_compile_options(-ffile-compilation-dir=build)
