// The engine's internal interface to its objects. Game code does not include it.
#pragma once

struct Engine {
    // Scenes, templates and copies are built first, and then all their components wake together.
    static std::unique_ptr<SceneObject> Build(std::string name);
    static SceneObject& Attach(SceneObject& parent, std::unique_ptr<SceneObject> child);
    static Behaviour& Attach(SceneObject& object, std::unique_ptr<Behaviour> component);
    static void Prepare(SceneObject& object, bool active); // before it wakes
    static void Prepare(Behaviour& component, bool enabled, int order);
    static int OrderOf(const Behaviour& component) { return component.Order; }
    static std::vector<SceneObject*> AllRoots(); // of all scenes
    static std::vector<std::unique_ptr<SceneObject>>& Below(SceneObject& object) { return object.Below; }
    static std::shared_ptr<SceneObject>
    KeepTemplate(std::unique_ptr<SceneObject> root); // keeps it until the program ends; its components never wake
    // Every Awake of all roots, by order number and then in hierarchy order; then what is active is enabled.
    static void Enter(std::vector<std::unique_ptr<SceneObject>> roots, SceneObject* parent, int scene);

    // Scenes by number. Objects that survive scene changes are in scene KeptScene.
    static constexpr int KeptScene = 0;
    static int CurrentScene(); // the one that was loaded alone last
    static int AddScene(std::string name, int index);
    static int SceneNamed(std::string_view name); // -1: not loaded
    static void RemoveScene(int scene);
    static void RemoveScenesBut(int scene); // and the kept one
    static std::vector<SceneObject*> RootsOf(int scene);
    static void MoveRoot(SceneObject& root, int scene);

    // What objects and components ask for themselves.
    static void
    Refresh(Behaviour& component); // after Enabled or the object's activity has changed: calls OnEnable or OnDisable if needed
    static void Wake(Behaviour& component);
    static void PropagateActive(SceneObject& object);
    static void Reparent(SceneObject& object, SceneObject* parent);
    static std::vector<std::unique_ptr<SceneObject>>& SiblingsOf(const SceneObject& object);
    enum class Contact { Enters, Leaves, Hits };
    static void Touch(Behaviour& component, Collider& other, Contact contact);
    static void Pose(Behaviour& component, Animator& animator);

    static void StepFrame(float seconds, bool isSeen = true); // one whole frame; without drawing if isSeen is false
    static void Draw();                                       // draws the same frame again: this phase gets 0 seconds
    static void SetPaused(bool paused);                       // the application's life cycle
    static void SetFocus(bool focused);
    static float FixedFraction(); // how far the frame is between the last two fixed steps, 0 to 1
    static void Clear();          // destroys all scenes: the end of the program, or of a test

    static void Forget(Behaviour& owner, const std::shared_ptr<RoutineRoot>& root);
    static void Each(SceneObject& root, Search search, const std::function<void(Behaviour&)>& visit);
    static void DestroyLater(Ref<SceneObject> object, float seconds);
    static bool IsDoomed(const SceneObject& object); // it, or an object above it, is destroyed at the end of this frame
    static void Bury(SceneObject& object);
    static void Bury(Behaviour& component);

private:
    static void StartNewComponents();
    static void CallAll(size_t hook); // 0 FixedUpdate, 1 Update, 2 LateUpdate
    static void EndFrame();
};

// Reads files of objects and copies objects: SceneFiles.cpp.
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original); // named "... (Clone)", references lead into the copy
std::vector<std::unique_ptr<SceneObject>> ReadScene(const std::string& folder); // a root for each file, in the order of names

// Registers a function that the engine calls in each frame, in the given phase. Lower orders come first.
enum class Turn {
    Input,
    Services,
    FixedStep,
    Animators,
    Draw,
    Unseen,
    FrameEnd
}; // Unseen: replaces Draw in a frame that is not drawn
bool OnTurn(Turn turn, int order, std::function<void(float seconds)> call);
