# Compiles the most used headers once, because compilers spend most of their time on headers. CMake has
# a function for this too, but its result contains the path of the work tree, so that ccache could not
# share anything between work trees. This one adds a checksum of the headers and options, which ccache
# compares instead of the file.
function(add_precompiled_headers name definitions)
  string(TOUPPER CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE} buildTypeFlags)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${${buildTypeFlags}}")
  get_directory_property(options COMPILE_OPTIONS)
  list(TRANSFORM ARGN PREPEND "-include;" OUTPUT_VARIABLE headers)
  # The input is a nearly empty system header. With /dev/null, ccache would not cache the users.
  set(compile ${CMAKE_CXX_COMPILER} -std=c++${CMAKE_CXX_STANDARD} ${flags} ${options} ${definitions}
    -I${CMAKE_SOURCE_DIR}/src -isystem ${CMAKE_SOURCE_DIR}/.deps
    -x c++-header /usr/include/stdc-predef.h ${headers})
  add_custom_command(OUTPUT ${name}.pch DEPFILE ${name}.d VERBATIM
    COMMAND ${compile} -Xclang -fno-pch-timestamp -fpch-instantiate-templates
      -MD -MF ${name}.d -o ${name}.pch
    COMMAND ${compile} -E -P -dD | sha256sum > ${name}.pch.sum)
  add_custom_target(${name} DEPENDS ${name}.pch)
endfunction()

function(use_precompiled_headers target name)
  add_dependencies(${target} ${name})
  target_compile_options(${target} PRIVATE -include-pch ${name}.pch)
endfunction()

set(standardHeaders algorithm any array chrono cmath coroutine cstdint cstring deque filesystem
  functional limits list map memory mutex optional set span stdexcept string string_view tuple
  type_traits typeindex typeinfo unordered_map unordered_set utility variant vector)
set(commonHeaders ${standardHeaders} ${CMAKE_SOURCE_DIR}/cmake/CommonHeaders.h)
add_precompiled_headers(standard_headers "" ${standardHeaders})
add_precompiled_headers(game_headers "" ${commonHeaders})
add_precompiled_headers(test_headers "-DGTEST_HAS_PTHREAD=1;-O0" ${commonHeaders} gtest/gtest.h
  gmock/gmock.h)
