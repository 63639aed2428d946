# One library for each layer of the game.
#
# They are object libraries because components register themselves from their own source files, which
# a linker would drop from an archive.

file(CONFIGURE OUTPUT empty.cpp CONTENT "")
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/empty.cpp)
target_include_directories(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/src)
target_compile_options(precompiled PRIVATE ${PLUMTARROW_OPTIMIZE})
target_link_libraries(precompiled PUBLIC fmt::fmt glm::glm)
target_precompile_headers(precompiled PRIVATE ${COMMON_HEADERS})

# add_layer(name FOLDERS folders [ON lower layers] [PRIVATE libraries])
# A file belongs to the first layer that names a folder it lies in.
function(add_layer name)
    cmake_parse_arguments(LAYER "" "" "FOLDERS;ON;PRIVATE" ${ARGN})

    list(TRANSFORM LAYER_FOLDERS REPLACE ".+" "src/\\0/*.cpp" OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
    get_property(taken GLOBAL PROPERTY LAYER_SOURCES)
    list(REMOVE_ITEM sources ${taken})
    set_property(GLOBAL APPEND PROPERTY LAYER_SOURCES ${sources})

    join_into_batches(sources)
    add_library(${name} OBJECT ${sources} ${CMAKE_BINARY_DIR}/empty.cpp)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_compile_options(${name} PRIVATE ${PLUMTARROW_OPTIMIZE})
    target_link_libraries(${name} PUBLIC fmt::fmt glm::glm PRIVATE ${LAYER_PRIVATE})
    target_precompile_headers(${name} REUSE_FROM precompiled)

    set(reach ${name})
    foreach(lower ${LAYER_ON})
        get_target_property(lower_reach ${lower} LAYER_REACH)
        list(APPEND reach ${lower_reach})
    endforeach()
    list(REMOVE_DUPLICATES reach)
    set_target_properties(${name} PROPERTIES LAYER_REACH "${reach}")

    list(JOIN reach "," reach_text)
    list(JOIN LAYER_FOLDERS "," folders_text)
    set_property(GLOBAL APPEND PROPERTY LAYER_RULES "${name}:${folders_text}:${reach_text}")
endfunction()

# Links a program with a layer and everything under it.
function(link_layers program top_layer)
    get_target_property(reach ${top_layer} LAYER_REACH)
    target_link_libraries(${program} PRIVATE ${reach})
    add_dependencies(${program} layer_check)
endfunction()

# The same for a test program. With the sanitizers the game takes 200 MB, so there the test programs share one library
# of it.
function(link_layers_of_test program top_layer)
    if(NOT PLUMTARROW_SANITIZE)
        link_layers(${program} ${top_layer})
        return()
    endif()

    set(library shared_${top_layer})
    if(NOT TARGET ${library})
        add_library(${library} SHARED ${CMAKE_BINARY_DIR}/empty.cpp)
        get_target_property(reach ${top_layer} LAYER_REACH)
        target_link_libraries(${library} PUBLIC ${reach})
        add_dependencies(${library} layer_check)
    endif()
    target_link_libraries(${program} PRIVATE ${library})
endfunction()

# add_program(name MAIN file ON top layer)
function(add_program name)
    cmake_parse_arguments(PROGRAM "" "MAIN;ON" "" ${ARGN})
    add_executable(${name} ${PROGRAM_MAIN})
    target_link_libraries(${name} PRIVATE CLI11::CLI11)
    link_layers(${name} ${PROGRAM_ON})
    add_dependencies(${name} baked_assets)
endfunction()

# Stops the build when an include points up the line of layers.
function(add_layer_check)
    get_property(rules GLOBAL PROPERTY LAYER_RULES)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS src/*.h src/*.cpp)
    add_custom_command(
        OUTPUT layers.stamp
        COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/check_layers.py ${CMAKE_SOURCE_DIR}/src ${rules}
        COMMAND ${CMAKE_COMMAND} -E touch layers.stamp
        DEPENDS ${files} tools/check_layers.py
        COMMENT "Checking the direction of includes"
        VERBATIM)
    add_custom_target(layer_check DEPENDS layers.stamp)
endfunction()
