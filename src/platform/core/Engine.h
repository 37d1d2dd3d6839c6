// The engine's functions for scene objects and components. Game code uses Objects.h instead; only `OnFramePhase` is for all
// code.
#pragma once

struct Engine {
    // The objects of a scene, template or copy are all built before `AddToScene` calls the first Awake, so that they can find
    // each other.
    static std::unique_ptr<SceneObject> CreateObject(std::string name);
    static SceneObject& Attach(SceneObject& parent, std::unique_ptr<SceneObject> child);
    static Behaviour& Attach(SceneObject& object, std::unique_ptr<Behaviour> component);
    // `SetInitialState` sets values from a file, before the object's first hook is called.
    static void SetInitialState(SceneObject& object, bool active);
    static void SetInitialState(Behaviour& component, bool enabled, int order);
    static int OrderOf(const Behaviour& component) { return component.Order; }
    static std::vector<SceneObject*> AllRoots();
    static std::vector<std::unique_ptr<SceneObject>>& ChildrenOf(SceneObject& object) { return object.ChildObjects; }
    // Stores a template until the program ends. A template is in no scene, so searches do not find it and its hooks are never
    // called.
    static std::shared_ptr<SceneObject> StoreTemplate(std::unique_ptr<SceneObject> root);
    // Adds objects to a scene: calls every Awake, by order number and then in hierarchy order, and then enables what is active.
    static void AddToScene(std::vector<std::unique_ptr<SceneObject>> roots, SceneObject* parent, int scene);

    // Scenes are identified by numbers. Objects that survive a change of scene are in `PersistentScene`.
    static constexpr int PersistentScene = 0;
    static int CurrentScene(); // the number of the last scene that replaced all others
    static int AddLoadedScene(std::string name, int index);
    static int FindScene(std::string_view name); // -1 if no such scene is loaded
    static void RemoveScene(int scene);
    static void RemoveOtherScenes(int scene); // keeps this scene and `PersistentScene`
    static std::vector<SceneObject*> RootsOf(int scene);
    static void MoveRoot(SceneObject& root, int scene);

    // Calls OnEnable or OnDisable if the component's `Enabled` or its object's activity has changed.
    static void UpdateEnabledState(Behaviour& component);
    static void Wake(Behaviour& component);
    static void PropagateActive(SceneObject& object);
    static void Reparent(SceneObject& object, SceneObject* parent);
    static std::vector<std::unique_ptr<SceneObject>>& SiblingsOf(const SceneObject& object);
    enum class Contact { Enters, Leaves, Hits };
    static void NotifyContact(Behaviour& component, Collider& other, Contact contact);
    static void CallOnPose(Behaviour& component, Animator& animator);

    static void StepFrame(float seconds, bool isSeen = true); // runs a whole frame; draws nothing if `isSeen` is false
    static void Draw();                                       // draws the last frame again: 0 seconds pass in the Draw phase
    static void NotifyAppPaused(bool paused);                 // called when the system pauses or resumes the application
    static void NotifyAppFocused(bool focused);
    static float FixedStepFraction(); // game time since the last fixed step, as a fraction of a step: 0 to 1
    static double FixedStepTime();    // the game time that the current fixed step, or the last one, has reached
    static void DestroyAllScenes();   // called at the end of the program or of a test

    static void RemoveRoutine(Behaviour& owner, const std::shared_ptr<RoutineState>& root);
    static void ForEachComponent(SceneObject& root, Search search, const std::function<void(Behaviour&)>& visit);
    static void DestroyLater(Ref<SceneObject> object, float seconds);
    // whether the object or one of its ancestors will be destroyed at the end of this frame
    static bool IsMarkedForDestruction(const SceneObject& object);
    static void DestroyImmediately(SceneObject& object);
    static void DestroyImmediately(Behaviour& component);

private:
    static void StartNewComponents();
    static void CallUpdateHooks(size_t hook); // `hook`: 0 FixedUpdate, 1 Update, 2 LateUpdate
    static void DestroyMarkedObjects();
};

// Copies an object. The copy's name ends with "(Clone)". Where the original refers to one of its own parts, the copy refers to
// the copied part.
std::unique_ptr<SceneObject> CreateClone(const SceneObject& original);
// Reads all files of a scene's folder in the order of their names, and returns their root objects.
std::vector<std::unique_ptr<SceneObject>> ReadScene(const std::string& folder);

// The phases of a frame in the order in which they run. `SkippedDraw` replaces `Draw` in a frame that is not drawn.
enum class FramePhase { Input, Services, FixedStep, Animators, Draw, SkippedDraw, FrameEnd };
// Registers a function that the engine calls in this phase of every frame. Functions with a lower `order` are called first.
bool OnFramePhase(FramePhase phase, int order, std::function<void(float seconds)> call);
