// Frames a second of a small ground with its spectators and people, for each quality level.
#include <benchmark/benchmark.h>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Engine.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"

static void Drawing(benchmark::State& state) {
    Options options;
    options.IsOffscreen = true;
    Application::Ask(options);
    if (!Window::IsOpen() && !Window::Open()) return state.SkipWithError("there is no way to draw");
    Scenery::SetQuality(static_cast<int>(state.range(0)));
    const auto load = Scenes::Load(std::string(CRICKET_ASSETS) + "/../tests/scenes/Ground");
    while (!load.IsDone()) Application::StepFrame();
    Application::StepFrame();
    for (auto _ : state) {
        Application::StepFrame();
        Window::Picture(); // waits until it is drawn
    }
    state.counters["frames/s"] = benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    Engine::Clear();
}
BENCHMARK(Drawing)->DenseRange(0, 5)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);
