/*
 * Samples the call stack of one thread with a timer signal and reports the frames that cost the
 * most processor time, with the functions that dominate them. Callbacks reset the counters at the
 * input phase, time the drawing separately, and at the end of the frame copy the samples if the
 * frame was slow. The signal handler shares only a fixed array and two flags with this code,
 * because it can interrupt the thread at any point, even within an allocation. The report first
 * stops the sampling and then sorts the same list of frames twice, by simulation and by drawing.
 */
#include "FrameProfiler.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <epoxy/gl.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <link.h>
#include <malloc.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <ctime>
#include <ranges>
#include <sstream>

#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"

namespace {
constexpr int MaxStackDepth = 96, MinCallSharePercent = 12;
struct StackSample { // the call stack of the thread at one moment, innermost call first
    int Depth;
    bool WasTakenWhileDrawing;
    std::array<void*, MaxStackDepth> Stack;
};
struct Frame {
    // `SimulationProcessorSeconds` and `DrawingProcessorSeconds` are processor time of this thread.
    double SimulationProcessorSeconds, DrawingProcessorSeconds, GameTime;
    std::string Phase;
    std::vector<StackSample> StackSamples;
};
// Has a fixed size because the signal handler must not allocate memory. At one sample per
// millisecond, 1024 entries last for about a second of one frame.
std::array<StackSample, 1 << 10> StackSamplesOfFrame;
// `volatile sig_atomic_t` is the type that a signal handler may share with the code it interrupts.
volatile std::sig_atomic_t StackSampleCountOfFrame = 0, IsDrawing = 0;
int FrameCount = 0;
std::vector<Frame> SlowFrames;
double FrameStartProcessorTime = 0, DrawingStartProcessorTime = 0, DrawingTime = 0, TotalLoadingProcessorTime = 0,
       TotalLoadingTime = 0;

double ReadClock(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Runs as the signal handler. Samples beyond the size of the array are dropped. The count is
// raised last, so it covers only samples that are completely written.
void Take(int) {
    if (StackSampleCountOfFrame >= static_cast<int>(StackSamplesOfFrame.size())) return;
    StackSample& sample = StackSamplesOfFrame[static_cast<size_t>(StackSampleCountOfFrame)];
    sample.WasTakenWhileDrawing = IsDrawing;
    sample.Depth = backtrace(sample.Stack.data(), MaxStackDepth);
    StackSampleCountOfFrame = StackSampleCountOfFrame + 1;
}

constexpr const char* LoadingPhase = "loading";
// Gives the loading name as long as there is no state machine or it has no current state.
std::string CurrentMatchPhaseName() {
    const auto phases = CInGameFSM::InGameFSM();
    const auto phase = phases ? phases->m_currentInGameState : Ref<CInGameState>();
    return phase ? NameOf(phase->m_stateEvent) : LoadingPhase;
}

// This clock stands still while the thread sleeps or waits, so it measures work and not elapsed
// time.
double ThreadProcessorTime() { return ReadClock(CLOCK_THREAD_CPUTIME_ID); }
void StartFrameTimer() {
    ++FrameCount;
    StackSampleCountOfFrame = 0;
    DrawingTime = 0;
    FrameStartProcessorTime = ThreadProcessorTime();
}
void StartDrawingProcessorTimer() {
    IsDrawing = 1;
    DrawingStartProcessorTime = ThreadProcessorTime();
}
void StopDrawingProcessorTimer() {
    // Waits for the graphics commands, so that the work the driver does for them in this thread
    // counts as drawing. `IsDrawing` is cleared only afterwards, which assigns the samples taken
    // during the wait to drawing too.
    glFinish();
    DrawingTime += ThreadProcessorTime() - DrawingStartProcessorTime;
    IsDrawing = 0;
}
void RecordFrameIfSlow() {
    const double worked = ThreadProcessorTime() - FrameStartProcessorTime;
    std::string phase = CurrentMatchPhaseName();
    if (phase == LoadingPhase) {
        TotalLoadingProcessorTime += worked;
        // A loading frame lasts at least a sixtieth of a second here: 5 ms of work count as 16.7
        // ms, 40 ms as 40 ms.
        TotalLoadingTime += std::max(worked, 1.0 / 60);
    }
    // Comes after the loading totals, which include fast frames. The report looks for parts above
    // 16 ms, and no part exceeds the work of the whole frame, so nothing it counts is lost here.
    if (worked < 0.008) return;
    // Copies only the samples in use, because the next frame overwrites the array.
    SlowFrames.push_back({worked - DrawingTime,
                          DrawingTime,
                          Time::Now(),
                          std::move(phase),
                          {StackSamplesOfFrame.begin(), StackSamplesOfFrame.begin() + StackSampleCountOfFrame}});
}

// Names of this program's functions, by their address in memory.
std::map<uintptr_t, std::string> ReadFunctionNames() {
    std::map<uintptr_t, std::string> names;
    uintptr_t base = 0;
    // Returning 1 ends the iteration after its first object, which is the main program on Linux.
    // Its load address is needed because the symbol table of a position-independent program holds
    // addresses relative to it.
    dl_iterate_phdr([](dl_phdr_info* info, size_t, void* base) { return *static_cast<uintptr_t*>(base) = info->dlpi_addr, 1; },
                    &base);
    // Uses the number of this process, because `/proc/self` would mean the process that opens the
    // file, which is `nm`.
    FILE* const pipe = popen(fmt::format("nm -C --defined-only /proc/{}/exe 2>/dev/null", getpid()).c_str(), "r");
    char line[4096];
    while (pipe && std::fgets(line, sizeof line, pipe)) {
        char kind = 0;
        int from = 0;
        unsigned long address = 0;
        // `%n` does not add to the result of `sscanf`, so two values make a complete line. The
        // letters select functions in the code section and weak symbols.
        if (std::sscanf(line, "%lx %c %n", &address, &kind, &from) < 2 || !std::strchr("tTwW", kind)) continue;
        std::string name(line + from);
        name.erase(name.find_last_not_of('\n') + 1);
        // Cuts off the parameters, which also merges overloads. A name such as `(anonymous
        // namespace)::Take(int)` begins with a bracket, so the search starts behind it and leaves
        // `(anonymous namespace)::Take`.
        name = name.substr(0, name.starts_with('(') ? name.find('(', 1) : name.find('('));
        if (name.starts_with("nlohmann")) name = "nlohmann"; // names of JSON templates are too long to print
        names[base + address] = name;
    }
    if (pipe) pclose(pipe);
    return names;
}

// Name of the library that contains this address, for drivers and libraries without function names.
std::string LibraryNameAt(void* call) {
    Dl_info info{};
    if (!dladdr(call, &info) || !info.dli_fname) return "compiled shaders";
    const std::string file = info.dli_fname;
    const std::string name = file.substr(file.rfind('/') + 1);
    // The empty name makes the caller skip the standard libraries. Other names end at the first
    // dot: `libGLX.so.0` becomes `libGLX`.
    return name.starts_with("libc.") || name.starts_with("libstdc++") ? "" : name.substr(0, name.find('.'));
}

// Prints what a frame spent its time on: the functions that most of its samples have in common, then the largest parts below
// them.
void PrintCommonCalls(const Frame& frame, bool isDrawing, const std::map<uintptr_t, std::string>& functions) {
    std::map<std::string, int> shares;
    std::map<std::string, int> depths;
    int count = 0;
    for (const StackSample& sample : frame.StackSamples) {
        if (sample.WasTakenWhileDrawing != isDrawing) continue;
        ++count;
        std::set<std::string> seen;
        for (int depth = 0; depth < sample.Depth; ++depth) {
            void* const call = sample.Stack[static_cast<size_t>(depth)];
            // Finds the first function that starts after the address, so the one before it
            // contains the call. With functions at 100 and 200, address 150 belongs to the one at
            // 100. Addresses outside the range of the table are looked up among the libraries.
            auto function = functions.upper_bound(reinterpret_cast<uintptr_t>(call));
            const bool isOwn = function != functions.begin() && function != functions.end();
            const std::string name = isOwn ? std::prev(function)->second : LibraryNameAt(call);
            // `seen` counts a recursive function once per sample, which keeps its share at 100
            // percent or less. The handler itself is left out because it is on each stack.
            if (name.empty() || name.ends_with("::Take") || name.starts_with("std::") ||
                name.find("_M_invoke") != std::string::npos || !seen.insert(name).second)
                continue;
            ++shares[name];
            // Counts from the outermost call, so that a caller gets a smaller number than the
            // functions it calls.
            depths[name] = std::max(depths[name], sample.Depth - depth);
        }
    }
    std::vector<std::pair<int, std::string>> path;
    // With 50 samples, a function must appear in at least 6 to reach 12 percent.
    for (const auto& [name, share] : shares)
        if (share * 100 >= count * MinCallSharePercent && count > 0) path.emplace_back(depths[name], name);
    std::ranges::sort(path);
    std::string text;
    int last = 0;
    for (const auto& [depth, name] : path) {
        const int share = shares[name] * 100 / count;
        if (depth <= 6 && share > 90) continue; // leaves out main() and the frame loop, which are in every sample
        text += fmt::format("{}{}", text.empty() ? "" : " > ", name);
        // A share is printed only where it changes, so a name without a number has the share of
        // the name before it.
        if (share != last) text += fmt::format(" {}%", share);
        last = share;
    }
    fmt::print("      {}\n", text);
}

// `work` selects both the time to sort by and the kind of samples to print.
void PrintSlowestFrames(const char* what, double Frame::* work, const std::map<uintptr_t, std::string>& functions) {
    constexpr double aim = 0.016;
    const auto isPlay = [](const Frame& frame) { return frame.Phase != LoadingPhase; };
    std::ranges::sort(SlowFrames, std::greater(), work);
    fmt::print("{}: {} of {} frames after loading work for more than {:.0f} ms. The longest:\n", what,
               std::ranges::count_if(SlowFrames, [&](const Frame& frame) { return isPlay(frame) && frame.*work > aim; }),
               FrameCount, aim * 1000);
    for (const Frame& frame : SlowFrames | std::views::filter(isPlay) | std::views::take(12)) {
        fmt::print("{:5.1f} ms at {:.1f} s in {}\n", frame.*work * 1000, frame.GameTime, frame.Phase);
        PrintCommonCalls(frame, work == &Frame::DrawingProcessorSeconds, functions);
    }
}
} // namespace

// Must be called on the thread that is to be measured, because the timer sends its signal to the
// calling thread.
void FrameProfiler::Start() {
    void* first[1];
    backtrace(first, 1); // the first backtrace() loads a library, which is not allowed in a signal handler
    struct sigaction action{};
    action.sa_handler = Take;
    // Lets interrupted system calls that support it continue instead of failing with `EINTR`.
    action.sa_flags = SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGPROF;
    event._sigev_un._tid = gettid();
    timer_t timer{};
    timer_create(CLOCK_MONOTONIC, &event, &timer);
    // The first pair is the interval and the second the delay before the first signal: both are
    // one millisecond.
    const itimerspec every{{0, 1'000'000}, {0, 1'000'000}};
    timer_settime(timer, 0, &every, nullptr);
    OnFramePhase(FramePhase::Input, -1000, [](float) { StartFrameTimer(); });
    OnFramePhase(FramePhase::Draw, -1000, [](float) { StartDrawingProcessorTimer(); });
    OnFramePhase(FramePhase::Draw, 1000, [](float) { StopDrawingProcessorTimer(); });
    OnFramePhase(FramePhase::FrameEnd, 1000, [](float) { RecordFrameIfSlow(); });
}

void FrameProfiler::PrintReport() {
    // The timer keeps running, but its signals no longer have any effect, so the stored samples
    // stay unchanged.
    signal(SIGPROF, SIG_IGN);
    const auto functions = ReadFunctionNames();
    rusage use{};
    getrusage(RUSAGE_SELF, &use);
    const auto heap = mallinfo2();
    // The heap sizes are in bytes, while Linux gives `ru_maxrss` in kilobytes, hence the different
    // conversions.
    fmt::print("memory: {} MB in use at its end, {} MB taken from the system at most\n", (heap.uordblks + heap.hblkhd) >> 20,
               use.ru_maxrss / 1024);
    fmt::print("loading: {:.0f} ms of work in {:.0f} ms\n", TotalLoadingProcessorTime * 1000, TotalLoadingTime * 1000);
    PrintSlowestFrames("simulation", &Frame::SimulationProcessorSeconds, functions);
    PrintSlowestFrames("drawing", &Frame::DrawingProcessorSeconds, functions);
}
