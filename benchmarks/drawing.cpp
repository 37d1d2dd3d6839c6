// Measures frames that are really drawn, at 1280 x 720. The limits in the names are meant for software rendering on 8 cores.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <ctime>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Engine.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"

namespace {
bool OpenScene(benchmark::State& state, const std::string& scene, int tier) {
    Options options;
    options.IsOffscreen = true;
    options.GraphicsTier = tier;
    Application::SetArguments(options);
    if (!Window::IsOpen() && !Window::Open()) {
        state.SkipWithError("there is no way to draw");
        return false;
    }
    const auto load = Scenes::Load(std::string(CRICKET_ASSETS) + "/../" + scene);
    ShouldRecordDrawCalls = true;
    for (int i = 0; i < 60 || !load.IsDone(); ++i) Application::StepFrame();
    if (DrawCallRecords.size() < 10) state.SkipWithError("there is nothing to see");
    ShouldRecordDrawCalls = false;
    return true;
}
void MeasureDrawing(benchmark::State& state, const std::string& scene, int tier) {
    if (!OpenScene(state, scene, tier)) return;
    for (auto _ : state) {
        Application::StepFrame();
        glFinish();
    }
    state.counters["frames/s"] = benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    Engine::DestroyAllScenes();
}
// Compares the cost of frames with and without flat shadows. Both kinds alternate, so that other programs on this machine slow
// them equally.
void MeasureFlatShadowCost(benchmark::State& state, int tier) {
    if (!OpenScene(state, "benchmarks/scenes/Stadium", tier)) return;
    const auto ground = RenderingSettings::FlatGroundHeight;
    if (!ground) state.SkipWithError("nothing throws a flat shadow");
    std::vector<double> ratios;
    for (auto _ : state) {
        std::array<double, 2> work{};
        for (const size_t turn : {0u, 1u, 1u, 0u}) {
            RenderingSettings::FlatGroundHeight = turn ? ground : std::nullopt;
            // Measures the processor time of all cores. Other programs that run at the same time do not increase it.
            const std::clock_t begun = std::clock();
            Application::StepFrame();
            glFinish();
            work[turn] += static_cast<double>(std::clock() - begun);
        }
        ratios.push_back(work[1] / work[0]);
    }
    std::ranges::nth_element(ratios, ratios.begin() + std::ssize(ratios) / 2);
    state.counters["times"] = ratios[ratios.size() / 2];
    Engine::DestroyAllScenes();
}
// Measures a page that nobody touches. The engine draws such a page once and then skips drawing.
void MeasureUnchangedPage(benchmark::State& state) {
    Application::SetArguments({}); // without IsOffscreen the engine skips unchanged frames
    if (!Window::IsOpen() && !Window::Open()) return state.SkipWithError("there is no way to draw");
    const auto load = Scenes::Load("ControlSheet");
    for (int i = 0; i < 120 || !load.IsDone(); ++i) Application::StepFrame();
    for (auto _ : state) {
        Application::StepFrame();
        glFinish();
    }
    Engine::DestroyAllScenes();
}
} // namespace
BENCHMARK(MeasureUnchangedPage)
    ->Name("A page that stands still (at most 1 ms)")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(300);
BENCHMARK_CAPTURE(MeasureDrawing, , "tests/scenes/OneBall", 2)
    ->Name("The one-ball example (at most 33 ms)")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(600); // 600 frames last ten seconds, so that the whole delivery is measured
BENCHMARK_CAPTURE(MeasureDrawing, , "benchmarks/scenes/Stadium", 0)
    ->Name("A stadium with 15 people at the lowest tier (at most 50 ms)")
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(120);
// Each quality level must cost clearly less than the one above it, except for 2 and 3, which differ only in their shadows.
#define LEVEL(level)                                                                                                             \
    BENCHMARK_CAPTURE(MeasureDrawing, level, "benchmarks/scenes/Stadium", level)                                                 \
        ->Name("The same at level " #level)                                                                                      \
        ->Unit(benchmark::kMillisecond)                                                                                          \
        ->UseRealTime()                                                                                                          \
        ->Iterations(60)
LEVEL(1);
LEVEL(3);
LEVEL(4);
LEVEL(5);
#define FLAT_SHADOW_BENCHMARK(level)                                                                                             \
    BENCHMARK_CAPTURE(MeasureFlatShadowCost, level, level)                                                                       \
        ->Name("Flat shadows at level " #level " (at most 1.1 times a frame without)")                                           \
        ->Unit(benchmark::kMillisecond)                                                                                          \
        ->UseRealTime()                                                                                                          \
        ->Iterations(60)
FLAT_SHADOW_BENCHMARK(1);
FLAT_SHADOW_BENCHMARK(3);
