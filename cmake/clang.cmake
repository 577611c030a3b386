# The compiler, unless another one is asked for: the clang that tools/install takes care of, where there is one.
execute_process(COMMAND ${CMAKE_CURRENT_LIST_DIR}/../tools/newestclang
                OUTPUT_VARIABLE clang OUTPUT_STRIP_TRAILING_WHITESPACE)
if(clang AND NOT CMAKE_CXX_COMPILER)
  set(CMAKE_CXX_COMPILER clang++-${clang})
endif()
