# Compilers spend most of their time on the standard library and GoogleTest, so these are read once.
# CMake's own precompiled headers hold the path of the build folder, and no other work tree could
# use what ccache keeps of their users; these hold none and come out the same everywhere.
# The input is a nearly empty system header, because ccache gives up on users of /dev/null.
function(add_precompiled_headers name definitions)
  string(TOUPPER CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE} buildTypeFlags)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${${buildTypeFlags}}")
  get_directory_property(options COMPILE_OPTIONS)
  list(TRANSFORM ARGN PREPEND "-include;" OUTPUT_VARIABLE headers)
  add_custom_command(OUTPUT ${name}.pch VERBATIM WORKING_DIRECTORY /
    COMMAND ${CMAKE_CXX_COMPILER} -std=c++${CMAKE_CXX_STANDARD} ${flags} ${options}
      ${definitions} -Xclang -fno-pch-timestamp -fpch-instantiate-templates
      -x c++-header /usr/include/stdc-predef.h ${headers} -o - > ${CMAKE_BINARY_DIR}/${name}.pch)
  add_custom_target(${name} DEPENDS ${name}.pch)
endfunction()

function(use_precompiled_headers target name)
  add_dependencies(${target} ${name})
  target_compile_options(${target} PRIVATE -include-pch ${name}.pch)
endfunction()

set(standardHeaders algorithm any array cmath coroutine cstdint cstring deque filesystem functional
  limits list map memory mutex optional set span stdexcept string string_view tuple type_traits
  typeindex typeinfo unordered_map unordered_set utility variant vector)
add_precompiled_headers(standard_headers "" ${standardHeaders})
add_precompiled_headers(test_headers "-DGTEST_HAS_PTHREAD=1;-O0" ${standardHeaders} gtest/gtest.h
  gmock/gmock.h)
