// Puts up a ground from its description, below its own object. Objects that stand there already are filled in, so that a scene
// can switch them, light them and hang things on them: "Pitch", "Boards", "Glows" ...
#pragma once

struct GroundPlan;
struct Mesh;
class Material;
class Renderer;

class Ground : public Behaviour {
public:
    std::string Plan; // grounds/...; empty: the one that is chosen
    std::shared_ptr<Material> Grass, Solid, Crowd, Glass, Towns, Boards, Ribbons, Screens, Lamps, Glows, Paint, Flags;

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    Ref<Renderer> Add(const char* name, std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material, bool castsShadows);
    void AddTrees(const GroundPlan& plan);
    std::shared_ptr<const GroundPlan> Described() const;
    float Excitement = 0;
};
