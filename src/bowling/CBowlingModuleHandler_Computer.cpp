// The AI's choice of a delivery.
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/ModeInfo.h"
#include "liveops/LiveChallengeManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "modes/CCareerModeManager.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"

CBowlingModuleHandler::EBowlerType CBowlingModuleHandler::GetBowlerTypeBasedOnBattingHand(EBowlerType type,
                                                                                          EPlayerHandness striker) {
    const bool isRight = striker == EPlayerHandness::Right;
    if (!isRight && striker != EPlayerHandness::Left) return type;
    using enum CQBModelPlayer_EBowlerType;
    if (IsBowlerLegSpinner(type)) return isRight ? LegSpin_RH : LegSpin_LH;
    if (IsBowlerOffSpinner(type)) return isRight ? OffSpin_RH : OffSpin_LH;
    if (IsFastBowler(type)) return isRight ? Fast_RH : Fast_LH;
    if (IsMediumBowler(type)) return isRight ? Medium_RH : Medium_LH;
    return type;
}

bool CBowlingModuleHandler::GetPitchingGrid(CQBModelPlayer_EPlayerTier, EBowlerType type, EPlayerHandness striker, int row,
                                            std::optional<CBowlerGridData>& cell) const {
    cell.reset();
    const auto grid = std::ranges::find(m_BowlingAIData, CQBModelPlayer_EPlayerTier::Legend, &CBowlingAIData::m_tier);
    if (grid == m_BowlingAIData.end()) return false;
    const auto kind = GetBowlerTypeBasedOnBattingHand(type, striker);
    const auto category = std::ranges::find(grid->m_listOfBowlerCategories, kind, &CBowlerCategory::m_type);
    const auto index = static_cast<size_t>(row < 0 ? 5 : row);
    if (category == grid->m_listOfBowlerCategories.end() || index >= category->m_listOfGridRowData.size()) return false;
    std::vector<CBowlerGridData> available;
    for (const auto& place : category->m_listOfGridRowData[index].m_listOfGridData)
        if (place.m_isRegionAvailable) available.push_back(place);
    if (available.empty()) return false;
    if (IsBowlerFastOrMedium(kind))
        SetLineofBall(available, cell, striker);
    else // spinners do not use the last of the available cells
        cell = available[static_cast<size_t>(Random::Shared().Between(0, std::max(1, static_cast<int>(available.size()) - 1)))];
    return true;
}
void CBowlingModuleHandler::SetLineofBall(const std::vector<CBowlerGridData>& available, std::optional<CBowlerGridData>& cell,
                                          EPlayerHandness striker) {
    static const std::array<std::vector<int>, 4> right{{{100}, {50, 50}, {10, 40, 50}, {10, 10, 20, 60}}};
    static const std::array<std::vector<int>, 4> left{{{100}, {70, 30}, {60, 30, 10}, {60, 20, 10, 10}}};
    if (available.empty()) return;
    if (available.size() > right.size()) {
        cell = available[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(available.size())))];
        return;
    }
    const auto& weights = (striker == EPlayerHandness::Right ? right : left)[available.size() - 1];
    int draw = Random::Shared().Between(0, 100);
    size_t line = 0;
    while (line + 1 < weights.size() && (draw -= weights[line]) >= 0) ++line;
    cell = available[line];
}

Rect CBowlingModuleHandler::GetRegionRect(int row, int column) const {
    Rect region = m_BallPitchingData.m_lisOfBallPitchingRegionContainer.at(static_cast<size_t>(row))
                      .m_lisOfBallPitchingRegion.at(static_cast<size_t>(column))
                      .m_region;
    region.X += region.Width / 2;
    return region;
}

// Sets up the next ball from the script of a real match, mirrored for a left-handed striker. False if the script has no ball
// left.
static bool SetUpScriptedBall(CBowlingModuleHandler& bowling) {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager.As<LiveChallengeManager>();
    if (!series || series->m_BallDataList.empty()) return false;
    const BallData ball = series->GetChallengeModeAIBallData();
    const auto hub = CGameModuleHandler::Instance();
    const auto delivery = hub->BowlingData();
    const auto striker = hub->GetStriker();
    const auto player = striker ? striker->QBPlayer() : nullptr;
    const bool isLeft =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
    bowling.BowlingAI()->CalculateBowlerSideAI();

    auto& cell = bowling.BowlingAI()->aPitchingGridId;
    cell = {};
    cell.m_row = ball.row;
    cell.m_col = isLeft ? 6 - ball.coloumn : ball.coloumn;
    delivery->SetSpinAngle(isLeft ? -ball.spinAngle : ball.spinAngle);
    delivery->bowlingAttributes.Speed = static_cast<int16_t>(ball.speed);
    delivery->bowlingAttributes.Swing = 0;
    delivery->bowlingAttributes.Accuracy = 100;
    delivery->isNoBall = ball.isNoball;
    // 0 switches off the influence of the pitch, because the script's speed and spin already include it
    CGameSettings::SweetSpotPct_BowlingPrecisionMeter = 0;
    if (ball.isNoball) {
        CGameSettings::m_EBallType = CGameSettings::EBallType::NO_BALL;
        bowling.BowlingAI()->RemoveDeliveredNoBallFromList();
    }
    const Rect region = bowling.GetRegionRect(cell.m_row, cell.m_col);
    const Vec3 aimed(region.X + region.Width / 2, 0, region.Y + region.Height / 2);
    if (const auto marker = GameplayManager::Instance()->bowlingMarkerObject) marker->SetPosition(aimed);
    delivery->SetBouncePosition(bowling.GetFinalPitchPosition(100, aimed));
    GameplayManager::Instance()->EnableBowlingMarker(true);
    return true;
}
void CBowlingModuleHandler::SetupAIBowlingData() {
    if (CurrentMode().HasScriptedBalls && SetUpScriptedBall(*this)) return;
    if (m_bOverriddingBallData) return;
    auto& game = *CGameFSM::S_FSM;
    auto& ai = *BowlingAI();
    const auto delivery = CGameModuleHandler::Instance()->BowlingData();
    const auto drills = CCareerModeManager::InstanceIfInNets();
    const auto pitchAt = [&](Vec3 point) {
        delivery->SetBouncePosition(point);
        if (const auto marker = GameplayManager::Instance()->bowlingMarkerObject) marker->SetPosition(point);
    };
    const auto speed = [&](float kilometres) { delivery->bowlingAttributes.Speed = static_cast<int16_t>(kilometres); };

    ai.CalculateBowlerSideAI();
    if (m_UseBallBounceObject && m_BallBounceObject) {
        delivery->SetBouncePosition(m_BallBounceObject->Position());
        speed(m_currentSpeed = 80);
        delivery->SetSpinAngle(m_maxDeviation);
    } else {
        const auto scores = game.MatchScoreManager;
        ai.SetBowlingLength(*scores->BattingSide(), *scores->BowlingSide(), ai.aPitchingGridId);
        const Rect region = GetRegionRect(ai.aPitchingGridId.m_row, ai.aPitchingGridId.m_col);
        const Vec3 aimed(region.X + region.Width / 2, 0, region.Y + region.Height / 2);
        if (drills && CDebugSettings::IsOn(&CDebugSettings::m_CanSetPitchMarker)) {
            pitchAt(Preferences::Get("MarkerPosition", Vec3(0)));
        } else if (drills && !drills->m_UseBowlerPitchPosition) {
            pitchAt(drills->TrainingModeAIPitchPosition);
        } else {
            pitchAt(aimed); // the marker shows where the AI aims, without the random error
            delivery->SetBouncePosition(GetFinalPitchPosition(delivery->BowlingAttributes().Accuracy, aimed));
        }
        GameplayManager::Instance()->EnableBowlingMarker(true);
        speed(ai.GetSpeedToBowl(Bowler()->QBPlayer()->m_PlayerAttributes.m_Bowling.Speed));
        delivery->SetSpinAngle(drills ? drills->TrainingModeAISpinAngle()
                                      : ai.GetRandomSpinAngle(delivery->BowlingAttributes().Swing));
        CGameSettings::SweetSpotPct_BowlingPrecisionMeter = drills ? 0 : delivery->BowlingAttributes().Accuracy;
        ProcessAngleAsPerThePitchType(*delivery);
        if (!CGameSettings::m_userPlayedTutorial) { // the first balls for a new user are slow and straight
            delivery->SetSpinAngle(0);
            speed(70);
            pitchAt({-0.4f, 0, 7});
        }
        if (ai.CanDeliverNoBall()) {
            CGameSettings::m_EBallType = CGameSettings::EBallType::NO_BALL;
            delivery->isNoBall = true;
            ai.RemoveDeliveredNoBallFromList();
        }
    }
    if (drills) speed(static_cast<float>(drills->CustomBowlingSpeed));
    SetBowlingDataExplicitly();
}
