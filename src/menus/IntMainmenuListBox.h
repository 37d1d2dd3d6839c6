#pragma once

class Button;
class CMainMenu;

// A page of the main menu's carousel. Modes that the user has not tried yet are marked, and so is the bullet of their page.
class IntMainmenuListBox : public Behaviour {
public:
    int m_Mainmenu_Page_ID = 0;
    std::vector<Ref<Button>> ListOfNewGameModes;
    bool gameModeHighlightCheck = false, gameModeRemoveHighlightCheck = true;

    int GetPageID() const { return m_Mainmenu_Page_ID; }
    void UpdateDisplayContent(int page) { m_Mainmenu_Page_ID = page; }
    void MarkNewModes();
    void HighlightGameMode(const Ref<Button>& mode);
    void RemoveHighlightGameMode(const Ref<Button>& mode);

protected:
    void Awake() override;
    void OnEnable() override { MarkNewModes(); }

private:
    static std::string PlayedModeKey(const Ref<Button>& mode);
    static bool HasModeBeenPlayed(const Ref<Button>& modeButton);
    void MarkPageBulletAsNew(bool isNew);
    Ref<CMainMenu> Menu;
};
