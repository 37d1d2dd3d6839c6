#pragma once

enum class NodeType { BattingTraining, BowlingTraining, CompleteMatch, SkillMatch, None };

class CCareerModeManager : public Behaviour { // runs the career; drills read what they need from here
public:
    static inline Ref<CCareerModeManager> Instance;
    NodeType CurrentNodeType{};
    bool IsBattingEnabled = false; // in a bowling drill: somebody faces the balls
};
