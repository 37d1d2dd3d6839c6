#include "platform/application/PrefaultHeap.h"

#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <thread>

#include "platform/core/Engine.h"

namespace {
constexpr size_t HeapPadding = 64 << 20, PrefaultChunkSize = 256 << 10;

uintptr_t EndOfHeap() { return reinterpret_cast<uintptr_t>(sbrk(0)); }

void PrefaultRange(uintptr_t from, uintptr_t until) {
    const uintptr_t page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
    std::thread([=] {
        // Small chunks, because other threads that need new memory have to wait during each call of `madvise`.
        for (uintptr_t at = (from + page - 1) / page * page; at < until; at += PrefaultChunkSize)
            madvise(reinterpret_cast<void*>(at), std::min(PrefaultChunkSize, until - at), MADV_POPULATE_WRITE);
    }).detach();
}
} // namespace

void PrefaultHeap() {
    // images and meshes of up to 32 MB come from the heap, too, because they are often allocated and freed
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_TOP_PAD, HeapPadding);
    static uintptr_t known = EndOfHeap();
    static const bool isWatched = OnFramePhase(FramePhase::FrameEnd, 0, [](float) {
        const uintptr_t end = EndOfHeap();
        if (end > known) PrefaultRange(known, end);
        known = end;
    });
    (void)isWatched;
}
#else
void PrefaultHeap() {}
#endif
