#include "match/CHawkEyeState.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CHawkEye.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/MatchPages.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Page = VQ_UIPage_EUIPageId;

// Hides the players by scaling them down. Deactivated objects would lose their pending calls and animations.
void CHawkEyeState::SetPlayersVisible(bool areSeen) {
    using Hidden = std::pair<Ref<SceneObject>, Vec3>;
    static std::vector<Hidden> hidden;
    for (const auto& [object, size] : std::exchange(hidden, {}))
        if (object) object->SetLocalScale(size);
    if (areSeen) return;
    const auto hub = CGameModuleHandler::Instance();
    const auto hide = [](const auto& person) {
        // The bowler is also in the list of fielders, but must be hidden only once.
        if (!person || std::ranges::count(hidden, Ref<SceneObject>(&person->Object()), &Hidden::first)) return;
        hidden.emplace_back(&person->Object(), person->Object().LocalScale());
        person->Object().SetLocalScale(Vec3(0.001f));
    };
    hide(hub->GetStriker());
    hide(hub->GetNonStriker());
    if (const auto bowling = hub->BowlingModuleHandler()) hide(bowling->Bowler());
    if (const auto balls = hub->BallModuleHandler()) hide(balls->Ball());
    if (const auto keepers = hub->WicketKeeperModuleHandler()) hide(keepers->m_WicketKeeperInstance);
    if (const auto fielding = hub->FieldingModuleHandler())
        for (const auto& fielder : fielding->ListOfFielder()) hide(fielder);
}
void CHawkEyeState::ResetKeeperAndBowler() {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto keepers = hub->WicketKeeperModuleHandler();
        keepers && keepers->m_WicketKeeperInstance && keepers->m_WicketKeeperInstance->m_Animator)
        keepers->m_WicketKeeperInstance->m_Animator->Play("WK_Idle");
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    const auto cameras = hub->CameraModuleHandler();
    if (cameras && CCameraSetting::m_SwitchInGameCamera) cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
}

void CHawkEyeState::OnEnter() {
    CInGameState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto balls = CGameFSM::S_FSM->MatchScoreManager->m_BallDataVO;
    SetPlayersVisible(false);
    if (balls && !balls->empty())
        for (int i = static_cast<int>(balls->size()) - 1, count = 0; count < 6; --i, ++count) {
            const auto ball = Instantiate(*m_Ball);
            ball->Name = "HawkeyeBall_" + std::to_string(i);
            ball->SetActive(true);
            m_lstOfBalls.push_back(ball->Get<CHawkEye>());
            m_lstOfBalls.back()->Init(ball, i, *balls);
        }
    const auto pages = VQ_UIManager::Instance();
    pages->ShowPage(Page::HAWKKYE_SKIP_PAGE);
    if (const auto cameras = hub->CameraModuleHandler()) cameras->SetCameraForHawkeye();
    for (const Page page :
         {MatchPages::ScoreDisplayPage(), Page::PAUSE_BUTTON_PAGE, Page::PAUSE_PAGE, Page::BATTING_PRECISION_TIMER_PAGE})
        pages->HidePage(page);
    ShowProjectiles();
    if (const auto sounds = CGameSoundManager::Instance)
        sounds->PlayCrowdSound(CSFX_Type::sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots, false);
}
void CHawkEyeState::ShowProjectiles() {
    const auto page = VQ_UIManager::Instance()->GetPage<CHawkeyePage>(Page::HAWKKYE_SKIP_PAGE);
    for (size_t i = 0; i < m_lstOfBalls.size(); ++i) {
        StartHawkeye(m_lstOfBalls[i]);
        if (page) page->SetBallData(5 - static_cast<int>(i), m_lstOfBalls[i]->color, m_lstOfBalls[i]->RunScored);
    }
}
void CHawkEyeState::StartHawkeye(Ref<CHawkEye> trace) {
    trace->m_Hawkeyestate = CHawkEye::Hawkeyestate::Started;
    const auto& points = *trace->m_lstOfBallprojecttilesPoints;
    if (points.size() < 2) return trace->OnReach();
    const auto& next = points[static_cast<size_t>(trace->CurrentPoints)];
    trace->moveToPoint(trace->m_Ball, {next.m_positionX, next.m_positionY, next.m_positionZ}, next.m_time);
}
void CHawkEyeState::OnExit() {
    CInGameState::OnExit();
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::HAWKKYE_SKIP_PAGE);
    if (CGameSettings::m_userPlayedTutorial) pages->ShowPage(MatchPages::ScoreDisplayPage());
    SetPlayersVisible(true);
    ResetKeeperAndBowler();
    for (const auto& trace : m_lstOfBalls)
        if (trace) Destroy(&trace->Object());
    m_lstOfBalls.clear();
    if (const auto stumps = CGameModuleHandler::Instance()->StumpsModuleHandler()) stumps->ResetStumps();
    pages->HidePage(Page::SKIP_PAGE);
}

void CHawkeyePage::SetBallData(int row, Colour colour, const std::string& text) {
    balls.at(static_cast<size_t>(row))->Tint = colour;
    texts.at(static_cast<size_t>(row))->Text = text;
}
void CHawkeyePage::OnSkipButtonClick() {
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03);
    CGameFSM::S_FSM->OnHawkeyeSkipButtonClick();
}
void CHawkEyeState::Initialize() { m_stateEvent = StateEvents::HawkEyeState; }

DESCRIBE(CHawkEyeState, m_Ball)
DESCRIBE(CHawkeyePage, balls, texts)
DESCRIBE_ACTIONS(CHawkeyePage, OnSkipButtonClick)
