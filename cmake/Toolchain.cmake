# How every file is compiled and linked, whatever the preset.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")  # thin archives: nothing is copied

add_compile_options(
    -Wall -Wextra -Werror -Wno-missing-field-initializers
    -ffp-contract=off  # the same seed gives the same run on every processor
    -fno-math-errno
    -ffile-prefix-map=${PROJECT_SOURCE_DIR}/=  # traces in the log name files from the root, wherever the checkout lies
)
add_link_options(-fuse-ld=lld-16 -Wl,--as-needed)
include_directories(${PROJECT_SOURCE_DIR})

# Paths are hashed relative to the checkout, so that a second checkout builds from the first one's cache.
find_program(CCACHE ccache)
if(CCACHE)
    cmake_path(GET PROJECT_SOURCE_DIR PARENT_PATH checkoutParent)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${checkoutParent} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 ${CCACHE})
endif()

# Every program finds what ships with the game in the folder "assets" beside it.
file(MAKE_DIRECTORY ${CMAKE_RUNTIME_OUTPUT_DIRECTORY})
file(CREATE_LINK ${PROJECT_SOURCE_DIR}/assets ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/assets SYMBOLIC)

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
