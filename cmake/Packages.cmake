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

# Reading headers takes most of a file's time, so sources are compiled in even batches of at most this many. A batch
# names its sources from the root: with CMake's own UNITY_BUILD, a second checkout would find nothing in ccache.
# A folder with slow sources sets a smaller size ahead of its packages.
set(BATCH_SIZE 12)

function(in_batches result)
    set(sources ${ARGN})
    list(LENGTH sources count)
    if(NOT MIREL_BATCHES OR count LESS 2)
        set(${result} ${sources} PARENT_SCOPE)
        return()
    endif()

    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    list(TRANSFORM sources REPLACE "^(.+)$" "#include \"${folder}/\\1\"")
    math(EXPR batchCount "(${count} + ${BATCH_SIZE} - 1) / ${BATCH_SIZE}")
    set(batches)
    foreach(number RANGE 1 ${batchCount})
        math(EXPR first "(${number} - 1) * ${count} / ${batchCount}")
        math(EXPR length "${number} * ${count} / ${batchCount} - ${first}")
        list(SUBLIST sources ${first} ${length} lines)
        list(JOIN lines "\n" text)
        set(batch ${CMAKE_CURRENT_BINARY_DIR}/Batch${number}.cpp)
        file(CONFIGURE OUTPUT ${batch} CONTENT "${text}\n")  # left untouched when it is the same
        list(APPEND batches ${batch})
    endforeach()
    set(${result} ${batches} PARENT_SCOPE)
endfunction()

# package(USES <packages below> WRAPS <pkg-config names> SOURCES <files> ALONE <files>): this folder as one static
# library, or as headers only if it names no file. USES names every package whose headers it includes, from the ground
# up. SOURCES are compiled in batches, so their file-local names must differ. ALONE is for a file with options of its
# own, or one so slow that it should not hold up others.
function(package)
    cmake_parse_arguments(PARSE_ARGV 0 arg "" "" "USES;WRAPS;SOURCES;ALONE")
    folder_target(target)
    if(NOT arg_SOURCES AND NOT arg_ALONE)
        add_library(${target} INTERFACE)
        target_link_libraries(${target} INTERFACE ${arg_USES})
        return()
    endif()

    in_batches(batches ${arg_SOURCES})
    add_library(${target} STATIC ${batches} ${arg_ALONE})
    target_link_libraries(${target} PUBLIC ${arg_USES})
    wrap_libraries(${target} ${arg_WRAPS})
endfunction()

# package_tests(USES <packages> WRAPS <pkg-config names> SOURCES <files> ROWS_FROM <folder>): this folder as one test
# program, compiled in batches too. USES names the package under test and whatever that does not bring along. ROWS_FROM
# is the folder of assets whose files are the rows of a test.
function(package_tests)
    cmake_parse_arguments(PARSE_ARGV 0 arg "" "ROWS_FROM" "USES;WRAPS;SOURCES")
    folder_target(target)
    in_batches(batches ${arg_SOURCES})
    add_executable(${target} ${batches})
    target_compile_options(${target} PRIVATE -O0)  # test code builds three times faster, and hardly runs slower
    target_link_libraries(${target} PRIVATE ${arg_USES} GTest::gmock_main)
    wrap_libraries(${target} ${arg_WRAPS})

    # Tests are listed when their program is linked, so that CTest starts at once; their names begin with the folder.
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR}/tests ${CMAKE_CURRENT_SOURCE_DIR})
    gtest_discover_tests(${target} TEST_PREFIX ${folder}/ DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES PROPERTIES TIMEOUT 600)
    if(arg_ROWS_FROM)
        # Then they are listed anew: a folder changes when a file has come or gone.
        set_property(TARGET ${target} PROPERTY LINK_DEPENDS ${PROJECT_SOURCE_DIR}/${arg_ROWS_FROM})
    endif()
endfunction()
