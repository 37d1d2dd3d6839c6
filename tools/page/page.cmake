# The game as a WebAssembly program with its glue script. tools/page/build makes a web page of them.
set_source_files_properties(src/platform/assets/Assets.cpp PROPERTIES COMPILE_DEFINITIONS CRICKET_ASSETS="/assets")
add_executable(cricket src/main.cpp)
set_target_properties(cricket PROPERTIES SUFFIX .js)
target_link_libraries(cricket PRIVATE game)
target_link_options(cricket PRIVATE -O1 -sMIN_WEBGL_VERSION=2 -sMAX_WEBGL_VERSION=2 -sALLOW_MEMORY_GROWTH=1 -sINITIAL_MEMORY=256MB
    -sSTACK_SIZE=2MB -sFORCE_FILESYSTEM=1 -sEXPORTED_RUNTIME_METHODS=ccall --emit-symbol-map)
file(GLOB BUILT_LIBRARIES ${PAGE_LIBRARIES}/lib/*.a)
set_property(TARGET cricket APPEND PROPERTY LINK_DEPENDS ${BUILT_LIBRARIES})
# Includes these scripts in the glue script, so that the program can call their functions.
foreach(PART phone saves)
  target_link_options(cricket PRIVATE "--pre-js=${CMAKE_SOURCE_DIR}/tools/page/${PART}.js")
  set_property(TARGET cricket APPEND PROPERTY LINK_DEPENDS ${CMAKE_SOURCE_DIR}/tools/page/${PART}.js)
endforeach()

# Matches between computer players in Node.js, for tests and benchmarks that compare WebAssembly with the desktop build.
file(GLOB MATCH_SOURCES CONFIGURE_DEPENDS benchmarks/computer/*.cpp)
list(FILTER MATCH_SOURCES EXCLUDE REGEX "/FrameProfiler\\.cpp$") # examines drawn frames, but nothing is drawn in Node.js
add_executable(matches EXCLUDE_FROM_ALL ${MATCH_SOURCES})
set_target_properties(matches PROPERTIES SUFFIX .js)
target_link_libraries(matches PRIVATE game)
target_link_options(matches PRIVATE -O1 -sENVIRONMENT=node -sNODERAWFS=1 -sALLOW_MEMORY_GROWTH=1 -sINITIAL_MEMORY=256MB -sSTACK_SIZE=2MB
    -sERROR_ON_UNDEFINED_SYMBOLS=0 --pre-js ${CMAKE_SOURCE_DIR}/tools/page/node.js)
