// A stadium with fifteen people in their positions, without a match, to look at it and to measure how fast it is drawn.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "foundation/ModeEnums.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"
#include "presentation/StadiumEnums.h"
#include "presentation/figure/AnimationSheet.h"

// `Awake` puts the chosen look into the shared `CGameSettings`, loads the stadium and then adds
// stumps and people below this object. `LateUpdate` finds the people again by the name "People";
// with `HasPeople` off there is nothing to find, and it returns at once.
class GroundView : public Behaviour {
public:
    CGameSettings_EGameScenes Stadium = CGameSettings_EGameScenes::GameScene_07_V1;
    ::DayMode Day = DayMode::Afternoon;
    ::PitchType Pitch = PitchType::Hard;
    ::OutfieldType Outfield = OutfieldType::None;
    bool HasPeople = true; // adds players, umpires and stumps

protected:
    void Awake() override {
        // The settings are written before the stadium is loaded, so that whatever reads them
        // during loading finds the choice of this view.
        CGameSettings::m_SelectedStadiumScene = Stadium;
        CGameSettings::m_SelectedDayMode = Day;
        CGameSettings::PitchType = Pitch;
        CGameSettings::OutfieldType = Outfield;
        // The names of the enum values are also the names of the stadium scenes.
        Scenes::Load(NameOf(Stadium), true);
        if (!HasPeople) return;
        for (const float end : {-10.0f, 10.0f})
            Instantiate(*Load<SceneObject>("MainCharacters/stumps_glow"), &Object())->SetLocalPosition({0, 0, end});
        AddPlayersAndUmpires();
    }

    // As in a match, the round shadows under the players are only shown where the device or the floodlights require them.
    void LateUpdate() override {
        const auto people = Object().Find("People");
        if (!people) return;
        for (const auto& figure : people->Children())
            if (const auto blob = figure->Find("BlobShadow")) blob->SetActive(CGameSettings::EnableBlobShadow);
    }

private:
    void AddPlayersAndUmpires() {
        const auto sheet = SceneObject::Create("People", &Object())->Add<AnimationSheet>();
        sheet->Alone = sheet->Flat = false;
        const auto add = [&](const char* role, const char* clip, float frame, Vec3 place, Vec3 towards, const char* side,
                             const char* head) {
            const Vec3 way = towards - place;
            // The angle is the direction to the target in degrees, turned by half a circle: a
            // target straight along +z gives 0 - 180 = -180. The last value runs 4, 7, 10 and so
            // on, so each figure gets a different one.
            sheet->Figures.push_back({role, clip, frame, std::atan2(way.x, way.z) * 57.29578f - 180, side, head,
                                      static_cast<int>(sheet->Figures.size()) * 3 + 4});
            sheet->Figures.back().Place = place;
        };
        const Vec3 striker(-0.25f, 0, 8.7f), bowler(0.4f, 0, -14);
        add("Batsman", "guard", 0, striker, striker + Vec3(-1, 0, -0.25f), "australia", "head_european_02");
        add("Batsman", "ns_ready", 0, {-1.6f, 0, -8.9f}, striker, "australia", "head_european_04");
        add("Bowler", "bowl_fast", 40, bowler, striker, "india", "head_asian_02");
        add("Keeper", "keep_crouch", 20, {-0.5f, 0, 21}, bowler, "india", "head_asian_01");
        add("Umpire", "ump_alert", 0, {-0.7f, 0, -13.2f}, striker, "", "head_european_05");
        add("Umpire", "ump_alert", 0, {24, 0, 9}, striker, "", "head_african_03");
        // These nine complete an eleven with the bowler and the keeper, and the fifteen figures
        // with the two batsmen and the two umpires.
        const std::array<Vec3, 9> field{Vec3(-3, 0, 21.5f), Vec3(-9, 0, 19), Vec3(-29, 0, 9), Vec3(-31, 0, -8), Vec3(-12, 0, -27),
                                        Vec3(13, 0, -29),   Vec3(32, 0, -6), Vec3(30, 0, 78), Vec3(-38, 0, 74)};
        // The pose repeats every three fielders and the head every two, so the same combination
        // returns only after six.
        for (size_t i = 0; i < field.size(); ++i)
            add("Fielder",
                i % 3 == 0   ? "field_crouch"
                : i % 3 == 1 ? "field_alert"
                             : "field_hips",
                20, field[i], striker, "india", i % 2 ? "head_asian_02" : "head_turban_01");
    }
};
DESCRIBE(GroundView, Stadium, Day, Pitch, Outfield, HasPeople)
