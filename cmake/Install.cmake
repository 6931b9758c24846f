# The program looks for its companions beside itself, so all of them have a folder of their own. bin/ gets a link.
set(program_folder lib/corvella)
install(TARGETS corvella corvella_program corvella_sound
        RUNTIME DESTINATION ${program_folder} LIBRARY DESTINATION ${program_folder}/modules)
if(TARGET clipbridge)
    install(TARGETS clipbridge RUNTIME DESTINATION ${program_folder})
endif()
install(DIRECTORY ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/sounds ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/translations
        DESTINATION ${program_folder})
install(FILES resources/corvella.svg DESTINATION share/icons/hicolor/scalable/apps)

# KWin lets a program take screenshots when a desktop entry with its full path asks for that.
install(CODE "
    set(PROGRAM \${CMAKE_INSTALL_PREFIX}/${program_folder}/corvella)
    set(installed \$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX})
    file(MAKE_DIRECTORY \${installed}/bin)
    file(CREATE_LINK ../${program_folder}/corvella \${installed}/bin/corvella SYMBOLIC)
    configure_file(${CMAKE_SOURCE_DIR}/resources/corvella.desktop
                   \${installed}/share/applications/corvella.desktop @ONLY)
")

set(CPACK_GENERATOR DEB)
set(CPACK_SET_DESTDIR ON) # the prefix stands in the desktop entry
set(CPACK_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_PACKAGE_NAME corvella)
set(CPACK_PACKAGE_CONTACT "Corvella contributors <hello@corvella.invalid>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "screenshots that you can draw on and pin to the screen")
set(CPACK_PACKAGE_DESCRIPTION
    "Corvella snips a piece of the screen, lets you draw on it, and pins it above\nall other windows. It also reads text and QR codes in pictures.")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_RELEASE 1)
set(CPACK_DEBIAN_PACKAGE_SECTION graphics)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "qt6-image-formats-plugins, qt6-svg-plugins | libqt6svg6 (<< 6.7.2)")
# GNOME and KDE bring their own screenshots, sway none.
string(JOIN ", " recommended_packages tesseract-ocr xwayland xdg-desktop-portal-gtk
       "xdg-desktop-portal-wlr | xdg-desktop-portal-gnome | xdg-desktop-portal-kde"
       "grim | xdg-desktop-portal-gnome | xdg-desktop-portal-kde")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS "${recommended_packages}")
include(CPack)

# What every Debian package has in its documents, and the manual page
string(TIMESTAMP date "%a, %d %b %Y %H:%M:%S +0000" UTC)
string(TIMESTAMP year "%Y" UTC)
set(documents ${CMAKE_BINARY_DIR}/documents)
configure_file(resources/package/changelog ${documents}/changelog.Debian @ONLY)
configure_file(resources/package/copyright ${documents}/copyright @ONLY)
install(FILES ${documents}/copyright DESTINATION share/doc/corvella)
install(CODE "
    set(folder \$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/share/doc/corvella)
    execute_process(COMMAND gzip -9nc ${documents}/changelog.Debian OUTPUT_FILE \${folder}/changelog.Debian.gz)
    execute_process(COMMAND gzip -9nc ${CMAKE_SOURCE_DIR}/resources/wiki/Changelog.md
                    OUTPUT_FILE \${folder}/changelog.gz)
    set(folder \$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/share/man/man1)
    file(MAKE_DIRECTORY \${folder})
    execute_process(COMMAND ${CMAKE_SOURCE_DIR}/scripts/manual-page ${CMAKE_BINARY_DIR}/corvella
                            \"${CPACK_PACKAGE_DESCRIPTION_SUMMARY}\"
                    COMMAND gzip -9nc OUTPUT_FILE \${folder}/corvella.1.gz COMMAND_ERROR_IS_FATAL ANY)
")
