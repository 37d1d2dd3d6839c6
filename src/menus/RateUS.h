#pragma once

class Button;
class TextField;
enum class CGameFSM_EGameMode;

struct RatingConditions {              // when the user is asked for a rating; set in the scene
    bool isBasedOnMatchCount = true;   // true: matches are counted; false: days in a row
    bool isBasedOnContinueWin = false; // true: a defeat sets the count of matches back to 0
    int MinMatchCount = 0, MinDaysCount = 0;
    int ConditionToRepet = 0;                  // only for `repetRole`: index in `Conditions` of the next condition to check
    std::vector<CGameFSM_EGameMode> GameModes; // only matches of these modes count; if empty, all do
};

// Asks for a rating after some matches or days, one condition after the other, until the user has rated the game or sent
// feedback.
class RateUS : public Behaviour {
public:
    static Ref<RateUS> instance;
    std::vector<RatingConditions> Conditions;
    RatingConditions repetRole;
    std::vector<Ref<Button>> stars;
    Ref<SceneObject> parentObj, RateusScreen, FeedBackScreen, EndOfRateusScreen, submitBtn;
    Ref<TextField> bodyText;
    int starSelected = 0, minStarForRate = 4;    // with at least `minStarForRate` stars the store's page opens
    std::string currentMatchDetail = "mainmenu"; // the page or mode that the user comes from, for analytics
    bool m_isRatingSystemActivated = true, m_redirectLowerRatingToStorePage = false;
    // If `m_redirectLowerRatingToStorePage` is true, some users with fewer stars also get to the store's page: those whose random
    // number from 1 to 100 lies between these two.
    int m_redirectRatingProbabilityMin = 0, m_redirectRatingProbabilityMax = 50;

    void addContinuousLogin();
    void ShowRateUsScreen();
    void completeMatch(CGameFSM_EGameMode mode, bool isWon);
    void selectStar(int count);
    void OnUserSendFeedback();
    void closeRateUS();
    void CloseEnd(); // closes the page that thanks the user

protected:
    void Awake() override;
    void Update() override;

private:
    RoutineHandle StoreOrFeedbackRoutine;
    void FetchDataFromServer();
    void AskForRateAs();
    void OpenStoreURL();
    void Close();
    void LogEvent(const char* event, bool isRated) const;
    Routine OpenStoreOrFeedback();
    Routine ShowThanks();
    void Thank();
    static int MetConditionCount();
    static void ResetMatchAndDayCounts();
};
