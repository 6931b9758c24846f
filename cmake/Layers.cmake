# CMake 3.25 doesn't notice a header that is new in a built tree: it would get no meta object.
function(corvella_notice_headers target sources)
    if(NOT "${sources}" STREQUAL "${CORVELLA_SOURCES_${target}}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
        set(CORVELLA_SOURCES_${target} "${sources}" CACHE INTERNAL "")
    endif()
endfunction()

# A layer is a static library made of one or more folders of src/. It sees the headers of its own folders and
# of the layers below it; an include in the other direction doesn't compile.

set(CORVELLA_LAYERS "" CACHE INTERNAL "All layers, lowest first")

function(corvella_layer name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LIBRARIES" ${ARGN})
    if(NOT ARG_FOLDERS)
        set(ARG_FOLDERS ${name})
    endif()

    set(include_folder ${CMAKE_BINARY_DIR}/layers/${name})
    file(MAKE_DIRECTORY ${include_folder})
    set(patterns)
    foreach(folder IN LISTS ARG_FOLDERS)
        file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR}/${folder} ${include_folder}/${folder} SYMBOLIC)
        list(APPEND patterns ${folder}/*.cpp ${folder}/*.h ${folder}/*.ui)
    endforeach()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})

    corvella_notice_headers(${name} "${sources}")

    add_library(${name}_headers INTERFACE)
    target_include_directories(${name}_headers INTERFACE ${include_folder})
    target_link_libraries(${name}_headers INTERFACE ${ARG_LIBRARIES})
    if(CORVELLA_LAYERS)
        list(GET CORVELLA_LAYERS -1 below)
        target_link_libraries(${name}_headers INTERFACE ${below}_headers)
    endif()

    add_library(${name} STATIC ${sources} ${CMAKE_SOURCE_DIR}/src/layer.cpp)
    target_link_libraries(${name} PRIVATE ${name}_headers)
    set_target_properties(${name} PROPERTIES AUTOMOC_EXECUTABLE ${CORVELLA_MOC})
    corvella_use_precompiled(${name} precompiled)
    set(CORVELLA_LAYERS ${CORVELLA_LAYERS} ${name} CACHE INTERNAL "")
endfunction()

# Links a program with all layers, highest first.
function(corvella_link target)
    set(layers ${CORVELLA_LAYERS})
    list(REVERSE layers)
    corvella_link_libraries(${target} ${layers})
endfunction()

# Links a test with the library that holds all layers: with copies of them in a hundred tests, a build with the sanitizers
# would take 28 GB.
function(corvella_link_test target)
    if(NOT TARGET all_layers)
        list(JOIN CORVELLA_LAYERS "," layers)
        add_library(all_layers SHARED ${CMAKE_SOURCE_DIR}/src/layer.cpp)
        set_target_properties(all_layers PROPERTIES AUTOMOC OFF AUTOUIC OFF)
        target_link_options(all_layers PRIVATE -Wl,-Bsymbolic-functions)
        corvella_link_libraries(all_layers "$<LINK_LIBRARY:WHOLE_ARCHIVE,${layers}>")
    endif()
    corvella_link_libraries(${target} all_layers)
endfunction()

function(corvella_link_libraries target)
    list(GET CORVELLA_LAYERS -1 top)
    target_link_libraries(${target} PRIVATE ${ARGN} ${top}_headers)
    if(CORVELLA_SANITIZE)
        if(NOT TARGET keeplibraries)
            add_library(keeplibraries OBJECT ${CMAKE_SOURCE_DIR}/cmake/keeplibraries.cpp)
            set_target_properties(keeplibraries PROPERTIES AUTOMOC OFF AUTOUIC OFF)
        endif()
        target_link_libraries(${target} PRIVATE keeplibraries)
    endif()
endfunction()
