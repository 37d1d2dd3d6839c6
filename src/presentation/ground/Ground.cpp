#include "presentation/ground/Ground.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/Instancer.h"
#include "presentation/StadiumEnums.h"
#include "presentation/ground/GroundMeshes.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"

DESCRIBE(SeatingTierPlan, Rows, Lift, Back, Step, Rise, Boxes, HasRibbon, Filled)
DESCRIBE(StandPlan, From, To, Distance, IsStraight, IsBank, Tiers, Seats, SecondSeats, Wall, Shirts, Roof, RoofHeight, RoofDepth,
         RoofTint, HasLamps, IsTower)
DESCRIBE(FloodlightPylonPlan, Angle, Distance, Height)
DESCRIBE(BigScreenPlan, Angle, Distance, Height, Width, Tall)
DESCRIBE(TreesPlan, From, To, Near, Far, Height, Count, ArePines, Tint)
DESCRIBE(HillsPlan, Distance, Height, Rough, Foot, Top, Seed)
DESCRIBE(SkylinePlan, From, To, Near, Far, Lowest, Highest, Count)
DESCRIBE(WaterPlan, From, To, Distance, Tint)
DESCRIBE(GroundPlan, Name, Scene, Key, Line, Place, Rent, Gate, Park, Parks, Water, LampHeight, Rope, Boards, Grass, Stripe,
         Around, StripeWidth, StripeKind, Adverts, Stands, Pylons, Screens, Trees, Hills, Skylines)
DESCRIBE(Ground, Plan, Grass, Solid, Crowd, Glass, Towns, Boards, Ribbons, Screens, Lamps, Glows, Paint, Flags)

Ref<Renderer> Ground::Add(const char* name, std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material,
                          bool castsShadows) {
    Ref<SceneObject> object = Object().Find(name);
    if (!object) object = SceneObject::Create(name, &Object());
    object->Layer = Object().Layer;
    Ref<Renderer> renderer = object->Get<Renderer>();
    if (!renderer) renderer = object->Add<Renderer>();
    renderer->Shape = std::move(mesh);
    renderer->CastsShadows = castsShadows;
    if (material) renderer->Materials = {std::move(material)};
    return renderer;
}

std::shared_ptr<const GroundPlan> Ground::LoadPlan() const { return Plan.empty() ? Grounds::Chosen() : Load<GroundPlan>(Plan); }

void Ground::Awake() {
    const auto plan = LoadPlan();
    if (!plan) return;
    RenderingSettings::FloodlightHeight = plan->LampHeight;
    CGameSettings::m_BoundaryCheck = plan->Rope;
    GameplayConstants::Config::BoundaryBannerDistance = plan->Boards;
    GroundMeshes meshes;
    meshes.AddField(*plan);
    for (const StandPlan& stand : plan->Stands) meshes.AddStand(stand);
    for (const FloodlightPylonPlan& pylon : plan->Pylons) meshes.AddFloodlightPylon(pylon);
    for (const BigScreenPlan& screen : plan->Screens) meshes.AddBigScreen(screen);
    for (const HillsPlan& hills : plan->Hills) meshes.AddHills(hills);
    for (const SkylinePlan& skyline : plan->Skylines) meshes.AddSkyline(skyline);

    Add("Grass", meshes.Grass.Finish(), Grass, false);
    Add("Pitch", meshes.Pitch.Finish(), nullptr, false);
    Add("Stands", meshes.Solid.Finish(), Solid, false);
    Add("Crowd", meshes.Crowd.Finish(), Crowd, false);
    Add("Roofs", meshes.RoofsAndPylons.Finish(), Solid, true);
    Add("Glass", meshes.Glass.Finish(), Glass, false);
    Add("Land", meshes.Landscape.Finish(), Solid, false);
    Add("Towns", meshes.Towns.Finish(), Towns, false);
    Add("Lamps", meshes.Lamps.Finish(), Lamps, false);
    Add("Glows", meshes.Glows.Finish(), Glows, false);
    Add("Flags", meshes.Flags.Finish(), Flags, false);
    Add("Paint", meshes.Paint.Finish(), Paint, false)
        ->UniqueMaterial()
        .Set("_MainTex", PaintWords(plan->Adverts.empty() ? plan->Name : plan->Adverts.back()));
    const auto adverts = PaintAdverts(plan->Adverts);
    const auto hangUp = [&](const Ref<Renderer>& boards, const std::shared_ptr<Material>& material) {
        if (!boards->Materials.empty()) return; // keeps downloaded adverts that are shown there already
        boards->Materials = {material};
        boards->UniqueMaterial().Set("_MainTex", adverts);
    };
    hangUp(Add("Boards", meshes.Boards.Finish(), nullptr, false), Boards);
    hangUp(Add("Ribbons", meshes.Ribbons.Finish(), nullptr, false), Ribbons);
    Add("Screens", meshes.Screens.Finish(), Screens, false)->UniqueMaterial().Set("_MainTex", PaintBigScreen(plan->Name));
    AddTrees(*plan);
}

void Ground::AddTrees(const GroundPlan& plan) {
    for (size_t i = 0; i < plan.Trees.size(); ++i) {
        const TreesPlan& trees = plan.Trees[i];
        const auto wood = SceneObject::Create("Trees", &Object())->Add<Instancer>();
        wood->Object().Layer = Object().Layer;
        wood->meshToDraw = BuildTree(trees.ArePines, trees.Tint, static_cast<int>(i));
        wood->material = {Solid};
        wood->matTest = PlaceTrees(trees, static_cast<int>(i));
        wood->UseLODs = true;
        wood->CastsShadows = false;
    }
}

// Colours the outfield as the plan says, and adapts the ground to floodlights and rain.
void Ground::Start() {
    const auto plan = LoadPlan();
    const Ref<SceneObject> grass = Object().Find("Grass");
    if (!plan || !grass) return;
    // roofs cast no shadows at night, because the floodlights shine past them onto the field
    Object().Find("Roofs")->Get<Renderer>()->CastsShadows = RenderingSettings::FloodlitAreaRadius == 0;
    // floodlights change the colour of the field, so the grass beside it gets the same tint
    if (RenderingSettings::FloodlitAreaRadius > 0)
        Object().Find("Land")->Get<Renderer>()->UniqueMaterial().Set("_TintColor", Colour{0.56f, 0.7f, 0.87f, 1});
    Material& look = grass->Get<Renderer>()->UniqueMaterial();
    const auto tinted = [](Colour colour) {
        const bool isWet = CGameSettings::OutfieldType == OutfieldType::Wet;
        return isWet ? Colour{colour.R * 0.8f, colour.G * 0.92f, colour.B * 0.85f, 1} : colour;
    };
    look.Set("_Color", tinted(plan->Grass));
    look.Set("_StripeColor", tinted(plan->Stripe));
    look.Set("_StripeWidth", plan->StripeWidth);
    look.Set("_StripeKind", static_cast<float>(plan->StripeKind));
}

// Spectators jump up when the ball crosses the rope or a wicket falls, and slowly sit down again.
void Ground::Update() {
    const bool isLoud = CGameSettings::m_bBoundaryHit || (CGameSettings::WicketType >= CGameSettings::EWicketType::CATCH &&
                                                          CGameSettings::WicketType <= CGameSettings::EWicketType::RUNOUT);
    const float before = CrowdExcitement;
    CrowdExcitement += ((isLoud ? 0.8f : 0.06f) - CrowdExcitement) * std::min(1.0f, Time::Delta() * (isLoud ? 3.0f : 0.4f));
    if (!Crowd || before == CrowdExcitement) return;
    Crowd->Set("_Excitement", CrowdExcitement);
    Crowd->Set("_Flash", RenderingSettings::FloodlitAreaRadius > 0 ? 0.15f + CrowdExcitement : 0.0f);
}
