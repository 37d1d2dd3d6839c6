# Compiles to WebAssembly, with the compiler and the libraries that tools/page/libraries installs.
if(DEFINED ENV{XDG_CACHE_HOME})
  set(PAGE_TOOLS $ENV{XDG_CACHE_HOME}/cricket/page)
else()
  set(PAGE_TOOLS $ENV{HOME}/.cache/cricket/page)
endif()
set(PAGE_COMPILER ${PAGE_TOOLS}/root/usr/share/emscripten)
set(PAGE_LIBRARIES ${PAGE_TOOLS}/prefix)

set(CMAKE_SYSTEM_NAME Generic)
set(CMAKE_SYSTEM_PROCESSOR wasm32)
set(CMAKE_TRY_COMPILE_TARGET_TYPE STATIC_LIBRARY)
set(CMAKE_AR ${PAGE_TOOLS}/llvm/llvm-ar)
set(CMAKE_RANLIB ${PAGE_TOOLS}/llvm/llvm-ranlib)
# The options that em++ would pass to Clang. Calling Clang directly is faster, and ccache supports it.
string(CONCAT CMAKE_CXX_FLAGS_INIT "--target=wasm32-unknown-emscripten --sysroot=${PAGE_COMPILER}/cache/sysroot -isystem ${PAGE_LIBRARIES}/include -fwasm-exceptions"
    " -mllvm -wasm-enable-sjlj -mllvm -combiner-global-alias-analysis=false -mllvm -disable-lsr")
set(CMAKE_CXX_LINK_EXECUTABLE
    "env EM_CONFIG=${PAGE_TOOLS}/config.py ${PAGE_COMPILER}/em++ -fwasm-exceptions -sSUPPORT_LONGJMP=wasm <LINK_FLAGS> <OBJECTS> -o <TARGET> <LINK_LIBRARIES>")
