#pragma once

class Button;
class TextField;
enum class CGameFSM_EGameMode;

struct RatingConditions {              // when he is asked; in the scene
    bool isBasedOnMatchCount = true;   // otherwise on days in a row
    bool isBasedOnContinueWin = false; // a defeat begins the count anew
    int MinMatchCount = 0, MinDaysCount = 0;
    int ConditionToRepet = 0;                  // of the repeat rule: so many conditions stay met
    std::vector<CGameFSM_EGameMode> GameModes; // whose matches count; none: all
};

// Asks for a rating after some matches or days, one condition after the other, until the player has rated or written.
class RateUS : public Behaviour {
public:
    static Ref<RateUS> instance;
    std::vector<RatingConditions> Conditions;
    RatingConditions repetRole;
    std::vector<Ref<Button>> stars;
    Ref<SceneObject> parentObj, RateusScreen, FeedBackScreen, EndOfRateusScreen, submitBtn;
    Ref<TextField> bodyText;
    int starSelected = 0, minStarForRate = 4;    // from which on the store's page opens
    std::string currentMatchDetail = "mainmenu"; // where he came from
    bool m_isRatingSystemActivated = true, m_redirectLowerRatingToStorePage = false;
    int m_redirectRatingProbabilityMin = 0, m_redirectRatingProbabilityMax = 50; // percent

    void addContinuousLogin();
    void ShowRateUsScreen();
    void completeMatch(CGameFSM_EGameMode mode, bool isWon);
    void selectStar(int count);
    void OnUserSendFeedback();
    void closeRateUS();
    void CloseEnd(); // after the thanks

protected:
    void Awake() override;
    void Update() override;

private:
    RoutineHandle Decides;
    void FetchDataFromServer();
    void AskForRateAs();
    void OpenStoreURL();
    void Close();
    void Tell(const char* event, bool isRated) const;
    Routine Decide();
    Routine End();
    static int MetConditions();
    static void ResetCounts();
};
