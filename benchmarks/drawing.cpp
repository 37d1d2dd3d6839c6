// Frames a second that are really drawn, at 1280 x 720: the one-ball example, and a ground with its spectators at each tier.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <sys/resource.h>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Engine.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"

namespace {
double ProcessorSeconds() { // of all threads
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    const auto seconds = [](timeval time) { return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6; };
    return seconds(used.ru_utime) + seconds(used.ru_stime);
}

void Draw(benchmark::State& state, const char* scene, int tier) {
    Options options;
    options.IsOffscreen = true;
    options.Tier = tier;
    Application::Ask(options);
    if (!Window::IsOpen() && !Window::Open()) return state.SkipWithError("there is no way to draw");
    const auto load = Scenes::Load(std::string(CRICKET_ASSETS) + "/../tests/scenes/" + scene);
    for (int i = 0; i < 60 || !load.IsDone(); ++i) Application::StepFrame();
    RecordsDrawing = true;
    Application::StepFrame();
    RecordsDrawing = false;
    int triangles = 0;
    for (const Drawn& drawn : LastDrawn) triangles += drawn.Triangles;
    const double before = ProcessorSeconds();
    for (auto _ : state) {
        Application::StepFrame();
        glFinish(); // until it is really drawn
    }
    const auto frames = static_cast<double>(state.iterations());
    state.counters["frames/s"] = benchmark::Counter(frames, benchmark::Counter::kIsRate);
    state.counters["processor ms"] = (ProcessorSeconds() - before) / frames * 1000;
    state.counters["triangles"] = triangles;
    Engine::Clear();
}
} // namespace
BENCHMARK_CAPTURE(Draw, one ball, "OneBall", 2)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(240);
#define STADIUM(Tier)                                                                                                            \
    BENCHMARK_CAPTURE(Draw, stadium at tier Tier, "Stadium", Tier)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(60); \
    BENCHMARK_CAPTURE(Draw, night at tier Tier, "StadiumNight", Tier)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(60)
STADIUM(0);
STADIUM(2);
STADIUM(5);
