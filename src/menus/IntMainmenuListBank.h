#pragma once

class CMainMenu;
class RingList;

// Turns the pages of the main menu's carousel. A bullet belongs to each: it is lit for the page in the middle, and leads there.
class IntMainmenuListBank : public Behaviour {
public:
    Ref<RingList> scrollList;
    int m_TotalNumberOfPages = 0;
    bool InitialLoad = true;
    std::vector<int> contents;

    int GetListContent(int index);
    int GetListLength();

protected:
    void Awake() override;
    void OnEnable() override;
    void Update() override;

private:
    void Rebuild();
    void OnSettled(int page);
    Ref<CMainMenu> Menu;
};
