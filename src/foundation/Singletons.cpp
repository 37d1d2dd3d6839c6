#include "foundation/Singletons.h"

#include "foundation/DebugUtils.h"
#include "foundation/TypeText.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"

namespace {
bool IsQuitting = false;
// While the program runs, a destroyed singleton may be created again, but not once the program is quitting.
void SubscribeToProgramQuit() {
    static const int listener = Application::Quitting.Add([] { IsQuitting = true; });
    (void)listener;
}
} // namespace

std::pair<Behaviour*, bool> FindOrCreateSingleton(const std::type_info& type, bool (*is)(Behaviour&),
                                                  Behaviour* (*add)(SceneObject&)) {
    SubscribeToProgramQuit();
    const std::string name = TypeNameOf(type);
    if (IsQuitting) {
        DebugUtils::Warning("[Singleton] Instance '" + name +
                            "' already destroyed on application quit. Won't create again - returning null.");
        return {};
    }
    Behaviour* found = nullptr;
    int count = 0;
    ForEachBehaviour(Search::All, [&](Behaviour& component) {
        if (!is(component)) return;
        if (!found) found = &component;
        ++count;
    });
    if (count > 1) {
        Log::Write(LogLevel::Error, "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                                    "Reopenning the scene might fix it.");
        return {found, false};
    }
    if (found)
        DebugUtils::Log("[Singleton] Using instance already created: " + found->Object().Name);
    else {
        const auto object = SceneObject::Create("(singleton) " + name);
        found = add(*object);
        if (!found) {
            DestroyNow(object);
            DebugUtils::Error("It does not exist kindly chack the flow : " + name);
            return {};
        }
        object->KeepAcrossScenes();
        DebugUtils::Log("[Singleton] An instance of " + name + " is needed in the scene, so '" + NameAndTypeOf(*found) +
                        "' was created with DontDestroyOnLoad.");
    }
    return {found, true};
}

DESCRIBE(CDontDestroy)
