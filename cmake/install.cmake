# `cmake --install build --prefix DIR` makes a folder that runs without the checkout.

set(DATA_FOLDER share/plumtarrow)
set(NOTICES_FOLDER share/doc/plumtarrow)

install(TARGETS plumtarrow RUNTIME DESTINATION bin)
install(DIRECTORY ${BAKED_FOLDER} DESTINATION ${DATA_FOLDER})
# Of pictures, sounds and texts the game reads only the baked form.
install(DIRECTORY assets DESTINATION ${DATA_FOLDER} REGEX "/assets/(art|audio|data/texts)$" EXCLUDE)

install(FILES packaging/plumtarrow.desktop DESTINATION share/applications)
install(FILES ${BAKED_FOLDER}/icon.png DESTINATION share/icons/hicolor/256x256/apps RENAME plumtarrow.png)

# Each package's own copyright file is its notice: the fonts, the soundfont of the music, and the libraries.
get_property(font_packages GLOBAL PROPERTY FONT_PACKAGES)
set(NOTICE_PACKAGES
    ${font_packages} timgm6mb-soundfont
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libvorbis-dev libcli11-dev libfmt-dev
    libglm-dev libhowardhinnant-date-dev libpugixml-dev libssl-dev nlohmann-json3-dev)

install(FILES packaging/NOTICES.md DESTINATION ${NOTICES_FOLDER})
foreach(package ${NOTICE_PACKAGES})
    file(REAL_PATH /usr/share/doc/${package}/copyright notice)
    install(FILES ${notice} DESTINATION ${NOTICES_FOLDER}/notices RENAME ${package}.txt)
endforeach()

# Those files refer to these for the full text of common licences.
foreach(licence Apache-2.0 GPL-2 GPL-3)
    install(FILES /usr/share/common-licenses/${licence} DESTINATION ${NOTICES_FOLDER}/notices)
endforeach()
