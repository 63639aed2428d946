# Most of a file's compile time goes into templates that its neighbours use too. Compiling the files of a folder
# together more than halves it. The price: a name in an unnamed namespace must be unique in its folder.
#
# CMake's own unity build writes absolute paths, with which two checkouts could not share a compiler cache.

set(LARGEST_BATCH 8)

# Replaces a list of source files by files that include them, when PLUMTARROW_BATCHES is on.
function(join_into_batches list_name)
    if(NOT PLUMTARROW_BATCHES)
        return()
    endif()

    list(TRANSFORM ${list_name} REPLACE "/[^/]*$" "" OUTPUT_VARIABLE folders)
    list(REMOVE_DUPLICATES folders)

    set(batches)
    foreach(folder ${folders})
        file(GLOB files RELATIVE ${folder} ${folder}/*.cpp)
        list(REMOVE_ITEM files main.cpp)
        list(LENGTH files count)
        math(EXPR batch_count "(${count} + ${LARGEST_BATCH} - 1) / ${LARGEST_BATCH}")

        file(RELATIVE_PATH folder ${CMAKE_SOURCE_DIR} ${folder})
        string(REGEX MATCH "/(.*)" ignored ${folder})
        list(TRANSFORM files REPLACE ".+" "#include \"${CMAKE_MATCH_1}/\\0\"\n")

        foreach(number RANGE 1 ${batch_count})
            math(EXPR first "(${number} - 1) * ${count} / ${batch_count}")
            math(EXPR length "${number} * ${count} / ${batch_count} - ${first}")
            list(SUBLIST files ${first} ${length} lines)
            list(JOIN lines "" content)

            set(batch ${CMAKE_BINARY_DIR}/batches/${folder}/${number}.cpp)
            file(CONFIGURE OUTPUT ${batch} CONTENT "${content}")
            list(APPEND batches ${batch})
        endforeach()
    endforeach()
    set(${list_name} ${batches} PARENT_SCOPE)
endfunction()
