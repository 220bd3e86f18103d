# What the game needs besides its program, in build/content. Each step is a small program of its own, linked with only the
# functions that it calls. It runs again when that program or one of its input files differs, and never otherwise.
set(CONTENT ${CMAKE_SOURCE_DIR}/build/content)

file(GLOB_RECURSE sources CONFIGURE_DEPENDS sandbox/content/*.cpp sandbox/matches/*.cpp)
list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")  # names the objects instead of copying them
add_library(makers STATIC ${sources} src/api/ColorDef.cpp
    $<TARGET_OBJECTS:engine> $<TARGET_OBJECTS:common> $<TARGET_OBJECTS:matchcore>)
add_dependencies(makers generated)
# The quick build and the optimised one must get the same programs, or whoever changes between them has faces and bodies made anew
# each time. The quick build's -g would change a few bytes of their exception tables, so -g1 follows it here. Without SHELL, CMake
# would leave that out, since a -g1 comes earlier as well.
target_compile_options(makers PUBLIC "SHELL:-O2 -g1" -ffunction-sections -fdata-sections)
target_include_directories(makers PUBLIC .)
target_precompile_headers(makers REUSE_FROM engine)
target_link_libraries(makers cairo ${LIBRARIES})
target_link_options(makers PUBLIC -s -Wl,--gc-sections -Wl,--build-id=none)

# content_step(FUNCTION FOLDER [INPUT...]): a function of Content.h fills the folder. Inputs are files or patterns.
# The folders below parts/ are what the client downloads.
function(content_step function folder)
    add_executable(${function} sandbox/content/main.cpp)
    target_compile_definitions(${function} PRIVATE MAKE=${function})
    target_link_libraries(${function} makers)
    set(inputs)
    foreach(input ${ARGN})
        if(input MATCHES "\\*")
            file(GLOB input CONFIGURE_DEPENDS ${input})
        endif()
        list(APPEND inputs ${input})
    endforeach()
    set(stamp ${CONTENT}/${function}.sum)
    add_custom_command(OUTPUT ${stamp} DEPENDS ${function} ${inputs} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
        COMMAND make/content ${stamp} ${CONTENT}/${folder} $<TARGET_FILE:${function}> ${inputs} VERBATIM)
    set(STEPS ${STEPS} ${stamp} PARENT_SCOPE)
endfunction()

content_step(makeBodies parts/bodies)
content_step(makeEventScenes parts/scenes)
content_step(makeEffects parts/effects)
content_step(makeFaceModel parts/faces)
content_step(makeHeads parts/heads)
content_step(makeMatchLogic parts/logic)
content_step(makeMatchMotions parts/motions)
content_step(makeMatchSounds parts/match-sounds sandbox/content/scores/*.score)
content_step(makePictures parts/pictures sandbox/content/pictures.txt sandbox/master/*.rows)
content_step(makePortraits parts/portraits sandbox/content/portraits.txt sandbox/master/*.rows)
content_step(makeSounds parts/sounds sandbox/content/scores/*.score)
content_step(makeStadiums parts/stadiums)

content_step(makeList host ${STEPS})  # of all the parts above
content_step(makeAppIcon resources/Icon)
content_step(makeBenchmark resources/Benchmark)
content_step(makeCheckFiles resources/Debug/TextChecker sandbox/content/texts/*.tsv sandbox/content/skits/*.rows sandbox/server/translations.tsv)
content_step(makePhotoFace resources/RorizIrodi)
content_step(makeSystemSounds streaming sandbox/content/scores/*.score)
content_step(makeTexts resources/Text sandbox/content/texts/*.tsv)

# Locked, since the copy fails when the other build copies the same file at that moment.
set(pages_folder ${CMAKE_SOURCE_DIR}/sandbox/content/pages)
file(GLOB_RECURSE pages CONFIGURE_DEPENDS ${pages_folder}/*.*)
add_custom_command(OUTPUT ${CONTENT}/pages.made DEPENDS ${pages}
    COMMAND flock ${pages_folder} ${CMAKE_COMMAND} -E copy_directory ${pages_folder} ${CONTENT}/pages
    COMMAND ${CMAKE_COMMAND} -E touch ${CONTENT}/pages.made VERBATIM)
add_custom_target(contents DEPENDS ${STEPS} ${CONTENT}/pages.made)
