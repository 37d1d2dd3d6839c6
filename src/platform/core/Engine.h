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
    static std::shared_ptr<SceneObject> KeepTemplate(std::unique_ptr<SceneObject> root); // until the program ends; it never wakes
    // Every Awake of all roots, by order number and then in hierarchy order; then what is active is enabled.
    static void Enter(std::vector<std::unique_ptr<SceneObject>> roots, SceneObject* parent, int scene);

    // Scenes by number. Objects that survive the scenes have one of their own.
    static constexpr int KeptScene = 0;
    static int CurrentScene(); // the one that was loaded alone last
    static int AddScene(std::string name, int index);
    static int SceneNamed(std::string_view name); // -1: not loaded
    static void RemoveScene(int scene);
    static void RemoveScenesBut(int scene); // and the kept one
    static std::vector<SceneObject*> RootsOf(int scene);
    static void MoveRoot(SceneObject& root, int scene);

    // What objects and components ask for themselves.
    static void Refresh(Behaviour& component); // after a switch: runs the hook of a real change
    static void Wake(Behaviour& component);
    static void SpreadActivity(SceneObject& object);
    static void Hang(SceneObject& object, SceneObject* parent);
    static std::vector<std::unique_ptr<SceneObject>>& SiblingsOf(const SceneObject& object);
    enum class Contact { Enters, Leaves, Hits };
    static void Touch(Behaviour& component, Collider& other, Contact contact);
    static void Pose(Behaviour& component, Animator& animator);

    static void StepFrame(float seconds, bool isSeen = true); // one whole frame; or all of it but the picture
    static void Draw();                                       // once more, as everything stands: the turn gets 0 seconds
    static void SetPaused(bool paused);                       // the application's life cycle
    static void SetFocus(bool focused);
    static float FixedFraction(); // how far the frame lies behind the last fixed step: what moves in steps is drawn between two
    static void Clear();          // destroys all scenes: the end of the program, or of a test

    static void Forget(Behaviour& owner, const std::shared_ptr<RoutineRoot>& root);
    static void Each(SceneObject& root, Search search, const std::function<void(Behaviour&)>& visit);
    static void DestroyLater(Ref<SceneObject> object, float seconds);
    static bool IsDoomed(const SceneObject& object); // it goes at the end of this frame, perhaps with what it belongs to
    static void Bury(SceneObject& object);
    static void Bury(Behaviour& component);

private:
    static void TakeIn();
    static void CallAll(size_t hook); // 0 FixedUpdate, 1 Update, 2 LateUpdate
    static void EndFrame();
};

// Reads files of objects and copies objects: SceneFiles.cpp.
std::unique_ptr<SceneObject> CopyOf(const SceneObject& original); // named "... (Clone)", references lead into the copy
std::vector<std::unique_ptr<SceneObject>> ReadScene(const std::string& folder); // a root for each file, in the order of names

// Modules of the engine take their turn in a frame without core knowing them.
enum class Turn { Input, Services, FixedStep, Animators, Draw, Unseen, FrameEnd }; // unseen: in place of drawing
bool OnTurn(Turn turn, int order, std::function<void(float seconds)> call);
