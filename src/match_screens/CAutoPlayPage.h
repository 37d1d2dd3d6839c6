#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class CMatchData;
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
    Ref<Label> _overs_5_Coins, _inning_Coins, _day_End_Coins, _overs_5_Line, _eachOverNoteText;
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
    // How many of the next balls the user has paid to have simulated. More than are left if he has paid for the whole innings.
    static int CountPaidBalls();
    // Called when a match is resumed, because an older version of the game may have saved it.
    static void TakeOverOlderPayment(const CMatchData& saved);

private:
    std::string DefaultNoteText;
    void ShowPrizeReductionNote();
    void PayAndSimulate(int price, EAutoPlayType type);
    void WatchAdAndSimulate(const char* placement, EAutoPlayType type);
};
