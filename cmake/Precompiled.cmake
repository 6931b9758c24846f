# Parsing Qt's headers is half of the work for most files: the common ones are precompiled once for all layers, and
# once more with Qt's test headers for the tests. A file still includes what it uses.
function(corvella_precompile target)
    cmake_parse_arguments(ARG "" "" "LIBRARIES;HEADERS" ${ARGN})
    add_library(${target} OBJECT ${CMAKE_SOURCE_DIR}/src/layer.cpp)
    set_target_properties(${target} PROPERTIES AUTOMOC OFF AUTOUIC OFF)
    target_link_libraries(${target} PRIVATE Qt6::Widgets ${ARG_LIBRARIES})
    target_precompile_headers(${target} PRIVATE <algorithm> <functional> <memory> <optional> <vector> <QApplication>
        <QDataStream> <QDateTime> <QFileInfo> <QFuture> <QGraphicsItem> <QGraphicsView> <QKeyEvent> <QPainter>
        <QPointer> <QTimer> ${ARG_HEADERS})

    if(CMAKE_DISABLE_PRECOMPILE_HEADERS) # to find includes that are missing
        add_custom_target(${target}_sum)
        return()
    endif()
    # ccache would read the large file for each compilation; it takes a checksum that lies beside it.
    set(ending gch)
    if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
        set(ending pch)
    endif()
    set(file ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.${ending})
    add_custom_command(OUTPUT ${file}.sum DEPENDS ${target} COMMAND sha1sum < ${file} > ${file}.sum VERBATIM)
    add_custom_target(${target}_sum DEPENDS ${file}.sum)
endfunction()

corvella_precompile(precompiled)

function(corvella_use_precompiled target precompiled)
    target_precompile_headers(${target} REUSE_FROM ${precompiled})
    add_dependencies(${target} ${precompiled}_sum)
endfunction()
