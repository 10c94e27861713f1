# The words in which the build files of the folders are written. A target bears the path of its folder:
# engine/base is engine_base, and its tests in tests/engine/base are tests_engine_base.

function(folder_target result)
    file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    string(REPLACE "/" "_" name ${path})
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# Links system libraries by their pkg-config names. Their headers stay inside the target.
function(wrap_libraries target)
    foreach(library IN LISTS ARGN)
        if(NOT TARGET PkgConfig::${library})
            pkg_check_modules(${library} REQUIRED QUIET IMPORTED_TARGET GLOBAL ${library})
        endif()
        target_link_libraries(${target} PRIVATE PkgConfig::${library})
    endforeach()
endfunction()

# package(USES <packages below> WRAPS <pkg-config names> SOURCES <files>): this folder as one static library. USES
# names every package whose headers it includes, floor by floor.
function(package)
    cmake_parse_arguments(PARSE_ARGV 0 arg "" "" "USES;WRAPS;SOURCES")
    folder_target(target)
    add_library(${target} STATIC ${arg_SOURCES})
    target_link_libraries(${target} PUBLIC ${arg_USES})
    wrap_libraries(${target} ${arg_WRAPS})
endfunction()

# package_tests(USES <packages> WRAPS <pkg-config names> SOURCES <files>): this folder as one test program. USES
# names the package under test and whatever that does not bring along.
function(package_tests)
    cmake_parse_arguments(PARSE_ARGV 0 arg "" "" "USES;WRAPS;SOURCES")
    folder_target(target)
    add_executable(${target} ${arg_SOURCES})
    target_compile_options(${target} PRIVATE -O0)  # test code builds three times faster, and hardly runs slower
    target_link_libraries(${target} PRIVATE ${arg_USES} GTest::gmock_main)
    wrap_libraries(${target} ${arg_WRAPS})

    # Tests are listed when their program is linked, so that CTest starts at once; their names begin with the folder.
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR}/tests ${CMAKE_CURRENT_SOURCE_DIR})
    gtest_discover_tests(${target} TEST_PREFIX ${folder}/ DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES PROPERTIES TIMEOUT 600)
endfunction()
