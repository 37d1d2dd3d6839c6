#include "batting/Batsman_Constants.h"

namespace {
using Table = Batsman_Constants::AnimationData::Table;
struct Change {
    size_t Region, Column;
    const char* Stroke;
};
Table CopyWithChanges(Table table, std::initializer_list<Change> changes) {
    for (const auto& [region, column, stroke] : changes) table.at(region).at(column) = stroke;
    return table;
}
} // namespace

const Table Batsman_Constants::AnimationData::BronzeAnimData{{
    {{"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
      "H3_StraightDrive", "H3_StraightShot_Loft"}},
    {{"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
      "H3_StraightDrive", "H3_StraightDrive"}},
    {{"H1_FrontfootStraightSquareCut", "H1_FrontFoot_CoverShot_Loft", "H2_Vintage_SquareDrive_Ground", "H2_Backfoot_CoverShot",
      "H3_SquareCut", "H3_StraightDrive"}},
    {{"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut",
      "H3_SquareCut", "H3_SquareCut"}},
    {{"H1_FrontfootStraightSquareCut", "H1_FrontfootStraightSquareCut", "H2_Vintage_SquareDrive_Ground", "H2_FrontfootSquareCut",
      "H3_SquareCut", "H3_SquareCut"}},
    {{"H1_Uppercut", "H1_Uppercut_2", "H2_LateCut", "H2_LateCut", "H3_ThirdMan", "H3_ThirdMan"}},
    {{"H1_BackfootPull", "H1_BackfootPull", "H2_BackfootLegGlance", "H2_BackfootLegGlance", "H3_Paddlesweep_Ground",
      "H3_LegGlance"}},
    {{"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_LegGlance", "H3_LegGlance"}},
    {{"H1_FrontfootPull", "H1_FrontfootPull", "H2_BackfootLegGlance", "H2_FrontfootPull", "H3_FrontfootFlick",
      "H3_FrontfootFlick"}},
    {{"H1_FrontfootStraightDrive", "H1_FrontFoot_CoverShot_Loft", "H2_FrontFoot_StraightShot_Loft", "H2_FrontFootOndrive",
      "H3_FrontfootFlick", "H3_FrontfootFlick"}},
    {{"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
      "H3_StraightDrive", "H3_StraightShot_Loft"}},
    {{"H1_FrontfootStraightDrive", "H1_FrontfootStraightDrive", "H2_BackfootStraightDrive", "H2_FrontFoot_StraightShot_Loft",
      "H3_StraightDrive", "H3_StraightShot_Loft"}},
}};
const Table Batsman_Constants::AnimationData::SilverAnimData =
    CopyWithChanges(BronzeAnimData, {{1, 0, "H1_BackfootStraightCoverDrive"},
                                     {1, 2, "H2_BackFoot_CoverDrive_Ground"},
                                     {1, 3, "H2_Backfoot_CoverShot"},
                                     {2, 0, "H1_BackfootStraightCoverDrive"},
                                     {2, 2, "H2_BackFoot_CoverDrive_Ground"},
                                     {5, 1, "H1_Uppercut"},
                                     {6, 4, "H3_LegGlance"},
                                     {9, 3, "H2_FrontFoot_StraightShot_Loft"}});
const Table Batsman_Constants::AnimationData::GoldAnimData = CopyWithChanges(SilverAnimData, {{1, 5, "H3_CoverShot_Loft"},
                                                                                              {2, 5, "H3_CoverShot_Loft"},
                                                                                              {7, 2, "H2_BackFoot_Pull_Ground"},
                                                                                              {8, 2, "H2_BackFoot_Pull_Ground"},
                                                                                              {9, 2, "H2_BackFoot_Pull_Ground"}});
const Table Batsman_Constants::AnimationData::PlatinumAnimData =
    CopyWithChanges(GoldAnimData, {{1, 3, "H2_FrontFoot_StraightShot_Loft"},
                                   {1, 4, "H3_CoverDrive"},
                                   {2, 3, "H2_FrontfootSquareCut"},
                                   {2, 4, "H3_CoverDrive"},
                                   {7, 5, "H3_Sweep_Loft"},
                                   {10, 4, "H3_OnDrive"}});
const Table Batsman_Constants::AnimationData::LegendaryAnimData =
    CopyWithChanges(PlatinumAnimData, {{8, 1, "H1_BackfootPull"},
                                       {10, 2, "H2_BackFoot_OnDrive_Ground"},
                                       {10, 3, "H2_SlogShotOnDrive"},
                                       {10, 5, "H3_Slog_Onside_Loft"}});
