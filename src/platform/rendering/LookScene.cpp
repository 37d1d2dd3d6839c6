// A few shapes under the sky, to see at a glance whether drawing works.
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"

class LookScene : public Behaviour {
protected:
    void Awake() override {
        Scenery::Sky = Load<Material>("materials/sky-day");
        Scenery::HasFog = true;
        MeshBuilder ground;
        ground.Quad({-100, 0, -100}, {-100, 0, 100}, {100, 0, 100}, {100, 0, -100});
        Add("Ground", ground, Load<Material>("materials/grass"));
        MeshBuilder shapes;
        for (int i = -1; i <= 1; ++i) shapes.Cylinder({0.115f * static_cast<float>(i), 0, 0}, {0.115f * static_cast<float>(i), 0.71f, 0}, 0.019f, {0.95f, 0.85f, 0.6f}, 12);
        shapes.Sphere({0.6f, 0.4f, 0.2f}, 0.4f, {0.75f, 0.1f, 0.1f}, 32);
        shapes.Box({-1, 0.5f, 0.5f}, Vec3(1), {0.9f, 0.9f, 0.92f});
        auto shiny = std::make_shared<Material>("Lit");
        shiny->Set("_Gloss", 0.6f);
        Add("Shapes", shapes, shiny);
    }

private:
    void Add(const char* name, MeshBuilder& mesh, std::shared_ptr<Material> material) {
        const auto renderer = SceneObject::Create(name, &Object())->Add<Renderer>();
        renderer->Shape = mesh.Finish();
        renderer->Materials = {std::move(material)};
    }
};
DESCRIBE(LookScene)
