#include "platform/physics/Physics.h"

#include "platform/core/DeferredTransforms.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/rendering/AllEnabled.h"
#include "platform/rendering/Rendering.h"

namespace {
struct PhysicsLayer {
    const char* Name;
    int Number;
};
constexpr std::array<PhysicsLayer, 9> PhysicsLayers{{{"Default", 0},
                                                     {"UI", 5},
                                                     {"Ball", 9},
                                                     {"Pitch", 10},
                                                     {"Bat", 11},
                                                     {"Ground", 12},
                                                     {"Marker", 13},
                                                     {"Stumps", 14},
                                                     {"Body", 16}}};

// In metres and seconds. A body that moves more than `MinTeleportDistance` in one step was teleported; impacts slower than
// `MinBounceSpeed` do not bounce.
constexpr float Gravity = 9.81f, MinTeleportDistance = 5, ContactDistance = 0.0005f, MinBounceSpeed = 0.5f;

Vec3 ScaleOf(const Mat4& m) { return {glm::length(Vec3(m[0])), glm::length(Vec3(m[1])), glm::length(Vec3(m[2]))}; }

// The position and rotation of a collider, without its scale.
struct Placement {
    Vec3 Position{0};
    Quat Rotation{1, 0, 0, 0};
    Vec3 ToLocal(Vec3 world) const { return glm::inverse(Rotation) * (world - Position); }
};
Placement PlacementOf(const Collider& collider) { return {collider.Object().Position(), collider.Object().Rotation()}; }

struct ColliderState {
    Collider* Component;
    Placement Previous, Current;
    Vec3 Size;
    Body* Owner = nullptr; // the body that the collider moves with
    bool IsPreviousPlacementUnknown = true, IsFarFromBodies = false;
    Placement PlacementAt(float share) const { // `share`: how much of the fixed step has passed, 0 to 1
        if (share >= 1 || (Previous.Position == Current.Position && Previous.Rotation == Current.Rotation)) return Current;
        return {Lerp(Previous.Position, Current.Position, share), Slerp(Previous.Rotation, Current.Rotation, share)};
    }
};

// Returns where on a straight path a sphere first touches a collider, as a share of the path, or 2 if it never does. Newton's
// method cannot miss the first contact, because colliders are convex.
float FindSphereContactFraction(const Collider& shape, Vec3 size, Vec3 from, Vec3 to, float radius) {
    const float length = glm::length(to - from);
    const Vec3 ahead = length > 0 ? (to - from) / length : Vec3(0);
    const auto gap = [&](float way) { return shape.Distance(from + ahead * way, size) - radius; };
    float way = 0;
    for (int i = 0; i < 64; ++i) {
        const float distance = gap(way);
        if (distance < ContactDistance) return length > 0 ? way / length : 0;
        const float back = std::max(0.01f, distance * 0.1f), closing = (gap(way - back) - distance) / back;
        if (closing < 1e-4f) return 2; // the sphere no longer gets closer to the collider
        way += distance / std::min(closing, 1.0f);
        if (way > length) return 2;
    }
    return 2;
}

Vec3 NormalAt(const Collider& shape, Vec3 size, Vec3 at) {
    constexpr float step = 0.001f;
    const auto slope = [&](Vec3 axis) { return shape.Distance(at + axis, size) - shape.Distance(at - axis, size); };
    const Vec3 normal = Normalised({slope({step, 0, 0}) * 1000, slope({0, step, 0}) * 1000, slope({0, 0, step}) * 1000});
    return normal == Vec3(0) ? Vec3(0, 1, 0) : normal;
}
} // namespace

int LayerNumber(std::string_view name) {
    for (const PhysicsLayer& layer : PhysicsLayers)
        if (layer.Name == name) return layer.Number;
    return 0;
}
LayerMask Layers(std::initializer_list<std::string_view> names) {
    LayerMask mask = 0;
    for (const auto name : names) mask |= 1u << LayerNumber(name);
    return mask;
}

float BoxCollider::Distance(Vec3 point, Vec3 size) const {
    const Vec3 out = glm::abs(point - Centre * size) - Size * size * 0.5f;
    return glm::length(glm::max(out, Vec3(0))) + std::min(std::max({out.x, out.y, out.z}), 0.0f);
}
float SphereCollider::Distance(Vec3 point, Vec3 size) const {
    return glm::length(point - Centre * size) - Radius * std::max({size.x, size.y, size.z});
}
float CapsuleCollider::Distance(Vec3 point, Vec3 size) const {
    const float radius = Radius * std::max(size.x, size.z), half = std::max(0.0f, Height * size.y / 2 - radius);
    Vec3 way = point - Centre * size;
    way.y -= std::clamp(way.y, -half, half);
    return glm::length(way) - radius;
}
float MeshCollider::Distance(Vec3 point, Vec3 size) const {
    if (!Shape) return 1e9f;
    if (MeshOfCachedFaces != Shape.get()) {
        MeshOfCachedFaces = Shape.get();
        Faces.clear();
        for (size_t i = 0; i + 2 < Shape->Indices.size(); i += 3) {
            const Vec3 &a = Shape->Points[Shape->Indices[i]], &b = Shape->Points[Shape->Indices[i + 1]],
                       &c = Shape->Points[Shape->Indices[i + 2]];
            const Vec3 normal = Normalised(glm::cross(b - a, c - a));
            const bool isKnown = std::any_of(Faces.begin(), Faces.end(),
                                             [&](const Face& face) { return glm::dot(face.Normal, normal) > 0.9999f; });
            if (normal != Vec3(0) && !isKnown) Faces.push_back({normal, glm::dot(normal, a)});
        }
        const Bounds extent = LocalExtent();
        for (Face& face : Faces) // normals must point outwards, whatever the order of the corners is
            if (glm::dot(face.Normal, extent.Centre) > face.Offset) face = {-face.Normal, -face.Offset};
    }
    float distance = -1e9f;
    for (const Face& face : Faces)
        distance = std::max(distance, (glm::dot(face.Normal, point / size) - face.Offset) * std::min({size.x, size.y, size.z}));
    return distance;
}
Bounds MeshCollider::LocalExtent() const {
    if (!Shape || Shape->Points.empty()) return {};
    Vec3 least = Shape->Points[0], most = least;
    for (const Vec3& point : Shape->Points) {
        least = glm::min(least, point);
        most = glm::max(most, point);
    }
    return {(least + most) * 0.5f, most - least};
}

Bounds Collider::Extent() const {
    const Bounds local = LocalExtent();
    const Mat4& world = Object().LocalToWorld();
    Vec3 size{0};
    for (int i = 0; i < 3; ++i) size += glm::abs(Vec3(world[i]) * local.Size[i]);
    return {Vec3(world * Vec4(local.Centre, 1)), size};
}

struct PhysicsWorld {
    std::vector<ColliderState> Colliders;
    static PhysicsWorld& Instance() {
        static PhysicsWorld world;
        return world;
    }

    // A body begins or stops touching a collider. `ContactPathFraction`: where on the body's path this happens, from 0 to 1.
    struct Contact {
        float ContactPathFraction;
        bool Begins;
        Ref<Collider> Own, Other;
        bool IsTrigger() const { return Own->IsTrigger || Other->IsTrigger; }
    };

    // Whether a collider belongs to a character that no body can reach in the next steps. Such characters need not be posed for
    // physics, which saves time.
    static bool IsFarFromBodies(const SceneObject& object) {
        constexpr float reach = 12;
        const SceneObject* const figure = DeferredTransforms::ParentOfPendingAncestor(object);
        return figure && std::ranges::none_of(AllEnabled<Body>(), [at = figure->Position()](const Body* body) {
                   return std::min(glm::distance(body->Object().Position(), at), glm::distance(body->LastPosition, at)) < reach;
               });
    }
    static Body* BodyOf(const SceneObject& object) {
        for (const SceneObject* above = &object; above; above = above->Parent().Get())
            for (Body* body : AllEnabled<Body>())
                if (&body->Object() == above) return body;
        return nullptr;
    }
    static Vec3 CentreOf(const Collider& part) { return Vec3(part.Object().LocalToWorld() * Vec4(part.LocalExtent().Centre, 1)); }
    static float RadiusOf(const Collider& part) {
        const Vec3 size = part.LocalExtent().Size * ScaleOf(part.Object().LocalToWorld());
        return std::min({size.x, size.y, size.z}) / 2;
    }
    // When two bodies touch, only one of them reports the contact: the round one, because a sphere's path is tested exactly.
    static bool ShouldFirstColliderReportContact(const ColliderState& mine, const ColliderState& other) {
        if (!other.Owner) return true;
        const bool isRound = dynamic_cast<const SphereCollider*>(mine.Component),
                   isOther = dynamic_cast<const SphereCollider*>(other.Component);
        return isRound != isOther ? isRound : Ref<Body>(mine.Owner) < Ref<Body>(other.Owner);
    }

    static void Notify(const Contact& contact) {
        const bool isTrigger = contact.IsTrigger();
        if (!isTrigger && !contact.Begins) return;
        const auto hook = !isTrigger ? Engine::Contact::Hits : contact.Begins ? Engine::Contact::Enters : Engine::Contact::Leaves;
        const auto tellObject = [hook](const Ref<SceneObject>& object, const Ref<Collider>& other) {
            for (size_t i = 0; object && other && i < object->AllComponents().size(); ++i) {
                Behaviour& component = *object->AllComponents()[i];
                if (component.IsActiveAndEnabled()) Engine::NotifyContact(component, *other, hook);
            }
        };
        // a body is also notified of what its child colliders touch
        const auto tellSide = [&](const Ref<Collider>& mine, const Ref<Collider>& other) {
            if (!mine) return;
            const Ref<SceneObject> own(&mine->Object());
            const Body* const body = BodyOf(*own);
            if (body && &body->Object() != own.Get()) tellObject(Ref<SceneObject>(&body->Object()), other);
            tellObject(own, other);
        };
        tellSide(contact.Own, contact.Other);
        tellSide(contact.Other, contact.Own);
    }

    void Step(float seconds) {
        for (ColliderState& known : Colliders) {
            if (known.IsFarFromBodies = IsFarFromBodies(known.Component->Object()); known.IsFarFromBodies) {
                known.IsPreviousPlacementUnknown = true;
                continue;
            }
            const Placement now = PlacementOf(*known.Component);
            known.Previous = std::exchange(known.IsPreviousPlacementUnknown, false) ? now : known.Current;
            known.Current = now;
            known.Size = ScaleOf(known.Component->Object().LocalToWorld());
            known.Owner = BodyOf(known.Component->Object());
        }
        const auto bodies = AllEnabled<Body>();
        for (Body* const listed : bodies) {
            if (std::find(AllEnabled<Body>().begin(), AllEnabled<Body>().end(), listed) == AllEnabled<Body>().end())
                continue; // a component that was notified of a contact has removed this body
            const Ref<Body> body(listed);
            SceneObject* const parent = body->Object().Parent().Get();
            const Vec3 to = body->Object().Position();
            const bool isJump =
                body->WasJustEnabled || parent != body->LastParent || glm::length(to - body->LastPosition) > MinTeleportDistance;
            const Vec3 from = isJump ? to : body->LastPosition;
            body->LastParent = parent;
            body->WasJustEnabled = false;
            const bool isFree = !body->Kinematic && !body->IsFrozen;
            if (!isFree || from != to)
                for (const Contact& contact : FindContacts(*body, from, to, 0)) RecordAndReportContact(body, contact);
            if (body && isFree) MoveByForces(body, seconds);
            if (!body) continue;
            body->LastPosition = body->Object().Position();
        }
    }

    // Updates the list of colliders that the body touches, and notifies both objects.
    static void RecordAndReportContact(const Ref<Body>& body, const Contact& contact) {
        if (!body || !contact.Own || !contact.Other) return;
        if (contact.Begins)
            body->TouchedColliders.push_back(contact.Other);
        else
            std::erase(body->TouchedColliders, contact.Other);
        Notify(contact);
    }

    // Returns all contacts that begin or end while the body moves straight from `from` to `to`, in the order of time. The other
    // colliders move, too, so `since` tells how much of the fixed step had passed at `from`, 0 to 1.
    std::vector<Contact> FindContacts(const Body& body, Vec3 from, Vec3 to, float since) const {
        std::vector<Contact> contacts;
        std::vector<Ref<Collider>> met;
        const auto has = [](const std::vector<Ref<Collider>>& list, const Ref<Collider>& one) {
            return std::find(list.begin(), list.end(), one) != list.end();
        };
        Collider* first = nullptr;
        for (const ColliderState& mine : Colliders) {
            if (mine.Owner != &body) continue;
            if (!first) first = mine.Component;
            const float radius = RadiusOf(*mine.Component);
            const Vec3 offset = CentreOf(*mine.Component) - body.Object().Position();
            for (const ColliderState& other : Colliders) {
                if (other.IsFarFromBodies || other.Owner == &body || !ShouldFirstColliderReportContact(mine, other)) continue;
                // the path of the body's collider, in the coordinates of the other collider
                const Vec3 start = other.PlacementAt(since).ToLocal(from + offset), end = other.Current.ToLocal(to + offset);
                const Bounds extent = other.Component->LocalExtent();
                const Vec3 half = extent.Size * other.Size * 0.5f + Vec3(radius + ContactDistance),
                           centre = extent.Centre * other.Size;
                if (glm::any(glm::lessThan(glm::max(start, end), centre - half)) ||
                    glm::any(glm::greaterThan(glm::min(start, end), centre + half)))
                    continue;
                const float at = FindSphereContactFraction(*other.Component, other.Size, start, end, radius);
                const Ref<Collider> shape(other.Component);
                if (at > 1 || has(met, shape)) continue;
                met.push_back(shape);
                if (!has(body.TouchedColliders, shape)) contacts.push_back({at, true, mine.Component, shape});
                if (other.Component->Distance(end, other.Size) - radius >= ContactDistance)
                    contacts.push_back(
                        {std::max(at, 1 - FindSphereContactFraction(*other.Component, other.Size, end, start, radius)), false,
                         mine.Component, shape});
            }
        }
        for (const auto& old : body.TouchedColliders)
            if (first && old && !has(met, old)) contacts.push_back({0, false, first, old});
        std::stable_sort(contacts.begin(), contacts.end(),
                         [](const Contact& a, const Contact& b) { return a.ContactPathFraction < b.ContactPathFraction; });
        return contacts;
    }

    // Moves a body along its exact path under constant forces: p + v t + a t^2 / 2. After each bounce a new path begins.
    void MoveByForces(const Ref<Body>& body, float seconds) {
        Vec3 pull = (body->HasGravity ? Vec3(0, -Gravity, 0) : Vec3(0)) + body->Force / body->Mass;
        if (body->Spin != Vec3(0)) body->Object().SetRotation(FromEuler(body->Spin * seconds) * body->Object().Rotation());
        float left = seconds;
        for (int piece = 0; piece < 8 && left > 0; ++piece) {
            const Vec3 from = body->Object().Position();
            if (piece == 0) ApplySupportAndFriction(*body, pull, left);
            const Vec3 to = from + body->Velocity * left + pull * (left * left / 2);
            const auto contacts = FindContacts(*body, from, to, 1 - left / seconds);
            const auto stop = std::find_if(contacts.begin(), contacts.end(),
                                           [](const Contact& contact) { return contact.Begins && !contact.IsTrigger(); });
            const float passed = stop == contacts.end() ? left : stop->ContactPathFraction * left;
            const Vec3 end = stop == contacts.end() ? to : from + (to - from) * stop->ContactPathFraction;
            body->Velocity += pull * passed;
            body->Object().SetPosition(end);
            left -= passed;
            if (stop != contacts.end()) {
                Bounce(*body, *stop->Own, *stop->Other);
                ApplySupportAndFriction(*body, pull, left);
            }
            const Vec3 there = body->Object().Position();
            for (auto contact = contacts.begin(); contact != contacts.end(); ++contact) {
                RecordAndReportContact(body, *contact);
                if (!body || contact == stop) break;
            }
            // The body does not move on in this step if a notified component has moved it or made it kinematic.
            if (!body || stop == contacts.end() || body->Kinematic || body->Object().Position() != there) return;
        }
    }

    Vec3 ContactNormal(const Collider& part, const ColliderState& other, Vec3& centre) const {
        centre = other.Current.ToLocal(CentreOf(part));
        return other.Current.Rotation * NormalAt(*other.Component, other.Size, centre);
    }

    void Bounce(Body& body, const Collider& part, const Collider& shape) const {
        const auto other =
            std::find_if(Colliders.begin(), Colliders.end(), [&](const ColliderState& each) { return each.Component == &shape; });
        if (other == Colliders.end()) return;
        Vec3 centre;
        const Vec3 normal = ContactNormal(part, *other, centre);
        const float depth = RadiusOf(part) - shape.Distance(centre, other->Size);
        if (depth > 0) body.Object().SetPosition(body.Object().Position() + normal * depth);
        ReflectVelocity(body, normal, shape);
    }

    static void ReflectVelocity(Body& body, Vec3 normal, const Collider& shape) {
        const float into = glm::dot(body.Velocity, normal);
        if (into >= 0) return; // the body is already moving away from the surface
        const float bounce = into < -MinBounceSpeed ? shape.Bounce : 0;
        const Vec3 along = body.Velocity - normal * into;
        const float lost = shape.Friction * (1 + bounce) * -into / std::max(glm::length(along), 0.001f);
        body.Velocity = along * (1 - std::min(lost, 1.0f)) - normal * (into * bounce);
    }

    // Cancels the forces that press a resting body onto a collider, and slows the body down by friction.
    void ApplySupportAndFriction(Body& body, Vec3& pull, float seconds) const {
        for (const ColliderState& mine : Colliders) {
            if (mine.Owner != &body || mine.Component->IsTrigger) continue;
            const float radius = RadiusOf(*mine.Component);
            for (const Ref<Collider>& touched : body.TouchedColliders) {
                const auto other = std::find_if(Colliders.begin(), Colliders.end(),
                                                [&](const ColliderState& each) { return each.Component == touched.Get(); });
                if (other == Colliders.end() || other->Component->IsTrigger) continue;
                Vec3 centre;
                const Vec3 normal = ContactNormal(*mine.Component, *other, centre);
                if (other->Component->Distance(centre, other->Size) - radius >= ContactDistance) continue;
                ReflectVelocity(body, normal, *other->Component);
                const float press = -glm::dot(pull, normal);
                if (press <= 0 || glm::dot(body.Velocity, normal) > 0.01f) continue;
                pull += normal * press;
                const float speed = glm::length(body.Velocity), lost = other->Component->Friction * press * seconds;
                body.Velocity *= speed > lost ? 1 - lost / speed : 0;
            }
        }
    }
};

namespace {
[[maybe_unused]] const bool StepsPhysics =
    OnFramePhase(FramePhase::FixedStep, 0, [](float seconds) { PhysicsWorld::Instance().Step(seconds); });
} // namespace

void Collider::OnEnable() {
    const Placement stand = PlacementOf(*this);
    PhysicsWorld::Instance().Colliders.push_back({this, stand, stand, ScaleOf(Object().LocalToWorld())});
}
void Collider::OnDisable() {
    std::erase_if(PhysicsWorld::Instance().Colliders, [this](const ColliderState& known) { return known.Component == this; });
    // ends all contacts with this collider, without notifying anybody
    for (Body* body : AllEnabled<Body>()) std::erase(body->TouchedColliders, Ref<Collider>(this));
}
void Body::OnEnable() {
    AllEnabled<Body>().push_back(this);
    LastPosition = Object().Position();
    LastParent = Object().Parent().Get();
    WasJustEnabled = true;
}
void Body::OnDisable() {
    std::erase(AllEnabled<Body>(), this);
    TouchedColliders.clear();
}
void Body::SetKinematic(bool kinematic) {
    if (Kinematic == kinematic) return;
    Kinematic = kinematic;
    Velocity = Spin = Vec3(0);
}

std::optional<RayHit> CastRay(Vec3 from, Vec3 direction, float length, LayerMask layers) {
    const Vec3 way = Normalised(direction);
    std::optional<RayHit> nearest;
    for (const ColliderState& known : PhysicsWorld::Instance().Colliders) {
        const SceneObject& object = known.Component->Object();
        if (!(layers >> object.Layer & 1)) continue;
        const Placement stand = PlacementOf(*known.Component);
        const float reach = nearest ? nearest->Distance : length;
        const float at = FindSphereContactFraction(*known.Component, ScaleOf(object.LocalToWorld()), stand.ToLocal(from),
                                                   stand.ToLocal(from + way * reach), 0);
        if (at <= 1) nearest = RayHit{known.Component, from + way * (at * reach), at * reach};
    }
    return nearest;
}

DESCRIBE(Collider, IsTrigger, Bounce, Friction)
DESCRIBE(BoxCollider, Centre, Size)
DESCRIBE(SphereCollider, Centre, Radius)
DESCRIBE(CapsuleCollider, Centre, Radius, Height)
DESCRIBE(MeshCollider, Shape)
DESCRIBE(Body, HasGravity, IsFrozen, Mass, Velocity, Spin, Force, StartsKinematic)
