set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)

option(GAME_PCH "Precompile the standard headers" ON)
set(GAME_SANITIZE "" CACHE STRING "Sanitizers to build with, as -fsanitize takes them")

add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-potentially-evaluated-expression)

# The standard library's stable_sort calls what C++20 deprecates.
add_compile_options(-Wno-deprecated-declarations)

# Client and servers compute the same battle: 32-bit values wrap, floats are never contracted.
add_compile_options(-fwrapv -ffp-contract=off)

# Enumerations are read and written in place, as the numbers that they are.
add_compile_options(-fno-strict-aliasing)

# Precompiled headers hold no times of files. CMake's own options also name their source by its full path, which ccache
# would take for a difference.
add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)

# Failing tests name their files from the checkout's root, as it may have been another checkout that compiled them. ccache
# makes full paths relative to the build's folder.
file(RELATIVE_PATH root ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/= -fmacro-prefix-map=${root}=)

if(GAME_SANITIZE)
  add_compile_options(-fsanitize=${GAME_SANITIZE} -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=${GAME_SANITIZE})
endif()
if(GAME_SANITIZE MATCHES address) # programs of 1 GB otherwise, a fifth of it places to move when they start
  add_link_options($<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>:-no-pie> -Wl,--compress-debug-sections=zlib)
endif()

find_program(MOLD_PROGRAM mold)
if(MOLD_PROGRAM)
  add_link_options(-fuse-ld=mold)
endif()

# Thin archives only name their objects, so a large library is archived at once.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcTS <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qTS <TARGET> <OBJECTS>")
if(MOLD_PROGRAM) # it reads the objects themselves, not the list of their names, which takes longer to write than the rest
  set(CMAKE_CXX_ARCHIVE_FINISH "")
endif()

find_package(Threads REQUIRED)
