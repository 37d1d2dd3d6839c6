#pragma once

struct CPartnership {
    int m_iBatsmanID1 = 0, m_iBatsmanID2 = 0;
    int16_t m_iBallFaced = 0, m_iRunScored = 0;
    bool m_userBatting = false; // the user's team was batting when the partnership began

    CPartnership() = default;
    CPartnership(int batsman1, int batsman2);
    void setData(const CPartnership& data) { *this = data; }
    void SetpartnershipRun(int a_runscored, int a_ballFaced);
    int16_t GetpartnershipRun() const { return m_iRunScored; }
    bool CheckForPartnershipObject(int batsman1, int batsman2) const; // the order of the two batsmen does not matter
};
