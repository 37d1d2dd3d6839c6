#pragma once

struct CPartnership { // what two batsmen have made together
    int m_iBatsmanID1 = 0, m_iBatsmanID2 = 0;
    int16_t m_iBallFaced = 0, m_iRunScored = 0;
    bool m_userBatting = false; // the user's side was in when it began

    CPartnership() = default;
    CPartnership(int batsman1, int batsman2);
    void setData(const CPartnership& data) { *this = data; }
    void SetpartnershipRun(int a_runscored, int a_ballFaced);
    int16_t GetpartnershipRun() const { return m_iRunScored; }
    bool CheckForPartnershipObject(int batsman1, int batsman2) const; // in either order
};
