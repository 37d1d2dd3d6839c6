// The engine's own view of its objects. Game code does not include it.
#pragma once

struct Engine {
    // Scenes, templates and copies are put together first and wake as a whole.
    static std::unique_ptr<SceneObject> Build(std::string name);
    static SceneObject& Attach(SceneObject& parent, std::unique_ptr<SceneObject> child);
    static Behaviour& Attach(SceneObject& object, std::unique_ptr<Behaviour> component);
    static void Prepare(SceneObject& object, bool active); // before it wakes
    static void Prepare(Behaviour& component, bool enabled, int order);
    static int OrderOf(const Behaviour& component) { return component.Order; }
    static std::vector<SceneObject*> AllRoots(); // of all scenes
    static std::vector<std::unique_ptr<SceneObject>>& Below(SceneObject& object) { return object.Below; }
    static void MarkTemplate(SceneObject& root); // it never wakes, searches pass it by
    // Every Awake of all roots, by order number and then in hierarchy order; then what is active is enabled.
    static void Enter(std::vector<std::unique_ptr<SceneObject>> roots, SceneObject* parent, int scene);

    static void StepFrame(float seconds); // one whole frame
    static void SetPaused(bool paused);   // the application's life cycle
    static void SetFocus(bool focused);
    static void Clear(); // destroys all scenes: the end of the program, or of a test
};

// Reads files of objects and copies objects: SceneFiles.cpp.
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original); // named "... (Clone)", references lead into the copy
std::vector<std::unique_ptr<SceneObject>> ReadScene(const std::string& folder); // a root for each file, in the order of names

// Modules of the engine take their turn in a frame without core knowing them.
enum class Turn { Input, Services, FixedStep, Animators, Draw, FrameEnd };
bool OnTurn(Turn turn, int order, std::function<void(float seconds)> call);
