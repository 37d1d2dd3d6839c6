#include "bowling/CBowlingAI.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match/WholeMatches.h"
#include "modes/CCareerModeManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/RemoteConfigController.h"
#include "tournaments/Tournaments.h"
#include <numeric>

using Attributes = CPlayerAttributes::Bowling;
using CUtilities::NormaliseInRange;
using Hand = CPlayerModel::EPlayerHandness;

namespace {
Hand StrikersBattingHand() {
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const auto player = striker ? striker->QBPlayer() : nullptr;
    return player && player->PlayerModelDetail ? player->PlayerModelDetail->BattingHand : Hand::Right;
}
// Returns by how many per cent the difficulty level raises this attribute of the AI's bowlers. The level only counts when the
// user bats.
int AIBowlerDifficultyBonus(int PlayerAttributeDifficultyConfig::* attribute) {
    const auto& level = CGameFSM::S_FSM->m_DifficultyConfig;
    return CGameSettings::IsPlayerBatting && level ? (*level).*attribute : 0;
}
} // namespace

Ref<CBowlingModuleHandler> CBowlingAI::Bowling() { return CGameModuleHandler::Instance()->BowlingModuleHandler(); }

int CBowlingAI::ChooseTutorialBowler(const CMatchDataVO& side) const {
    for (const auto& member : side.m_TeamData) {
        const auto& player = *member->m_ModelPlayer;
        const bool isFast =
            player.PlayerType != CQBModelPlayer::EPlayerType::WicketKeeper && player.m_PlayerBowlerType == EBowlerType::Fast_RH;
        if (isFast && !CBowlingModuleHandler::TestMaxOver(*member) &&
            CBowlingModuleHandler::SuperOverRulesCheck(side.m_TeamData, *member) && player.m_iID != side.m_CurrentBowlerId)
            return player.m_iID;
    }
    return 0;
}
Task<int> CBowlingAI::GetAIBowlerSelection(std::shared_ptr<CMatchDataVO> side) {
    const bool knowsTheGame = CGameSettings::m_userPlayedTutorial;
    const int id = knowsTheGame ? co_await Bowling()->GetNewAiBowlerIdFromSelection() : ChooseTutorialBowler(*side);
    if (const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager; series && CurrentMode().HasScriptedBalls)
        if (const auto from = series->GetAIBowlerBowlingSide()) CGameSettings::CM_BowlingSide = *from;
    if (id == 0) DebugUtils::Warning("bowler not found");
    side->m_CurrentBowlerId = id;
    const auto player = knowsTheGame ? side->GetPlayerByID(id) : nullptr;
    if (player && player->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) side->SetBowlingIndex(id);
    co_return id;
}

void CBowlingAI::Init() {
    if (const auto& saved = CGameModuleHandler::Instance()->m_matchdata; CGameSettings::ResumeMatch && saved) {
        m_NumberOfOversPerInning = static_cast<int16_t>(Overs::PerInnings());
        CGameSettings::m_NoBallsOnBall = saved->m_NoBallsOnBall;
    } else {
        BeginInnings();
    }
}
void CBowlingAI::BeginInnings() {
    m_ScoringShotHistory.Clear();
    m_FrequentShotDirection.reset();
    m_NumberOfOversPerInning = static_cast<int16_t>(Overs::PerInnings());
    m_TotalNumberOfBalls.clear();
    CGameSettings::m_NoBallsOnBall.clear();
    if (!CurrentMode().DoesAIBowlNoBalls) return;
    for (int ball = 0; ball < CGameSettings::MaxBallToLoopAGame; ++ball)
        m_TotalNumberOfBalls.push_back(static_cast<int16_t>(ball));
    for (int i = GetTotalNumOfNoballsPerInning(m_NumberOfOversPerInning); i > 0; --i) AddRandomNoBallsPerInnings();
    std::ranges::sort(CGameSettings::m_NoBallsOnBall);
}
int CBowlingAI::GetTotalNumOfNoballsPerInning(int overs) {
    static const std::map<int, int> plan{{2, 1}, {5, 2}, {10, 4}, {20, 4}, {50, 4}};
    const auto found = plan.find(overs);
    return found == plan.end() ? 0 : found->second;
}
double CBowlingAI::GetPerOverNoballProbability(int overs) {
    static const std::map<int, double> chances{{2, 30}, {5, 40}, {10, 50}, {20, 50}, {50, 50}};
    const auto found = chances.find(overs);
    return found == chances.end() ? 0 : found->second;
}
void CBowlingAI::AddRandomNoBallsPerInnings() {
    if (m_TotalNumberOfBalls.empty()) return;
    const auto ball = m_TotalNumberOfBalls.begin() + random.Between(0, static_cast<int>(m_TotalNumberOfBalls.size()));
    CGameSettings::m_NoBallsOnBall.push_back(*ball);
    m_TotalNumberOfBalls.erase(ball);
}
bool CBowlingAI::CanDeliverNoBall() {
    const auto& plan = CGameSettings::m_NoBallsOnBall;
    if (plan.empty()) return false;
    m_BallsBowled = static_cast<int16_t>(CGameFSM::S_FSM->MatchScoreManager->GetTotalBalls());
    if (!std::ranges::count(plan, m_BallsBowled) || !CurrentMode().DoesAIBowlNoBalls) return false;
    return random.Between(0.0f, 100.0f) < GetPerOverNoballProbability(m_NumberOfOversPerInning);
}
void CBowlingAI::RemoveDeliveredNoBallFromList() {
    auto& plan = CGameSettings::m_NoBallsOnBall;
    if (plan.empty()) return;
    const auto delivered = std::ranges::find(plan, m_BallsBowled);
    plan.erase(delivered == plan.end() ? plan.begin() : delivered);
}

void CBowlingAI::CalculateBowlerSideAI() {
    const auto hub = CGameModuleHandler::Instance();
    using enum CBowlingData_EBowlingSide;
    if (!CGameSettings::ReplayMode) {
        const bool isTraining = CurrentMode().IsPractice && CCareerModeManager::Instance;
        // A scripted side of the wicket is meant for a right-handed striker, and is swapped for a left-handed one.
        const bool isOver = !CurrentMode().HasScriptedBalls || CGameSettings::CM_BowlingSide == OverTheWicket;
        hub->BowlingData()->bowlingSide = isTraining ? CCareerModeManager::Instance->TrainingModeBowlingSide
                                          : isOver == (StrikersBattingHand() == Hand::Right) ? OverTheWicket
                                                                                             : RoundTheWicket;
    }
    hub->SetBowlerSide();
}

void CBowlingAI::SetRowToRandomPitch(int& length) { length = random.Between(0, 10); }
std::vector<int> CBowlingAI::SetRandomArray(int length) {
    static const std::array<std::vector<int>, 4> families{{{0, 1}, {2, 3, 4, 5}, {6, 7}, {8, 9}}};
    for (const auto& family : families)
        if (std::ranges::count(family, length)) return family;
    return {};
}
// Chooses the length by the result of the previous ball: a wide, a wicket, or the striker's last runs.
void CBowlingAI::SetBowlingLength(const CMatchDataVO& user, const CMatchDataVO& opponent, CBowlerGridData& cell) {
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    using Weights = CUtilities::Weights<int16_t>;
    const auto weights = [&]() -> Weights {
        if (scores->LastBallByCurrentIsWide(opponent.m_CurrentBowlerId))
            return {{-2, 20}, {0, 40}, {1, 40}, {2, 20}, {3, 20}, {4, 20}, {5, 20}, {6, 10}, {7, 10}};
        if (scores->LastBallByCurrentBowlerIsAWicket(opponent.m_CurrentBowlerId)) return {{-1, 100}};
        switch (scores->LastRunScoredByBatsmanWithID(user.m_CurrentStrikerId)) {
        case 0:
        case 1: return {{-1, 5}, {0, 10}, {1, 5}, {2, 5}, {3, 15}, {4, 15}, {5, 5}, {6, 10}, {7, 15}, {8, 5}, {9, 10}};
        case 2: return {{2, 10}, {3, 15}, {4, 15}, {5, 10}, {6, 15}, {7, 15}, {9, 20}};
        case 3: return {{0, 7.5}, {1, 7.5}, {2, 10}, {3, 10}, {4, 15}, {5, 10}, {6, 15}, {7, 15}, {8, 5}, {9, 5}};
        default: return {{-2, 100}};
        }
    };
    probabiltyForTier = weights();
    int length = CUtilities::ProbabilityGenerator(probabiltyForTier, &random);
    if (length == static_cast<int>(PitchingLength::Random)) SetRowToRandomPitch(length);
    const auto module = Bowling();
    const auto bowler = module->Bowler()->QBPlayer();
    std::optional<CBowlerGridData> found;
    const auto isThere = [&](int row) {
        return module->GetPitchingGrid(bowler->BowlingTier(), bowler->m_PlayerBowlerType, StrikersBattingHand(), row, found);
    };
    std::vector<int> others = SetRandomArray(length), all(10);
    std::iota(all.begin(), all.end(), 0);
    for (bool isWholeGrid = false; !isThere(length);) {
        std::erase(others, length);
        if (others.empty()) {
            if (isWholeGrid) { // no cell is available: aim at a good length on the middle stump
                found = CBowlerGridData{true, static_cast<int>(PitchingLength::Good1), 3};
                break;
            }
            isWholeGrid = true;
            others = all;
        }
        length = others[static_cast<size_t>(random.Between(0, std::max(1, static_cast<int>(others.size()) - 1)))];
    }
    cell = *found;
}

const CBowlingAI::Regions* CBowlingAI::GetRegoinSpecificListOf(EBowlerType category) {
    using enum EBowlerType;
    switch (category) {
    case LegSpin_RH: return &m_LegSpinnerRH;
    case LegSpin_LH: return &m_LegSpinnerLH;
    case OffSpin_RH: return &m_OffSpinnerRH;
    case OffSpin_LH: return &m_OffSpinnerLH;
    case Fast_RH:
    case Medium_RH: return &m_FastOrMediumRH;
    case Fast_LH:
    case Medium_LH: return &m_FastOrMediumLH;
    default: return nullptr;
    }
}
const CBowlingAI::RegionSpecificData* CBowlingAI::GetRegionSpecificDataFor(const Regions* list, const CBowlerGridData& cell) {
    if (!list) return nullptr;
    const auto found =
        std::ranges::find(*list, std::to_string(cell.m_row) + std::to_string(cell.m_col), &RegionSpecificData::m_RegionId);
    return found == list->end() ? nullptr : &*found;
}
const CBowlingAI::RegionSpecificData* CBowlingAI::GetRandomRegionSpecificData(const Regions* list) {
    return !list || list->empty() ? nullptr : &(*list)[static_cast<size_t>(random.Between(0, static_cast<int>(list->size())))];
}
float CBowlingAI::GetRandomSpinAngle(int swing) {
    const auto* list = GetRegoinSpecificListOf(
        CBowlingModuleHandler::GetBowlerTypeBasedOnBattingHand(CGameSettings::CurrentBowlerType, StrikersBattingHand()));
    const auto* region = GetRegionSpecificDataFor(list, aPitchingGridId);
    if (!region) region = GetRandomRegionSpecificData(list);
    if (!region) return 0;
    const auto& [least, most] = region->m_Limit;
    const int harder = AIBowlerDifficultyBonus(&PlayerAttributeDifficultyConfig::Spin);
    const float top = static_cast<float>(Attributes::Max + Attributes::Max * harder / 100),
                farthest = most + most * static_cast<float>(harder) / 100;
    const float middle = (least + most) / 2, skill = static_cast<float>(swing);
    return random.Between(NormaliseInRange(skill, Attributes::Min, top, middle, least),
                          NormaliseInRange(skill, Attributes::Min, top, middle, farthest));
}
float CBowlingAI::GetSpeedToBowl(float rating) {
    const auto& [slowest, fastest] = CBowlingModuleHandler::GetSpeedRange(CGameSettings::CurrentBowlerType);
    const int harder = AIBowlerDifficultyBonus(&PlayerAttributeDifficultyConfig::Speed);
    const float top = static_cast<float>(Attributes::Max + Attributes::Max * harder / 100),
                most = fastest + fastest * static_cast<float>(harder) / 100;
    const float best = NormaliseInRange(rating, Attributes::Min, top, slowest, most);
    // In a long match the AI's bowlers save their strength: only if the batsmen score fast, all balls are close to the bowler's
    // maximum speed. In innings of more than 20 overs no ball reaches that speed while the batsmen score slowly.
    const bool isLong = IsLongMatch() && AIControl::IsBowling();
    const float effort = isLong ? std::clamp((ScoringRateRelativeToUsual() - 1) * 4, 0.0f, 0.8f) : 0;
    const bool spares = isLong && Overs::PerInnings() > 20 && ScoringRateRelativeToUsual() < 1;
    const float speed = random.Between(Lerp(slowest, best, effort), spares ? Lerp(slowest, best, 0.5f) : best);
    const auto* limit = GetRegionSpecificDataFor(&m_SpecificRegionSpeedLimit, aPitchingGridId);
    return limit ? random.Between(limit->m_Limit.Min, limit->m_Limit.Max) : speed;
}

static void SetScriptedField(CQBModelPlayer_EBowlerType bowler, LiveOpsChallengeManager& script) {
    using enum CFielderSetting_EFieldingBehavior;
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    if (script.HasPredefinedAIFieldIds()) {
        fielding->SetfieldsetID(script.GetAIFieldingId());
        return fielding->SetFielderPosition();
    }
    const std::string letter = script.GetFielderPresetType();
    fielding->SetFieldSetting(bowler, letter == "D" ? Defensive : letter == "S" ? SpreadOut : Attacking);
}
void CBowlingAI::SetAIFieldingSetting(const CMatchDataVO& user, const CMatchDataVO& opponent, float, int) {
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub->FieldingModuleHandler();
    if (!fielding || !fielding->m_fieldSetting) return;
    // a replay shows the field of the original ball; the AI changes it only afterwards
    if (const auto replayed = CMatchData::ReplayedBall()) {
        fielding->m_ifieldsetID = replayed->m_ifieldsetID;
        fielding->SetFielderPosition();
        return;
    }
    if (!CGameSettings::m_userPlayedTutorial) {
        fielding->SetFieldingForTutorial();
        return;
    }
    // In a long match the AI has changed the preset fields for the last over; this restores them.
    if (IsLongMatch()) fielding->ResetFieldSetWithBackUp();
    const auto players = CGameFSM::S_FSM->PlayerData;
    const auto player = players ? players->GetPlayerData(opponent.m_CurrentBowlerId) : nullptr;
    const auto bowler = player ? player->m_PlayerBowlerType : EBowlerType::None;
    const auto script = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (script && (script->IsSkillMatch() || script->HasPresetTypes())) return SetScriptedField(bowler, *script);
    if (fielding->m_fieldSetting->m_UseOverwiseFieldingSystem)
        return SetFieldForOver(bowler, AIControl::IsBowling() ? opponent : user);
    const bool attacks = IsLongMatch() && ScoringRateRelativeToUsual() < 1;
    if (hub->IsPowerPlayOn())
        fielding->SetFieldSettingForPowerPlay(bowler);
    else if (attacks)
        fielding->SetFieldSettingToAttacking(bowler);
    else if (m_FrequentShotDirection && IsLongMatch())
        fielding->ChooseFieldForShotDirection(*m_FrequentShotDirection, bowler);
    else
        fielding->SetFieldSettingToDefence(bowler);
    if (IsLongMatch() && !attacks) CloseFieldGaps(StrikersBattingHand() == Hand::Left);
}
// The batting side's runs, divided by the usual runs for as many balls. Below 1 the AI's captain attacks, and leaves gaps in the
// field.
float CBowlingAI::ScoringRateRelativeToUsual() {
    const auto& scores = *CGameFSM::S_FSM->MatchScoreManager;
    const float usual =
        // the runs per over that a team usually scores: fewer in longer innings
        17.8f - 2.2f * std::log2(static_cast<float>(Overs::CompletedIn(Overs::ExpectedBallsPerInnings())));
    const int balls = scores.BowlingSide()->m_BallsBowled;
    return balls ? static_cast<float>(scores.BattingSide()->m_TotalScore * Overs::BallsPerOver()) / static_cast<float>(balls) /
                       usual
                 : 1;
}
void CBowlingAI::RecordShotDirection(Vec3 way, int runs) { m_ScoringShotHistory.Add(way, runs); }
void CBowlingAI::SetFrequentShotDirection(Vec3 way, bool isMirrored) {
    m_FrequentShotDirection = way;
    if (IsLongMatch()) CloseFieldGaps(isMirrored);
}
void CBowlingAI::CloseFieldGaps(bool isMirrored) {
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    auto& fields = fielding->m_fieldSetting->GetListOfPresetFromGameMode();
    // In a test match with long days a slip waits while the ball is new.
    const bool keepsSlip = CurrentMode().IsTestMatch && Overs::PerInnings() > 20 &&
                           Overs::CompletedIn(CGameFSM::S_FSM->MatchScoreManager->GetTotalBalls()) < 10;
    m_ScoringShotHistory.AdjustField(fields.at(static_cast<size_t>(fielding->m_ifieldsetID)), *fielding->m_fieldSetting,
                                     CGameModuleHandler::Instance()->IsPowerPlayOn(), isMirrored, keepsSlip);
    fielding->SetFielderPosition();
}
void CBowlingAI::SetFieldForOver(EBowlerType bowler, const CMatchDataVO& side) {
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    const auto over = static_cast<size_t>(Overs::CompletedIn(side.m_BallsBowled));
    for (const auto& plan : fielding->m_fieldSetting->m_OverwiseFieldingPresets) {
        const auto& overs = plan.m_ListOfOversWithFieldingBehaviours;
        if (overs.size() != static_cast<size_t>(Overs::PerInnings())) continue;
        if (over >= overs.size()) return;
        const auto &behaviours = overs[over].m_SuppoterFieldingBehavioursOfOver,
                   &league = overs[over].m_VplSupportedFieldingBehaviourOfOver;
        const bool isLeague = Tournaments::IsClubCup() &&
                              RemoteConfigController::Instance->GetBoolValue("Use_VplFieldingPreset", true) &&
                              league.size() == behaviours.size();
        if (!behaviours.empty()) fielding->SetFieldSetting(bowler, isLeague ? league.back() : behaviours.back());
        return;
    }
}

// True before the third and the sixth ball of an over, if the user aims with the D-pad controls and still in the same direction.
bool CBowlingAI::CanAISetFielding() const {
    const int balls = CGameFSM::S_FSM->MatchScoreManager->GetTotalBalls();
    return balls > 0 && (balls % Overs::BallsPerOver() + 1) % 3 == 0 && !CGameSettings::m_IsUserChangedShotDirection &&
           CGameSettings::BattingControlType == BattingControlType::D_Pad;
}
std::vector<CFieldingPreset> CBowlingAI::GetFieldingPresetListCopy() const {
    const auto hub = CGameModuleHandler::Instance();
    using enum CFielderSetting_EFieldingBehavior;
    std::vector<CFieldingPreset> copies;
    for (const auto* preset :
         hub->FieldingModuleHandler()->m_fieldSetting->GetFieldingPresetList(hub->IsPowerPlayOn() ? Attacking : Defensive))
        copies.push_back(*preset);
    return copies;
}
void CBowlingAI::SetFielding() {
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    if (!CGameSettings::m_userPlayedTutorial) {
        fielding->SetFieldingForTutorial();
        return;
    }
    if (const auto replayed = CMatchData::ReplayedBall()) {
        fielding->m_ifieldsetID = replayed->m_ifieldsetID;
    } else {
        if (!CanAISetFielding()) return;
        const auto presets = GetFieldingPresetListCopy();
        if (presets.empty()) return;
        fielding->m_ifieldsetID =
            presets[static_cast<size_t>(random.Between(0, static_cast<int>(presets.size())))].m_fieldingPresetID;
    }
    fielding->SetFielderPosition();
    fielding->DisplayFieldSetOnUI();
}
