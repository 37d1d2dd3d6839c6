#pragma once
#include "platform/accounts/Records.h"

// On a leaderboard stand names that others have typed. The player chooses one that offends, and a mail to the support opens.
class NameReport : public Behaviour {
public:
    Ref<SceneObject> m_Name, m_Names; // original, and where they stand

    static void Open(std::vector<Rank> players);
    void Choose(Ref<SceneObject> name);
    void Close();

private:
    bool IsClosed = false; // the key that leads back reaches it twice where a page has a header
    std::vector<Rank> Players;
};
