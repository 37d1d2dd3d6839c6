#pragma once

class CSurveyPopUpDataManager { // asks the player for his opinion, once a day at most
public:
    void CheckForSurveyStatus();
};
