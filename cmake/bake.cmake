# Turns the text sources under assets/ into what the game loads.
#
# The game finds `assets` and `baked` beside its executable.

set(BAKED_FOLDER ${CMAKE_BINARY_DIR}/baked)
set(PLUMTARROW_BAKE_CACHE ${CMAKE_SOURCE_DIR}/build/bake-cache CACHE PATH "Where baked pieces are kept by content")

file(CREATE_LINK ${CMAKE_SOURCE_DIR}/assets ${CMAKE_BINARY_DIR}/assets SYMBOLIC)
file(GLOB_RECURSE BAKE_TOOLS CONFIGURE_DEPENDS tools/bake/*.py)
add_custom_target(baked_assets ALL)

# add_bake(name SOURCES folder [READS folder]) runs tools/bake/bake_<name>.py when a file of either changes.
function(add_bake name)
    cmake_parse_arguments(BAKE "" "SOURCES;READS" "" ${ARGN})
    set(script ${CMAKE_SOURCE_DIR}/tools/bake/bake_${name}.py)

    set(patterns ${BAKE_SOURCES} ${BAKE_READS})
    list(TRANSFORM patterns APPEND /*)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
    add_custom_command(
        OUTPUT ${name}.stamp
        COMMAND ${PYTHON} -B ${script} --sources ${CMAKE_SOURCE_DIR}/${BAKE_SOURCES}
                --out ${BAKED_FOLDER} --cache ${PLUMTARROW_BAKE_CACHE}
        COMMAND ${CMAKE_COMMAND} -E touch ${name}.stamp
        DEPENDS ${sources} ${BAKE_TOOLS}
        COMMENT "Baking ${name}"
        VERBATIM)
    add_custom_target(bake_${name} DEPENDS ${name}.stamp)
    add_dependencies(baked_assets bake_${name})
endfunction()

# add_font(file PACKAGE name) ships a font of the system with the game, which finds it as "fonts/<file>".
function(add_font file)
    cmake_parse_arguments(FONT "" "PACKAGE" "" ${ARGN})
    file(GLOB_RECURSE found /usr/share/fonts/*/${file} /usr/local/share/fonts/*/${file})
    if(NOT found)
        message(FATAL_ERROR "The font ${file} is not installed. Debian has it in ${FONT_PACKAGE}.")
    endif()

    list(GET found 0 path)
    configure_file(${path} ${BAKED_FOLDER}/fonts/${file} COPYONLY)
    set_property(GLOBAL APPEND PROPERTY FONT_PACKAGES ${FONT_PACKAGE})
endfunction()
