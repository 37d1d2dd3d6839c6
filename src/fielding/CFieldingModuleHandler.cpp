#include "fielding/CFieldingModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/GameplayConstants.h"
#include "data/Upgrade.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAI.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FielderRecords.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "presentation/GroundShadow.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace {
// Seconds after the hit until the ball is dead in any case, even if it still rolls slowly.
constexpr float BallTimeout = 14;
constexpr float BallTimeoutAfterThrow = 4.5f; // seconds from a throw at the rope to the broken wicket
bool IsKeeper(const std::shared_ptr<CTeamDataVO>& player) {
    return player->m_ModelPlayer && player->m_ModelPlayer->PlayerType == CQBModelPlayer::EPlayerType::WicketKeeper;
}
} // namespace

void CFieldingModuleHandler::Initialize() {
    m_eModuleHandler = EModuleHandler::FieldingModule;
    CBaseModuleHandler::Initialize();
    ResetFieldSetWithBackUp();
}
std::shared_ptr<CMatchDataVO> CFieldingModuleHandler::FieldingSide() const {
    const auto scores = CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : Ref<CMatchScoreManager>();
    return scores ? scores->BowlingSide() : nullptr;
}

// Online both devices sort the players by id, so that the same player stands in the same position on both.
std::vector<std::shared_ptr<CTeamDataVO>> CFieldingModuleHandler::PlayersInFieldingOrder() const {
    auto players = teamData->m_TeamData;
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        std::ranges::sort(players, {}, [](const auto& player) { return player->m_ModelPlayer->m_iID; });
    return players;
}
Routine CFieldingModuleHandler::SetupAvatar() {
    CGameSettings::LoadingText = "Fielders Dressing Up";
    teamData = FieldingSide();
    const auto original = co_await LoadLater<SceneObject>("MainCharacters/bowler_generic");
    if (!original || !teamData) co_return;
    DestroyFielders(); // the fielders of the last innings
    const auto players = PlayersInFieldingOrder();
    if (std::ranges::none_of(players, IsKeeper))
        if (const auto keeper = CMatchScoreManager::GetWicketKeeperFromTheList(players))
            keeper->m_ModelPlayer->PlayerType = CQBModelPlayer::EPlayerType::WicketKeeper;
    const auto keeper = std::ranges::find_if(players, IsKeeper); // a team's second wicketkeeper plays as a fielder
    for (const auto& player : players)
        if (keeper == players.end() || player != *keeper) PopulateAvatar(Instantiate(*original)->Get<CFielder>(), player);
}
Routine CFieldingModuleHandler::Resume_SetupAvatar() { return SetupAvatar(); }
void CFieldingModuleHandler::PopulateAvatar(Ref<CFielder> fielder, std::shared_ptr<CTeamDataVO> player) {
    if (!fielder->QBPlayer()) fielder->SetQBPlayer(std::make_shared<CQBModelPlayer>());
    fielder->QBPlayer()->m_iID = player->m_ModelPlayer->m_iID;
    fielder->Object().Name = player->m_ModelPlayer->m_strPlayerName;
    teamData->SetFielderData(fielder, CGameFSM::S_FSM->IsUserTeam(teamData));
    fielder->QBPlayer()->m_strPlayerName = player->m_ModelPlayer->m_strPlayerName;
    fielder->QBPlayer()->m_strPlayerDisplayName = player->m_ModelPlayer->m_strPlayerDisplayName;
    fielder->Object().SetParent(m_FielderHolder);
    m_listOfFielders.push_back(fielder);
    ApplyShadowBasedOnTheStadiumMode(fielder);
}
void CFieldingModuleHandler::ApplyShadowBasedOnTheStadiumMode(Ref<CFielder> fielder) {
    if (fielder) KeepNightOrDayShadow(*fielder);
}

Routine CFieldingModuleHandler::SetupAvatarForNets() {
    const auto drills = CCareerModeManager::Instance;
    if (!drills || !drills->isFieldingEnabled) co_return;
    CGameSettings::PowerPlayOvers = 0;
    const auto original = co_await LoadLater<SceneObject>("MainCharacters/bowler_generic");
    if (!original || !drills) co_return;
    const auto& game = *CGameFSM::S_FSM;
    teamData = std::make_shared<CMatchDataVO>();
    teamData->m_TeamId = game.m_NetsTeamID;
    if (const auto side = CQBTeamManagement::FindTeam(game.m_NetsTeamID)) {
        teamData->m_TeamFullName = side->TeamName();
        teamData->m_TeamName = side->ScroeBoardName();
        teamData->m_strDressName = side->AssetExtension();
    }
    const auto wanted = static_cast<size_t>(std::max<int>(drills->fieldingData.m_NoOfFielders, 0));
    for (const int id : DataManager::Instance()->GetPlayersOfTeam(game.m_NetsTeamID)) {
        const auto model = teamData->m_TeamData.size() < wanted ? game.GetFielderModelForNets(id) : nullptr;
        using Type = CQBModelPlayer::EPlayerType;
        if (!model || model->PlayerType == Type::Bowler || model->PlayerType == Type::WicketKeeper) continue;
        teamData->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>())->m_ModelPlayer = model;
    }
    DestroyFielders();
    for (const auto& player : std::vector(teamData->m_TeamData)) {
        PopulateAvatar(Instantiate(*original)->Get<CFielder>(), player);
        m_listOfFielders.back()->QBPlayer()->m_PlayerAttributes.m_Fielding = drills->fielding;
        co_await NextFrame();
        if (!drills) co_return;
    }
}
// In practice the drill defines where fielders stand.
void CFieldingModuleHandler::SetNetsField() {
    const auto drills = CCareerModeManager::Instance;
    const auto game = CGameFSM::S_FSM;
    if (!game || !CurrentMode().IsPractice || !drills || !drills->isFieldingEnabled || !m_fieldSetting) return;
    auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    const auto own = std::ranges::find(fields, "Nets Mode", &CFieldingPreset::m_fieldingPresetName);
    if (own == fields.end()) return;
    own->m_FieldersPosition = drills->fieldingData.m_FieldersPosition;
    SetfieldsetID(static_cast<int>(own - fields.begin()));
}

void CFieldingModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    Run(RegisterMessages());
    CGameSettings::LoadingText = "Fielders forming the Death Circle";
    ResetFieldSetWithBackUp();
    for (const auto& fielder : Fielders(m_listOfFielders))
        if (fielder) fielder->DoStart();
    if (m_FieldingFSM) m_FieldingFSM->Init();
    if (CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning || CGameSettings::ResumeMatch ||
        m_listOfFielderAnimations.empty()) {
        LoadFielderAnimationsData();
        SetRunAnimationTransform();
    }
    SetNetsField();
    SetFielderPosition();
}
void CFieldingModuleHandler::DestroyAvatar() {
    CBaseModuleHandler::DestroyAvatar();
    DestroyFielders();
}
void CFieldingModuleHandler::DestroyFielders() {
    for (const auto& fielder : std::exchange(m_listOfFielders, {})) {
        if (!fielder) continue;
        fielder->DoStop();
        Destroy(&fielder->Object());
    }
}
void CFieldingModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (m_FieldingFSM) m_FieldingFSM->GameUpdate(a_fDeltaTime);
    for (const auto& fielder : Fielders(m_listOfFielders))
        if (fielder) fielder->GameUpdate(a_fDeltaTime);
}
void CFieldingModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (m_FieldingFSM) m_FieldingFSM->LateGameUpdate(a_fDeltaTime);
    for (const auto& fielder : Fielders(m_listOfFielders))
        if (fielder) fielder->LateGameUpdate(a_fDeltaTime);
}
void CFieldingModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (m_FieldingFSM) m_FieldingFSM->FixGameUpdate(a_fDeltaTime);
    for (const auto& fielder : Fielders(m_listOfFielders))
        if (fielder) fielder->FixGameUpdate(a_fDeltaTime);
}

Ref<CFielder> CFieldingModuleHandler::FielderAt(int index) const {
    return index >= 0 && static_cast<size_t>(index) < m_listOfFielders.size() ? m_listOfFielders[static_cast<size_t>(index)]
                                                                              : Ref<CFielder>();
}
Ref<CFielder> CFieldingModuleHandler::GetFielderByiID(int playerId) const {
    const auto found =
        std::ranges::find_if(m_listOfFielders, [&](const auto& fielder) { return fielder && fielder->PlayerId() == playerId; });
    return found == m_listOfFielders.end() ? Ref<CFielder>() : *found;
}
// A fielder who is in the list twice would take another fielder's position.
void CFieldingModuleHandler::AddFielder(Ref<CFielder> fielder) {
    if (fielder && std::ranges::find(m_listOfFielders, fielder) == m_listOfFielders.end()) m_listOfFielders.push_back(fielder);
}
Ref<SceneObject> CFieldingModuleHandler::RemoveFielder(int playerId) {
    const auto fielder = GetFielderByiID(playerId);
    if (!fielder) return {};
    std::erase(m_listOfFielders, fielder);
    fielder->ResetForNextBall();
    return &fielder->Object();
}
void CFieldingModuleHandler::AddBowlerToFieldingList(Ref<CBowler> bowler) { AddFielder(bowler); }
void CFieldingModuleHandler::SortFieldersInTeamOrder() {
    if (!teamData) return;
    std::ranges::stable_sort(m_listOfFielders, {}, [side = PlayersInFieldingOrder()](const Ref<CFielder>& fielder) {
        return std::ranges::find(side, fielder ? fielder->PlayerId() : 0,
                                 [](const auto& player) { return player->m_ModelPlayer->m_iID; }) -
               side.begin();
    });
}
Ref<SceneObject> CFieldingModuleHandler::RemoveBowlerFromList(int playerId) { return RemoveFielder(playerId); }
void CFieldingModuleHandler::AddWicketKeeperToFieldingList() {
    const auto keepers =
        GameModuleHandler() ? GameModuleHandler()->WicketKeeperModuleHandler() : Ref<CWicketKeeperModuleHandler>();
    if (keepers) AddFielder(keepers->m_WicketKeeperInstance);
}
Ref<SceneObject> CFieldingModuleHandler::RemoveWicketKeeperFromList(int playerId) { return RemoveFielder(playerId); }
bool CFieldingModuleHandler::IsWicketKeeperFielding() const {
    const auto keepers = GameModuleHandler()->WicketKeeperModuleHandler();
    const auto chosen = m_FieldingAIData ? FielderAt(m_FieldingAIData->FielderID) : Ref<CFielder>();
    return chosen && keepers && keepers->m_WicketKeeperInstance &&
           chosen->PlayerId() == keepers->m_WicketKeeperInstance->PlayerId();
}
std::vector<Ref<SceneObject>> CFieldingModuleHandler::getFieldersTransform() const {
    std::vector<Ref<SceneObject>> places;
    for (const auto& fielder : m_listOfFielders)
        if (fielder) places.emplace_back(&fielder->Object());
    return places;
}

void CFieldingModuleHandler::ChangeStateTo(StateEvents a_event) {
    if (a_event == StateEvents::FielderFieldingState) {
        CancelInvoke(&CFieldingModuleHandler::OnBallTimeout);
        CancelInvoke(&CFieldingModuleHandler::ForceEndOfBall);
        Invoke(&CFieldingModuleHandler::OnBallTimeout, BallTimeout);
        IsBoundaryScored = false;
    }
    if (m_FieldingFSM) m_FieldingFSM->TransitionTo(a_event);
}
void CFieldingModuleHandler::ChangeStateTo(StateEvents a_event, Decision decision) {
    SetFieldingAIData(decision);
    if (m_FieldingFSM) m_FieldingFSM->ChangeStateTo(a_event, decision);
}
void CFieldingModuleHandler::OnBallTimeout() {
    using enum CBallState_StateEvents;
    const auto ball = GameModuleHandler()->BallModuleHandler()->BallFSM;
    if (ball->IsInState(FielderInHand) || ball->IsInState(Throw) || ball->IsInState(WicketKeeperInHandState))
        Invoke(&CFieldingModuleHandler::ForceEndOfBall, BallTimeoutAfterThrow); // the throw may still run a batsman out
    else
        ForceEndOfBall();
}
void CFieldingModuleHandler::ForceEndOfBall() { GameModuleHandler()->SetGameReadyForReset(false); }
// Several states report a boundary, but it counts once. The delayed call belongs to the module, so that it comes even if the
// chase has ended.
void CFieldingModuleHandler::ScoreBoundary(bool fromRope, float secondsUntilUmpireSignals) {
    if (std::exchange(IsBoundaryScored, true)) return;
    GameModuleHandler()->CalculateRunScored(fromRope);
    if (CGameSettings::m_bBoundaryHit && CGameSettings::IsPlayerBatting && !CGameSettings::ReplayMode &&
        CGameSettings::IsHapticFeedBackOn())
        VibrateBriefly();
    AnnounceUnexpectedBoundary();
    if (secondsUntilUmpireSignals > 0)
        Invoke(&CFieldingModuleHandler::InvokeCalculateRunScored, secondsUntilUmpireSignals);
    else
        InvokeCalculateRunScored();
}
// Announces a boundary that `CFieldingAI` did not expect. An expected one was announced while the ball was on its way.
void CFieldingModuleHandler::AnnounceUnexpectedBoundary() {
    const bool isExpected = m_FieldingAIData && (m_FieldingAIData->IsFour || m_FieldingAIData->IsSix);
    const bool isOut = CGameSettings::WicketType == CGameSettings_EWicketType::CATCH; // a catch held at the rope is no boundary
    if (isExpected || isOut || !CGameSettings::m_bBoundaryHit || !CGameSettings::m_bBallHit || CGameSettings::ReplayMode ||
        CurrentMode().IsPractice)
        return;
    Commentary::Say(CGameSettings::ScoreScored == 6 ? CGameSoundManager_CommentaryType::six
                                                    : CGameSoundManager_CommentaryType::four);
    Crowd::CheerBoundary(CGameSettings::ScoreScored == 6);
}
void CFieldingModuleHandler::InvokeCalculateRunScored() {
    using enum CFieldingState_StateEvents;
    const auto now = m_FieldingFSM && m_FieldingFSM->m_currentState ? m_FieldingFSM->m_currentState->m_stateEvent : None;
    if (now == FielderNormalFieldingState || now == FielderRunCatchState || now == FielderRunningState ||
        now == FielderSkidRunState)
        ChangeStateTo(FielderSlowDownState);
    GameModuleHandler()->CheckScoreHUDAndShowUmpire();
}
void CFieldingModuleHandler::SetFieldingAIData(Decision decision) {
    m_FieldingAIData = decision;
    if (IsBallInWKRange(*decision)) GameModuleHandler()->AddWicketKeeperToFieldingList();
    const auto balls = GameModuleHandler()->BallModuleHandler();
    const auto ball = balls && balls->Ball() ? Ref<SceneObject>(&balls->Ball()->Object()) : Ref<SceneObject>();
    if (const auto fielder = FielderAt(decision->FielderID)) fielder->SetFieldingAIDataAndBallTransform(decision, ball);
    SetCatchTimeOfAnimationFromXML();
}
bool CFieldingModuleHandler::IsBallInWKRange(const QB::CFieldingAIData& decision) {
    using Range = GameplayConstants::Config::WicketKeeperRange;
    const Vec3 point = decision.CollisionPoint;
    return point.x > Range::X_Dist.Min && point.x < Range::X_Dist.Max && point.z > Range::Z_Dist.Min &&
           point.z < Range::Z_Dist.Max;
}
CFieldingModuleHandler::StateEvents CFieldingModuleHandler::GetPreviousFieldingState() const {
    return m_FieldingFSM && m_FieldingFSM->m_previousState ? m_FieldingFSM->m_previousState->m_stateEvent : StateEvents::None;
}
void CFieldingModuleHandler::GetBallValuesInSimulationForFieldingAI(const CProjectileDataWithDirectionElevation& shot) {
    if (!m_fieldingAI || m_listOfFielders.empty()) return;
    AddWicketKeeperToFieldingList(); // the ball may come to the wicketkeeper
    m_fieldingAI->StartAICalculations(&shot, 0, false);
}
void CFieldingModuleHandler::GetBallValuesInSimulationForFieldingAIWhenWKMissTheBall() {
    if (m_fieldingAI && !m_listOfFielders.empty()) m_fieldingAI->StartAICalculations(nullptr, 0, true);
}
Ref<SceneObject> CFieldingModuleHandler::CreateDummyBall() {
    if (dummyBall) Destroy(dummyBall);
    const auto original = Load<SceneObject>("dummyBall");
    dummyBall = original ? Instantiate(*original) : Ref<SceneObject>();
    if (!dummyBall) return {};
    dummyBall->Layer = 9;
    dummyBall->Add<CFieldingAI>();
    return dummyBall;
}

CFieldingModuleHandler::Fielders
CFieldingModuleHandler::GetFieldersNotInvolvedInFieldingOrStumping(const QB::CFieldingAIData& decision) const {
    const auto bowling = GameModuleHandler()->BowlingModuleHandler();
    const Ref<CFielder> bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    Fielders others;
    for (int i = 0; i < static_cast<int>(m_listOfFielders.size()); ++i) {
        const auto& fielder = m_listOfFielders[static_cast<size_t>(i)];
        const bool runs = decision.RunningFielders &&
                          std::ranges::any_of(*decision.RunningFielders, [i](auto& other) { return other.second == i; });
        if (fielder && fielder != bowler && fielder != m_FielderGoingToNonStrikerStumpsForStumping &&
            fielder != m_FielderGoingToStrikerStumpsForStumping && i != decision.FielderID && !runs)
            others.push_back(fielder);
    }
    return others;
}
void CFieldingModuleHandler::PutFieldersNotFieldingInIdleAndMakeThemLookAtTheBall(const QB::CFieldingAIData& decision) {
    const auto balls = GameModuleHandler()->BallModuleHandler();
    for (const auto& fielder : GetFieldersNotInvolvedInFieldingOrStumping(decision)) {
        fielder->PlayAnimation(FielderAnimation::fielder_idle);
        if (balls && balls->Ball()) fielder->LookSmoothlyAtBall(&balls->Ball()->Object());
    }
}
void CFieldingModuleHandler::StopFieldersLookAtBall() {
    for (const auto& fielder : m_listOfFielders)
        if (fielder) fielder->StopLookSmoothlyAtBall();
}
void CFieldingModuleHandler::SendFieldersToIdleStateAfterMissBall() {
    for (const auto& fielder : m_listOfFielders)
        if (fielder) fielder->PlayAnimation(FielderAnimation::fielder_idle);
}
void CFieldingModuleHandler::PlayFielderAnimation(FielderAnimation animation, const std::vector<int>& fielders, float speed) {
    for (const int index : fielders)
        if (const auto fielder = FielderAt(index))
            fielder->PlayAnimationWithSpeed(animation, speed);
        else
            DebugUtils::Error(" PlayFielderAnimation ::::  nobody at " + std::to_string(index));
}
void CFieldingModuleHandler::PlayFielderAnimationInAnimator(int stateHash, const std::vector<int>& fielders) {
    for (const int index : fielders)
        if (const auto fielder = FielderAt(index))
            fielder->PlayAnimationInAnimator(stateHash);
        else
            DebugUtils::Warning(" PlayFielderAnimation ::::  nobody at " + std::to_string(index));
}

DESCRIBE(CFieldingModuleHandler, m_FieldingFSM, m_FielderHolder, m_fieldingAI, m_fielderBoundaryAnimationArray)
