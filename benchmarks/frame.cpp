// A frame without a window: 1,000 active behaviours, 30 animated figures of 40 joints, 20 colliders. The goal is 0.5 ms.
#include <benchmark/benchmark.h>

#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"

namespace {
class Busy : public Behaviour {
public:
    int Count = 0;

protected:
    void Update() override { ++Count; }
};

std::shared_ptr<AnimationController> Controller() {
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
    Assets::AddMaker(typeid(Clip), "clips/benchmark", [clip](const std::string&) { return clip; });
    auto controller = std::make_shared<AnimationController>();
    AnimationState& state = controller->States.emplace_back();
    state.Name = controller->First = "Move";
    state.Clip = "benchmark";
    state.Loop = true;
    return controller;
}

void BuildScene() {
    for (int i = 0; i < 1000; ++i) SceneObject::Create("busy")->Add<Busy>();
    const auto controller = Controller();
    for (int i = 0; i < 30; ++i) {
        const auto figure = SceneObject::Create("figure");
        auto parent = figure;
        for (int k = 0; k < 40; ++k) {
            const auto joint = SceneObject::Create("Joint" + std::to_string(k), k % 5 == 0 ? figure : parent);
            joint->SetLocalPosition({0, 0.1f, 0});
            parent = joint;
        }
        figure->Add<Animator>()->SetController(controller);
    }
    for (int i = 0; i < 20; ++i) {
        const auto object = SceneObject::Create("collider");
        object->SetPosition({static_cast<float>(i), 0, 0});
        object->Add<BoxCollider>();
    }
    const auto ball = SceneObject::Create("ball");
    ball->Add<SphereCollider>()->Radius = 0.04f;
    ball->Add<Body>();
}

void Frame(benchmark::State& state) {
    static const bool isBuilt = (BuildScene(), true);
    benchmark::DoNotOptimize(isBuilt);
    for (auto _ : state) Application::StepFrame();
}
} // namespace
DESCRIBE(Busy)
BENCHMARK(Frame)->Unit(benchmark::kMillisecond);
BENCHMARK_MAIN();
