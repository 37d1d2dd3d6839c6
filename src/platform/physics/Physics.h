// Colliders, the bodies that look for contacts, and rays.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

class Collider : public Behaviour {
public:
    bool IsTrigger = false;
    float Bounce = 0.4f, Friction = 0.2f;
    Bounds Extent() const;
};
class BoxCollider : public Collider {
public:
    Vec3 Centre{0}, Size{1};
};
class SphereCollider : public Collider {
public:
    Vec3 Centre{0};
    float Radius = 0.5f;
};
class CapsuleCollider : public Collider {
public:
    Vec3 Centre{0};
    float Radius = 0.5f, Height = 2;
};
struct Mesh;
class MeshCollider : public Collider {
public:
    std::shared_ptr<const Mesh> Shape;
};
class Body : public Behaviour {
public:
    bool HasGravity = true, IsFrozen = false;
    float Mass = 1;
    Vec3 Velocity{0}, Spin{0}, Force{0};
    bool IsKinematic() const;
    void SetKinematic(bool kinematic);
    void AddVelocity(Vec3 change);
    void AddImpulse(Vec3 impulse);
};
struct RayHit {
    Ref<Collider> Hit;
    Vec3 Point{0};
    float Distance = 0;
};
std::optional<RayHit> CastRay(Vec3 from, Vec3 direction, float length, LayerMask layers = ~0u);
