# The compiler cache is shared by work trees in different folders, so object files may only contain
# relative paths. Start debuggers in the project's folder, so that they find the sources.
find_program(CCACHE ccache REQUIRED)
set(launcher env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
  CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
set(CMAKE_C_COMPILER_LAUNCHER ${launcher})
set(CMAKE_CXX_COMPILER_LAUNCHER ${launcher})
add_compile_options(-ffile-compilation-dir=. -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
