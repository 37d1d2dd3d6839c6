// A small stadium with everything that the engine can draw, to check it at a glance and to measure how fast it is drawn.
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/MeshBuilder.h"

// Builds the whole scene in code when it wakes. The scenery methods fill `MeshBuilder`s and hand
// them to `Add`, which makes a child object that draws the mesh; `AddCharacter` makes its own
// renderers, because its meshes need joints. Afterwards, `Update` only moves the `Ball` and the
// joints collected in `BendingJoints`.
class LookScene : public Behaviour {
public:
    // `Rows` also moves the roof of the grandstand outwards and upwards.
    int Figures = 3, Rows = 24;
    bool IsNight = false;

protected:
    void Awake() override {
        RenderingSettings::Sky = ::Load<Material>(IsNight ? "materials/sky-night" : "materials/sky-day");
        RenderingSettings::HasFog = true;
        RenderingSettings::Fog = IsNight ? Colour{0.05f, 0.07f, 0.12f, 1} : Colour{0.72f, 0.82f, 0.9f, 1};
        // By day, the ambient light and the floodlit area keep the values that they already have.
        if (IsNight) {
            RenderingSettings::SkyAmbient = {0.3f, 0.34f, 0.45f, 1};
            RenderingSettings::GroundAmbient = {0.25f, 0.27f, 0.24f, 1};
            RenderingSettings::FloodlitAreaRadius = 100;
        }
        RenderingSettings::FogStart = 60;
        RenderingSettings::FogEnd = 900;
        AddGround();
        AddGrandstand();
        AddTrees();
        AddStumpsBallAndEffects();
        if (IsNight) AddFloodlights();
        for (int i = 0; i < Figures; ++i) AddCharacter(i);
    }

    void Update() override {
        const float now = static_cast<float>(Time::Now());
        // The index shifts each joint's swing about x by one radian, so the bend runs along the
        // chain as a wave. The swing about z is the same for all joints at any moment.
        for (size_t i = 0; i < BendingJoints.size(); ++i)
            BendingJoints[i]->SetLocalRotation(
                FromEuler({12 * std::sin(now * 2 + static_cast<float>(i)), 0, 9 * std::sin(now * 1.3f)}));
        // The height stays between 0.6 and 1.6, and the absolute value makes it turn sharply at
        // the bottom, like a bounce. z stays between -7 and -1.
        Ball->SetPosition({0.6f * std::sin(now * 5), 0.6f + std::abs(std::sin(now * 6)), -4 + 3 * std::cos(now * 5)});
    }

private:
    std::vector<Ref<SceneObject>> BendingJoints;
    Ref<SceneObject> Ball;

    Ref<Renderer> Add(const char* name, MeshBuilder& mesh, std::shared_ptr<Material> material, bool castsShadows = true) {
        const auto renderer = SceneObject::Create(name, &Object())->Add<Renderer>();
        renderer->Shape = mesh.Finish();
        renderer->Materials = {std::move(material)};
        renderer->CastsShadows = castsShadows;
        return renderer;
    }
    static std::shared_ptr<Material> CreatePlainMaterial(float gloss = 0) {
        auto material = std::make_shared<Material>("Lit");
        material->Set("_Gloss", gloss);
        return material;
    }

    void AddGround() {
        MeshBuilder ground, pitch, rope;
        ground.Disc({0, 0, 0}, 90, {}, 48);
        Add("Ground", ground, ::Load<Material>("materials/grass"), false);
        // Raised by 0.01 so that the pitch does not flicker against the ground at height 0. The
        // last argument repeats the corner and the size of the quad, 3.8 by 24.
        pitch.Quad({-1.9f, 0.01f, -12}, {-1.9f, 0.01f, 12}, {1.9f, 0.01f, 12}, {1.9f, 0.01f, -12}, {}, {-1.9f, -12, 3.8f, 24});
        Add("Pitch", pitch, ::Load<Material>("materials/pitch"), false);
        std::vector<Vec3> way;
        // 96 steps of 0.0654498 radians make a full turn, so the last of the 97 points falls on
        // the first and closes the ring. The height equals the radius of the rope, 0.12, so it
        // rests on the ground.
        for (int i = 0; i <= 96; ++i) {
            const float turn = static_cast<float>(i) * 0.0654498f;
            way.emplace_back(68 * std::sin(turn), 0.12f, 68 * std::cos(turn));
        }
        rope.Tube(way, 0.12f, {0.95f, 0.95f, 0.95f}, 6);
        Add("Rope", rope, CreatePlainMaterial());
    }

    // One stand around the whole ground, with spectators and a roof that has gaps.
    void AddGrandstand() {
        MeshBuilder steps, crowd, roof;
        const Colour concrete{0.62f, 0.62f, 0.64f}, seat{0.16f, 0.3f, 0.55f};
        constexpr int pieces = 48;
        float seats = 0;
        for (int k = 0; k < pieces; ++k) {
            // Piece 48 lies at a full turn, on the same spot as piece 0, so the last piece closes
            // the ring.
            const auto at = [&](int piece, float radius, float height) {
                const float turn = 6.2831853f * static_cast<float>(piece) / pieces;
                return Vec3(radius * std::sin(turn), height, radius * std::cos(turn));
            };
            const Colour shirts = k % 3 == 0 ? Colour{0.8f, 0.2f, 0.2f, 0.85f} : Colour{0.2f, 0.35f, 0.7f, 0.85f};
            for (int row = 0; row < Rows; ++row) {
                // With 24 rows, the last one has radius 76 + 0.8 * 23 = 94.4 and height 1.2 + 0.42
                // * 23 = 10.86. Each row adds a riser and a flat surface that ends where the next
                // riser begins.
                const float radius = 76 + 0.8f * static_cast<float>(row), height = 1.2f + 0.42f * static_cast<float>(row);
                steps.Quad(at(k, radius, height - 0.42f), at(k, radius, height), at(k + 1, radius, height),
                           at(k + 1, radius, height - 0.42f), concrete);
                steps.Quad(at(k, radius, height), at(k, radius + 0.8f, height), at(k + 1, radius + 0.8f, height),
                           at(k + 1, radius, height), seat);
                // The number of whole places, each at least 0.55 wide: at radius 76 a piece is
                // about 9.94 wide, which gives 18. `seats` runs on through all rows and pieces, so
                // no two strips get the same range.
                const float width = std::floor(glm::distance(at(k, radius, 0), at(k + 1, radius, 0)) / 0.55f);
                crowd.Quad(at(k, radius + 0.5f, height), at(k, radius + 0.5f, height + 1.6f),
                           at(k + 1, radius + 0.5f, height + 1.6f), at(k + 1, radius + 0.5f, height), shirts,
                           {seats, 0, width, 1});
                seats += width;
            }
            // Every fourth piece has neither roof nor back wall, which leaves 12 gaps.
            if (k % 4 == 3) continue;
            const float far = 78 + 0.8f * static_cast<float>(Rows), high = 9 + 0.42f * static_cast<float>(Rows);
            roof.Quad(at(k, far - 16, high + 1), at(k, far, high), at(k + 1, far, high), at(k + 1, far - 16, high + 1),
                      {0.9f, 0.9f, 0.92f});
            // The underside: 0.2 lower and with the corners in reverse order, so that it faces
            // down.
            roof.Quad(at(k + 1, far - 16, high + 0.8f), at(k + 1, far, high - 0.2f), at(k, far, high - 0.2f),
                      at(k, far - 16, high + 0.8f), {0.6f, 0.62f, 0.66f});
            roof.Quad(at(k, far, 0), at(k, far, high), at(k + 1, far, high), at(k + 1, far, 0), {0.75f, 0.74f, 0.72f});
        }
        Add("Steps", steps, CreatePlainMaterial(), false);
        Add("Roof", roof, CreatePlainMaterial());
        Add("Crowd", crowd, std::make_shared<Material>("Crowd"), false);
    }

    void AddFloodlights() {
        MeshBuilder poles, lamps;
        for (const float side : {-1.0f, 1.0f})
            for (const float end : {-1.0f, 1.0f}) {
                const Vec3 foot(side * 75, 0, end * 80), top(foot.x, 42, foot.z), inwards = Normalised(-top);
                poles.Cylinder(foot, top, 0.8f, {0.6f, 0.62f, 0.66f}, 8, 0.5f);
                const Vec3 across = Normalised(glm::cross(Vec3(0, 1, 0), inwards));
                // Four rows of six lamps: `i % 6` minus 2.5 runs from -2.5 to 2.5, which centres
                // each row on the pole, and `i / 6` lifts each row by another 1.2.
                for (int i = 0; i < 24; ++i)
                    lamps.Glow(top + across * (static_cast<float>(i % 6) - 2.5f) * 1.4f +
                                   Vec3(0, static_cast<float>(i / 6) * 1.2f, 0),
                               inwards, {1, 0.98f, 0.92f, 1});
            }
        Add("Poles", poles, CreatePlainMaterial());
        Add("Lamps", lamps, std::make_shared<Material>("Glow"), false);
    }

    void AddTrees() {
        MeshBuilder tree;
        tree.Cylinder({0, 0, 0}, {0, 6, 0}, 0.35f, {0.36f, 0.27f, 0.2f}, 6);
        for (int i = 0; i < 5; ++i)
            tree.Sphere({std::sin(static_cast<float>(i) * 2.4f) * 1.8f, 7 + static_cast<float>(i) * 0.9f,
                         std::cos(static_cast<float>(i) * 2.4f) * 1.8f},
                        2.6f, {0.22f, 0.34f + 0.02f * static_cast<float>(i), 0.14f}, 8);
        const auto renderer = Add("Trees", tree, CreatePlainMaterial(), false);
        renderer->Instances = std::make_shared<MeshInstances>();
        // The step is the golden angle, so the trees spread without lining up in spokes. The
        // factor 37 scatters the distances between 118 and 167: tree 1 gets 155 and tree 2 gets
        // 142.
        for (int i = 0; i < 90; ++i) {
            const float turn = static_cast<float>(i) * 2.39996f, radius = 118 + static_cast<float>(i * 37 % 50),
                        size = 1.5f + static_cast<float>(i % 5) * 0.25f;
            renderer->Instances->InstanceTransforms.push_back(Mat4(Vec4(size, 0, 0, 0), Vec4(0, size, 0, 0), Vec4(0, 0, size, 0),
                                                                   Vec4(radius * std::sin(turn), 0, radius * std::cos(turn), 1)));
        }
    }

    void AddStumpsBallAndEffects() {
        // The two sets stand 20.12 apart, the length of a cricket pitch in metres.
        for (const float end : {-10.06f, 10.06f}) {
            MeshBuilder stumps;
            for (int i = -1; i <= 1; ++i)
                stumps.Cylinder({0.115f * static_cast<float>(i), 0, end}, {0.115f * static_cast<float>(i), 0.71f, end}, 0.019f,
                                {0.95f, 0.85f, 0.6f}, 12);
            Add("Stumps", stumps, CreatePlainMaterial(0.3f));
        }
        MeshBuilder box, ball, shiny;
        box.Box({-3.2f, 0.4f, -6}, Vec3(0.8f), {0.9f, 0.9f, 0.92f});
        Add("Box", box, CreatePlainMaterial());
        shiny.Sphere({3, 0.35f, -6}, 0.35f, {0.75f, 0.1f, 0.1f}, 32);
        Add("Sphere", shiny, CreatePlainMaterial(0.6f));
        // Built around the origin, unlike the other shapes here, because `Update` sets the
        // position of the object itself.
        ball.Sphere({0, 0, 0}, 0.07f, {0.7f, 0.08f, 0.08f}, 16);
        Ball = &Add("Ball", ball, CreatePlainMaterial(0.6f))->Object();
        const auto trail = Ball->Add<Trail>();
        trail->Seconds = 0.25f;
        trail->Width = 0.1f;
        const auto dust = SceneObject::Create("Dust", &Object())->Add<Particles>();
        dust->Object().SetPosition({-1.5f, 0, -5});
        dust->From = {0.75f, 0.68f, 0.55f, 0.5f};
        dust->To = {0.75f, 0.68f, 0.55f, 0};
        dust->Growth = 4;
        dust->Loops = true;
        dust->Play();
        const auto line = SceneObject::Create("Line", &Object())->Add<Line>();
        // The points form an arc: height 0.1 at both ends and 0.1 + 0.02 * 100 = 2.1 in the
        // middle, at `i` = 10.
        for (int i = 0; i <= 20; ++i)
            line->Points.emplace_back(1.2f, 0.1f + 0.02f * static_cast<float>(i * (20 - i)), -9 + static_cast<float>(i) * 0.5f);
        line->From = {0.2f, 0.6f, 1, 0.8f};
        line->To = {1, 0.9f, 0.2f, 0.8f};
        line->Width = 0.06f;
    }

    // A character made of a bending tube with a chain of joints. It has several meshes, like a player with an outfit.
    void AddCharacter(int number) {
        constexpr int joints = 20, parts = 6;
        const auto figure = SceneObject::Create("Figure", &Object());
        // The first three figures stand 2.5 from a common centre. The fourth is 12 + 3 * 2.5 =
        // 19.5 away, and later ones are further out.
        const float turn = static_cast<float>(number) * 2.39996f,
                    away = number < 3 ? 2.5f : 12 + static_cast<float>(number) * 2.5f;
        figure->SetPosition({away * std::sin(turn), 0, away * std::cos(turn) - 3});
        std::vector<Ref<SceneObject>> chain;
        std::vector<Mat4> back;
        for (int i = 0; i < joints; ++i) {
            chain.push_back(SceneObject::Create("Joint", i == 0 ? figure : chain.back()));
            chain.back()->SetLocalPosition({0, i == 0 ? 0 : 0.09f, 0});
            // Undoes the rest position of joint `i`, which is 0.09 * `i` above the foot of the
            // figure. It has to match the offsets in the chain, or the mesh would be distorted
            // even without bending.
            back.push_back(glm::inverse(
                Mat4(Vec4(1, 0, 0, 0), Vec4(0, 1, 0, 0), Vec4(0, 0, 1, 0), Vec4(0, 0.09f * static_cast<float>(i), 0, 1))));
            if (i % 3 == 1) BendingJoints.push_back(chain.back());
        }
        for (int part = 0; part < parts; ++part) {
            MeshBuilder tube;
            std::vector<Vec3> way;
            for (int i = 0; i <= 12; ++i)
                way.emplace_back(0, 0.3f * static_cast<float>(part) + 0.025f * static_cast<float>(i), 0);
            tube.Tube(way, 0.13f + 0.03f * static_cast<float>(part % 2),
                      Lerp(Colour{0.9f, 0.9f, 0.86f}, Colour{0.15f, 0.3f, 0.6f}, static_cast<float>(part) / 5), 20);
            const auto mesh = tube.Finish();
            for (const Vec3& point : mesh->Points) {
                // Shares each point between two neighbouring joints: at height 0.4, `joint` is
                // 4.44, so joint 4 gets 142 of 255 and joint 5 gets 113. The clamp keeps `first`
                // at 18 or less, so that `first + 1` is still one of the 20 joints.
                const float joint = std::clamp(point.y / 0.09f, 0.0f, joints - 1.001f), share = joint - std::floor(joint);
                const auto first = static_cast<uint8_t>(joint), much = static_cast<uint8_t>(share * 255);
                mesh->Joints.push_back({first, static_cast<uint8_t>(first + 1), 0, 0});
                mesh->JointWeights.push_back({static_cast<uint8_t>(255 - much), much, 0, 0});
            }
            mesh->InverseBindMatrices = back;
            const auto renderer = SceneObject::Create("Part", figure)->Add<Renderer>();
            renderer->Shape = mesh;
            renderer->Materials = {CreatePlainMaterial(0.1f)};
            // All six parts follow the same chain. The joint numbers in the mesh are indices in
            // this list and in `InverseBindMatrices`, so both need the same order.
            renderer->Joints = chain;
        }
    }
};
DESCRIBE(LookScene, Figures, Rows, IsNight)
