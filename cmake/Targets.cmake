# Sources are found by their folder, so adding a file changes no list.

# What most sources include anyway is read once for each library. A header that still changes often does not belong here.
set(COMMON_HEADERS
  <algorithm> <any> <array> <atomic> <chrono> <cmath> <coroutine> <cstdint> <cstring> <deque> <filesystem> <functional>
  <list> <map> <memory> <mutex> <optional> <set> <span> <stdexcept> <stop_token> <string> <string_view> <thread>
  <typeindex> <unordered_map> <utility> <variant> <vector>
  <core/json/JsonMembers.h> <core/math/Vector3.h> <core/text/Format.h> <core/time/TimeUtil.h> <core/values/RaceType.h>
  <data/csv/CSVTableData.h> <data/framework/Data.h> <data/framework/DataTable.h> <sync/ISynchronizer.h>)
set(CLIENT_HEADERS
  <battle/monsters/Monster.h> <client/app/modules/ModuleBase.h> <client/app/sound/SoundPlayer.h>
  <client/assets/text/LocalStringMgr.h> <client/net/GameRequest.h> <client/net/session/Session.h>
  <client/ui/helpers/GUIHelper.h> <client/ui/lists/SmartGrid.h> <client/ui/windows/WidgetWindow.h>
  <core/math/MathHelper.h> <engine/scene/Camera.h> <engine/templates/Authored.h> <engine/templates/Templates.h>
  <engine/ui/Label.h>)
set(SERVER_HEADERS
  <battle/world/BattleWorld.h> <data/parameters/GameParameters.h> <server/Answers.h> <server/GameServer.h>
  <server/Player.h> <server/State.h> <server/accounts/Account.h> <server/battle/BattleRules.h>
  <state/rewards/RewardInfo.h>)
set(TEST_HEADERS
  <gmock/gmock.h> <gtest/gtest.h>
  <data/csv/CSVWriter.h> <data/csv/CsvParser.h> <data/loading/LoaderBase.h> <sync/SynchronizerMem.h>
  <tests/support/RecordBytes.h> <tests/support/TestRegistry.h>)

# precompile(target header...): the common headers and these.
function(precompile target)
  if(GAME_PCH)
    target_precompile_headers(${target} PRIVATE ${COMMON_HEADERS} ${ARGN})
  endif()
endfunction()

# join_sources(result name source...): with a sanitizer, what stands for these sources: up to 12 are compiled at once,
# which takes little more than half of the time. A unit ends with its folder where it can, so a new file changes few.
function(join_sources result name)
  set(${result} ${ARGN} PARENT_SCOPE)
  if(NOT GAME_SANITIZE OR NOT ARGN)
    return()
  endif()
  # Names that one file takes from a namespace or an enumeration would meet those of the next one.
  foreach(source ${ARGN})
    file(STRINGS ${source} taken REGEX "^using (enum|namespace) " LIMIT_COUNT 1)
    if(taken MATCHES "enum")
      list(APPEND joined ${source})
    elseif(taken)
      list(APPEND takers ${source})
    else()
      list(APPEND others ${source})
    endif()
  endforeach()
  set(number 0)
  foreach(sources takers others)
    set(count 12)
    foreach(source ${${sources}})
      cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
      cmake_path(GET source PARENT_PATH folder)
      if(count EQUAL 12 OR (count GREATER 5 AND NOT folder STREQUAL last_folder))
        math(EXPR number "${number} + 1")
        set(count 0)
      endif()
      set(last_folder ${folder})
      math(EXPR count "${count} + 1")
      string(APPEND unit_${number} "#include \"${source}\"\n")
    endforeach()
  endforeach()
  foreach(i RANGE 1 ${number})
    set(unit ${CMAKE_BINARY_DIR}/units/${name}/${i}.cpp)
    file(CONFIGURE OUTPUT ${unit} CONTENT "${unit_${i}}")
    list(APPEND joined ${unit})
  endforeach()
  set(${result} ${joined} PARENT_SCOPE)
endfunction()

# add_layer_library(name folder... [WITHOUT folder]): one library from all sources below the folders, but for one of them.
function(add_layer_library name)
  cmake_parse_arguments(PARSE_ARGV 1 layer "" "WITHOUT" "")
  set(patterns ${layer_UNPARSED_ARGUMENTS})
  list(TRANSFORM patterns APPEND "/*.cpp")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
  if(layer_WITHOUT)
    list(FILTER sources EXCLUDE REGEX "/${layer_WITHOUT}/")
  endif()
  join_sources(sources ${name} ${sources})
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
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

# add_program_tests(program): each suite of it by itself, as most tests take less time than a program needs to start. With
# a sanitizer that takes longer, so there are a few parts of about the same length; the one for threads only runs what
# several of them use at once: see parallel_tests.
function(add_program_tests program)
  if(NOT GAME_SANITIZE)
    set(list ${CMAKE_BINARY_DIR}/${program}.cmake)
    file(GENERATE OUTPUT ${list}
      CONTENT "set(program [[$<TARGET_FILE:${program}>]])\ninclude([[${CMAKE_SOURCE_DIR}/cmake/TestSuites.cmake]])\n")
    set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${list})
    return()
  endif()
  if(GAME_SANITIZE STREQUAL "thread")
    add_dependencies(parallel_tests ${program})
    add_test(NAME ${program} COMMAND ${program} --gtest_brief=1 --gtest_filter=*Parallel*)
    set_tests_properties(${program} PROPERTIES TIMEOUT 900)
    return()
  endif()
  foreach(part RANGE 31)
    add_test(NAME ${program}.${part} COMMAND ${program} --gtest_brief=1)
    set_tests_properties(${program}.${part} PROPERTIES
      TIMEOUT 900 ENVIRONMENT "GTEST_TOTAL_SHARDS=32;GTEST_SHARD_INDEX=${part}")
  endforeach()
endfunction()

# find_parallel_tests(result source...): without the test files that use one thread. Empty when that leaves no test.
function(find_parallel_tests result)
  set(sources ${ARGN})
  foreach(source ${ARGN})
    file(STRINGS ${source} parallel REGEX "^TEST.*Parallel" LIMIT_COUNT 1)
    if(parallel)
      set(found TRUE)
    elseif(source MATCHES "Test\\.cpp$")
      list(REMOVE_ITEM sources ${source})
    endif()
  endforeach()
  if(NOT found)
    set(sources "")
  endif()
  set(${result} ${sources} PARENT_SCOPE)
endfunction()

# add_folder_tests(library): each folder below tests/ becomes one test program, tests/core core_tests. A folder with a
# library of its own is tested with all of that.
function(add_folder_tests library)
  find_package(GTest REQUIRED)
  add_custom_target(parallel_tests) # all that the thread sanitizer runs
  file(GLOB_RECURSE support CONFIGURE_DEPENDS tests/support/*.cpp)
  add_library(test_support STATIC ${support})
  target_link_libraries(test_support PUBLIC ${library} OpenSSL::SSL GTest::gmock GTest::gtest)
  # What googletest needs of strings comes from here. Else it comes from the first helper that holds a copy, and that one
  # may need the whole client.
  target_link_options(test_support INTERFACE -lstdc++)
  # Only this file knows the checkout's path: all others keep the same cached objects in every checkout.
  set_source_files_properties(tests/support/SampleData.cpp PROPERTIES
    COMPILE_DEFINITIONS SAMPLE_DATA_DIR="${CMAKE_SOURCE_DIR}/sampledata" SKIP_PRECOMPILE_HEADERS ON)
  precompile(test_support ${TEST_HEADERS})

  file(GLOB folders CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/tests tests/*)
  list(REMOVE_ITEM folders support)
  foreach(folder ${folders})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
    set(tested ${sources})
    if(GAME_SANITIZE STREQUAL "thread")
      find_parallel_tests(tested ${sources})
      if(tested)
        set(sources ${tested})
      endif()
    endif()
    join_sources(sources ${folder}_tests ${sources})
    add_executable(${folder}_tests ${sources})
    target_link_libraries(${folder}_tests PRIVATE test_support)
    if(TARGET ${folder})
      link_whole(${folder}_tests ${folder})
      # It comes with the client.
      set_property(TARGET ${folder}_tests PROPERTY LINK_LIBRARY_OVERRIDE_engine WHOLE_ARCHIVE)
    endif()
    if(folder MATCHES "^(client|engine|screen|server)$")
      precompile(${folder}_tests ${TEST_HEADERS} ${CLIENT_HEADERS} <tests/support/TestClient.h>)
    elseif(GAME_PCH)
      target_precompile_headers(${folder}_tests REUSE_FROM test_support)
    endif()
    if(tested)
      add_program_tests(${folder}_tests)
    endif()
  endforeach()
endfunction()

# add_benchmarks(library): all of benchmarks/ becomes one program.
function(add_benchmarks library)
  find_package(benchmark REQUIRED)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS benchmarks/*.cpp)
  add_executable(benchmarks ${sources} tests/support/TempFolder.cpp tests/support/battle/GridMaps.cpp
    tests/support/battle/TestBattle.cpp tests/support/battle/DrawnField.cpp tests/support/SampleData.cpp
    tests/support/TestClock.cpp tests/support/TestDisplay.cpp tests/support/TestGame.cpp
    tests/support/client/PartsWindow.cpp)
  target_link_libraries(benchmarks PRIVATE ${library} benchmark::benchmark)
  precompile(benchmarks ${CLIENT_HEADERS})
  if(GAME_SANITIZE) # nobody measures with one
    set_target_properties(benchmarks PROPERTIES EXCLUDE_FROM_ALL ON)
  endif()
endfunction()

# add_parts(name library source...): sources on top of a library that several programs share. They are compiled once, and
# each of the programs gets all of them.
function(add_parts name library)
  add_library(${name} OBJECT ${ARGN})
  target_link_libraries(${name} PUBLIC ${library})
  if(GAME_PCH)
    target_precompile_headers(${name} REUSE_FROM game)
  endif()
endfunction()

# add_tools(library): each file of tools/ becomes a program of the same name, which links the parts of that name. All may
# work on the sample data.
function(add_tools library)
  add_library(sample_data STATIC tests/support/SampleData.cpp)
  target_link_libraries(sample_data PUBLIC ${library})
  file(GLOB sources CONFIGURE_DEPENDS tools/*.cpp)
  foreach(source ${sources})
    cmake_path(GET source STEM name)
    add_executable(${name} ${source})
    target_link_libraries(${name} PRIVATE sample_data)
    if(TARGET ${name}Parts)
      target_link_libraries(${name} PRIVATE ${name}Parts)
    endif()
    if(GAME_PCH)
      target_precompile_headers(${name} REUSE_FROM ${library})
    endif()
  endforeach()
endfunction()
