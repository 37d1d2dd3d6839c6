// Colliders, bodies that detect contacts with them, and ray casts.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/physics/Layers.h"

class Collider : public Behaviour {
public:
    bool IsTrigger = false;
    float Bounce = 0.4f, Friction = 0.2f;
    Bounds Extent() const; // the bounding box in world coordinates
    // The distance from a point to the surface, below 0 inside. The point is relative to the object's position and rotation,
    // but not to its scale, which is `size`.
    virtual float Distance(Vec3 point, Vec3 size) const = 0;
    virtual Bounds LocalExtent() const = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
class BoxCollider : public Collider {
public:
    Vec3 Centre{0}, Size{1};
    float Distance(Vec3 point, Vec3 size) const override;
    Bounds LocalExtent() const override { return {Centre, Size}; }
};
class SphereCollider : public Collider {
public:
    Vec3 Centre{0};
    float Radius = 0.5f;
    float Distance(Vec3 point, Vec3 size) const override;
    Bounds LocalExtent() const override { return {Centre, Vec3(2 * Radius)}; }
};
class CapsuleCollider : public Collider { // an upright capsule, along the object's y axis
public:
    Vec3 Centre{0};
    float Radius = 0.5f, Height = 2;
    float Distance(Vec3 point, Vec3 size) const override;
    Bounds LocalExtent() const override { return {Centre, {2 * Radius, std::max(Height, 2 * Radius), 2 * Radius}}; }
};
struct Mesh;
class MeshCollider : public Collider { // the mesh must be convex
public:
    std::shared_ptr<const Mesh> Shape;
    float Distance(Vec3 point, Vec3 size) const override;
    Bounds LocalExtent() const override;

private:
    struct Face {
        Vec3 Normal;
        float Offset;
    };
    mutable std::vector<Face> Faces;
    mutable const Mesh* MeshOfCachedFaces = nullptr;
};

// Detects contacts with colliders along its whole path in each fixed step, so that even a fast ball cannot pass through a bat.
class Body : public Behaviour {
public:
    bool HasGravity = true, IsFrozen = false;
    float Mass = 1;
    Vec3 Velocity{0}, Spin{0}, Force{0};
    bool StartsKinematic = true; // kinematic: moved by the game, not by forces
    bool IsKinematic() const { return Kinematic; }
    void SetKinematic(bool kinematic); // a body that stops being kinematic starts at rest
    void AddVelocity(Vec3 change) { Velocity += change; }
    void AddImpulse(Vec3 impulse) { Velocity += impulse / Mass; }

protected:
    void Awake() override { Kinematic = StartsKinematic; }
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct PhysicsWorld;
    friend class Collider;
    bool Kinematic = true, WasJustEnabled = true;
    Vec3 LastPosition{0}; // the position after the last fixed step
    SceneObject* LastParent = nullptr;
    std::vector<Ref<Collider>> TouchedColliders;
};
struct RayHit {
    Ref<Collider> Hit;
    Vec3 Point{0};
    float Distance = 0;
};
std::optional<RayHit> CastRay(Vec3 from, Vec3 direction, float length, LayerMask layers = ~0u);
