#include "match_screens/MatchPages.h"
#include "data/CGameSettings_Innings.h"
#include "data/DataManager.h"
#include "data/ModeEnums.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "flow/GameModes.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/assets/Assets.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

void MatchPages::Write(const Ref<Label>& label, const std::string& text) {
    if (label) label->Text = text;
}
void MatchPages::Write(const Ref<Label>& label, int number) { Write(label, std::to_string(number)); }
void MatchPages::Show(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}
void MatchPages::Show(const Ref<Behaviour>& widget, bool isShown) {
    if (widget) widget->Object().SetActive(isShown);
}
void MatchPages::Empty(const Ref<SceneObject>& list) {
    if (list)
        for (const auto& row : std::vector(list->Children())) DestroyNow(row);
}
void MatchPages::ShowFlag(const Ref<Picture>& picture, int teamId) {
    const auto data = DataManager::Instance();
    const auto team = data ? data->GetTeamDataByID(teamId, CGameSettings::TeamIdMode::DefaultMode) : nullptr;
    if (picture) picture->Shown = team ? Load<Sprite>("Country/Flags/" + team->Flag) : nullptr;
}
VQ_UIPage_EUIPageId MatchPages::ScorePage() {
    using enum VQ_UIPage_EUIPageId;
    return CGameFSM::S_FSM->CurrentGameMode == CGameFSM::EGameMode::Nets ? Nets_Mode_HUD : INGAME_SCORE_HUD_PAGE;
}
void MatchPages::HideScoreBoard() { VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE); }
std::string MatchPages::OversText(int balls) {
    const int over = std::max<int>(1, CGameSettings::m_ballsPerOver);
    return std::to_string(balls / over) + "." + std::to_string(balls % over);
}
std::string MatchPages::SixBallOvers(int balls) { return std::to_string(balls / 6) + "." + std::to_string(balls % 6); }
void MatchPages::FillOver(const std::vector<std::string>& balls, size_t most, std::vector<Ref<RunTemplate>>& strip,
                          Ref<SceneObject> original, Ref<SceneObject> container) {
    for (const auto& ball : strip) ball->Reset();
    const size_t first = balls.size() > most ? balls.size() - most : 0;
    for (size_t i = first; i < balls.size(); ++i) {
        if (i - first == strip.size()) strip.push_back(Instantiate(*original, container)->Get<RunTemplate>());
        auto& ball = *strip[i - first];
        ball.Object().Name = balls[i] + "run";
        ball.Init(balls[i]);
        ball.Object().SetActive(true);
    }
}
