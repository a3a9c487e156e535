# Sources are found by their folder, so adding a file changes no list.

set(STANDARD_HEADERS
  "${CMAKE_SOURCE_DIR}/core/containers/CommonTemplates.h"
  <algorithm> <array> <atomic> <chrono> <cmath> <cstdint> <cstring> <functional> <map> <memory>
  <mutex> <optional> <set> <span> <stdexcept> <string> <string_view> <thread> <unordered_map> <utility> <vector>)

# add_layer_library(name folder... [WITHOUT folder]): one library from all sources below the folders, but for one of them.
function(add_layer_library name)
  cmake_parse_arguments(PARSE_ARGV 1 layer "" "WITHOUT" "")
  set(patterns ${layer_UNPARSED_ARGUMENTS})
  list(TRANSFORM patterns APPEND "/*.cpp")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
  if(layer_WITHOUT)
    list(FILTER sources EXCLUDE REGEX "/${layer_WITHOUT}/")
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  if(GAME_PCH)
    target_precompile_headers(${name} PRIVATE ${STANDARD_HEADERS})
  endif()
endfunction()

# link_whole(program library...): links all of the libraries, also what nobody calls by name: components register
# themselves.
function(link_whole program)
  list(JOIN ARGN "," libraries)
  target_link_libraries(${program} PRIVATE $<LINK_LIBRARY:WHOLE_ARCHIVE,${libraries}>)
  # One library may also come with another, which links it plainly.
  foreach(library ${ARGN})
    set_target_properties(${program} PROPERTIES LINK_LIBRARY_OVERRIDE_${library} WHOLE_ARCHIVE)
  endforeach()
endfunction()

# add_program_tests(program): each of its tests by itself. With a sanitizer the program starts so slowly that it runs them
# all at once, with that for threads only what several of them use at once.
function(add_program_tests program)
  if(NOT GAME_SANITIZE)
    gtest_discover_tests(${program} DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 120)
    return()
  endif()
  add_test(NAME ${program} COMMAND ${program} --gtest_brief=1)
  set_tests_properties(${program} PROPERTIES TIMEOUT 900)
  if(GAME_SANITIZE STREQUAL "thread")
    set_tests_properties(${program} PROPERTIES ENVIRONMENT "GTEST_FILTER=*Parallel*")
  endif()
endfunction()

# add_folder_tests(library): each folder below tests/ becomes one test program, tests/core core_tests. A folder with a
# library of its own is tested with all of that.
function(add_folder_tests library)
  find_package(GTest REQUIRED)
  include(GoogleTest)
  file(GLOB_RECURSE support CONFIGURE_DEPENDS tests/support/*.cpp)
  add_library(test_support STATIC ${support})
  target_link_libraries(test_support PUBLIC ${library} OpenSSL::SSL GTest::gmock GTest::gtest_main)
  # Only this file knows the checkout's path: all others keep the same cached objects in every checkout.
  set_source_files_properties(tests/support/SampleData.cpp PROPERTIES
    COMPILE_DEFINITIONS SAMPLE_DATA_DIR="${CMAKE_SOURCE_DIR}/sampledata" SKIP_PRECOMPILE_HEADERS ON)
  if(GAME_PCH)
    target_precompile_headers(test_support PRIVATE ${STANDARD_HEADERS} <gtest/gtest.h> <gmock/gmock.h>)
  endif()

  file(GLOB folders CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/tests tests/*)
  list(REMOVE_ITEM folders support)
  foreach(folder ${folders})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
    add_executable(${folder}_tests ${sources})
    target_link_libraries(${folder}_tests PRIVATE test_support)
    if(TARGET ${folder})
      link_whole(${folder}_tests ${folder})
      # It comes with the client.
      set_property(TARGET ${folder}_tests PROPERTY LINK_LIBRARY_OVERRIDE_engine WHOLE_ARCHIVE)
    endif()
    if(GAME_PCH)
      target_precompile_headers(${folder}_tests REUSE_FROM test_support)
    endif()
    add_program_tests(${folder}_tests)
  endforeach()
endfunction()

# add_benchmarks(library): all of benchmarks/ becomes one program.
function(add_benchmarks library)
  find_package(benchmark REQUIRED)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS benchmarks/*.cpp)
  add_executable(benchmarks ${sources} tests/support/TempFolder.cpp tests/support/GridMaps.cpp
    tests/support/TestBattle.cpp tests/support/DrawnField.cpp tests/support/SampleData.cpp tests/support/LoopbackServer.cpp
    tests/support/TestDisplay.cpp)
  target_link_libraries(benchmarks PRIVATE ${library} benchmark::benchmark_main)
endfunction()

# add_tools(library): each file of tools/ becomes a program of the same name, with the sources in the folder of that name.
function(add_tools library)
  file(GLOB sources CONFIGURE_DEPENDS tools/*.cpp)
  foreach(source ${sources})
    cmake_path(GET source STEM name)
    file(GLOB_RECURSE parts CONFIGURE_DEPENDS tools/${name}/*.cpp)
    add_executable(${name} ${source} ${parts})
    target_link_libraries(${name} PRIVATE ${library})
  endforeach()
endfunction()
