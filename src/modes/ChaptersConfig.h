// The steps of the career, and the user's progress through them.
#pragma once
#include "modes/SkillMatchData.h"
#include "modes/TrainingData.h"

enum class CQBTeam_ETeamDifficulty;

enum class NodeType { BattingTraining, BowlingTraining, CompleteMatch, SkillMatch, None };

struct Node { // a step of the career
    std::string m_Title, m_TitleDescription, m_ObjectiveDescription, m_RewardDescription;
    std::string m_HowTo; // explains the controls of a drill
    CQBTeam_ETeamDifficulty m_TeamLevel{};
    bool m_IsUserBatting = false; // whether the user bats in the scripted match of this step
    NodeType m_MatchType = NodeType::None;
    CompleteMatchConfig m_CompleteMatchConfig;
    std::string m_SkillMatchId;
    TrainingModeType m_BattingTrainingMode = TrainingModeType::None;
    BoundryTrainingData m_BoundryTrainingData;
    BasicBattingTrainingData m_BallStrikeTrainingData;
    RegionShotTrainingData m_RegionShotTrainingData;
    ObjectHitTrainingData m_ObjectHitTrainingData;
    RunningTrainingData m_RunningTrainingData;
    CancelRunTrainingData m_CancelRunTrainingData;
    ColectRunsInRegionData m_ColectRunsInRegionData;
    BasicBattingTrainingData m_MoveAlongPitchmarkerTrainingData;
    BasicBowlingTrainingData m_BasicBowlingTrainingData;

    // Returns the settings of this step's batting drill; null if the step is no batting drill.
    const BasicBattingTrainingData* GetBattingDrill() const;
};
struct Chapter {
    int m_Id = 0; // index in `ChaptersConfig::m_Chapters`
    std::string m_Name;
    std::vector<Node> m_Nodes;
};
struct MatchInformation { // the position of a step in the career, and the texts that pages show for it
    int m_Chapter = 0, m_Match = 0;
    std::string m_Title, m_Objective;
};

struct ChaptersConfig {
    std::vector<Chapter> m_Chapters;

    int GetChapterCount() const { return static_cast<int>(m_Chapters.size()); }
    int GetNodeCountInChapter(int chapter) const { return static_cast<int>(GetChapter(chapter).m_Nodes.size()); }
    const Chapter& GetChapter(int chapter) const { return m_Chapters.at(static_cast<size_t>(chapter)); }
    const Node& GetNodeFromChapter(const MatchInformation& match) const {
        return GetChapter(match.m_Chapter).m_Nodes.at(static_cast<size_t>(match.m_Match));
    }
    NodeType GetNodeType(const MatchInformation& match) const { return GetNodeFromChapter(match).m_MatchType; }
    TrainingModeType GetTrainingModeType(const MatchInformation& match) const {
        return GetNodeFromChapter(match).m_BattingTrainingMode;
    }
    const BasicBattingTrainingData* GetTrainingDataFromNode(const MatchInformation& match) const {
        return GetTrainingDataFromNode(GetNodeFromChapter(match));
    }
    static const BasicBattingTrainingData* GetTrainingDataFromNode(const Node& node);
    void SaveChaptersConfig() const;
};

namespace Career {
enum class Status { Locked, Unlocked, Completed };
struct MatchData {
    int Id = 0, ChapterId = 0;
    Status status{};
};
struct ChapterData {
    int Id = 0;
    Status status{};
    std::vector<MatchData> matches;
};
} // namespace Career
struct CMProgressData {
    std::vector<Career::ChapterData> chapters;
    static CMProgressData CreateForNewUser();
    bool IsUnlocked(int chapter) const;
    bool IsUnlocked(int chapter, int match) const;
};
