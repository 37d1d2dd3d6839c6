#pragma once

class Label;
struct CTeamDataVO;

struct BatsmanData { // a batsman's line on the score display
    std::shared_ptr<CTeamDataVO> m_Batsman;
    Ref<Label> m_Name, m_RunsScored, m_BallsFaced;
    void SetData(std::shared_ptr<CTeamDataVO> batsman);
};
