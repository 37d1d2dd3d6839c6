// Where fielders stand: the named positions of a ground, the field presets made of them, and what the rules allow in which over.
#pragma once
#include "platform/maths/Maths.h"

enum class CGameSettings_TeamIdMode;
enum class CQBModelPlayer_EBowlerType;

enum class CFielderSetting_EFieldingPositionName {
    None,
    Slip1,
    Slip2,
    Slip3,
    Slip4,
    Slip5,
    Slip6,
    Slip7,
    Slip8,
    Slip9,
    FlySlip,
    ShortThirdMan,
    SquareThirdMan,
    DeepThirdMan,
    FineThirdMan,
    SillyPoint,
    BackwardPoint,
    ForwardPoint,
    CoverPoint,
    DeepBackwardPoint,
    DeepPoint,
    DeepCoverPoint,
    ShortCover,
    ExtraCover,
    DeepCover,
    DeepExtraCover,
    sillyMidoff,
    ShortMidoff,
    DeepMidoff,
    WideLongoff,
    StraightLongoff,
    DeepMidon,
    ShortMidon,
    SillyMidon,
    StraightLongon,
    WideLongon,
    ShortMidwicket,
    DeepMidWicket,
    DeepForwardMidWicket,
    BackwardSquareLeg,
    ForwardSquareLeg,
    ShortLeg,
    DeepForwardSquareLeg,
    DeepSquareLeg,
    DeepBackwardSquareLeg,
    LegGully,
    LegSlip,
    BackwardShortLeg,
    ShortFineLeg,
    SquareFineLeg,
    DeepFineLeg,
    LongFineLeg,
    StraightFineLeg,
    MidWicket,
    MidOn,
    MidOff
};
enum class ERulesOfYards { Inside30yards, Outside30yard };
enum class ERulesOfSides { OffSide, LegSide };
enum class ERulesOfSquare { None, BehindSquareRegion }; // behind square on the leg side, where only two fielders may stand
enum class ECustomFieldingSectors { SectorA, SectorB, SectorC, SectorD, Reset };
enum class CFielderSetting_EFieldingPresetType { NONE, POWER_PLAY };
enum class CFielderSetting_EBowlingType { None, Pace, Medium, OffSpin, LegSpin };
enum class CFielderSetting_EFieldingBehavior { Defensive, Attacking, SpreadOut };
enum class CFielderSetting_PowerPlayLabel { P1, P2, P3, P, None };

struct CFielderPosition {
    std::string m_strPositionName;
    Vec3 m_Position{0}; // in metres; mirrored for a left-handed striker
    CFielderSetting_EFieldingPositionName m_FieldingPresetName{};
    ERulesOfYards m_Yard{};
    ERulesOfSquare m_BehindSquareLeg{};
    ERulesOfSides m_SideRule{};
    ECustomFieldingSectors m_Sector{};
};
// A field: positions of the nine fielders besides bowler and wicketkeeper.
struct CFieldingPreset {
    std::string m_fieldingPresetName;
    int m_fieldingPresetID = 0; // position in the list of presets, beginning with 1
    CFielderSetting_EFieldingPresetType m_FieldingPresetType{};
    CFielderSetting_EBowlingType m_BowlingType{};
    CFielderSetting_EFieldingBehavior m_FieldingBehavior{};
    std::string m_NormalName, m_PowerPlayName;
    std::string m_NameFor2OverMatch, m_NameFor5OverMatch, m_NameFor10OverMatch, m_NameFor20OverMatch, m_NameFor50OverMatch;
    std::vector<CFielderSetting_EFieldingPositionName> m_FieldersPosition = std::vector<CFielderSetting_EFieldingPositionName>(9);
};
struct ModeBasedPresets {
    CGameSettings_TeamIdMode GameMode{};
    std::vector<CFieldingPreset> m_ListOfFieldingPresets;
};
struct FieldingBehaviourList { // the kinds of field that are allowed in one over
    std::string m_Name;
    std::vector<CFielderSetting_EFieldingBehavior> m_SuppoterFieldingBehavioursOfOver;
    CFielderSetting_PowerPlayLabel m_PowerPlayLabel = CFielderSetting_PowerPlayLabel::None;
    // for the club cup, which has rules of its own
    std::vector<CFielderSetting_EFieldingBehavior> m_VplSupportedFieldingBehaviourOfOver;
    CFielderSetting_PowerPlayLabel m_VplPowerPlayLabel = CFielderSetting_PowerPlayLabel::None;
};
struct OverwiseFieldingPreset { // the fielding behaviours for each over of a match that has as many overs as the list has entries
    std::string m_Name;
    std::vector<FieldingBehaviourList> m_ListOfOversWithFieldingBehaviours;
};
struct OverRange { // limits for the field in these overs, the first and the last included
    int StartRangeOfOver = 0, EndRangeOfOver = 0;
    int MaxNoOfPlayersAllowedOutside30Yards = 0, MaxNoOfPlayersAllowedOnLegSide = 0;
    int MaxNoOfPlayersAllowedOnBehindTheSquareRegionOfLegSide = 0;
    bool CheckIfOverInsideRange(float over) const { return StartRangeOfOver <= over && over <= EndRangeOfOver; }
    int GetMaxFieldersOutside30YardsForThisOver(float over) const {
        return CheckIfOverInsideRange(over) ? MaxNoOfPlayersAllowedOutside30Yards : 0;
    }
};
struct RulesOfFieldingFor50OverMatch {
    std::vector<::OverRange> OverRange;
};

class CFielderSetting { // the positions, presets and rules of a field, loaded from a table; each match changes its own copy
public:
    using EFieldingPositionName = CFielderSetting_EFieldingPositionName;
    using EFieldingPresetType = CFielderSetting_EFieldingPresetType;
    using EBowlingType = CFielderSetting_EBowlingType;
    using EFieldingBehavior = CFielderSetting_EFieldingBehavior;
    using PowerPlayLabel = CFielderSetting_PowerPlayLabel;
    using EBowlerType = CQBModelPlayer_EBowlerType;
    using Presets = std::vector<const CFieldingPreset*>;

    std::vector<CFielderPosition> m_ListOfFielderPosition;
    std::vector<CFieldingPreset> m_ListOfFieldingPresets; // for game modes without presets of their own
    std::vector<OverwiseFieldingPreset> m_OverwiseFieldingPresets;
    bool m_UseOverwiseFieldingSystem = false;
    ::RulesOfFieldingFor50OverMatch RulesOfFieldingFor50OverMatch;
    std::vector<ModeBasedPresets> m_ListOfModeBasedFieldingPresets;

    std::vector<CFieldingPreset>& GetListOfPresetFromGameMode();
    const std::vector<CFieldingPreset>& GetListOfPresetFromGameMode() const;
    Vec3 GetFielderPosition(EFieldingPositionName id) const; // the middle of the ground for an unknown position
    const CFielderPosition* GetFielderPositionData(EFieldingPositionName id) const;
    ECustomFieldingSectors GetSector(EFieldingPositionName id) const;
    Presets GetFieldingPresetListForBowlerType(EBowlerType bowler) const;
    Presets GetFieldingPresetList(EBowlerType bowler, EFieldingBehavior behaviour) const;
    Presets GetFieldingPresetList(EBowlerType bowler, EFieldingPresetType type) const;
    Presets GetFieldingPresetList(EFieldingBehavior behaviour) const; // for all types of bowlers
    // The next four functions return "" if no preset fits.
    std::string GetRandomFieldSettingToDefence(EBowlerType bowler) const;
    std::string GetRandomFieldSettingToAttacking(EBowlerType bowler) const;
    std::string GetRandomFieldSetting(EBowlerType bowler, EFieldingBehavior behaviour) const;
    std::string GetRandomFieldSettingForPowerPlay(EBowlerType bowler) const;
    int GetIdOfPreset(const std::string& name) const;
    const CFieldingPreset& GetPresetForFieldSetID(int index) const;
    const CFieldingPreset* GetPresetForGameModeFromFieldSetId(int index) const;
    const CFieldingPreset* GetPresetFromGameMode() const; // the first preset of the game mode
    void ReplaceAndInsertWithCustomPreset(int index, const CFieldingPreset& preset);

private:
    static std::string RandomNameOf(const Presets& presets);
};

// The fielding rules: which positions a fielder may move to, and whether a whole field is allowed.
class CRuleSystem {
public:
    static constexpr int m_MaxNoOfPlayersAllowedOutside30YardsDuringPowerPlay = 2;
    static constexpr int m_MaxNoOfPlayersAllowedOutside30YardsDuringNonPowerPlay = 5;
    static constexpr int m_MaxNoOfPlayersAllowedOnLegSide = 5, m_MaxNoOfPlayersAllowedOnBehindTheSquareRegionOfLegSide = 2;
    int16_t m_NoOfPlayersOutside30Yards = 0, m_NoOfPlayersInside30Yards = 0, m_NoOfPlayersOnLegSide = 0;
    int16_t m_NoOfPlayersOnBehindTheSquareRegionOfLegSide = 0;
    int m_MaxPlayerAllowedOutSide30Yards = 0;
    using FielderPositions = std::vector<const CFielderPosition*>;

    FielderPositions RuleChecker(const CFieldingPreset& field, CFielderSetting::EFieldingPositionName selected,
                                 const FielderPositions& free, const CFielderSetting& setting, bool isPowerPlay);
    // Also called for fields that the opponent's device sends.
    bool IsFieldAllowed(const CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay);
    // Moves deep fielders inside the 30-yard circle until only as many are outside as the current over allows. Presets have up to
    // five deep fielders.
    static void LimitDeepFielders(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay);

private:
    static int MaxDeepFielders(const CFielderSetting& setting, bool isPowerPlay);
    void UpdateRules(const CFielderSetting& setting, bool isPowerPlay);
    void UpdateFielderCount(const CFieldingPreset& field, const CFielderSetting& setting);
};
