#pragma once

class Label;
struct CTeamDataVO;

struct BatsmanData { // the score display's labels for one of the two batsmen
    std::shared_ptr<CTeamDataVO> m_Batsman;
    Ref<Label> m_Name, m_RunsScored, m_BallsFaced;
    void SetData(std::shared_ptr<CTeamDataVO> batsman);
};
