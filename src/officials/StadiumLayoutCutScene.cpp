#include "officials/StadiumLayoutCutScene.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/GameEvents.h"
#include "officials/CCameraFSM.h"
#include "platform/animation/Director.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
// If the user skips the flight, it jumps to this many seconds after the start of the toss.
constexpr float SecondsAfterTossToSkipTo = 3.5f;
void ShowMainCamera(bool isOn) {
    if (const auto machine = CCameraFSM::Instance; machine && machine->CameraRef) machine->CameraRef->SetEnabled(isOn);
}
} // namespace

void StadiumLayoutCutScene::OnEnable() {
    ShowMainCamera(false);
    CutSceneSkipListenerId = GameEvents::OnUserSkipsStadiumCutsceneEvent.Add(this, [this] { SkipCutscene(); });
}
void StadiumLayoutCutScene::OnDisable() {
    ShowMainCamera(true);
    GameEvents::OnUserSkipsStadiumCutsceneEvent.Remove(CutSceneSkipListenerId);
    StopRoutines();
}
bool StadiumLayoutCutScene::NeedToShowCutscene() {
    if (CurrentMode().ShowsGroundBeforeToss) return true;
    DisableCutsceneCamera();
    return false;
}
void StadiumLayoutCutScene::DisableCutsceneCamera() {
    const auto cameras = Object().InChildren<Camera>();
    if (!cameras.empty()) cameras.front()->SetEnabled(false);
}

void StadiumLayoutCutScene::ShowCutscene(float& tossDelay) {
    tossDelay = 0;
    if (!_stadiumLayoutCutscene) return;
    const auto show = [this](int teamId, const Ref<Picture>& flag, const Ref<Label>& name) {
        const auto team = DataManager::Instance()->GetTeamDataByID(teamId, CGameSettings::TeamIdMode::DefaultMode);
        if (!team) return;
        if (name) name->Text = team->Name;
        if (!flag) return;
        flag->Shown = Load<Sprite>("WavingFlags/" + team->Flag);
        flag->Part = {0, 0, 1.0f / columns, 1.0f / rows};
    };
    show(CGameSettings::UserTeamID(), userTeamFlag, userTeamName);
    show(CGameSettings::OppoTeamID(), oppTeamFlag, oppTeamName);
    Run(WavingFlagAnimation());
    tossDelay = _tossDelay;
    _stadiumLayoutCutscene->Play();
    CGameSettings::SetStadiumLayoutCutscenePlayed(true);
}
Routine StadiumLayoutCutScene::WavingFlagAnimation() {
    while (Object().IsActiveInScene())
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column) {
                const float width = 1.0f / columns, height = 1.0f / rows;
                for (const auto& flag : {userTeamFlag, oppTeamFlag})
                    if (flag)
                        flag->Part = {width * static_cast<float>(column), 1 - height * static_cast<float>(row), width, height};
                co_await Seconds(1.0f / speed);
            }
}
void StadiumLayoutCutScene::SkipCutscene() {
    if (_stadiumLayoutCutscene) _stadiumLayoutCutscene->SetPlaybackTime(_tossDelay + SecondsAfterTossToSkipTo);
    DisableCutsceneCamera();
}

DESCRIBE(StadiumLayoutCutScene, _stadiumLayoutCutscene, userTeamFlag, oppTeamFlag, userTeamName, oppTeamName, _tossDelay, rows,
         columns, speed)
