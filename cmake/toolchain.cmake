# Compiler settings, and the tools that keep a rebuild short.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})

set(PLUMTARROW_OPTIMIZE "-O2" CACHE STRING "Optimisation flags of the game's own code")

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
# Fused multiply-add would make a seeded game play differently from one processor to the next.
add_compile_options(-ffp-contract=off)

if(PLUMTARROW_WERROR)
    add_compile_options(-Werror)
endif()

if(PLUMTARROW_SANITIZE)
    set(PLUMTARROW_OPTIMIZE -O1)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer -g1)
    add_compile_definitions(_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=address,undefined)
else()
    # GCC 12 reports overlapping copies inside std::string's own operator+ when optimising.
    add_compile_options(-Wno-restrict)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    add_compile_options(-fpch-preprocess)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(STANDARD_HEADERS
    <algorithm> <array> <cmath> <coroutine> <cstdint> <deque> <functional> <map> <memory> <optional>
    <set> <span> <string> <string_view> <unordered_map> <utility> <vector>
    <fmt/format.h> <glm/vec2.hpp> <glm/vec3.hpp> <glm/common.hpp> <glm/geometric.hpp>)
