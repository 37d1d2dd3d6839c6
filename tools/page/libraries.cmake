# The libraries of the web page, under the target names of the desktop build.
set(SYSTEM_HEADERS ${PAGE_TOOLS}/)
add_library(PkgConfig::LIBRARIES INTERFACE IMPORTED)
target_include_directories(PkgConfig::LIBRARIES SYSTEM INTERFACE ${PAGE_LIBRARIES}/include/SDL2 ${PAGE_LIBRARIES}/include/freetype2)
target_link_libraries(PkgConfig::LIBRARIES INTERFACE -lSDL2 -lfreetype -lvorbisfile -logg -lpugixml -lopenal
    ${PAGE_LIBRARIES}/lib/libc++-except.a ${PAGE_LIBRARIES}/lib/libc++abi-except.a) # replace the compiler's own C++ libraries, which are slower
add_library(fmt::fmt INTERFACE IMPORTED)
target_link_directories(fmt::fmt INTERFACE ${PAGE_LIBRARIES}/lib)
target_link_libraries(fmt::fmt INTERFACE -lfmt)
add_library(nlohmann_json::nlohmann_json INTERFACE IMPORTED)
add_library(nats INTERFACE IMPORTED) # only the headers, because the page uses the browser's WebSockets
