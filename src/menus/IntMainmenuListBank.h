#pragma once

class CMainMenu;
class RingList;

// Controls the pages of the main menu's carousel. Each page has a bullet: a tap on it opens the page, and it is lit while the
// page is in the middle.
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
    void OnCarouselStopped(int page);
    Ref<CMainMenu> Menu;
};
