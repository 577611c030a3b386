# What makes building fast: a compiler cache, a fast linker, and headers that are not read anew for every file. The
# game is compiled in batches of files (CMakePresets.json); the tests, where one file changes at a time, take the
# libraries' headers compiled. So a missing include shows in the tests, and a name that two files of one library define
# shows in the game. All work trees share what the cache has of the tests; a batch names its tree, and is its own.

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
                                  CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
                                  ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

set(library_headers algorithm any array bit charconv chrono cmath concepts cstdint cstring deque exception
    filesystem functional limits list map memory mutex numeric optional ranges set span string string_view tuple
    typeindex unordered_map unordered_set utility variant vector)
set(test_headers ${library_headers} fstream gmock/gmock.h gtest/gtest.h)

# Sets <kind>_precompiled to the options that use the compiled headers. These lie outside of the work tree, named
# by all that they depend on: with target_precompile_headers every tree has its own and the cache never hits.
function(precompile kind)
  list(TRANSFORM ${kind}_headers REPLACE ".+" "#include <\\0>\n" OUTPUT_VARIABLE lines)
  get_directory_property(flags COMPILE_OPTIONS)
  separate_arguments(own_flags UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
  list(APPEND flags -std=c++20 ${own_flags} ${ARGN} -fpch-instantiate-templates -Xclang -fno-pch-timestamp)
  # An update of the system's headers must lead to a new file too.
  execute_process(COMMAND dpkg-query -W "libstdc++-*-dev" libc6-dev linux-libc-dev libgtest-dev
                  OUTPUT_VARIABLE versions ERROR_QUIET)
  string(SHA1 hash "${CMAKE_CXX_COMPILER} ${CMAKE_CXX_COMPILER_VERSION} ${flags} ${lines} ${versions}")

  set(folder $ENV{HOME}/.cache/gloamrun-build)
  set(header ${folder}/${hash}.h)
  set(compiled ${header}.pch)

  file(LOCK ${folder} DIRECTORY GUARD FUNCTION RESULT_VARIABLE failure)
  if(NOT failure AND NOT EXISTS ${compiled})
    file(WRITE ${header} ${lines})
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${header} -o ${compiled}
                    RESULT_VARIABLE failure)
  endif()
  if(NOT failure)
    set(${kind}_precompiled -Xclang -fno-pch-timestamp -include-pch ${compiled} PARENT_SCOPE)
  endif()
endfunction()

# Batches read each header once anyway, and g++ is slower with compiled headers than without.
if(CMAKE_CXX_COMPILER_ID STREQUAL Clang AND NOT CMAKE_UNITY_BUILD)
  precompile(library)
  if(SANITIZE)
    precompile(test -DGTEST_HAS_PTHREAD=1)  # as the package of gtest defines it
  endif()
endif()

# use_precompiled(library|test SOURCE...)
function(use_precompiled kind)
  if(${kind}_precompiled)
    set_source_files_properties(${ARGN} PROPERTIES COMPILE_OPTIONS "${${kind}_precompiled}")
  endif()
endfunction()
