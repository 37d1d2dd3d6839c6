// Measures a frame without drawing: 1,000 active behaviours, 30 animated character models of 40 joints each, 20 colliders.
#include <benchmark/benchmark.h>

#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

namespace {
class CountingBehaviour : public Behaviour {
public:
    int Count = 0;

protected:
    void Update() override { ++Count; }
};

class MovingBall : public Behaviour { // moves a ball from one end of the pitch to the other, again and again
protected:
    void FixedUpdate() override {
        const float way = std::fmod(static_cast<float>(Time::Now()), 0.5f);
        Object().SetPosition({0, 1, way * 40 - 10});
    }
};

std::shared_ptr<AnimationController> CreateController() {
    auto clip = std::make_shared<Clip>();
    clip->Frames = 60;
    for (const float frame : {0.0f, 20.0f, 40.0f, 60.0f}) {
        Pose& pose = clip->Poses.emplace_back();
        pose.Frame = frame;
        for (int i = 0; i < 40; ++i) {
            Joint& joint = pose.Joints.emplace_back();
            joint.Name = "Joint" + std::to_string(i);
            joint.Turn = Vec3(frame, static_cast<float>(i), 0);
        }
    }
    clip->AfterLoad();
    Assets::AddGenerator(typeid(Clip), "clips/benchmark", [clip](const std::string&) { return clip; });
    auto controller = std::make_shared<AnimationController>();
    AnimationState& state = controller->States.emplace_back();
    state.Name = controller->First = "Move";
    state.Clip = "benchmark";
    state.Loop = true;
    return controller;
}

void BuildBenchmarkScene() {
    for (int i = 0; i < 1000; ++i) SceneObject::Create("busy")->Add<CountingBehaviour>();
    const auto controller = CreateController();
    for (int i = 0; i < 30; ++i) {
        const auto figure = SceneObject::Create("figure");
        auto parent = figure;
        for (int k = 0; k < 40; ++k) {
            const auto joint = SceneObject::Create("Joint" + std::to_string(k), k % 5 == 0 ? figure : parent);
            joint->SetLocalPosition({0, 0.1f, 0});
            parent = joint;
        }
        figure->Add<Animator>()->SetController(controller);
        if (i < 20) parent->Add<BoxCollider>(); // in a match, too, only some joints have colliders
    }
    const auto ball = SceneObject::Create("ball");
    ball->Add<SphereCollider>()->Radius = 0.04f;
    ball->Add<Body>();
    ball->Add<MovingBall>();
}

void Frame(benchmark::State& state) {
    static const bool isBuilt = (BuildBenchmarkScene(), true);
    benchmark::DoNotOptimize(isBuilt);
    const auto joint = FindByName("Joint39");
    const Quat turn = joint->LocalRotation();
    for (auto _ : state) Application::StepFrame();
    if (state.iterations() > 1 && state.iterations() % 60 != 0 && IsSameRotation(turn, joint->LocalRotation()))
        state.SkipWithError("the figures stand still");
}
} // namespace
DESCRIBE(CountingBehaviour)
DESCRIBE(MovingBall)
BENCHMARK(Frame)->Name("A frame without a window (at most 0.5 ms)")->Unit(benchmark::kMillisecond);
BENCHMARK_MAIN();
