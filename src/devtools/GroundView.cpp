// A ground with fifteen people at their places, without a match: to look at it, and to measure it.
#include "data/CGameSettings.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"
#include "presentation/StadiumDataSO.h"
#include "presentation/figure/AnimationSheet.h"

class GroundView : public Behaviour {
public:
    CGameSettings_EGameScenes Stadium = CGameSettings_EGameScenes::GameScene_07_V1;
    ::DayMode Day = DayMode::Afternoon;
    ::PitchType Pitch = PitchType::Hard;
    ::OutfieldType Outfield = OutfieldType::None;

protected:
    void Awake() override {
        CGameSettings::m_SelectedStadiumScene = Stadium;
        CGameSettings::m_SelectedDayMode = Day;
        CGameSettings::PitchType = Pitch;
        CGameSettings::OutfieldType = Outfield;
        const auto look = Load<StadiumDataSO>("StadiumData");
        look->SetSkyBox(static_cast<int>(Day));
        look->SetFogSettings();
        look->SetAmbientLightsData();
        Scenes::Load(NameOf(Stadium), true);
    }
};
DESCRIBE(GroundView, Stadium, Day, Pitch, Outfield)
