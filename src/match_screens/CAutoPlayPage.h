#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
enum class EAutoPlayType;

// Opened from the pause page: for coins or a video, the AI plays the next overs or the rest of the innings for the user.
class CAutoPlayPage : public VQ_UIPage {
public:
    Ref<Picture> _team1_Flag, _team2_Flag; // team 1 is the user's, whichever team bats
    Ref<Label> _team1_Name, _team2_Name;
    Ref<SceneObject> _overs_5_Section, _inning_Section, _day_End_Section;
    Ref<Button> _overs_5_Coins_Button, _overs_5_Ad_Button, _inning_Coins_Button, _inning_Ad_Button, _day_End_Coins_Button;
    Ref<Label> _overs_5_Coins, _inning_Coins, _day_End_Coins, _eachOverNoteText;
    int _coinsNeededToSimulate5Overs = INT_MAX, _coinsNeededToSimulateInning = INT_MAX, _coinsNeededToSimulateDay = INT_MAX;
    int16_t _remainingOversToSimulateInning = SHRT_MAX;

    void Init() override;
    void ShowButtons(int overs);
    void ShowTeamDetails();
    void SimulateAutoPlay_5_Overs_Coins();
    void SimulateAutoPlay_5_Overs_Ad();
    void SimulateAutoPlay_Full_Inning_Coins();
    void SimulateAutoPlay_Full_Inning_Ad();
    void SimulateAutoPlay_Day_End_Coins();
    void OnBackButtonClicked();
    static void SendGCDebitBIEvent(int amount, int balance);
    static void SendAutoplayRewardAdBIEvent();
    // Saves the match after a simulated ball. From then on it knows what is paid, and nothing is returned. False if the disk is
    // full: then the account still knows it.
    static bool UseSimulationPayment();
    // Called once the paid simulation is over and saved, so that the next one costs coins again.
    static void ClearSimulationPayment();
    // Whoever did not hear that a simulation was paid, and has not used it, gets his coins back. Called before he pays for
    // another one or watches a video for it, and when the match is over.
    static void ReturnUnusedSimulation();

private:
    std::string DefaultNoteText;
    void ShowPrizeReductionNote();
    void PayAndSimulate(int CAutoPlayPage::* shownPrice, EAutoPlayType type);
    void WatchAdAndSimulate(const char* placement, EAutoPlayType type);
};
