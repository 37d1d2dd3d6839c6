#pragma once
#include "platform/accounts/Records.h"

// Players choose their own names on leaderboards. Here the user reports an offensive one: the device opens a mail to the support.
class NameReport : public Behaviour {
public:
    Ref<SceneObject> m_Name, m_Names; // m_Name is copied into m_Names for each player

    static void Open(std::vector<Rank> players);
    void Choose(Ref<SceneObject> name);
    void Close();

private:
    // The "back" key may close this dialog twice if the page behind it has a header.
    bool IsDialogClosed = false;
    std::vector<Rank> Players;
};
