# Compiler settings, and the tools that keep a rebuild short.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})

set(PLUMTARROW_OPTIMIZE "" CACHE STRING "Optimisation flags of the game's own code; tests are compiled without")

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
# Fused multiply-add would make a seeded game play differently from one processor to the next.
add_compile_options(-ffp-contract=off)

# For false warnings that only GCC gives.
function(silence_gcc warning)
    add_compile_options($<$<CXX_COMPILER_ID:GNU>:-Wno-${warning}>)
endfunction()

# GCC takes a source file in a batch for a header, and would warn of every local type in a coroutine.
silence_gcc(subobject-linkage)

if(PLUMTARROW_WERROR)
    add_compile_options(-Werror)
endif()

if(PLUMTARROW_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    # The test programs share the game as a library: see link_layers_of_test.
    add_compile_options(-fPIC -fno-semantic-interposition)
    # The checks that the sanitizers insert make GCC 12 see uninitialised values where there are none.
    silence_gcc(maybe-uninitialized)
    add_compile_definitions(_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=address,undefined)
else()
    # GCC 12 reports overlapping copies inside std::string's own operator+ when optimising.
    silence_gcc(restrict)
    if(CMAKE_SYSTEM_PROCESSOR STREQUAL "aarch64")
        # There GCC 12 sees an uninitialised value inside the date library.
        silence_gcc(maybe-uninitialized)
    endif()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # Depend mode: ccache's preprocessor mode would read an outdated precompiled header while making the new one.
    # It must look at the times of headers: one that is saved during a compilation would leave a wrong object for good.
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# Quicker than the default linker. mold is quicker still, but Debian 12's version now and then writes a program that
# cannot start: it puts the start of the read-only relocation segment into a page that is never mapped.
# Looked for each time, because an upgrade to Debian 13 removes it.
find_program(GOLD_LINKER ld.gold NO_CACHE)
if(GOLD_LINKER)
    add_link_options(-fuse-ld=gold)
endif()

# What nearly every file includes is compiled once.
set(COMMON_HEADERS
    <algorithm> <array> <chrono> <cmath> <coroutine> <cstdint> <deque> <functional> <map> <memory> <numeric>
    <optional> <ranges> <set> <span> <string> <string_view> <unordered_map> <utility> <variant> <vector>
    <fmt/format.h> <fmt/ranges.h> <glm/vec2.hpp> <glm/vec3.hpp> <glm/common.hpp> <glm/geometric.hpp>
    <engine/base/event.h> <engine/base/log.h> <engine/base/per_game.h> <engine/scene/binding.h>
    <engine/scene/scene_object.h> <engine/tween/tween.h>)
