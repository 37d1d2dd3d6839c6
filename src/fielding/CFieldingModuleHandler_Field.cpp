// Where the fielders stand: the preset in use, who changes it, and when.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "modes/LiveOpsChallengeManager.h"
#include "multiplayer/CRPCManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/RemoteConfigController.h"
#include "tournaments/Tournaments.h"

using FieldingBehaviour = CFielderSetting::EFieldingBehavior;
using TeamIdMode = CGameSettings::TeamIdMode;

namespace {
bool IsScriptedField() { return CGameSettings::IsPlayerBatting && CurrentMode().HasScriptedBalls; }
bool IsStrikerLeftHanded() {
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>();
    return striker && striker->IsLeftHanded();
}
// The batsmen may have changed ends since this ball, so either of them may have faced it.
bool WasFacedByLeftHander(const CBallDataVO& ball) {
    const auto other = CGameModuleHandler::Instance()->GetNonStriker();
    const auto player = other ? other->QBPlayer() : nullptr;
    return player && player->m_iID == ball.m_BatsmanId ? other->IsLeftHanded() : IsStrikerLeftHanded();
}
Vec3 WicketPosition(bool isStrikers) {
    const auto hub = CGameModuleHandler::Instance();
    const auto module = hub ? hub->StumpsModuleHandler() : Ref<CStumpsModuleHandler>();
    const auto stumps = !module ? Ref<CStumps>() : isStrikers ? module->StrikerStumps() : module->NonStrikerStumps();
    return stumps ? stumps->Object().Position() : Vec3(0, 0, isStrikers ? 10 : -10);
}
CQBModelPlayer_EBowlerType CurrentBowlerType(const std::shared_ptr<CMatchDataVO>& side) {
    const auto players = CGameFSM::S_FSM->PlayerData;
    const auto player = players && side ? players->GetPlayerData(side->m_CurrentBowlerId) : nullptr;
    return player ? player->m_PlayerBowlerType : CQBModelPlayer::EBowlerType::None;
}
} // namespace

void CFieldingModuleHandler::SetfieldsetID(int index) {
    m_ifieldsetID = index;
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerPeerGame())
        CRPCManager::Send("RPC_UpdateMasterFieldSetId", RelayTarget::Others, static_cast<int32_t>(index));
}

void CFieldingModuleHandler::ResetFielderPositions() {
    for (const auto& fielder : m_listOfFielders)
        if (fielder) fielder->ResetForNextBall();
    IsBoundaryScored = false;
    SetFielderPosition();
}
void CFieldingModuleHandler::SetFielderPosition() {
    if (CGameSettings::CustomFieldingPreset && !AIControl::IsBowling()) {
        SetFielderPositionFromCustomFielding(*CGameSettings::CustomFieldingPreset);
        return;
    }
    if (!m_fieldSetting || m_listOfFielders.empty()) return;
    auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    if (fields.empty()) return;
    const int allowed = std::clamp(m_ifieldsetID, 0, static_cast<int>(fields.size()) - 1);
    if (allowed != m_ifieldsetID) SetfieldsetID(allowed);
    auto& field = fields[static_cast<size_t>(allowed)];
    if (Overs::CompletedIn(Overs::MaxBallsPerInnings()) == FIFTYOVERMATCH)
        CRuleSystem::LimitDeepFielders(field, *m_fieldSetting, GameModuleHandler()->IsPowerPlayOn());
    const auto& places = field.m_FieldersPosition;
    if (places.size() < m_listOfFielders.size()) return;
    PlaceFielders(places);
    TurnFieldersToStriker();
}
void CFieldingModuleHandler::PlaceFielders(const std::vector<EFieldingPositionName>& places) {
    const bool isMirrored = IsStrikerLeftHanded();
    for (size_t i = 0; i < std::min(places.size(), m_listOfFielders.size()); ++i) {
        const auto& fielder = m_listOfFielders[i];
        if (!fielder) continue;
        const Vec3 place = m_fieldSetting->GetFielderPosition(places[i]);
        fielder->Object().SetPosition(isMirrored ? VectorUtils::Flip_x(place) : place);
        fielder->m_PositionName = places[i];
    }
}
void CFieldingModuleHandler::TurnFieldersToStriker() {
    const Vec3 stumps = WicketPosition(true);
    for (const auto& fielder : m_listOfFielders) {
        if (!fielder) continue;
        fielder->LootAtCollisionPoint(stumps);
        fielder->m_IsInsideCircle = IsFielderInsideCircle(fielder->Object().Position());
    }
}
void CFieldingModuleHandler::SetFielderPositionFromCustomFielding(const CFieldingPreset& preset) {
    if (CGameSettings::IsPlayerBatting || !m_fieldSetting) return;
    if (preset.m_FieldersPosition.size() >= m_listOfFielders.size()) PlaceFielders(preset.m_FieldersPosition);
    TurnFieldersToStriker();
}
// The circle consists of two half discs around the wickets, and a band that joins them.
bool CFieldingModuleHandler::IsFielderInsideCircle(Vec3 place) {
    const Vec3 striker = WicketPosition(true), nonStriker = WicketPosition(false);
    const float away = place.z > striker.z      ? glm::distance(place, striker)
                       : place.z < nonStriker.z ? glm::distance(place, nonStriker)
                                                : std::abs(place.x);
    return away <= CFieldingSetting::m_InnerCircleRadius;
}

bool CFieldingModuleHandler::IsPowerPlayFielding(int index) const {
    const auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    return index >= 0 && static_cast<size_t>(index) < fields.size() &&
           fields[static_cast<size_t>(index)].m_FieldingPresetType == CFielderSetting::EFieldingPresetType::POWER_PLAY;
}
// Steps through the presets until one is allowed. If no other preset is allowed, the current one stays.
void CFieldingModuleHandler::CycleFieldPreset(int step, const std::function<bool(int)>& isAllowed) {
    const int count = static_cast<int>(m_fieldSetting->GetListOfPresetFromGameMode().size());
    if (count > 0) {
        const int start = std::clamp(m_ifieldsetID, 0, count - 1);
        int index = start;
        do index = (index + step + count) % count;
        while (index != start && !isAllowed(index));
        SetfieldsetID(index);
    }
    SetFielderPosition();
}
void CFieldingModuleHandler::SetNextFieldingPosition() {
    if (m_fieldSetting->m_UseOverwiseFieldingSystem) return SetNextFieldingPositionAsPerOver();
    const bool isPowerPlay = GameModuleHandler()->IsPowerPlayOn();
    CycleFieldPreset(1, [&](int index) { return !isPowerPlay || IsPowerPlayFielding(index); });
}
void CFieldingModuleHandler::SetPreviouseFieldingPosition() {
    if (m_fieldSetting->m_UseOverwiseFieldingSystem) return SetPreviouseFieldingPositionAsPerOver();
    const bool isPowerPlay = GameModuleHandler()->IsPowerPlayOn();
    CycleFieldPreset(-1, [&](int index) { return !isPowerPlay || IsPowerPlayFielding(index); });
}
void CFieldingModuleHandler::SetNextFieldingPositionAsPerOver() { CycleFieldPresetForOver(1); }
void CFieldingModuleHandler::SetPreviouseFieldingPositionAsPerOver() { CycleFieldPresetForOver(-1); }
void CFieldingModuleHandler::CycleFieldPresetForOver(int step) {
    const auto& plans = m_fieldSetting->m_OverwiseFieldingPresets;
    const auto plan = std::ranges::find_if(plans, [](const auto& plan) {
        return !plan.m_ListOfOversWithFieldingBehaviours.empty() &&
               static_cast<int>(plan.m_ListOfOversWithFieldingBehaviours.size()) == Overs::PerInnings();
    });
    if (plan == plans.end()) return SetFielderPosition();
    const auto side = FieldingSide();
    const auto& overs = plan->m_ListOfOversWithFieldingBehaviours;
    const auto& over =
        overs[std::min(static_cast<size_t>(std::max(Overs::CompletedIn(side ? side->m_BallsBowled : 0), 0)), overs.size() - 1)];
    const auto remote = RemoteConfigController::Instance;
    const bool hasOwnRules = Tournaments::IsClubCup() && (!remote || remote->GetBooleanValue("Use_VplFieldingPreset", true));
    CycleFieldPreset(step, [&](int index) {
        if (CurrentMode().IsTestMatch) return true;
        const auto behaviour = m_fieldSetting->GetListOfPresetFromGameMode()[static_cast<size_t>(index)].m_FieldingBehavior;
        return std::ranges::count(over.m_SuppoterFieldingBehavioursOfOver, behaviour) ||
               (hasOwnRules && std::ranges::count(over.m_VplSupportedFieldingBehaviourOfOver, behaviour));
    });
}

void CFieldingModuleHandler::SelectFieldPreset(const std::string& name) {
    const auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    // online the bowler's device chooses the field
    const bool isTold = CGameFSM::S_FSM->IsMultiplayerOnlineGame() && CGameSettings::IsPlayerBatting;
    if (isTold && m_ifieldsetID >= 0 && m_ifieldsetID < std::ssize(fields) &&
        IsFieldAllowed(fields[static_cast<size_t>(m_ifieldsetID)]))
        return;
    SetfieldsetID(m_fieldSetting->GetIdOfPreset(CurrentMode().IsPractice ? "Nets Mode" : name)); // a drill has its own field
}
bool CFieldingModuleHandler::UseFieldOfReplayedBall() {
    const auto& match = GameModuleHandler()->m_matchdata;
    const auto ball = CGameSettings::ReplayMode && match ? match->GetLastBallData() : nullptr;
    if (ball) SetfieldsetID(ball->m_ifieldsetID);
    return static_cast<bool>(ball);
}
void CFieldingModuleHandler::UseScriptedField() {
    if (const auto script = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
        script && IsScriptedField() && script->HasPredefinedAIFieldIds())
        SetfieldsetID(script->GetAIFieldingId());
}
// A test match has one field for all types of bowlers.
void CFieldingModuleHandler::UseTestMatchField() {
    if (!CurrentMode().IsTestMatch) return;
    if (const auto* field = m_fieldSetting->GetPresetFromGameMode()) SetfieldsetID(field->m_fieldingPresetID);
}
void CFieldingModuleHandler::SetFieldSettingForPowerPlay(EBowlerType bowler) {
    if (!m_fieldSetting) return DebugUtils::Error("FieldSetting is null");
    if (!UseFieldOfReplayedBall()) {
        SelectFieldPreset(m_fieldSetting->GetRandomFieldSettingForPowerPlay(bowler));
        UseScriptedField();
        UseTestMatchField();
    }
    SetFielderPosition();
}
void CFieldingModuleHandler::SetFieldSettingToDefence(EBowlerType bowler) {
    if (!m_fieldSetting) return DebugUtils::Error("FieldSetting is null");
    if (!UseFieldOfReplayedBall()) {
        if (AIControl::IsBowling()) { // the AI captain uses the defensive presets in turn
            const auto fields = m_fieldSetting->GetFieldingPresetList(bowler, FieldingBehaviour::Defensive);
            const auto used = m_AIBowlerTypeFieldCount.find(bowler);
            const int next = used == m_AIBowlerTypeFieldCount.end() ? 0 : used->second + 1;
            const int turn = fields.empty() ? 0 : next % static_cast<int>(fields.size());
            m_AIBowlerTypeFieldCount[bowler] = turn;
            SelectFieldPreset(fields.empty() ? "" : fields[static_cast<size_t>(turn)]->m_fieldingPresetName);
        } else {
            SelectFieldPreset(m_fieldSetting->GetRandomFieldSettingToDefence(bowler));
        }
        UseScriptedField();
        UseTestMatchField();
    }
    SetFielderPosition();
}
void CFieldingModuleHandler::SetFieldSettingToAttacking(EBowlerType bowler) {
    if (!m_fieldSetting) return DebugUtils::Error("FieldSetting is null");
    if (!UseFieldOfReplayedBall()) {
        SelectFieldPreset(m_fieldSetting->GetRandomFieldSettingToAttacking(bowler));
        UseScriptedField();
    }
    UseTestMatchField();
    SetFielderPosition();
}
void CFieldingModuleHandler::SetFieldSetting(EBowlerType bowler, CFielderSetting_EFieldingBehavior behaviour) {
    if (!m_fieldSetting) return DebugUtils::Error("FieldSetting is null");
    SelectFieldPreset(m_fieldSetting->GetRandomFieldSetting(bowler, behaviour));
    UseTestMatchField();
    SetFielderPosition();
}
void CFieldingModuleHandler::SetPowerPlayFielding() {
    const auto bowler = CurrentBowlerType(FieldingSide());
    GameModuleHandler()->IsPowerPlayOn() ? SetFieldSettingForPowerPlay(bowler) : SetFieldSettingToAttacking(bowler);
}
void CFieldingModuleHandler::SetFieldingForTutorial() {
    SetfieldsetID(8);
    SetFielderPosition();
}

// Chooses the allowed preset that has a deep fielder nearest to this direction.
void CFieldingModuleHandler::ChooseFieldForShotDirection(Vec3 way, EBowlerType bowler) {
    ChooseFieldForShotDirection(way, bowler, IsStrikerLeftHanded());
}
void CFieldingModuleHandler::ChooseFieldForShotDirection(Vec3 way, EBowlerType bowler, bool isMirrored) {
    constexpr float Deep = 45; // a position farther than this from the middle of the ground, in metres, counts as deep
    const auto fields = GameModuleHandler()->IsPowerPlayOn()
                            ? m_fieldSetting->GetFieldingPresetList(bowler, CFielderSetting::EFieldingPresetType::POWER_PLAY)
                            : m_fieldSetting->GetFieldingPresetList(bowler, FieldingBehaviour::Defensive);
    const Vec3 seen = isMirrored ? VectorUtils::Flip_x(way) : way; // presets are made for right-handed strikers
    const auto beside = [&](const CFieldingPreset* field) {
        float nearest = 360;
        for (const auto spot : field->m_FieldersPosition)
            if (const Vec3 place = m_fieldSetting->GetFielderPosition(spot); glm::length(place) > Deep)
                nearest = std::min(nearest, Angle((place - WicketPosition(true)) * Vec3(1, 0, 1), seen));
        return nearest;
    };
    const auto best = std::ranges::min_element(fields, {}, beside);
    SelectFieldPreset(best == fields.end() ? "" : (*best)->m_fieldingPresetName);
    UseTestMatchField();
    SetFielderPosition();
}
void CFieldingModuleHandler::SpreadFieldAfterPowerPlay() {
    const auto side = FieldingSide();
    if (!side || CGameSettings::ReplayMode || CurrentMode().IsTestMatch) return;
    if (side->m_BallsBowled != CGameSettings::PowerPlayOvers * Overs::BallsPerOver() || !IsPowerPlayFielding(m_ifieldsetID))
        return;
    const auto places = [this](const auto& setting) { return setting->GetPresetForFieldSetID(m_ifieldsetID).m_FieldersPosition; };
    if (!std::ranges::is_permutation(places(m_fieldSetting), places(FieldSettingBackUp))) return; // the user's own field stays
    SetFieldSettingToDefence(CurrentBowlerType(side));
    CGameSettings::IsCustomPresetActive = false; // so that the label on the field map shows the new preset's name
}
void CFieldingModuleHandler::CheckForFieldingUpdate() {
    const auto& game = *CGameFSM::S_FSM;
    if (!CGameSettings::m_userPlayedTutorial || CGameSettings::ReplayMode || !AIControl::IsBowling() ||
        game.IsMultiplayerOnlineGame() || IsScriptedField() || !game.MatchScoreManager || !game.MatchScoreManager->m_BallDataVO)
        return;
    const auto& balls = *game.MatchScoreManager->m_BallDataVO;
    const auto bowling = GameModuleHandler()->BowlingModuleHandler();
    const auto captain = bowling ? bowling->BowlingAI() : nullptr;
    if (captain && !balls.empty() && balls.back()->m_vecDirection)
        captain->RecordShotDirection({balls.back()->m_vecDirection->m_Position_X, 0, balls.back()->m_vecDirection->m_Position_Z},
                                     balls.back()->m_RunsScored);
    if (CGameSettings::m_IsAIFieldingUpdatedDuringOver) return;
    const size_t count = balls.size();
    if (count < 3 || count % 6 == 0 || (count % 5 && count % 3 && count % 4)) return;
    std::array<Vec3, 3> ways;
    for (size_t i = 0; i < 3; ++i) {
        const auto& ball = balls[count - 3 + i];
        if (!ball || !ball->m_vecDirection || ball->m_RunsScored < 1) return;
        ways[i] = {ball->m_vecDirection->m_Position_X, 0, ball->m_vecDirection->m_Position_Z};
    }
    if (!IsShotInSameDirection(ways[2], ways[1]) || !IsShotInSameDirection(ways[1], ways[0])) return;
    const bool isMirrored = WasFacedByLeftHander(*balls.back());
    ChooseFieldForShotDirection(ways[2], CurrentBowlerType(FieldingSide()), isMirrored);
    if (captain) captain->SetFrequentShotDirection(ways[2], isMirrored);
    CGameSettings::m_IsAIFieldingUpdatedDuringOver = true;
}
bool CFieldingModuleHandler::IsShotInSameDirection(Vec3 a, Vec3 b) { return Angle(a, b) <= 5; }

void CFieldingModuleHandler::ResetCustomPresetOnPowerPlay() {
    if (!CGameSettings::m_userPlayedTutorial || CGameSettings::ReplayMode || IsScriptedField()) return;
    if (Overs::CompletedIn(Overs::MaxBallsPerInnings()) == FIFTYOVERMATCH) ResetForOverBasedMatch();
}
// When the rules of a 50-over match allow more deep fielders, the user's own field is discarded, once for each limit.
void CFieldingModuleHandler::ResetForOverBasedMatch() {
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    if (!scores || !scores->m_UserMatchData || !m_fieldSetting) return;
    const int balls = scores->m_UserMatchData->m_BallsBowled, perOver = std::max<int>(CGameSettings::m_ballsPerOver, 1);
    const float over = static_cast<float>(balls / perOver) + static_cast<float>(balls % perOver) / 10;
    // a copy, because `ResetCustomFielding` replaces `m_fieldSetting`
    const auto ranges = m_fieldSetting->RulesOfFieldingFor50OverMatch.OverRange;
    for (const auto& range : ranges) {
        if (!range.CheckIfOverInsideRange(over)) continue;
        const int outside = range.GetMaxFieldersOutside30YardsForThisOver(over);
        if ((outside == 4 && !std::exchange(bResetFor4FielderSpreadOut, true)) ||
            (outside == 5 && !std::exchange(bResetFor5FielderSpreadOut, true)))
            CGameSettings::ResetCustomFielding();
    }
}
void CFieldingModuleHandler::ResetFieldSetWithBackUp() {
    if (!FieldSettingBackUp) FieldSettingBackUp = Load<CFielderSetting>("Data/AllFielderPositionData");
    if (!FieldSettingBackUp) DebugUtils::Error("FieldSettingbackup is null");
    m_fieldSetting = FieldSettingBackUp ? std::make_shared<CFielderSetting>(*FieldSettingBackUp) : nullptr;
    CGameSettings::IsCustomPresetActive = CGameSettings::customPresetUpdated = false;
}

void CFieldingModuleHandler::SetEditedFieldersPosition(EFieldingPositionName fielder, Vec3 place, EFieldingPositionName name) {
    const auto moved = FielderAtPosition(fielder);
    if (moved) {
        moved->Object().SetPosition(place);
        moved->m_PositionName = name;
    }
    TurnFieldersToStriker();
}
void CFieldingModuleHandler::SwapFieldersPositionEachOther(EFieldingPositionName a, EFieldingPositionName b) {
    const auto one = FielderAtPosition(a), other = FielderAtPosition(b);
    if (!one || !other) return DebugUtils::Error("Fielders are null");
    const Vec3 place = one->Object().Position();
    one->Object().SetPosition(other->Object().Position());
    other->Object().SetPosition(place);
    std::swap(one->m_PositionName, other->m_PositionName);
    TurnFieldersToStriker();
}
Ref<CFielder> CFieldingModuleHandler::FielderAtPosition(EFieldingPositionName place) const {
    const auto found =
        std::ranges::find_if(m_listOfFielders, [&](const auto& fielder) { return fielder && fielder->m_PositionName == place; });
    return found == m_listOfFielders.end() ? Ref<CFielder>() : *found;
}
void CFieldingModuleHandler::ResetUnsavedChangesForMP(const CFieldingPreset& preset) {
    auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    if (m_ifieldsetID >= 0 && static_cast<size_t>(m_ifieldsetID) < fields.size())
        fields[static_cast<size_t>(m_ifieldsetID)] = preset;
    SetFielderPosition();
}
void CFieldingModuleHandler::DisplayFieldSetOnUI() {
    const auto pages = VQ_UIManager::Instance();
    if (!m_CNewBattingControlPage && pages)
        m_CNewBattingControlPage = pages->GetPage<CNewBattingControlPage>(VQ_UIPage_EUIPageId::BATTING_CONTROL_PAGE);
    if (m_CNewBattingControlPage) m_CNewBattingControlPage->DisplayFieldSetOnUI();
}
// Messages between the two devices of an online match
Routine CFieldingModuleHandler::RegisterMessages() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    CRPCManager::Listen(this, "RPC_SendFieldingPresetToOtherPlayer",
                        &CFieldingModuleHandler::RPC_SendFieldingPresetToOtherPlayer);
    CRPCManager::Listen(this, "RPC_UpdateMasterFieldSetId", &CFieldingModuleHandler::RPC_UpdateMasterFieldSetId);
}
void CFieldingModuleHandler::SendFieldingPresetToOtherPlayer() {
    const auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    const CFieldingPreset* own = CGameSettings::CustomFieldingPreset ? &*CGameSettings::CustomFieldingPreset
                                 : m_ifieldsetID >= 0 && m_ifieldsetID < std::ssize(fields)
                                     ? &fields[static_cast<size_t>(m_ifieldsetID)]
                                     : nullptr;
    if (own)
        CRPCManager::Send("RPC_SendFieldingPresetToOtherPlayer", RelayTarget::Others, WriteJson(*own), int32_t(m_ifieldsetID));
}
// The peer's field is checked, because a modified game could put all fielders at the rope, or move them during a ball.
bool CFieldingModuleHandler::IsFieldAllowed(const CFieldingPreset& field) const {
    return CRuleSystem().IsFieldAllowed(field, *m_fieldSetting, GameModuleHandler()->IsPowerPlayOn());
}
void CFieldingModuleHandler::ApplyReceivedField(int index) {
    m_ifieldsetID = index;
    const auto balls = GameModuleHandler()->BallModuleHandler();
    // during a ball fielders stay; they take their new positions afterwards
    if (!balls || balls->CheckIfBallInBowlersHand()) SetFielderPosition();
}
void CFieldingModuleHandler::RPC_SendFieldingPresetToOtherPlayer(const std::string& text, int index) {
    // The other user has finished editing the field: an empty text shows "Waiting for Bowler" again.
    GameModuleHandler()->RPC_SetWaitingForBowlerText("");
    auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    CFieldingPreset field;
    if (!CGameSettings::IsPlayerBatting || index < 0 || index >= std::ssize(fields) || text.size() > 4000 ||
        !ReadJson(text, field) || !IsFieldAllowed(field))
        return DebugUtils::Error("The other device sets a field that cannot be");
    fields[static_cast<size_t>(index)].m_FieldersPosition = field.m_FieldersPosition;
    ApplyReceivedField(index);
}
void CFieldingModuleHandler::RPC_UpdateMasterFieldSetId(int index) {
    const auto& fields = m_fieldSetting->GetListOfPresetFromGameMode();
    if (index < 0 || index >= std::ssize(fields) || !IsFieldAllowed(fields[static_cast<size_t>(index)]))
        return DebugUtils::Error("The other device chooses a field that cannot be");
    ApplyReceivedField(index);
}
