#include "platform/physics/Physics.h"

#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/rendering/Registered.h"
#include "platform/rendering/Rendering.h"

namespace {
struct LayerName {
    const char* Name;
    int Number;
};
constexpr std::array<LayerName, 9> LayerNames{{{"Default", 0},
                                               {"UI", 5},
                                               {"Ball", 9},
                                               {"Pitch", 10},
                                               {"Bat", 11},
                                               {"Ground", 12},
                                               {"Marker", 13},
                                               {"Stumps", 14},
                                               {"Body", 16}}};

constexpr float Gravity = 9.81f, LongestStep = 5, Nearly = 0.0005f;

Vec3 SizeOf(const Mat4& m) { return {glm::length(Vec3(m[0])), glm::length(Vec3(m[1])), glm::length(Vec3(m[2]))}; }

// Where a collider stands, without its scale.
struct Stand {
    Vec3 Place{0};
    Quat Turn{1, 0, 0, 0};
    Vec3 In(Vec3 world) const { return glm::inverse(Turn) * (world - Place); }
};
Stand StandOf(const Collider& collider) { return {collider.Object().Position(), collider.Object().Rotation()}; }

struct Known {
    Collider* Shape;
    Stand Before, Now;
    Vec3 Size;
    bool IsNew = true;
};

// How far a sphere gets on its way before it touches; above 1: all the way.
float Sweep(const Collider& shape, Vec3 size, Vec3 from, Vec3 to, float radius) {
    const float length = glm::length(to - from);
    float way = 0;
    for (int i = 0; i < 128; ++i) {
        const Vec3 at = length > 0 ? from + (to - from) * (way / length) : from;
        const float distance = shape.Distance(at, size) - radius;
        if (distance < Nearly) return length > 0 ? way / length : 0;
        way += distance;
        if (way > length) return 2;
    }
    return 2; // it slides along without touching
}

Vec3 NormalAt(const Collider& shape, Vec3 size, Vec3 at) {
    constexpr float step = 0.001f;
    const auto slope = [&](Vec3 axis) { return shape.Distance(at + axis, size) - shape.Distance(at - axis, size); };
    const Vec3 normal = Normalised({slope({step, 0, 0}) * 1000, slope({0, step, 0}) * 1000, slope({0, 0, step}) * 1000});
    return normal == Vec3(0) ? Vec3(0, 1, 0) : normal;
}
} // namespace

int LayerNamed(std::string_view name) {
    for (const LayerName& layer : LayerNames)
        if (layer.Name == name) return layer.Number;
    return 0;
}
LayerMask Layers(std::initializer_list<std::string_view> names) {
    LayerMask mask = 0;
    for (const auto name : names) mask |= 1u << LayerNamed(name);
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
    if (Known != Shape.get()) {
        Known = Shape.get();
        Faces.clear();
        for (size_t i = 0; i + 2 < Shape->Corners.size(); i += 3) {
            const Vec3 &a = Shape->Points[Shape->Corners[i]], &b = Shape->Points[Shape->Corners[i + 1]],
                       &c = Shape->Points[Shape->Corners[i + 2]];
            const Vec3 normal = Normalised(glm::cross(b - a, c - a));
            const bool isKnown = std::any_of(Faces.begin(), Faces.end(),
                                             [&](const Face& face) { return glm::dot(face.Normal, normal) > 0.9999f; });
            if (normal != Vec3(0) && !isKnown) Faces.push_back({normal, glm::dot(normal, a)});
        }
        const Bounds extent = LocalExtent();
        for (Face& face : Faces) // whichever way round the corners go
            if (glm::dot(face.Normal, extent.Centre) > face.Way) face = {-face.Normal, -face.Way};
    }
    float distance = -1e9f;
    for (const Face& face : Faces)
        distance = std::max(distance, (glm::dot(face.Normal, point / size) - face.Way) * std::min({size.x, size.y, size.z}));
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
    std::vector<Known> Colliders;
    static PhysicsWorld& The() {
        static PhysicsWorld world;
        return world;
    }

    struct Contact {
        float At;
        Ref<Collider> Mine, Other;
    };

    // The colliders that move with a body.
    static std::vector<Collider*> PartsOf(const Body& body) {
        std::vector<Collider*> parts;
        for (const auto& collider : body.Object().InChildren<Collider>(Search::Active))
            if (collider->Object().InParents<Body>() == Ref<Body>(const_cast<Body*>(&body))) parts.push_back(collider.Get());
        return parts;
    }
    static float RadiusOf(const Collider& part) {
        const Vec3 size = part.LocalExtent().Size * SizeOf(part.Object().LocalToWorld());
        return std::min({size.x, size.y, size.z}) / 2;
    }
    static void Tell(Collider& a, Collider& b, Engine::Contact hook) {
        const Ref<Collider> first(&a), second(&b);
        const auto tellObject = [hook](const Ref<SceneObject>& object, const Ref<Collider>& other) {
            for (size_t i = 0; object && other && i < object->AllComponents().size(); ++i) {
                Behaviour& component = *object->AllComponents()[i];
                if (component.IsActiveAndEnabled()) Engine::Touch(component, *other, hook);
            }
        };
        const auto holderOf = [](const Collider& collider) { // a body hears of what its parts touch
            const auto body = collider.Object().InParents<Body>();
            return body ? Ref<SceneObject>(&body->Object()) : Ref<SceneObject>(&collider.Object());
        };
        const Ref<SceneObject> one = holderOf(a), other = holderOf(b);
        tellObject(one, second);
        tellObject(other, first);
        if (first && second && &first->Object() != one.Get()) tellObject(&first->Object(), second);
        if (first && second && &second->Object() != other.Get()) tellObject(&second->Object(), first);
    }

    static void Fly(Body& body, float seconds) {
        const Vec3 pull = (body.HasGravity ? Vec3(0, -Gravity, 0) : Vec3(0)) + body.Force / body.Mass;
        SceneObject& object = body.Object();
        object.SetPosition(object.Position() + body.Velocity * seconds + pull * (seconds * seconds / 2));
        body.Velocity += pull * seconds;
        if (body.Spin != Vec3(0)) object.SetRotation(FromEuler(body.Spin * seconds) * object.Rotation());
    }

    void Step(float seconds) {
        for (Known& known : Colliders) {
            const Stand now = StandOf(*known.Shape);
            known.Before = std::exchange(known.IsNew, false) ? now : known.Now;
            known.Now = now;
            known.Size = SizeOf(known.Shape->Object().LocalToWorld());
        }
        const auto bodies = Registered<Body>();
        for (Body* const listed : bodies) {
            if (std::find(Registered<Body>().begin(), Registered<Body>().end(), listed) == Registered<Body>().end())
                continue; // a contact has ended it
            const Ref<Body> body(listed);
            const Vec3 from = body->After;
            if (!body->Kinematic && !body->IsFrozen) Fly(*body, seconds);
            Vec3 to = body->Object().Position();
            SceneObject* const parent = body->Object().Parent().Get();
            const bool isJump = body->HasJumped || parent != body->ParentBefore || glm::length(to - from) > LongestStep;
            body->ParentBefore = parent;
            body->HasJumped = false;
            Look(body, isJump ? to : from, to);
            if (!body) continue;
            body->After = body->Object().Position();
        }
    }

    void Look(const Ref<Body>& body, Vec3 from, Vec3 to) {
        std::vector<Contact> contacts;
        std::vector<Ref<Collider>> touching;
        for (Collider* part : PartsOf(*body)) {
            const float radius = RadiusOf(*part);
            const Vec3 offset = Vec3(part->Object().LocalToWorld() * Vec4(part->LocalExtent().Centre, 1)) - to;
            for (const Known& other : Colliders) {
                if (other.Shape->Object().InParents<Body>() == body) continue;
                const Vec3 start = other.Before.In(from + offset), end = other.Now.In(to + offset); // as the other one sees it
                const Bounds extent = other.Shape->LocalExtent();
                const Vec3 half = extent.Size * other.Size * 0.5f + Vec3(radius), centre = extent.Centre * other.Size;
                if (glm::any(glm::lessThan(glm::max(start, end), centre - half)) ||
                    glm::any(glm::greaterThan(glm::min(start, end), centre + half)))
                    continue;
                const float at = Sweep(*other.Shape, other.Size, start, end, radius);
                if (at > 1) continue;
                if (other.Shape->Distance(end, other.Size) < radius + Nearly) touching.emplace_back(other.Shape);
                contacts.push_back({at, part, other.Shape});
            }
        }
        std::stable_sort(contacts.begin(), contacts.end(), [](const Contact& a, const Contact& b) { return a.At < b.At; });
        const auto touched = std::exchange(body->Touched, touching);
        const auto has = [](const std::vector<Ref<Collider>>& list, const Ref<Collider>& one) {
            return std::find(list.begin(), list.end(), one) != list.end();
        };
        for (const Contact& contact : contacts) {
            if (!body || !contact.Mine || !contact.Other) continue;
            const bool isNew = !has(touched, contact.Other), isTrigger = contact.Other->IsTrigger || contact.Mine->IsTrigger;
            if (!isTrigger && !body->IsKinematic() && !body->IsFrozen)
                Bounce(*body, *contact.Mine, *contact.Other, from + (to - from) * contact.At);
            if (isNew) Tell(*contact.Mine, *contact.Other, isTrigger ? Engine::Contact::Enters : Engine::Contact::Hits);
            if (isNew && isTrigger && body && contact.Mine && contact.Other && !has(touching, contact.Other)) // straight through
                Tell(*contact.Mine, *contact.Other, Engine::Contact::Leaves);
            if (!isTrigger && body && !body->IsKinematic()) break; // it goes another way from here
        }
        for (const auto& old : touched)
            if (body && old && old->IsActiveAndEnabled() && old->IsTrigger && !has(touching, old))
                if (const auto parts = PartsOf(*body); !parts.empty()) Tell(*parts.front(), *old, Engine::Contact::Leaves);
    }

    void Bounce(Body& body, const Collider& part, const Collider& other, Vec3 at) {
        const auto known =
            std::find_if(Colliders.begin(), Colliders.end(), [&](const Known& each) { return each.Shape == &other; });
        if (known == Colliders.end()) return;
        const Vec3 centre = known->Now.In(at);
        const Vec3 normal = known->Now.Turn * NormalAt(other, known->Size, centre);
        const float into = glm::dot(body.Velocity, normal);
        if (into >= 0) return; // on its way off
        const float depth = RadiusOf(part) - other.Distance(centre, known->Size);
        body.Object().SetPosition(at + normal * std::max(0.0f, depth));
        const Vec3 along = body.Velocity - normal * into;
        const float back = into > -0.5f ? 0 : -into * other.Bounce; // it comes to rest
        const float lost = std::min(1.0f, other.Friction * (1 + other.Bounce) * -into / std::max(glm::length(along), 0.001f));
        body.Velocity = along * (1 - lost) + normal * back;
    }
};

namespace {
[[maybe_unused]] const bool TakesTurns = OnTurn(Turn::FixedStep, 0, [](float seconds) { PhysicsWorld::The().Step(seconds); });
} // namespace

void Collider::OnEnable() {
    const Stand stand = StandOf(*this);
    PhysicsWorld::The().Colliders.push_back({this, stand, stand, SizeOf(Object().LocalToWorld())});
}
void Collider::OnDisable() {
    std::erase_if(PhysicsWorld::The().Colliders, [this](const Known& known) { return known.Shape == this; });
}
void Body::OnEnable() {
    Registered<Body>().push_back(this);
    After = Object().Position();
    ParentBefore = Object().Parent().Get();
    HasJumped = true;
}
void Body::OnDisable() {
    std::erase(Registered<Body>(), this);
    Touched.clear();
}
void Body::SetKinematic(bool kinematic) {
    if (Kinematic == kinematic) return;
    Kinematic = kinematic;
    Velocity = Spin = Vec3(0);
}

std::optional<RayHit> CastRay(Vec3 from, Vec3 direction, float length, LayerMask layers) {
    const Vec3 way = Normalised(direction);
    std::optional<RayHit> nearest;
    for (const Known& known : PhysicsWorld::The().Colliders) {
        const SceneObject& object = known.Shape->Object();
        if (!(layers >> object.Layer & 1)) continue;
        const Stand stand = StandOf(*known.Shape);
        const float reach = nearest ? nearest->Distance : length;
        const float at = Sweep(*known.Shape, SizeOf(object.LocalToWorld()), stand.In(from), stand.In(from + way * reach), 0);
        if (at <= 1) nearest = RayHit{known.Shape, from + way * (at * reach), at * reach};
    }
    return nearest;
}

DESCRIBE(Collider, IsTrigger, Bounce, Friction)
DESCRIBE(BoxCollider, Centre, Size)
DESCRIBE(SphereCollider, Centre, Radius)
DESCRIBE(CapsuleCollider, Centre, Radius, Height)
DESCRIBE(MeshCollider, Shape)
DESCRIBE(Body, HasGravity, IsFrozen, Mass, Velocity, Spin, Force, StartsKinematic)
