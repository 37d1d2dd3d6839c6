#include "fielding/CFielderSetting.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace {
// Medium-pace bowlers use the presets of fast bowlers.
CFielderSetting::EBowlingType BowlingTypeOf(CQBModelPlayer_EBowlerType bowler) {
    if (CBowlingModuleHandler::IsBowlerFastOrMedium(bowler)) return CFielderSetting::EBowlingType::Pace;
    if (CBowlingModuleHandler::IsBowlerLegSpinner(bowler)) return CFielderSetting::EBowlingType::LegSpin;
    if (CBowlingModuleHandler::IsBowlerOffSpinner(bowler)) return CFielderSetting::EBowlingType::OffSpin;
    return CFielderSetting::EBowlingType::None;
}
template <class Test> CFielderSetting::Presets FilterPresets(const std::vector<CFieldingPreset>& list, Test test) {
    CFielderSetting::Presets found;
    for (const auto& preset : list)
        if (test(preset)) found.push_back(&preset);
    return found;
}
} // namespace

const std::vector<CFieldingPreset>& CFielderSetting::GetListOfPresetFromGameMode() const {
    const auto own =
        std::ranges::find(m_ListOfModeBasedFieldingPresets, CGameSettings::m_CurrentTeamIdMode, &ModeBasedPresets::GameMode);
    return own == m_ListOfModeBasedFieldingPresets.end() ? m_ListOfFieldingPresets : own->m_ListOfFieldingPresets;
}
std::vector<CFieldingPreset>& CFielderSetting::GetListOfPresetFromGameMode() {
    return const_cast<std::vector<CFieldingPreset>&>(std::as_const(*this).GetListOfPresetFromGameMode());
}

const CFielderPosition* CFielderSetting::GetFielderPositionData(EFieldingPositionName id) const {
    const auto found = std::ranges::find(m_ListOfFielderPosition, id, &CFielderPosition::m_FieldingPresetName);
    return found == m_ListOfFielderPosition.end() ? nullptr : &*found;
}
Vec3 CFielderSetting::GetFielderPosition(EFieldingPositionName id) const {
    const auto* place = GetFielderPositionData(id);
    if (!place) return Vec3(0);
    // The table's positions are made for grounds of the usual size. On a smaller ground deep fielders stand closer to the middle,
    // this many metres inside the rope.
    constexpr float fromRope = 11;
    const float most = CGameSettings::m_BoundaryCheck - fromRope, away = glm::length(place->m_Position);
    return away > most ? place->m_Position * (most / away) : place->m_Position;
}
ECustomFieldingSectors CFielderSetting::GetSector(EFieldingPositionName id) const {
    if (const auto* place = GetFielderPositionData(id)) return place->m_Sector;
    DebugUtils::Error("Sector under the position :" + NameOf(id) + " is not found , Returning Reset");
    return ECustomFieldingSectors::Reset;
}

CFielderSetting::Presets CFielderSetting::GetFieldingPresetListForBowlerType(EBowlerType bowler) const {
    return FilterPresets(GetListOfPresetFromGameMode(),
                         [kind = BowlingTypeOf(bowler)](auto& preset) { return preset.m_BowlingType == kind; });
}
CFielderSetting::Presets CFielderSetting::GetFieldingPresetList(EBowlerType bowler, EFieldingBehavior behaviour) const {
    return FilterPresets(GetListOfPresetFromGameMode(), [&, kind = BowlingTypeOf(bowler)](auto& preset) {
        return preset.m_BowlingType == kind && preset.m_FieldingBehavior == behaviour;
    });
}
CFielderSetting::Presets CFielderSetting::GetFieldingPresetList(EBowlerType bowler, EFieldingPresetType type) const {
    return FilterPresets(GetListOfPresetFromGameMode(), [&, kind = BowlingTypeOf(bowler)](auto& preset) {
        return preset.m_BowlingType == kind && preset.m_FieldingPresetType == type;
    });
}
CFielderSetting::Presets CFielderSetting::GetFieldingPresetList(EFieldingBehavior behaviour) const {
    return FilterPresets(GetListOfPresetFromGameMode(), [&](auto& preset) { return preset.m_FieldingBehavior == behaviour; });
}

std::string CFielderSetting::RandomNameOf(const Presets& presets) {
    return presets.empty() ? ""
                           : presets[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(presets.size())))]
                                 ->m_fieldingPresetName;
}
std::string CFielderSetting::GetRandomFieldSetting(EBowlerType bowler, EFieldingBehavior behaviour) const {
    return RandomNameOf(GetFieldingPresetList(bowler, behaviour));
}
std::string CFielderSetting::GetRandomFieldSettingToDefence(EBowlerType bowler) const {
    return GetRandomFieldSetting(bowler, EFieldingBehavior::Defensive);
}
std::string CFielderSetting::GetRandomFieldSettingToAttacking(EBowlerType bowler) const {
    return GetRandomFieldSetting(bowler, EFieldingBehavior::Attacking);
}
std::string CFielderSetting::GetRandomFieldSettingForPowerPlay(EBowlerType bowler) const {
    return RandomNameOf(GetFieldingPresetList(bowler, EFieldingPresetType::POWER_PLAY));
}

int CFielderSetting::GetIdOfPreset(const std::string& name) const {
    const auto& list = GetListOfPresetFromGameMode();
    if (list.empty()) return 0;
    const auto found = std::ranges::find(list, name, &CFieldingPreset::m_fieldingPresetName);
    return name.empty() || found == list.end() ? list.front().m_fieldingPresetID : static_cast<int>(found - list.begin());
}
const CFieldingPreset& CFielderSetting::GetPresetForFieldSetID(int index) const {
    return GetListOfPresetFromGameMode().at(static_cast<size_t>(index));
}
const CFieldingPreset* CFielderSetting::GetPresetForGameModeFromFieldSetId(int index) const {
    const auto& list = GetListOfPresetFromGameMode();
    const auto found = std::ranges::find(list, index + 1, &CFieldingPreset::m_fieldingPresetID);
    if (found != list.end()) return &*found;
    DebugUtils::Error("GetPresetNameForGameModeFromFieldSetId = null");
    return nullptr;
}
const CFieldingPreset* CFielderSetting::GetPresetFromGameMode() const {
    const auto& list = GetListOfPresetFromGameMode();
    if (!list.empty()) return &list.front();
    DebugUtils::Error("Random Preset is null");
    return nullptr;
}
void CFielderSetting::ReplaceAndInsertWithCustomPreset(int index, const CFieldingPreset& preset) {
    GetListOfPresetFromGameMode().at(static_cast<size_t>(index)).m_FieldersPosition = preset.m_FieldersPosition;
}

int CRuleSystem::MaxDeepFielders(const CFielderSetting& setting, bool isPowerPlay) {
    const int perOver = std::max(static_cast<int>(CGameSettings::m_ballsPerOver), 1);
    if (CGameSettings::MaxBallToLoopAGame / perOver != 50)
        return isPowerPlay ? m_MaxNoOfPlayersAllowedOutside30YardsDuringPowerPlay
                           : m_MaxNoOfPlayersAllowedOutside30YardsDuringNonPowerPlay;
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    const auto side = scores ? scores->BowlingSide() : nullptr;
    // after the last ball the rules of the last over still apply
    const int over = std::min(side ? side->m_BallsBowled / perOver : 0, 49);
    int most = 0;
    for (const auto& range : setting.RulesOfFieldingFor50OverMatch.OverRange)
        if (range.CheckIfOverInsideRange(static_cast<float>(over))) most = range.MaxNoOfPlayersAllowedOutside30Yards;
    return most;
}
void CRuleSystem::UpdateRules(const CFielderSetting& setting, bool isPowerPlay) {
    if (!CGameSettings::IsPlayerBatting) m_MaxPlayerAllowedOutSide30Yards = MaxDeepFielders(setting, isPowerPlay);
}
void CRuleSystem::UpdateFielderCount(const CFieldingPreset& field, const CFielderSetting& setting) {
    for (const auto id : field.m_FieldersPosition) {
        const auto* place = setting.GetFielderPositionData(id);
        if (!place) continue;
        ++(place->m_Yard == ERulesOfYards::Outside30yard ? m_NoOfPlayersOutside30Yards : m_NoOfPlayersInside30Yards);
        if (place->m_SideRule == ERulesOfSides::LegSide) ++m_NoOfPlayersOnLegSide;
        if (place->m_BehindSquareLeg == ERulesOfSquare::BehindSquareRegion) ++m_NoOfPlayersOnBehindTheSquareRegionOfLegSide;
    }
}
bool CRuleSystem::IsFieldAllowed(const CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay) {
    const auto& places = field.m_FieldersPosition;
    const auto isPlace = [&](auto id) { return setting.GetFielderPositionData(id) && std::ranges::count(places, id) == 1; };
    if (places.size() != 9 || !std::ranges::all_of(places, isPlace)) return false;
    if (CurrentMode().IsTestMatch) return true;
    UpdateFielderCount(field, setting);
    return m_NoOfPlayersOutside30Yards <= MaxDeepFielders(setting, isPowerPlay) &&
           m_NoOfPlayersOnLegSide <= m_MaxNoOfPlayersAllowedOnLegSide &&
           m_NoOfPlayersOnBehindTheSquareRegionOfLegSide <= m_MaxNoOfPlayersAllowedOnBehindTheSquareRegionOfLegSide;
}
void CRuleSystem::LimitDeepFielders(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay) {
    auto& places = field.m_FieldersPosition;
    const auto data = [&](auto id) { return setting.GetFielderPositionData(id); };
    const auto isDeep = [&](auto id) { return data(id) && data(id)->m_Yard == ERulesOfYards::Outside30yard; };
    for (int tooMany = static_cast<int>(std::ranges::count_if(places, isDeep)) - MaxDeepFielders(setting, isPowerPlay);
         tooMany > 0; --tooMany) {
        // Metres to the next deep fielder. The fielder with the nearest neighbour is needed least.
        const auto toNext = [&](auto id) {
            float least = std::numeric_limits<float>::max();
            for (const auto other : places)
                if (isDeep(id) && other != id && isDeep(other))
                    least = std::min(least, glm::distance(data(id)->m_Position, data(other)->m_Position));
            return least;
        };
        const auto spared = std::ranges::min_element(places, {}, toNext);
        const auto* from = data(*spared);
        const CFielderPosition* nearest = nullptr;
        for (const auto& place : setting.m_ListOfFielderPosition)
            if (place.m_Yard == ERulesOfYards::Inside30yards && place.m_SideRule == from->m_SideRule &&
                place.m_BehindSquareLeg == from->m_BehindSquareLeg && !std::ranges::count(places, place.m_FieldingPresetName) &&
                (!nearest ||
                 glm::distance(place.m_Position, from->m_Position) < glm::distance(nearest->m_Position, from->m_Position)))
                nearest = &place;
        if (!nearest) return;
        *spared = nearest->m_FieldingPresetName;
    }
}
CRuleSystem::FielderPositions CRuleSystem::RuleChecker(const CFieldingPreset& field,
                                                       CFielderSetting::EFieldingPositionName selected,
                                                       const FielderPositions& free, const CFielderSetting& setting,
                                                       bool isPowerPlay) {
    if (CurrentMode().IsTestMatch) return free;
    UpdateRules(setting, isPowerPlay);
    UpdateFielderCount(field, setting);
    const auto* own = setting.GetFielderPositionData(selected);
    const bool comesFromOff = own && own->m_SideRule == ERulesOfSides::OffSide,
               comesFromInside = own && own->m_Yard == ERulesOfYards::Inside30yards;
    const bool isLegSideFull = comesFromOff && m_NoOfPlayersOnLegSide >= m_MaxNoOfPlayersAllowedOnLegSide;
    const bool isBehindSquareFull =
        m_NoOfPlayersOnBehindTheSquareRegionOfLegSide >= m_MaxNoOfPlayersAllowedOnBehindTheSquareRegionOfLegSide;
    const bool isOutsideFull = comesFromInside && m_NoOfPlayersOutside30Yards >= m_MaxPlayerAllowedOutSide30Yards;
    FielderPositions allowed;
    for (const auto* place : free)
        if (!(isLegSideFull && place->m_SideRule == ERulesOfSides::LegSide) &&
            !(isBehindSquareFull && place->m_BehindSquareLeg == ERulesOfSquare::BehindSquareRegion) &&
            !(isOutsideFull && place->m_Yard == ERulesOfYards::Outside30yard))
            allowed.push_back(place);
    return allowed;
}

DESCRIBE(CFielderPosition, m_strPositionName, m_Position, m_FieldingPresetName, m_Yard, m_BehindSquareLeg, m_SideRule, m_Sector)
DESCRIBE(CFieldingPreset, m_fieldingPresetName, m_fieldingPresetID, m_FieldingPresetType, m_BowlingType, m_FieldingBehavior,
         m_NormalName, m_PowerPlayName, m_NameFor2OverMatch, m_NameFor5OverMatch, m_NameFor10OverMatch, m_NameFor20OverMatch,
         m_NameFor50OverMatch, m_FieldersPosition)
DESCRIBE(ModeBasedPresets, GameMode, m_ListOfFieldingPresets)
DESCRIBE(FieldingBehaviourList, m_Name, m_SuppoterFieldingBehavioursOfOver, m_PowerPlayLabel,
         m_VplSupportedFieldingBehaviourOfOver, m_VplPowerPlayLabel)
DESCRIBE(OverwiseFieldingPreset, m_Name, m_ListOfOversWithFieldingBehaviours)
DESCRIBE(OverRange, StartRangeOfOver, EndRangeOfOver, MaxNoOfPlayersAllowedOutside30Yards, MaxNoOfPlayersAllowedOnLegSide,
         MaxNoOfPlayersAllowedOnBehindTheSquareRegionOfLegSide)
DESCRIBE(RulesOfFieldingFor50OverMatch, OverRange)
DESCRIBE(CFielderSetting, m_ListOfFielderPosition, m_ListOfFieldingPresets, m_OverwiseFieldingPresets,
         m_UseOverwiseFieldingSystem, RulesOfFieldingFor50OverMatch, m_ListOfModeBasedFieldingPresets)
