# Everything the game takes from elsewhere. All of it is Debian packages; ./play installs them.

find_package(PkgConfig REQUIRED)
pkg_check_modules(SDL REQUIRED sdl2 SDL2_image SDL2_ttf vorbisfile)
add_library(sdl INTERFACE)
# Only the include folder and the libraries: SDL's own defines would invalidate the precompiled header.
target_include_directories(sdl SYSTEM INTERFACE ${SDL_INCLUDE_DIRS})
target_link_libraries(sdl INTERFACE ${SDL_LINK_LIBRARIES})

find_package(CLI11 REQUIRED)
find_package(date REQUIRED)
find_package(fmt REQUIRED)
find_package(glm REQUIRED)
find_package(GTest REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(OpenSSL REQUIRED COMPONENTS Crypto)
find_package(pugixml REQUIRED)

# The system's own interpreter comes first: it is the one that sees the packaged modules.
find_program(PYTHON python3 PATHS /usr/bin NO_DEFAULT_PATH)
find_program(PYTHON python3 REQUIRED)
