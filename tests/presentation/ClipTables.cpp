// Tables tell the match at which frame and position the ball is hit, caught or released in each animation clip. When a clip has
// changed, this test fails and prints the new values for the table.
#include <filesystem>
#include <fstream>
#include <sstream>

#include "GameTest.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/figure/ClipPositions.h"
#include "presentation/figure/Skeleton.h"

namespace {
// Holds the columns of all four tables, so that rows of every kind fit into one map. A table fills
// only the fields in its own description, and the others stay zero or empty.
struct TableRow {
    std::string Name;
    int Frame = 0, m_ThrowFrame = 0, m_iStumpFrameNumber = 0;
    Vec3 Place{0}, m_ThrowFrameVector{0}, m_StartPositionOverWicket{0}, m_ReleasePostionOverWicket{0},
        m_StartPositionAroundWicket{0}, m_ReleasePostionAroundWicket{0};
    float m_Distance = 0, m_PercentRegionDeadZone = 0, m_Total_No_PitchGrid = 0, m_MinimumPitchPositionForBallDelivery = 0,
          m_MaximumPitchPositionForBallDelivery = 0;
    std::string m_GridRegion, m_LstRegion, m_LstShotType;
};
using StrokeClipRow = TableRow;
// These types add no fields. They exist because each table names its columns differently and a
// description belongs to a type. Copying them into a TableRow therefore loses nothing.
struct FieldingClipRow : TableRow {};
struct KeeperClipRow : TableRow {};
struct BowlingClipRow : TableRow {};
template <class T> struct ClipTable {
    std::vector<T> Rows;
};
using Strokes = ClipTable<StrokeClipRow>;
using Fielding = ClipTable<FieldingClipRow>;
using Keeping = ClipTable<KeeperClipRow>;
using Bowling = ClipTable<BowlingClipRow>;

// Frame is -1 if the clip could not be loaded and 0 if it has none of the known events.
struct Contact {
    float Frame = 0;
    Vec3 Place{0};
};
// Finds the first ball event of the clip and measures where the hands, or the bat, are in that
// frame. The result is in the axes of the game.
Contact FindBallContactInClip(const std::string& kind, std::string clipName) {
    // The ending "|m" asks for the mirrored clip. There is no such file, so the ending is cut off,
    // the plain clip is measured and x changes its sign at the end.
    const bool isMirrored = clipName.ends_with("|m");
    if (isMirrored) clipName.resize(clipName.size() - 2);
    const auto clip = Load<Clip>("clips/" + clipName);
    if (!clip) return {-1};
    Contact met;
    // The order is a ranking: once a call has given a frame above 0, the later ones are skipped.
    // An event at frame 0 counts as not found.
    for (const char* call : {"BallInBatZone", "AnimEventDetachBall", "AnimEventCatchTheBall", "AnimEventCatchTheThrow",
                             "AnimEventCatchBall", "AnimEventCatchBallInAir", "AnimEventCatchBallForStumping"})
        if (met.Frame <= 0) met.Frame = std::max(FindEventFrame(*clip, call), 0.0f);
    if (met.Frame <= 0) return met;
    const auto grip = [&](bool isRight, Vec3 point = Vec3(0)) {
        return PositionInClip(*clip, met.Frame, isRight ? Bone::RightGrip : Bone::LeftGrip, point);
    };
    const bool isOneHand = kind == "bowl" || clipName.starts_with("underarm") || clipName == "skid";
    // The bat is measured at its sweet spot, seen from the right grip. A ball in one hand is at
    // the right grip, and a ball in two hands is halfway between the grips: x of 0.2 and 0.6 gives
    // 0.4.
    met.Place = kind == "bat" ? grip(true, SweetSpot) : isOneHand ? grip(true) : (grip(false) + grip(true)) * 0.5f;
    if (isMirrored) met.Place.x = -met.Place.x;
    return met;
}
// Must be applied just once to a position, as it doesn't undo itself: (1, 2, 3) becomes (-1, 3,
// -2), and a second call would give (1, -2, -3).
Vec3 FromTableAxes(Vec3 place) { return {-place.x, place.z, -place.y}; } // the tables have other axes than the game
} // namespace
// The first macro lists the fields to read. The ones after it give the element name in the file
// where that differs from the member, so a renamed member needs no change in the tables.
DESCRIBE(StrokeClipRow, Name, Frame, Place, m_GridRegion, m_LstRegion, m_LstShotType)
DESCRIBE_ELEMENT(StrokeClipRow, Name, "m_Animation")
DESCRIBE_ELEMENT(StrokeClipRow, Frame, "m_HitFrameNumber")
DESCRIBE_ELEMENT(StrokeClipRow, Place, "m_HitPosition")
DESCRIBE(FieldingClipRow, Name, Frame, Place, m_ThrowFrame, m_ThrowFrameVector, m_Distance)
DESCRIBE_ELEMENT(FieldingClipRow, Name, "m_animationName")
DESCRIBE_ELEMENT(FieldingClipRow, Frame, "m_CatchFrame")
DESCRIBE_ELEMENT(FieldingClipRow, Place, "m_CatchFrameVector")
DESCRIBE(KeeperClipRow, Name, Frame, Place, m_iStumpFrameNumber)
DESCRIBE_ELEMENT(KeeperClipRow, Name, "m_Animation")
DESCRIBE_ELEMENT(KeeperClipRow, Frame, "m_iCatchFrameNumber")
DESCRIBE_ELEMENT(KeeperClipRow, Place, "m_vCatchPosition")
DESCRIBE(BowlingClipRow, Name, m_StartPositionOverWicket, m_ReleasePostionOverWicket, m_StartPositionAroundWicket,
         m_ReleasePostionAroundWicket, m_PercentRegionDeadZone, m_Total_No_PitchGrid, m_MinimumPitchPositionForBallDelivery,
         m_MaximumPitchPositionForBallDelivery)
DESCRIBE_ELEMENT(BowlingClipRow, Name, "m_Animation")
DESCRIBE(Strokes, Rows)
DESCRIBE(Fielding, Rows)
DESCRIBE(Keeping, Rows)
DESCRIBE(Bowling, Rows)
DESCRIBE_ELEMENT(Strokes, Rows, "CBatsmanAnimationData")
DESCRIBE_ELEMENT(Fielding, Rows, "FielderAnimationsData")
DESCRIBE_ELEMENT(Keeping, Rows, "CWicketKeeperAnimationData")
DESCRIBE_ELEMENT(Bowling, Rows, "CBowlingAnimData")

TEST(ClipTables, agree_with_the_clips) {
    // The kind is part of the key, because the same name may occur in more than one table.
    std::map<std::pair<std::string, std::string>, TableRow> rows;
    // Copies a table into the map and turns positions into the axes of the game where asked. A
    // failed ASSERT leaves only this lambda, and the rows of that table are then missing below.
    const auto take = [&](const char* kind, const auto& table, bool isInFileAxes) {
        ASSERT_TRUE(table) << kind;
        for (const auto& row : table->Rows) {
            TableRow& known = rows[{kind, row.Name}] = row;
            if (isInFileAxes) known.Place = FromTableAxes(known.Place);
        }
    };
    take("bat", Load<Strokes>("BatsmanData/BatsmanAnimData"), true);
    take("field", Load<Fielding>("FielderAnimData/XML/FielderAnimData"), false);
    take("keep", Load<Keeping>("WicketkeeperAnimData/WicketkeeperAnimData"), true);
    // No conversion here: it would only touch Place, which bowling rows don't have. Their start
    // and release positions are converted in the comparison.
    take("bowl", Load<Bowling>("BowlingAnimData/XML/BowlingAnimData"), false);

    std::ifstream lines(TestsFolder() + "/presentation/clips-behind-tables.txt");
    size_t count = 0;
    // A line holds kind, name and clip, split by tabs. The count grows only after a complete line,
    // so a file that can't be opened gives 0 and fails at the end.
    for (std::string kind, name, clip;
         std::getline(lines, kind, '\t') && std::getline(lines, name, '\t') && std::getline(lines, clip); ++count) {
        // Also protects the lookup on the next line, which would silently add an empty row for an
        // unknown name.
        ASSERT_TRUE(rows.contains({kind, name})) << kind << " " << name;
        const TableRow& row = rows[{kind, name}];
        const Contact met = FindBallContactInClip(kind, clip);
        // Builds the text only when a check fails. The position is in the axes of the game, which
        // for "bat" and "keep" are not those of the table.
        const auto measured = [&] {
            return name + ": frame " + std::to_string(met.Frame) + " at " + std::to_string(met.Place.x) + " " +
                   std::to_string(met.Place.y) + " " + std::to_string(met.Place.z);
        };
        // from both sides of the wicket, the bowler's hand must be at the release position
        if (kind == "bowl") {
            // The hand is measured from the bowler's own origin, so the start position is added
            // before the comparison with the release.
            for (const auto& [start, release] : {std::pair{row.m_StartPositionOverWicket, row.m_ReleasePostionOverWicket},
                                                 {row.m_StartPositionAroundWicket, row.m_ReleasePostionAroundWicket}})
                EXPECT_LT(glm::distance(FromTableAxes(start) + met.Place, FromTableAxes(release)), 0.02f) << measured();
        } else {
            // The cast cuts off the fraction, so an event at 41.7 belongs to frame 41 in the
            // table.
            EXPECT_EQ(row.Frame, static_cast<int>(met.Frame)) << measured();
            EXPECT_LT(glm::distance(row.Place, met.Place), 0.02f) << measured();
        }
    }
    // Every row needs its line in the text file. A row added to a table without one fails here.
    EXPECT_EQ(count, rows.size());
}
