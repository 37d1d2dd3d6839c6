// How the simulated users of an online match play: with all kinds of controls, any bowler, and sometimes a field of their own.
#include "data/CGameSettings_Delivery.h"
#include "fielding/CCustomFieldingPage.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match_screens/CNewBowlingSelection.h"
#include "multiplayer/MPUIWaitingForOpponentPanel.h"
#include "multiplayer/TwoDevices.h"

void MatchOnTwoDevices::ChooseRandomControls() {
    if (!DoesUserChooseRandomly || Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)) return;
    S::BattingControlType = static_cast<BattingControlType>(Random() % 2);
    S::BowlingControlType = static_cast<BowlingControlType>(Random() % 3);
}

void MatchOnTwoDevices::PlayShot() {
    const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
    const bool isBowled = ball && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile);
    const bool swipes = S::BattingControlType == BattingControlType::Touch;
    if (!isBowled) {
        HasPlayedStroke = false;
        // The ball's z at which the user plays. The ball never reaches 100, so the user then leaves it alone.
        ShotTriggerZ = RandomFloat(0, 1) < 0.2f ? 100 : RandomFloat(1.5f, 5);
        if (swipes && IsGestureFinished() && RandomFloat(0, 1) < 0.01f) PendingGesture = RunInputSteps("tap Swipes");
    }
    if (!isBowled || HasPlayedStroke || ball->Object().Position().z < ShotTriggerZ) return;
    HasPlayedStroke = true;
    const auto controls = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
    const Vec2 way(RandomFloat(-1, 1), RandomFloat(-1, 0.3f));
    const bool isLofted = RandomFloat(0, 1) < 0.4f;
    if (!swipes) controls->OnJoystickDrag(way);
    if (isLofted) controls->OnLoftButtonClicked();
    if (swipes)
        PendingGesture = RunInputSteps("swipe Swipes " + std::to_string(way.x * 300) + " " + std::to_string(way.y * 300));
    else if (controls->m_StrokeButton->IsUsable) // the button is disabled once the lofted shot has been played
        controls->OnStrokeButtonClicked();
}
void MatchOnTwoDevices::RunBetweenWickets() {
    const auto controls = Shown(Page::RUNNING_CONTROL_PAGE).As<CNewRunningControlPage>();
    if (controls && controls->m_RunButton->IsActiveInScene() && RandomFloat(0, 1) < 0.4f) controls->OnRunButtonClick();
}

void MatchOnTwoDevices::BowlBall() {
    const auto bowler = CBowlingFSM::Instance()->m_currentState;
    if (!bowler || bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingIdleState || !IsGestureFinished() ||
        PlaceFieldersAtRandom())
        return;
    const auto pause = [this] { return "pause " + std::to_string(RandomFloat(0, 1.5f)) + "\n"; };
    const std::string aim = std::to_string(SidewaysSwipeLength());
    switch (S::BowlingControlType) {
    case BowlingControlType::Touch_MiniPitch:
        PendingGesture = RunInputSteps(pause() + "tap \"LENGTH\"\nswipe \"DRAW A LINE UP\" " + aim + " 620\n" + pause() +
                                       "tap \"RELEASE\"\npause 3");
        break;
    case BowlingControlType::Touch_BowlingPitch:
        PendingGesture = RunInputSteps(pause() + "swipe \"Swipe up the pitch from where the ball should land\" " + aim +
                                       " 220\n" + pause() + "tap \"Tap to release in the green\"\npause 3");
        break;
    case BowlingControlType::D_Pad:
        PendingGesture = RunInputSteps("wait \"STOP\"\n" + pause() + "tap \"STOP\"\n" + pause() + "tap \"STOP\"\npause 3");
        break;
    }
}
template <class List> auto& MatchOnTwoDevices::RandomItem(List& list) { return list[Random() % list.size()]; }
bool MatchOnTwoDevices::PlaceFieldersAtRandom() {
    if (!DoesUserChooseRandomly) return false;
    const auto editor = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>()->GetCustomFieldingPage();
    if (!editor->Object().IsActive()) {
        if (const float whim = RandomFloat(0, 1); whim < 0.4f)
            Press(Page::BOWLING_CONTROL_PAGE, whim < 0.2f ? "Field/Next" : "Field/Own");
        LetsFieldTimerRunOut = RandomFloat(0, 1) < 0.1f;
    } else if (!editor->m_AvailableFielderSlotsForSwapping.empty())
        RandomItem(editor->m_AvailableFielderSlotsForSwapping)->m_Button->Click();
    else if (!LetsFieldTimerRunOut && RandomFloat(0, 1) < 0.3f)
        Press(Page::BOWLING_CONTROL_PAGE, "Editor/Done");
    else
        RandomItem(editor->m_SpawnedFieldersFromPreset)->m_Button->Click();
    return editor->Object().IsActive();
}
void MatchOnTwoDevices::ChooseBowler() {
    for (const Page page : {Page::BowlingSelection_PAGE, Page::BOWLING_ORDER_SELECTION_PAGE}) {
        const auto shown = Shown(page).As<CBowlerSelection>();
        if (!shown || S::IsPlayerBatting || !DoesUserChooseRandomly || shown->m_lstOfBowlingStrips.empty()) continue;
        const auto& row = RandomItem(shown->m_lstOfBowlingStrips);
        if (row->m_Button->IsUsable) row->m_Button->Click();
    }
}

std::string MatchOnTwoDevices::DescribeFielderPositions() const {
    // Fielders may have walked in by up to this many metres while the bowler runs up.
    constexpr float step = 5;
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    std::map<int, std::string> men;
    for (const auto& fielder : fielding->ListOfFielder()) {
        const Vec3 stands = fielder->Object().Position(),
                   place = fielding->FieldSetting()->GetFielderPosition(fielder->m_PositionName);
        const bool isThere = glm::length(Vec2(std::abs(stands.x) - std::abs(place.x), stands.z - place.z)) < step;
        men[fielder->PlayerId()] = isThere ? NameOf(fielder->m_PositionName) : "astray";
    }
    men.erase(Score->BowlingSide()->m_CurrentBowlerId);
    std::string told;
    for (const auto& [id, place] : men) told += " " + place;
    return told;
}
void MatchOnTwoDevices::LogBallResultsAndFieldChanges() {
    static std::ofstream file(DeviceFilePath(ThisDevice, "read")), moves(DeviceFilePath(ThisDevice, "moves"));
    static std::string judged;
    const auto hub = CGameModuleHandler::Instance();
    const auto phase = hub && hub->InGameModuleHandler() ? hub->InGameModuleHandler()->BeforeResetForNextBallstate()
                                                         : Ref<CBeforeResetForNextBall>();
    if (phase && IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall))
        judged = NameOf(phase->BallState());
    else if (!judged.empty())
        file << std::exchange(judged, "") << std::endl;
    const auto controls = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
    const auto waiting = VQ_UIManager::Instance()->GetPage<MPUIWaitingForOpponentPanel>(Page::MP_WAITING_FOR_BOWLER_TEXT);
    const bool isMoving = S::IsPlayerBatting ? waiting && waiting->m_WaitingText->Text == S::OpponentSetsFieldText
                                             : controls && controls->GetCustomFieldingPage()->Object().IsActive();
    if (std::exchange(IsEitherPlacingFielders, isMoving) != isMoving)
        moves << (isMoving ? "moves his fielders" : "has moved them") << std::endl;
}
