/*
 * Gives objects and components their handles, and keeps the hierarchy, transforms and searches of
 * scene objects. Handles live in a shared table of slots, where a raised generation makes old
 * references recognisable as outdated. Changes of activity, parent and scene are noted here and
 * passed on to `Engine`. Transforms are stored relative to the parent. A change only marks the
 * world matrices below it as stale, and the next reader of a matrix computes it, parents first.
 */
#include "platform/core/Objects.h"

#include "platform/assets/Assets.h"
#include "platform/core/DeferredTransforms.h"
#include "platform/core/Describe.h"
#include "platform/core/EngineInternals.h"
#include "platform/core/StepInterpolation.h"

// Slot 0 is taken from the start, so the first object gets slot 1 and none ever has slot 0.
std::vector<Handles::Entry> Handles::Entries(1);
namespace {
std::vector<uint32_t> FreeHandleSlots;
}

void Handles::ThrowMissingObject(const std::type_info& type) {
    throw MissingObject(std::string("a reference to a missing ") + TypeNameOf(type) + " was used");
}

RefTarget::RefTarget() {
    if (FreeHandleSlots.empty()) {
        Slot = static_cast<uint32_t>(Handles::Entries.size());
        Handles::Entries.emplace_back();
    } else {
        Slot = FreeHandleSlots.back();
        FreeHandleSlots.pop_back();
    }
    Handles::Entries[Slot].Target = this;
    Generation = Handles::Entries[Slot].Generation;
}

// If slot 7 has generation 3, its entry goes to 4, and the next object in that slot starts with 4.
// A second call finds no target and changes nothing, so the destructor may follow an earlier call.
void RefTarget::InvalidateRefs() {
    Handles::Entry& entry = Handles::Entries[Slot];
    if (entry.Target != this) return;
    entry.Target = nullptr;
    ++entry.Generation;
}

RefTarget::~RefTarget() {
    InvalidateRefs();
    // The slot becomes free only here, even if the references were invalidated earlier. So no new
    // object can take it while this one still exists.
    FreeHandleSlots.push_back(Slot);
}

Behaviour::Behaviour() = default;
// These three run only for components whose class does not override them. The engine then stops calling the hook, to save time.
// So an override must not call them.
void Behaviour::FixedUpdate() { MissingHooks |= 1; }
void Behaviour::Update() { MissingHooks |= 2; }
void Behaviour::LateUpdate() { MissingHooks |= 4; }
Behaviour::~Behaviour() { StopRoutines(); }

SceneObject& Behaviour::Object() const {
    if (!OwnerObject) throw MissingObject("a component without an object was used");
    return *OwnerObject;
}

void Behaviour::SetEnabled(bool enabled) {
    if (Enabled == enabled) return;
    Enabled = enabled;
    Engine::UpdateEnabledState(*this);
}

// Members die in reverse order of declaration: first the components, then the children. The base
// class gives up the handle last.
SceneObject::~SceneObject() = default;

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    std::vector<std::unique_ptr<SceneObject>> roots;
    roots.push_back(Engine::CreateObject(EngineInternals::NameForLog(std::move(name))));
    // Taken before the vector is moved away in the next call.
    const Ref<SceneObject> created = roots.front().get();
    Engine::AddToScene(std::move(roots), parent.Get(), Engine::CurrentScene());
    return created;
}

void SceneObject::SetActive(bool active) {
    if (Active == active) return;
    Active = active;
    Engine::PropagateActive(*this);
}

// Moves the whole tree: called on a child, it also takes along the root and everything else below
// that root.
void SceneObject::KeepAcrossScenes() {
    SceneObject* root = this;
    while (root->ParentObject) root = root->ParentObject;
    Engine::MoveRoot(*root, Engine::PersistentScene);
}

void SceneObject::SetParent(Ref<SceneObject> parent, KeepTransform placement) {
    SceneObject* const next = parent.Get();
    // An object in no scene and without a parent goes on even if `next` is null, so that
    // `Reparent` still gets to see it.
    if (next == ParentObject && (next || Scene >= 0)) return;
    // Begins with the new parent itself, so an object cannot become its own parent either. A cycle
    // would make every loop up the parents endless.
    for (SceneObject* object = next; object; object = object->ParentObject)
        if (object == this)
            throw std::invalid_argument("\"" + EngineInternals::PathForLog(*this) + "\" cannot hang below itself");
    // World values are read before `Reparent`, because they are computed through the old parent.
    const Vec3 place = Position();
    const Quat turn = Rotation();
    const auto sizeOf = [](const Mat4& m) {
        return Vec3(glm::length(Vec3(m[0])), glm::length(Vec3(m[1])), glm::length(Vec3(m[2])));
    };
    const Vec3 size = sizeOf(LocalToWorld());
    Engine::Reparent(*this, next);
    MarkWorldMatrixStale();
    if (placement == KeepTransform::World) {
        SetPosition(place);
        SetRotation(turn);
        const Vec3 above = next ? sizeOf(next->LocalToWorld()) : Vec3(1);
        // An object of size 6 below a parent of size 2 gets a scale of 3. Below a parent with
        // almost no size it keeps its world size as its scale, as the division would explode.
        for (int i = 0; i < 3; ++i) ScaleInParent[i] = above[i] > 1e-6f ? size[i] / above[i] : size[i];
        MarkWorldMatrixStale();
    }
    // The new parent may be inactive where the old one was active, or the reverse.
    Engine::PropagateActive(*this);
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
    std::vector<Ref<SceneObject>> children;
    children.reserve(ChildObjects.size());
    for (const auto& child : ChildObjects) children.emplace_back(child.get());
    return children;
}

int SceneObject::SiblingIndex() const {
    const auto& siblings = Engine::SiblingsOf(*this);
    for (size_t i = 0; i < siblings.size(); ++i)
        if (siblings[i].get() == this) return static_cast<int>(i);
    return 0;
}

// Rotates only the stretch between the two places, so the other siblings keep their order. In A B
// C D, moving A to 2 gives B C A D, and moving D to 1 gives A D B C. An index past the end means
// the last place.
void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = Engine::SiblingsOf(*this);
    const auto count = static_cast<int>(siblings.size());
    const int from = SiblingIndex(), to = index < 0 ? count - 1 : std::min(index, count - 1);
    if (from < to)
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
}

void SceneObject::MarkWorldMatrixStale() {
    if (IsWorldMatrixStale) return; // if this matrix is stale, those of all descendants are, too
    IsWorldMatrixStale = true;
    for (const auto& child : ChildObjects) child->MarkWorldMatrixStale();
}

// Goes up only as far as matrices are stale, since above a fresh one all are fresh. While deferred
// transforms are being computed it does nothing, so that the computation can use these objects
// without starting itself again.
void SceneObject::UpdateDeferredTransforms() const {
    for (const SceneObject* object = this; object && object->IsWorldMatrixStale && !DeferredTransforms::IsComputing;
         object = object->ParentObject)
        DeferredTransforms::UpdateTransformsIfPending(*object);
}

const Mat4& SceneObject::LocalToWorld() const {
    if (!IsWorldMatrixStale) return WorldMatrix;
    DeferredTransforms::UpdateTransformsIfPending(*this);
    // The parent comes first, because computing its matrix may set the pending transform of this object.
    const Mat4* const above = ParentObject ? &ParentObject->LocalToWorld() : nullptr;
    const glm::mat3 turn = glm::mat3_cast(RotationInParent);
    // Scales first, then turns, then moves: with a scale of 2, no turn and a position of (5, 0,
    // 0), the point (1, 0, 0) lands at (7, 0, 0).
    const Mat4 local{Vec4(turn[0] * ScaleInParent.x, 0), Vec4(turn[1] * ScaleInParent.y, 0), Vec4(turn[2] * ScaleInParent.z, 0),
                     Vec4(PositionInParent, 1)};
    WorldMatrix = above ? *above * local : local;
    // The parent's matrix is fresh by now, which keeps the rule that `MarkWorldMatrixStale` relies
    // on when it stops early.
    IsWorldMatrixStale = false;
    return WorldMatrix;
}

Vec3 SceneObject::Position() const { return ParentObject ? Vec3(LocalToWorld()[3]) : PositionInParent; }

void SceneObject::SetPosition(Vec3 world) {
    if (!ParentObject) return SetLocalPosition(world);
    const Mat4& above = ParentObject->LocalToWorld();
    // For a uniform scale the determinant is its cube, so the limit lies at a scale of about
    // 0.000001. Below that, the offset is only turned into the parent's axes and not divided by
    // its scale.
    const bool isFlat = std::abs(glm::determinant(glm::mat3(above))) < 1e-18f; // a parent with a scale of 0 has no inverse matrix
    SetLocalPosition(isFlat ? glm::inverse(ParentObject->Rotation()) * (world - ParentObject->Position())
                            : Vec3(glm::inverse(above) * Vec4(world, 1)));
}

// Multiplies the rotations up the parents instead of taking them from the matrix, where scales are
// mixed in. The parent comes first here for the same reason as in `LocalToWorld`.
Quat SceneObject::Rotation() const {
    const Quat above = ParentObject ? ParentObject->Rotation() : Quat(1, 0, 0, 0);
    DeferredTransforms::UpdateTransformsIfPending(*this);
    return ParentObject ? above * RotationInParent : RotationInParent;
}

void SceneObject::SetRotation(Quat world) {
    // If the parent is turned by 90 degrees about an axis and 120 about the same axis are wanted,
    // the local rotation becomes 30.
    SetLocalRotation(ParentObject ? glm::inverse(ParentObject->Rotation()) * world : world);
}

void SceneObject::SetLocalPosition(Vec3 position) {
    // Pending transforms are settled before the write, or they could later replace the new value.
    // The record for interpolation must also come before it, while the old position is still
    // there.
    ComputeTransformsIfStale();
    if (StepInterpolation::IsFixedStepRunning) StepInterpolation::RecordPositionBeforeMove(*this);
    PositionInParent = position;
    MarkWorldMatrixStale();
}
void SceneObject::SetLocalRotation(Quat rotation) {
    ComputeTransformsIfStale();
    if (StepInterpolation::IsFixedStepRunning) StepInterpolation::RecordPositionBeforeMove(*this);
    RotationInParent = rotation;
    MarkWorldMatrixStale();
}
void SceneObject::SetLocalScale(Vec3 scale) {
    ComputeTransformsIfStale();
    ScaleInParent = scale;
    MarkWorldMatrixStale();
}

namespace {
// Looks through a child's whole subtree before its next sibling, and never tests `object` itself.
// An active search skips an inactive child with everything below it.
SceneObject* FindDescendant(const SceneObject& object, std::string_view name, Search search) {
    for (const auto& child : Engine::ChildrenOf(const_cast<SceneObject&>(object))) {
        if (search == Search::Active && !child->IsActiveInScene()) continue;
        if (child->Name == name) return child.get();
        if (SceneObject* found = FindDescendant(*child, name, search)) return found;
    }
    return nullptr;
}
} // namespace

// Takes the path part by part; an empty path gives the object itself. For "Hand/Bat", a direct
// child "Hand" is preferred, then one at any depth, but "Bat" must be a direct child of it. There
// is no second try with another "Hand" if that one has no "Bat".
Ref<SceneObject> SceneObject::Find(std::string_view path, Search search) const {
    const SceneObject* object = this;
    bool isFirst = true;
    while (object && !path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        const SceneObject* next = name == "." ? object : name == ".." ? object->ParentObject : nullptr;
        for (const auto& child : object->ChildObjects)
            if (!next && child->Name == name && (search == Search::All || child->ActiveInScene)) next = child.get();
        if (!next && isFirst) next = FindDescendant(*object, name, search);
        object = next;
        isFirst = false;
    }
    return const_cast<SceneObject*>(object);
}

void SceneObject::ForEachComponent(Search search, const std::function<void(Behaviour&)>& visit) const {
    if (search == Search::Active && !ActiveInScene) return;
    // Counts by index and asks for the size each time, because `visit` may add components or
    // children and so move the vector's contents.
    for (size_t i = 0; i < Components.size(); ++i) visit(*Components[i]);
    for (size_t i = 0; i < ChildObjects.size(); ++i) ChildObjects[i]->ForEachComponent(search, visit);
}

void SceneObject::AttachComponent(std::unique_ptr<Behaviour> component) {
    Behaviour& added = Engine::Attach(*this, std::move(component));
    // Components of an object that is in no scene are not woken here.
    if (Scene >= 0) Engine::Wake(added);
}

Ref<SceneObject> Instantiate(const SceneObject& original, Ref<SceneObject> parent) {
    std::vector<std::unique_ptr<SceneObject>> roots;
    roots.push_back(CreateClone(original));
    const Ref<SceneObject> copy = roots.front().get();
    Engine::AddToScene(std::move(roots), parent.Get(), Engine::CurrentScene());
    return copy;
}

std::shared_ptr<SceneObject> MakeTemplate(std::string name) { return Engine::CreateObject(std::move(name)); }

Ref<SceneObject> FindByName(std::string_view name, Search search) {
    for (SceneObject* root : Engine::AllRoots()) {
        if (search == Search::Active && !root->IsActiveInScene()) continue;
        // The root needs its own test, because `FindDescendant` looks only below it.
        if (root->Name == name) return root;
        if (SceneObject* found = FindDescendant(*root, name, search)) return found;
    }
    return {};
}

std::vector<Ref<SceneObject>> FindByTag(std::string_view tag) {
    std::vector<Ref<SceneObject>> found;
    // A `std::function`, so that the lambda can call itself by name. Inactive objects are found,
    // too.
    const std::function<void(const Ref<SceneObject>&)> visit = [&](const Ref<SceneObject>& object) {
        if (object->Tag == tag) found.push_back(object);
        for (const auto& child : object->Children()) visit(child);
    };
    for (SceneObject* root : Engine::AllRoots()) visit(root);
    return found;
}
