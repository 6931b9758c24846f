# With the include folders moc would read Qt's headers again for each class, a third of the whole build's work. It needs
# them only where a class names an interface.
set(CORVELLA_MOC ${CMAKE_BINARY_DIR}/moc CACHE INTERNAL "")
file(GENERATE OUTPUT ${CORVELLA_MOC} CONTENT [=[
#!/bin/bash
grep -q Q_INTERFACES "${@: -1}" || for option; do
    shift
    [[ $option = -I* ]] || set -- "$@" "$option"
done
exec $<TARGET_FILE:Qt6::moc> "$@"
]=] FILE_PERMISSIONS OWNER_READ OWNER_WRITE OWNER_EXECUTE)
