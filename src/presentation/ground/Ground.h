// Builds a ground from its description. Each mesh becomes a child object, such as "Pitch", "Boards" or "Glows". If the scene
// already has a child of that name, the mesh is given to this child, which may have components such as lights.
#pragma once

struct GroundPlan;
struct Mesh;
class Material;
class Renderer;

class Ground : public Behaviour {
public:
    std::string Plan; // path of the description (grounds/...); empty for the ground that was chosen for the match
    std::shared_ptr<Material> Grass, Solid, Crowd, Glass, Towns, Boards, Ribbons, Screens, Lamps, Glows, Paint, Flags;

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    Ref<Renderer> Add(const char* name, std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material, bool castsShadows);
    void AddTrees(const GroundPlan& plan);
    std::shared_ptr<const GroundPlan> LoadPlan() const;
    float CrowdExcitement = 0;
};
